import { readFileSync } from 'node:fs';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { StateConfigModel } from '@/core/config/StateConfigModel';
import { deployment } from '@/core/const/deployment';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { application, environment, type GameNode, Label, resources, sound, storage } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CRspDelPlayerInfoMsgPara } from '@/protocol/lobby/globalInfo';
import { selectTable } from '@/text';
import { find, startGame, touch, wait } from '../harness';
import { answer, openLobby, tap } from './visit';

const windows = UIManager.getInstance();
const {
  WindowID_Setting: SETTINGS,
  WindowID_AboutPanel: ABOUT,
  WindowID_HelpPanel: HELP,
  WindowID_Alert: ALERT,
} = windowID;

const open = () => [SETTINGS, ABOUT, HELP, ALERT].filter((id) => windows.GetWindow(id));
const texts = (node: GameNode) => node.getComponentsInChildren(Label).map(({ text }) => text);

async function openSettings(): Promise<void> {
  await openLobby();
  await tap('_BtnSet');
}

// All of the game is compiled here.
beforeAll(async () => {
  environment.system = 'android'; // which has a back key
  await startGame();
}, 60_000);
beforeEach(async () => {
  for (const key of storage.keys()) storage.removeItem(key);
  selectTable('English');
  await openSettings();
});
afterEach(() => vi.restoreAllMocks());

test('music, sounds and chat are switched off and on, and stay so', async () => {
  const played = vi.spyOn(sound, 'playEffect');
  await tap('_Music');
  expect(sound.musicVolume).toBe(0);
  expect(played).toHaveBeenCalledTimes(1);
  await tap('_Sound');
  const chat = vi.fn();
  MessageCenter.addListen(chat, chat, 'MsgID_UpdateChatTips');
  expect(await answer('_Chat')).toBe('You have blocked all chats.');
  expect(chat).toHaveBeenCalledWith([true, 0]);
  MessageCenter.delListen(chat);
  await openSettings();
  const isOn = (row: string) => find(`${row}/Switch_2`).active;
  expect([isOn('_Music'), isOn('_Sound'), isOn('_Chat'), sound.musicVolume]).toEqual([
    false,
    false,
    false,
    0,
  ]);
  expect(played).toHaveBeenCalledTimes(1);
  await tap('_Sound');
  await tap('_Music');
  expect([sound.musicVolume, played.mock.calls.length]).toEqual([1, 3]);
});

/** Touches a language of the open list. */
async function choose(name: string): Promise<void> {
  const item = find('_ItemGrid').children.find((child) => texts(child).includes(name));
  await touch(item as GameNode);
  await wait(0.6);
}

test('another language reaches every text, also those of hidden windows, and is kept', async () => {
  await tap('_Help');
  await tap('_BtnClose');
  await tap('_Language');
  const names = ['English', 'हिंदी', 'Bhs Indo', 'Français', ' لعربية', 'Español', 'Português'];
  expect(texts(find('_ItemGrid'))).toEqual(names);
  const changed = vi.fn();
  MessageCenter.addListen(changed, changed, 'ChangeLanguage');
  await choose('Français');
  MessageCenter.delListen(changed);
  expect([changed.mock.calls, storage.getItem('Language')]).toEqual([[[5]], '5']);
  expect(texts(find('SetPanel/Ribbon'))).toEqual(['Réglages']);
  expect(texts(find('_LevelProgress'))).toEqual(['Niv.1']);
  await tap('_Help');
  expect(texts(find('_PowerUpItem'))).toContain('Double distance');
});

test('a language that cannot be had leaves everything as it was', async () => {
  const { load } = resources;
  vi.spyOn(resources, 'load').mockImplementation((path, kind, done) => {
    if (path === 'text/Arabic') done(new Error('offline'), null);
    else load.call(resources, path, kind, done as never);
  });
  await tap('_Language');
  await choose(' لعربية');
  expect(texts(find('TipsManage/ShowBgText'))).toEqual(['Please check your network connection.']);
  expect([storage.getItem('Language'), texts(find('SetPanel/Ribbon'))]).toEqual([null, ['Setting']]);
});

test('the back key folds the languages first', async () => {
  await tap('_Language');
  const press = async () => {
    application.emit('keydown', 'GoBack');
    await wait(0.6);
    return [find('_LanguageType').activeInTree, ...open()];
  };
  expect([await press(), await press()]).toEqual([[false, SETTINGS], [false]]);
});

test('help, credits and the form for feedback lead back to the settings', async () => {
  await tap('_SendFeedback');
  expect(open()).toEqual([]);
  await tap('FeedDackPanel/btn_Close');
  expect(open()).toEqual([SETTINGS]);
  await tap('_Help');
  expect([open(), find('_PowerUpItem').activeInTree]).toEqual([[HELP], true]);
  await tap('_BtnClose');
  expect(open()).toEqual([SETTINGS]);
  await tap('_About');
  expect(open()).toEqual([ABOUT]);
  const told = texts(find('AboutPanel')).join('\n');
  expect(told).toContain('V2.2.8');
  const owners = readFileSync('CREDITS.md', 'utf8').match(
    /^(Copyright|Permission).*$|Copyright[^|]*(?= \|)/gm,
  );
  expect(owners?.length).toBeGreaterThan(4);
  for (const owner of owners ?? []) expect(told).toContain(owner);
  await tap('AboutPanel/btn_Close');
  expect(open()).toEqual([SETTINGS]);
});

test('what a plain page has not says why, and the settings stay', async () => {
  for (const button of ['_FbButton', '_LikeUS', '_RateUS']) {
    expect([button, await answer(button)]).toEqual([button, expect.stringMatching(/^This needs an account/)]);
  }
  expect(open()).toEqual([SETTINGS]);
});

test('the terms come with the game, until its site has an address', async () => {
  const openPage = vi.spyOn(host, 'openPage').mockReturnValue();
  await tap('_Terms');
  await tap('_Privacy');
  expect(openPage.mock.calls.flat()).toEqual(['termsofservice1_m.html', 'privacypolicy1_m.html']);
  openPage.mockRestore();
});

test("the game's community refuses to be held by a page of the Instant Games host, and opens outside of it", async () => {
  const build = vi.spyOn(host, 'isInstantGame').mockReturnValue(true);
  const outside = vi.spyOn(host, 'openPageOutside').mockReturnValue();
  deployment.communityUrl = 'https://social.example/tarvo';
  await tap('_LikeUS');
  expect(outside.mock.calls).toEqual([[deployment.communityUrl]]);
  deployment.communityUrl = '';
  for (const mock of [build, outside]) mock.mockRestore();
});

test('European players decide on their data', async () => {
  await new Promise<void>((done) => StateConfigModel.loadStateSetting(done));
  const session = DataModelManager.getModel('GameInfoModel');
  session.CountryID = 276; // Germany
  session.loginRes = 0;
  const build = vi.spyOn(host, 'isInstantGame');
  const hall = MirvoFacade.getHallManager();
  const request = vi
    .spyOn(hall, 'ReqDelPlayerInfoMsgPara')
    .mockImplementation((done) => void done(0, new CRspDelPlayerInfoMsgPara()));
  const quit = vi.spyOn(host, 'quit').mockReturnValue();
  vi.spyOn(MirvoFacade.getCore(), 'isNetworkStateValid').mockReturnValue(true);
  windows.ClearWindow(SETTINGS);
  build.mockReturnValue(true);
  windows.ShowWindow(SETTINGS);
  await wait(0.6);
  build.mockRestore();
  session.CountryID = 0;
  expect([find('_FbButton').active, find('_RateUSCard').active]).toEqual([false, false]);
  const { WindowID_AlertDataPanel: DATA, WindowID_AlertDMAPanel: NOTICE } = windowID;
  const question = () => [DATA, NOTICE].filter((id) => windows.GetWindow(id));
  const title = () => (question()[0] === DATA ? 'data' : texts(find('AlertDMAPanel/_TitleLabel'))[0]);
  const asked = [];
  await tap('_BtnData');
  for (const button of [
    'AlertDataPanel/_BtnNo',
    '_BtnYes2',
    'AlertDataPanel/_BtnNo',
    '_BtnNo2',
    '_BtnYes1',
    '_BtnNo2',
  ]) {
    asked.push(title());
    await tap(button);
  }
  const account = 'Delete Account';
  expect([...asked, title()]).toEqual(['data', 'Notice', 'data', 'Notice', account, 'Notice', account]);
  expect(quit).not.toHaveBeenCalled();
  await tap('_BtnNo1');
  expect([request.mock.calls.length, quit.mock.calls.length, open()]).toEqual([1, 1, []]);
});
