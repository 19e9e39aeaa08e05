import { Button, Layout, type Prefab, Sprite } from '@/engine';
import { invitationRow } from '@/match/rooms/invitationRow';
import { ReqInvitationPanel } from '@/match/rooms/ReqInvitationPanel';
import { ROW } from '@/social/friends/rows';
import { SharePictures } from '@/social/invite/SharePictures';
import { Caption, Chip, CloseButton, EmptyList, List, RoundButton, TextButton, WindowFrame } from '@/ui';

const WIDTH = 660;
const HEIGHT = 1150;
const INSIDE = 572;
/** The places of content, from the window's middle. */
const HEAD = HEIGHT / 2 - 106 - 36;
const TOP = HEAD - 44;
const BOTTOM = 62 - HEIGHT / 2;
const LIST_END = BOTTOM + 204;

function Friends({ name }: { name: string }): Prefab {
  const place = { y: (TOP + LIST_END) / 2, width: INSIDE, height: TOP - LIST_END };
  return <List name={name} {...place} row={invitationRow} pitch={ROW.pitch} />;
}

/** Ways to people who are not in the game. */
function Others({ name, children }: { name: string; children: unknown }): Prefab {
  return (
    <node name={name} x={INSIDE / 2 - 12} anchorX={1} height={88}>
      <Layout direction="horizontal" gap={20} />
      {children as Prefab}
    </node>
  );
}

export default (
  <node name="ReqInvitationPanel">
    <ReqInvitationPanel />
    <SharePictures />
    <WindowFrame width={WIDTH} height={HEIGHT} title="label_text.share_window_invite" close={false}>
      <CloseButton name="_BtnClose" x={WIDTH / 2 - 22} y={HEIGHT / 2 - 22} />
      <node name="_ToggleGroup" y={HEAD}>
        <Chip
          name="_FBFriendsTab"
          x={-144}
          width={276}
          group="friends"
          dataID="FriendSystem.Friend_Main_list_FB"
        />
        <Chip
          name="_GameTab"
          x={144}
          width={276}
          group="friends"
          dataID="FriendSystem.Friend_Main_list_Game"
        />
      </node>
      <Caption
        name="_GameFriendsTab"
        y={HEAD}
        width={INSIDE}
        height={44}
        look="head"
        dataID="FriendSystem.Friend_Main_list_Game"
      />
      <Friends name="_FBFriendList" />
      <Friends name="_GameFriendList" />
      <EmptyList
        name="_ShowNone"
        y={(TOP + LIST_END) / 2}
        picture="large/friends"
        width={INSIDE - 60}
        label="_NoneTip"
      />
      <node name="Others" y={BOTTOM + 144}>
        <Caption
          x={-INSIDE / 2 + 12}
          anchorX={0}
          width={240}
          height={44}
          look="head"
          align="left"
          dataID="FriendSystem.Friend_invite_more_btn"
        />
        <Others name="_ApkNode">
          <RoundButton name="_BtnFbInvite" colour="blue" sign="chat" />
          <RoundButton name="_BtnWhatsAppInvite" colour="green" sign="phrases" />
          <RoundButton name="_BtnSystemInvite" colour="purple" sign="share" />
        </Others>
        <Others name="_MiniNode">
          <RoundButton name="_BtnMiniInviteFB" colour="blue" sign="share" />
          <RoundButton name="_BtnMiniInvite" colour="purple" sign="chat" />
        </Others>
      </node>
      <TextButton
        name="_BtnNoticeInvite"
        y={BOTTOM + 42}
        colour="yellow"
        width={INSIDE}
        height={88}
        textSize={32}
        dataID="MainChat.Chat_Team_Send_WorldChat"
      >
        <node name="_NoticeBubble" x={INSIDE / 2 - 20} y={36} width={34} height={34}>
          <Sprite frame="common/dot" />
          <Button />
        </node>
      </TextButton>
    </WindowFrame>
  </node>
);
