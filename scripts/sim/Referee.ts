import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Checkerboard } from '@/match/board/Checkerboard';
import type { Chess } from '@/match/token/Chess';

const { PS_PlayDice, PS_DiceCourse, PS_Win, PS_Leave, PS_Wait } = PlayerStates;

const BASE = -1;
const SIX = 6;

/** Where a token stands: its path index, or `BASE`. */
type Places = Map<Chess, number>;

/**
 * Watches a match from outside and knows the rules by itself. It looks at the board whenever a seat is to roll, and
 * asks whether the roll before explains all that has changed since.
 */
export class Referee {
  /** What was wrong. */
  readonly faults: string[] = [];
  rolls = 0;
  private captures = 0;
  private before?: Places;
  private seat = 0;
  private sixes = 0;
  /** A roll has been thrown since the last look. */
  private isRolled = true;
  private roll = 0;
  /** Players who have left. */
  private gone = 0;

  constructor(private board: Checkerboard) {
    this.listen();
    this.judge();
  }

  /** Hears of every state before the rules do, which may roll at once. */
  private listen(): void {
    MessageCenter.delListen(this);
    MessageCenter.addListen(this, this.onChangeState, MessageIDS.MsgID_ChangeState);
  }

  leave(): void {
    MessageCenter.delListen(this);
  }

  private onChangeState({ state }: { state: number }): void {
    if (state === PS_PlayDice && !this.board.gameModel.isFinishGame) this.judge();
  }

  /** Between two steps of the match. */
  watch(): void {
    const { playerModel, gameModel } = this.board;
    if (playerModel.getPlayerState(gameModel.CurSeat) !== PS_DiceCourse) return;
    this.isRolled = true;
    this.roll = gameModel.DiceCount[gameModel.CurSeat] ?? 0;
  }

  /** The match is left. A turn that has just begun may not have been told yet, and never will be. */
  pause(): void {
    const { playerModel, gameModel } = this.board;
    if (this.isRolled && playerModel.getPlayerState(gameModel.CurSeat) === PS_PlayDice) this.judge();
  }

  /** The match is about to go on at another table, from where it was. */
  moveTo(board: Checkerboard): void {
    const places = [...(this.before?.values() ?? [])];
    this.board = board;
    this.before &&= new Map(tokens(board).map((chess, i) => [chess, places[i] ?? BASE]));
    this.listen();
  }

  /** At the end of the match: every place has one owner. */
  judgeEnd(): void {
    const { playerModel, gameModel } = this.board;
    const players = playerModel.players();
    const placed = [...playerModel.winID, ...playerModel.loseID];
    if (new Set(placed).size !== placed.length) this.blame(`places given twice: ${placed}`);
    if (!gameModel.isTeamUp()) {
      const ranks = players.filter(({ playerState }) => playerState !== PS_Leave).map(({ rank }) => rank);
      const expected = ranks.map((_, rank) => rank);
      if ([...ranks].sort().join() !== expected.join()) this.blame(`ranks ${ranks}`);
    }
    const made = players.reduce((sum, { KickCount }) => sum + KickCount, 0);
    const suffered = players.reduce((sum, { BeKickedCount }) => sum + BeKickedCount, 0);
    if (made !== suffered || (this.gone === 0 && made !== this.captures)) {
      this.blame(`${this.captures} captures seen, ${made} made, ${suffered} suffered`);
    }
  }

  private blame(fault: string): void {
    this.faults.push(`roll ${this.rolls}: ${fault}`);
  }

  private judge(): void {
    const { gameModel, playerModel } = this.board;
    const { CurSeat } = gameModel;
    this.rolls++;
    this.isRolled = false;
    const busy = playerModel
      .players()
      .filter(({ playerState }) => ![0, PS_Wait, PS_Win, PS_Leave].includes(playerState));
    if (busy.length !== 1) this.blame(`seats ${busy.map(({ seatId }) => seatId)} are on turn`);
    this.judgeSquares();
    const now: Places = new Map(tokens(this.board).map((chess) => [chess, placeOf(chess)]));
    this.sixes = this.roll === SIX ? this.sixes + 1 : 0;
    if (playerModel.leaveID.length !== this.gone) {
      // His tokens have gone with him: that is not a move.
      this.gone = playerModel.leaveID.length;
      this.before = undefined;
    }
    if (this.before) {
      const next = this.judgeMove(this.before, now) ? this.seat : this.seatAfter(this.seat);
      if (CurSeat !== next)
        this.blame(`seat ${CurSeat} is on turn after seat ${this.seat} rolled ${this.roll}`);
    }
    if (CurSeat !== this.seat) this.sixes = 0;
    this.before = now;
    this.seat = CurSeat;
  }

  /** Every token on the board stands on its own square, and the squares know it. */
  private judgeSquares(): void {
    const known = this.board.grids.flatMap((square) => square._chess);
    const out = tokens(this.board).filter((chess) => placeOf(chess) !== BASE);
    if (known.length !== out.length)
      this.blame(`${out.length} tokens on the board, ${known.length} on its squares`);
    for (const chess of out) {
      const square = this.board.squareOf(chess);
      const { x, y } = square?.MapPos ?? { x: Number.NaN, y: Number.NaN };
      const isThere = Math.hypot(chess.node.x - x, chess.node.y - y) < 0.5;
      if (!isThere || !square?.isHasChess(chess))
        this.blame(`${nameOf(chess)} is off its square ${square?.ID}`);
    }
  }

  /** Checks the move between two rolls; tells whether it earned another roll. */
  private judgeMove(before: Places, now: Places): boolean {
    const { roll } = this;
    const changed = [...now].filter(([chess, place]) => place !== before.get(chess)).map(([chess]) => chess);
    const played = this.playedBy(this.seat, before);
    const own = [...before].filter(([chess]) => chess.ChessPlayerIndex === played);
    const isVoid = this.sixes === 3;
    const legal = own.filter(([, place]) => !isVoid && this.targetOf(place, roll) !== undefined);
    const moved = changed.find((chess) => chess.ChessPlayerIndex === played);
    if (!moved) {
      if (legal.length > 0) this.blame(`seat ${this.seat} did not use its ${roll}`);
      if (changed.length > 0) this.blame(`${changed.map(nameOf)} moved without a reason`);
      return false;
    }
    const from = before.get(moved) ?? BASE;
    const to = now.get(moved) ?? BASE;
    if (isVoid || this.targetOf(from, roll) !== to) {
      this.blame(`${nameOf(moved)} went from ${from} to ${to} with a ${roll}`);
    }
    const victims = this.victimsOf(moved, to, before);
    this.captures += victims.length;
    const expected = [moved, ...victims];
    if (changed.length !== expected.length || changed.some((chess) => !expected.includes(chess))) {
      this.blame(`${changed.map(nameOf)} changed, not ${expected.map(nameOf)}`);
    }
    const last = this.board.gameModel.playerMaxGrid - 1;
    const isTeam = this.board.gameModel.isTeamUp();
    const isHome = to === last && own.every(([chess]) => now.get(chess) === last);
    if (isHome && !isTeam) return false;
    return roll === SIX || victims.length > 0 || to === last;
  }

  /** Where a roll leads; absent when it leads nowhere. */
  private targetOf(place: number, roll: number): number | undefined {
    if (place === BASE) return roll === SIX ? 0 : undefined;
    const target = place + roll;
    return target < this.board.gameModel.playerMaxGrid ? target : undefined;
  }

  /** Lone opponents on the square where a token has landed; a take-off captures nothing. */
  private victimsOf(moved: Chess, to: number, before: Places): Chess[] {
    const square = this.board.squareAt(moved.ChessPlayerIndex, to);
    if (!square || this.board.gameModel.isSpecialPoint(square.ID - 1)) return [];
    const side = this.sideOf(moved);
    const sides = new Map<number, Chess[]>();
    for (const [chess, place] of before) {
      const stoodHere = place !== BASE && this.board.squareAt(chess.ChessPlayerIndex, place) === square;
      if (!stoodHere || this.sideOf(chess) === side) continue;
      sides.set(this.sideOf(chess), [...(sides.get(this.sideOf(chess)) ?? []), chess]);
    }
    return [...sides.values()].flatMap((group) => (group.length === 1 ? group : []));
  }

  private sideOf(chess: Chess): number {
    const seat = chess.ChessPlayerIndex;
    return this.board.gameModel.isTeamUp() ? seat % 2 : seat;
  }

  /** Whose tokens a seat moves. */
  private playedBy(seat: number, places: Places): number {
    const last = this.board.gameModel.playerMaxGrid - 1;
    const isHome = [...places].every(([chess, place]) => chess.ChessPlayerIndex !== seat || place === last);
    return isHome && this.board.gameModel.isTeamUp() ? (seat + 2) % 4 : seat;
  }

  private seatAfter(seat: number): number {
    const { playerModel, gameModel } = this.board;
    for (let step = 1; step <= gameModel.playerMaxCount; step++) {
      const next = (seat + step) % gameModel.playerMaxCount;
      const player = playerModel.getPlayer(next);
      if (player && ![PS_Win, PS_Leave].includes(player.playerState)) return next;
    }
    return seat;
  }
}

const tokens = (board: Checkerboard): Chess[] => board.playerChess?.playerChess.flat() ?? [];

const placeOf = ({ CurrentStatus, GridIndex }: Chess) =>
  CurrentStatus === Status.Active || CurrentStatus === Status.Arrived ? GridIndex : BASE;

const nameOf = ({ ChessPlayerIndex, SelfIndex }: Chess) => `token ${ChessPlayerIndex}.${SelfIndex}`;
