import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { type EventId, MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { AbTestModel } from '@/login/AbTestModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { Goods } from '@/protocol/goods';
import * as so from '@/protocol/logic';
import { AdGameOverModel } from '@/rewards/AdGameOverModel';
import type { GameEvent } from '../board/records';
import { beginMatch, endMatch, setLuckyNumber } from '../state/turn';
import { resetPropsItemPosInfo } from './itemNotices';
import { localSeat, nextSeat } from './seats';
import { isUndoPossible } from './undo';

// What the server tells of turns, as the models and the rules take it. Messages that may wait come after the
// animation that runs; the others act at once.

type Notice<Name extends keyof typeof so> = (typeof so)[Name] extends abstract new () => infer Body
  ? Body
  : never;

/** A roll as the server tells it. */
export interface CastResult {
  seatId: number;
  /** 0: a move follows. */
  canMove: number;
  nextplayer: number;
  diceCount: number;
}

/** A move as the server tells it. */
export interface ServerMove {
  seatId: number;
  planeId: number;
  events: readonly GameEvent[];
  eventNum: number;
  /** -1: nobody. */
  nextTurn: number;
  step: number;
  /** Path index after the move. */
  posIndex: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    CastResult: CastResult;
    TakeOff: readonly [seat: number, tokenIndex: number];
    Move: ServerMove;
    /** The server plays for this player (1), or does so no longer. */
    Trust: { trustState: number };
    /** A player has left during the match. */
    OnOtherExitNextTurn: { localseatID: number; isNextTurn: number; nextTurn: number; isWin: number };
    /** The testers' tool may be shown. */
    UpdateGMToolStatus: boolean;
    InitPropsPanel: undefined;
    /** What a seat has used, and its server seat. */
    PlayerUseProps: readonly [used: UsedItems, serverSeat: number];
  }
}

/** Items in use, as a record of the server lists them. */
export interface UsedItems {
  EventNum: { tvalue: number };
  Event: { tvalue: readonly GameEvent[] };
}

const { GAME_EVENT_TYPE, TLV_TYPE: Tail } = so;

const ERR_DIAMOND_NOT_ENOUGH = 17;

/** Steps of the last move that brought a token home: the result waits for its end. */
let lastStep = 1;

const models = () => ({
  game: DataModelManager.getModel('GameInfoModel'),
  players: DataModelManager.getModel('PlayerInfoModel'),
});

/** Holds rolls that the server has drawn ahead. The next one stands last. */
export function queueRolls(rolls: ArrayLike<number>): void {
  DataModelManager.getModel('GameInfoModel').preDiceCounts.unshift(...Array.from(rolls).reverse());
}

/** The board is not as the server knows it: forgets what waits, but for `kept`, and has the match sent anew. */
export function fetchAnew(kept: readonly EventId[] = []): void {
  MessageCenter.clearAllCacheMessage(kept);
  MirvoFacade.getCore().closeAndReConnectToGameSvr();
}

/** The first turn of a match. */
export function notifyCastStart(start: Notice<'TCMD_NOTIFY_CAST_START'>): void {
  const { game } = models();
  beginMatch(game);
  game.CastSecond = start.CastSecond.tvalue;
  game.MoveSecond = start.MoveSecond.tvalue;
  game.ReCastItemID = start.ReCastItemID.tvalue;
  game.MaxReCastCount = start.MaxReCastCount.tvalue;
  game.ReCastItemPrice = Array.from(start.ReCastItemPrice.tvalue);
  game.ReCastDiamondPrice = Array.from(start.ReCastDiamondPrice.tvalue);
  game.MixClearPlayerTime = start.MaxDullSecond.tvalue;
  setLuckyNumber(game, start.LuckyNum.tvalue);
  game.preDiceCounts.length = 0;
  queueRolls(start.PreCastPoint.tvalue);
  const small = DataModelManager.getModel('MiniGameModel');
  small.itemInfoList = [];
  small.activeChessList = [];
  for (const unit of start.TLVInfo.tvalue) takeStartUnit(unit);
  resetPropsItemPosInfo(start.ItemPosInfo.tvalue);
  const seat = localSeat(start.SeatID.tvalue);
  if (seat >= 0) MessageCenter.sendMessage(MessageIDS.MsgID_Cast, { localSeatId: seat, preSeatId: -1 });
  MessageCenter.sendMessage(MessageIDS.MsgID_InitPropsPanel);
  addPlayerRecord();
}

function takeStartUnit({ Type, Value }: InstanceType<typeof so.TSOTLVUNIT>): void {
  const { game } = models();
  switch (Type.tvalue) {
    case Tail.EM_DOWN_TLV_RESERVE_FIELD: {
      const { Reserve0, Reserve1, Reserve2, Reserve3, Reserve4, Reserve5 } = Value.ReserveField;
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateGMToolStatus, Reserve0.tvalue !== 0);
      DataModelManager.getModel('ClassicGuideModel').isNeedPrompt = Reserve1.tvalue !== 0;
      game.kickCostBean = Reserve2.tvalue;
      game.kickRewardBean = Reserve3.tvalue;
      game.firstPoolBean = Reserve4.tvalue;
      game.secondPoolBean = Reserve5.tvalue;
      game.firstPoolAllBean = 0;
      game.secondPoolAllBean = 0;
      break;
    }
    case Tail.EM_DOWN_TLV_GAME_STORE_INFO: {
      const store = DataModelManager.getModel('GamePropsModel');
      store.init(Value.GameStoreInfo);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePropBuyInfo);
      store.showHint();
      break;
    }
    case Tail.EM_DOWN_TLV_GAME_START_INFO:
      takeSmallBoard(Value.GameStartInfo);
      break;
    case Tail.EM_DOWN_TLV_RECALL_RECAST:
      takeUndo(Value.DownRecallRecast);
      break;
  }
}

/** The small board begins with tokens on it, and with items in hand. */
function takeSmallBoard(start: InstanceType<typeof so.TGameStartInfo>): void {
  const small = DataModelManager.getModel('MiniGameModel');
  for (const [serverSeat, player] of start.PlayerInfo.tvalue.entries()) {
    const seat = localSeat(serverSeat);
    if (seat < 0) continue;
    if (seat === ConstDefine.MyLocalSeatID) {
      small.itemInfoList = player.ItemInfo.tvalue.map(({ ItemID, StartNum }) => ({
        itemId: ItemID.tvalue,
        itemNum: StartNum.tvalue,
      }));
    }
    small.activeChessList[seat] = player.PlaneInfo.tvalue.map(({ PlaneID, StartIndex }) => ({
      chessIndex: PlaneID.tvalue,
      chessPos: StartIndex.tvalue,
    }));
    small.kickScore = start.KickScore.tvalue;
    small.finishScore = start.FinishScore.tvalue;
    small.winSettleScore = start.WinSettleScore.tvalue;
  }
}

export function takeUndo(undo: InstanceType<typeof so.TDownRecallReCast>): void {
  const { RemainRecallNum, NextRecallPrice, WaitRecallCD } = undo;
  models().game.setUndoDiceData(RemainRecallNum.tvalue, NextRecallPrice.tvalue, WaitRecallCD.tvalue);
}

/** Counts a match with strangers. */
function addPlayerRecord(): void {
  const { game } = models();
  const isLeftOut = AbTestModel.getAbTestType(ConstDefine.AbTestId.UserRetention) === 'B';
  if (game.isPrivateRoom() || isLeftOut) return;
  DataModelManager.getModel('PersonalInfoModel').addPlayerGameRecord(game.gameType);
}

export function notifyCastResult(result: Notice<'TCMD_NOTIFY_CAST_RESULT'>): void {
  const { game } = models();
  const refusal = result.Result.tvalue;
  if (refusal === ERR_DIAMOND_NOT_ENOUGH) {
    MessageCenter.sendMessage(MessageIDS.MsgID_UndoGemsNotEnough, '', false);
    return;
  }
  if (refusal !== 0) {
    // The die lies there already, and would wait for a turn that does not come.
    MirvoFacade.getLogger().warn(`the server refuses a roll: ${refusal}`);
    fetchAnew();
    return;
  }
  const seat = localSeat(result.SeatID.tvalue);
  if (seat < 0) return;
  const roll: CastResult = {
    seatId: seat,
    canMove: result.SkipReason.tvalue,
    nextplayer: nextSeat(result.NextTurn.tvalue),
    diceCount: result.Point.tvalue,
  };
  queueRolls(result.PreCastPoint.tvalue);
  const units = result.TLVInfo.tvalue;
  const has = (type: number) => units.some(({ Type }) => Type.tvalue === type);
  const hasUndo = has(Tail.EM_DOWN_TLV_RECALL_RECAST);
  const canUndo = isUndoPossible();
  // Without gems paid the roll stands: the request for an undo has come too late.
  const isPaid = has(Tail.EM_DOWN_TLV_PLAYER_ITEM_INFO);
  const isLastUndo = game.isRequestingUndo && game.remainRecallNum === 1 && isPaid;
  if (isLastUndo) {
    game.isRequestingUndo = false;
    game.remainRecallNum = 0;
    game.nextRecallPrice = 0;
    MessageCenter.sendMessage(MessageIDS.MsgID_OnUndoSucc, roll.diceCount, false);
    MessageCenter.sendMessage(MessageIDS.MsgID_RefreshUndoUI, undefined, false);
  }
  const events = result.Event.tvalue;
  if (events.length > 0 && !(hasUndo && canUndo)) {
    MessageCenter.sendMessage(MessageIDS.MsgID_PlayerUseProps, [result, result.SeatID.tvalue], false);
  }
  const isOwnUndo = seat === ConstDefine.MyLocalSeatID && !events.some(isChosenRoll);
  if (isOwnUndo && takeOwnRoll(result, isLastUndo)) {
    // Asked for in a former turn, it waits until the others' moves are shown.
    const isEarly = game.CurSeat !== ConstDefine.MyLocalSeatID;
    MessageCenter.sendMessage(MessageIDS.MsgID_OnUndoRoundStart, roll, isEarly);
    return;
  }
  MessageCenter.sendMessage(MessageIDS.MsgID_CastResult, roll);
}

/** It is this player's turn to roll, and the server tells what his die will show. */
export function notifyRecastResult({ Point }: Notice<'TCMD_NOTIFY_RECAST_RESULT'>): void {
  queueRolls([Point.tvalue]);
}

function isChosenRoll({ Type, Event }: GameEvent): boolean {
  const isItem = Type.tvalue === GAME_EVENT_TYPE.EVENT_TYPE_ROUND_ITEM;
  return isItem && Event.RoundItemEvent.ID.tvalue === ConstDefine.PropsType.ControlCastData;
}

/** Takes what the server tells of the player's undos and gems; says whether this roll can be undone now. */
function takeOwnRoll({ Point, TLVInfo }: Notice<'TCMD_NOTIFY_CAST_RESULT'>, isTold: boolean): boolean {
  let opensUndo = false;
  for (const { Type, Value } of TLVInfo.tvalue) {
    if (Type.tvalue === Tail.EM_DOWN_TLV_RECALL_RECAST) {
      const undo = Value.DownRecallRecast;
      takeUndo(undo);
      // Twice told, the die would be thrown twice.
      if (undo.DoRecall.tvalue !== 0 && !isTold) {
        MessageCenter.sendMessage(MessageIDS.MsgID_OnUndoSucc, Point.tvalue, false);
      }
      if (undo.EnableRecall.tvalue !== 0) opensUndo = true;
    } else if (Type.tvalue === Tail.EM_DOWN_TLV_PLAYER_ITEM_INFO) {
      takeOwned(Value.PlayerItemInfo);
    }
  }
  return opensUndo;
}

/** Shows what the player has left to pay with. */
export function takeOwned({ ItemInfo }: InstanceType<typeof so.TPlayerItemInfo>): void {
  const backpack = DataModelManager.getModel('BackpackDataModel');
  for (const { ItemID, ItemNum } of ItemInfo.tvalue) {
    if (ItemID.tvalue === Goods.gems) backpack.gemObj.num = ItemNum.tvalue;
    else if (ItemID.tvalue === Goods.itemCards) backpack.cardNum = ItemNum.tvalue;
  }
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateBackpackItemList, undefined, false);
  MessageCenter.sendMessage(MessageIDS.MsgID_RefreshUndoUI, undefined, false);
}

export function notifyTakeOffResult({
  Result,
  SeatID,
  PlaneID,
}: Notice<'TCMD_NOTIFY_TAKE_OFF_RESULT'>): void {
  if (Result.tvalue !== 0) {
    fetchAnew();
    return;
  }
  const seat = localSeat(SeatID.tvalue);
  if (seat >= 0) MessageCenter.sendMessage(MessageIDS.MsgID_TakeOffResult, [seat, PlaneID.tvalue]);
}

export function notifyMoveResult(move: Notice<'TCMD_NOTIFY_MOVE_RESULT'>): void {
  if (move.Result.tvalue !== 0) {
    fetchAnew();
    return;
  }
  const seat = localSeat(move.SeatID.tvalue);
  if (seat < 0) return;
  const events = move.Event.tvalue;
  if (events[0]?.Type.tvalue === GAME_EVENT_TYPE.EVENT_TYPE_FINISH) lastStep = move.Step.tvalue;
  MessageCenter.sendMessage(MessageIDS.MsgID_MoveResult, {
    seatId: seat,
    planeId: move.PlaneID.tvalue,
    events,
    eventNum: events.length,
    nextTurn: nextSeat(move.NextTurn.tvalue),
    step: move.Step.tvalue,
    posIndex: move.CurPosIndex.tvalue,
  });
}

export function notifySettleResult(result: Notice<'TCMD_NOTIFY_SETTLE_RESULT'>): void {
  // It may follow a player who has left.
  if (!SceneManager.isInMatch()) return;
  const { game, players } = models();
  players.winID = [];
  players.loseID = [];
  game.settleResult = result;
  endMatch(game);
  game.CastSecond = 0;
  for (const [place, serverSeat] of Array.from(result.SeatID.tvalue).entries()) {
    const seat = localSeat(serverSeat);
    players.winID[place] = seat;
    const hasWon = result.PlayerStatus.tvalue[place] === 1;
    if (hasWon && seat >= 0) MessageCenter.sendMessage(MessageIDS.MsgID_ShowPlayerRank, [seat, place + 1]);
  }
  AdGameOverModel.getInstance().handleTLVInfo(result);
  MessageCenter.sendMessage(MessageIDS.MsgID_Settle, lastStep);
}

/** The state is always this player's. */
export function notifyTrustResult({ Trust }: Notice<'TCMD_NOTIFY_TRUST'>): void {
  models().players.TrustState = Trust.tvalue;
  MessageCenter.sendMessage(MessageIDS.MsgID_Trust, { trustState: Trust.tvalue }, false);
}

export function notifyOtherPlayerExit(exit: Notice<'TCMD_NOTIFY_PLAYER_EXIT'>): void {
  const seat = localSeat(exit.SeatID.tvalue);
  if (seat < 0) return;
  MessageCenter.sendMessage(MessageIDS.MsgID_OnOtherExitNextTurn, {
    localseatID: seat,
    isNextTurn: exit.IsOnTurnChange.tvalue,
    nextTurn: nextSeat(exit.NextTurn.tvalue),
    isWin: exit.IsWin.tvalue,
  });
}
