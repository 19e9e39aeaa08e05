import { Button, Layout, type Prefab, Sprite } from '@/engine';
import { PlayerInfoPanel } from '@/social/profile/PlayerInfoPanel';
import { Tile } from '@/social/profile/Tile';
import {
  Caption,
  CloseButton,
  FittingPanel,
  OnEdge,
  Popping,
  Progress,
  Ribbon,
  RoundButton,
  TextButton,
} from '@/ui';

const WIDTH = 660;
const INSIDE = 572;
const PLAYER = 170;
/** Where the texts beside the portrait begin. */
const LEFT = 176 - INSIDE / 2;

function Player(): Prefab {
  const text = { x: LEFT, anchorX: 0, align: 'left' } as const;
  return (
    <node name="Player" width={INSIDE} height={PLAYER}>
      <node name="_HeadItem" x={84 - INSIDE / 2} width={150} height={150}>
        <Button />
        <node name="icon" width={118} height={118}>
          <Sprite frame="HeadIconAtlas/img_avatar_guest" />
        </node>
        <node name="Frame" width={150} height={150}>
          <Sprite frame="common/frame_yellow" />
        </node>
      </node>
      <Caption name="_Name" {...text} y={48} width={280} height={48} look="head" size={34} />
      <Caption name="_Id" {...text} y={6} width={280} height={34} look="small" />
      <Caption name="_OtherLevel" {...text} y={6} width={280} height={34} look="small" />
      <node name="Coins" x={LEFT + 20} y={-44} width={52} height={52}>
        <Sprite frame="lobby/coin" />
      </node>
      <Caption name="_Coins" {...text} x={LEFT + 56} y={-44} width={220} height={44} look="head" size={30} />
      <RoundButton name="_BtnEdit" x={INSIDE / 2 - 52} colour="blue" sign="pencil" />
      <RoundButton name="_BtnFriend" x={INSIDE / 2 - 52} colour="green" sign="user_plus" />
      <OnEdge height={PLAYER}>
        <Ribbon width={480} title="label_text.Title_PlayerProfile" />
        <CloseButton name="btn_Close" x={WIDTH / 2 - 22} />
      </OnEdge>
    </node>
  );
}

function Level(): Prefab {
  return (
    <node name="_LevelRow" width={INSIDE} height={52}>
      <Caption
        name="_Level"
        x={12 - INSIDE / 2}
        anchorX={0}
        width={114}
        height={44}
        look="head"
        size={29}
        align="left"
      />
      <Progress name="_LevelBar" x={66} width={431}>
        <Caption name="_Exp" y={1} width={240} height={36} look="label" />
      </Progress>
    </node>
  );
}

export default (
  <node name="PlayerInfoPanel" zIndex={4}>
    <PlayerInfoPanel />
    <Popping width={WIDTH} height={0}>
      <FittingPanel width={WIDTH} inside={INSIDE} gap={14}>
        <Player />
        <Level />
        <node name="_Totals" width={INSIDE} height={104}>
          <Layout direction="horizontal" gap={12} fits={false} />
          <Tile width={182} dataID="label_text.PersonalInfo_Total" />
          <Tile width={182} dataID="label_text.PersonalInfo_Win" />
          <Tile width={182} dataID="label_text.PersonalInfo_WinRate" />
        </node>
        <node name="_Records" width={INSIDE}>
          <Layout lines={2} lineGap={12} gap={12} />
          <Tile width={280} dataID="label_text.PersonalInfo_Computer" />
          <Tile width={280} dataID="label_text.PersonalInfo_Friend" />
          <Tile width={280} dataID="label_text.PersonalInfo_ClassicOnlineTitle" />
          <Tile width={280} dataID="label_text.PersonalInfo_PropsOnlineTitle" />
        </node>
        <node name="_ChatRow" width={INSIDE} height={92}>
          <TextButton
            name="_BtnBlock"
            x={-146}
            colour="purple"
            width={280}
            height={88}
            textSize={32}
            label="_BtnBlockLabel"
          />
          <TextButton
            name="_BtnReport"
            x={146}
            colour="red"
            width={280}
            height={88}
            textSize={32}
            dataID="ReportText.Report_Panel"
          />
        </node>
      </FittingPanel>
    </Popping>
  </node>
);
