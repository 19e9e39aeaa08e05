/*
 * Takes a friends' room found by its number and turns it into a try to enter or a refusal. The
 * record is first written into `GameInfoModel` and `PrivateRoomModel`, then its stake is looked up
 * among the configured rooms. Only a match with a free seat goes on to `MIRVORoomService`;
 * otherwise `refuse` shows an alert.
 */
import type { FriendRoom } from '@/core/const/PublicEnum';
import { FriendModelType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { BitConverter } from '@/core/util/BitConverter';
import type { FriendsRoomRecord } from '@/hall/platform';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import { MIRVORoomService } from './MIRVORoomService';
import { RoomCfgModel } from './RoomCfgModel';

/** How the player comes into a room: 0 for one of a stake, else a value of `QueryFrom`. */
export type EntryOrigin = 0 | string;

const SEATS = 4;
/** Where the stake stands among a room's options. */
const STAKE_AT = 2;

/** Enters a room of friends that was found by its number. The player is told why he cannot. */
export function joinRoom(found: FriendsRoomRecord | undefined, origin: EntryOrigin): void {
  if (!found) return;
  const { roomID, svrID, sceneID, CreateUin, PlayerNum, Reserve, DateStr } = found;
  const game = DataModelManager.getModel('GameInfoModel');
  // Clearing `roomData` keeps the stake row of an earlier room from staying behind when the
  // function returns early.
  Object.assign(game, { roomId: roomID, SvrId: svrID, sceneId: sceneID, roomData: undefined });
  // Bytes 0 and 1 hold the play type and the colour, so the stake begins right after them.
  const minBean = BitConverter.ToInt32(Reserve, STAKE_AT);
  Object.assign(DataModelManager.getModel('PrivateRoomModel'), {
    joinRoomRsp: found,
    roomOwnerUin: CreateUin,
    Reserve,
    playType: Reserve[0] as FriendRoom,
    colorIndex: Reserve[1],
    roomNum: DateStr,
    minBean,
  });
  // The mode and player count are not in `found`: they must already stand in `GameInfoModel`.
  const rooms = RoomCfgModel.getRoomDatas(game.gameType, game.playerNum);
  if (!rooms) {
    MirvoFacade.getLogger().info(`joinRoom no rooms for ${game.gameType}, ${game.playerNum} players`);
    return;
  }
  game.roomData = rooms.find(({ minbean }) => minbean === minBean);
  // Closed is tested before full, so an ownerless room with 4 players counts as closed. With 3
  // players one can still enter.
  if (CreateUin === 0 || PlayerNum === 0 || !game.roomData) refuse('Game_Friend_Join_Room_Closed');
  else if (PlayerNum >= SEATS) refuse('Game_Friend_Join_No_Extra_Seat');
  else {
    MirvoFacade.getLogger().info(`joinRoom stake = ${minBean} origin = ${origin}`);
    MIRVORoomService.PrivateRoomSendEnterRoom(svrID, roomID, origin);
  }
}

function refuse(reason: string): void {
  const windows = UIManager.getInstance();
  windows.ShowWindow(windowID.WindowID_Alert, {
    mainText: textOf(`AlertText.${reason}`),
    singleText: textOf('AlertText.Button_Common_Confirm'),
    // The friend panel is opened from the callback of the scene change, not beside it.
    singleCallBack: () =>
      SceneManager.returnSelectScene(() =>
        UIManager.getInstance().ShowWindow(windowID.WindowID_FriendPanel, FriendModelType.FMT_Create),
      ),
  });
  windows.hideLoading(true);
  windows.HideWindow(windowID.WindowID_FriendInvitePanel);
}
