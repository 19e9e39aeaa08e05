import { ConstDefine } from '@/core/const/ConstDefine';
import { type Prefab, Sprite } from '@/engine';
import { COLORS, ComputerPanel } from '@/lobby/setup/ComputerPanel';
import { Heading, Modes, SetupFrame } from '@/lobby/setup/SetupFrame';
import { OptionTile, TextButton } from '@/ui';

function Picture({
  frame,
  x = 0,
  y = 0,
  size,
}: {
  frame: string;
  x?: number;
  y?: number;
  size: number;
}): Prefab {
  return (
    <node name="Picture" x={x} y={y} width={size} height={size}>
      <Sprite frame={frame} />
    </node>
  );
}

/** How many computers play along. */
function Players(): Prefab {
  const tile = { width: 288, height: 124, group: 'players' };
  const caption = { x: -94, y: 4, width: 60, height: 64, size: 52 };
  return (
    <node name="Players" y={192}>
      <OptionTile name="_P2" {...tile} x={-152} text="2" caption={caption}>
        <Picture frame="lobby/robot" x={40} y={4} size={72} />
      </OptionTile>
      <OptionTile name="_P4" {...tile} x={152} text="4" caption={caption}>
        {[-24, 40, 104].map((x) => (
          <Picture frame="lobby/robot" x={x - 6} y={4} size={60} />
        ))}
      </OptionTile>
    </node>
  );
}

/** The player's colour. */
function Colours(): Prefab {
  return (
    <node name="_SelectColor" y={-8}>
      {COLORS.map((color, index) => (
        <OptionTile name={`Color${index}`} width={136} height={124} x={(index - 1.5) * 152} group="colour">
          <Picture frame={`lobby/swatch_${ConstDefine.PlayerColor[color]}`} y={3} size={68} />
        </OptionTile>
      ))}
    </node>
  );
}

function Levels(): Prefab {
  const tile = { width: 187, height: 196, group: 'level' };
  const levels = [
    { name: '_Easy', text: 'easy', picture: 'sleep' },
    { name: '_Normal', text: 'normal', picture: 'think' },
    { name: '_Hard', text: 'hard', picture: 'fire' },
  ];
  return (
    <node name="Levels" y={-246}>
      {levels.map(({ name, text, picture }, index) => (
        <OptionTile
          name={name}
          {...tile}
          x={(index - 1) * 202}
          dataID={`label_text.Game_Computer_level_${text}`}
        >
          <Picture frame={`lobby/${picture}`} y={24} size={104} />
        </OptionTile>
      ))}
    </node>
  );
}

export default (
  <node name="ComputerPanel" zIndex={1}>
    <ComputerPanel />
    <SetupFrame title="label_text.Scene_Computer_Title">
      <Modes />
      <Heading y={286} dataID="label_text.Common_Choose_Number" />
      <Players />
      <Heading y={86} dataID="label_text.Common_Choose_Color" />
      <Colours />
      <Heading y={-114} dataID="label_text.Game_Computer_level_choose" />
      <Levels />
      <TextButton
        name="_EnterGame"
        y={-480}
        colour="green"
        width={400}
        textSize={42}
        dataID="label_text.Button_Common_Start"
      />
    </SetupFrame>
  </node>
);
