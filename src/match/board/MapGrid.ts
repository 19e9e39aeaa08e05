import { UITool } from '@/core/util/UITool';
import type { Point } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { GameInfoModel } from '../state/GameInfoModel';
import type { PlayerInfoModel } from '../state/PlayerInfoModel';
import type { Chess } from '../token/Chess';
import { ChessEmojiPool } from '../token/ChessEmojiPool';
import { type KickEvent, member, type PickEvent } from './records';
import { MOST_PLACES, type StackLayout, stackLayout } from './stackLayout';

/** The emoji of a token that its shield has saved. */
const SAVED_EMOJI = 10;

/** Tokens of one seat, or of one team, that another token meets. */
interface Opponent {
  /** Server seat. */
  seat: number;
  team: number;
  tokens: Chess[];
}

/** A square of the board, and the tokens that stand on it. */
export class MapGrid {
  /** The step at which each seat's path crosses the square, from 1. */
  readonly playerGridIndex: number[] = [];
  /** No token is captured here. */
  isSpecialPoint = false;
  /** In the order of arrival. */
  _chess: Chess[] = [];
  ChessCount = 0;

  readonly gameModel: GameInfoModel;
  readonly playerModel: PlayerInfoModel;
  /** How far two tokens stand from the middle. */
  readonly chessRightPos: number;
  readonly chessLeftPos: number;

  constructor(
    /** From 1. */
    readonly ID: number,
    /** The middle of the square, below "map_point". */
    readonly MapPos: Point,
    { gameModel, playerModel }: { gameModel: GameInfoModel; playerModel: PlayerInfoModel },
  ) {
    this.gameModel = gameModel;
    this.playerModel = playerModel;
    this.chessRightPos = gameModel.chessOffSet;
    this.chessLeftPos = -gameModel.chessOffSet;
  }

  // Who stands here

  /** Puts a token on the square. */
  AddChess(chess: Chess): void {
    this._chess.push(chess);
    this.SetValue();
  }

  /** Takes a token off; the others share the square anew. */
  DeleteChess(chess: Chess): void {
    this.RemoveByValue(chess);
    MirvoFacade.getLogger().debug('DeleteChess ID = %d length = %d', this.ID, this._chess.length);
    this.SetValue();
  }

  /** Lets a token rest here, whether it has just come or stood here before. */
  OverlayChess(chess: Chess): void {
    if (this.isHasChess(chess)) this.ChessInSamePos();
    else this.AddChess(chess);
  }

  SetValue(): void {
    this.ChessCount = this._chess.length;
    this.ChessInSamePos();
  }

  /** Forgets a token without showing it. */
  RemoveByValue(chess: Chess): void {
    const index = this._chess.indexOf(chess);
    if (index >= 0) this._chess.splice(index, 1);
  }

  /** Forgets all tokens without showing it. */
  clearAllChess(): void {
    this._chess = [];
    this.ChessCount = 0;
  }

  isHasChess(chess: Chess): boolean {
    return this._chess.includes(chess);
  }

  /** Tokens of a seat. */
  getChessCount(seat: number): number {
    return this._chess.filter((chess) => chess.ChessPlayerIndex === seat).length;
  }

  /** Tokens of a colour, in the order of arrival. */
  OverlayChessCount(colour: number): { count: number; chess: Chess[] } {
    const chess = this._chess.filter((one) => one.ChessColor === colour);
    return { count: chess.length, chess };
  }

  /** Colour of the latest arrival; the square must not be empty. */
  getChessColor(): number {
    return (this._chess.at(-1) as Chess).ChessColor;
  }

  // How they share the square

  ChessInSamePos(): void {
    const count = this._chess.length;
    if (count === 0) return;
    if (count > 1) MirvoFacade.getLogger().debug('ChessInSamePos ID = %d count = %d', this.ID, count);
    const layout = stackLayout(Math.min(count, MOST_PLACES), this.chessRightPos);
    const shown = count > MOST_PLACES ? this.hideSurplus(layout) : this._chess;
    for (const [i, chess] of shown.entries()) place(chess, layout, i, 2 * i);
  }

  /** Puts what finds no place behind the lower left token; gives the others colour by colour. */
  private hideSurplus(layout: StackLayout): Chess[] {
    const groups: Chess[][] = [];
    for (const chess of this._chess) {
      groups[chess.ChessColor] ??= [];
      groups[chess.ChessColor]?.push(chess);
    }
    let surplus = this._chess.length - MOST_PLACES;
    for (const group of groups) {
      for (; surplus > 0 && group && group.length > 2; surplus--) {
        place(group.pop() as Chess, layout, LOWER_LEFT, 0);
      }
    }
    return groups.flat();
  }

  // Captures

  /** What the latest arrival captures; absent when it captures nothing. */
  getKickPlayers(): KickEvent | undefined {
    const captor = this._chess.at(-1);
    if (this.isSpecialPoint || this._chess.length < 2 || !captor) return undefined;
    const victims = this.victimsOf(captor, true);
    if (victims.length === 0) return undefined;
    return {
      PlayerNum: member(victims.length),
      KickPlayer: member(
        victims.map(({ seat, tokens }) => ({
          SeatID: member(seat),
          PlaneNum: member(tokens.length),
          PlaneID: member(tokens.map((chess) => chess.SelfIndex)),
        })),
      ),
    };
  }

  /** Whether a token would capture if it came here; `victim` learns the server seat, or -1. */
  CanKickChess(chess: Chess, victim?: { SeatID?: number }, checkSafe = true): boolean {
    if ((checkSafe && this.isSpecialPoint) || this._chess.length === 0) return false;
    const [first] = this.victimsOf(chess, false);
    if (victim) victim.SeatID = first?.seat ?? -1;
    return first !== undefined;
  }

  /** A token here that could capture one that stands elsewhere. */
  canBeingkicked(chess: Chess): Chess | undefined {
    if (chess.ProtectiveCoverSwitch === 1) return undefined;
    return this._chess.find((other) => this.isOpponent(chess, other));
  }

  private victimsOf(chess: Chess, showsEmoji: boolean): Opponent[] {
    const opponents: Opponent[] = [];
    for (const other of this._chess) if (this.isOpponent(chess, other)) this.addKickPlayer(opponents, other);
    return this.removeKickPlayer(opponents, showsEmoji);
  }

  private isOpponent(chess: Chess, other: Chess): boolean {
    if (other.ChessColor === chess.ChessColor) return false;
    const team = this.teamOf(chess);
    return team === 0 || team !== this.teamOf(other);
  }

  private teamOf(chess: Chess): number {
    return this.playerModel.getPlayer(chess.ChessPlayerIndex)?.TeamCode ?? 0;
  }

  /** Groups tokens by seat, or by team where there are teams. */
  private addKickPlayer(opponents: Opponent[], chess: Chess): void {
    const player = this.playerModel.getPlayer(chess.ChessPlayerIndex);
    const seat = player?.SeverSeatId ?? chess.ChessPlayerIndex;
    const team = player?.TeamCode ?? 0;
    const known = opponents.find((one) => one.seat === seat || (team > 0 && one.team === team));
    if (known) known.tokens.push(chess);
    else opponents.push({ seat, team, tokens: [chess] });
  }

  /** Leaves only those that can be captured: two tokens of a side protect each other, and a shield protects one. */
  private removeKickPlayer(opponents: Opponent[], showsEmoji: boolean): Opponent[] {
    return opponents.filter(({ tokens: [chess, second] }) => {
      if (!chess || second) return false;
      if (chess.ProtectiveCoverSwitch !== 1) return true;
      // Online, the server tells when a shield has saved a token.
      if (showsEmoji && !this.gameModel.isOnlineGame()) showSaved(chess);
      return false;
    });
  }

  // Items

  /** The item that lies here, as a find of a seat; absent when there is none. The item stays. */
  IsGetProps(seat: number): PickEvent | undefined {
    const { gameModel } = this;
    const item = this.playerModel.specialPropsPoint.get(this.ID - 1);
    if (item === null) return undefined;
    const roll = gameModel.DiceCount[gameModel.CurSeat] ?? 0;
    const LuckyNum = member(gameModel.LastPrposDiceCount > 0 ? roll / 2 : roll);
    return {
      SeatID: member(seat),
      ItemNum: member(1),
      Item: member([
        {
          ID: member(item),
          Num: member(1),
          RoundItemData: { LuckyNumData: { LuckyNum, SeatID: member(seat) } },
        },
      ]),
    };
  }
}

/** Shows that its shield has saved a token. */
export function showSaved(chess: Chess): void {
  const key = `ye${chess.GridIndex}${chess.ChessPlayerIndex}`;
  ChessEmojiPool.getInstance().getEmojiObj(chess, SAVED_EMOJI, key);
}

/** Of the twelve places. */
const LOWER_LEFT = 8;

function place(chess: Chess, { scale, places }: StackLayout, index: number, level: number): void {
  const { x, y } = places[index] as Point;
  chess.SetSpriteScale(scale);
  chess.spriteNode.setPosition(x, y);
  UITool.SetNodeLevel(chess.node, level);
}
