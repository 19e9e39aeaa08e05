import { beforeAll, expect, test, vi } from 'vitest';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { clock, type GameNode, Label } from '@/engine';
import { StoreCfgModel } from '@/lobby/shop/StoreCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { find, textAt, touch } from '../harness';
import { time } from '../time';
import * as phone from './phone';

// An open game when a day begins, and when somebody sets the clock of its phone.

const [MINUTE, DAY] = [60_000, 86_400_000];
/** The game's, in ms: the days are counted from the first one that begins here. */
const midnight = (day: number) => Date.UTC(2027, 0, 14 + day, 18, 30);
const noon = (day: number) => midnight(day) + DAY / 2;

const windows = UIManager.getInstance();
const { WindowID_MainSelectPanel: LOBBY, WindowID_SignInPanel: CALENDAR } = windowID;
const NEWS = windowID.WindowID_AnnouncementPanel;
/** They stand in front, and the back key closes neither. */
const rewards = [windowID.WindowID_ReceiveAward, windowID.WindowID_SignInAwardIncreasePanel];
const account = () => phone.servers.servers.accounts.get(MirvoFacade.getCore().playerInfo.uin);
const coins = () => account()?.coins ?? 0;
const onTop = () =>
  rewards.find((id) => windows.GetWindow(id)) ??
  (windows.showWindowsIds.findLast((id) => id !== LOBBY) as WindowId | undefined);

async function sleepUntil(ms: number, awake = 90): Promise<void> {
  phone.host.pause();
  await phone.wait(5, 0.5);
  phone.clock.rest();
  time.advance(ms - time.now());
  phone.clock.goOn();
  phone.host.resume();
  await phone.wait(awake, 0.5);
}

const buttons = ['_BtnNoThanks', '_BtnCollect', '_CollectBtn', '_BtnGreat', '_Confirm', '_CloseBtn'];

/** What the calendar shows for the day that is due. */
function promised(calendar: GameNode): string | undefined {
  const due = [1, 2, 3, 4, 5, 6, 7].map((day) => calendar.child(`Day${day}`));
  const today = due.find((cell) => cell.findDeep('_TodayLight')?.active);
  return today?.findDeep('_Amount')?.getComponent(Label)?.text;
}

/** Touches what has opened, up to a window; gives what news and calendar have paid, and what that one had promised. */
async function takeAll(last?: WindowId): Promise<string[]> {
  const paid: string[] = [];
  for (let id = onTop(); id !== undefined && id !== last; id = onTop()) {
    const node = windows.GetWindow(id)?.node;
    const button = buttons.map((name) => node?.findDeep(name)).find((one) => one?.activeInTree);
    const before = coins();
    const text = node && id === CALENDAR ? promised(node) : 'news';
    if (button) await touch(button);
    else windows.HideWindow(id);
    await phone.wait(6, 0.1);
    if (id === CALENDAR || id === NEWS) paid.push(`${text}: ${coins() - before}`);
  }
  return paid;
}

beforeAll(async () => {
  await phone.start();
  await takeAll();
  phone.useUpTheDay();
}, 60_000);

test('what was left open overnight is given once, as the new day has it', async () => {
  await sleepUntil(noon(2));
  expect(onTop()).toBe(NEWS);
  await sleepUntil(noon(3));
  expect(await takeAll(CALENDAR)).toEqual(['news: 500']);
  await sleepUntil(noon(4));
  expect(await takeAll()).toEqual(['x500: 500']);
});

test('a calendar that is open at midnight brings what it shows, and then what today brings', async () => {
  await sleepUntil(midnight(6) - 5 * MINUTE);
  await takeAll(CALENDAR);
  await phone.wait(600, 0.5);
  expect(await takeAll()).toEqual(['x1,000: 1000', 'x1,500: 1500']);
});

test('who comes first in the first minutes of a day gets what that day brings', async () => {
  await sleepUntil(midnight(8) + 5 * MINUTE);
  expect(await takeAll()).toEqual(['x500: 500']);
  await sleepUntil(noon(9));
  expect(await takeAll()).toEqual(['x1,000: 1000']);
});

test('a calendar that shows a day which is over pays nothing else: it shows what is due, and pays that', async () => {
  await sleepUntil(noon(10));
  await takeAll(CALENDAR);
  await sleepUntil(noon(11), 0);
  expect(await takeAll()).toEqual(['x1,500: 0', 'x500: 500']);
});

test('a calendar that had to wait over midnight goes on with the run of days', async () => {
  await touch('_BtnShop');
  await sleepUntil(midnight(13) - 2 * MINUTE);
  await phone.wait(240, 0.5);
  expect(windows.GetWindow(CALENDAR)).toBeNull();
  expect(await takeAll()).toEqual(['x1,000: 1000', 'x1,500: 1500']);
});

test('a day whose signature was lost with the line comes again with the hall, also after midnight', async () => {
  await sleepUntil(midnight(15) - 2 * MINUTE);
  await takeAll(CALENDAR);
  await phone.wait(60, 0.5);
  phone.servers.disconnect();
  phone.servers.isOnline = false;
  expect(await takeAll()).toEqual(['x2,000: 0']);
  await phone.wait(100, 0.5);
  phone.servers.isOnline = true;
  await phone.wait(200, 0.5);
  expect(await takeAll()).toEqual(['x2,000: 2000', 'x3,000: 3000']);
});

test('what is given for videos is free, also when the first answer of the day was lost', async () => {
  await phone.look();
  phone.useUpTheDay();
  await phone.wait(5, 0.1);
  const lost = vi.spyOn(MirvoFacade.getHallManager(), 'reqGetAdItemInfoMsgPara');
  lost.mockImplementationOnce((done) => done?.(1004));
  await sleepUntil(noon(16));
  await takeAll();
  await touch('_BtnShop');
  await phone.wait(5, 0.1);
  const texts = find('ShopPanel/ShopGoodsItem').getComponentsInChildren(Label);
  expect(texts.map(({ text }) => text)).toContain('Free');
});

/** All games ask what is new; with a text the game is closed. */
async function tell(closed = ''): Promise<void> {
  const { hall, settings } = phone.servers.servers;
  settings.entrance.notice.text = closed;
  hall.tellNews();
  await phone.wait(60, 0.5);
}

const write = (news: string) =>
  phone.change([
    'AnnouncementCfg',
    (table: { announcement_info: Record<string, object> }) => {
      Object.assign(table.announcement_info[2] ?? {}, { announcement_content: news });
    },
  ] as phone.Release);

test('news written while the game is open are read on the next day, also those that replace them', async () => {
  const read: (string | undefined)[] = [];
  for (const [time, text] of [
    [noon(17), 'Closed on Saturday.'],
    [noon(18), 'Open again.'],
    // Here it is still the same day.
    [midnight(19) + 5 * MINUTE, 'More to win.'],
  ] as const) {
    write(text);
    await tell();
    MessageCenter.sendMessage(MessageIDS.MsgID_AskAnew); // something was bought
    await tell('We are back at noon.');
    await tell();
    await sleepUntil(time);
    await takeAll(NEWS);
    read.push(textAt('AnnouncementPanel/_Text'));
    await takeAll();
  }
  expect(read).toEqual(['Closed on Saturday.', 'Open again.', 'More to win.']);
});

test('news of a day that begins while the game is closed are read when it is open again', async () => {
  await sleepUntil(midnight(20) - 10 * MINUTE);
  await takeAll();
  write('New boards.');
  await tell('We are back soon.');
  await phone.wait(900, 0.5);
  expect(textAt('AnnouncementPanel/_Text')).toBe('We are back soon.');
  await tell();
  expect(textAt('AnnouncementPanel/_Text')).toBe('New boards.');
  await takeAll();
});

test("today's calendar, which follows on yesterday's, comes again to who is led into a match before he has signed", async () => {
  await sleepUntil(noon(21));
  await takeAll(CALENDAR);
  await touch('SignInPanel/_CloseBtn');
  await phone.wait(1, 0.1);
  await sleepUntil(noon(22), 5);
  await touch('SignInAwardIncreasePanel/_CloseBtn');
  await phone.wait(5, 0.1);
  expect(onTop()).toBe(CALENDAR);
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
  await phone.wait(3, 0.1);
  SceneManager.returnSelectScene();
  await phone.wait(10, 0.1);
  expect(await takeAll()).toEqual(['x3,000: 3000']);
});

/** He lays his phone aside for a day, before the hall has answered what his game has just asked. */
async function layAside(): Promise<void> {
  phone.servers.lineDelay = 500;
  phone.host.pause();
  phone.clock.rest();
  time.advance(DAY);
  phone.clock.goOn();
  phone.host.resume();
  await phone.wait(90, 0.5);
  phone.servers.lineDelay = 10;
}

test("today's calendar comes to who has laid his phone aside as yesterday's reward flew to his coins", async () => {
  await sleepUntil(noon(23));
  await takeAll(CALENDAR);
  await touch('SignInPanel/_CloseBtn');
  await phone.wait(1, 0.1);
  await touch('SignInAwardIncreasePanel/_CloseBtn');
  await layAside();
  expect(await takeAll()).toContain('x5,000: 5000');
});

test("today's calendar comes to who has laid his phone aside as he came back from yesterday's match", async () => {
  await sleepUntil(noon(25));
  await takeAll();
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
  await phone.wait(10, 0.1);
  phone.servers.lineDelay = 500;
  SceneManager.returnSelectScene();
  await phone.wait(1, 0.1);
  await layAside();
  expect(await takeAll()).toContain('x1,000: 1000');
});

test('a clock that was wrong locks nothing, and begins no day twice', async () => {
  const item = StoreCfgModel.getShopData('coins_07');
  const wrong = vi.spyOn(clock, 'now').mockImplementation(() => time.now() + DAY);
  item?.updateADInfo();
  wrong.mockRestore();
  expect(item?.secondsToVideo).toBeLessThanOrEqual(300);

  const begun = vi.fn();
  MessageCenter.addListen(begun, (login) => login === 'new day' && begun(), MessageIDS.MsgID_LoginEnd);
  vi.spyOn(clock, 'now').mockImplementation(() => time.now() + DAY);
  await phone.wait(600, 0.5);
  MessageCenter.delListen(begun);
  expect(begun).toHaveBeenCalledOnce();
});
