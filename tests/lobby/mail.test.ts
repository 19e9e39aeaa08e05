import { beforeAll, expect, test } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { MailTag } from '@/protocol/platform/postSvr';
import { isShown } from '../windows';
import '@/game';
import { Label } from '@/engine';
import { MailItem } from '@/lobby/mail/MailItem';
import { fetchAfterLogin } from '@/lobby/scene/afterLogin';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { selectTable } from '@/text';
import { payForFacebook } from '../../server/hall/facebook';
import { logIn, net } from '../hall/loggedIn';
import { find, startGame, until, wait } from '../harness';
import { answer, openLobby, tap } from './visit';

const { accounts, mails } = net.servers;
const COINS = 40000001;
const windows = UIManager.getInstance();
let self = 0;

const coins = () => accounts.get(self)?.coins ?? 0;
const rows = () =>
  find('MailPanel')
    .getComponentsInChildren(MailItem)
    .filter(({ node }) => node.active);
const titles = () => rows().map(({ _Title }) => _Title.getComponent(Label)?.text);

/** Takes what is shown. */
async function great(): Promise<void> {
  await until(() => isShown(windowID.WindowID_ReceiveAward));
  await wait(0.6);
  await tap('ReceiveAwardPanel/_BtnGreat');
  await wait(1);
}

// All of the game is compiled here.
beforeAll(async () => {
  await startGame();
  await logIn('ann');
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  self = MirvoFacade.getCore().playerInfo.uin;
  for (const name of ['Bea', 'Cem', 'Dan']) {
    mails.send(self, MailTag.friend, ['', '100', '5', name, '', '', '', '0'], [{ id: COINS, num: 100 }]);
  }
  await openLobby();
  fetchAfterLogin();
  await wait(1);
  await tap('_BtnMail');
  await until(() => isShown(windowID.WindowID_MailPanel));
  await wait(0.6);
}, 60_000);

test('coins of friends are taken one by one, and all at once', async () => {
  expect(find('_MailDot').active).toBe(true);
  expect(titles()).toEqual(["Dan's Gift", "Cem's Gift", "Bea's Gift"]);
  const had = coins();
  await tap(rows()[1]?.node.find('_Button') as MailItem['node']);
  await great();
  expect([coins() - had, titles()]).toEqual([100, ["Dan's Gift", "Bea's Gift"]]);
  await tap('MailPanel/_BtnAll');
  await great();
  expect([coins() - had, titles(), find('MailPanel/_NoMail').active]).toEqual([300, [], true]);

  // The servers allow fewer a day than the game knows.
  net.servers.settings.presents.perDay = 3;
  mails.send(self, MailTag.friend, ['', '100', '5', 'Eve', '', '', '', '0'], [{ id: COINS, num: 100 }]);
  await wait(0.5);
  expect(await answer('MailPanel/_BtnAll')).toContain('You have already collected');
  windows.hideTips();
  net.servers.settings.presents.perDay = 20;
  DataModelManager.getModel('RankingModel').LeftGetMailNum = 1;
  await tap('MailPanel/_BtnAll');
  await great();
});

test('mails of the game are read, paid out and deleted', async () => {
  const had = coins();
  mails.sendNews(self, 'Thank you', 'Play on!', [{ id: COINS, num: 500 }]);
  mails.send(self, MailTag.system, ['News', 'A new board.', '', '1', '', '', '1', '', '', '', ''], []);
  await wait(0.5);
  await tap('MailPanel/_System');
  expect(titles()).toEqual(['Thank you', 'News']);
  await tap(rows()[0]?.node.find('_Row') as MailItem['node']);
  await until(() => isShown(windowID.WindowID_MailInfo));
  await wait(0.6);
  await tap('MailInfo/_Button');
  await great();
  expect([coins() - had, titles()]).toEqual([500, ['News']]);
  await tap(rows()[0]?.node.find('_Button') as MailItem['node']);
  await wait(0.6);
  expect([mails.of(self)[0]?.state, find('MailPanel/_SystemDot').active]).toEqual([2, false]);
  await tap('MailInfo/_Button');
  await wait(0.5);
  expect([mails.of(self), titles()]).toEqual([[], []]);
});

test('what lies in several mails is shown together', async () => {
  for (const num of [100, 200]) mails.sendNews(self, 'Sorry', '', [{ id: COINS, num }]);
  mails.sendNews(self, 'Sorry', '', [{ id: 452042001, num: 3 }]);
  await wait(0.5);
  await tap('MailPanel/_BtnAll');
  await great();
  expect(isShown(windowID.WindowID_ReceiveAward)).toBe(false);
});

test("the game's own mails are in the player's language", async () => {
  await new Promise((shown) => selectTable('French', shown));
  payForFacebook(net.servers, self);
  await wait(0.5);
  expect(titles()).toEqual(['Bienvenue !']);
  await tap(rows()[0]?.node.find('_Row') as MailItem['node']);
  await until(() => isShown(windowID.WindowID_MailInfo));
  expect(find('MailInfo/_Text').getComponent(Label)?.text).toBe('Merci pour ta connexion avec Facebook.');
  selectTable('English');
});
