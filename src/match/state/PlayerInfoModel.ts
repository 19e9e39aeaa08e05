import { assign } from '@/base/assign';
import { passOn } from '@/base/passOn';
import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { beforeQuitting } from '@/core/scene/GameManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { looselyEqual } from '@/core/util/SelfMap';
import { application } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/player/GameLocalRecordModel';
import '@/player/ShowAssessModel';
import '@/core/session/PersonalInfoModel';
import '@/shop/BackpackDataModel';
import { Robot } from '../robot/Robot';
import { exists } from './exists';
import type { Own } from './own';
import './GameInfoModel';
import { beginAnew, currentMatch, playAgain } from './currentMatch';
import { exitMatch } from './leaveMatch';
import { Seating } from './Match';
import { PlayerInfoItem } from './PlayerInfoItem';
import { pauseLocalMatch, pauseOnlineMatch } from './pauseMatch';
import { isRetentionOfferDue, showRetentionOffer } from './retention';
import {
  isSelf,
  type SavedSeats,
  type SeatedPlayer,
  ServerState,
  seatLocalPlayers,
  seatOnlinePlayer,
  teamAt,
} from './seating';
import { setLuckyNumber } from './turn';

/** The message that a seat's state has changed. */
export interface ChangeState {
  seatId: number;
  /** A value of `PlayerStates`. */
  state: number;
  /** Seconds before the seat acts on it. */
  intervalTime: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    ChangeState: ChangeState;
    /** The local seat that was taken. */
    AddPlayerInfo: [seat: number];
  }
}

/** The seats of a match by local seat. Seat 0 is the player on this device; two players sit at 0 and 2. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor adds the match
export class PlayerInfoModel extends DataModelBase {
  private readonly game = DataModelManager.getModel('GameInfoModel');

  constructor() {
    super();
    MirvoFacade.getLogger().info('PlayerInfoModel:constructor');
    passOn(this, Object.keys(new Seating()), () => currentMatch().seating);
    MessageCenter.addListen(this, this.onChatSwitched, 'ChatSwitched');
    application.on('sceneEnd', this.onSceneEnd, this);
  }

  /** Whatever has led the player away from his match, or kept him from it: it ends with its scene. */
  private onSceneEnd(next: string): void {
    if (next === SceneManager.Game_Scene_Name) return;
    beginAnew();
    // Nobody else may hear that the player is back.
    if (SceneManager.isInMatch()) this.game.isInBackground = false;
    this.InitShareGameModel();
  }

  private onChatSwitched(open: boolean): void {
    for (const player of this.players()) player.isBlockChat = !open;
  }

  // Building the roster

  /** Seats the players of the local game that is set up; records that exist are used again. */
  InitOfflinePlayerInfo(saved?: SavedSeats): void {
    seatLocalPlayers(this, this.game, saved);
    this.updateOfflinePlayerDiceSkin();
  }

  /** A person or a computer player, as the set-up says. */
  createOfflinePlayer(index: number, seat: number, playerId: number): PlayerInfoItem {
    const Player = this.game.playerTypes[index] === PLAYER_TYPE.PT_NORMAL ? PlayerInfoItem : Robot;
    return new Player(seat, playerId);
  }

  /** Gives every person the dice that the player has equipped. */
  updateOfflinePlayerDiceSkin(): void {
    const skin = DataModelManager.getModel('BackpackDataModel').diceSkinId;
    for (const player of this.players()) {
      if (player.playerType === PLAYER_TYPE.PT_NORMAL) player.diceSkinId = skin;
    }
  }

  /** Adds a player of an online match, or refreshes his seat; `localSeat` 0 leaves it to the server's seat. */
  AddPlayerInfo(seated: SeatedPlayer, localSeat = 0): void {
    if (!isSelf(seated, this.game) && !exists('seat', seated.shSeatID, this.game.playerNum)) return;
    seatOnlinePlayer(this, this.game, seated, localSeat);
  }

  /** The server has seated this player. */
  onSitDownSucceed(serverSeat: number): void {
    const self = this.GetSelfInfo();
    if (!exists('seat', serverSeat, this.game.playerNum)) return;
    this.game.mySeatId = serverSeat;
    if (!self) return;
    self.SeverSeatId = serverSeat;
    self.seatId = this.GetLocalSeatFrom(serverSeat, this.game.playerNum);
    self.playerServerState = ServerState.sitDown;
    self.TeamCode = teamAt(serverSeat, this.game);
  }

  removePlayer(seat: number): void {
    this.playerInfoItemList[seat] = undefined;
  }

  /** Leaves only the player on this device. */
  clearOtherPlayerInfo(): void {
    this.playerInfoItemList.length = Math.min(1, this.playerInfoItemList.length);
  }

  // Finding players

  /** The name and the portrait of the player on this device. */
  get selfNickName(): string {
    return profile().NickName;
  }
  get selfHeadURl(): string {
    return profile().Profile;
  }

  /** The players present, in seat order. */
  players(): PlayerInfoItem[] {
    return this.playerInfoItemList.filter((player) => player !== undefined);
  }

  getPlayer(seat: number): PlayerInfoItem | undefined {
    return this.playerInfoItemList[seat];
  }

  /** The player on this device. */
  GetSelfInfo(): PlayerInfoItem | undefined {
    return this.playerInfoItemList[0];
  }

  /** The local seat of a server seat, or of a place in the set-up of a local game; -1 when the server names none. */
  GetLocalSeatFrom(serverSeat: number, playerNum: number): number {
    if (!this.game.isOnlineGame()) return this.GetSeatId(serverSeat);
    if (!exists('seat', serverSeat, playerNum)) return -1;
    const seat = (serverSeat - this.game.mySeatId + playerNum) % playerNum;
    return playerNum === ConstDefine.PLAYER_TWO && seat === 1 ? 2 : seat;
  }

  /** The seat of a player id; the id itself when nobody has it. */
  GetSeatId(playerId: number): number {
    return this.getPlayerinfoByPlayerId(playerId)?.seatId ?? playerId;
  }

  getPlayerinfoByPlayerId(playerId: number): PlayerInfoItem | undefined {
    return this.playerInfoItemList.find((player) => player?.playerId === playerId);
  }

  getSeatIDByUIN(uin: number | string): number | undefined {
    return this.playerInfoItemList.find((player) => player && looselyEqual(player.playerUin, uin))?.seatId;
  }

  getSeatIdByChatId(chatId: number): number | undefined {
    return this.playerInfoItemList.find((player) => player?.playerChatId === chatId)?.seatId;
  }

  isInGamePlayer(uin: number | string): boolean {
    return this.getSeatIDByUIN(uin) !== undefined;
  }

  /** The partner of a seat. */
  getTeamPlayer(seat: number): PlayerInfoItem | undefined {
    const team = this.getPlayer(seat)?.TeamCode;
    return this.playerInfoItemList.find(
      (player, other) => player && other !== seat && player.TeamCode === team,
    );
  }

  // Counting players

  /** Those who have come. */
  get searchNum(): number {
    return this.getPlayerCount();
  }
  /** Another game in the scene of the last one is about to begin. */
  get replayfun(): boolean {
    return this.game.isAgain;
  }

  getPlayerCount(): number {
    return this.players().length;
  }

  getPlayerWinCount(): number {
    return this.players().filter((player) => player.playerState === PlayerStates.PS_Win).length;
  }

  /** Every expected player has been added. */
  addFinished(): boolean {
    return this.searchNum >= this.game.playerNum;
  }

  notReady(): void {
    for (const player of this.players()) player.isReady = false;
  }

  getReadyCount(): number {
    return this.players().filter((player) => player.isReady).length;
  }

  /** Whoever has not left is ready for another match. */
  isAllReady(): boolean {
    return this.players().every((player) => player.isReady || player.playerState === PlayerStates.PS_Leave);
  }

  // The state of a seat

  /** A value of `PlayerStates`; 0 for an empty seat. */
  getPlayerState(seat: number): number {
    return this.playerInfoItemList[seat]?.playerState ?? 0;
  }

  /** Changes a seat's state and tells it. Nothing follows on a win or on leaving, and the same state is not told twice. */
  setPlayerState(seat: number, state: number, intervalTime = 0.5, cacheable = true): void {
    const player = this.playerInfoItemList[seat];
    const log = MirvoFacade.getLogger();
    const isFinal =
      player?.playerState === PlayerStates.PS_Win || player?.playerState === PlayerStates.PS_Leave;
    if (!player || isFinal || player.playerState === state) {
      log.debug('setPlayerState keeps the state of seat %d, not %d', seat, state);
      return;
    }
    log.debug('setPlayerState seat = %d state = %d', seat, state);
    this.notePlayerState(seat, state);
    MessageCenter.sendMessage(MessageIDS.MsgID_ChangeState, { seatId: seat, state, intervalTime }, cacheable);
  }

  /** Changes a seat's state without a word: whoever calls shows it himself, or it is as old as a saved match. */
  notePlayerState(seat: number, state: number): void {
    const player = this.getPlayer(seat);
    if (player) assign<Own<PlayerInfoItem, 'playerState'>>(player, { playerState: state });
  }

  /** Notes that a seat's player has left. */
  noteLeft(seat: number): void {
    const player = this.getPlayer(seat);
    if (player) player.isReady = false;
    this.notePlayerState(seat, PlayerStates.PS_Leave);
  }

  /** Takes a seat's coins from the server. */
  setPlyaerMoney(serverSeat: number, coins: number): void {
    const seat = this.GetLocalSeatFrom(serverSeat, this.game.playerNum);
    MirvoFacade.getLogger().info(`setPlyaerMoney seat = ${seat} coins = ${coins}`);
    const player = this.getPlayer(seat);
    if (!player) return;
    player.money = coins;
    if (seat === 0) profile().Bean = coins;
  }

  /** Ends the server's play for this player. */
  cancelTrust(): void {
    if (this.TrustState === 1) MirvoFacade.getGameSoManager().requestTrust(0);
  }

  /** Asks for the item that a share has earned. */
  getPropsShareStatue(): void {
    if (!this.GetSelfInfo() || !LocalManager.getShareProps(ConstDefine.LocalShareID)) return;
    MirvoFacade.getGameSoManager().requestHandselfProps();
    LocalManager.clearShareProps(ConstDefine.LocalShareID);
  }

  // Beginning anew

  /** Another match with those who sit here; who has left loses his seat. */
  InitModel(): void {
    playAgain();
    this.resetPlayerState();
    this.InitShareGameModel();
  }

  /** Forgets everything about items in use. */
  InitPropsPoints(): void {
    this.controlPoint = 0;
    this.requstItemID = 0;
    setLuckyNumber(this.game, 0);
    this.PropsItemPosition = undefined;
    this.ShowGoldPointAni = false;
    this.UsedPropsItemID = -1;
    this.AIDiceControl = -1;
    this.canRunChess = false;
    this.BoolIsShowprompt = false;
  }

  /** After an item was asked for. */
  ClearPropsPoint(): void {
    this.controlPoint = 0;
    this.requstItemID = 0;
    setLuckyNumber(this.game, -1);
  }

  /** Removes whoever has left, and begins anew with the others. */
  resetPlayerState(): void {
    for (const [seat, player] of this.playerInfoItemList.entries()) {
      if (player?.playerState === PlayerStates.PS_Leave || player?.hasLeft) this.removePlayer(seat);
      else player?.reset();
    }
  }

  /** Forgets what was to be offered after the last match. */
  InitShareGameModel(): void {
    assign(DataModelManager.getModel('ShareGameModel'), {
      isShowPanel: false,
      isShowSharePanelType: 0,
      requestExpID: 0,
      upGradeLevelShare: true,
    });
    DataModelManager.getModel('ShowAssessModel').showAssessSwitch = false;
  }

  /** Another game at the same table. */
  InitReplay(): void {
    this.InitModel();
  }

  // The match as a whole

  /** Leaves the match for the lobby; calls back when the lobby is there and the models are reset. */
  ExitGame(callback?: () => void): void {
    exitMatch(this, this.game, callback);
  }

  /** The application went to the background during an online match, or came back. */
  onApplicationPause(paused: boolean): void {
    pauseOnlineMatch(this, this.game, paused);
  }

  /** The same in any other match. */
  onOfflineApplicationPause(paused: boolean): void {
    pauseLocalMatch(this, this.game, paused);
  }

  /** Whether a player who is about to leave is made an offer to stay. */
  isCanShowABtestPanel(): boolean {
    return isRetentionOfferDue(this.game);
  }

  showABtestPanel(): void {
    showRetentionOffer(this.game);
  }
}

export interface PlayerInfoModel extends Seating {}

/** The player's own profile. */
const profile = () => DataModelManager.getModel('PersonalInfoModel');

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    PlayerInfoModel: PlayerInfoModel;
  }
}
DataModelManager.register('PlayerInfoModel', PlayerInfoModel);

beforeQuitting(() => {
  const players = DataModelManager.getModel('PlayerInfoModel');
  const isDue = players.isCanShowABtestPanel();
  if (isDue) players.showABtestPanel();
  return isDue;
});
