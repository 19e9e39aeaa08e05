import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { clock } from '@/engine';
import { FERRIN_TYPE } from '@/mirvo/const/links';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import { tellEnd } from './alerts';

// The line is lost, and comes back.

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    NetworkDisconnection: undefined;
    NetworkConnection: undefined;
    /** A link has been restored. */
    OnHandleReconnectSucc: undefined;
    /** The player leaves a match that waits for him, because he has no line. */
    MatchWaits: undefined;
  }
}

/** Seconds for which the player only waits. */
const PATIENCE = 30;
/** Seconds for which the table may be out of reach before he is told. */
const UNNOTICED = 4;

const game = () => DataModelManager.getModel('GameInfoModel');
const players = () => DataModelManager.getModel('PlayerInfoModel');
export const isPlaying = () => SceneManager.isInMatch() && game().isOnlineGame();

/** `curState` is 0 without any network. */
export function onNetworkStateChanged({
  prevState,
  curState,
}: {
  prevState: number;
  curState: number;
}): void {
  if (curState === 0 && prevState > 0) {
    MessageCenter.sendMessage(MessageIDS.MsgID_NetworkDisconnection);
    if ((isPlaying() && !players().isBackGround) || host.isInstantGame()) {
      game().networkOffCount++;
      waitForNetwork();
      game().isServerBreak = true;
    }
  } else if (prevState === 0 && curState > 0) {
    UIManager.getInstance().hideTips();
    // It must not lie over his turn.
    UIManager.getInstance().takeBack(question());
    expectTable(UNNOTICED);
    MessageCenter.sendMessage(MessageIDS.MsgID_NetworkConnection);
  }
}

/** When the player is told that his table is out of reach, in ms. */
let noticeAt = 0;

function expectTable(seconds: number): void {
  noticeAt = clock.elapsed() + 1000 * seconds;
}

/**
 * A lost link is tried again, for so many ms at most. The device may have a network, and its servers be out of reach all
 * the same.
 */
export function onTryReconnect({
  type,
  times,
  patience,
}: Record<'type' | 'times' | 'patience', number>): void {
  if (type !== FERRIN_TYPE.gamesvr) return;
  if (times === 1) expectTable(UNNOTICED);
  if (clock.elapsed() < noticeAt || !isPlaying() || players().isBackGround) return;
  if (!MirvoFacade.getCore().isNetworkStateValid()) return;
  const seconds = Math.round(patience / 1000);
  waitForNetwork(seconds);
  expectTable(seconds);
}

function waitForNetwork(closeTime = PATIENCE): void {
  UIManager.getInstance().showTips({
    hintText: textOf('Tips.Tips_Netword_Fail_TryReconnect'),
    closeTime,
    isNetworkBg: true,
    fontSize: 26,
    closeCallback: onCloseTryReconnect,
  });
}

/** Still no network: the player decides. */
function onCloseTryReconnect(): void {
  if (!isPlaying() || MirvoFacade.getCore().isNetworkStateValid()) return;
  UIManager.getInstance().ask({
    mainText: question(),
    confirmText: textOf('AlertText.Button_Common_Yes'),
    cancelText: textOf('AlertText.Button_Common_No'),
    confirmCallback: () => waitForNetwork(),
    cancelCallback: () => {
      endPresence();
      players().ExitGame();
    },
  });
}

/** Whether he goes on waiting for the network. */
const question = () => textOf('AlertText.Common_Netword_FailRethy');

/** Who leaves a match because he has no line gives nothing up: it waits for him until it has ended. A room hears of it. */
function endPresence(): void {
  const { gameStartTime, isFinishGame } = game();
  const core = MirvoFacade.getCore();
  if (gameStartTime > 0 && !isFinishGame) {
    core.playerInfo.room.giveUp();
    MessageCenter.sendMessage('MatchWaits', undefined, false);
  } else core.leaveGameRoom();
}

/** Only the table's link can end a match; the hall's is tried again by itself. */
export function onHandleReconnectFail({ type }: { type: number }): void {
  if (type !== FERRIN_TYPE.gamesvr || !isPlaying()) return;
  endPresence();
  UIManager.getInstance().hideTips();
  tellEnd('Common_Netword_Fail');
}

/** Ends the waiting when a link is open again; false for a player who is at the login. */
export function endOutage(): boolean {
  UIManager.getInstance().hideTips();
  if (SceneManager.getcurSceneName() === SceneManager.LoginApp_Scene_Name) return false;
  game().isInterruptMirvo = false;
  MirvoFacade.getHallManager().onReconnectSucc();
  return true;
}

/** The hall's link is open again; that of a game server brings the answer to the new entry. */
export function onHallLinkRestored({ loginRsp }: { loginRsp?: unknown }): void {
  // In a match the other link has yet to come.
  if (loginRsp || !endOutage() || isPlaying()) return;
  game().isServerBreak = false;
  MessageCenter.sendMessage(MessageIDS.MsgID_OnHandleReconnectSucc);
}
