import { assign } from '@/base/assign';
import type { STATIS_KINDS } from '@/protocol/lobby/personalInfo';
import { modeOf } from '../const/gameModes';
import { UserLocalDataKey } from '../const/UserLocalDataKey';
import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import { DataModelBase } from '../model/DataModelBase';
import { DataModelManager } from '../model/DataModelManager';
import { LocalManager } from '../storage/LocalManager';

type Kind = (typeof STATIS_KINDS)[number] | 'All';

/** Games won and played in each kind of match. */
export type GameCounts = Record<`${Kind}${'Win' | 'Total'}`, number>;

/** What the hall tells of a player. Only what was asked for is filled. */
export interface PersonalInfoSummary extends GameCounts {
  /** 0, or why the hall tells nothing. */
  Result: number;
  GameUin: number;
  Bean: number;
  NickName: string;
  Profile: string;
  WinStreak: number;
  LoseStreak: number;
  /** Experience, which makes the level. */
  Score: number;
  /** 1 when the player refuses friend requests. */
  isAcceptFriend: number;
  /** A value of `EM_FRIEND_TYPE`. */
  FriendType: number;
}

declare module '../event/MessageIDS' {
  interface EventPayloads {
    /** The player's name or picture may have changed. */
    UpdatePersonalData: [name: string, picture: string];
  }
}

/** The skins that every player owns. */
export const BUBBLE_DEFAULT_SKIN_ID = 452020100;
export const DICE_DEFAULT_SKIN_ID = 452020200;
export const THEME_DEFAULT_SKIN_ID = 452020300;

/** Several people may play on one device: nobody begins with the face of another one. */
const portraitKey = () =>
  `${UserLocalDataKey.LocalData_Portrait}/${LocalManager.getString(UserLocalDataKey.LocalData_Uin)}`;

/** The player's own profile and balances. The hall owns them; some are kept here, for the start and for play without it. */
export class PersonalInfoModel extends DataModelBase {
  /** Address of the portrait on the login platform. */
  PlatProfile = '';
  WinStreak = 0;
  LoseStreak = 0;
  /** 1 when this player refuses friend requests. */
  IsAcceptFriend = 0;

  /** What he has put on. */
  readonly skins = {
    bubble: BUBBLE_DEFAULT_SKIN_ID,
    dice: DICE_DEFAULT_SKIN_ID,
    theme: THEME_DEFAULT_SKIN_ID,
  };

  ComputerWin = 0;
  ComputerTotal = 0;
  ClassicWin = 0;
  ClassicTotal = 0;
  FriendWin = 0;
  FriendTotal = 0;
  TeamWin = 0;
  TeamTotal = 0;
  PowerWin = 0;
  PowerTotal = 0;
  MiniMapWin = 0;
  MiniMapTotal = 0;
  PowerMiniMapWin = 0;
  PowerMiniMapTotal = 0;
  AllTotal = 0;

  /** What was set in this run; the stored copy serves before that. */
  private readonly kept: { [key: string]: string | number } = {};

  /** Counts an online match that has started, until the hall tells the number anew. */
  addPlayerGameRecord(gameType: number): void {
    const { way, items, board } = modeOf(gameType);
    if (way !== 'online') return;
    if (items) this.PowerTotal++;
    else if (board === 'classic') this.ClassicTotal++;
  }

  get GameUin(): number {
    return this.number(UserLocalDataKey.LocalData_Uin);
  }
  set GameUin(uin: number) {
    this.keep(UserLocalDataKey.LocalData_Uin, uin);
  }

  /** Coins. */
  get Bean(): number {
    return this.number(UserLocalDataKey.LocalData_Money);
  }
  set Bean(coins: number) {
    this.keep(UserLocalDataKey.LocalData_Money, coins);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerCoin);
  }

  get Gem(): number {
    return this.number(UserLocalDataKey.LocalData_Gems);
  }
  set Gem(gems: number) {
    this.keep(UserLocalDataKey.LocalData_Gems, gems);
  }

  get NickName(): string {
    return String(this.read(UserLocalDataKey.LocalData_NickName) || 'Guest');
  }
  set NickName(name: string) {
    this.keep(UserLocalDataKey.LocalData_NickName, name);
  }

  get AllWin(): number {
    return this.number(UserLocalDataKey.LocalData_WinGameCount);
  }
  set AllWin(games: number) {
    this.keep(UserLocalDataKey.LocalData_WinGameCount, games);
  }

  /** Experience over all matches; the level follows from it. */
  get Score(): number {
    return this.number(UserLocalDataKey.LocalData_playerScore, 1);
  }
  set Score(score: number) {
    this.keep(UserLocalDataKey.LocalData_playerScore, score);
  }

  /** The portrait in use: the name of a built-in one or an address. */
  get Profile(): string {
    return String(this.read(portraitKey()) ?? '');
  }
  set Profile(portrait: string) {
    this.keep(portraitKey(), portrait);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePersonalProfile);
  }

  /** Whether the portrait is one of the newer set, whose names are two numbers. */
  get isNewProfile(): boolean {
    return /^\d+_\d+$/.test(this.Profile);
  }

  /** Takes what the hall tells of the player himself. */
  takeProfile({ Result: _, FriendType: __, isAcceptFriend, ...profile }: PersonalInfoSummary): void {
    const { NickName, Profile } = profile;
    assign<PersonalInfoModel>(this, { ...profile, IsAcceptFriend: isAcceptFriend });
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePersonalData, [NickName, Profile]);
  }

  private keep(key: string, value: string | number): void {
    this.kept[key] = value;
    LocalManager.setString(key, value);
  }

  private read(key: string): string | number | null {
    return this.kept[key] ?? LocalManager.getString(key);
  }

  /** Damaged texts count as none. */
  private number(key: string, otherwise = 0): number {
    const number = Number.parseInt(String(this.read(key)), 10);
    return Number.isNaN(number) ? otherwise : number;
  }
}

declare module '../model/DataModelManager' {
  interface DataModels {
    PersonalInfoModel: PersonalInfoModel;
  }
}
DataModelManager.register('PersonalInfoModel', PersonalInfoModel);
