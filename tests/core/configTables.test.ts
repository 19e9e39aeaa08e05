import { zlibSync } from 'fflate';
import { beforeEach, expect, test } from 'vitest';
import { setClock } from '@/base/clock';
import { SteppedClock } from '@/base/SteppedClock';
import { CustomConfigLoader, type GroupConfigRequest } from '@/core/config/CustomConfigLoader';
import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { memoryStore, resources, setStorage, storage } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CRspGroupCustomizedConfig, TRspConfigInfoForGroup } from '@/protocol/platform/customConfig';

const { EntryCfg, GoodsCfg, GrandPrixCfg, ShopCfg } = ConstDefine.ConfigsType;
const bytes = (text: string) => new TextEncoder().encode(text);

/** A table of one tile. */
const tiles = (EntryType: number) => JSON.stringify([{ EntryType }]);

let asked: GroupConfigRequest;
type Reply = InstanceType<typeof CRspGroupCustomizedConfig>;
let server: (done: (result: number, reply?: Reply) => void) => void;
Object.assign(MirvoFacade, {
  getHallManager: () => ({
    queryCustomConfig(request: GroupConfigRequest, done: Parameters<typeof server>[0]) {
      asked = request;
      server(done);
    },
  }),
});

function entry(ID: number, text: string | null, Ret = 0) {
  return new TRspConfigInfoForGroup().fill({ Ret, ID, Md5: [ID % 256, 7], Cfg: bytes(text ?? '') });
}

/** Has the server answer with these entries, the listed ones compressed; gives the results told to the caller. */
function download(RspGroupConfigInfo: ReturnType<typeof entry>[], compressed: number[] = []): number[] {
  const results: number[] = [];
  const isZipped = ({ ID }: ReturnType<typeof entry>) => compressed.includes(ID.tvalue);
  for (const { Cfg } of RspGroupConfigInfo.filter(isZipped)) Cfg.tvalue = zlibSync(Cfg.tvalue);
  const RspGroupConfigFlag = RspGroupConfigInfo.map((each) => Number(isZipped(each)));
  const reply = new CRspGroupCustomizedConfig().fill({ RspGroupConfigInfo, RspGroupConfigFlag });
  server = (done) => done(0, reply);
  CustomConfigLoader.loadCfgFromSvr((result) => results.push(result));
  return results;
}

beforeEach(() => setStorage(memoryStore()));

test('new content is kept and asked for by its digest the next time', () => {
  expect(
    download([entry(EntryCfg.id, tiles(1)), entry(GoodsCfg.id, '[{"itemStyle":"पासा 🎲"}]')], [GoodsCfg.id]),
  ).toEqual([0]);
  expect(Object.keys(asked)).toHaveLength(21); // 20 tables and the group
  expect(asked).toMatchObject({ ReqGroupID: 5, [EntryCfg.id]: {}, [GoodsCfg.id]: {} });
  expect(asked[EntryCfg.id]?.md5).toBeUndefined();

  download([entry(EntryCfg.id, null, 100), entry(GoodsCfg.id, null, 100)]);
  expect(asked[EntryCfg.id]?.md5).toEqual([EntryCfg.id % 256, 7]);
  expect(CustomConfigLoader.getConfigByKey(EntryCfg.id)).toEqual([{ EntryType: 1 }]);
  expect(CustomConfigLoader.getConfigByKey(GoodsCfg.id)).toEqual([{ itemStyle: 'पासा 🎲' }]);
});

test('a damaged stored table is asked for anew', () => {
  storage.setItem('EntryCfg', '[{"EntryIndex":');
  storage.setItem('EntryCfg_md5', '1,2');
  expect(download([entry(EntryCfg.id, tiles(2))])).toEqual([0]);
  expect(asked[EntryCfg.id]?.md5).toBeUndefined();
  expect(CustomConfigLoader.getConfigByKey(EntryCfg.id)).toEqual([{ EntryType: 2 }]);
});

test('a faulty entry is skipped and the others are taken', () => {
  const results = download(
    [
      entry(EntryCfg.id, ''),
      entry(ShopCfg.id, '{"shopItem":'),
      entry(GrandPrixCfg.id, '{}'),
      entry(99999, '[]'),
      entry(1012, '[]', 3),
      entry(EntryCfg.id, '[{}]'),
      entry(GoodsCfg.id, '[{"itemStyle":"Gift 🎁!"}]'),
    ],
    [],
  );
  expect(results).toEqual([0]);
  expect(storage.keys()).toEqual(['GoodsCfg', 'GoodsCfg_md5']);
  // A plain payload cannot carry characters of four bytes.
  expect(CustomConfigLoader.getConfigByKey(GoodsCfg.id)).toEqual([{ itemStyle: 'Gift !' }]);
});

test('a digest never stays beside a text that the store refused', () => {
  download([entry(EntryCfg.id, tiles(1))]);
  const full = memoryStore(storage.keys().map((key) => [key, storage.getItem(key) as string]));
  full.setItem = () => {
    throw new Error('QuotaExceededError');
  };
  setStorage(full);
  expect(download([entry(EntryCfg.id, tiles(2))])).toEqual([0]);
  expect(storage.getItem('EntryCfg_md5')).toBeNull();
  expect(CustomConfigLoader.getConfigByKey(EntryCfg.id)).toEqual([{ EntryType: 2 }]);
});

test('the caller hears once, also when the request fails, throws or is dropped', () => {
  const time = new SteppedClock(0);
  setClock(time);
  const results: number[] = [];
  const load = () => CustomConfigLoader.loadCfgFromSvr((result) => results.push(result));

  server = (done) => done(1001);
  load();
  server = () => {
    throw new Error('not logged in');
  };
  load();
  let late: Parameters<typeof server>[0] = () => {};
  server = (done) => {
    late = done;
  };
  load();
  expect(results).toEqual([1001, -1]);
  time.advance(12000);
  const RspGroupConfigInfo = [entry(EntryCfg.id, tiles(3))];
  late(0, new CRspGroupCustomizedConfig().fill({ RspGroupConfigInfo, RspGroupConfigFlag: [0] }));
  expect(results).toEqual([1001, -1, -1]);
  // Nobody was told of this table: it comes anew when it is asked for again.
  expect(storage.keys()).toEqual([]);
  expect(CustomConfigLoader.getConfigByKey(EntryCfg.id)).not.toEqual([{ EntryType: 3 }]);
  setClock();
});

test('a shipped table that comes late does not take the place of the one from the server', async () => {
  let come = () => {};
  const line = new Promise<void>((resolve) => {
    come = resolve;
  });
  const shipped = nodeAssets();
  resources.open({ ...shipped, loadJson: (file) => line.then(() => shipped.loadJson(file)) });
  const taken: unknown[] = [];
  const take = () => loadTable(ShopCfg, (content) => taken.push(content));
  take();
  const sold = { shopItem: [{ productID: 'new' }] };
  download([entry(ShopCfg.id, JSON.stringify(sold))]);
  take();
  come();
  await expect.poll(() => taken).toHaveLength(2);
  expect(taken).toEqual([sold, sold]);
});
