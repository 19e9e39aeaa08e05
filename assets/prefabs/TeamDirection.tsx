import { link, type Prefab, Sprite } from '@/engine';
import { towardsHouse } from '@/match/board/boardPlan';
import { WithBoard } from '@/match/scene/WithBoard';
import { TeamDirection } from '@/match/team/TeamDirection';
import { Caption, Cover, TextButton } from '@/ui';

const HOUSE = 299;

/** Where the tokens of both partners stand together. */
const TOGETHER = { x: 0, y: -334 };

/** A ring of light on the board. */
function Light({ x, y, width }: { x: number; y: number; width: number }): Prefab {
  return (
    <node x={x} y={y} width={width} height={width}>
      <Sprite frame="match/fx_ring" tint={0xffd34d} />
    </node>
  );
}

interface SceneSettings {
  number: number;
  /** Whose houses are lit. */
  seats?: number[];
  children?: unknown;
}

/** Keeps touches off the board, which stays in sight, while there is something to read. */
function Scene({ number, seats = [], children }: SceneSettings): Prefab {
  return (
    <node name={`_Scene${number}`} active={false}>
      <Cover opacity={165} />
      <node>
        <WithBoard />
        {seats.map((seat) => (
          <Light {...towardsHouse('classic', seat, HOUSE)} width={250} />
        ))}
        {children as Prefab}
      </node>
    </node>
  );
}

export default (
  <node name="TeamDirection" zIndex={7}>
    <TeamDirection scenes={[1, 2, 3, 4].map((number) => link(`_Scene${number}`))} />
    <Scene number={1} seats={[2]} />
    <Scene number={2} seats={[1, 3]} />
    <Scene number={3}>
      <Light {...TOGETHER} width={110} />
    </Scene>
    <Scene number={4} seats={[0]} />
    <node name="_ShowItem" active={false}>
      <node name="Frame" width={600} height={150}>
        <Sprite frame="common/tooltip" />
      </node>
      <Caption name="_ShowDetail" width={540} height={110} overflow="wrap" look="number" size={30} />
    </node>
    <TextButton
      name="_NextBtn"
      y={-560}
      width={380}
      colour="green"
      dataID="Props_Guide.Common_Game_Props_UserGuide_continue"
    />
  </node>
);
