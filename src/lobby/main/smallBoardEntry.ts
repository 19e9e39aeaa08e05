import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { ownCoins } from '@/player/ownCoins';

/** Seconds after which the cover gives up waiting for the room. */
const PATIENCE = 15;

const SMALL = GameTypes.GT_MinimapPropsOnline;

/** Whether the small board's stake is chosen in a window; else a touch plays for the one that suits the player. */
export function hasSmallBoardWindow(): boolean {
  const entry = CommonCfgModel.getCommonDataByKey<Record<string, unknown>>('NewMiniGameEntry');
  return entry?.[host.isInstantGame() ? 'IsOpenSelectFB' : 'IsOpenSelectAPK'] !== false;
}

/** The stake that suits the player's coins. */
export function proposedRoom(gameType: number, playerNum: number): RoomRow | undefined {
  const coins = ownCoins();
  return RoomCfgModel.getRoomDatas(gameType, playerNum)?.[
    RoomCfgModel.getRoomLevel(gameType, playerNum, coins)
  ];
}

/** Plays on the small board at once. */
export function enterSmallBoard(): void {
  const room = proposedRoom(SMALL, ConstDefine.PLAYER_TWO);
  if (!room) return;
  UIManager.getInstance().showLoading({ showDelay: 0, closeTime: PATIENCE });
  RoomManager.enter(room);
}
