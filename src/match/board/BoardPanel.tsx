import type { BoardName } from '@/core/const/gameModes';
import { TouchBlocker } from '@/engine';
import { Token } from '../token/Token';
import { ArrivalLights } from './ArrivalLights';
import { MapPoint, SeatGroups } from './BoardNodes';
import { PlayerChess } from './PlayerChess';

/** Larger than the board. */
const MASK_SIZE = 720;

/**
 * What a game panel holds of the board, from the back to the front: the lights in the houses, the items of a
 * power game, the tokens at home, and the squares with the tokens on them. The board's picture lies behind the panel. Only "bg" turns with it.
 */
export function BoardPanel({ board }: { board: BoardName }) {
  return (
    <>
      <node name="bg" y={-15}>
        {(board === 'classic' || board === 'small') && <ArrivalLights board={board} />}
      </node>
      <node name="Props" />
      <node name="player_Chess">
        <PlayerChess ChessPrefab={Token({ board })} />
        <SeatGroups board={board} />
      </node>
      <MapPoint board={board} />
      <node name="mask" width={MASK_SIZE} height={MASK_SIZE} active={false}>
        <TouchBlocker />
      </node>
    </>
  );
}
