import { zlibSync } from 'fflate';
import { beforeEach, expect, test } from 'vitest';
import {
  CustomConfigLoader,
  type GroupConfigEntry,
  type GroupConfigReply,
  type GroupConfigRequest,
} from '@/core/config/CustomConfigLoader';
import { ConstDefine } from '@/core/const/ConstDefine';
import { memoryStore, setStorage, storage, world } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

const { EntryCfg, GrandPrixCfg, ShopCfg } = ConstDefine.ConfigsType;
const bytes = (text: string) => new TextEncoder().encode(text);

let asked: GroupConfigRequest;
let server: (done: (result: number, reply: GroupConfigReply) => void) => void;
Object.assign(MirvoFacade, {
  getHallManager: () => ({
    queryCustomConfig(request: GroupConfigRequest, done: Parameters<typeof server>[0]) {
      asked = request;
      server(done);
    },
  }),
});

function entry(id: number, text: string | null, more: Partial<GroupConfigEntry> = {}): GroupConfigEntry {
  const Cfg = bytes(text ?? '');
  return { Ret: 0, ID: id, Md5: [id % 256, 7], Md5Len: 2, Cfg, CfgLen: Cfg.length, ...more };
}

/** Has the server answer with these entries, the listed ones compressed; gives the results told to the caller. */
function download(entries: GroupConfigEntry[], compressed: number[] = []): number[] {
  const results: number[] = [];
  server = (done) =>
    done(0, {
      RspGroupConfigNum: entries.length,
      RspGroupConfigInfo: entries.map((each) =>
        compressed.includes(each.ID) ? { ...each, Cfg: zlibSync(each.Cfg) } : each,
      ),
      RspGroupConfigFlag: entries.map(({ ID }) => (compressed.includes(ID) ? 1 : 0)),
    });
  CustomConfigLoader.loadCfgFromSvr((result) => results.push(result));
  return results;
}

beforeEach(() => setStorage(memoryStore()));

test('new content is kept and asked for by its digest the next time', () => {
  expect(
    download([entry(EntryCfg.id, '[1]'), entry(GrandPrixCfg.id, '["पासा 🎲"]')], [GrandPrixCfg.id]),
  ).toEqual([0]);
  expect(Object.keys(asked)).toHaveLength(22); // 21 tables and the group
  expect(asked).toMatchObject({ ReqGroupID: 5, [EntryCfg.id]: {}, [GrandPrixCfg.id]: {} });
  expect(asked[EntryCfg.id]?.md5).toBeUndefined();

  download([entry(EntryCfg.id, null, { Ret: 100 }), entry(GrandPrixCfg.id, null, { Ret: 100 })]);
  expect(asked[EntryCfg.id]?.md5).toEqual([EntryCfg.id % 256, 7]);
  expect(CustomConfigLoader.getConfigByKey(EntryCfg.id)).toEqual([1]);
  expect(CustomConfigLoader.getConfigByKey(GrandPrixCfg.id)).toEqual(['पासा 🎲']);
});

test('a damaged stored table is asked for anew', () => {
  storage.setItem('EntryCfg', '[{"EntryIndex":');
  storage.setItem('EntryCfg_md5', '1,2');
  expect(download([entry(EntryCfg.id, '[2]')])).toEqual([0]);
  expect(asked[EntryCfg.id]?.md5).toBeUndefined();
  expect(CustomConfigLoader.getConfigByKey(EntryCfg.id)).toEqual([2]);
});

test('a faulty entry is skipped and the others are taken', () => {
  const results = download(
    [
      entry(EntryCfg.id, ''),
      entry(ShopCfg.id, '{"shopItem":', {}),
      entry(99999, '[]'),
      { ...entry(1012, '[]'), Ret: 3 },
      entry(GrandPrixCfg.id, '["Gift 🎁!"]'),
    ],
    [],
  );
  expect(results).toEqual([0]);
  expect(storage.keys()).toEqual(['GrandPrixCfg', 'GrandPrixCfg_md5']);
  // A plain payload cannot carry characters of four bytes.
  expect(CustomConfigLoader.getConfigByKey(GrandPrixCfg.id)).toEqual(['Gift !']);
});

test('a digest never stays beside a text that the store refused', () => {
  download([entry(EntryCfg.id, '[1]')]);
  const full = memoryStore(storage.keys().map((key) => [key, storage.getItem(key) as string]));
  full.setItem = () => {
    throw new Error('QuotaExceededError');
  };
  setStorage(full);
  expect(download([entry(EntryCfg.id, '[2]')])).toEqual([0]);
  expect(storage.getItem('EntryCfg_md5')).toBeNull();
  expect(CustomConfigLoader.getConfigByKey(EntryCfg.id)).toEqual([2]);
});

test('the caller hears once, also when the request fails, throws or is dropped', () => {
  const results: number[] = [];
  const load = () => CustomConfigLoader.loadCfgFromSvr((result) => results.push(result));

  server = (done) => done(1001, {} as GroupConfigReply);
  load();
  server = () => {
    throw new Error('not logged in');
  };
  load();
  let late = (_result: number, _reply: GroupConfigReply) => {};
  server = (done) => {
    late = done;
  };
  load();
  expect(results).toEqual([1001, -1]);
  world.frame(12);
  late(1001, {} as GroupConfigReply);
  expect(results).toEqual([1001, -1, -1]);
});
