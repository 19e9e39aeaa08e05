import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { NetworkManager } from '@/hall/NetworkManager';
import { reportStage } from '@/hall/reportStage';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { textOf } from '@/text';
import { setOut } from '../state/way';
import { isUnanswered, QueryFrom } from './EnterRoomBehavior';
import { RoomCfgModel, type RoomRow } from './RoomCfgModel';
import { withRooms } from './rooms';

const { LocalSavedData } = ConstDefine;

/** Where the number of players chosen last is kept, by mode. */
const playersKeys: { readonly [gameType: number]: string } = {
  [GameTypes.GT_Online]: LocalSavedData.VSOnlinePlayers,
  [GameTypes.GT_PropsOnline]: LocalSavedData.PropsOnlinePlayers,
  [GameTypes.GT_MinimapOnline]: LocalSavedData.MiniMapOnlinePlayers,
};

const game = () => DataModelManager.getModel('GameInfoModel');
const stakes = () => RoomCfgModel.getRoomDatas(game().gameType, game().playerNum) ?? [];

/** Index of the stake that the player has chosen, or that suits his coins. */
let level = 0;

/** The way from the lobby into an online match. The game state says which mode it is, and for how many. */
export const RoomManager = {
  /** Enters the room of an id, or the stake that suits the player's coins. Without the servers the player is told. */
  onEnterOnlineGame(gameType: number, playerNum: number = ConstDefine.PLAYER_TWO, roomId?: number): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    const room = roomId ? RoomCfgModel.getRoomData(roomId) : undefined;
    if (room) game().choose(room);
    else {
      game().chooseMode(gameType);
      if (!RoomManager.setOnlineRoomGameData(playerNum)) return;
    }
    enterChosen();
  },

  /** Enters a room. Without the servers the player is told. */
  enter(room: RoomRow): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    game().choose(room);
    enterChosen();
  },

  /** Chooses the stake that suits the player's coins, for so many players; false when there is none. */
  setOnlineRoomGameData(playerNum: number = ConstDefine.PLAYER_TWO): boolean {
    game().chooseMode(game().gameType, playerNum);
    level = RoomManager.getRecommendCoinForShow(game().gameType, playerNum);
    return RoomManager.updateOnlineRoomInfo();
  },

  /** Takes the chosen stake into the game state; false when there is none. */
  updateOnlineRoomInfo(): boolean {
    const room = RoomManager.GetRoomDatas();
    if (room) game().choose(room);
    return room !== undefined;
  },

  /** The room of a mode whose stake suits the player's coins, for who is to see it before he goes there. */
  roomFor(gameType: number, playerNum: number = ConstDefine.PLAYER_TWO): RoomRow | undefined {
    const level = RoomManager.getRecommendCoinForShow(gameType, playerNum);
    return RoomCfgModel.getRoomDatas(gameType, playerNum)?.[level];
  },

  getRecommendCoinForShow(gameType: number, playerNum: number): number {
    return RoomCfgModel.getRoomLevel(gameType, playerNum, ownCoins());
  },

  /** A lower stake, or a higher one. */
  minusCoin(): void {
    level = Math.max(0, level - 1);
    RoomManager.updateOnlineRoomInfo();
  },
  addCoin(): void {
    level = Math.max(0, Math.min(stakes().length - 1, level + 1));
    RoomManager.updateOnlineRoomInfo();
  },

  /** The chosen stake; `isAnew` chooses the one that suits the player's coins. */
  GetRoomDatas(isAnew = false): RoomRow | undefined {
    const { gameType, playerNum } = game();
    if (isAnew) level = RoomManager.getRecommendCoinForShow(gameType, playerNum);
    if (!stakes()[level]) level = 0;
    const room = stakes()[level];
    if (!room) MirvoFacade.getLogger().error(`no room for gameType = ${gameType} players = ${playerNum}`);
    return room;
  },

  /** Whether the player can pay the stake of a room; if not, he is told. */
  isBeansEnough(roomId: number): boolean {
    const room = RoomCfgModel.getRoomData(roomId);
    if (!room) return false;
    if (ownCoins() >= room.minbean) return true;
    toast(textOf('NewDiBao.Before_Game_GoldEnough'));
    return false;
  },
};

/** Notes for how many players the mode was chosen, and goes there. */
function enterChosen(): void {
  const { gameType, playerNum, sceneId } = game();
  const key = playersKeys[gameType];
  if (key) LocalManager.setString(key, playerNum);
  OnlineEnterRoom(sceneId);
}

/** Leads a player who is free and has the coins from the lobby into the room of `sceneId`. */
export function OnlineEnterRoom(sceneId: number): void {
  MirvoFacade.getLogger().info(`OnlineEnterRoom sceneId = ${sceneId}`);
  const windows = UIManager.getInstance();
  const entry = LogicUnitManager.getBehavior('EnterRoomBehavior');
  // While the servers are asked, the lobby may open the stakes of the last match, and with them choose another room.
  const { roomData } = game();
  windows.showLoading({ showDelay: 3, closeTime: 30 });
  entry.ReqPlayerLockState(sceneId, QueryFrom.QueryLock_FrmNone, (result, lock) => {
    entry.RspPlayerLockState(result, lock);
    if (isUnanswered(result) || game().IsLocked !== 0 || !RoomManager.isBeansEnough(sceneId)) {
      windows.hideLoading();
      // Nobody is looked for to play what he does not play.
      DataModelManager.getModel('MainChatModel').isTeamRecruitment = false;
      return;
    }
    reportStage(GAME_STATE_TYPE.GST_REQ_LOCK_SUCCEED);
    if (roomData) game().choose(roomData);
    setOut();
    SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, () =>
      withRooms((rooms) => rooms.SceneRoomSendEnterRoom(game().sceneId)),
    );
  });
}
