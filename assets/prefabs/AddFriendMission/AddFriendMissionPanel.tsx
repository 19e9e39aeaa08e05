import { Layout, RichText, Sprite } from '@/engine';
import { AddFriendMissionItem } from '@/lobby/activities/AddFriendMissionItem';
import { AddFriendMissionPanel } from '@/lobby/activities/AddFriendMissionPanel';
import { LocalizedLabel } from '@/text/LocalizedLabel';
import { Caption, Card, RoundButton, ScrollArea, TextButton, WindowFrame } from '@/ui';

const HEIGHT = 960;
const ROW = { width: 572, height: 188 };
const LEFT = 24 - ROW.width / 2;
const RIGHT = -LEFT;
const FACE = 68;
/** Room for the friends, beside the buttons. */
const FACES = 352;
const button = { x: RIGHT - 80, y: -38, width: 160, height: 80, textSize: 30 };

const head = (
  <node name="Head" width={FACE} height={FACE}>
    <node name="Portrait">
      <node name="Icon" width={54} height={54}>
        <Sprite frame="HeadIconAtlas/img_avatar_guest" />
      </node>
      <node name="Frame" width={FACE} height={FACE}>
        <Sprite frame="common/frame_yellow" />
      </node>
    </node>
    <RoundButton name="Add" colour="blue" sign="user_plus" width={60} touchMargin={6} />
  </node>
);

const award = (
  <node name="Award" width={130} height={64}>
    <node name="Icon" x={-34} width={62} height={62}>
      <Sprite />
    </node>
    <Caption name="Count" x={32} y={2} width={66} height={36} look="head" size={26} text="" />
  </node>
);

const row = (
  <node name="AddFriendMissionItem" {...ROW}>
    <AddFriendMissionItem head={head} award={award} room={FACES} />
    <Card name="Ground" {...ROW} />
    <Caption
      name="_AddNum"
      x={LEFT}
      y={48}
      anchorX={0}
      width={240}
      height={44}
      look="head"
      align="left"
      text=""
    />
    <node name="_AwardNode" x={RIGHT} y={48} anchorX={1} height={64}>
      <Layout direction="horizontal" gap={6} />
    </node>
    <node name="_HeadNode" x={LEFT} y={-38} anchorX={0} height={FACE}>
      <Layout direction="horizontal" gap={3} />
    </node>
    <TextButton name="_CollectBtn" {...button} colour="green" dataID="Common.Lobby_Bonus_collecet" />
    <TextButton name="_AddBtn" {...button} colour="blue" dataID="FriendSystem.Friend_Main_add" />
    <node name="_Finish" x={button.x} y={button.y} width={68} height={68}>
      <Sprite frame="common/check" />
    </node>
  </node>
);

export default (
  <node name="AddFriendMissionPanel" zIndex={4}>
    <AddFriendMissionPanel addFriendMissionItem={row} />
    <WindowFrame height={HEIGHT} title="FriendSystem.Friend_Main_add">
      <node name="Tip" x={-84} y={334} width={396} height={92}>
        <Sprite frame="common/toast" />
        <node name="Text" y={1} width={364} height={86}>
          <RichText look="number" size={22} overflow="wrap" align="center" />
          <LocalizedLabel dataID="AddGameFriends.activityTip" />
        </node>
      </node>
      <node name="_TimeLeft" x={204} y={334} width={164} height={56}>
        <Sprite frame="common/toast" />
        <node name="Clock" x={-56} width={42} height={42}>
          <Sprite frame="lobby/clock" />
        </node>
        <Caption name="_TimeLabel" x={23} y={1} width={102} height={36} look="number" text="" />
      </node>
      <ScrollArea name="List" y={-38} width={ROW.width} height={624} content="_MissionContent" gap={14} />
      <Caption
        name="Note"
        y={-386}
        width={ROW.width}
        height={60}
        look="small"
        overflow="wrap"
        dataID="AddGameFriends.extraAward"
      />
    </WindowFrame>
  </node>
);
