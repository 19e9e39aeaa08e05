import { ConstDefine } from '@/core/const/ConstDefine';
import { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { FriendsRoomRecord, FriendsRoomReply } from '@/hall/platform';
import { RoomCfgModel, type RoomRow } from './RoomCfgModel';

/** Digits of a friends' room's number. */
export const RoomNumMaxCount = 6;

/** How the player comes into the room that he is about to enter. */
export const PendingEntry = { none: 0, create: 1, join: 2 };

/** The friends' room that the player is in. It keeps what it was told last. */
export class PrivateRoomModel extends DataModelBase {
  /** What is played in it. */
  playType: FriendRoom = FriendRoom.Classic;
  /** The owner's colour. */
  colorIndex = 0;
  /** A value of `PendingEntry`. */
  joinOrCreat = PendingEntry.none;
  /** What the hall has told of the room that this player has made, or has found. */
  createRoomRsp?: FriendsRoomReply;
  joinRoomRsp?: FriendsRoomRecord;
  /** What friends type in to find it. */
  roomNum = '';
  /** Its options: what is played, the colour, and the stake in four bytes, the low one first. */
  Reserve: ArrayLike<number> = [];
  /** 0: there is no room. */
  roomOwnerUin = 0;
  roomOwnerSeatID = 0;
  /** The server has told of it after a lost connection. */
  isReplay = false;
  /** The server's status of this player. */
  playerStatus = 0;
  /** Players at the start of the match. */
  playerNum = 0;
  /** The stake. */
  minBean = 0;
  /** Seconds until the room closes, as they were told, and that time in ms. */
  LeftSecond = 0;
  endTime = 0;
  isOwnerExit = false;
  isStartGame = false;

  get isClassicType(): boolean {
    return this.playType === FriendRoom.Classic || this.playType === FriendRoom.Classic2V2;
  }

  get is2V2Type(): boolean {
    return this.playType === FriendRoom.Classic2V2 || this.playType === FriendRoom.Power2V2;
  }

  getRoomData(): RoomRow | undefined {
    const rooms = RoomCfgModel.getRoomDatas(GameTypes.GT_FriendToPlay, ConstDefine.PLAYER_FOUR);
    return rooms?.find(({ minbean }) => minbean === this.minBean);
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    PrivateRoomModel: PrivateRoomModel;
  }
}
DataModelManager.register('PrivateRoomModel', PrivateRoomModel);
