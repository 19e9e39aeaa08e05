import { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { FriendsRoomRecord, FriendsRoomReply } from '@/hall/platform';
import { ServerState } from '../state/seating';
import { RoomCfgModel, type RoomRow } from './RoomCfgModel';

/** Digits of a friends' room's number. */
export const RoomNumMaxCount = 6;

/** How the player comes into the room that he is about to enter. */
export const PendingEntry = { none: 0, create: 1, join: 2 };

/** The friends' room that the player is in. It keeps what it was told last. */
export class PrivateRoomModel extends DataModelBase {
  /** What the hall has told of the room that this player has made, or has found. */
  createRoomRsp?: FriendsRoomReply;
  joinRoomRsp?: FriendsRoomRecord;
  /** Its options: what is played, the colour, and the stake in four bytes, the low one first. */
  Reserve: ArrayLike<number> = [];
  /** Players at the start of the match. */
  playerNum = 0;
  /** Seconds until the room closes, as they were told, and that time in ms. */
  LeftSecond = 0;
  endTime = 0;
  isStartGame = false;

  /** A value of `PendingEntry`: over with the way there. */
  get joinOrCreat(): number {
    return DataModelManager.getModel('GameInfoModel').joinOrCreat;
  }
  set joinOrCreat(entry: number) {
    DataModelManager.getModel('GameInfoModel').joinOrCreat = entry;
  }

  // The room as `PartyModel` knows it

  /** What is played in it. */
  get playType(): FriendRoom {
    return party().play as FriendRoom;
  }
  /** The owner's colour. */
  get colorIndex(): number {
    return party().colour;
  }
  /** What friends type in to find it. */
  get roomNum(): string {
    return party().key;
  }
  /** 0: there is no room. */
  get roomOwnerUin(): number {
    return party().owner;
  }
  /** The stake. */
  get minBean(): number {
    return party().stake;
  }
  /** The server's status of this player. */
  get playerStatus(): number {
    if (party().phase === 'plays') return ServerState.plays;
    return DataModelManager.getModel('PlayerInfoModel').GetSelfInfo()?.playerServerState ?? 0;
  }
  get isOwnerExit(): boolean {
    const { members, owner } = party();
    return !members.some(({ uin }) => uin === owner);
  }

  get isClassicType(): boolean {
    return this.playType === FriendRoom.Classic || this.playType === FriendRoom.Classic2V2;
  }

  get is2V2Type(): boolean {
    return this.playType === FriendRoom.Classic2V2 || this.playType === FriendRoom.Power2V2;
  }

  getRoomData(): RoomRow | undefined {
    return RoomCfgModel.roomOfStake(GameTypes.GT_FriendToPlay, this.minBean);
  }
}

const party = () => DataModelManager.getModel('PartyModel').party;

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    PrivateRoomModel: PrivateRoomModel;
  }
}
DataModelManager.register('PrivateRoomModel', PrivateRoomModel);
