import { assign } from '@/base/assign';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { Component, registerComponent } from '@/engine';
import type { FriendsRoomRecord, FriendsRoomReply, FriendsRoomRequest } from '@/hall/platform';
import { askAgain } from '@/match/online/askAgain';
import { type EntryOrigin, QueryFrom } from '@/match/online/EnterRoomBehavior';
import { joinRoom } from '@/match/online/joinRoom';
import { MIRVORoomService } from '@/match/online/MIRVORoomService';
import { friendsRoom } from '@/match/online/partyUnits';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/match/online/services';
import { tellEnd } from '@/match/online/alerts';
import { openFriendsRoom } from '@/match/online/openFriendsRoom';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    CreatePrivateRoom: [room: FriendsRoomRequest, origin: EntryOrigin];
    JoinPrivateRoom: [number: string, origin: EntryOrigin];
  }
}

/** Brings the player into a room of friends: one that he opens, or one whose number he has. */
export class FriendsRoom extends Component {
  /** The room that he opens. */
  private wanted?: FriendsRoomRequest;

  override onLoad(): void {
    MessageCenter.addListen(this, this.onCreatePrivateRoom, MessageIDS.MsgID_CreatePrivateRoom);
    MessageCenter.addListen(this, this.onCreateRoomCallback, MessageIDS.MsgID_CreatePrivateRoomRsp);
    MessageCenter.addListen(this, this.onJoinPrivateRoom, MessageIDS.MsgID_JoinPrivateRoom);
  }

  private onCreatePrivateRoom([room]: readonly [FriendsRoomRequest, EntryOrigin]): void {
    this.wanted = room;
    this.create();
  }

  private create(): void {
    if (this.wanted) MirvoFacade.getHallManager().createPrivateRoom(this.wanted);
  }

  private onCreateRoomCallback([result, reply]: readonly [result: number, reply?: FriendsRoomReply]): void {
    if (result !== 0 || !reply?.DateSvrInfo) {
      if (!askAgain(result, () => this.create())) turnBack();
      return;
    }
    const { SceneID, RoomID, SvrID } = reply.DateSvrInfo;
    const game = DataModelManager.getModel('GameInfoModel');
    const row = RoomCfgModel.getRoomData(SceneID);
    if (row) game.choose(row);
    assign(game, { roomId: RoomID, SvrId: SvrID });
    const room = DataModelManager.getModel('PrivateRoomModel');
    room.createRoomRsp = reply;
    const number = reply.DateInfo?.DateStr.tvalue;
    const party = friendsRoom(room.Reserve, reply.UsrBaseInfo?.Uin, number);
    DataModelManager.getModel('PartyModel').replace(party);
    MIRVORoomService.PrivateRoomSendEnterRoom(SvrID, RoomID, QueryFrom.QueryLock_FrmCreate);
  }

  private onJoinPrivateRoom([number, origin]: readonly [number: string, origin: EntryOrigin]): void {
    const found = MirvoFacade.getCore().playerInfo.room.whileOn(
      (result: number, room?: FriendsRoomRecord) => {
        if (room) joinRoom(room, origin);
        else if (!askAgain(result, () => this.onJoinPrivateRoom([number, origin]))) turnBack();
      },
    );
    MirvoFacade.getHallManager().reqQueryDateByDateStr(number, found);
  }
}

/** The line was lost on the way into a room. He may have a seat there already, and gives it up. */
const turnBack = () => tellEnd('Common_Netword_Fail', openFriendsRoom);

registerComponent('FriendsRoom', FriendsRoom);
