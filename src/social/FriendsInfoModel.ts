import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { environment } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import {
  ADD_LIST_TYPE,
  BIT_FLAG,
  type CRspFetchFriendListMsgPara,
  FRIEND_TYPE,
  OP_TYPE,
  TARVO_MAX_FETCH_PLAYER_NUM,
  type TPlayerInfo,
} from '@/protocol/lobby/friends';

/** The lists, as their events name them. */
export const FRIENDS_DATE_TYPE = {
  fbFriendsData: 0,
  gameFriendsData: 1,
  recentAddFriendData: 2,
  recommendAddFriendData: 3,
  applyFriendData: 4,
} as const;

/** Somebody in one of the lists. */
export interface Person {
  uin: number;
  headUrl: string;
  nickName: string;
  level: number;
  score: number;
}

export interface FriendObj extends Person {
  /** Where the friendship began: a value of `SOURCE_TYPE`. */
  applyType: number;
  /** A value of `FRIEND_TYPE`. */
  accountType: number;
  /** A value of `PLAYER_STATUS`. */
  playState: number;
  isCanSendPresent: boolean;
  /** 1 for a friend of the platform who can still become one of the game. */
  platFriendFlag: number;
  /** He was asked to. */
  isReqAdd: boolean;
}

/** Somebody whom the player has met. */
export interface SuggestFriendObj extends Person {
  /** The last match together: a value of `PLAY_MODE`, and when, in seconds since 1970. */
  lastGameType: number;
  lastGameTime: number;
  /** A value of `ADD_LIST_TYPE`. */
  suggestApplyType: number;
  /** He was asked to be a friend. */
  isReqAdd?: boolean;
}

export interface ApplyFriendObj extends Person {
  /** Where he asked: a value of `SOURCE_TYPE`. */
  applyType: number;
  /** Seconds since 1970. */
  applyTime: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    UpdateFBFriendsList: [list: number];
    UpdateGameFriendsList: [list: number];
    UpdateRecentAddFriendList: [list: number];
    UpdateApplyFriendList: [list: number];
  }
}

type Info = InstanceType<typeof TPlayerInfo>;

const PAGE = TARVO_MAX_FETCH_PLAYER_NUM;
const hall = () => MirvoFacade.getHallManager();

/** The player's friends, whom he may ask to be one, and who asks him. The hall tells them page by page. */
export class FriendsInfoModel extends DataModelBase {
  gameFriendsList: FriendObj[] = [];
  fbFriendsList: FriendObj[] = [];
  recentFriendsList: SuggestFriendObj[] = [];
  readonly recommendFriendsList: SuggestFriendObj[] = [];
  applyFriendsList: ApplyFriendObj[] = [];
  /** Presents of coins that can still be sent today, and taken; coins in one; who has got one. */
  leftPresentNum = 0;
  leftGetMailNum = 0;
  presentBeanNum = 0;
  hasSendPresentList: number[] = [];
  /** Friends may send each other coins. */
  isShowSendBean = true;
  /** Kinds of friends (`FRIEND_TYPE`) of whom more are still to come. */
  private readonly unfinished = new Set<number>([FRIEND_TYPE.FRIEND_TYPE_GAME]);

  constructor() {
    super();
    MessageCenter.addListen(this, this.clearCache, 'LoggedOut');
  }

  get isHaveFriendsApply(): boolean {
    return this.applyFriendsList.length > 0;
  }
  get isFBCoinUnsend(): boolean {
    return this.fbFriendsList.some(({ isCanSendPresent }) => isCanSendPresent);
  }
  get isGameCoinUnsend(): boolean {
    return this.gameFriendsList.some(({ isCanSendPresent }) => isCanSendPresent);
  }
  get isCoinUnsend(): boolean {
    return this.isFBCoinUnsend || this.isGameCoinUnsend;
  }

  /** A list by its value of `FRIENDS_DATE_TYPE`. */
  getAssignList(list: number): Person[] | undefined {
    const { fbFriendsList, gameFriendsList, recentFriendsList, recommendFriendsList, applyFriendsList } =
      this;
    return [fbFriendsList, gameFriendsList, recentFriendsList, recommendFriendsList, applyFriendsList][list];
  }

  /** Asks for a page of friends; `type` is a value of `FRIEND_TYPE`, `flags` adds up values of `BIT_FLAG`. */
  getFriendsData(type: number, start = 0, count: number = PAGE, done?: () => void, flags = 0): void {
    hall().GetFriendList(type, start, count, flags, (_result, answer) => {
      if (answer?.Result.tvalue === 0) {
        if (flags === BIT_FLAG.BIT_FLAG_PRESENT_BEAN) this.takePresents(answer);
        this.takeFriends(answer);
        const page = answer.Friend.tvalue.length;
        this.unfinished.delete(type);
        // Whoever writes must be known: all pages are fetched.
        if (page > 0 && page >= count) {
          this.unfinished.add(type);
          this.getFriendsData(type, answer.StartIndex.tvalue + page, count, undefined, flags);
        }
      }
      done?.();
    });
  }

  /** Asks for a page of players who may be asked; `type` is a value of `ADD_LIST_TYPE`. */
  getSuggestFriendsData(type: number, start = 0, count: number = PAGE, done?: () => void): void {
    hall().GetFriendAddList(type, start, count, (_result, answer) => {
      if (answer?.Result.tvalue !== 0) return;
      const { ListType, StartIndex, Uin, Score, Nick, Profile, PlayMode, PlayTime } = answer;
      if (ListType.tvalue === ADD_LIST_TYPE.LIST_TYPE_RECENT) {
        const page = Array.from(Uin.tvalue, (uin, i) => ({
          ...personOf(uin, Nick.tvalue[i], Profile.tvalue[i], Score.tvalue[i]),
          lastGameType: PlayMode.tvalue[i] ?? 0,
          lastGameTime: PlayTime.tvalue[i] ?? 0,
          suggestApplyType: ListType.tvalue,
        }));
        this.recentFriendsList = withPage(this.recentFriendsList, page, StartIndex.tvalue);
        MessageCenter.sendMessage(MessageIDS.MsgID_UpdateRecentAddFriendList, [
          FRIENDS_DATE_TYPE.recentAddFriendData,
        ]);
      }
      done?.();
    });
  }

  /** Asks for a page of friend requests, and for those behind it: all of them are counted. */
  getApplyFriendsData(start = 0, count: number = PAGE, done?: () => void): void {
    hall().GetFriendApplyList(start, count, (_result, answer) => {
      if (answer?.Result.tvalue === 0) {
        const { Player, ReqTime, StartIndex } = answer;
        const page = Player.tvalue.map((info, i) => ({
          ...infoOf(info),
          applyType: info.Source.tvalue,
          applyTime: ReqTime.tvalue[i] ?? 0,
        }));
        this.applyFriendsList = withPage(this.applyFriendsList, page, StartIndex.tvalue);
        MessageCenter.sendMessage(MessageIDS.MsgID_UpdateApplyFriendList, [
          FRIENDS_DATE_TYPE.applyFriendData,
        ]);
        if (page.length > 0 && page.length >= count) {
          this.getApplyFriendsData(StartIndex.tvalue + page.length, count);
        }
      }
      done?.();
    });
  }

  /** Asks for a page of a list, by its value of `FRIENDS_DATE_TYPE`; friends with the presents of the day. */
  fetchList(list: number, start = 0): void {
    const withPresents = BIT_FLAG.BIT_FLAG_PRESENT_BEAN;
    const { fbFriendsData, gameFriendsData, recentAddFriendData, applyFriendData } = FRIENDS_DATE_TYPE;
    const { FRIEND_TYPE_PLAT, FRIEND_TYPE_GAME } = FRIEND_TYPE;
    if (list === fbFriendsData) this.getFriendsData(FRIEND_TYPE_PLAT, start, PAGE, undefined, withPresents);
    if (list === gameFriendsData) this.getFriendsData(FRIEND_TYPE_GAME, start, PAGE, undefined, withPresents);
    if (list === recentAddFriendData) this.getSuggestFriendsData(ADD_LIST_TYPE.LIST_TYPE_RECENT, start);
    if (list === applyFriendData) this.getApplyFriendsData(start);
  }

  /**
   * Asks for the friends anew. In the Instant Games host the service has to be told first who they are there: some may
   * play only since the last time.
   */
  refreshFriends(): void {
    this.fetchFriends();
    if (!host.isInstantGame()) return;
    host.connectedPlayers().then(
      (ids) => {
        hall().notifyUpdatePlatFriend(ConstDefine.OvraLoginType.Facebook, ids.length, ids);
        this.fetchFriends();
      },
      (error) => MirvoFacade.getLogger().info(`no connected players: ${error}`),
    );
  }

  /** Only who has logged in with Facebook has friends there. */
  private fetchFriends(): void {
    if (hasPlatformFriends()) {
      if (this.fbFriendsList.length === 0) this.unfinished.add(FRIEND_TYPE.FRIEND_TYPE_PLAT);
      this.fetchList(FRIENDS_DATE_TYPE.fbFriendsData);
    }
    this.fetchList(FRIENDS_DATE_TYPE.gameFriendsData);
  }

  /** Whether the hall has told of all friends. */
  get areFriendsKnown(): boolean {
    return this.unfinished.size === 0;
  }

  /** Whether somebody is a friend. While not all of them are known, nobody is a stranger. */
  isFriend(uin: number): boolean {
    const friends = [...this.gameFriendsList, ...this.fbFriendsList];
    return !this.areFriendsKnown || friends.some((friend) => friend.uin === uin);
  }

  /** Marks who can be sent coins today. */
  updatePresentState(friends: FriendObj[]): FriendObj[] {
    for (const friend of friends) friend.isCanSendPresent = !this.hasSendPresentList.includes(friend.uin);
    return friends;
  }

  /** A friend has got his coins of today; older answers may have said otherwise meanwhile. */
  notePresent(uin: number): void {
    this.hasSendPresentList.push(uin);
    for (const list of [this.gameFriendsList, this.fbFriendsList]) this.updatePresentState(list);
  }

  /** Another player has asked, accepted or declined; `operation` is a value of `OP_TYPE`. */
  onFriendChange(operation: number): void {
    const { OP_TYPE_ADD, OP_TYPE_ACCEPT } = OP_TYPE;
    if (operation === OP_TYPE_ADD || operation === OP_TYPE_ACCEPT) this.getApplyFriendsData();
    if (operation !== OP_TYPE_ACCEPT) return;
    // Chat takes messages of friends only, and the new one may write first, such as while the game is hidden.
    this.unfinished.add(FRIEND_TYPE.FRIEND_TYPE_GAME);
    this.getFriendsData(FRIEND_TYPE.FRIEND_TYPE_GAME);
  }

  /** Finds out whether friends may send each other coins on this device. */
  checkIsShowSendBeanAction(): void {
    const isIos = environment.system === 'ios';
    const key = `isOpen${host.isInstantGame() ? 'FB' : ''}${isIos ? 'IOS' : ''}`;
    const switches = CommonCfgModel.getCommonDataByKey<Record<string, number>>('FriendSendBeanController');
    this.isShowSendBean = !switches || Number(switches[key]) === 1;
  }

  /** Forgets the friends of a player who has logged out. */
  clearCache(): void {
    this.gameFriendsList = [];
    this.fbFriendsList = [];
    this.recentFriendsList = [];
    this.applyFriendsList = [];
    this.unfinished.clear();
    this.unfinished.add(FRIEND_TYPE.FRIEND_TYPE_GAME);
    this.leftPresentNum = 0;
    this.leftGetMailNum = 0;
    this.presentBeanNum = 0;
    this.hasSendPresentList = [];
  }

  private takePresents(answer: InstanceType<typeof CRspFetchFriendListMsgPara>): void {
    this.leftPresentNum = answer.LeftPresentNum.tvalue;
    this.leftGetMailNum = answer.LeftGetMailNum.tvalue;
    this.presentBeanNum = answer.BeanNum.tvalue;
    this.hasSendPresentList = [...answer.PresentFriend.tvalue];
  }

  private takeFriends({
    FriendType,
    StartIndex,
    Friend,
    PlatFriendFlag,
  }: InstanceType<typeof CRspFetchFriendListMsgPara>): void {
    const page = this.updatePresentState(
      Friend.tvalue.map((info, i) => ({
        ...infoOf(info),
        applyType: info.Source.tvalue,
        accountType: FriendType.tvalue,
        playState: info.Status.tvalue,
        isCanSendPresent: false,
        platFriendFlag: PlatFriendFlag.tvalue[i] ?? 0,
        isReqAdd: false,
      })),
    );
    const { fbFriendsData, gameFriendsData } = FRIENDS_DATE_TYPE;
    if (FriendType.tvalue === FRIEND_TYPE.FRIEND_TYPE_PLAT) {
      this.fbFriendsList = withFriends(this.fbFriendsList, page, StartIndex.tvalue);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateFBFriendsList, [fbFriendsData]);
    }
    if (FriendType.tvalue === FRIEND_TYPE.FRIEND_TYPE_GAME) {
      this.gameFriendsList = withFriends(this.gameFriendsList, page, StartIndex.tvalue);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateGameFriendsList, [gameFriendsData]);
    }
  }
}

/** Whether the player's login platform knows friends of his. */
export function hasPlatformFriends(): boolean {
  return DataModelManager.getModel('SessionModel').userLoginType === LoginType.FBLogin;
}

/** The first page replaces the list; others stand where they belong, without a gap before them. */
export function withPage<Row>(list: Row[], page: Row[], start: number): Row[] {
  if (start === 0) return page;
  return [...list.slice(0, start), ...page, ...list.slice(start + page.length)];
}

/**
 * The same for friends, whom others rely on to be known: those who follow stay until their own page comes. A page
 * that is not full is the last one.
 */
function withFriends(list: FriendObj[], page: FriendObj[], start: number): FriendObj[] {
  const fresh = new Set(page.map(({ uin }) => uin));
  const following = page.length < PAGE ? [] : list.slice(start).filter(({ uin }) => !fresh.has(uin));
  return [...list.slice(0, start), ...page, ...following];
}

export function personOf(uin: number, nickName = '', headUrl = '', score = 0): Person {
  const level = PlayerLevelCfgModel.getPlayerShowData(score)?.level ?? 0;
  return { uin, nickName, headUrl, score, level };
}

export function infoOf({ Uin, Nick, Profile, Score }: Info): Person {
  return personOf(Uin.tvalue, Nick.tvalue, Profile.tvalue, Score.tvalue);
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    FriendsInfoModel: FriendsInfoModel;
  }
}
DataModelManager.register('FriendsInfoModel', FriendsInfoModel);

MessageCenter.addListen(
  FriendsInfoModel,
  ({ operation }) => DataModelManager.getModel('FriendsInfoModel').onFriendChange(operation),
  'FriendChange',
);

// Nobody has told him of what came while his line was gone.
MessageCenter.addListen(
  FriendsInfoModel,
  () => {
    const friends = DataModelManager.getModel('FriendsInfoModel');
    friends.refreshFriends();
    friends.getApplyFriendsData();
  },
  MessageIDS.MsgID_HallIsBack,
);
