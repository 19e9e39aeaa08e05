import { beforeAll, expect, test } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label, world } from '@/engine';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/models';
import { goToUse } from '@/lobby/backpack/ownedItems';
import { NewDiBaoModel } from '@/lobby/coins/NewDiBaoModel';
import { NoticeGotoController } from '@/lobby/notice/NoticeGotoController';
import { storePattern } from '@/lobby/stakes/StakeWindow';
import type { NewHandGuide } from '@/match/power/tutorial/NewHandGuide';
import { Goods } from '@/protocol/goods';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';
import type { Person } from '@/social/FriendsInfoModel';
import { openProfile } from '@/social/friends/profile';
import type { GameServers } from '../gameServers';
import { find, textAt, touch, until, wait } from '../harness';
import { openMatch } from '../match/play';
import { leaveEarly, sitDown, startOnline } from '../online/play';
import { TablePlayer } from '../server/TablePlayer';
import { openLobby, tap } from './visit';

const DUEL = 1452;

const windows = UIManager.getInstance();
const session = DataModelManager.getModel('GameInfoModel');
const profile = DataModelManager.getModel('PersonalInfoModel');
const {
  WindowID_MainSelectPanel: LOBBY,
  WindowID_OnlineSelectPanel: STAKES,
  WindowID_MiniMapPanel: SMALL,
  WindowID_Alert: ALERT,
  WindowID_NewDiBaoPanel: RELIEF,
  WindowID_NewDiBaoRewardPanel: RECEIVED,
} = windowID;

let net: GameServers;

const open = () => [LOBBY, STAKES, SMALL, ALERT, RELIEF, RECEIVED].filter((id) => windows.GetWindow(id));
const chosen = () => [
  session.gameType,
  session.playerNum,
  session.roomData?.minbean,
  session.Join2v2Info.Jeton,
];

/** The player owns so much, and his game knows that, and whether it makes him poor. */
async function own(coins: number): Promise<void> {
  net.servers.accounts.change([MirvoFacade.getCore().playerInfo.uin], (account) => {
    account.coins = coins;
  });
  NewDiBaoModel.updateNewDiBaoDate();
  await until(() => profile.Bean === coins);
}

const staked = () => net.servers.accounts.get(MirvoFacade.getCore().playerInfo.uin)?.held ?? 0;

const useCards = () =>
  goToUse({ itemID: Goods.itemCards, itemType: ConstDefine.goodsType.Prop, num: 1 } as BackpackItemInfo);
const follow = (link: string) => () => NoticeGotoController.goto(link);

beforeAll(async () => {
  net = await startOnline();
  session.userLoginType = LoginType.GuestLogin;
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(2);
}, 60_000);

test('two touches lead a returning player into a running match', async () => {
  await own(12_500);
  await tap('InentClasslc/_BtnBg');
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  new TablePlayer(net.servers, 'bea').enter(session.sceneId).sitDown();
  await until(() => session.gameStartTime > 0 && session.CurSeat >= 0);
  expect([session.gameType, session.roomData?.minbean]).toEqual([GameTypes.GT_Online, 2000]);
  DataModelManager.getModel('PlayerInfoModel').ExitGame();
  await until(() => world.sceneName === SceneManager.getSelectScene() && !world.changing);
  // The next match is set up where the last one was.
  await until(() => String(open()) === String([STAKES]));
  await tap('OnlineSelectPanel/_BtnReturn');
});

test('nobody is too rich to play', async () => {
  await own(25_000_000_000);
  await tap('InentClasslc/_BtnBg');
  // The lowest stake is left to those who have little.
  for (let step = 0; step < 4; step++) await tap('_BtnJian');
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => windows.GetWindow(ALERT));
  await tap('Alert/_ConfirmBtn');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  await until(() => session.gameStartTime > 0 && session.CurSeat >= 0);
  expect([session.roomData?.minbean, profile.Bean]).toEqual([200_000, 24_999_800_000]);
  DataModelManager.getModel('PlayerInfoModel').ExitGame();
  await until(() => world.sceneName === SceneManager.getSelectScene() && !world.changing);
  await until(() => String(open()) === String([STAKES]));
  await tap('OnlineSelectPanel/_BtnReturn');
});

test('the stake that suits the player is proposed anew for other players, and stays when his coins change', async () => {
  await own(12_500);
  await tap('InentPower/_BtnBg');
  expect(open()).toEqual([STAKES]);
  expect(chosen()).toEqual([GameTypes.GT_PropsOnline, 2, 2000, 2000]);
  await tap('_BtnJia');
  await tap('_BtnJia');
  expect([session.roomData?.minbean, find('_EntryGoldEngouh').active]).toEqual([50_000, true]);
  await own(60_000);
  expect([session.roomData?.minbean, find('_EntryGoldEngouh').active]).toEqual([50_000, false]);
  await tap('_Btn2v2');
  expect(chosen()).toEqual([GameTypes.GT_TeamPropsOnline, 4, 10_000, 10_000]);
  await tap('_Btn2Players');
  expect(chosen()).toEqual([GameTypes.GT_PropsOnline, 2, 10_000, 10_000]);
  await tap('OnlineSelectPanel/_BtnReturn');
  expect(open()).toEqual([LOBBY]);

  await tap('InentMiniMap/_BtnBg');
  expect(chosen()).toEqual([GameTypes.GT_MinimapPropsOnline, 2, 2000, 2000]);
  // The window that is hidden keeps its stake for itself.
  await own(12_500);
  expect(chosen()).toEqual([GameTypes.GT_MinimapPropsOnline, 2, 2000, 2000]);
  await tap('MiniMapPanel/_BtnReturn');
});

test('who goes to use his item cards after a local game of three finds a match for them', async () => {
  await own(12_500);
  session.chooseMode(GameTypes.GT_Local, 3);
  useCards();
  await until(() => windows.GetWindow(STAKES));
  await wait(0.6);
  expect([chosen(), textAt('_EntryGold')]).toEqual([[GameTypes.GT_PropsOnline, 2, 2000, 2000], '2,000']);
  await tap('OnlineSelectPanel/_BtnReturn');
});

test('cards and links lead from the stakes of one game to another, and from there to the lobby', async () => {
  for (const [tile, go, there, title] of [
    ['InentClasslc', useCards, 'OnlineSelectPanel', 'Power'],
    ['InentMiniMap', useCards, 'OnlineSelectPanel', 'Power'],
    ['InentClasslc', follow('scenetype=3&detailtype=131'), 'OnlineSelectPanel', 'Power'],
    ['InentClasslc', follow('scenetype=3&detailtype=174'), 'MiniMapPanel', 'Mini Map'],
    ['InentPower', follow('scenetype=2&detailtype=4;4'), 'FriendPanel', 'Friends'],
  ] as const) {
    await tap(`${tile}/_BtnBg`);
    go();
    await wait(0.6);
    const titles = find(there)
      .getComponentsInChildren(Label)
      .map(({ text }) => text);
    expect(titles).toContain(title);
    await tap(`${there}/_BtnReturn`);
    expect(open()).toEqual([LOBBY]);
  }
});

test('power games offer their tutorial until its gift is taken, and then the match that it has told of', async () => {
  await own(29_500);
  const isOffered = async () => {
    await tap('InentPower/_BtnBg');
    const { active } = find('OnlineSelectPanel/_BtnNewGift');
    await tap('OnlineSelectPanel/_BtnReturn');
    return active;
  };
  expect(await isOffered()).toBe(true);
  storePattern(GameTypes.GT_PropsOnline, 4); // as after a match of four
  await openMatch({ gameType: GameTypes.GT_HandGuide, playerNum: 4, color: 4 });
  await until(() => windows.GetWindow(windowID.WindowID_NewHandGuide));
  // Its last lesson.
  // biome-ignore lint/complexity/useLiteralKeys: others may not call it
  find('NewHandGuide').getComponent<NewHandGuide>('NewHandGuide')?.['show'](12);
  await touch('Scene12/NextBtn');
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  await tap('ReceiveAwardPanel/_BtnGreat');
  await until(() => profile.Bean === 30_500);
  await touch('Scene13/NextBtn');
  await until(() => staked() > 0);
  expect([staked(), session.playerNum]).toEqual([2000, 2]);
  await leaveEarly();
  storePattern(GameTypes.GT_PropsOnline, 2);
  await openLobby();
  expect(await isOffered()).toBe(false);
});

test('who cannot pay is led to a stake that he can pay, and to new coins when he has none', async () => {
  await own(2500);
  await tap('InentPower/_BtnBg');
  await tap('OnlineSelectPanel/_BtnJia');
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => windows.GetWindow(ALERT));
  expect(textAt('Alert/_MessageLab')).toContain('recommend');
  await tap('Alert/_CancelBtn');
  expect(open()).toEqual([LOBBY]);

  await own(100);
  await tap('InentClasslc/_BtnBg');
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => windows.GetWindow(RELIEF));
  await tap('_BtnShowAd');
  await until(() => windows.GetWindow(RECEIVED));
  await until(() => profile.Bean === 4100);
  expect(textAt('_ShowCoinNum')).toContain('4,000');
});

test('who has no network can close the offer of new coins, and has them later', async () => {
  await openLobby();
  await own(100);
  await tap('InentClasslc/_BtnBg');
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => windows.GetWindow(RELIEF));
  net.isOnline = false;
  await tap('NewDibaoPanel/_CloseBtn');
  expect([windows.GetWindow(RELIEF), profile.Bean]).toEqual([null, 100]);
  net.isOnline = true;
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => windows.GetWindow(RELIEF));
  await tap('NewDibaoPanel/_CloseBtn');
  await until(() => profile.Bean === 4100);
});

test('who has had all relief of the day is offered coins for a video when he touches the start', async () => {
  await openLobby();
  const { accounts, calendar, settings } = net.servers;
  const relieve = (times: number) =>
    accounts.change([MirvoFacade.getCore().playerInfo.uin], (account) => {
      Object.assign(account, { day: calendar.today, today: { relief: times } });
    });
  relieve(settings.relief.perDay);
  await own(100);
  await tap('InentClasslc/_BtnBg');
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => windows.GetWindow(windowID.WindowID_DiBaoPanel));
  await wait(0.6);
  await tap('DiBaoPanel/btn_Close');
  expect(open()).toEqual([STAKES]);
  relieve(0);
});

/** He touches "Start" with so many coins, and what is given to the poor is asked for in vain. */
async function startUntold(coins: number, tile: string, answer: 'never' | { status: number }): Promise<void> {
  await openLobby();
  await own(coins);
  net.intercept = (path) => (/BasicGift/.test(path) ? answer : undefined);
  await tap(`${tile}/_BtnBg`);
  await touch('OnlineSelectPanel/_BtnStart');
}

test('who can pay the lowest stake plays for it, though nobody tells what is given to the poor', async () => {
  await startUntold(1999, 'InentClasslc', 'never');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  net.intercept = () => undefined;
  await leaveEarly();
});

test('who cannot pay is led to another game, though nobody tells what is given to the poor', async () => {
  await startUntold(1000, 'InentPower', { status: 500 });
  await until(() => windows.GetWindow(ALERT));
  net.intercept = () => undefined;
  await tap('Alert/_CancelBtn');
});

test('who turns back while his game asks what is given to the poor is led into no match', async () => {
  await startUntold(1999, 'InentClasslc', 'never');
  windows.goBack();
  expect(open()).toEqual([LOBBY]);
  await wait(40);
  net.intercept = () => undefined;
  expect([world.sceneName, profile.Bean]).toEqual([SceneManager.getSelectScene(), 1999]);
});

test('who has the rest of his coins in a match finds back there, and needs no relief', async () => {
  await openLobby();
  await own(2400);
  await sitDown(net, DUEL, 1);
  SceneManager.returnSelectScene(); // as when the line is bad
  await until(() => windows.GetWindow(STAKES));
  await own(1900);
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => SceneManager.isInMatch() && session.gameStartTime > 0);
  expect(net.servers.game.lockOf(Number(session.userUin))?.scene).toBe(DUEL);
  await leaveEarly();
});

test('a newcomer from a crowd is given coins for any mode as soon as he has played', async () => {
  const keep = (coins: number) =>
    net.servers.accounts.change([MirvoFacade.getCore().playerInfo.uin], ({ keptBack }) => {
      keptBack.coins = coins;
    });
  await openLobby();
  keep(9500);
  await own(1500);
  keep(0);
  const start = async () => {
    await tap('InentPower/_BtnBg');
    await touch('OnlineSelectPanel/_BtnStart');
  };
  await start();
  await until(() => windows.GetWindow(ALERT));
  await tap('Alert/_CancelBtn');
  await openLobby();
  await start();
  await until(() => windows.GetWindow(RELIEF));
  await tap('_BtnShowAd');
  await until(() => profile.Bean === 5500);
});

test('who gets coins at "Start" goes on with the game that he has chosen there', async () => {
  await openLobby();
  await own(300);
  await tap('InentPower/_BtnBg');
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => windows.GetWindow(RELIEF));
  await tap('NewDibaoPanel/_CloseBtn');
  await until(() => windows.GetWindow(RECEIVED));
  await tap('NewDibaoRewardPanel/_BtnStartGame');
  await until(() => staked() > 0);
  expect([staked(), session.gameType]).toEqual([2000, GameTypes.GT_PropsOnline]);
  await leaveEarly();
});

test('who chooses four players where the operators have no stakes for four reads it, and plays with nobody', async () => {
  await openLobby();
  await own(12_500);
  const { tables, hall } = net.servers;
  const rooms = tables.read<{ GameType: number; playerNum: number }[]>('RoomCfg_1.6.7');
  const isSold = ({ GameType, playerNum }: (typeof rooms)[number]) =>
    GameType !== GameTypes.GT_PropsOnline || playerNum !== 4;
  tables.change('RoomCfg_1.6.7', rooms.filter(isSold));
  hall.tellNews();
  await until(() => !RoomCfgModel.getRoomDatas(GameTypes.GT_PropsOnline, 4));
  await tap('InentPower/_BtnBg');
  await tap('_Btn4Players');
  await tap('_BtnStart');
  await wait(0.5);
  expect(textAt('TipsManage/ShowBgText')).toContain('No match found');
  await wait(5);
  expect([world.sceneName, profile.Bean]).toEqual([SceneManager.getSelectScene(), 12_500]);
  await tap('_Btn2Players');
  expect(chosen()).toEqual([GameTypes.GT_PropsOnline, 2, 2000, 2000]);
});

test('what a slow line brings late does not open over a match', async () => {
  const { WindowID_RankPanel, WindowID_TaskPanel, WindowID_PlayerInfoPanel } = windowID;
  await openLobby();
  net.lineDelay = 3000;
  await tap('_BtnRankList');
  await tap('_BtnTask');
  openProfile({ uin: new TablePlayer(net.servers, 'ann').uin, nickName: 'Ann', headUrl: '' } as Person);
  await openMatch({ gameType: GameTypes.GT_Local, playerNum: 2, color: 2 });
  await wait(8);
  const late = [WindowID_RankPanel, WindowID_TaskPanel, WindowID_PlayerInfoPanel];
  expect(late.filter((id) => windows.GetWindow(id))).toEqual([]);
});
