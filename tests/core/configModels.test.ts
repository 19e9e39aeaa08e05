import { readdirSync } from 'node:fs';
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { EntryCfgModel } from '@/core/config/EntryCfgModel';
import { LocalConfigLoader } from '@/core/config/LocalConfigLoader';
import { LocalPushCfgModel } from '@/core/config/LocalPushCfgModel';
import { EntryType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { BubbleCfgModel } from '@/lobby/main/BubbleCfgModel';
import '@/core/session/SessionModel';
import { host, type Notice } from '@/core/util/host';
import { environment, GameNode, Label, memoryStore, resources, setClock, setStorage, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { ActivityConfigModel } from '@/rewards/activities/ActivityConfigModel';
import { selectTable } from '@/text';

beforeAll(async () => {
  resources.open(nodeAssets());
  await load((done) => selectTable('English', done));
});
beforeEach(() => setStorage(memoryStore()));
afterEach(() => {
  setClock();
  environment.system = 'other';
});

const load = (start: (done: () => void) => void) => new Promise<void>(start);

test('every shipped table can be loaded, and a missing one is an error', async () => {
  for (const file of readdirSync('assets/config')) {
    const table = await LocalConfigLoader.loadConfig(`config/${file.replace('.json', '')}`);
    expect(table).toBeTypeOf('object');
  }
  const missing = LocalConfigLoader.loadConfig('config/PlayerLevelCfg');
  const ticks = setInterval(() => world.frame(0.5));
  await expect(missing).rejects.toThrow();
  clearInterval(ticks);
});

test('the common table answers by key', async () => {
  await load(CommonCfgModel.loadCommonSetting);
  expect(CommonCfgModel.getCommonDataByKey('LevelExp')).toMatchObject({
    kickChessExp: 2,
    minimap: { winForTeamUp: 5 },
  });
  expect(CommonCfgModel.getCommonDataByKey('missing')).toBeNull();
  expect(CommonCfgModel.getKickRewardTagText('3452')).not.toBe('');
  expect(CommonCfgModel.getKickRewardTagText(1452)).toBe('');
});

test.each([
  ['2019-11-15T06:59:59', false],
  ['2019-11-15T07:00:00', true],
  ['2019-12-02T23:59:00', true],
  ['2019-12-02T23:59:01', false],
])('the shipped activity at %s: %s', async (now, open) => {
  await load(CommonCfgModel.loadCommonSetting);
  setClock({ now: () => new Date(now).getTime(), elapsed: () => 0 });
  expect(CommonCfgModel.isShowActivity(CommonCfgModel.getActivityData())).toBe(open);
});

test.each([
  ['2020-07-31T20:00:00', true],
  ['2020-07-31T20:00:01', false],
])('a banner at %s: %s', async (now, open) => {
  setClock({ now: () => new Date(now).getTime(), elapsed: () => 0 });
  await ActivityConfigModel.loadActivityConfig();
  expect(ActivityConfigModel.isShowActivity()).toBe(open);
});

test('the lobby gets the tiles in their order', async () => {
  await load(EntryCfgModel.loadEntrySetting);
  const tiles = EntryCfgModel.getEntryCfgData().map((row) => EntryCfgModel.getEntryItemUrl(row.EntryType));
  expect(tiles).toEqual(['InentPower', 'InentClasslc', 'InentMiniMap', 'InentFriends', 'InentOffline']);
  expect(EntryCfgModel.getEntryItemUrl(EntryType.power, true)).toBe('prefabs/EntranceGame/InentPower');
});

test('a bubble shows in its versions until the player has pressed its button', async () => {
  await load(BubbleCfgModel.loadBubbleSetting);
  const node = new GameNode('bubble');
  const label = node.addComponent(Label);
  const caption = new GameNode('caption').addComponent(Label);
  const shown = (name: string) => {
    BubbleCfgModel.initBubble([node, caption, name]);
    return node.active;
  };
  expect([shown('online'), shown('unknown'), shown('InviteHint')]).toEqual([false, false, true]);
  expect([label.text, caption.text]).toEqual(Array(2).fill('Invite friends to earn coins'));
  await load((done) => selectTable('French', done));
  shown('InviteHint');
  expect(label.text).toBe('Invite des amis, gagne des pièces');
  selectTable('English');
  BubbleCfgModel.onStartBtnClick('InviteHint', node);
  expect(node.active).toBe(false);
  expect(shown('InviteHint')).toBe(false); // Closed although its id is 0.
});

test('the shipped messages are set for the evening of their days', async () => {
  setClock({ now: () => new Date('2024-01-30T09:15:30').getTime(), elapsed: () => 0 });
  DataModelManager.getModel('SessionModel').userNickName = '$& Ada';
  const notices = await new Promise<Notice[]>((resolve) => {
    host.setNotices = resolve;
    LocalPushCfgModel.loadLocalPushCfg();
  });
  expect(notices.map(({ fireTime }) => new Date(fireTime).toString().slice(4, 21))).toEqual([
    'Jan 31 2024 20:00',
    'Feb 01 2024 20:00',
    'Feb 03 2024 20:00',
    'Feb 12 2024 20:00',
    'Feb 29 2024 20:00',
  ]);
  expect(notices[0]).toMatchObject({
    title: 'Tarvo World',
    content: "Hi $& Ada, it's time to collect your Daily Bonus.",
  });
});
