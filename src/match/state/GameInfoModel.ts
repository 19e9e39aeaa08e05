import { assign } from '@/base/assign';
import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { type GameMode, isOnline, modeOf, playedIn } from '@/core/const/gameModes';
import { GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SessionModel } from '@/core/session/SessionModel';
import { LocalManager } from '@/core/storage/LocalManager';
import type { Point } from '@/engine';
import { clock } from '@/engine';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { GameCtrl } from '../ctrl/GameCtrl';
import { type BoardGeometry, boardGeometry, picturePlace } from './boardGeometry';
import type { Own } from './own';
import { isOwner } from './PartyModel';
import { noSettleResult, type SettleRecord, type SettleResult, takeSettleResult } from './settleResult';

/** What the set-up of a local game says. The lists are in set-up order. */
export interface LocalGameSetup {
  gameType: number;
  playerNum: number;
  color: number;
  names: string[];
  playerTypes?: number[];
  robotLevel?: number[];
  teamCodes?: number[];
}

/** An item on a square of the board. */
export interface BoardItem {
  ItemPos: number;
  ItemID: number;
  ItemType?: number;
}

/** The match that is set up or played. Lists by seat go by local seat: 0 is this device's player. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor adds the geometry and the session
export class GameInfoModel extends DataModelBase {
  // Room, table and seat of an online match
  SvrId = 0;
  roomId = 0;
  tableId = -1;
  /** This player's server seat. */
  mySeatId = 0;
  /** Seated at a table of a game server. */
  isInGame = false;
  /** 1 while the account still sits in a room, which entering then leads back to. */
  IsLocked = 1;
  /** Waiting for opponents. */
  isMatching = false;
  /** The match is being restored. */
  reconnectState = false;
  /** 1 while the player is taken back into a locked room. */
  SerchLabel = 0;
  /** The player may press ready for another match. */
  canReady = false;
  /** The stake that was chosen: some rooms share an id. */
  stake = 0;

  // What is played next, or now. Everybody may read it; it is chosen as a whole, by the methods below.
  _gameType = 0;
  readonly playerNum: number = 0;
  /** The room's row, and its id; none, and 0, in local games. */
  readonly roomData: RoomRow | undefined;
  readonly sceneId: number = 0;

  // Set-up of a local game
  /** Colour of the player on this device in local games: 0 green, yellow, blue, red, orange, 5 purple. */
  playerColor = 0;
  names: string[] = [];
  /** `PT_NORMAL` or `PT_ROBOT` for each player. */
  playerTypes: number[] = [];
  /** Level of each computer player, 1 to 3. */
  robotLevel: number[] = [0, 0, 0, 0];
  teamCodes: number[] = [1, 2, 1, 2];
  /** The team tutorial was opened from the local set-up. */
  IsOfflineSelect = true;
  /** How the player came into the match, for the exit report. */
  enterType = 0;
  gameCtrl: GameCtrl | undefined;

  // Turn and end: `turn.ts` changes what is read-only
  /** Seat on turn, and the one before it; -1 none. */
  readonly CurSeat: number = -1;
  readonly PreSeat: number = -1;
  /** Server seat on turn, of a restored match. */
  OnTurn = 0;
  /** Steps of the current roll, by seat. */
  readonly DiceCount: readonly number[] = [];
  /** Rolls that the server has drawn ahead; the next one is the last. */
  preDiceCounts: number[] = [];
  /** The next roll, when it is forced; else 0. */
  GMDiceCount = 0;
  /** Rolls of the beginner's tutorial. */
  guideDicePoint: number[] = [2, 3, 5, 1, 2];
  /** Seconds to roll, to move, and left of the running one of a restored match. */
  CastSecond = 0;
  MoveSecond = 0;
  LeftSecond = 0;
  /** Seconds of auto-play after which the player is asked whether he is there; the server's number, as it came and as it is used. */
  MaxDullSecond = 0;
  MixClearPlayerTime = 0;
  /** The game server's status. */
  gameStatus = 0;
  /** When the match started, in ms; 0 before. */
  gameStartTime = 0;
  /** 1 a new match, 2 a loaded one. */
  playState = 1;
  /** Places still to be won in a local game. */
  WinNum = 0;
  readonly isFinishGame: boolean = false;
  /** The result was shown. */
  ShowGameOver = false;
  /** This player has finished and watches. */
  isWatchingWin = false;
  /** A token of the seat on turn has just come home. */
  playerChessArrived = false;
  /** 0 from the return to the foreground until the match is restored. */
  CutBackstage = 1;
  /** Times that the network went away in this match. */
  networkOffCount = 0;

  // Items, stakes and undone rolls
  /** The item bar is ready. */
  initPanelFinished = false;
  ItemPosInfo: BoardItem[] = [];
  /** Items in force for the whole table. */
  ActiveGlobalItemNum = 0;
  ActiveGlobalItem: unknown[] = [];
  /** What the die shows of a roll that an item doubles; else 0. */
  readonly LastPrposDiceCount: number = 0;
  /** The roll that a lucky number gives; 0 none, -1 after an item was asked for. */
  readonly PropsLuckyPoint: number = 0;
  /** Hints in local games, and about items there: 1 on, 0 off. */
  LocalTipsSwitch = 1;
  LocalPropsTipsSwitch = 1;
  /** Coins that a capture costs and brings, and adds to the two pools, which have so much. */
  kickCostBean = 0;
  kickRewardBean = 0;
  firstPoolBean = 0;
  secondPoolBean = 0;
  firstPoolAllBean = 0;
  secondPoolAllBean = 0;
  /** Rolling again for an item or gems: how often, with which item, at which prices. */
  MaxReCastCount = 0;
  ReCastItemID = 0;
  ReCastItemPrice: number[] = [];
  ReCastDiamondPrice: number[] = [];
  /** Rolls that may still be undone, and the gems that the next one costs. */
  remainRecallNum = 0;
  nextRecallPrice = 0;
  /** Seconds in which a roll can be undone, and those left in a restored match. */
  waitRecallCD = 2;
  LeftRecallSecond = 0;
  /** The roll that can be undone now; else 0. */
  UndoDiceNum = 0;
  isRequestingUndo = false;
  /** Online wins in a row. */
  playerStreakTimes = 0;
  /** Largest prize of the lottery; -1 unknown. */
  MaxAwards = -1;

  private settled: SettleResult = noSettleResult();

  constructor() {
    super();
    this.passOnSession();
    this.gameType = 0;
  }

  /** Gives and takes under the same names what the session knows. */
  private passOnSession(): void {
    const session: object = DataModelManager.getModel('SessionModel');
    const names = [...Object.keys(session), ...Object.getOwnPropertyNames(SessionModel.prototype)];
    for (const name of names) {
      if (name in this) continue;
      Object.defineProperty(this, name, {
        get: () => Reflect.get(session, name),
        set: (value) => Reflect.set(session, name, value),
      });
    }
  }

  /** A value of `GameTypes`, which chooses the board. Friends change it within their room. */
  get gameType(): number {
    return this._gameType;
  }
  set gameType(type: number) {
    this._gameType = playedIn(type);
    assign<GameInfoModel>(this, boardGeometry[this.mode.board]);
  }

  /** Chooses a room to play in: with it go its mode, its players and its stake. */
  choose(room: RoomRow): void {
    this.chooseMode(room.GameType, room.playerNum);
    assign<Chosen>(this, { roomData: room, sceneId: room.id });
    this.stake = room.minbean;
  }

  /** Chooses a mode whose room is still to be found. */
  chooseMode(gameType: number, playerNum = this.playerNum): void {
    this.gameType = gameType;
    assign<Chosen>(this, { playerNum, roomData: undefined, sceneId: 0 });
  }

  /** The set-up of a local game. */
  get gameInfo(): LocalGameSetup {
    const { gameType, playerNum, playerColor: color, names, playerTypes, robotLevel, teamCodes } = this;
    return { gameType, playerNum, color, names, playerTypes, robotLevel, teamCodes };
  }
  set gameInfo(setup: LocalGameSetup) {
    this.chooseMode(setup.gameType, setup.playerNum);
    this.playerColor = setup.color;
    this.names = setup.names;
    this.playerTypes = filled(setup.playerTypes, setup.playerNum, PLAYER_TYPE.PT_NORMAL);
    this.robotLevel = filled(setup.robotLevel, setup.playerNum, 3);
    if (setup.teamCodes) this.teamCodes = setup.teamCodes;
    MirvoFacade.getLogger().info(`gameInfo gameType = ${setup.gameType} playerNum = ${setup.playerNum}`);
  }

  get settleResult(): SettleResult {
    return this.settled;
  }
  /** Takes the game server's record. */
  set settleResult(record: SettleRecord) {
    this.settled = takeSettleResult(record, this.playerNum);
  }

  /** Names a game that is saved now, as in "05/10/2024 09:07:03". */
  get gameSavedName(): string {
    const now = new Date(clock.now());
    const two = (number: number) => String(number).padStart(2, '0');
    const day = [two(now.getDate()), two(now.getMonth() + 1), now.getFullYear()].join('/');
    return `${day} ${[now.getHours(), now.getMinutes(), now.getSeconds()].map(two).join(':')}`;
  }

  // The player's team, as `PartyModel` knows it

  /** It has begun to look for opponents. */
  get isStart2v2(): boolean {
    return ['searches', 'plays', 'rests'].includes(party().phase);
  }
  /** The player follows an invitation into one. */
  get isJoin2v2(): boolean {
    return DataModelManager.getModel('PartyModel').invitation !== undefined;
  }
  /** Its room. */
  get Join2v2Info() {
    const { owner, server, room, key, isTeam, phase, members } = party();
    return {
      Owner: owner,
      ServerID: server,
      RoomID: room,
      /** The ticket of the room. */
      Token: key,
      Jeton: this.stake,
      /** The servers seat a partner together with the owner. */
      TeamSitDown: isTeam && phase !== 'gathers' && !isOwner(party()),
      /** A value of `EM_TEAM_STATUS`. */
      Status: { none: 0, gathers: 1, searches: 2, plays: 3, rests: 3 }[phase],
      /** Somebody has come for this player's sake. */
      isComeInFriend: isTeam && members.length > 1,
    };
  }

  // Kinds of matches

  /** All that is known of the game type. */
  get mode(): GameMode {
    return modeOf(this._gameType);
  }

  /** Played on the game server. */
  isOnlineGame(): boolean {
    return isOnline(this.mode);
  }
  /** Pass and play. */
  isOfflineGame(): boolean {
    return this.mode.way === 'local';
  }
  isComputerGame(): boolean {
    return this.mode.way === 'computer';
  }
  isPropsComputer(): boolean {
    return this.isComputerGame() && this.mode.items;
  }
  isLocalPropsGame(): boolean {
    return this.mode.items && !isOnline(this.mode);
  }
  isOnlinePropsGame(): boolean {
    return this.mode.items && isOnline(this.mode);
  }
  isPropsGame(): boolean {
    return this.mode.items;
  }
  isLocalTeamUp(): boolean {
    return this.mode.team && !isOnline(this.mode);
  }
  isOnlineTeamUp(): boolean {
    return this.mode.team && isOnline(this.mode);
  }
  /** Two against two. */
  isTeamUp(): boolean {
    return this.mode.team;
  }
  /** On the small board. */
  isMiniGame(): boolean {
    return this.mode.board === 'small';
  }
  isFiveGame(): boolean {
    return this.mode.board === 'five';
  }
  isSixGame(): boolean {
    return this.mode.board === 'six';
  }
  /** A tutorial. */
  isGuideGame(): boolean {
    return this.mode.way === 'tutorial';
  }
  /** Items are suggested to the player. */
  isShowPromptGame(): boolean {
    return this.mode.items && this.mode.board === 'classic' && this.isRotateName();
  }
  /** One person plays on this device; else the far seats' dice are turned for those who sit there. */
  isRotateName(): boolean {
    return isOnline(this.mode) || this.mode.way === 'computer';
  }
  /** A friends' room, whatever is played in it. */
  isPrivateRoom(): boolean {
    return RoomCfgModel.getRoomData(this.sceneId)?.GameType === GameTypes.GT_FriendToPlay;
  }
  /** Leaving the match may bring up the retention offer. */
  isShowABTestGame(): boolean {
    const { GT_Online, GT_PropsOnline } = GameTypes;
    return (this._gameType === GT_Online || this._gameType === GT_PropsOnline) && !this.isPrivateRoom();
  }
  /** Sharing is offered after the match. */
  isShowShareGame(): boolean {
    return this.isRotateName() || this.isPrivateRoom();
  }

  /** Whether rolls can be undone in this room. */
  IsShowUndoEntrance(): boolean {
    return RoomCfgModel.getRoomData(this.sceneId)?.UndoSwitch === 'true';
  }

  /** Takes what the server says of undone rolls: how many are left, the next price in gems, the seconds to decide. */
  setUndoDiceData(left: number, price: number, seconds: number): void {
    this.remainRecallNum = left;
    this.nextRecallPrice = price;
    this.waitRecallCD = seconds;
    MessageCenter.sendMessage(MessageIDS.MsgID_RefreshUndoUI, undefined, false);
  }

  /** Whether a square is safe, by its index. */
  isSpecialPoint(index: number): boolean {
    return this.specialPoints.includes(index);
  }

  /** Where the board's picture goes when it is turned by so many degrees. */
  getCheckerboardRotationPos(degrees: number): Point {
    return picturePlace(this.mode.board, degrees);
  }

  /** Switches the hints about items in local games: 1 on, 0 off. */
  setPropsTipsSwitch(on: number): void {
    this.LocalPropsTipsSwitch = on;
    LocalManager.setLocalPropsTipsSwitch(on);
    MirvoFacade.getLogger().info(`setPropsTipsSwitch on = ${on}`);
  }

  /** Switches the hints in local games: 1 on, 0 off. */
  setLocalTipsSwitch(on: number): void {
    this.LocalTipsSwitch = on;
    LocalManager.setLocalTipsSwitch(on);
    MirvoFacade.getLogger().info(`setLocalTipsSwitch on = ${on}`);
  }
}

/** The geometry of the game type's board, and who plays, whom `SessionModel` knows. */
export interface GameInfoModel extends BoardGeometry, Omit<SessionModel, keyof DataModelBase> {}

type Chosen = Own<GameInfoModel, 'playerNum' | 'roomData' | 'sceneId'>;

const party = () => DataModelManager.getModel('PartyModel').party;

/** A list for at least four players, short ones filled up. */
function filled(list: number[] = [], playerNum: number, value: number): number[] {
  return Array.from({ length: Math.max(4, playerNum, list.length) }, (_, i) => list[i] ?? value);
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    GameInfoModel: GameInfoModel;
  }
}
DataModelManager.register('GameInfoModel', GameInfoModel);
