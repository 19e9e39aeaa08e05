import { beforeEach, expect, test, vi } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import '@/core/session/SessionModel';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { memoryStore, setStorage } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { onChatSwitch } from '@/social/chat/onChatSwitch';
import { getFriendOpType } from '@/social/friends/operations';
import { queryPlayerInfo } from '@/social/friends/profile';

const opened = vi.spyOn(UIManager.getInstance(), 'ShowWindow').mockReturnValue();
beforeEach(() => {
  setStorage(memoryStore());
  opened.mockClear();
});

test('chat is switched on when the player agrees', () => {
  DataModelManager.getModel('SessionModel').isOpenChat = false;
  const calls: string[] = [];
  const asked = vi.spyOn(UIManager.getInstance(), 'ask').mockReturnValue();
  const ask = () =>
    onChatSwitch(
      () => calls.push('switched on'),
      () => calls.push('is on'),
    );
  ask();
  asked.mock.calls[0]?.[0].confirmCallback?.();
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
  expect(opened.mock.calls).toEqual([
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

test('a friend is offered to be one no more, and a stranger to be one', () => {
  expect([3, 2, 7].map(getFriendOpType)).toEqual([1, 2, 0]);
});
