import { assign } from '@/base/assign';
import { BehaviorBase } from '@/core/behavior/BehaviorBase';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { DataModelManager } from '@/core/model/DataModelManager';
import { encodeToExternalShareString } from '@/mirvo/hall/dateShare';
import type { DateInfo, DatePlace } from '@/mirvo/hall/dates';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { PLAYER_CAPABILITY_DEF, TPrivateRoomConfigInfo } from '@/protocol/gamesvr';
import { ENUM_DATE_MODE, TDateInfo } from '@/protocol/platform/dateSvr';
import { RoomCfgModel } from './RoomCfgModel';
import { capability } from './roomUnits';

const { EPCD_GAMEING_JOIN, EPCD_POINT_RESULT, EPCD_NEW_PRIVATE_ROOM } = PLAYER_CAPABILITY_DEF;

/** Seconds for which an appointment holds. */
const DAY = 86_400;
const ANY_FRIENDS = -1;

/** How a room of friends is played, unless whoever makes it says otherwise. */
const usualRoom = { SupportOb: 0, MaxRoundNum: 6, LordMaxScore: 32 };

/**
 * Meets friends by an appointment that is kept outside of the game: whoever has its share text finds the room. The game itself
 * never asks for it: `FriendPanel` has `FriendsRoom` make a room, and `InviteLinkModel.follow` leads others there.
 */
export class EnterPrivateRoomBehavior extends BehaviorBase {
  /** The appointment, and what a link to it carries. */
  dateInfo?: DateInfo;
  shareData = '';

  private readonly m_capEnterRoom = capability(EPCD_GAMEING_JOIN | EPCD_POINT_RESULT | EPCD_NEW_PRIVATE_ROOM);

  /** Makes an appointment in a scene, and enters its room. */
  createFriendPlayDate(sceneId: number, room: Partial<typeof usualRoom> = {}): void {
    const config = new TPrivateRoomConfigInfo().fill({
      SupportOb: room.SupportOb || usualRoom.SupportOb,
      MaxRoundNum: room.MaxRoundNum || usualRoom.MaxRoundNum,
      LordMaxScore: room.LordMaxScore || usualRoom.LordMaxScore,
    });
    MirvoFacade.getCore().reqCreateDate(
      sceneId,
      ENUM_DATE_MODE.ENM_PLAYER_ADD_NEW_PRIVATE_ROOM,
      DAY,
      ANY_FRIENDS,
      (result, created) => this.enter(result, created?.dateInfo, created),
      0,
      '',
      config.serializeToByteArray(),
    );
  }

  /** Enters the room of an appointment. */
  enterByDateInfo(date: DateInfo): void {
    MirvoFacade.getCore().reqQueryDate(date, (result, place) => this.enter(result, date, place));
  }

  private enter(result: number, date?: DateInfo, place?: DatePlace): void {
    if (result !== 0 || !date || !place) {
      MirvoFacade.getLogger().info(`no appointment: ${result}`);
      return;
    }
    this.dateInfo = date;
    const { sceneID: sceneId, svrID: SvrId, roomID: roomId } = place;
    const game = DataModelManager.getModel('GameInfoModel');
    const room = RoomCfgModel.getRoomData(sceneId);
    if (room) game.choose(room);
    assign(game, { SvrId, roomId });
    MirvoFacade.getCore().enterGameRoomBySvrInfo(SvrId, roomId, [this.m_capEnterRoom], (ret, reply) => {
      if (ret !== 0) {
        MirvoFacade.getLogger().info(`the room of the appointment refuses: ${ret}`);
        return;
      }
      const key = new TDateInfo().fill({ DateID: date.dateID, DateStr: date.dateStr });
      this.shareData = `NeedJump=2&DateInfo=${encodeURIComponent(encodeToExternalShareString(key))}`;
      this.emit('createEnterEnd', { ret, obj: reply });
    });
  }
}

declare module '@/core/behavior/LogicUnitManager' {
  interface Behaviors {
    EnterPrivateRoomBehavior: EnterPrivateRoomBehavior;
  }
}
LogicUnitManager.register('EnterPrivateRoomBehavior', EnterPrivateRoomBehavior);
