import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { environment, RichText } from '@/engine';
import { offerSharing } from '@/match/result/followUps';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { parseParams } from '@/social/invite/InviteContent';
import { ShareInviteManager, ShareKind } from '@/social/invite/ShareInviteManager';
import type { GameServers } from '../gameServers';
import { find, textAt, until, wait } from '../harness';
import { openLobby, tap } from '../lobby/visit';
import { game, roster } from '../match/play';
import { startOnline } from '../online/play';
import { isShown } from '../windows';

const windows = UIManager.getInstance();
let net: GameServers;

beforeAll(async () => {
  environment.system = 'android';
  net = await startOnline();
  game.userLoginType = LoginType.FBLogin;
}, 60_000);
beforeEach(openLobby);
afterAll(() => expect(net.errors).toEqual([]));

/** The player sits at a table with another one, and has captured so many tokens and lost so many. */
function sitDown(KickCount = 0, BeKickedCount = 0): void {
  Object.assign(game, { gameType: GameTypes.GT_Computer, playerNum: 2 });
  roster.InitOfflinePlayerInfo();
  Object.assign(roster.getPlayer(0) ?? {}, { KickCount, BeKickedCount });
}

/** What is offered to the winner of a match; undefined for nothing. */
async function win(wins: number, captured: number, lost: number): Promise<string | undefined> {
  sitDown(captured, lost);
  game.playerStreakTimes = wins;
  roster.InitShareGameModel();
  offerSharing('won');
  await wait(1);
  if (!isShown(windowID.WindowID_ShareGamePanel)) return undefined;
  const offer = textAt('ShareGamePanel/_ShareImage/Text');
  await tap('ShareGamePanel/_BackBtn');
  return offer;
}

test('the best success of a match is offered, each once a day', async () => {
  DataModelManager.getModel('PersonalInfoModel').Score = 100;
  expect(await win(2, 9, 1)).toBeUndefined();
  expect(await win(3, 12, 0)).toBe('3 wins in a row!');
  expect(await win(6, 12, 0)).toBe('12 tokens captured!');
  expect(await win(9, 12, 0)).toBe('Nobody caught me!');
  expect(await win(12, 12, 0)).toBeUndefined();
  DataModelManager.getModel('GameLocalRecordModel').clearPlayerInfo(); // a day without a match yet
  expect(await win(3, 0, 1)).toBe('3 wins in a row!');
});

test('who has shared gets experience when he is back, as often as the day allows', async () => {
  const share = vi.spyOn(host, 'sharePicture').mockResolvedValue(undefined);
  const { perDay, experience } = net.servers.settings.sharing;
  const experienceOf = () => net.servers.accounts.get(Number(game.userUin))?.experience ?? 0;
  const had = experienceOf();
  const model = DataModelManager.getModel('ShareGameModel');
  sitDown();
  for (let times = 0; times <= perDay; times++) {
    Object.assign(model, { isShowTips: true, isShowSharePanelType: 2, requestExpID: 452002 });
    windows.ShowWindow(windowID.WindowID_ShareGamePanel);
    await until(() => isShown(windowID.WindowID_ShareGamePanel));
    await wait(0.5);
    await tap('ShareGamePanel/_ShareBtn');
    expect(share).toHaveBeenCalledTimes(times + 1);
    for (let returns = 0; returns < 2; returns++)
      MessageCenter.sendMessage(MessageIDS.MsgID_OnHandleReconnectSucc);
    await wait(0.5);
  }
  expect(experienceOf()).toBe(had + perDay * experience);
  expect(textAt('AutoAlert/_MessageLab')).toContain('too much EXP today');
});

test('friends who come by a link of the player bring coins; a guest connects an account first', async () => {
  const share = vi.spyOn(ShareInviteManager, 'shareToApk').mockImplementation(() => {});
  const { places, coins } = net.servers.settings.invitation;
  windows.ShowWindow(windowID.WindowID_InvitePresent);
  await until(() => isShown(windowID.WindowID_InvitePresent));
  await wait(0.6);
  expect(find('InvitePresentPanel/_Content').getComponent(RichText)?.text).toContain('1,500');
  expect([coins, textAt('InvitePresentPanel/_Detail')]).toEqual([
    1500,
    expect.stringContaining(`Max ${places} times`),
  ]);
  await tap('_BtnInvite');
  const [params, kind] = share.mock.calls[0] ?? [];
  expect(kind).toBe(ShareKind.APK_MESSENGER);
  const { uin } = MirvoFacade.getCore().playerInfo;
  expect(parseParams(params?.content?.split('?')[1])?.get('shareUin')).toBe(String(uin));
  game.userLoginType = LoginType.GuestLogin;
  await tap('_BtnInvite');
  expect([share.mock.calls.length, textAt('Alert/_MessageLab')]).toEqual([
    1,
    'Connect your Facebook account to continue?',
  ]);
});

test('who is in a conversation already posts into it', async () => {
  const post = vi.fn(async () => {});
  const chooseAsync = () => Promise.reject({ code: 'SAME_CONTEXT' });
  vi.stubGlobal('FBInstant', { context: { chooseAsync }, updateAsync: post });
  const callback = vi.fn();
  ShareInviteManager.shareToMini({ imgData: '', shareText: 'Play!', callback }, ShareKind.MINI_MESSENGER);
  await wait(0.1);
  vi.unstubAllGlobals();
  expect(post).toHaveBeenCalledOnce();
  expect(callback).toHaveBeenLastCalledWith(1);
});
