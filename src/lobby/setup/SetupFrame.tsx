import { Animation, type Prefab, Sprite } from '@/engine';
import { BackButton, Caption, FitWindow, OptionTile, opening, Ribbon, RoundButton } from '@/ui';
import { TileBubble } from '../main/ModeTile';

const WIDTH = 680;
const HEIGHT = 1156;
const MIDDLE = -22;
/** Middle of the title, and of the buttons beside it. */
export const HEAD_Y = MIDDLE + HEIGHT / 2 - 20;

/** The inside of a window in which a game is set up. Its cream reaches from 450 above the middle to 540 below. */
export function SetupFrame({ title, children }: { title: string; children?: unknown }): Prefab {
  return (
    <node name="ShowAnimation">
      <FitWindow />
      <Animation clips={{ open: opening('', 'Frame') }} defaultClip="open" />
      <node name="Frame">
        <node name="Panel" y={MIDDLE} width={WIDTH} height={HEIGHT}>
          <Sprite frame="common/panel" />
        </node>
        <node name="_Ribbon" y={HEAD_Y}>
          <Ribbon width={420} title={title} />
        </node>
        <BackButton name="_BtnReturn" x={-292} y={HEAD_Y} />
        <RoundButton name="_BtnHelp" x={292} y={HEAD_Y} colour="blue" sign="help" />
        <Modes />
        {children as Prefab}
      </node>
    </node>
  );
}

const MODE = { width: 288, height: 116 };
const MODE_TEXT = { x: 40, y: 3, width: 156, height: 48, size: 32 };

function ModePicture({ frame, grey = false }: { frame: string; grey?: boolean }): Prefab {
  return (
    <node name="Picture" x={-84} y={2} width={80} height={80}>
      <Sprite frame={frame} grey={grey} />
    </node>
  );
}

/** The rules to play by. Those with items cannot be chosen yet. */
function Modes(): Prefab {
  return (
    <node name="Modes" y={388}>
      <OptionTile
        name="_BtnClassic"
        {...MODE}
        x={-152}
        group="mode"
        isChecked
        dataID="label_text.Scene_ClassicOnline_Title"
        caption={MODE_TEXT}
      >
        <ModePicture frame="lobby/dice" />
        <TileBubble name="_classicBub0" />
      </OptionTile>
      <node name="_BtnPower" {...MODE} x={152}>
        <Sprite frame="common/option" grey />
        <ModePicture frame="lobby/bolt" grey />
        <Caption
          name="Label"
          look="head"
          color={0x6a548e}
          dataID="label_text.Game_friends_choose_power"
          {...MODE_TEXT}
        />
        <TileBubble name="_powerBub0" />
      </node>
    </node>
  );
}

/** Names a group of choices. */
export function Heading({ y, dataID }: { y: number; dataID: string }): Prefab {
  return <Caption name="Heading" y={y} width={560} height={40} look="head" size={28} dataID={dataID} />;
}
