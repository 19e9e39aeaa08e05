import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { nameFrom } from '@/base/names';
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { queryPlayerInfo } from '@/social/friends/profile';
import '@/game';
import { EditBox } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { logIn, net } from '../hall/loggedIn';
import { find, startGame, textAt, until, wait } from '../harness';
import { answer, openLobby, tap } from '../lobby/visit';

const windows = UIManager.getInstance();
const { accounts } = net.servers;
const profile = DataModelManager.getModel('PersonalInfoModel');
let self = 0;

// All of the game is compiled here.
beforeAll(async () => {
  await startGame();
  await logIn('ann');
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  await openLobby();
  self = MirvoFacade.getCore().playerInfo.uin;
}, 60_000);
afterAll(() => expect(net.errors).toEqual([]));

test('the player gives himself another name and portrait', async () => {
  await tap('_BtnPlayer');
  await until(() => windows.GetWindow(windowID.WindowID_PlayerInfoPanel));
  await wait(0.6);
  expect(textAt('PlayerInfoPanel/_Id')).toBe(`ID:${self}`);
  await tap('PlayerInfoPanel/_BtnEdit');
  await until(() => windows.GetWindow(windowID.WindowID_HeadSelect));
  await wait(0.6);
  const box = find('HeadSelect/_EditBox').getComponent(EditBox) as EditBox;
  box.text = 'Annabelle Lee';
  const [, second] = find('HeadSelect/Grid').children;
  await tap('HeadSelect/_BtnSave');
  expect(accounts.get(self)?.name).toBe('Annabelle Lee');
  expect([windows.GetWindow(windowID.WindowID_HeadSelect), textAt('PlayerInfoPanel/_Name')]).toEqual([
    null,
    'Annabelle ...',
  ]);

  await tap('PlayerInfoPanel/_BtnEdit');
  second?.emit('click');
  const before = profile.Profile;
  const sent = vi
    .spyOn(MirvoFacade.getHallManager(), 'updateNickAndProfile')
    .mockImplementation((_changes, done) => void done(1001));
  await tap('HeadSelect/_BtnSave');
  expect([profile.Profile, textAt('Alert/_MessageLab')]).toEqual([
    before,
    'Modify Fail, please try again later.',
  ]);
  sent.mockRestore();
  await tap('Alert/_SingleBtn');
  await tap('HeadSelect/_BtnSave');
  expect([profile.Profile, accounts.get(self)?.portrait]).toEqual([
    'img_avatar_european_man_1',
    'img_avatar_european_man_1',
  ]);
  await tap('PlayerInfoPanel/btn_Close');
});

test('a name of which nothing is to be seen is none', () => {
  const names = ['  Ann Lee ', 'A\nnn', '🎲', ' ', '\u200b', '\u2800\u2800', '\u3164'];
  expect(names.map(nameFrom)).toEqual(['Ann Lee', 'Ann', '🎲', '', '', '', '']);
});

test('a player of the chat is reported and blocked', async () => {
  const { uin } = accounts.create(8, 'rude');
  const who = { uin, nickName: 'Rude', headUrl: '', isWorldChat: true };
  queryPlayerInfo(who, MirvoFacade.getCore().getSelfInfoData());
  await until(() => windows.GetWindow(windowID.WindowID_PlayerInfoPanel));
  await wait(0.6);
  await tap('_BtnBlock');
  expect([LocalManager.getBlockPlayer(), textAt('_BtnBlockLabel')]).toEqual([[String(uin)], 'Unblock']);
  await tap('_BtnBlock');
  expect(LocalManager.getBlockPlayer()).toEqual([]);
  await tap('_BtnReport');
  await until(() => windows.GetWindow(windowID.WindowID_ReportPanel));
  await wait(0.6);
  await tap('_Reason2');
  expect(await answer('ReportPanel/_BtnConfirm')).toBe('Reported');
  expect(windows.GetWindow(windowID.WindowID_ReportPanel)).toBeNull();
});

test('a game that is counted before the hall has told its record takes nothing from it', async () => {
  const keep = (record: object) =>
    accounts.change([self], (account) => {
      account.clientBuffer = btoa(JSON.stringify(record));
    });
  keep({ recordData: [0, 7, 2], retainUserTiemsA: 2 });
  DataModelManager.destroyModel('GameLocalRecordModel');
  DataModelManager.getModel('GameLocalRecordModel').addTypeRecords(5);
  await wait(0.5);
  const { recordData, retainUserTiemsA } = JSON.parse(atob(accounts.get(self)?.clientBuffer ?? ''));
  expect([recordData.slice(0, 3), recordData[5], retainUserTiemsA]).toEqual([[0, 7, 2], 1, 2]);
});
