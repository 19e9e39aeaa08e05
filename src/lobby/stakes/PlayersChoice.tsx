import { type Prefab, Sprite } from '@/engine';
import { OptionTile } from '@/ui';

const tile = { width: 188, height: 152, group: 'players' };
const PITCH = 202;

/** Who plays against whom, as tokens; a gap parts the teams. */
export function Tokens({ places }: { places: [colour: string, x: number][] }): Prefab {
  return (
    <node name="Tokens" y={22}>
      {places.map(([colour, x]) => (
        <node name="Token" x={x} width={38} height={51}>
          <Sprite frame={`match/img_pawn_${colour}`} />
        </node>
      ))}
    </node>
  );
}

/** Two, four, or two teams. */
export function PlayersChoice({ y }: { y: number }): Prefab {
  return (
    <node name="Players" y={y}>
      <OptionTile name="_Btn2Players" {...tile} x={-PITCH} text="2">
        <Tokens
          places={[
            ['blue', -24],
            ['green', 24],
          ]}
        />
      </OptionTile>
      <OptionTile name="_Btn4Players" {...tile} text="4">
        <Tokens
          places={[
            ['blue', -54],
            ['red', -18],
            ['green', 18],
            ['yellow', 54],
          ]}
        />
      </OptionTile>
      <OptionTile name="_Btn2v2" {...tile} x={PITCH} dataID="label_text.Common_Choose_Number_2v2">
        <Tokens
          places={[
            ['blue', -54],
            ['green', -24],
            ['red', 24],
            ['yellow', 54],
          ]}
        />
      </OptionTile>
    </node>
  );
}
