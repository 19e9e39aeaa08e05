import { AddFriendItem } from '@/lobby/activities/AddFriendItem';
import { AddFriendPanel } from '@/lobby/activities/AddFriendPanel';
import { CandidateRow, ROW } from '@/social/friends/rows';
import { Caption, EmptyList, List, Tab, TabBar, TextButton, WindowFrame } from '@/ui';

const HEIGHT = 1100;
const INSIDE = 572;
/** The places of content, from the window's middle. */
const TABS = HEIGHT / 2 - 106 - 38;
const HEAD = TABS - 94;
const BOTTOM = 62 - HEIGHT / 2;

const row = (
  <CandidateRow>
    <AddFriendItem />
  </CandidateRow>
);

/** A list from an upper edge down to the window's end. */
const place = (top: number) => ({
  y: (top + BOTTOM) / 2,
  width: INSIDE,
  height: top - BOTTOM,
  row,
  pitch: ROW.pitch,
});

export default (
  <node name="AddFriendPanel" zIndex={5}>
    <AddFriendPanel />
    <WindowFrame height={HEIGHT} title="FriendSystem.Friend_Main_add">
      <TabBar name="Tabs" y={TABS} width={INSIDE}>
        <Tab
          name="_FbFriends"
          x={-142}
          width={284}
          group="people"
          dataID="FriendSystem.Friend_Main_list_FB"
        />
        <Tab name="_Others" x={142} width={284} group="people" dataID="ReportText.Report_Content3" />
      </TabBar>
      <node name="_OthersHead" y={HEAD}>
        <Caption
          name="_OthersName"
          x={12 - INSIDE / 2}
          anchorX={0}
          width={330}
          height={44}
          look="head"
          align="left"
          text=""
        />
        <TextButton
          name="_RefreshBtn"
          x={INSIDE / 2 - 100}
          width={200}
          height={76}
          textSize={30}
          colour="blue"
          dataID="AddGameFriends.refresh"
        />
      </node>
      <List name="_FBScrollView" {...place(TABS - 56)} />
      <List name="_OtherScrollView" {...place(HEAD - 50)} />
      <EmptyList
        name="_EmptyNode"
        active={false}
        picture="large/friends"
        width={INSIDE - 60}
        label="_EmptyTip"
      >
        <TextButton
          name="_InviteBtn"
          y={-190}
          colour="green"
          width={300}
          dataID="label_text.MainScenes_Invite"
        />
      </EmptyList>
    </WindowFrame>
  </node>
);
