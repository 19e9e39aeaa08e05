import { expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { openScene, startGame, until } from '../harness';
import { asGuest, enterApp, servers } from './hosts';

test('the first session of a player knows him, also when the answer to his login was lost', async () => {
  const host = enterApp();
  await startGame();
  let isLost = false;
  servers.intercept = (path, ask) => {
    if (isLost || !path.endsWith('SafeLogin')) return undefined;
    isLost = true;
    ask();
    return 'never';
  };
  await openScene('LoginApp');
  await asGuest();
  // How to play is shown to who is new.
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_NewUserSelectPanel), 60);
  const { userNickName, CountryID, CustomCountryID } = DataModelManager.getModel('SessionModel');
  // Where he is decides whom his local chat reaches.
  expect([isLost, CustomCountryID]).toEqual([true, CountryID]);
  const messages = host.calls.findLast(({ method }) => method === 'AddLocalPush');
  expect([userNickName, String(messages?.args[0])]).toEqual([
    expect.stringMatching(/^Guest\d+$/),
    expect.stringContaining(`Hi ${userNickName}, it's time`),
  ]);
});
