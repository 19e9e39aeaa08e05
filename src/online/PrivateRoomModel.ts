import { FriendRoom } from '@/core/const/PublicEnum';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { FriendsRoomRecord, FriendsRoomReply } from '@/hall/platform';

/** The friends' room that the player is in. */
export class PrivateRoomModel extends DataModelBase {
  /** 0: there is no room. */
  roomOwnerUin = 0;
  /** What the hall has told of the room that this player has made. */
  createRoomRsp?: FriendsRoomReply;
  /** What the hall has told of the room that this player wants to join. */
  joinRoomRsp?: FriendsRoomRecord;
  /** The room's number, options and stake. */
  roomNum = '';
  Reserve = new Uint8Array();
  minBean = 0;
  /** The server's status of this player. */
  playerStatus = 0;
  /** What is played in it. */
  playType: FriendRoom = FriendRoom.Classic;
  playerNum = 0;
  /** The owner's colour. */
  colorIndex = 0;
  /** Seconds left of a room for a time; 0 for the others. */
  LeftSecond = 0;

  get isClassicType(): boolean {
    return this.playType === FriendRoom.Classic || this.playType === FriendRoom.Classic2V2;
  }

  get is2V2Type(): boolean {
    return this.playType === FriendRoom.Classic2V2 || this.playType === FriendRoom.Power2V2;
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    PrivateRoomModel: PrivateRoomModel;
  }
}
DataModelManager.register('PrivateRoomModel', PrivateRoomModel);
