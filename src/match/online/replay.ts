import { assign } from '@/base/assign';
import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import * as svr from '@/protocol/gamesvr';
import * as so from '@/protocol/logic';
import { QvBuffer, type QvStruct } from '@/records';
import { hasTurn } from '../board/records';
import type { ReplayedPlayer } from '../seats/replay';
import { ServerState } from '../state/seating';
import { giveTurn, setLuckyNumber } from '../state/turn';
import { rest } from '../state/way';
import { backToFriends } from './backToFriends';
import { resetPropsItemPosInfo } from './itemNotices';
import { startAgain } from './roomEvents';
import { keepClosingTime, updatePlayerSkinInfo } from './seatNotices';
import { userEnter } from './seatPlayers';
import { localSeat } from './seats';
import { queueRolls, takeOwned, takeUndo } from './turnNotices';

// The match as it stands, for a player who comes back to it.

const { TLV_TYPE: Unit } = svr;
const { TLV_TYPE: Tail } = so;

/** A seat as the server describes it, with the items of the player. */
export interface ReplayRecord extends ReplayedPlayer {
  serverSeat: number;
  localSeatID: number;
  PlaneBuf: ArrayLike<number>;
  ActiveItem: readonly InstanceType<typeof so.TRoundItem>[];
  ActiveItemNum: number;
  RoundItem: readonly InstanceType<typeof so.TRoundItem>[];
  RoundItemNum: number;
  nPlayerID: number;
}

const game = () => DataModelManager.getModel('GameInfoModel');
const roster = () => DataModelManager.getModel('PlayerInfoModel');

/** Reads a snapshot; what its bytes do not reach keeps its first value. */
function read<Snapshot extends QvStruct>(snapshot: Snapshot, bytes: Uint8Array<ArrayBuffer>): Snapshot {
  snapshot.safeDecodeFromBuffer(QvBuffer.fromUint8Array(bytes), 0);
  return snapshot;
}

/** Takes over a running match as the server describes it. Who is away again is told anew when he is back. */
export function onHandleNotifyGameReplay(
  result: number,
  reply?: InstanceType<typeof svr.CResponseSvrInfoBZQPara>,
): void {
  MirvoFacade.getLogger().info(`onHandleNotifyGameReplay result = ${result}`);
  if (result !== 0 || reply?.InfoType.tvalue !== svr.SVRINFO_TYPE.ESIT_REPLAY_DETAIL) return;
  if (game().isInBackground) return;
  const silenced = roster()
    .players()
    .map(({ playerUin, isBlockChat, isBlockGift }) => ({ playerUin, isBlockChat, isBlockGift }));
  roster().InitPropsPoints();
  roster().clearOtherPlayerInfo();
  MessageCenter.clearAllCacheMessage();
  const playerInfo: ReplayRecord[] = [];
  let playerNum = 0;
  for (const { tlv } of reply.TLVInfo.tvalue) {
    switch (tlv.getSubtype()) {
      case Unit.EM_DN_TLV_PLAYERDETAIL:
        playerNum++;
        userEnter(tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_PLAYERDETAIL));
        break;
      case Unit.EM_DN_TLV_TARVO_REPLAY_SO_ROUND_INFO: {
        const { ReplayInfo } = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TARVO_REPLAY_SO_ROUND_INFO);
        onReplayRoundInfo(read(new so.TSoReplayRoundInfo(), ReplayInfo.tvalue));
        break;
      }
      case Unit.EM_DN_TLV_TARVO_REPLAY_SO_PLAYER_INFO: {
        const { ReplayInfo } = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TARVO_REPLAY_SO_PLAYER_INFO);
        playerInfo.push(onReplayPlayerInfo(read(new so.TSoReplayPlayerInfo(), ReplayInfo.tvalue)));
        break;
      }
    }
  }
  for (const { playerUin, ...silence } of silenced) {
    const player = roster()
      .players()
      .find((other) => other.playerUin === playerUin);
    if (player) assign(player, silence);
  }
  // It may have begun while the player had no line.
  if (!game().isPrivateRoom() && roster().GetSelfInfo()?.playerServerState === ServerState.plays)
    startAgain();
  const { CurSeat: turn, firstPoolAllBean, secondPoolAllBean } = game();
  const pools = [firstPoolAllBean, secondPoolAllBean] as const;
  MessageCenter.sendMessage(MessageIDS.MsgID_RconnectInfo, { playerInfo, turn, pools });
  MessageCenter.sendMessage(MessageIDS.MsgID_NotifyGameReplayPlayerNum, { playerNum }, false);
  // Nobody looks at the result of a match that was none.
  const { phase, hasPlayed } = DataModelManager.getModel('PartyModel').party;
  if (game().isPrivateRoom() && phase === 'rests' && !hasPlayed) backToFriends();
}

function onReplayRoundInfo(round: InstanceType<typeof so.TSoReplayRoundInfo>): void {
  const state = game();
  state.ActiveGlobalItemNum = round.ActiveGlobalItemNum.tvalue;
  state.ActiveGlobalItem = round.ActiveGlobalItem.tvalue;
  state.CastSecond = round.CastSecond.tvalue;
  state.gameStatus = round.GameStatus.tvalue;
  state.LeftSecond = round.LeftSecond.tvalue;
  state.MaxDullSecond = round.MaxDullSecond.tvalue;
  state.MaxReCastCount = round.MaxReCastCount.tvalue;
  state.MoveSecond = round.MoveSecond.tvalue;
  state.OnTurn = round.OnTurn.tvalue;
  state.ReCastDiamondPrice = Array.from(round.ReCastDiamondPrice.tvalue);
  state.ReCastItemID = round.ReCastItemID.tvalue;
  state.ReCastItemPrice = Array.from(round.ReCastItemPrice.tvalue);
  if (hasTurn(state.gameStatus)) giveTurn(state, Math.max(0, localSeat(state.OnTurn)));
  setLuckyNumber(state, round.LuckyNum.tvalue);
  state.preDiceCounts.length = 0;
  state.stake = round.Reserve6.tvalue;
  resetPropsItemPosInfo(round.ItemPosInfo.tvalue);
  const isOver = state.gameStatus === so.GAME_STATUS.GS_SIT && round.Reserve2.tvalue === 1;
  if (isOver && !roster().replayfun) {
    rest();
    const parties = DataModelManager.getModel('PartyModel');
    if (parties.party.phase === 'plays') parties.change({ phase: 'rests' });
    // Who has missed the end sees his result first.
    if (state.ShowGameOver) MessageCenter.sendMessage(MessageIDS.MsgID_InitRestartBtn);
  }
  queueRolls(round.PreCastPoint.tvalue);
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateGMToolStatus, round.Reserve0.tvalue !== 0);
  if (state.isPrivateRoom()) {
    DataModelManager.getModel('PartyModel').change({ hasPlayed: round.Reserve2.tvalue === 1 });
    keepClosingTime(round.Reserve4.tvalue, true);
  } else if (state.isMiniGame()) {
    const small = DataModelManager.getModel('MiniGameModel');
    small.kickScore = round.Reserve3.tvalue;
    small.finishScore = round.Reserve5.tvalue;
    small.winSettleScore = round.Reserve7.tvalue;
  }
  DataModelManager.getModel('ClassicGuideModel').isNeedPrompt = round.Reserve1.tvalue !== 0;
  for (const { Type, Value } of round.TLVInfo.tvalue) {
    if (Type.tvalue !== Tail.EM_DOWN_TLV_RESERVE_FIELD) continue;
    const { Reserve0, Reserve1, Reserve2, Reserve3, Reserve4, Reserve5 } = Value.ReserveField;
    state.kickCostBean = Reserve0.tvalue;
    state.kickRewardBean = Reserve1.tvalue;
    state.firstPoolBean = Reserve2.tvalue;
    state.secondPoolBean = Reserve3.tvalue;
    state.firstPoolAllBean = Reserve4.tvalue;
    state.secondPoolAllBean = Reserve5.tvalue;
  }
}

function onReplayPlayerInfo(seat: InstanceType<typeof so.TSoReplayPlayerInfo>): ReplayRecord {
  const serverSeat = seat.SeatID.tvalue;
  const { PlaneNum, PlaneStatus, PlanePosIndex, PlaneBuf } = seat.PlaneInfo;
  const record: ReplayRecord = {
    serverSeat,
    localSeatID: serverSeat >= 0 ? localSeat(serverSeat) : serverSeat,
    PlayerStatus: seat.PlayerStatus.tvalue,
    PlaneNum: PlaneNum.tvalue,
    CastPoint: seat.CastPoint.tvalue,
    CastPointNum: seat.CastPointNum.tvalue,
    PlaneStatus: PlaneStatus.tvalue,
    PlanePosIndex: PlanePosIndex.tvalue,
    PlaneBuf: PlaneBuf.tvalue,
    ActiveItem: seat.ActiveItem.tvalue,
    ActiveItemNum: seat.ActiveItemNum.tvalue,
    Rank: seat.Rank.tvalue,
    RoundItem: seat.RoundItem.tvalue,
    RoundItemNum: seat.RoundItemNum.tvalue,
    NickName: seat.NickName.tvalue,
    HeadUrl: seat.HeadUrl.tvalue,
    HasPresent: seat.HasPresent.tvalue,
    RecDoublePropsSwitch: seat.Reserve0.tvalue,
    RecControlDiceSwitch: seat.Reserve1.tvalue,
    KickCount: seat.Reserve2.tvalue,
    BeKickedCount: seat.Reserve3.tvalue,
    nAccountType: seat.Reserve4.tvalue,
    nClientType: seat.Reserve5.tvalue,
    nPlayerID: seat.Reserve6.tvalue,
    // The record's number has a sign, a user id has none.
    dwPlayerUin: seat.Reserve7.tvalue >>> 0,
  };
  updatePlayerSkinInfo(record.localSeatID, seat.Skin.Info.tvalue);
  if (record.localSeatID === ConstDefine.MyLocalSeatID) takeOwnSeat(seat);
  return record;
}

function takeOwnSeat({ SeatID, TLVInfo }: InstanceType<typeof so.TSoReplayPlayerInfo>): void {
  MirvoFacade.getGameSoManager().requestUpdateSkinInfo(SeatID.tvalue);
  for (const { Type, Value } of TLVInfo.tvalue) {
    if (Type.tvalue === Tail.EM_DOWN_TLV_GAME_STORE_INFO) {
      DataModelManager.getModel('GamePropsModel').init(Value.GameStoreInfo);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePropBuyInfo);
    } else if (Type.tvalue === Tail.EM_DOWN_TLV_RECALL_RECAST) {
      game().LeftRecallSecond = Value.DownRecallRecast.LeftRecallSecond.tvalue;
      takeUndo(Value.DownRecallRecast);
    } else if (Type.tvalue === Tail.EM_DOWN_TLV_PLAYER_ITEM_INFO) {
      takeOwned(Value.PlayerItemInfo);
    }
  }
}
