import { assign } from '@/base/assign';
import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { itemKind, itemKinds } from '@/core/const/itemKinds';

const { LuckyNumData } = ConstDefine.PropsType;

/** The kind of an item id: each has its own number. Others mean the first four kinds again; above 8 all are lucky numbers. */
export function kindOfItem(itemId: number): number {
  if (itemKind(itemId)) return itemId;
  return itemId > 8 ? LuckyNumData : ((itemId - 1) % 4) + 1;
}

/** What begins anew with every match. */
class MatchRecord {
  /** A value of `PlayerStates`; 0 none yet. The roster changes it. */
  readonly playerState: number = 0;
  /** In a match of teams, where his partner goes on with his tokens. */
  hasLeft = false;
  /** Finishing place, from 0; -1 while playing. */
  rank = -1;
  /** Local games: 1 has finished, 2 was placed at the end, -1 neither. */
  isWin = -1;
  /** Items held: lucky numbers, doubled rolls, chosen rolls, shields. */
  LuckyNum = 0;
  DoubleCast = 0;
  ControlCast = 0;
  AvoidKick = 0;
  /** The shield is up. */
  AvoidKickSwitch = false;
  /** The turn cycle in which it was raised. */
  PlayerRound = 0;
  /** 1 once the server's present has come. */
  HasPresent = 0;
  /** In a restored match, 1 when the current roll is doubled, or chosen; -1 when that is settled. */
  RecDoublePropsSwitch = -1;
  RecControlDiceSwitch = -1;
  /** Rolls. */
  CastCount = 0;
  takeOffCount = 0;
  moveCount = 0;
  /** Captures made and suffered, and tokens home. */
  KickCount = 0;
  BeKickedCount = 0;
  arrivedCount = 0;
  pickKuckyNum = 0;
  pickDoubleCast = 0;
  pickControlCast = 0;
  pickAvoidKick = 0;
  useDoubleCast = 0;
  useControlCast = 0;
  useAvoidKick = 0;
  /** Items used, of every kind. */
  UseItemCount = 0;
  /** Experience for captures, tokens home and the win, and the sum. */
  KickExp = 0;
  ArrivedExp = 0;
  WinGetExp = 0;
  AddExp = 0;
  /** What the server has added for the match; `allExp` counts it from the next one on. */
  gainedExp = 0;
  /** This player's chat, or gifts, are hidden. */
  isBlockChat = false;
  isBlockGift = false;
}

/** One seat of a match, and who sits there. */
export class PlayerInfoItem extends MatchRecord {
  /** The server seat online, else the place in the set-up. */
  playerId: number;
  SeverSeatId: number;
  playerUin = 0;
  /** How the game server names the player in table chat. */
  playerChatId = -1;
  nickName = '';
  /** The portrait's address, or the name of a built-in one. */
  headUrl = '';
  /** `PT_NORMAL` or `PT_ROBOT`. */
  playerType: number = PLAYER_TYPE.PT_NORMAL;
  /** The game server's status of the player. */
  playerServerState = 0;
  /** Ready for another match. */
  isReady = false;
  /** Friends wait for him: his line is gone. */
  isAway = false;
  /** Coins. */
  money = 0;
  /** Team in two-against-two games, 1 or 2; else 0. */
  TeamCode = 0;
  AccountType = 0;
  ClientType = 0;
  OpenID = '';
  /** Experience over all matches. */
  allExp = 0;
  bubbleSkinId = 0;
  diceSkinId = 0;

  constructor(
    /** Local seat. */
    public seatId: number,
    playerId: number,
  ) {
    super();
    this.playerId = playerId;
    this.SeverSeatId = playerId;
  }

  /** Begins another match at the same table. */
  reset(): void {
    this.allExp += this.gainedExp;
    assign<MatchRecord>(this, new MatchRecord());
  }

  clearPropsCount(): void {
    for (const { held } of Object.values(itemKinds)) this[held] = 0;
  }

  getPropsType(itemId: number): number {
    return kindOfItem(itemId);
  }

  /** Items held of an id's kind; absent for an id of no kind. */
  getItemIdPropsCount(itemId: number): number | undefined {
    const counter = this.countersOf(itemId)?.held;
    return counter && this[counter];
  }

  setItemIdPropsCount(itemId: number, count: number): void {
    const counter = this.countersOf(itemId)?.held;
    if (counter) this[counter] = Math.max(0, count);
  }

  addItemIdPropsCount(itemId: number): void {
    const counter = this.countersOf(itemId)?.held;
    if (counter) this[counter]++;
  }

  /** Counts an item picked up. */
  addPickItemCount(itemId: number): void {
    const counter = this.countersOf(itemId)?.picked;
    if (counter) this[counter]++;
  }

  getPickItemCount(): number {
    return sum(Object.values(itemKinds).map(({ picked }) => this[picked]));
  }

  /** Counts an item used. */
  addUseItemCount(itemId: number): void {
    const counter = this.countersOf(itemId)?.used;
    if (counter) this[counter]++;
  }

  getUseItemCount(): number {
    return sum(Object.values(itemKinds).map(({ used }) => (used ? this[used] : 0)));
  }

  /** Every frame, with its seconds; a person needs none. */
  update(_dt: number): void {}

  private countersOf(itemId: number) {
    return itemKind(this.getPropsType(itemId));
  }
}

const sum = (counts: readonly number[]) => counts.reduce((all, count) => all + count, 0);
