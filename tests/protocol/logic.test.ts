import { expect, test } from 'vitest';
import * as so from '@/protocol/logic';
import { QvBuffer, type QvStruct } from '@/records';

const hex = (record: QvStruct) => Buffer.from(record.serializeToByteArray()).toString('hex');

function cast(items: InstanceType<typeof so.TRoundItem>[] = []) {
  const undo = new so.TSOTLVUNIT().fill({ Type: so.TLV_TYPE.EM_UP_TLV_RECALL_RECAST });
  const request = new so.SoReqMsgTV().fill({ Type: so.TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_CAST });
  request.Value.REQUEST_CAST.fill({ RoundItem: items, TLVInfo: [undo] });
  return request;
}

function item(kind: number, point: number) {
  const made = new so.TRoundItem().fill({ ID: kind, Num: 1 });
  made.RoundItemData.ControlCastData.fill({ Point: point });
  return made;
}

const planes = new so.TPlaneInfo().fill({
  PlaneStatus: [0, 1, 1, 2],
  PlanePosIndex: [0, 5, 7, 56],
  PlaneBuf: [1, 0, 0, 0],
});

/** Seat 1 moves its token 2 to 28 and captures token 1 of seat 0, which pays for it. */
function capture() {
  const told = new so.CNotifyGameData();
  told.Value.fill({ Type: so.TARVO_MSG_NOTIFY_TYPE.CMD_NOTIFY_MOVE_RESULT });
  const events = [so.GAME_EVENT_TYPE.EVENT_TYPE_KICK, so.GAME_EVENT_TYPE.EVENT_TYPE_KICK_BEAN].map((Type) =>
    new so.TTarvoGameEvent().fill({ Type }),
  );
  events[0]!.Event.KickEvent.fill({ KickPlayer: [new so.TKickPlayer().fill({ PlaneID: [1] })] });
  const paid = new so.TKickBean().fill({ KickPlayer: 1, AfterBean: 1900 });
  events[1]!.Event.KickBeanEvent.fill({ KickBean: [paid] });
  const tokens = [
    { PlaneStatus: [1, 0, 0, 0], PlanePosIndex: [9, 0, 0, 0] },
    { PlaneStatus: [1, 0, 1, 0], PlanePosIndex: [5, 0, 28, 0] },
  ].map((seat) => new so.TPlaneInfo().fill({ ...seat, PlaneBuf: [0, 0, 0, 0] }));
  told.Value.Value.NOTIFY_MOVE_RESULT.fill({
    SeatID: 1,
    PlaneID: 2,
    Step: 4,
    CurPosIndex: 28,
    NextTurn: 1,
    PlaneInfo: tokens,
    Event: events,
  });
  return told;
}

test.each([
  [
    'a move that captures',
    capture(),
    `000000 00 00000011 00000000 00 01 02 04 1C 01 00 02
     04 01000000 09000000 0000000000000000 04 01000100 05001C00 0000000000000000
     02 0A 01 00 01 01 11 01 01 00 0000 0000076C 00`,
  ],
  ['a roll', cast(), '0000000b0000000000000001000200040000 0000'],
  [
    'a roll with a chosen face',
    cast([item(3, 5)]),
    '0000000b00000000000001 0000000300000001 05 01 0002000400000000',
  ],
  ['the tokens of a seat', planes, '04 00010102 00050738 0001000000000000'],
  ['a skin', new so.TSkinInfo().fill({ Info: [0, 0, 0, 7, 0, 0, 0, 3] }), '00 0008 0000000700000003'],
])('%s has the bytes that the servers expect', (_, record, bytes) => {
  expect(hex(record)).toBe(bytes.replaceAll(/\s/g, '').toLowerCase());
});

test('a reader passes over units that it does not know', () => {
  const frame = `00000000 0000000d 00000000 ${'00'.repeat(13)} 02 2717 0003 aabbcc 2712 0020 ${'00000005'.repeat(8)}`;
  const notice = new so.CNotifyGameData();
  notice.decodeFromBuffer(QvBuffer.fromByteArray(Buffer.from(frame.replaceAll(' ', ''), 'hex')), 0);
  const [unknown, reserve] = notice.Value.Value.NOTIFY_CAST_START.TLVInfo.tvalue;
  expect(unknown?.Type.tvalue).toBe(so.TLV_TYPE.EM_DOWN_TLV_PLAY_INFO);
  expect(reserve?.Value.ReserveField.Reserve7.tvalue).toBe(5);
});

test('a notice with an item or event that nobody knows is not understood', () => {
  const told = capture().serializeToByteArray();
  const event = told.lastIndexOf(so.GAME_EVENT_TYPE.EVENT_TYPE_KICK);
  told[event] = 99;
  const notice = new so.CNotifyGameData();
  expect(() => notice.decodeFromBuffer(QvBuffer.fromUint8Array(told), 0)).toThrow();
});
