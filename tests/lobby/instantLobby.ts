import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import type { InstantStandIn } from '@/hosts/standin/InstantStandIn';
import '@/models';
import { startGame, until, wait } from '../harness';
import { enterInstantGames, good, tryLogin } from '../login/hosts';

type Payments = ReturnType<InstantStandIn['VantryFbIgPay']>;
/** The host's payments, which a test may keep from answering. */
export const payments = {} as Payments;

/** The lobby in the Instant Games host, after a login, with all windows closed that open by themselves. */
export async function enterInstantLobby(): Promise<void> {
  const host = await enterInstantGames();
  Object.assign(globalThis, { VantryFbIgPay: () => Object.assign(payments, host.VantryFbIgPay({})) });
  await startGame();
  const windows = UIManager.getInstance();
  const session = DataModelManager.getModel('GameInfoModel');
  session.isLocalFinishAge = true;
  await tryLogin('FbLaunch', good, async () => {});
  // He has told his age and country before.
  await until(() => windows.GetWindow(windowID.WindowID_AgreementAndDataPanel));
  windows.HideWindow(windowID.WindowID_AgreementAndDataPanel);
  session.BirthTime = 1;
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateEuropeanBG);
  // Whatever welcomes the player, one window after the other.
  for (let times = 0; times < 8; times++) {
    await wait(1.5);
    for (const id of [...windows.showWindowsIds] as WindowId[]) windows.HideWindow(id);
  }
  await wait(0.6);
}
