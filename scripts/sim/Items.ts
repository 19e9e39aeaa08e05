import { ConstDefine } from '@/core/const/ConstDefine';
import type { Checkerboard } from '@/match/board/Checkerboard';
import type { Chess } from '@/match/token/Chess';

const { LuckyNumData, DoubleCastData, ControlCastData, AvoidKickData } = ConstDefine.PropsType;
const stocked = [DoubleCastData, ControlCastData, AvoidKickData];

/** What the items of a power match looked like when a roll began. A match without items has none. */
export class Items {
  private readonly squares: Map<number, number>;
  private readonly shielded: Set<string>;

  constructor(board: Checkerboard) {
    const { playerModel, playerChess } = board;
    this.squares = new Map(
      playerModel.specialPropsPoint
        .keys()
        .map((square) => [square, playerModel.specialPropsPoint.get(square) ?? 0]),
    );
    const tokens = playerChess?.playerChess.flat() ?? [];
    this.shielded = new Set(
      tokens.filter(({ ProtectiveCoverSwitch }) => ProtectiveCoverSwitch === 1).map(nameOf),
    );
  }

  /** The kind that lay where a token has landed; 0 when there was nothing. */
  kindAt(board: Checkerboard, chess: Chess): number {
    return this.squares.get((board.squareOf(chess)?.ID ?? 0) - 1) ?? 0;
  }

  saves(chess: Chess): boolean {
    return this.shielded.has(nameOf(chess));
  }
}

/** The same for a token that a loaded match has made anew. */
export const nameOf = ({ ChessPlayerIndex, SelfIndex }: Chess) => `token ${ChessPlayerIndex}.${SelfIndex}`;

export const givesRoll = (kind: number) => kind === LuckyNumData;

/** All that the players own and that lies on the board, as one text; `bare` is a seat whose shield does not count. */
export function describeItems({ gameModel, playerModel }: Checkerboard, bare?: number): string {
  if (!gameModel.isPropsGame()) return '';
  const { specialPropsPoint: squares } = playerModel;
  const onBoard = [...squares.keys()]
    .sort((a, b) => a - b)
    .map((square) => `${square}:${squares.get(square)}`);
  const owned = playerModel.players().map((player) => {
    const isShielded = player.AvoidKickSwitch && player.seatId !== bare;
    return `${stocked.map((kind) => player.getItemIdPropsCount(kind) ?? 0)} ${isShielded}`;
  });
  return `${onBoard} | ${owned.join(' | ')}`;
}
