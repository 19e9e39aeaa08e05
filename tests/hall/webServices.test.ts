import { beforeEach, expect, test, vi } from 'vitest';
import { deployment } from '@/core/const/deployment';
import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { CgiUrlManager } from '@/hall/CgiUrlManager';
import '@/hall/HallManager';
import { readReply } from '@/hall/readReply';
import { urlConfig } from '@/mirvo/head/urlConfig';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { platform } from '@/mirvo/platform';
import '@/models';
import { wait } from '../harness';

// The services themselves are played by the servers; here it is about what goes to which address.

const core = MirvoFacade.getCore();
const hall = MirvoFacade.getHallManager();
const game = DataModelManager.getModel('SessionModel');
const reply = vi.fn();
let answer: [result: number, reply?: object] = [0, {}];

const site = (name: string) => ({
  HallServer: `${name}.example:8080`,
  MainServer: `${name}.example`,
  safeLogin: `https://${name}.example/login`,
  pubkeyUrl: `https://${name}.example/key`,
  QueryServerTime: `https://${name}.example/time?api-http-trans=SyncServerData`,
  LuckSevenResConfigUrl: `https://${name}.example/dice/`,
  reportGameStageUrl: `https://${name}.example/stage`,
});
const config = { hk_url: site('hk'), sg_test_url: site('test'), sg_publish_url: site('public') };

const got: string[] = [];
vi.spyOn(core, 'sendCGICommonGetRequest').mockImplementation((url, done) => {
  got.push(url);
  done?.(...answer);
  return 0;
});
vi.spyOn(core, 'sendCGICommonPostRequest').mockImplementation((url, body, done) => {
  got.push(url, String(body));
  done?.(...answer);
  return 0;
});

beforeEach(() => {
  got.length = 0;
  reply.mockClear();
  answer = [0, {}];
  urlConfig.cgiconfigdata = { ...config, cur_use: 'hk_url' };
  Object.assign(core.playerInfo, { uin: 7, accounttype: 1, clienttype: 64, webskey: 'a&b#c', openid: 'o' });
});

test.each([
  ['hk_url', 'hk.example:8080'],
  ['sg_test_url', 'test.example:8080'],
  ['', 'public.example:8080'],
])('the configuration "%s" leads to %s', (cur_use, server) => {
  urlConfig.cgiconfigdata = { ...config, cur_use };
  expect(CgiUrlManager.getCgiUrl().HallServer).toBe(server);
  expect(deployment.build_is_used_inner_config).toBe(cur_use === 'sg_test_url');
});

test('a configuration that would hand tokens to anybody, or has no login, is none', () => {
  const { safeLogin: _, ...noLogin } = site('hk');
  for (const hk_url of [
    undefined,
    noLogin,
    { ...site('hk'), safeLogin: 'http://hk.example/login' },
    { ...site('hk'), HallServer: 'hk.example/path?x=' },
  ]) {
    urlConfig.cgiconfigdata = { cur_use: 'hk_url', hk_url };
    expect(CgiUrlManager.getLoginUrls()).toBeUndefined();
    expect(CgiUrlManager.getCgiUrl().HallServer).toBeUndefined();
  }
  const local = { ...site('hk'), safeLogin: 'http://127.0.0.1:8080/login' };
  urlConfig.cgiconfigdata = { cur_use: 'hk_url', hk_url: local };
  expect(CgiUrlManager.getLoginUrls()?.safeLogin).toBe(local.safeLogin);
  const near = { ...site('hk'), safeLogin: 'http://192.0.2.7:8080/login' };
  urlConfig.cgiconfigdata = { cur_use: 'hk_url', hk_url: near };
  expect(CgiUrlManager.getLoginUrls()).toBeUndefined();
  vi.spyOn(platform, 'location').mockReturnValue(new URL('http://192.0.2.7:8080/') as unknown as Location);
  expect(CgiUrlManager.getLoginUrls()?.safeLogin).toBe(near.safeLogin);
});

test('addresses carry the player, and nothing in a value changes them', () => {
  Object.assign(game, { CountryID: 356, cityId: 0 });
  vi.spyOn(game, 'abTestType', 'get').mockReturnValue('2');
  vi.spyOn(host, 'packageVersion').mockReturnValue('2.2.8');
  hall.reportGameStage(6); // in a plain page
  vi.spyOn(host, 'isInstantGame').mockReturnValue(true);
  hall.reportGameStage(6);
  const stage = 'stage=6&countryid=356&cityid=0&accounttype=1&clienttype=64&abtesttype=2&clientversion=2.2.8';
  expect(got).toEqual([`https://hk.example/stage?${stage}`]);

  hall.reqLuckSevenActivity({ is_free_laid: 1 }, reply);
  const player = 'uin=7&gameid=452&accounttype=1&clienttype=64&webskey=a%26b%23c';
  expect(got.slice(1)).toEqual([`https://hk.example/dice/Roll?${player}`, '{"is_free_laid":1}']);
});

test('a service without an address answers that it is not there', async () => {
  hall.reqNewDiBaoShowRequest({}, reply);
  expect(reply).not.toHaveBeenCalled();
  await wait(0.1);
  expect([got, reply.mock.calls]).toEqual([[], [[1009, undefined]]]);
});

test("the clock follows the server's, and no nonsense", () => {
  game.ServerTime = 5000;
  const times = [{ server_time: 9000 }, {}, { server_time: 'soon' }, { server_time: -1 }].map((told) => {
    answer = [0, told];
    hall.queryServerTime();
    return game.ServerTime;
  });
  expect(times).toEqual([9000, 9000, 9000, 9000]);
});

test('mails go on being fetched after failures', () => {
  const asked: number[] = [];
  const finished = vi.fn();
  let isDown = true;
  vi.spyOn(core, 'fetchUserMails').mockImplementation((...[tag, , , done]) => {
    asked.push(tag);
    done?.(isDown ? 1004 : 0, {});
    return 0;
  });
  hall.storageMailsData(45201, finished);
  expect([asked.length, finished.mock.calls.length]).toEqual([6, 0]);
  isDown = false;
  hall.storageMailsData(45202, finished);
  expect([asked.at(-1), finished.mock.calls.length]).toEqual([45202, 1]);
});

test.each([
  [{ code: 0, rows: [{ id: 1, more: true }, { id: 2 }] }, true],
  [{ code: 0, rows: [] }, true],
  [{ code: 0, rows: [{ id: 1 }, { id: '2' }] }, false],
  [{ code: 0, rows: { id: 1 } }, false],
  [{ code: 0 }, false],
  [null, false],
])('the answer %j is used: %s', (reply, isUsed) => {
  expect(readReply(reply, { code: 0, rows: [{ id: 0 }] })).toBe(isUsed ? reply : undefined);
});
