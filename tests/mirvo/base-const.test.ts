import { expect, test } from 'vitest';
import * as QvConst from '@/mirvo/const';
import { QvResult } from '@/mirvo/const/result';

const { ACCOUNT_TYPE, CLIENT_TYPE, LoginType, msgid, svrtype } = QvConst;

test.each([
  ['message ids', msgid, 1072, 100, 36815],
  ['server types', svrtype, 188, 0, 347],
  ['results of game servers', QvResult.GameSvrErrorCode, 308, 10001, 21406],
  ['results of the tournament server', QvResult.OlympicErrorCode, 76, 0, 16684],
])('the table of %s is complete', (_, table, count, lowest, highest) => {
  const values = Object.values<number>(table);
  expect([values.length, Math.min(...values), Math.max(...values)]).toEqual([count, lowest, highest]);
});

test('no number was given to a gap, and only known message ids have two names', () => {
  const values = Object.values<number>(msgid);
  const shared = values.filter((value, index) => values.indexOf(value) !== index).sort((a, b) => a - b);
  expect(shared).toEqual([
    249, 320, 355, 613, 1001, 1002, 1299, 1714, 8202, 8602, 12719, 14700, 14701, 14702, 15809,
  ]);
  expect(values).not.toContain(15108);
  const results = Object.values<number>(QvResult.GameSvrErrorCode);
  expect([10607, 10612, 11835, 12220].filter((gap) => results.includes(gap))).toEqual([]);
});

test('the ids that the client works with', () => {
  expect([
    msgid.ID_C2S_UNLOCK,
    msgid.ID_C2S_RECOMMAND_ROOM,
    msgid.ID_S2C_NOTIFY_MISSION_PROGRESS,
    msgid.ID_C2S_REPORT_CLIENT_INFO,
    msgid.ID_S2C_BZQ_NOTIFY_GAME_DATA,
    msgid.ID_C2S_GET_RELIEFFUNDS,
    msgid.ID_C2S_QUERY_DATE_BY_ID,
    msgid.ID_C2S_GROUP_CONFIG,
    msgid.ID_C2S_HELLO_TO_VARNOK,
    svrtype.FE_CLIENT,
    svrtype.FE_SERVICEDISPATCHER,
    QvResult.GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER,
    QvResult.GameSvrErrorCode.ERR_GIVEGIFT_SO_NOT_ALLOW_CHARGE_MONEY,
  ]).toEqual([2053, 6100, 7320, 14799, 15815, 15929, 16109, 17025, 20400, 0, 160, 10810, 12917]);
});

test('the kind of login follows from the account', () => {
  const { zuli, pelm, openid, tourist, fakeuin, facebook, ovra } = ACCOUNT_TYPE;
  expect(
    [zuli, pelm, openid, tourist, fakeuin, facebook, ovra, 99].map(QvConst.getLoginTypeFromAccountType),
  ).toEqual([
    LoginType.debug,
    LoginType.pelm,
    LoginType.zuli,
    LoginType.guest,
    LoginType.zuli,
    LoginType.facebook,
    LoginType.ovra,
    LoginType.debug,
  ]);
  expect(QvConst.getRealLoginDesc(LoginType.facebook, CLIENT_TYPE.BRIMO_CLIENT_PC_WEB_ANDROID)).toBe('ovra');
  expect(QvConst.getRealLoginDesc(LoginType.zuli, CLIENT_TYPE.android)).toBe('zuli');
});

test('payment names follow from client and account', () => {
  const types = [
    [CLIENT_TYPE.BRIMO_CLIENT_IOS_ZONE, ACCOUNT_TYPE.openid],
    [CLIENT_TYPE.android, ACCOUNT_TYPE.fakeuin],
    [CLIENT_TYPE.android, ACCOUNT_TYPE.ovra],
  ].map(([client = 0, account = 0]) => QvConst.get_VANTRY_SESSION_TYPE(client, account));
  expect(types).toEqual(['openkey', 'kp_accesstoken', 'wc_actoken']);
  expect(QvConst.get_VANTRY_PF(CLIENT_TYPE.android)).toBe('web');
  expect([0x82, 0x02, 0x01].map(QvConst.decodeZuliVipFlag)).toEqual([1, 2, 0]);
});
