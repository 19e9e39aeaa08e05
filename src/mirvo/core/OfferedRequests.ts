import type { QvGameRoomManager } from '../gamesvr/QvGameRoomManager';
import type * as accountProfile from '../hall/accountProfile';
import * as configUpdates from '../hall/configUpdates';
import * as customConfig from '../hall/customConfig';
import type * as dates from '../hall/dates';
import type * as exchange from '../hall/exchange';
import type * as feedback from '../hall/feedback';
import * as payments from '../hall/payments';
import type * as playerInfo from '../hall/playerInfo';
import type { QvHallManager } from '../hall/QvHallManager';
import * as reports from '../hall/reports';
import { gameServerCode } from './gameServerCode';
import type { HostAdapters } from './hostAdapters';
import type { Ask, Done, HallAsk, RoomAsk } from './operations';
import type { QvPlayer } from './QvPlayer';
import { whenLoaded } from './whenLoaded';

/** Requests that the framework offers to games, and this one never makes. */
export abstract class OfferedRequests {
  abstract hosts: HostAdapters;
  abstract hallManager: QvHallManager;
  abstract readonly gameRoomManager: QvGameRoomManager;
  protected abstract rooms: QvGameRoomManager | undefined;

  // The hall

  setDeviceInfo(...ask: HallAsk<'setDeviceInfo'>): void {
    this.hallManager.setDeviceInfo(...ask);
  }

  notifyPlayerLogin(...ask: HallAsk<'notifyPlayerLogin'>): number {
    return this.hallManager.notifyPlayerLogin(...ask);
  }

  setNotifyHelloInterval(...ask: HallAsk<'setNotifyHelloInterval'>): void {
    this.hallManager.setNotifyHelloInterval(...ask);
  }

  queryMissionStatus(...ask: HallAsk<'queryMissionStatus'>): number {
    return this.hallManager.queryMissionStatus(...ask);
  }

  getLocalTime(...ask: HallAsk<'getLocalTime'>): number {
    return this.hallManager.getLocalTime(...ask);
  }

  updateSvrTimeOffset(...ask: HallAsk<'updateSvrTimeOffset'>): void {
    this.hallManager.updateSvrTimeOffset(...ask);
  }

  reqSyncSvrTime(...ask: HallAsk<'reqSyncSvrTime'>): number {
    return this.hallManager.reqSyncSvrTime(...ask);
  }

  unlock(...ask: HallAsk<'unlock'>): number {
    return this.hallManager.unlock(...ask);
  }

  unregisterHallMsgCallback(msgId: number): void {
    this.hallManager.ferrinManager?.unregisterMsgCallback(msgId);
  }

  isHallFerrinConnecting(): boolean {
    return this.hallManager.ferrinManager?.isConnecting() ?? false;
  }

  /** The profile of the player's messenger. */
  fetchPlayerProfile(done?: Done<QvPlayer>): void {
    this.fetchAccountProfile(done);
  }

  updateConfigFile(...ask: Ask<typeof configUpdates.updateConfigFile>): number {
    return configUpdates.updateConfigFile(this.hallManager, ...ask);
  }

  updateConfigFilewithMd5Cache(...ask: Ask<typeof configUpdates.updateConfigFilewithMd5Cache>): void {
    configUpdates.updateConfigFilewithMd5Cache(this.hallManager, ...ask);
  }

  refreshConfig(...ask: Ask<typeof configUpdates.refreshConfig>): void {
    configUpdates.refreshConfig(this.hallManager, ...ask);
  }

  getConfigByStuffidAsync(...ask: Ask<typeof configUpdates.getConfigByStuffidAsync>): void {
    configUpdates.getConfigByStuffidAsync(this.hallManager, ...ask);
  }

  removeStuffCache(...ask: Ask<typeof configUpdates.removeStuffCache>): void {
    configUpdates.removeStuffCache(this.hallManager, ...ask);
  }

  updateConfigObject(...ask: Ask<typeof configUpdates.updateConfigObject>): void {
    configUpdates.updateConfigObject(this.hallManager, ...ask);
  }

  queryCustomConfig(...ask: Ask<typeof customConfig.queryCustomConfig>): number {
    return customConfig.queryCustomConfig(this.hallManager, ...ask);
  }

  queryGroupCustomConfig(...ask: Ask<typeof customConfig.queryGroupCustomConfig>): number {
    return customConfig.queryGroupCustomConfig(this.hallManager, ...ask);
  }

  notifySNSReportVecVal(...ask: Ask<typeof reports.notifySNSReportVecVal>): number {
    return reports.notifySNSReportVecVal(this.hallManager, ...ask);
  }

  getVantryPayURL(...ask: Ask<typeof payments.getVantryPayURL>): string {
    return payments.getVantryPayURL(this.hallManager, ...ask);
  }

  isVantryPaySuccCallback(
    ...ask: Ask<typeof payments.isVantryPaySuccCallback>
  ): { code: number } | undefined {
    return payments.isVantryPaySuccCallback(this.hallManager, ...ask);
  }

  payByVantryWeb(...ask: Ask<typeof payments.payByVantryWeb>): void {
    const { appStoreAPI } = this.hosts;
    if (appStoreAPI) appStoreAPI.payByVantryWeb(...ask);
    else payments.payByVantryWeb(this.hallManager, ...ask);
  }

  payByVantryWebInGameHost(...ask: Ask<typeof payments.payByVantryWebInGameHost>): void {
    payments.payByVantryWebInGameHost(this.hallManager, ...ask);
  }

  payByVantryMina(...ask: Ask<typeof payments.payByVantryMina>): void {
    payments.payByVantryMina(this.hallManager, ...ask);
  }

  fetchAccountProfile(...ask: Ask<typeof accountProfile.fetchAccountProfile>): number {
    return whenLoaded(
      import('../hall/accountProfile'),
      (code) => code.fetchAccountProfile(this.hallManager, ...ask),
      ask,
    );
  }

  fetchZuliProfile(...ask: Ask<typeof accountProfile.fetchZuliProfile>): number {
    return whenLoaded(
      import('../hall/accountProfile'),
      (code) => code.fetchZuliProfile(this.hallManager, ...ask),
      ask,
    );
  }

  fetchPelmProfile(...ask: Ask<typeof accountProfile.fetchPelmProfile>): number {
    return whenLoaded(
      import('../hall/accountProfile'),
      (code) => code.fetchPelmProfile(this.hallManager, ...ask),
      ask,
    );
  }

  queryRoomOnlineInfo(...ask: Ask<typeof dates.queryRoomOnlineInfo>): number {
    return whenLoaded(
      import('../hall/dates'),
      (code) => code.queryRoomOnlineInfo(this.hallManager, ...ask),
      ask,
    );
  }

  reqQueryRelationRank(...ask: Ask<typeof dates.reqQueryRelationRank>): number {
    return whenLoaded(
      import('../hall/dates'),
      (code) => code.reqQueryRelationRank(this.hallManager, ...ask),
      ask,
    );
  }

  reqFetchOnlineFriends(...ask: Ask<typeof dates.reqFetchOnlineFriends>): number {
    return whenLoaded(
      import('../hall/dates'),
      (code) => code.reqFetchOnlineFriends(this.hallManager, ...ask),
      ask,
    );
  }

  reqFetchDateList(...ask: Ask<typeof dates.reqFetchDateList>): number {
    return whenLoaded(
      import('../hall/dates'),
      (code) => code.reqFetchDateList(this.hallManager, ...ask),
      ask,
    );
  }

  reqQueryDateByDateStr(...ask: Ask<typeof dates.reqQueryDateByDateStr>): number {
    return whenLoaded(
      import('../hall/dates'),
      (code) => code.reqQueryDateByDateStr(this.hallManager, ...ask),
      ask,
    );
  }

  reqInviteFriend(...ask: Ask<typeof dates.reqInviteFriend>): number {
    return whenLoaded(import('../hall/dates'), (code) => code.reqInviteFriend(this.hallManager, ...ask), ask);
  }

  reqNotifyDateState(...ask: Ask<typeof dates.reqNotifyDateState>): number {
    return whenLoaded(
      import('../hall/dates'),
      (code) => code.reqNotifyDateState(this.hallManager, ...ask),
      ask,
    );
  }

  reqExchange(...ask: Ask<typeof exchange.reqExchange>): number {
    return whenLoaded(import('../hall/exchange'), (code) => code.reqExchange(this.hallManager, ...ask), ask);
  }

  reqExchangeRecords(...ask: Ask<typeof exchange.reqExchangeRecords>): number {
    return whenLoaded(
      import('../hall/exchange'),
      (code) => code.reqExchangeRecords(this.hallManager, ...ask),
      ask,
    );
  }

  reqExchangeLimit(...ask: Ask<typeof exchange.reqExchangeLimit>): number {
    return whenLoaded(
      import('../hall/exchange'),
      (code) => code.reqExchangeLimit(this.hallManager, ...ask),
      ask,
    );
  }

  sendGameBarMsgToFriend(...ask: Ask<typeof feedback.sendGameBarMsgToFriend>): number {
    return whenLoaded(
      import('../hall/feedback'),
      (code) => code.sendGameBarMsgToFriend(this.hallManager, ...ask),
      ask,
    );
  }

  sendGameShareMsgToFriend(...ask: Ask<typeof feedback.sendGameShareMsgToFriend>): number {
    return whenLoaded(
      import('../hall/feedback'),
      (code) => code.sendGameShareMsgToFriend(this.hallManager, ...ask),
      ask,
    );
  }

  fetchPlayerBackground(...ask: Ask<typeof playerInfo.fetchPlayerBackground>): number {
    return whenLoaded(
      import('../hall/playerInfo'),
      (code) => code.fetchPlayerBackground(this.hallManager, ...ask),
      ask,
    );
  }

  queryPlayerInfoByBitflag(...ask: Ask<typeof playerInfo.queryPlayerInfoByBitflag>): number {
    return whenLoaded(
      import('../hall/playerInfo'),
      (code) => code.queryPlayerInfoByBitflag(this.hallManager, ...ask),
      ask,
    );
  }

  queryPlayerConfig(...ask: Ask<typeof playerInfo.queryPlayerConfig>): number {
    return whenLoaded(
      import('../hall/playerInfo'),
      (code) => code.queryPlayerConfig(this.hallManager, ...ask),
      ask,
    );
  }

  updatePlayerConfig(...ask: Ask<typeof playerInfo.updatePlayerConfig>): number {
    return whenLoaded(
      import('../hall/playerInfo'),
      (code) => code.updatePlayerConfig(this.hallManager, ...ask),
      ask,
    );
  }

  // Rooms

  enterGameRoomByNodeID(...ask: RoomAsk<'enterGameRoomByNodeID'>): number {
    return this.gameRoomManager.enterGameRoomByNodeID(...ask);
  }

  changeSeat(...ask: RoomAsk<'changeSeat'>): number {
    return this.gameRoomManager.changeSeat(...ask);
  }

  reqViewSeat(...ask: RoomAsk<'reqViewSeat'>): number {
    return this.gameRoomManager.reqViewSeat(...ask);
  }

  reqViewFromSitDown(...ask: RoomAsk<'reqViewFromSitDown'>): number {
    return this.gameRoomManager.reqViewFromSitDown(...ask);
  }

  reqSitDownFromView(...ask: RoomAsk<'reqSitDownFromView'>): number {
    return this.gameRoomManager.reqSitDownFromView(...ask);
  }

  reqUseItem(...ask: RoomAsk<'reqUseItem'>): number {
    return this.gameRoomManager.reqUseItem(...ask);
  }

  queryEndGameInfo(...ask: RoomAsk<'queryEndGameInfo'>): number {
    return this.gameRoomManager.queryEndGameInfo(...ask);
  }

  reportGameInfoToSvr(...ask: RoomAsk<'reportGameInfoToSvr'>): number {
    return this.gameRoomManager.reportGameInfoToSvr(...ask);
  }

  reqEnrollMatch(...ask: RoomAsk<'reqEnrollMatch'>): number {
    return this.gameRoomManager.reqEnrollMatch(...ask);
  }

  reqCancelEnrollMatch(...ask: RoomAsk<'reqCancelEnrollMatch'>): number {
    return this.gameRoomManager.reqCancelEnrollMatch(...ask);
  }

  reqSynMatchPlayerInfo(...ask: RoomAsk<'reqSynMatchPlayerInfo'>): number {
    return this.gameRoomManager.reqSynMatchPlayerInfo(...ask);
  }

  reqMatchSessionPlayerDetail(...ask: RoomAsk<'reqMatchSessionPlayerDetail'>): number {
    return this.gameRoomManager.reqMatchSessionPlayerDetail(...ask);
  }

  reqMatchSessionInfo(...ask: RoomAsk<'reqMatchSessionInfo'>): number {
    return this.gameRoomManager.reqMatchSessionInfo(...ask);
  }

  reqGetPlayerRankInfo(...ask: RoomAsk<'reqGetPlayerRankInfo'>): number {
    return this.gameRoomManager.reqGetPlayerRankInfo(...ask);
  }

  reqKickPlayerInFriendRoom(...ask: RoomAsk<'reqKickPlayerInFriendRoom'>): number {
    return this.gameRoomManager.reqKickPlayerInFriendRoom(...ask);
  }

  reqFetchRoundFlowInfoInFriendRoom(...ask: RoomAsk<'reqFetchRoundFlowInfoInFriendRoom'>): number {
    return this.gameRoomManager.reqFetchRoundFlowInfoInFriendRoom(...ask);
  }

  reqFetchRoundRankListInFriendRoom(...ask: RoomAsk<'reqFetchRoundRankListInFriendRoom'>): number {
    return this.gameRoomManager.reqFetchRoundRankListInFriendRoom(...ask);
  }

  reqRenewDate(...ask: RoomAsk<'reqRenewDate'>): number {
    return this.gameRoomManager.reqRenewDate(...ask);
  }

  setGameSvrMsgProcessDelegate(...ask: RoomAsk<'setGameSvrMsgProcessDelegate'>): void {
    this.gameRoomManager.setGameSvrMsgProcessDelegate(...ask);
  }

  getRoomManager(): QvGameRoomManager {
    return this.gameRoomManager;
  }

  unregisterGameSvrMsgCallback(msgId: number): void {
    gameServerCode().Link.unregisterGameSvrMsgCallback(msgId);
  }

  getCurrentGameSvrInfoDesc(): string {
    return this.rooms?.ferrinManager?.toString() ?? 'NOT CONNECT';
  }

  stopReConnectToGameSvr(): void {
    this.rooms?.stopReconnect();
  }
}
