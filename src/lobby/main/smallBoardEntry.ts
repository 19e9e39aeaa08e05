import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { GameTypes } from '@/core/const/PublicEnum';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { RoomManager } from '@/match/online/RoomManager';

/** Seconds after which the cover gives up waiting for the room. */
const PATIENCE = 15;

const SMALL = GameTypes.GT_MinimapPropsOnline;

/** Whether the small board's stake is chosen in a window; else a touch plays for the one that suits the player. */
export function hasSmallBoardWindow(): boolean {
  const entry = CommonCfgModel.getCommonDataByKey<Record<string, unknown>>('NewMiniGameEntry');
  return entry?.[host.isInstantGame() ? 'IsOpenSelectFB' : 'IsOpenSelectAPK'] !== false;
}

/** Plays on the small board at once. */
export function enterSmallBoard(): void {
  const room = RoomManager.roomFor(SMALL);
  if (!room) return;
  UIManager.getInstance().showLoading({ showDelay: 0, closeTime: PATIENCE });
  RoomManager.enter(room);
}
