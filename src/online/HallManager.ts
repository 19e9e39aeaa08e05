import { BehaviorBase } from '@/core/behavior/BehaviorBase';
import type { GroupConfigReply, GroupConfigRequest } from '@/core/config/CustomConfigLoader';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { NetworkManager } from '@/login/NetworkManager';
import { QvRetException } from '@/mirvo/const/result';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { PersonalInfoRecord } from '@/player/PersonalInfoModel';

/** Gets 0 and the answer, or the reason why there is none. */
type Done<Answer> = (result: number, answer: Answer) => void;

/** Whose profile is asked for. */
interface AskedPlayer {
  playerUin: number;
  AccountType: number;
  ClientType: number;
  nickName: string;
  headUrl: string;
}

/** What the game asks of the hall, the server of the lobby. */
interface HallRequests {
  queryCustomConfig(request: GroupConfigRequest, done: Done<GroupConfigReply>): void;
  /** `parts` adds up values of `EM_INFO_BIT_FLAG`; without a player it is about the own profile. */
  queryTarvoPersonalInfo(parts: number, player: AskedPlayer | null, done: Done<PersonalInfoRecord>): void;
  /** `source` is a value of `SOURCE_TYPE`, `operation` one of `OP_TYPE`. */
  ReqOPFriendMsgPara(
    source: number,
    operation: number,
    uin: number,
    done: Done<{ Result: number; OpType: number }>,
  ): void;
  /** Has the account and its data deleted, some days from now. */
  ReqDelPlayerInfoMsgPara(done: Done<{ ResultID: number }>): void;
  updateNickAndProfile(names: { PlatNick?: string; PlatProfile?: string }, succeeded: () => void): void;
  /** Takes a gift for new players. */
  reqGetNewPlayerGiftMsgPara(giftId: number, done: Done<unknown>): void;
  reqQueryLotteryInfoMsgPara(succeeded: () => void): void;
  /** Tells which of the login platform's players are friends. */
  notifyUpdatePlatFriend(channel: number, count?: number, ids?: string[]): void;
  /** Tells how far a player has come; a value of `GAME_STATE_TYPE`. */
  reportGameStage(stage: number): void;
  reqMissionLogout(): void;
  /** Listen to what the hall tells by itself. */
  addInviteEventListener(): void;
  addMailEventListener(): void;
  addTaskEventListener(): void;
  addFriendEventListener(): void;
  addChatEventListener(): void;
  /** Asks for the chest that is given for staying. */
  reqDispatchTreasureMsgPara(): void;
  /** Finds a room of friends by its number. */
  reqQueryDateByDateStr(number: string, done: Done<FriendsRoomRecord>): void;
}

/** How the player comes into a room: 0 for one of a stake, else a value of `QueryFrom`. */
export type EntryOrigin = 0 | string;

/** A room of friends that is to be made. */
export interface FriendsRoomRequest {
  sceneID: number;
  /** Its options. */
  _reserve: Uint8Array;
}

/** Where a new room of friends is, and whose it is. */
export interface FriendsRoomReply {
  DateSvrInfo?: { SceneID: number; RoomID: number; SvrID: number };
  UsrBaseInfo?: { Uin: number };
}

/** A room of friends as it is found. */
export interface FriendsRoomRecord {
  svrID: number;
  roomID: number;
  sceneID: number;
  CreateUin: number;
  PlayerNum: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    UpdatePersonalData: [name: string, picture: string];
    /** 0 and the new room, or why there is none. */
    CreatePrivateRoomRsp: [result: number, reply?: FriendsRoomReply];
  }
}

/** Who asked hears that there is no answer, or waits for a success only. */
const requests: Record<keyof HallRequests, 'answered' | 'dropped'> = {
  queryCustomConfig: 'answered',
  queryTarvoPersonalInfo: 'answered',
  ReqOPFriendMsgPara: 'answered',
  ReqDelPlayerInfoMsgPara: 'answered',
  updateNickAndProfile: 'dropped',
  reqGetNewPlayerGiftMsgPara: 'answered',
  reqQueryLotteryInfoMsgPara: 'dropped',
  notifyUpdatePlatFriend: 'dropped',
  reportGameStage: 'dropped',
  reqMissionLogout: 'dropped',
  addInviteEventListener: 'dropped',
  addMailEventListener: 'dropped',
  addTaskEventListener: 'dropped',
  addFriendEventListener: 'dropped',
  addChatEventListener: 'dropped',
  reqDispatchTreasureMsgPara: 'dropped',
  reqQueryDateByDateStr: 'answered',
};

/** The game's client of the hall. Nothing connects it yet: no request leaves the device. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the loop below makes every request
export class HallManager extends BehaviorBase {
  constructor() {
    super('HallManager');
  }

  /** Takes the own profile from the hall's answer. */
  rspTarvoPersonalInfo = (result: number, info: PersonalInfoRecord): void => {
    if (result !== 0) return;
    const { isAcceptFriend, FriendType: _, ...profile } = info;
    const players = DataModelManager.getModel('PlayerInfoModel');
    players.selfNickName = info.NickName;
    players.selfHeadURl = info.Profile;
    Object.assign(DataModelManager.getModel('PersonalInfoModel'), profile, {
      IsAcceptFriend: isAcceptFriend,
    });
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePersonalData, [info.NickName, info.Profile]);
  };

  /** Asks for the missions, and shows them unless `onlyRefresh`. */
  reqFetchMissionMsgPara(onlyRefresh: boolean, _withAdReward: boolean): void {
    if (!onlyRefresh) NetworkManager.otherNetworkCheck();
  }

  /** Has a room of friends made; the answer is told to all. */
  createPrivateRoom(_room: FriendsRoomRequest): void {
    const { NetIsNotConnectWhenSend } = QvRetException;
    MessageCenter.sendMessage(MessageIDS.MsgID_CreatePrivateRoomRsp, [NetIsNotConnectWhenSend], false);
  }

  /** Enters a room of friends that was found. */
  onQueryJoinRoomMsgRsp(result: number, _room: FriendsRoomRecord, _origin: EntryOrigin): void {
    MirvoFacade.getLogger().info(`onQueryJoinRoomMsgRsp result = ${result}`);
  }
}

export interface HallManager extends HallRequests {}

for (const [name, manner] of Object.entries(requests)) {
  const request = (...args: unknown[]) => {
    MirvoFacade.getLogger().info(`HallManager ${name} not connected`);
    const done = args.at(-1);
    if (manner === 'answered' && typeof done === 'function') done(QvRetException.NetIsNotConnectWhenSend, {});
  };
  Object.defineProperty(HallManager.prototype, name, { value: request, writable: true, configurable: true });
}
