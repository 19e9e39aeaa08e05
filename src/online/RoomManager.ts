import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { NetworkManager } from '@/hall/NetworkManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import { isUnanswered, QueryFrom } from './EnterRoomBehavior';
import { MIRVORoomService } from './MIRVORoomService';
import { RoomCfgModel, type RoomRow } from './RoomCfgModel';

const { LocalSavedData } = ConstDefine;

/** Where the number of players chosen last is kept, by mode. */
const playersKeys: { readonly [gameType: number]: string } = {
  [GameTypes.GT_Online]: LocalSavedData.VSOnlinePlayers,
  [GameTypes.GT_PropsOnline]: LocalSavedData.PropsOnlinePlayers,
  [GameTypes.GT_MinimapOnline]: LocalSavedData.MiniMapOnlinePlayers,
};

const ownCoins = () => DataModelManager.getModel('PersonalInfoModel').Bean;

/** The way from the lobby into an online match. */
export const RoomManager = {
  /** Enters the room of an id, or the stake that suits the player's coins. Without the servers the player is told. */
  onEnterOnlineGame(gameType: number, playerNum: number = ConstDefine.PLAYER_TWO, roomId?: number): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    const room = roomId ? RoomCfgModel.getRoomData(roomId) : suitableRoom(gameType, playerNum);
    if (!room) {
      MirvoFacade.getLogger().error(
        `no room for gameType = ${gameType} players = ${playerNum} id = ${roomId}`,
      );
      return;
    }
    const game = DataModelManager.getModel('GameInfoModel');
    game.gameType = room.GameType;
    game.playerNum = room.playerNum;
    game.sceneId = room.id;
    game.roomData = room;
    if (!roomId) game.Join2v2Info.Jeton = room.minbean;
    const key = playersKeys[game.gameType];
    if (key) LocalManager.setString(key, game.playerNum);
    OnlineEnterRoom(room.id);
  },

  /** Whether the player can pay the stake of a room; if not, he is told. */
  isBeansEnough(roomId: number): boolean {
    const room = RoomCfgModel.getRoomData(roomId);
    if (!room) return false;
    if (ownCoins() >= room.minbean) return true;
    UIManager.getInstance().showTips({ hintText: textOf('NewDiBao.Before_Game_GoldEnough') });
    return false;
  },
};

function suitableRoom(gameType: number, playerNum: number): RoomRow | undefined {
  return RoomCfgModel.getRoomDatas(gameType, playerNum)?.[
    RoomCfgModel.getRoomLevel(gameType, playerNum, ownCoins())
  ];
}

/** Leads a player who is free and has the coins from the lobby into the room of `sceneId`. */
export function OnlineEnterRoom(sceneId: number): void {
  MirvoFacade.getLogger().info(`OnlineEnterRoom sceneId = ${sceneId}`);
  const windows = UIManager.getInstance();
  const entry = LogicUnitManager.getBehavior('EnterRoomBehavior');
  windows.showLoading({ showDelay: 3, closeTime: 30 });
  entry.ReqPlayerLockState(sceneId, QueryFrom.QueryLock_FrmNone, (result, lock) => {
    entry.RspPlayerLockState(result, lock);
    const game = DataModelManager.getModel('GameInfoModel');
    if (isUnanswered(result) || game.IsLocked !== 0 || !RoomManager.isBeansEnough(sceneId)) {
      windows.hideLoading();
      return;
    }
    MirvoFacade.getHallManager().reportGameStage(GAME_STATE_TYPE.GST_REQ_LOCK_SUCCEED);
    SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, () => {
      MIRVORoomService.SceneRoomSendEnterRoom(game.sceneId);
      windows.hideLoading();
    });
  });
}
