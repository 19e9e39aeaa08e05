import { link, type Prefab, Sprite } from '@/engine';
import { towardsHouse } from '@/match/board/boardPlan';
import { TeamDirection } from '@/match/team/TeamDirection';
import { Caption, Cover, TextButton } from '@/ui';

const HOUSE = 299;

/** A ring of light around a house of the board. */
function HouseLight({ seat }: { seat: number }): Prefab {
  const { x, y } = towardsHouse('classic', seat, HOUSE);
  return (
    <node name={`Light${seat}`} x={x} y={y} width={250} height={250}>
      <Sprite frame="match/fx_ring" tint={0xffd34d} />
    </node>
  );
}

/** Keeps touches off the board while there is something to read. */
function Scene({ number, seats }: { number: number; seats: number[] }): Prefab {
  return (
    <node name={`_Scene${number}`} active={false}>
      <Cover />
      {seats.map((seat) => (
        <HouseLight seat={seat} />
      ))}
    </node>
  );
}

export default (
  <node name="TeamDirection" zIndex={7}>
    <TeamDirection scenes={[1, 2, 3, 4].map((number) => link(`_Scene${number}`))} />
    <Scene number={1} seats={[2]} />
    <Scene number={2} seats={[1, 3]} />
    <Scene number={3} seats={[]} />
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
