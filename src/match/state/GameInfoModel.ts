import { assign } from '@/base/assign';
import { passOn } from '@/base/passOn';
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
import { beginAnew, currentMatch } from './currentMatch';
import { Course } from './Match';
import type { Own } from './own';
import { isOwner } from './PartyModel';
import { type SettleRecord, type SettleResult, takeSettleResult } from './settleResult';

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

/**
 * What is chosen to be played, now or next, and how the match of now stands: `Course` says what it tells of that. Lists
 * by seat go by local seat: 0 is this device's player.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor adds the match, the geometry and the session
export class GameInfoModel extends DataModelBase {
  /** 1 while the account still sits in a room, which entering then leads back to. */
  IsLocked = 1;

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

  /** Rolls of the beginner's tutorial. */
  guideDicePoint: number[] = [2, 3, 5, 1, 2];
  /** Hints in local games, and about items there: 1 on, 0 off. */
  LocalTipsSwitch = 1;
  LocalPropsTipsSwitch = 1;
  /** Online wins in a row. */
  playerStreakTimes = 0;
  /** Largest prize of the lottery; -1 unknown. */
  MaxAwards = -1;

  constructor() {
    super();
    passOn(this, Object.keys(new Course()), () => currentMatch().course);
    const session = DataModelManager.getModel('SessionModel');
    const names = [...Object.keys(session), ...Object.getOwnPropertyNames(SessionModel.prototype)];
    passOn(this, names, () => session);
    this.gameType = 0;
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
  /** With its set-up a new match begins. */
  set gameInfo(setup: LocalGameSetup) {
    beginAnew();
    this.chooseMode(setup.gameType, setup.playerNum);
    this.playerColor = setup.color;
    this.names = setup.names;
    this.playerTypes = filled(setup.playerTypes, setup.playerNum, PLAYER_TYPE.PT_NORMAL);
    this.robotLevel = filled(setup.robotLevel, setup.playerNum, 3);
    if (setup.teamCodes) this.teamCodes = setup.teamCodes;
    MirvoFacade.getLogger().info(`gameInfo gameType = ${setup.gameType} playerNum = ${setup.playerNum}`);
  }

  get settleResult(): SettleResult {
    return currentMatch().course.settled;
  }
  /** Takes the game server's record. */
  set settleResult(record: SettleRecord) {
    currentMatch().course.settled = takeSettleResult(record, this.playerNum);
  }

  /** Names a game that is saved now, as in "05/10/2024 09:07:03". */
  get gameSavedName(): string {
    const now = new Date(clock.now());
    const two = (number: number) => String(number).padStart(2, '0');
    const day = [two(now.getDate()), two(now.getMonth() + 1), now.getFullYear()].join('/');
    return `${day} ${[now.getHours(), now.getMinutes(), now.getSeconds()].map(two).join(':')}`;
  }

  // The way into the match, as `way.ts` knows it

  /** Waiting for opponents. */
  get isMatching(): boolean {
    return this.stage === 'waits';
  }
  /** Seated at a table of a game server. */
  get isInGame(): boolean {
    return this.stage === 'sits' || this.stage === 'plays';
  }
  /** The player may press ready for another match. */
  get canReady(): boolean {
    return this.isTableFree;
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

/** The match, the geometry of the game type's board, and who plays, whom `SessionModel` knows. */
export interface GameInfoModel extends Course, BoardGeometry, Omit<SessionModel, keyof DataModelBase> {}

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
