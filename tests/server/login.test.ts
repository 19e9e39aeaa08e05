import { expect, it } from 'vitest';
import { seededRandom } from '@/base/random';
import { rsaUtil } from '@/mirvo/util/QvCrypo';
import * as svr from '@/protocol/gamesvr';
import { CReqTarvoFetchPersonalInfoMsgPara } from '@/protocol/lobby/personalInfo';
import { CReqGroupCustomizedConfig, CRspGroupCustomizedConfig } from '@/protocol/platform/customConfig';
import { base64strToBinary, oi_symmetry_decrypt2, QvByteArrayToHexStr } from '@/records/codec';
import { paths } from '../../server/http/urlConfig';
import type { Servers } from '../../server/Servers';
import { defaultSettings } from '../../server/settings';
import { TablePlayer } from './TablePlayer';
import { TestPlayer, testServers } from './TestPlayer';

const safeLogin = '/cgi-bin/CommonMobileCGI/Tarvo_Brimo_SafeLogin';

function ask(servers: Servers, method: string, url: string, body: unknown = '') {
  const text = typeof body === 'string' ? body : JSON.stringify(body);
  const answer = servers.request({
    method,
    url,
    headers: { host: 'localhost:8080' },
    body: new TextEncoder().encode(text),
    address: '127.0.0.1',
  });
  return answer?.status === 200 ? JSON.parse(answer.body) : answer?.status;
}

/** Logs in as the game does. */
function login(servers: Servers, openid: string, token: string, plattype = 8) {
  const rsa = new rsaUtil();
  rsa.setPublicKey(servers.loginKey.publicKey);
  const key = '0123456789abcdef';
  const [a1, a2, a3] = [openid, token, key].map((text) => rsa.encrypt(text));
  const reply = ask(servers, 'POST', safeLogin, { a1, a2, a3, plattype, clienttype: 64 });
  const open = (secret = '') => {
    const opened = oi_symmetry_decrypt2(new TextEncoder().encode(key), base64strToBinary(secret));
    return opened ? new Uint8Array(opened) : undefined;
  };
  return { reply, ticket: open(reply.skey), key: open(reply.enckey) };
}

it('makes a player of whom a host has sent, and of nobody else', () => {
  const { servers, errors } = testServers();
  const guest = ask(servers, 'POST', '/host/login', { kind: 'guest', device: 'phone' });
  expect(ask(servers, 'POST', '/host/login', { kind: 'guest', device: 'phone' })).toEqual(guest);

  expect(login(servers, guest.openid, 'forged').reply).toEqual({ result: 4 });
  expect(ask(servers, 'POST', safeLogin, 'no object')).toEqual({ result: 4 });

  const first = login(servers, guest.openid, guest.token);
  expect(first.reply).toMatchObject({ result: 0, isnewuser: 1 });
  const second = login(servers, guest.openid, guest.token);
  // He may not have got the first answer: he is new until he has been in the hall.
  expect(second.reply).toMatchObject({ myuin: first.reply.myuin, isnewuser: 1 });
  expect(second.ticket).not.toEqual(first.ticket);
  expect(QvByteArrayToHexStr(second.key as Uint8Array)).toBe(
    servers.accounts.get(second.reply.myuin)?.bodyKey,
  );
  expect(errors).toEqual([]);
});

it('tells nobody whether a cipher block was damaged', () => {
  const { servers } = testServers();
  const { openid, token } = ask(servers, 'POST', '/host/login', { kind: 'guest', device: 'phone' });
  const rsa = new rsaUtil();
  rsa.setPublicKey(servers.loginKey.publicKey);
  const damaged = btoa('\0\x02'.padEnd(256, 'x'));
  const good = { a1: rsa.encrypt(openid), a2: rsa.encrypt(token), a3: rsa.encrypt('0123456789abcdef') };
  const tryWith = (blocks: object) =>
    ask(servers, 'POST', safeLogin, { ...good, ...blocks, plattype: 8, clienttype: 64 }).result;
  const others = ['forged', 'x'.repeat(100)].map((text) => rsa.encrypt(text));
  for (const [block, result] of [
    ['a1', 4],
    ['a2', 4],
    ['a3', 0],
  ] as const) {
    expect([...others, damaged, 'x', ''].map((text) => tryWith({ [block]: text }))).toEqual(
      Array(5).fill(result),
    );
  }
});

/** A game that starts for the first time: its files, and the way into the hall. Gives the new player. */
function start(servers: Servers, device: string): { uin: number; openid: string } {
  const files = Array.from({ length: 450 }, (_, i) => ask(servers, 'GET', `/assets/${i}.webp`));
  expect(new Set(files)).toEqual(new Set([undefined]));
  for (const path of ['/unity/cgi/TarvoUrlCfg.json', paths.EuConfigUrl, paths.pubkeyUrl]) {
    expect(ask(servers, 'GET', path)).not.toBe(429);
  }
  const { openid, token } = ask(servers, 'POST', '/host/login', { kind: 'guest', device });
  const { reply } = login(servers, openid, token);
  expect(reply.result).toBe(0);
  return { uin: reply.myuin, openid };
}

it('lets a whole school class in at once, of whom the last ones have their coins after a first match', () => {
  const { servers, clock, errors } = testServers();
  const coinsOf = ({ uin }: { uin: number }) => servers.accounts.get(uin)?.coins;
  const pupils = Array.from({ length: 50 }, (_, i) => {
    clock.advance(60);
    return start(servers, `phone ${i}`);
  });
  expect(pupils.map(coinsOf)).toEqual([...Array(20).fill(10_000), ...Array(30).fill(500)]);

  const play = (pair: typeof pupils) => {
    const random = seededRandom(3);
    const players = pair.map(({ openid }) => new TablePlayer(servers, openid, random).enter(1452).sitDown());
    clock.advance(5000);
    return players as [TablePlayer, TablePlayer];
  };
  const pair = pupils.slice(-2);
  const [quitter] = play(pair);
  quitter.send(svr.MSGID_C2S_BZQ_PLAY, new svr.CRequestPlayBZQPara());
  quitter.send(svr.MSGID_C2S_BZQ_STANDUP, new svr.CRequestStandUpBZQPara());
  clock.advance(5000);
  expect(pair.map(coinsOf)).toEqual([0, 950]);

  const others = pupils.slice(-4, -2);
  const players = play(others);
  while (!players.every(({ result }) => result)) {
    clock.advance(100);
    for (const player of players) player.step();
  }
  expect(others.map(coinsOf).sort()).toEqual([10_450, 9500]);
  expect(errors).toEqual([]);
});

it('stops who makes players without end, and nobody else', () => {
  const { servers, clock } = testServers();
  const make = (i: number) => ask(servers, 'POST', '/host/login', { kind: 'guest', device: `phone ${i}` });
  const made = Array.from({ length: 1000 }, (_, i) => make(i)).filter(({ openid }) => openid);
  expect(made).toHaveLength(defaultSettings.newPlayer.accounts.burst);
  const elsewhere = { method: 'GET', url: paths.pubkeyUrl, headers: {}, body: new Uint8Array() };
  expect(servers.request({ ...elsewhere, address: '203.0.113.7' })?.status).toBe(200);
  clock.advance(1000);
  expect(make(0)).toEqual(made[0]);
});

it('stands for the hosts only when it is told to', () => {
  const { servers } = testServers();
  const { openid, token } = ask(servers, 'POST', '/host/login', { kind: 'guest', device: 'phone' });
  const closed = testServers({ standForHosts: false }, servers.store).servers;
  for (const path of ['login', 'bind', 'prices']) {
    expect(ask(closed, 'POST', `/host/${path}`, { openid, token, kind: 'guest', device: 'phone' })).toBe(
      undefined,
    );
  }
  expect(login(closed, openid, token).reply).toEqual({ result: 4 });
});

it('tells a client where everything is', () => {
  const { servers } = testServers();
  const config = ask(servers, 'GET', '/unity/cgi/TarvoUrlCfg.json?_t=1');
  expect(config.hk_url.HallServer).toBe('localhost:8080');
  expect(config.hk_url.safeLogin).toBe(`http://localhost:8080${safeLogin}`);
  expect(ask(servers, 'GET', '/nothing')).toBeUndefined();
  // The page of a player behind TLS takes no other addresses.
  const request = { method: 'GET', url: '/unity/cgi/TarvoUrlCfg.json', body: new Uint8Array() };
  const headers = { host: 'tarvo.example' };
  const behindTls = servers.request({ ...request, headers, address: '203.0.113.7', isEncrypted: true });
  expect(behindTls?.body).toContain(`"safeLogin":"https://tarvo.example${safeLogin}"`);
});

it.each([
  ['DE', 1, 276],
  ['IN', 0, 356],
  ['XX', 1, 0],
  [undefined, 1, 0],
])('knows who comes from %s by his proxy, and keeps countries out', (country, canlogin, countryid) => {
  const { entrance } = defaultSettings;
  const { servers } = testServers({ entrance: { ...entrance, closedTo: ['IN'] } });
  const request = { method: 'GET', url: paths.EuConfigUrl, headers: {}, body: new Uint8Array() };
  const answer = servers.request({ ...request, address: '203.0.113.7', country });
  expect(JSON.parse(answer?.body ?? '')).toMatchObject({ canlogin, countryid });
});

it('gives a newcomer his coins and the configuration', () => {
  const { servers, errors } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const profile = ann.ask(
    CReqTarvoFetchPersonalInfoMsgPara.MsgID,
    new CReqTarvoFetchPersonalInfoMsgPara().fill({ GameUin: ann.uin, InfoBitFlag: 31 }),
    CReqTarvoFetchPersonalInfoMsgPara.answer,
  );
  expect([profile.Result.tvalue, profile.Bean.tvalue]).toEqual([0, 10_000]);

  const wanted = { ReqGroupID: 5, ReqGroupConfigInfo: [{ ID: 1001 }, { ID: 1011 }, { ID: 77 }] };
  const request = new CReqGroupCustomizedConfig().fill(wanted);
  const fetch = () =>
    ann.ask(17025, request, CRspGroupCustomizedConfig).RspGroupConfigInfo.tvalue.map((info) => ({
      ret: info.Ret.tvalue,
      md5: QvByteArrayToHexStr(Uint8Array.from(info.Md5.tvalue)),
    }));
  const tables = fetch();
  expect(tables.map(({ ret }) => ret)).toEqual([0, 0, 1]);
  request.fill({ ReqGroupConfigInfo: [{ ID: 1001, Md5: tables[0]?.md5 }] });
  expect(fetch()).toMatchObject([{ ret: 100 }]);
  expect(errors).toEqual([]);
});
