import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import '@/core/session/SessionModel';
import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import {
  getFriendOpType,
  getNumUint,
  getSource,
  isOpenTime,
  isShowVersion,
  onChatSwitch,
  openUrl,
  queryPlayerInfo,
  timestampToTime,
} from '@/core/util/PublicFunction';
import { memoryStore, setClock, setStorage } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

const opened: [id: number, args: unknown][] = [];
MessageCenter.addListen(opened, ([id, args]) => opened.push([id, args]), 'ShowWindow');

beforeEach(() => setStorage(memoryStore()));
afterEach(() => {
  setClock();
  vi.restoreAllMocks();
  opened.length = 0;
});

test.each([
  ['', true],
  ['1.1.0-9.9.9', true],
  ['1.1.0-9.9.9;1.5.8', true],
  ['1.1.0-9.9.9;1.5.8;2.2.8', false],
  ['2.2.9-9.9.9', false],
  ['2.2.8', false],
])('version rule "%s" for 2.2.8: %s', (rule, shown) => {
  expect(isShowVersion(rule)).toBe(shown);
});

test.each([
  [0, false],
  ['1', true],
  ['100-200', false],
  ['900-1000', true],
  ['1000', true],
  [1001, false],
  ['soon-2000', false],
  ['900-later', false],
])('the time window %s at second 1000: %s', (window, open) => {
  setClock({ now: () => 1000_400, elapsed: () => 0 });
  expect(isOpenTime(window)).toBe(open);
});

test('texts choose their form by the number', () => {
  expect(getNumUint(1, '{num} [carta|cartas] más')).toBe('{num} carta más');
  expect(getNumUint(3, '{num} [carta|cartas] más')).toBe('{num} cartas más');
  expect(getNumUint(3, 'no form')).toBe('no form');
  expect(timestampToTime(new Date('2024-01-01T00:00:05').getTime() / 1000)).toBe('2024-01-1 0:0:5');
});

test('an invitation names its room and notes its kind', () => {
  const room = {};
  expect(getSource('5', room)).not.toBe('');
  expect(room).toEqual({ curGameType: 3, isPrivateRoom: true });
  expect(getSource(9, room)).toBe('');
  expect([3, 2, 7].map(getFriendOpType)).toEqual([1, 2, 0]);
});

test('only web pages are opened', () => {
  const openPage = vi.spyOn(host, 'openPage').mockReturnValue();
  for (const address of ['https://a.example/', 'terms.html', 'java\nscript:alert(1)', 'file:///etc/passwd'])
    openUrl(address);
  expect(openPage.mock.calls).toEqual([['https://a.example/'], ['terms.html']]);
});

test('chat is switched on when the player agrees', () => {
  DataModelManager.getModel('SessionModel').isOpenChat = false;
  const calls: string[] = [];
  const ask = () =>
    onChatSwitch(
      () => calls.push('switched on'),
      () => calls.push('is on'),
    );
  ask();
  expect(opened).toEqual([[windowID.WindowID_Alert, expect.anything()]]);
  const [, alert] = opened[0] as [number, { confirmCallback(): void }];
  alert.confirmCallback();
  ask();
  expect(calls).toEqual(['switched on', 'is on']);
});

test("a player's profile opens with what this player knows about him", () => {
  const info = { Result: 0, Bean: 5, GameUin: 7, NickName: 'Ada', FriendType: 0 };
  Object.assign(MirvoFacade, {
    getHallManager: () => ({
      queryTarvoPersonalInfo: (
        parts: number,
        _player: object,
        done: (result: number, info: object) => void,
      ) => done(parts === 23 ? 0 : 1001, info),
    }),
  });
  const self = { uin: 1, accounttype: 0, clienttype: 0 };
  LocalManager.setBlockPlayer(7);
  queryPlayerInfo({ uin: 7, nickName: 'Ada', headUrl: '', isWorldChat: true }, self, { FriendType: 2 });
  queryPlayerInfo({ uin: 1, nickName: 'Me', headUrl: '' }, self);
  expect(opened).toEqual([
    [
      windowID.WindowID_PlayerInfoPanel,
      [
        'FromWorldChat',
        expect.objectContaining({ Bean: 5, FriendType: 2, isBlock: true, seatID: 0 }),
        { FriendType: 2 },
      ],
    ],
    [windowID.WindowID_PlayerInfoPanel, [false, null]],
  ]);
});
