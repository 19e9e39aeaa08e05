import { beforeEach, expect, it, vi } from 'vitest';
import { LoginChannel, LoginType } from '@/mirvo/const/account';
import { ERRCODE } from '@/mirvo/const/misc';
import { QvResult, QvRetException } from '@/mirvo/const/result';
import { QvCore } from '@/mirvo/core/QvCore';
import { platform } from '@/mirvo/platform';
import { QvMath } from '@/mirvo/util/QvMath';
import { ACCOUNT_TYPE } from '@/protocol/heads';
import { GameServers } from '../gameServers';
import { time } from '../harness';

const safeLogin = '/cgi-bin/CommonMobileCGI/Tarvo_Brimo_SafeLogin';

let game: GameServers;
let core: QvCore;

beforeEach(() => {
  game = new GameServers();
  core = new QvCore();
  core.initialize(452, { customBootArgs: { eLoginChannel: LoginChannel.ovra }, cgiMaxWaitTime: 5000 });
  core.reloadQvConfigFiles();
});

function guest(device = 'phone'): { openid: string; token: string } {
  const body = JSON.stringify({ kind: 'guest', device });
  return JSON.parse(game.ask({ url: '/host/login', method: 'POST', body }).text ?? '');
}

/** Logs in; gives the result, or nothing when none has come after a minute. */
function login(...[loginInfo]: [loginInfo?: ReturnType<typeof guest>]): number | undefined {
  let result: number | undefined;
  core.loginGame(
    LoginType.ovra,
    (ret) => {
      result = ret;
    },
    { loginInfo },
  );
  for (let seconds = 0; seconds < 60 && result === undefined; seconds++) time.advance(1000);
  return result;
}

it('logs a player in, and knows him again without showing his keys', () => {
  expect(login(guest())).toBe(0);
  const { uin, accounttype, openid, accesstoken } = core.playerInfo;
  expect(uin).toBe(game.servers.accounts.find(ACCOUNT_TYPE.ovra, openid)?.uin);
  expect(accounttype).toBe(ACCOUNT_TYPE.ovra);
  expect(core.isHallFerrinOpened()).toBe(true);
  const kept = platform.storage
    .keys()
    .map((key) => platform.storage.getItem(key))
    .join('\n');
  expect(kept).toContain(openid);
  expect(kept).not.toContain(accesstoken);

  const next = new QvCore();
  next.initialize(452);
  expect([next.playerInfo.openid, next.playerInfo.accesstoken]).toEqual([openid, accesstoken]);
  expect(game.errors).toEqual([]);
});

const refused = QvResult.QvRetSafeLoginOffset + 4;

it.each([
  ['the host gives no player', undefined, QvRetException.AuthParamError],
  ['the token is not his', { token: 'forged' }, refused],
  ['the token is too long for the key', { token: 'x'.repeat(300) }, QvRetException.AuthParamError],
  ['the service is down', { reply: { status: 502 } }, QvRetException.ReqCgiReturnError],
  ['it does not answer', { reply: 'never' as const }, QvRetException.WaitCgiRspTimeout],
  ['it answers nonsense', { reply: { status: 200, text: '<p>' } }, QvRetException.RspCgiParseJsonError],
  [
    'its keys are no texts',
    { reply: { status: 200, text: '{"result":0,"skey":5}' } },
    QvRetException.RecvMsgParseFail,
  ],
  [
    'its keys are enciphered for somebody else',
    { reply: { status: 200, text: '{"result":0,"myuin":10001,"skey":"AAAA","enckey":"AAAA"}' } },
    ERRCODE.LOGIN_SAFELOGIN_SKEY_DEC_ERR,
  ],
])('tells why a login fails: %s', (_case, fault, result) => {
  if (fault && 'reply' in fault) game.intercept = (path) => (path === safeLogin ? fault.reply : undefined);
  const token = fault && 'token' in fault ? { token: fault.token } : {};
  expect(login(fault && { ...guest(), ...token })).toBe(result);
  expect(core.isHallFerrinOpened()).toBe(false);
  game.intercept = () => undefined;
  expect(login(guest())).toBe(0);
});

it('drops a login that was given up before it touches the player, and leaves no link of it', () => {
  const slow = 3000;
  const loginWith = (delay: number, device: string) => {
    const done = vi.fn();
    game.delayOf = (path) => (path === safeLogin ? delay : 10);
    core.loginGame(LoginType.ovra, done, { loginInfo: guest(device) });
    return done;
  };
  const openLinks = () => game.sockets.filter((link) => link.isOpen() && !/Varnok/.test(link.address)).length;

  const first = loginWith(slow, 'phone');
  time.advance(100);
  const second = loginWith(10, 'tablet');
  time.advance(1000);
  expect(second).toHaveBeenCalledExactlyOnceWith(0, { uin: core.playerInfo.uin });
  const { uin, authSTByteArray } = core.playerInfo;
  time.advance(slow);
  expect([core.playerInfo.uin, core.playerInfo.authSTByteArray]).toEqual([uin, authSTByteArray]);
  expect([first.mock.calls.length, openLinks()]).toEqual([0, 1]);

  const third = loginWith(slow, 'phone');
  core.logoutGame();
  time.advance(2 * slow);
  expect([third.mock.calls.length, core.playerInfo.uin, openLinks()]).toEqual([0, uin, 0]);

  // A logout and the next login may follow each other at once.
  core.logoutGame();
  const fourth = loginWith(10, 'phone');
  time.advance(1000);
  expect([fourth.mock.calls.length, openLinks()]).toEqual([1, 1]);
});

it('reads the keys of a login as the service writes them', () => {
  vi.spyOn(QvMath, 'getRandomString').mockReturnValueOnce('0123456789abcdef');
  const keys = {
    skey: 'b0tNGrlj99WtSAlNNLwYBw==',
    webskey: 'o7OERKjcqoVZrr1qb3fMCA==',
    enckey: 'OcmiOlahrjjLlYCQxTPkIbAFZTZe7k/BP+DU5k0nBX4=',
  };
  const text = JSON.stringify({ result: 0, myuin: 123456, ...keys });
  game.intercept = (path) => (path === safeLogin ? { status: 200, text } : undefined);
  core.loginGame(LoginType.ovra, () => {}, { loginInfo: guest() });
  time.advance(15);
  const { uin, authSTByteArray = [], webskey, encKeyByteArray = [] } = core.playerInfo;
  expect([uin, [...authSTByteArray], webskey]).toEqual([123456, [0x11, 0x22, 0x33, 0x44], 'd2Vi']);
  expect([...encKeyByteArray]).toEqual(Array.from({ length: 16 }, (_, index) => index));
});
