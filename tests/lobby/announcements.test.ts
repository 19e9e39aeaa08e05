import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { Label } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { GameServers } from '../gameServers';
import { find, touch, until, wait } from '../harness';
import { game } from '../match/play';
import { coinsOf, startOnline } from '../online/play';
import { openLobby, tap } from './visit';

const windows = UIManager.getInstance();
const model = DataModelManager.getModel('AnnouncementModel');
const isOpen = () => windows.GetWindow(windowID.WindowID_AnnouncementPanel) !== null;
const text = (path: string) => find(`AnnouncementPanel/${path}`).getComponentInChildren(Label)?.text;
const tabs = () =>
  find('AnnouncementPanel/_TabRow').children.map((tab) => tab.getComponentInChildren(Label)?.text);

const { CLIENT_TYPE, ConfigsType } = ConstDefine;
const { AnnouncementCfg } = ConfigsType;
const [COMMON, AVATAR, LAUNCH] = [1, 2, 3];
const DAILY = { pop_up_type: 2, pop_up_num: 2 };
const EVERY_LOGIN = { pop_up_type: 1 };
const coins = [{ reward_item_id: 40000001, reward_item_count: 500 }];
let net: GameServers;

beforeAll(async () => {
  net = await startOnline();
}, 60_000);

beforeEach(openLobby);

/** Logs in anew while the servers have these announcements; nobody has taken a reward yet. */
async function logIn(...rows: object[]): Promise<void> {
  const announcement_info = Object.fromEntries(rows.entries());
  vi.spyOn(CustomConfigLoader, 'getConfigByKey').mockImplementation(
    (id) => (id === AnnouncementCfg.id ? { announcement_info } : undefined) as never,
  );
  net.servers.accounts.change([Number(game.userUin)], (account) => {
    Object.assign(account, { once: {}, experience: 10 });
  });
  model.setLoginBeforeAnnouncement({});
  MessageCenter.sendMessage(MessageIDS.MsgID_TablesArrived);
  vi.restoreAllMocks();
  await wait(1);
  await enterLobby();
}

async function enterLobby(): Promise<void> {
  model.checkLoginAfterAnnouncement();
  await wait(1);
}

/** The hall tells which portrait the player has. */
function tellPortrait(portrait: string): void {
  DataModelManager.getModel('PersonalInfoModel').Profile = portrait;
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePersonalData, ['', portrait]);
}

const row = (id: number, type: number | undefined, rule: object, more: object = {}) => ({
  announcement_id: id,
  announcement_type: type,
  announcement_title: `No. ${id}`,
  announcement_pop_up_info: rule,
  ...more,
});

test('a reward is taken with its announcement, which leaves the others', async () => {
  const rewarded = row(1, LAUNCH, EVERY_LOGIN, {
    announcement_reward_info: coins,
    announcement_tab_priority: 1,
  });
  await logIn(
    row(2, COMMON, EVERY_LOGIN, { announcement_tab_priority: 5 }),
    rewarded,
    row(9, COMMON, EVERY_LOGIN),
  );
  expect([tabs(), text('_Title')]).toEqual([['No. 1', 'No. 2'], 'No. 1']);
  const had = coinsOf(net);
  await touch('AnnouncementPanel/_Confirm');
  await touch('AnnouncementPanel/_Confirm').catch(() => {}); // an impatient second touch
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  await tap('ReceiveAwardPanel/_BtnGreat');
  expect([coinsOf(net) - had, text('_Title'), find('AnnouncementPanel/_Close').active]).toEqual([
    500,
    'No. 2',
    false,
  ]);
  await tap('AnnouncementPanel/_Confirm');
  expect(isOpen()).toBe(false);
  // The link was lost, and the player is back in the lobby.
  await enterLobby();
  expect([text('_Title'), find('AnnouncementPanel/_Tabs').active]).toEqual(['No. 2', false]);
});

test('who closes the announcement has its reward all the same', async () => {
  const rewarded = row(1, LAUNCH, EVERY_LOGIN, { announcement_reward_info: coins });
  await logIn(rewarded, row(2, COMMON, EVERY_LOGIN));
  const had = coinsOf(net);
  await tap('AnnouncementPanel/_Close');
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  await tap('ReceiveAwardPanel/_BtnGreat');
  expect([coinsOf(net) - had, isOpen()]).toEqual([500, false]);
});

test('a reward that cannot be paid holds nobody up', async () => {
  await logIn(row(1, COMMON, EVERY_LOGIN, { announcement_reward_info: coins }));
  net.servers.accounts.change([Number(game.userUin)], (account) => {
    account.once['announcement 1'] = true;
  });
  expect(find('AnnouncementPanel/_Close').active).toBe(false);
  await tap('AnnouncementPanel/_Confirm');
  await tap('AnnouncementPanel/_Close');
  expect(isOpen()).toBe(false);
});

test('what may be seen twice a day is shown twice, however often it is looked at', async () => {
  LocalManager.setAnnouncementEveryDayPop('[{"popList": "damaged"}]');
  const seen: boolean[] = [];
  for (let login = 0; login < 3; login++) {
    await openLobby();
    await logIn(row(1, COMMON, DAILY), row(2, COMMON, { ...DAILY, pop_up_num: 0 }));
    seen.push(isOpen());
    if (isOpen()) await tap('AnnouncementPanel/_Confirm');
  }
  expect(seen).toEqual([true, true, false]);
});

test('only who has none of the new portraits is invited to choose one', async () => {
  const shown: (string | undefined)[] = [];
  for (const [client, portrait] of [
    [CLIENT_TYPE.APP_ANDROID, 'img_avatar_guest'],
    [CLIENT_TYPE.MINI_PC, 'img_avatar_guest'],
    [CLIENT_TYPE.MINI_PC, '12_3'],
  ] as const) {
    await openLobby();
    MirvoFacade.getCore().playerInfo.clienttype = client;
    await logIn(row(1, AVATAR, EVERY_LOGIN), row(2, undefined, EVERY_LOGIN));
    tellPortrait(portrait);
    await wait(1);
    shown.push(isOpen() ? text('_Title') : undefined);
  }
  expect(shown).toEqual([undefined, 'No. 1', undefined]);
});

test('a portrait that the hall has told before the lobby stands holds nothing up', async () => {
  MirvoFacade.getCore().playerInfo.clienttype = CLIENT_TYPE.MINI_PC;
  const entering = logIn(row(1, AVATAR, EVERY_LOGIN), row(2, COMMON, EVERY_LOGIN));
  tellPortrait('img_avatar_guest');
  await entering;
  expect(tabs()).toEqual(['No. 1', 'No. 2']);
});

test('while the game is closed, its notice stands in place of the login', async () => {
  const quit = vi.spyOn(host, 'quit').mockImplementation(() => {});
  model.setLoginBeforeAnnouncement({ announcementtitle: 'Closed', announcementcontent: '' });
  expect(model.checkLoginBeforeAnnouncement()).toBe(false);
  model.setLoginBeforeAnnouncement({ announcementcontent: 'Back at noon', announcementbuttontext: 'Leave' });
  expect(model.checkLoginBeforeAnnouncement()).toBe(true);
  await until(isOpen);
  await wait(0.5);
  expect([text('_Text'), text('_ConfirmText'), find('AnnouncementPanel/_Close').active]).toEqual([
    'Back at noon',
    'Leave',
    false,
  ]);
  await tap('AnnouncementPanel/_Confirm');
  expect([quit.mock.calls.length, isOpen()]).toEqual([1, true]);
});
