import { expect, test, vi } from 'vitest';
import { memoryStore, setStorage } from '@/base/storage';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { Button, clock, Label, world } from '@/engine';
import { askDeletion } from '@/lobby/settings/personalData';
import { find, openScene, startGame, textAt, time, until, wait } from '../harness';
import { enterInstantGames, hostStore, person, servers } from '../login/hosts';
import { tap } from './visit';

await enterInstantGames();
await startGame();
await wait(1); // the game has come to its first question by itself

const session = () => DataModelManager.getModel('GameInfoModel');
const shown = (id: number) => UIManager.getInstance().GetWindow(id as never) !== null;

/** Comes to the game from a country, up to the window that asks for it; as another player unless told. */
async function arriveFrom(countryid: number, isSame = false): Promise<void> {
  const login = LogicUnitManager.getBehavior('LoginBehavior');
  login.isLogin = false;
  login.intGlobalInfo();
  session().loginRes = -1;
  if (!isSame) hostStore.removeItem('data');
  PopupsController.getInstance().clear();
  servers.intercept = (path) =>
    path.endsWith('Tarvo_Check_Can_Login')
      ? { status: 200, text: JSON.stringify({ result: 0, canlogin: 1, countryid }) }
      : undefined;
  await openScene('FbLaunch');
  await until(() => shown(windowID.WindowID_RegionPanel));
  await wait(0.6);
}

async function reachLobby(): Promise<void> {
  await until(() => world.sceneName === SceneManager.getSelectScene());
  await until(() => !world.changing);
}

test('a European is asked for his age and each consent, and may think every refusal over', async () => {
  await arriveFrom(276);
  expect([textAt('_MainLabel'), textAt('_DeputyLabel')]).toEqual(['Europe', 'Germany']);
  expect(textAt('_AgeContent')).toContain('16');
  await tap('_BtnContinue');

  const alert = 'AlertEuropeanPanel';
  const refusals: (string | undefined)[] = [];
  const refuse = async (no: string, refusal: string) => {
    await tap(no);
    refusals.push(textAt(`${refusal}/_Content`));
    await tap(`${refusal}/_BtnYes`);
  };
  await refuse(`${alert}/_BtnNo`, 'AlertAgePanel');
  await tap(`${alert}/_BtnYes`);
  await refuse('DataEEAPanel/_BtnDisagree', 'AlertUEPanel');
  await tap('DataEEAPanel/_BtnAgree');
  await refuse(`${alert}/_BtnNo`, 'AlertAgePanel');
  await tap(`${alert}/_BtnYes`);
  await refuse(`${alert}/_BtnNo`, 'AlertAgePanel');
  expect(refusals).toEqual([
    expect.stringContaining('under 16 years'),
    expect.stringContaining('unable to offer'),
    expect.stringContaining('End User Licence Agreement'),
    expect.stringContaining('Privacy Policy'),
  ]);
  expect(session().loginRes).not.toBe(0);

  await tap(`${alert}/_BtnNo`);
  await tap('AlertAgePanel/_BtnNo');
  expect(person.closed).toBe(1);

  await tap(`${alert}/_BtnYes`);
  await reachLobby();
  expect([session().CustomCountryID, session().isOpenChat, session().loginRes]).toEqual([276, false, 0]);
  expect(Math.abs(session().BirthTime - clock.now())).toBeLessThan(60_000);
  expect(find('_EuropeanBG').active).toBe(false);
});

test('who has answered is asked nothing again, on whatever device, and his chat stays as it is', async () => {
  const comeBack = async () => {
    session().m_UserUin = undefined; // a new page knows what is stored
    LogicUnitManager.getBehavior('LoginBehavior').isLogin = false;
    await openScene('FbLaunch');
    await reachLobby();
    return session().isOpenChat;
  };
  setStorage(memoryStore());
  expect(await comeBack()).toBe(false);
  // Who has played abroad has had it on there without a choice of his own.
  LocalManager.removeString(`IsOpenChat,${session().userUin}`);
  expect(await comeBack()).toBe(true);
});

test('a start does not take longer because the host answers slowly', async () => {
  const read = host.readPlayerData;
  host.readPlayerData = async (keys) => {
    await new Promise<void>((done) => void clock.setTimeout(done, 2000));
    return read(keys);
  };
  servers.delayOf = (path) => (path.endsWith('Tarvo_Check_Can_Login') ? 2000 : 10);
  const since = time.now();
  LogicUnitManager.getBehavior('LoginBehavior').isLogin = false;
  await openScene('FbLaunch');
  await reachLobby();
  expect(time.now() - since).toBeLessThan(3000);
  host.readPlayerData = read;
  servers.delayOf = () => 10;
});

test('a player whose consent is missing finds it asked for over the covered lobby', async () => {
  session().BirthTime = 0;
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateEuropeanBG);
  await wait(0.6);
  expect(find('_EuropeanBG').active).toBe(true);
  await tap('AgreementAndDataPanel/_BtnDisagree');
  await tap('AlertUEPanel/_BtnYes');
  await tap('AgreementAndDataPanel/_BtnAgree');
  await tap('ChooseAgePanel/_BtnContinue');
  await until(() => !find('_EuropeanBG').active);
  const today = new Date(time.now());
  expect(session().BirthTime).toBe(new Date(today.getFullYear() - 16, today.getMonth(), 1).getTime());
});

test('who has had his account deleted is asked anew before he logs in, which takes that back, each time', async () => {
  const deleteAccount = async () => {
    const { closed } = person;
    askDeletion();
    await until(() => shown(windowID.WindowID_AlertDMAPanel));
    await wait(0.6);
    await tap('AlertDMAPanel/_BtnNo1');
    await until(() => person.closed > closed);
    await arriveFrom(276, true);
  };
  await deleteAccount();
  const yes = 'AlertEuropeanPanel/_BtnYes';
  for (const button of ['_BtnContinue', yes, 'DataEEAPanel/_BtnAgree', yes, yes]) await tap(button);
  await reachLobby();
  await deleteAccount();
});

test('who refuses the terms before the login may still accept them', async () => {
  await arriveFrom(276);
  const agreed = vi.fn();
  UIManager.getInstance().ShowWindow(windowID.WindowID_AgreementPanel, agreed);
  await wait(0.6);
  await tap('AgreementPanel/_BtnDisagree');
  await tap('AlertDMAPanel/_BtnYes1');
  expect(agreed).not.toHaveBeenCalled();
  await tap('AgreementPanel/_BtnAgree');
  expect([agreed.mock.calls.length, shown(windowID.WindowID_AgreementPanel)]).toEqual([1, false]);
});

test('elsewhere a player tells his age, where that is the law', async () => {
  await arriveFrom(840);
  expect([textAt('_MainLabel'), textAt('_DeputyLabel')]).toEqual(['Asia', 'India']);
  await tap('_BtnMainOptions');
  await tap(rowOf('_MainScrollview', 'North America'));
  expect(textAt('_DeputyLabel')).toBe('United States');
  const canAgree = () => find('_BtnAgree').getComponent(Button)?.interactable;
  expect(canAgree()).toBe(false);
  await tap('_BtnSelectAge');
  await tap(rowOf('_SelectAgeScrollview', '12'));
  await tap('_BtnAgree');
  expect(textAt('AlertUEPanel/_Content')).toContain('unable to offer');
  await tap('AlertUEPanel/_BtnYes');
  await tap('_BtnSelectAge');
  await tap(rowOf('_SelectAgeScrollview', '13'));
  await tap('_BtnAgree');
  await reachLobby();
  // The servers keep what the same player has told them first.
  expect([session().loginRes, session().CustomCountryID]).toEqual([0, 276]);
});

function rowOf(list: string, name: string) {
  const row = find(list)
    .getComponentsInChildren(Label)
    .find((label) => label.text === name && label.node.activeInTree)?.node.parent;
  if (!row) throw new Error(`"${name}" is not to be seen in the list`);
  return row;
}

test.each([
  [13, 0, true],
  [13, 1, false],
  [12, 0, false],
  [14, 11, true],
])('born %i years ago, %i months later in the year', async (years, later, passes) => {
  const windows = UIManager.getInstance();
  session().CountryID = 840;
  windows.ClearWindow(windowID.WindowID_ChooseAgePanel);
  windows.ShowWindow(windowID.WindowID_ChooseAgePanel);
  await wait(0.6);
  const today = new Date(time.now());
  const window = windows.GetWindow(windowID.WindowID_ChooseAgePanel);
  Object.assign(window ?? {}, { year: today.getFullYear() - years, month: today.getMonth() + 1 + later });
  await tap('ChooseAgePanel/_BtnContinue');
  expect(shown(windowID.WindowID_AlertAgePanel)).toBe(!passes);
  windows.HideWindow(windowID.WindowID_AlertAgePanel);
});
