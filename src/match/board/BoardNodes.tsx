import type { BoardName } from '@/core/const/gameModes';
import { Sprite } from '@/engine';
import { boardGeometry } from '../state/boardGeometry';
import { houses, type Square, squares } from './boardPlan';

// The parts of a match that lie on the board's squares and hollows. None of them turns with the board's picture.

interface Props {
  board: BoardName;
}

/** Widths of the pictures on each board. */
const widths: Record<BoardName, { hollow: number; star: number }> = {
  classic: { hollow: 62, star: 40 },
  small: { hollow: 66, star: 66 },
  five: { hollow: 52, star: 35 },
  six: { hollow: 50, star: 35 },
};

/** The squares. */
export function MapPoint({ board }: Props) {
  return (
    <node name="map_point">
      {squares(board).map(({ name, x, y }) => (
        <node name={name} x={x} y={y} />
      ))}
    </node>
  );
}

/** The groups "player0" and so on, one for each seat, into which its four tokens are put. */
export function SeatGroups({ board }: Props) {
  const { beginPos } = boardGeometry[board];
  return (
    <>
      {houses(board).map(({ group, middle }, seat) => (
        <node name={`player${seat}`} x={group.x} y={group.y}>
          {board !== 'small' && (
            <node name="arrivedSigns">
              {beginPos[seat]?.map(({ x, y }, token) => (
                <node name={`spr${token}`} x={x} y={y} active={false}>
                  <Sprite />
                </node>
              ))}
            </node>
          )}
          <node name="playerState" x={middle.x} y={middle.y} active={false}>
            <node name="Sprite">
              <Sprite />
            </node>
          </node>
        </node>
      ))}
    </>
  );
}

/** The hollows in the houses: four for each seat, which get their colour when the match begins. */
export function Hollows({ board }: Props) {
  const { beginPos, grooveUrl } = boardGeometry[board];
  const { hollow } = widths[board];
  return (
    <>
      {houses(board).map(({ group }, seat) => (
        <node name={`player${seat}`} x={group.x} y={group.y}>
          {beginPos[seat]?.map(({ x, y }, token) => (
            <node name={`groove${token}`} x={x} y={y} width={hollow} height={hollow}>
              <Sprite frame={`match/${grooveUrl[seat]}`} />
            </node>
          ))}
        </node>
      ))}
    </>
  );
}

/** The stars of the start squares, one for each seat, which get their colour when the match begins. */
export function StartStars({ board }: Props) {
  return (
    <Stars board={board} marks={starts(board).map((index, seat) => ({ index, name: `player${seat}` }))} />
  );
}

/** The stars of the other safe squares. */
export function SafeStars({ board }: Props) {
  const taken = starts(board);
  const others = boardGeometry[board].specialPoints.filter((index) => !taken.includes(index));
  return <Stars board={board} marks={others.map((index) => ({ index, name: `safe${index}` }))} />;
}

/** Indices of the start squares, by seat. */
function starts(board: BoardName): number[] {
  const { playerMaxCount, playerSpaceGridCount } = boardGeometry[board];
  return Array.from({ length: playerMaxCount }, (_, seat) => seat * playerSpaceGridCount);
}

function Stars({ board, marks }: Props & { marks: { index: number; name: string }[] }) {
  const places = squares(board);
  const { star } = widths[board];
  return (
    <>
      {marks.map(({ index, name }) => {
        const { x, y } = places[index] as Square;
        return (
          <node name={name} x={x} y={y} width={star} height={star}>
            <Sprite frame="match/img_chessboard_star_playing" />
          </node>
        );
      })}
    </>
  );
}
