import { beforeEach, expect, test } from 'vitest';
import { LocalManager } from '@/core/storage/LocalManager';
import { SelfMap } from '@/core/util/SelfMap';
import { memoryStore, setClock, setStorage, storage } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

let uin = 0;
let now = 0;
Object.assign(MirvoFacade, { getCore: () => ({ playerInfo: { uin } }) });

/** A login of this player on this day, at a local time of day. */
function login(player: number, day: string): void {
  uin = player;
  now = new Date(day).getTime();
  LocalManager.removeEveryDay();
  LocalManager.removeEveryWeek();
}

beforeEach(() => {
  setStorage(memoryStore());
  setClock({ now: () => now, elapsed: () => 0 });
  uin = 0;
});

test('accounts keep their own values; before a login the device has one', () => {
  LocalManager.setLocalData('GiftBagDay2', 'device');
  uin = 12;
  expect(LocalManager.getLocalData('GiftBagDay2')).toBeNull();
  LocalManager.setBlockPlayer(7);
  LocalManager.setBlockPlayer('71');
  LocalManager.setBlockPlayer(7);
  LocalManager.unBlockPlayer(71);
  expect(storage.getItem('BlockPlayer,12')).toBe('7,');
  uin = 13;
  expect(LocalManager.getBlockPlayer()).toEqual([]);
});

test('absent and damaged values give the defaults', () => {
  storage.setItem('Language', 'undefined');
  storage.setItem('FriendChatMsg,0', '{"_elements":');
  expect(LocalManager.allowSound).toBe(true);
  expect(LocalManager.getLanguageType()).toBe(2);
  expect(LocalManager.getAdShowCount(1)).toBe(0);
  expect(LocalManager.getAdConfirmAlertCount('SETTLE_AUTO')).toBeNull();
  expect(LocalManager.getFriendChatMsg().size).toBe(0);
});

test('friend conversations come back as they were', () => {
  LocalManager.setFriendChatMsg(new SelfMap([{ key: 5, value: ['hello'] }]));
  expect(LocalManager.getFriendChatMsg<string[]>().get('5')).toEqual(['hello']);
});

test('a full store is told to the caller and breaks nothing', () => {
  const full = memoryStore();
  full.setItem = () => {
    throw new Error('QuotaExceededError');
  };
  setStorage(full);
  expect(LocalManager.setString('GameComputerSaveData', '{}')).toBe(false);
  expect(() => login(12, '2024-05-01T10:00')).not.toThrow();
});

test('a new day forgets every counter of the day, once', () => {
  login(1234567, '2024-05-01T10:00');
  LocalManager.setAdShowCount(10, 3);
  login(0, '2024-05-01T11:00');
  LocalManager.setAdShowCount(1, 4); // Its key is the beginning of the other one.
  LocalManager.setGiftBagDay('[]');
  LocalManager.setAutoShowSpinOnlyOne(2);
  login(0, '2024-05-01T23:59');
  expect(LocalManager.getAdShowCount(1)).toBe(4);
  expect(LocalManager.isToDay()).toBe(true);

  login(0, '2024-05-02T00:01');
  expect(LocalManager.isToDay()).toBe(false);
  expect(LocalManager.getAdShowCount(1)).toBe(0);
  expect(LocalManager.getGiftBagDay()).toBeNull();
  expect(LocalManager.getAutoShowSpinOnlyOne()).toBe(0);
});

test("an account's new day leaves the counters of the others alone", () => {
  const players = [20, 0, 1234567];
  for (const player of players) {
    login(player, '2024-05-01T10:00');
    LocalManager.setAdShowCount(1, 3);
    LocalManager.setAutoShowSpinOnlyOne(2);
  }
  const counters = () =>
    players.map((player) => {
      uin = player;
      return [LocalManager.getAdShowCount(1), LocalManager.getAutoShowSpinOnlyOne()];
    });
  login(0, '2024-05-02T10:00');
  expect(counters()).toEqual([
    [3, 2],
    [0, 0],
    [3, 2],
  ]);
  login(20, '2024-05-02T11:00');
  expect(counters()).toEqual([
    [0, 0],
    [0, 0],
    [3, 2],
  ]);
});

test.each([
  ['2024-05-01T20:00', '2024-05-04T23:59', false], // Wednesday to Saturday
  ['2024-05-01T20:00', '2024-05-05T00:00', true], // to Sunday
  ['2024-05-01T20:00', '2024-05-07T20:00', true], // to Tuesday
  ['2024-05-01T20:00', '2024-05-08T10:00', true], // to Wednesday, earlier in the day
  ['2024-04-28T00:00', '2024-05-04T23:59', false], // Sunday to Saturday
  ['2031-05-01T20:00', '2024-05-04T20:00', true], // the device was set wrong
])('from %s to %s a new week has begun: %s', (last, next, begun) => {
  login(1, last);
  LocalManager.setGiftBagWeek('[1]');
  login(2, last);
  LocalManager.setGiftBagWeek('[2]');
  login(1, next);
  const expected = begun ? [null, null] : ['[1]', '[2]'];
  expect([storage.getItem('GiftBagWeek21'), storage.getItem('GiftBagWeek22')]).toEqual(expected);
});
