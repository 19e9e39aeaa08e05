import { afterEach, beforeAll, describe, expect, test, vi } from 'vitest';
import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { Button, type GameNode, Label, world } from '@/engine';
import { NoticeGotoController } from '@/lobby/notice/NoticeGotoController';
import { NoticeManager } from '@/lobby/notice/NoticeManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { find, until, wait } from '../harness';
import { startOnline } from '../online/play';
import { openLobby, tap } from './visit';

const session = () => DataModelManager.getModel('GameInfoModel');
const windows = UIManager.getInstance();
const { Game_Scene_Name: MATCH } = SceneManager;
const { PT_NORMAL: PERSON, PT_ROBOT: ROBOT } = PLAYER_TYPE;

const pages: string[] = [];
host.openPage = (address) => pages.push(address);
host.openPageOutside = (address) => pages.push(`outside ${address}`);

beforeAll(async () => {
  await startOnline();
}, 60_000);
afterEach(() => vi.restoreAllMocks());

const settle = async () => {
  await wait(1);
  await until(() => !world.changing && !SceneManager.isChanging());
  await wait(1);
};

async function fromLobby(): Promise<void> {
  await openLobby();
}
async function fromMatch(): Promise<void> {
  await openLobby();
  NoticeGotoController.gotoScene(1, 3);
  await settle();
  expect([world.sceneName, session().playerNum]).toEqual([MATCH, 3]);
}

describe.each([
  ['the lobby', fromLobby],
  ['a match', fromMatch],
])('from %s', (_place, start) => {
  test.each<[link: string, gameType: number, seats: number[]]>([
    ['scenetype=2&detailtype=1;4', 1, [PERSON, PERSON, PERSON, PERSON]],
    ['scenetype=7&detailtype=1&players=2', 1, [PERSON, PERSON]],
    ['scenetype=2&detailtype=2;4', 2, [PERSON, ROBOT, ROBOT, ROBOT]],
    ['scenetype=2&detailtype=21;6', 21, Array(6).fill(PERSON)],
  ])('"%s" starts a match on this device', async (link, gameType, seats) => {
    await start();
    expect(NoticeGotoController.goto(link)).toBe(true);
    await settle();
    expect([world.sceneName, session().gameType, session().playerTypes.slice(0, seats.length)]).toEqual([
      MATCH,
      gameType,
      seats,
    ]);
    expect(find('Canvas').getComponentsInChildren(Label).length).toBeGreaterThan(0);
  });

  test.each([
    ['scenetype=2&detailtype=3;2', 3, 2],
    ['scenetype=1&detailtype=3452', 3, 2],
  ])('"%s" enters an online match for the stake that suits', async (link, gameType, players) => {
    await start();
    DataModelManager.getModel('PersonalInfoModel').Bean = 2000;
    expect(NoticeGotoController.goto(link)).toBe(true);
    await until(() => world.sceneName === MATCH && session().gameType === gameType);
    expect([session().playerNum, session().roomData?.minbean]).toEqual([players, 500]);
  });

  test.each<[link: string, window: number, scene?: string]>([
    ['scenetype=3&detailtype=131', windowID.WindowID_OnlineSelectPanel, 'SelectGame'],
    ['scenetype=8&detailtype=176', windowID.WindowID_OfflineSelectPanel, 'SelectGame'],
    ['scenetype=3&detailtype=2', windowID.WindowID_Setting],
    ['scenetype=3&detailtype=145', windowID.WindowID_TaskPanel],
  ])('"%s" opens a window', async (link, window, scene) => {
    await start();
    const before = world.sceneName;
    expect(NoticeGotoController.goto(link)).toBe(true);
    await settle();
    expect(windows.GetWindow(window as typeof windowID.WindowID_Setting)).not.toBeNull();
    expect(world.sceneName).toBe(scene ?? before);
    if (link.endsWith('131')) expect(session().gameType).toBe(5);
  });
});

test.each([
  ['Send coins to', windowID.WindowID_FriendsPanel],
  ['Win', windowID.WindowID_OnlineSelectPanel],
])('"Go" leads from a mission like "%s ..." to where it is done', async (name, window) => {
  await openLobby();
  MirvoFacade.getHallManager().reqFetchMissionMsgPara(false, false);
  await until(() => windows.GetWindow(windowID.WindowID_TaskPanel));
  await wait(1);
  const texts = (row: GameNode) => row.getComponentsInChildren(Label).map(({ text }) => text);
  const row = find('TaskPanel/_Content').children.find((row) =>
    texts(row).some((text) => text.startsWith(name)),
  );
  await tap(row?.findDeep('_Go') as GameNode);
  await until(() => windows.GetWindow(window));
  expect(windows.GetWindow(windowID.WindowID_TaskPanel)).toBeNull();
});

test('a window that has to be given something does not open empty', async () => {
  await openLobby();
  NoticeGotoController.goto(`scenetype=3&detailtype=${windowID.WindowID_ReceiveAward}`);
  await wait(1);
  expect(windows.getCurWindow(windowID.WindowID_ReceiveAward)).toBe(false);
});

test('pages of the web open, and nothing else does', () => {
  const follow = (link: string) => {
    pages.length = 0;
    return [NoticeGotoController.goto(link), ...pages];
  };
  const page = 'https://a.example/b?c=d';
  expect(follow(`scenetype=4&detailtype=${page}`)).toEqual([true, page]);
  expect(follow(`scenetype=10&detailtype=${page}`)).toEqual([true, `outside ${page}`]);
  for (const type of [4, 5]) {
    expect(follow(`scenetype=${type}&detailtype=javascript:alert(1)`)).toEqual([true]);
  }
});

test.each([
  '',
  'scenetype=2',
  'detailtype=2',
  'scenetype=14&detailtype=1',
  'scenetype=x&detailtype=1',
  'scenetype=2&detailtype=1',
  'scenetype=7&detailtype=1',
  'scenetype=11&detailtype=1',
  'scenetype=13&detailtype=1&a=2',
])('"%s" leads nowhere', (link) => {
  expect(NoticeGotoController.goto(link)).toBe(false);
});

test('notices that come when a match has begun wait for its end', async () => {
  await fromMatch();
  const notice = { noticeContentType: 1, noticeTitle: 'News', noticeContent: 'More coins' };
  NoticeManager.dealNoticeData({ nuboRetCode: 1, noticesNum: 1, noticesList: [notice] });
  await settle();
  expect(windows.getCurWindow(windowID.WindowID_NoticePanel)).toBe(false);
  DataModelManager.getModel('PlayerInfoModel').ExitGame();
  await settle();
  await tap('Offline2Panel/_BtnReturn');
  await until(() => windows.GetWindow(windowID.WindowID_NoticePanel));
  await wait(4);
  await tap('NoticePanel/btnClose');
});

test('notices come one after the other, and wait while the player follows a link into the game', async () => {
  await openLobby();
  const notice = (noticeTitle: string, noticeUrl = '') => ({ noticeContentType: 1, noticeTitle, noticeUrl });
  const shown = () =>
    windows.GetWindow(windowID.WindowID_NoticePanel) &&
    find('NoticePanel/Lab_Title').getComponent(Label)?.text;
  const link = 'game://scenetype=2&detailtype=1&players=4';
  const noticesList = [notice('one'), notice('two', link), notice('three')];
  NoticeManager.dealNoticeData({ nuboRetCode: 1, noticesNum: 4, noticesList });
  const canClose = () => find('NoticePanel/btnClose').getComponent(Button)?.interactable;
  await wait(0.1);
  expect([shown(), canClose()]).toEqual(['one', false]);
  await wait(0.5);
  await tap('NoticePanel/btnClose');
  expect(shown()).toBe('two');
  await tap('NoticePanel/_BtnGoTo');
  await settle();
  expect([world.sceneName, session().playerNum]).toEqual([MATCH, 4]);
  DataModelManager.getModel('PlayerInfoModel').ExitGame();
  await settle();
  expect(shown()).toBeNull();
  await tap('Offline2Panel/_BtnReturn');
  expect(shown()).toBe('three');
  // The host has promised one more than it gave.
  await tap('NoticePanel/btnClose');
  expect([shown(), NoticeManager.curNoticeList]).toEqual([null, []]);
  expect(MirvoFacade.getCore().isNetworkStateValid()).toBe(true);
});
