import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Checkerboard } from '@/match/board/Checkerboard';
import type { Chess } from '@/match/token/Chess';
import { Finish } from './Finish';
import { givesRoll, Items, nameOf } from './Items';
import { BASE, type Roll, Rules } from './Rules';

const { PS_PlayDice, PS_DiceCourse, PS_Win, PS_Leave, PS_Wait } = PlayerStates;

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
  /** A roll has been thrown since the last look, is still in the air, and its player was asked what to do with it. */
  private isRolled = true;
  private isInAir = false;
  private isAsked = false;
  private roll = 0;
  /** What the die showed: half of a doubled roll. */
  private face = 0;
  private items: Items;
  private readonly rules: Rules<Chess>;
  /** The ids of the ring's squares, as tokens have shown them. */
  private readonly ring = new Map<number, number>();
  /** Players who have left. */
  private gone = 0;
  private readonly finish = new Finish();

  constructor(private board: Checkerboard) {
    this.items = new Items(board);
    const { gameModel } = board;
    this.rules = new Rules(gameModel.mode.board, gameModel.isTeamUp(), (chess) => chess.ChessPlayerIndex);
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
    const wasInAir = this.isInAir;
    this.isInAir = playerModel.getPlayerState(gameModel.CurSeat) === PS_DiceCourse;
    if (!this.isInAir || wasInAir) return;
    if (this.isRolled) this.blame(`seat ${gameModel.CurSeat} has lost its ${this.roll} and rolls again`);
    this.isRolled = true;
    this.roll = gameModel.DiceCount[gameModel.CurSeat] ?? 0;
    this.face = gameModel.LastPrposDiceCount || this.roll;
  }

  /** The match is left. A turn that has just begun may not have been told yet, and never will be. */
  pause(): void {
    const { playerModel, gameModel } = this.board;
    if (this.isRolled && playerModel.getPlayerState(gameModel.CurSeat) === PS_PlayDice) this.judge();
    // It runs on until the scene is gone.
    this.leave();
  }

  /** The match is about to go on at another table, from where it was. */
  moveTo(board: Checkerboard): void {
    const places = [...(this.before?.values() ?? [])];
    this.board = board;
    this.before &&= new Map(tokens(board).map((chess, i) => [chess, places[i] ?? BASE]));
    this.listen();
  }

  /** A player may choose one of these tokens. */
  judgeChoice(offered: readonly Chess[]): void {
    this.isAsked = true;
    if (!this.before || this.gone !== this.board.playerModel.leaveID.length) return;
    const expected = this.choices(this.before, this.movable(this.before));
    const choices = this.choices(this.before, offered);
    if (choices.join() === expected.join()) return;
    this.blame(`seat ${this.seat} may choose from ${choices} with a ${this.roll}, not from ${expected}`);
  }

  /** Where tokens stand between which a player chooses; those on one square are one choice. */
  private choices(places: Places, chosen: readonly Chess[]): number[] {
    const indexes = chosen.map((chess) => places.get(chess) ?? BASE).sort((one, other) => one - other);
    return indexes.filter((place, i) => place === BASE || place !== indexes[i - 1]);
  }

  /** The tokens that the seat on turn can move with its roll. */
  private movable(places: Places): Chess[] {
    return this.rules.movable(this.seat, places, this.thrown);
  }

  private get thrown(): Roll {
    return { face: this.face, steps: this.roll };
  }

  judgeEnd(): void {
    for (const fault of this.finish.judge(this.board)) this.blame(fault);
    const players = this.board.playerModel.players();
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
    this.finish.note(this.board);
    if (this.finish.isOver(this.board)) this.blame('the match goes on though it is over');
    this.judgeSquares();
    const now: Places = new Map(tokens(this.board).map((chess) => [chess, placeOf(chess)]));
    this.sixes = this.face === SIX ? this.sixes + 1 : 0;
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
    this.isAsked = false;
    this.before = now;
    this.items = new Items(this.board);
    this.seat = CurSeat;
  }

  /** Every token on the board stands on its own square, and the squares know it. Ways that cross do so on one square. */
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
      const onRing = this.rules.squareOf(chess, chess.GridIndex);
      if (onRing === undefined || !square) continue;
      const known = this.ring.get(onRing) ?? square.ID;
      this.ring.set(onRing, known);
      if (known !== square.ID) this.blame(`${nameOf(chess)} is on square ${square.ID}, not ${known}`);
    }
  }

  /** Checks the move between two rolls; tells whether it earned another roll. */
  private judgeMove(before: Places, now: Places): boolean {
    const { roll, seat } = this;
    const changed = [...now].filter(([chess, place]) => place !== before.get(chess)).map(([chess]) => chess);
    const played = this.rules.playedBy(seat, before);
    const isVoid = this.sixes === 3;
    const choices = isVoid ? [] : this.choices(before, this.movable(before));
    const isPerson = this.board.playerModel.getPlayer(seat)?.playerType === PLAYER_TYPE.PT_NORMAL;
    if (isPerson && choices.length > 1 && !this.isAsked)
      this.blame(`seat ${seat} had no choice with its ${roll}`);
    const moved = changed.find((chess) => chess.ChessPlayerIndex === played);
    if (!moved) {
      if (choices.length > 0) this.blame(`seat ${seat} did not use its ${roll}`);
      if (changed.length > 0) this.blame(`${changed.map(nameOf)} moved without a reason`);
      return false;
    }
    const from = before.get(moved) ?? BASE;
    const to = now.get(moved) ?? BASE;
    if (isVoid || this.rules.targetOf(from, this.thrown) !== to) {
      this.blame(`${nameOf(moved)} went from ${from} to ${to} with a ${roll}`);
    }
    const found = to === BASE ? 0 : this.items.kindAt(this.board, moved);
    const hit = found ? [] : this.rules.victimsOf(moved, to, before);
    const victims = hit.filter((chess) => !this.items.saves(chess));
    this.captures += victims.length;
    const expected = [moved, ...victims];
    if (changed.length !== expected.length || changed.some((chess) => !expected.includes(chess))) {
      this.blame(`${changed.map(nameOf)} changed, not ${expected.map(nameOf)}`);
    }
    if (this.rules.isSeatHome(played, now) && !this.board.gameModel.isTeamUp()) return false;
    return this.face === SIX || victims.length > 0 || to === this.rules.home || givesRoll(found);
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
