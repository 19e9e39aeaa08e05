import { Label, Layout, link, type Prefab, Sprite } from '@/engine';
import { Caption } from '@/ui';
import { PlayerStar } from './PlayerStar';

const seats = [0, 1, 2, 3];
const colours = ['green', 'yellow', 'blue', 'red'];

/** What every seat has won: a star, how many there are, and how many win. */
export function StarBoxes(): Prefab {
  return (
    <node name="playerStar">
      <PlayerStar
        Background={colours.map((colour) => `common/level_${colour}`)}
        boxes={seats.map((seat) => link(`player${seat}/star`, Sprite))}
        flags={seats.map((seat) => link(`player${seat}/star/flag`))}
        current={seats.map((seat) => link(`player${seat}/star/layout/currentCount`, Label))}
        total={seats.map((seat) => link(`player${seat}/star/layout/totalCount`, Label))}
      />
      {seats.map((seat) => (
        <node name={`player${seat}`}>
          <node name="star" width={112} height={42}>
            <Sprite frame="common/level_green" />
            <node name="flag" x={-30} y={3} width={44} height={44}>
              <Sprite frame="match/fx_star" />
            </node>
            <node name="layout" x={-8} anchorX={0} height={36}>
              <Layout direction="horizontal" />
              <Caption name="currentCount" text="0" look="number" size={28} />
              <Caption name="totalCount" text="/3" look="number" size={24} />
            </node>
          </node>
        </node>
      ))}
    </node>
  );
}
