import { expect, it } from 'vitest';
import { rsaUtil } from '@/mirvo/util/QvCrypo';
import { CReqTarvoFetchPersonalInfoMsgPara } from '@/protocol/lobby/personalInfo';
import { CReqGroupCustomizedConfig, CRspGroupCustomizedConfig } from '@/protocol/platform/customConfig';
import { base64strToBinary, oi_symmetry_decrypt2, QvByteArrayToHexStr } from '@/records/codec';
import type { Servers } from '../../server/Servers';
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
function login(servers: Servers, openid: string, token: string) {
  const rsa = new rsaUtil();
  rsa.setPublicKey(servers.loginKey.publicKey);
  const key = '0123456789abcdef';
  const [a1, a2, a3] = [openid, token, key].map((text) => rsa.encrypt(text));
  const reply = ask(servers, 'POST', safeLogin, { a1, a2, a3, plattype: 8, clienttype: 64 });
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

  expect(login(servers, guest.openid, 'forged').reply).toEqual({ result: 5 });
  expect(ask(servers, 'POST', safeLogin, { a1: 'x', plattype: 8, clienttype: 64 })).toEqual({ result: 4 });
  expect(ask(servers, 'POST', safeLogin, 'no object')).toEqual({ result: 4 });

  const first = login(servers, guest.openid, guest.token);
  expect(first.reply).toMatchObject({ result: 0, isnewuser: 1 });
  const second = login(servers, guest.openid, guest.token);
  expect(second.reply).toMatchObject({ myuin: first.reply.myuin, isnewuser: 0 });
  expect(second.ticket).not.toEqual(first.ticket);
  expect(QvByteArrayToHexStr(second.key as Uint8Array)).toBe(
    servers.accounts.get(second.reply.myuin)?.bodyKey,
  );
  expect(errors).toEqual([]);
});

it('tells a client where everything is', () => {
  const { servers } = testServers();
  const config = ask(servers, 'GET', '/unity/cgi/TarvoUrlCfg.json?_t=1');
  expect(config.hk_url.HallServer).toBe('localhost:8080');
  expect(config.hk_url.safeLogin).toBe(`http://localhost:8080${safeLogin}`);
  expect(ask(servers, 'GET', '/nothing')).toBeUndefined();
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
