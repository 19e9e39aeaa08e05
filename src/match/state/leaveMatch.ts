import { MessageCenter } from '@/core/event/MessageCenter';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { GameInfoModel } from './GameInfoModel';
import type { PlayerInfoModel } from './PlayerInfoModel';

/** Leaves a match for the lobby. Until that is there, the match can still be read. */
export function exitMatch(roster: PlayerInfoModel, game: GameInfoModel, callback?: () => void): void {
  MirvoFacade.getLogger().info(`ExitGame isBackGround = ${roster.isBackGround}`);
  TimerManager.removeAllTimeCallBack();
  MessageCenter.clearAllCacheMessage();
  SceneManager.returnSelectScene(() => {
    roster.InitModel();
    game.canReady = false;
    roster.playerInfoItemList = [];
    game.resetJoin2v2Info();
    callback?.();
  });
  UIManager.getInstance().hideTips();
}
