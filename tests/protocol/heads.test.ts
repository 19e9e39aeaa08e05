import { expect, it } from 'vitest';
import { CSHead, ReqBookRouter, RspBookRouter } from '@/protocol/heads';
import { QvByteArrayToHexStr, QvHexStrToByteArray } from '@/records/codec';

it('keeps the flags of a frame apart', () => {
  const head = new CSHead();
  head.setSigType(1);
  head.setCryptoAlgorithm(5);
  expect([head.BodyFlag.tvalue, head.getCryptoAlgorithm(), head.getSigType()]).toEqual([0x11, 1, 1]);
  head.setSigType(0);
  expect(head.BodyFlag.tvalue).toBe(1);
  expect([2, 4, 8].map(CSHead.getDialogIDByAccountType)).toEqual([-3, -4, -4]);
});

it('writes the server of a route only where there is one', () => {
  const request = new ReqBookRouter().fill({ Uin: 123456, Time: 1710493503, RouteType: 1, SvrID: 3001 });
  expect(QvByteArrayToHexStr(request.serializeToByteArray())).toBe('0001e24065f40f3f0001000400000bb9');
  expect(request.fill({ RouteType: 0 }).getCurrentSize()).toBe(12);

  const reply = new RspBookRouter();
  reply.derializeFromByteArray(
    QvHexStrToByteArray('00000000' + '0001' + '0004' + '0000' + '0bb9' + '0001' + '41'),
  );
  expect([reply.SvrID.tvalue, [...reply.ExtendInfo.tvalue]]).toEqual([3001, [65]]);
  reply.derializeFromByteArray(QvHexStrToByteArray('00000000' + '0000' + '0000' + '0002' + '4142'));
  expect([reply.SvrID.tvalue, [...reply.ExtendInfo.tvalue]]).toEqual([0, [65, 66]]);
  expect(reply.getCurrentSize()).toBe(12);
});
