import { Button, Layout, link, type Prefab, Sprite } from '@/engine';
import { LanguagePanel } from '@/lobby/settings/LanguagePanel';
import { SetPanel } from '@/lobby/settings/SetPanel';
import {
  Caption,
  Card,
  CloseButton,
  FittingPanel,
  OnEdge,
  PictureButton,
  Popping,
  Ribbon,
  Row,
  SwitchRow,
  TextButton,
} from '@/ui';
import LanguageSetPanel from './LanguageSetPanel';

const WIDTH = 660;
const INSIDE = 572;
const PLAYER = 116;

function Player(): Prefab {
  return (
    <node name="Player" width={INSIDE} height={PLAYER}>
      <node name="_PlayerIcon" x={-224} width={84} height={84}>
        <Sprite frame="HeadIconAtlas/img_avatar_guest" />
      </node>
      <node name="PlayerFrame" x={-224} width={108} height={108}>
        <Sprite frame="common/frame_yellow" />
      </node>
      <Caption name="_NickNameLab" x={-156} anchorX={0} width={220} height={48} look="head" align="left" />
      <node name="Account" x={176}>
        <TextButton
          name="_FbButton"
          colour="blue"
          width={220}
          height={88}
          textSize={32}
          label="_FbButtonLabel"
          dataID="label_text.Set_FB_Login"
        />
        <TextButton
          name="_BtnDeleteAccount"
          colour="red"
          width={220}
          height={88}
          textSize={28}
          dataID="Region.Delete_Account"
        />
      </node>
      <OnEdge height={PLAYER}>
        <Ribbon width={480} title="label_text.Set_Panel_Title" />
        <CloseButton name="btn_Close" x={WIDTH / 2 - 22} />
      </OnEdge>
    </node>
  );
}

function Switches(): Prefab {
  const row = { width: 528, height: 84 };
  return (
    <Card name="Switches" width={INSIDE}>
      <Layout padding={10} />
      <SwitchRow name="_Music" {...row} sign="music" dataID="label_text.Set_Panel_Music" />
      <SwitchRow name="_Sound" {...row} sign="sound" dataID="label_text.Set_Panel_Sound" />
      <SwitchRow name="_Chat" {...row} sign="chat" dataID="label_text.Set_Panel_Chat" />
      <Row name="_Language" {...row} sign="globe" dataID="Common.Language_type" aside={112}>
        <Button />
        <node name="Open" x={208} width={64} height={64}>
          <Sprite frame="common/round_blue" />
          <node name="Sign" y={3} width={38} height={38}>
            <Sprite frame="common/sign_down" />
          </node>
        </node>
      </Row>
    </Card>
  );
}

/** A thing on a card of its own, with its name beneath. */
function Tile({ name, frame, dataID }: { name: string; frame: string; dataID: string }): Prefab {
  const caption = { look: 'head', size: 25, width: 126, y: -42, height: 52 } as const;
  return (
    <Card name={`${name}Card`} width={134} height={148}>
      <PictureButton
        name={name}
        width={134}
        height={148}
        frame={frame}
        dataID={dataID}
        captionSettings={caption}
      />
    </Card>
  );
}

function Link({ name, width, dataID }: { name: string; width: number; dataID: string }): Prefab {
  return (
    <node name={name} width={width} height={64} touchMargin={13}>
      <Sprite frame="common/chip" />
      <Button />
      <Caption name="Label" y={3} width={width - 24} height={54} size={25} dataID={dataID} />
    </node>
  );
}

export default (
  <node name="SetPanel" zIndex={3}>
    <SetPanel LanguagePanelCom={link('LanguageSetPanel', LanguagePanel)} />
    <Popping width={WIDTH} height={0}>
      <FittingPanel width={WIDTH} inside={INSIDE} gap={14}>
        <Player />
        <Switches />
        <node name="Things" width={INSIDE} height={148}>
          <Layout direction="horizontal" gap={12} fits={false} />
          <Tile name="_Help" frame="lobby/book" dataID="label_text.Set_Panel_Help" />
          <Tile name="_SendFeedback" frame="lobby/mail" dataID="label_text.Set_Panel_Feedback" />
          <Tile name="_LikeUS" frame="lobby/thumb" dataID="label_text.Set_Panel_US" />
          <Tile name="_RateUS" frame="lobby/star" dataID="label_text.Set_Panel_RATE" />
        </node>
        <node name="Links" width={INSIDE} height={64}>
          <Layout direction="horizontal" gap={12} fits={false} />
          <Link name="_About" width={134} dataID="label_text.Set_Panel_About" />
          <Link name="_Terms" width={207} dataID="label_text.Set_Panel_Terms" />
          <Link name="_Privacy" width={207} dataID="label_text.Set_Panel_Privacy" />
        </node>
        <TextButton
          name="_BtnData"
          colour="blue"
          width={INSIDE}
          height={88}
          textSize={30}
          dataID="Region.Data_Outside_Title"
        />
      </FittingPanel>
    </Popping>
    {LanguageSetPanel}
  </node>
);
