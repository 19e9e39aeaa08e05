import type { Prefab } from '@/engine';
import { FriendsPanel } from '@/social/friends/FriendsPanel';
import { friendRow, ROW, requestRow, strangerRow } from '@/social/friends/rows';
import { SharePictures } from '@/social/invite/SharePictures';
import { Caption, Chip, Dot, EmptyList, List, SwitchRow, Tab, TabBar, TextButton, WindowFrame } from '@/ui';

const HEIGHT = 1150;
const INSIDE = 572;
/** The places of content, from the window's middle. */
const TABS = HEIGHT / 2 - 106 - 38;
const HEAD = TABS - 82;
const TOP = HEAD - 42;
const BOTTOM = 62 - HEIGHT / 2;
const BAR = 104;

/** A list below the heading; `bar` leaves room for what stands at the bottom. */
function People({ name, row, bar }: { name: string; row: Prefab; bar: boolean }): Prefab {
  const end = BOTTOM + (bar ? BAR : 0);
  return (
    <List name={name} y={(TOP + end) / 2} width={INSIDE} height={TOP - end} row={row} pitch={ROW.pitch} />
  );
}

function Heading({ name, dataID }: { name: string; dataID: string }): Prefab {
  return <Caption name={name} y={HEAD} width={INSIDE - 24} height={44} look="head" dataID={dataID} />;
}

export default (
  <node name="FriendsPanel">
    <FriendsPanel />
    <SharePictures />
    <WindowFrame height={HEIGHT} title="FriendSystem.Friend_Main_title">
      <TabBar name="Tabs" y={TABS} width={INSIDE}>
        <Tab name="_FriendsTab" x={-188} width={190} group="page" dataID="FriendSystem.Friend_Main_list" />
        <Tab name="_AddFriendsTab" width={190} group="page" dataID="FriendSystem.Friend_Main_add" />
        <Tab name="_RequestTab" x={188} width={190} group="page" dataID="FriendSystem.Friend_Main_request" />
        <Dot name="_ApplyFriendNum" x={266} y={32} label="_ApplyFriendNumLab" />
      </TabBar>
      <node name="_Window_List">
        <Heading name="_OneFriendType" dataID="FriendSystem.Friend_Main_list_Game" />
        <node name="_TowFriendType" y={HEAD}>
          <Chip
            name="_FBFriendsTab"
            x={-144}
            width={276}
            group="friends"
            dataID="FriendSystem.Friend_Main_list_FB"
          />
          <Chip
            name="_GameFriendsTab"
            x={144}
            width={276}
            group="friends"
            dataID="FriendSystem.Friend_Main_list_Game"
          />
        </node>
        <People name="_FBFriendList" row={friendRow} bar />
        <People name="_GameFriendList" row={friendRow} bar />
        <node name="_FriendsBottom" y={BOTTOM + 44}>
          <Caption
            name="_SendCoinsDetail"
            x={-130}
            width={300}
            height={88}
            look="small"
            overflow="wrap"
            dataID="FriendSystem.Friend_Main_list_reciveandsend_Detail"
          />
          <TextButton
            name="_BtnCollectAndSend"
            x={156}
            colour="green"
            width={260}
            height={88}
            textSize={34}
            dataID="FriendSystem.Friend_Main_list_reciveandsend"
          />
          <node name="_SendAllFreeCoin" x={156} y={46} active={false} />
        </node>
      </node>
      <node name="_Window_Add">
        <Heading name="_OneAddFriendType" dataID="FriendSystem.Friend_Main_Add_Recent" />
        <People name="_RecentPlayerList" row={strangerRow} bar={false} />
      </node>
      <node name="_Window_Request">
        <Caption
          name="_Lab_RequestTip"
          y={HEAD}
          width={INSIDE - 24}
          height={40}
          look="small"
          dataID="FriendSystem.Friend_Main_Request_Num_Tip"
        />
        <People name="_RequestFriendList" row={requestRow} bar />
        <node name="_RequestBottom" y={BOTTOM + 44}>
          <SwitchRow
            name="_ToggleAccept"
            width={INSIDE - 16}
            height={88}
            dataID="FriendSystem.Friend_Not_Accept"
          />
        </node>
      </node>
      <EmptyList
        name="_NoListData"
        y={(TOP + BOTTOM) / 2 + 40}
        picture="large/friends"
        width={INSIDE - 60}
        label="_Lab_NoFriend"
      >
        <TextButton
          name="_BtnInvite"
          y={-190}
          colour="green"
          width={300}
          dataID="label_text.MainScenes_Invite"
        />
        <TextButton
          name="_BtnGoAdd"
          y={-190}
          colour="green"
          width={300}
          dataID="FriendSystem.Friend_Main_add"
        />
      </EmptyList>
    </WindowFrame>
  </node>
);
