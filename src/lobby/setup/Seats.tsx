import { ConstDefine } from '@/core/const/ConstDefine';
import { EditBox, Mask, type Prefab, Sprite } from '@/engine';
import { Caption, RoundButton } from '@/ui';
import { SeatsView } from './SeatsView';

/** Places that the computer may play. */
const COMPUTER_PLACES = 4;

/** The board and who sits around it. */
export function Seats({ y }: { y: number }): Prefab {
  return (
    <node name="Seats" y={y}>
      <SeatsView />
      <node name="_Board" width={360} height={360}>
        <Sprite frame="boards/classic" />
      </node>
      <Shades />
      <Teams />
      <RoundButton name="_BtnSelColor" colour="blue" sign="refresh" />
      {Array.from({ length: ConstDefine.PLAYER_SIX }, (_, place) => (
        <Card number={place + 1} />
      ))}
      {ConstDefine.PlayerColor.map((name, color) => (
        <node name={`_Color${color + 1}`} width={60} height={60}>
          <Sprite frame={`lobby/swatch_${name}`} />
        </node>
      ))}
    </node>
  );
}

/** One player: a name, and where the computer may take the place, the button for it. */
function Card({ number }: { number: number }): Prefab {
  return (
    <node name={`Seat${number}`} width={288} height={84}>
      <Sprite frame="common/input" />
      <node name={`_InputName${number}`} width={256} height={84}>
        <EditBox maxLength={ConstDefine.NAME_MAX_LENGTH} />
      </node>
      {number <= COMPUTER_PLACES && (
        <Caption
          name={`_RobotName${number}`}
          x={1}
          width={138}
          height={44}
          look="body"
          align="left"
          active={false}
        />
      )}
      {number <= COMPUTER_PLACES && (
        <RoundButton
          name={`_RobotBtn${number}`}
          x={103}
          colour="purple"
          sign="robot"
          width={64}
          touchMargin={13}
        />
      )}
    </node>
  );
}

/** Middles of the four homes on the board, by place. */
const HOMES = [
  { x: -106, y: -106 },
  { x: -106, y: 106 },
  { x: 106, y: 106 },
  { x: 106, y: -106 },
];

/** Pales the homes of those who do not play, with the plain middle of a card. */
function Shades(): Prefab {
  return (
    <node name="_Shades">
      {HOMES.map((home, place) => (
        <node name={`Shade${place + 1}`} {...home} width={140} height={140} opacity={180}>
          <Mask />
          <node name="Card" width={240} height={240}>
            <Sprite frame="common/card" tint={0xfff5e1} />
          </node>
        </node>
      ))}
    </node>
  );
}

/** Who plays with whom: partners sit opposite each other. */
function Teams(): Prefab {
  const teams = ['label_text.Offline_TeamA', 'label_text.Offline_TeamB'];
  return (
    <node name="_TeamColor">
      {HOMES.map((home, place) => (
        <node name="Team" {...home} width={128} height={52}>
          <Sprite frame="common/toast" />
          <Caption
            name="Text"
            y={2}
            width={112}
            height={40}
            look="number"
            size={25}
            dataID={teams[place % 2]}
          />
        </node>
      ))}
    </node>
  );
}
