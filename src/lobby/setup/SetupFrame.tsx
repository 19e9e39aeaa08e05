import { Animation, link, type Prefab, Sprite } from '@/engine';
import { BackButton, Caption, FitWindow, OptionTile, opening, Ribbon, RoundButton } from '@/ui';
import { TileBubble } from '../main/ModeTile';
import { HEADING, PANEL, SpreadInTall } from './SpreadInTall';

const WIDTH = 680;
const { height: HEIGHT, middle: MIDDLE } = PANEL;
/** Middle of the title, and of the buttons beside it. */
const HEAD_Y = MIDDLE + HEIGHT / 2 - 20;

interface FrameSettings {
  /** Key of the title; without one the code writes it into the node `titleName`. */
  title?: string;
  titleName?: string;
  children?: unknown;
}

/** The inside of a window in which a game is set up. Its cream reaches from 450 above the middle to 540 below. */
export function SetupFrame({ title, titleName, children }: FrameSettings): Prefab {
  return (
    <node name="ShowAnimation">
      <FitWindow />
      <Animation clips={{ open: opening('', 'Frame') }} defaultClip="open" />
      <node name="Frame">
        <node name="Window">
          <SpreadInTall panel={link('Panel')} />
          <node name="Panel" y={MIDDLE} width={WIDTH} height={HEIGHT}>
            <Sprite frame="common/panel" />
          </node>
          <Ribbon y={HEAD_Y} width={420} title={title} titleName={titleName} />
          <BackButton name="_BtnReturn" x={-292} y={HEAD_Y} />
          <RoundButton name="_BtnHelp" x={292} y={HEAD_Y} colour="blue" sign="help" />
        </node>
        <node name="_Choices">
          <SpreadInTall />
          {children as Prefab}
        </node>
      </node>
    </node>
  );
}

const MODE = { width: 288, height: 116 };
const MODE_TEXT = { x: 40, y: 3, width: 156, height: 48, size: 32 };

interface ModeSettings {
  name: string;
  x: number;
  dataID: string;
  picture: string;
  bubble: string;
}

function Mode({ name, x, dataID, picture, bubble }: ModeSettings): Prefab {
  return (
    <OptionTile name={name} {...MODE} x={x} group="mode" dataID={dataID} caption={MODE_TEXT}>
      <node name="Picture" x={-84} y={2} width={80} height={80}>
        <Sprite frame={picture} />
      </node>
      <TileBubble name={bubble} />
    </OptionTile>
  );
}

/** The rules to play by. */
export function Modes({ y = 388 }: { y?: number }): Prefab {
  return (
    <node name="Modes" y={y}>
      <Mode
        name="_BtnClassic"
        x={-152}
        dataID="label_text.Scene_ClassicOnline_Title"
        picture="lobby/dice"
        bubble="_classicBub0"
      />
      <Mode
        name="_BtnPower"
        x={152}
        dataID="label_text.Game_friends_choose_power"
        picture="lobby/bolt"
        bubble="_powerBub0"
      />
    </node>
  );
}

/** Names a group of choices. */
export function Heading({ y, dataID }: { y: number; dataID: string }): Prefab {
  return <Caption name={HEADING} y={y} width={560} height={40} look="head" size={28} dataID={dataID} />;
}
