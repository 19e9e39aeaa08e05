/*
 * Carries a match through the application's way to the background and back, with one entry for
 * online matches and one for those without a server. The roster's isBackGround holds the last
 * state heard, in the lobby too, and lets a repeated call change nothing twice. The game's
 * isInBackground becomes true only in the match scene, where the connection framework is told as
 * well.
 */
import { UISoundManager } from '@/core/audio/UISoundManager';
import { LOBBY_MUSIC } from '@/core/const/AudioEffectName';
import { MessageCenter } from '@/core/event/MessageCenter';
import { SceneManager } from '@/core/scene/SceneManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { forgetLastMatch } from '../online/forgetLastMatch';
import type { GameInfoModel } from './GameInfoModel';
import type { PlayerInfoModel } from './PlayerInfoModel';

/** An online match goes on without the player: on his return the server sends it as it stands. */
export function pauseOnlineMatch(roster: PlayerInfoModel, game: GameInfoModel, paused: boolean): void {
  if (paused !== roster.isBackGround) {
    roster.isBackGround = paused;
    const log = MirvoFacade.getLogger();
    log.info(`onApplicationPause paused = ${paused} scene = ${SceneManager.getcurSceneName()}`);
    log.setLightMode(!paused);
    if (paused) hideOnlineMatch(game);
    else showOnlineMatch(game);
  }
  // Sent at every call, even when the state is the same as before; pauseLocalMatch returns early
  // instead.
  MessageCenter.sendMessage('ApplicationPause', paused);
}

function hideOnlineMatch(game: GameInfoModel): void {
  if (SceneManager.isInMatch()) {
    game.isInBackground = true;
    MessageCenter.endHolds();
    MessageCenter.sendMessage('RefreshTimeout');
    interrupt(game);
  }
  UISoundManager.getInstance().pauseMusic();
}

function showOnlineMatch(game: GameInfoModel): void {
  // Cleared before the scene is asked for, so the mark does not outlast a match that ended
  // meanwhile.
  game.isInBackground = false;
  if (!SceneManager.isInMatch()) {
    UISoundManager.getInstance().playMusic(LOBBY_MUSIC);
    return;
  }
  game.CutBackstage = 0;
  UISoundManager.getInstance().stopMusic();
  // What is kept of the match goes before the reconnection, which brings its state from the
  // server.
  forgetLastMatch();
  MessageCenter.sendMessage('RefreshPanel');
  MirvoFacade.getCore().leaveInterrupt();
  MirvoFacade.getCore().closeAndReConnectToGameSvr();
}

/** A match without a server stands still and goes on where it was. */
export function pauseLocalMatch(roster: PlayerInfoModel, game: GameInfoModel, paused: boolean): void {
  if (paused === roster.isBackGround) return;
  roster.isBackGround = paused;
  MirvoFacade.getLogger().info(`onOfflineApplicationPause paused = ${paused}`);
  const music = UISoundManager.getInstance();
  if (SceneManager.isInMatch()) {
    game.isInBackground = paused;
    // Without a controller the call is skipped, and the rest of the pause still takes place.
    game.gameCtrl?.onPause(paused);
    if (paused) interrupt(game);
    else MirvoFacade.getCore().leaveInterrupt();
  }
  // On return the lobby gets its music again, while a match has it stopped.
  if (paused) music.pauseMusic();
  else if (SceneManager.isInMatch()) music.stopMusic();
  else music.playMusic(LOBBY_MUSIC);
}

function interrupt(game: GameInfoModel): void {
  MirvoFacade.getCore().enterInterrupt();
  game.isInterruptMirvo = true;
}
