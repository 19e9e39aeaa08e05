import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { application, environment, Label, screen, world } from '@/engine';
import { changePlay } from '@/match/leave/changePlay';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import type { Chess } from '@/match/token/Chess';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { platform } from '@/mirvo/platform';
import {
  CRequestLoginBZQPara,
  CRequestLogoutBZQParaExt,
  MSGID_C2S_BZQ_LOGIN,
  MSGID_C2S_BZQ_LOGOUT,
} from '@/protocol/gamesvr';
import { textOf } from '@/text';
import { emptyStatistics } from '../../server/accounts/statistics';
import type { GameServers } from '../gameServers';
import { find, touch, until, visible, wait } from '../harness';
import { alertText } from '../login/hosts';
import { board, canRoll, choices, dice, game, openMatch, places, roster, rules } from '../match/play';
import { requestFrame } from '../server/requestFrame';
import { TablePlayer } from '../server/TablePlayer';
import { beRich, coinsOf, isInLobby, leaveEarly, nearTheEnd, playOn, sitDown, startOnline } from './play';

const DUEL = 1452;
const FOUR = 4452;
const POWER_DUEL = 28452;
const [LAUNCHED, BASE] = [0, -1];

let servers: GameServers;
let others: TablePlayer[];

beforeAll(async () => {
  servers = await startOnline();
}, 60_000);

afterEach(leaveEarly);

const switches = () => servers.servers.game.house.switches;

/** Plays until this player may roll: everything has been shown then. */
async function ownTurn(): Promise<void> {
  for (let steps = 0; canRoll() !== 0; steps++) {
    if (steps > 600) throw new Error('It is never this player’s turn');
    await playOn(others);
  }
}

async function expectSameBoard(): Promise<void> {
  await ownTurn();
  await wait(3); // a captured token runs home
  const [other] = others as [TablePlayer];
  other.step(); // takes in what has come
  expect([places(0), places(2)]).toEqual([other.placesOf(game.mySeatId), other.placesOf(other.seat)]);
}

/** He is asked whether he wants to go back to his match, and does. */
async function expectWayBack(): Promise<void> {
  await until(() => alertText() === textOf('AlertText.Common_Lobby_ReturnGame'), 10);
  await wait(0.5);
  await touch('Alert/_ConfirmBtn');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && board());
  await ownTurn();
}

test('die and token go at the touch, however slow the line is', async () => {
  switches().dice = { 0: [6, 3, 6, 3], 1: [6, 3, 6, 3] };
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  switches().delay = 3000;
  await touch(dice().throwBtn.node);
  await wait(0.4);
  expect(dice().showPoint.active).toBe(true);
  expect(game.DiceCount[0]).toBe(6);
  await until(() => choices(0).length === 4);
  await touch((board().getChess(0, 0) as Chess).node);
  await wait(0.4);
  expect(places(0)).toEqual([LAUNCHED, BASE, BASE, BASE]);
  switches().delay = 0;
  const askAnew = vi.spyOn(MirvoFacade.getCore(), 'queryGameSvrInfo');
  for (let i = 0; i < 50; i++) await playOn(others);
  await expectSameBoard();
  expect(askAnew).not.toHaveBeenCalled();
});

test.each<[string, () => unknown]>([
  [
    'the page was hidden',
    async () => {
      application.emit('hide');
      for (let i = 0; i < 100; i++) {
        await wait(0.1);
        for (const player of others) player.step();
      }
      application.emit('show');
    },
  ],
  [
    'the player came back twice within a moment',
    async () => {
      servers.lineDelay = 300;
      application.emit('hide');
      application.emit('show');
      await wait(0.7); // he is on his way into the room
      MirvoFacade.getCore().reConnectToGameSvr();
      await wait(2);
      servers.lineDelay = 10;
    },
  ],
  ['the link was cut', () => servers.servers.game.drop(Number(game.userUin))],
  [
    'the network was gone',
    async () => {
      servers.disconnect();
      await wait(12);
      servers.isOnline = true;
    },
  ],
  [
    'the server has moved a token otherwise',
    () => {
      switches().isNextIndexWrong = true;
    },
  ],
])(
  'the match goes on after %s',
  async (_, disturb) => {
    others = await sitDown(servers, DUEL, 1);
    for (let i = 0; i < 400; i++) await playOn(others);
    await expectSameBoard();
    await disturb();
    for (let i = 0; i < 100; i++) await playOn(others);
    await expectSameBoard();
  },
  60_000,
);

test('who leaves while his token is being launched gives his turn on', async () => {
  switches().dice = { 0: [6], 1: [6], 2: [6], 3: [6] };
  others = await sitDown(servers, 4452, 3);
  while (roster.getPlayerState(3) !== PlayerStates.PS_TakeOff) await playOn(others, 0.05);
  const leaver = others.find(({ seat }) => seat === (game.mySeatId + 3) % 4);
  leaver?.standUp();
  await wait(2);
  expect([canRoll(), places(3)]).toEqual([0, [BASE, BASE, BASE, BASE]]);
}, 60_000);

test('what an animation has still told when the board came anew changes no turn', async () => {
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  const release = MessageCenter.hold(); // a die still rolls
  servers.servers.game.drop(Number(game.userUin));
  await until(() => MessageCenter.isWaiting(MessageIDS.MsgID_RconnectInfo));
  rules().onPlayDice({ localSeatId: 2, preSeatId: 0 });
  release();
  await wait(0.5);
  expect(canRoll()).toBe(0);
}, 60_000);

test('a die that was still rolling when the page was hidden takes no turn from its player', async () => {
  const threes = () => Array(20).fill(3);
  switches().dice = { 0: threes(), 1: threes() };
  others = await sitDown(servers, DUEL, 1);
  await nearTheEnd(servers, others, () => [10, BASE, BASE, BASE]);
  const match = () => servers.servers.game.tableOf(Number(game.userUin))?.live?.match;
  const isRolling = () => game.CurSeat === 2 && dice().aniPoint.active && !dice().showPoint.active;
  while (match()?.turn !== game.mySeatId || !isRolling()) await playOn(others, 0.05);
  application.emit('hide');
  application.emit('show');
  await wait(2);
  expect(canRoll()).toBe(0);
  switches().dice = {};
}, 60_000);

test('a shield that is used before the board has come anew stays up', async () => {
  beRich(servers);
  others = await sitDown(servers, POWER_DUEL, 1);
  const live = servers.servers.game.tableOf(Number(game.userUin))?.live;
  const own = live?.match.seats[game.mySeatId];
  Object.assign(own ?? {}, { tokens: [10, BASE, BASE, BASE], items: { 2: 0, 3: 0, 4: 1 } });
  await ownTurn();
  const release = MessageCenter.hold(); // something is still shown
  servers.servers.game.drop(Number(game.userUin));
  await until(() => MessageCenter.isWaiting(MessageIDS.MsgID_RconnectInfo));
  MirvoFacade.getGameSoManager().requestUseItem(4);
  await until(() => live?.match.seats[game.mySeatId]?.shields !== undefined);
  await wait(0.5);
  release();
  await wait(0.5);
  expect(roster.GetSelfInfo()).toMatchObject({ AvoidKickSwitch: true, AvoidKick: 0 });
}, 60_000);

test.each([
  ['wants a new match', () => RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 4, 4452)],
  [
    'follows an invitation',
    () => DataModelManager.getModel('InviteLinkModel').follow(new Map([['shareRoomNum', '123456']])),
  ],
])(
  'whoever %s is led back to the match that still holds him',
  async (_, leave) => {
    others = await sitDown(servers, DUEL, 1);
    for (let i = 0; i < 400; i++) await playOn(others);
    SceneManager.returnSelectScene();
    await until(isInLobby);
    leave();
    await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
    await wait(0.5);
    await touch('Alert/_ConfirmBtn');
    await until(() => world.sceneName === SceneManager.Game_Scene_Name && board());
    for (let i = 0; i < 100; i++) await playOn(others);
    await expectSameBoard();
  },
  60_000,
);

test('a match that somebody has left is led back to as any other', async () => {
  others = await sitDown(servers, FOUR, 3);
  for (let i = 0; i < 100; i++) await playOn(others);
  others.pop()?.standUp();
  for (let i = 0; i < 20; i++) await playOn(others);
  SceneManager.returnSelectScene();
  await until(isInLobby);
  await wait(1);
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 4, FOUR);
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && game.gameCtrl && board());
  await ownTurn();
}, 60_000);

test('who wants another match is gone from his last one, though the network went as he left', async () => {
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  await playOn(others);
  servers.disconnect();
  changePlay(RoomCfgModel.getRoomData(POWER_DUEL) as RoomRow);
  await wait(2);
  servers.isOnline = true;
  await until(() => !servers.servers.game.tableOf(Number(game.userUin)), 40);
}, 60_000);

test('a search goes on over a cut link', async () => {
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL);
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  await wait(0.5);
  servers.servers.game.drop(Number(game.userUin));
  await wait(1.5);
  const ben = new TablePlayer(servers.servers, 'ben').enter(DUEL).sitDown();
  others = [ben];
  await until(() => game.gameStartTime > 0, 5);
  for (let i = 0; i < 50; i++) await playOn(others);
  await expectSameBoard();
}, 60_000);

test('a search that is left costs nothing, though its match has begun while the line was cut', async () => {
  const coins = coinsOf(servers);
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL);
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  await wait(0.5);
  servers.lineDelay = 1000;
  const askForMatch = vi.spyOn(MirvoFacade.getCore(), 'queryGameSvrInfo');
  servers.servers.game.drop(Number(game.userUin));
  others = [new TablePlayer(servers.servers, 'ada').enter(DUEL).sitDown()];
  await until(() => askForMatch.mock.calls.length > 0);
  await wait(1.5); // the answer is on its way
  expect([game.gameStartTime, coinsOf(servers)]).toEqual([0, coins - 500]);
  await touch('CheckboardPanel/_BtnClose');
  await until(isInLobby);
  servers.lineDelay = 10;
  await until(() => coinsOf(servers) === coins, 5);
}, 60_000);

test('who hears only together that his match has begun and that he has won it has nothing left to lose', async () => {
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL);
  await until(() => game.isMatching);
  await wait(1);
  servers.lineDelay = 6000;
  const other = new TablePlayer(servers.servers, 'other').enter(DUEL).sitDown();
  await wait(0.2);
  servers.lineDelay = 10;
  other.step();
  other.standUp();
  await until(() => game.canReady);
  expect(game.isFinishGame).toBe(true);
}, 60_000);

test('the question whether he goes on waiting is over when the network is back', async () => {
  others = await sitDown(servers, DUEL, 1);
  const isAsked = () => {
    for (const player of others) player.step(); // who never moves is not waited for
    return UIManager.getInstance().GetWindow(windowID.WindowID_Alert) !== null;
  };
  servers.disconnect();
  await until(isAsked, 35);
  servers.isOnline = true;
  await until(() => !isAsked());
  for (let i = 0; i < 20; i++) await playOn(others);
  await expectSameBoard();
}, 60_000);

test('who cannot reach his table though he has a network reads so after some seconds', async () => {
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  await playOn(others, 0.1); // the other one says that he is there
  const isTold = () => visible().some((path) => path.includes('TipsManage/'));
  const { isOnline } = platform;
  platform.isOnline = () => true;
  servers.disconnect();
  await wait(4);
  expect(isTold()).toBe(false);
  await wait(4);
  expect(isTold()).toBe(true);
  await wait(30);
  expect(isTold()).toBe(true);
  servers.isOnline = true;
  await until(() => !isTold(), 7);
  platform.isOnline = isOnline;
  for (let i = 0; i < 20; i++) await playOn(others);
  await expectSameBoard();
}, 60_000);

test('the seconds until a table is given up are counted once, and the match still waits for its player', async () => {
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  const { isOnline } = platform;
  platform.isOnline = () => true;
  servers.disconnect();
  const counted: number[] = [];
  while (!UIManager.getInstance().GetWindow(windowID.WindowID_Alert)) {
    const text = world.root.findDeep('ShowBgText')?.getComponent(Label)?.text ?? '';
    const seconds = /\((\d+)s\)/.exec(text)?.[1];
    if (seconds) counted.push(Number(seconds));
    await wait(1, 0.05);
  }
  expect(counted).toEqual([...counted].sort((one, other) => other - one));
  expect(counted.at(-1)).toBeLessThan(4);
  await wait(0.5);
  servers.isOnline = true;
  platform.isOnline = isOnline;
  await touch('Alert/_SingleBtn');
  await until(isInLobby);
  await wait(15);
  expect(servers.servers.game.lockOf(Number(game.userUin))).toBeDefined();
  await expectWayBack();
}, 60_000);

test('without a network the player is asked again and again, until he has enough', async () => {
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  const isAsked = () => UIManager.getInstance().GetWindow(windowID.WindowID_Alert);
  servers.disconnect();
  await wait(29);
  expect(isAsked()).toBeFalsy();
  await until(isAsked, 5);
  await wait(0.5);
  await touch('Alert/_ConfirmBtn');
  await until(() => !isAsked());
  await until(isAsked, 33);
  await wait(0.5);
  await touch('Alert/_CancelBtn');
  await until(isInLobby);
  servers.isOnline = true;
  await until(() => MirvoFacade.getCore().isHallFerrinOpened());
  await expectWayBack();
}, 60_000);

test('who plays against the computer until his line is back is led back to his match after that', async () => {
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  servers.disconnect();
  await until(alertText, 35);
  await wait(0.5);
  await touch('Alert/_CancelBtn');
  await until(isInLobby);
  await openMatch({ playerNum: 2, gameType: GameTypes.GT_Computer, playerTypes: [1, 2], robotLevel: [1, 1] });
  servers.isOnline = true;
  await until(() => MirvoFacade.getCore().isHallFerrinOpened());
  await leaveEarly();
  UIManager.getInstance().HideWindow(windowID.WindowID_ComputerPanel);
  await expectWayBack();
}, 60_000);

test('whose line is cut in the lobby as the servers are asked for his match is asked about it later, and told nothing else', async () => {
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  MessageCenter.sendMessage('MatchWaits');
  servers.lineDelay = 500;
  SceneManager.returnSelectScene();
  await until(isInLobby);
  await wait(0.5);
  servers.disconnect();
  await wait(3);
  expect(alertText()).toBeUndefined();
  servers.isOnline = true;
  servers.lineDelay = 10;
  await expectWayBack();
}, 60_000);

test('a beginner keeps his tips over a lost line, but has none while the server plays for him', async () => {
  const uin = Number(game.userUin);
  servers.servers.accounts.change([uin], (account) => {
    account.statistics = emptyStatistics();
  });
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  const tips = DataModelManager.getModel('ClassicGuideModel');
  expect(tips.isContinue()).toBe(true);
  tips.isNeedPrompt = false;
  servers.servers.game.drop(uin);
  await until(() => tips.isNeedPrompt);
  await wait(1); // what is still animated
  const states = [1, 0].map((trustState) => {
    MessageCenter.sendMessage(MessageIDS.MsgID_Trust, { trustState });
    return tips.isContinue();
  });
  expect(states).toEqual([false, true]);
});

test('whoever plays in a wide window can end the play of the server for him, too', async () => {
  const phone = { ...environment };
  Object.assign(environment, { windowWidth: 1280, windowHeight: 800 });
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  // A captured token may still run home: this word does not wait for it.
  MessageCenter.sendMessage(MessageIDS.MsgID_Trust, { trustState: 1 }, false);
  const button = find('TrustToggle');
  const { x, y } = screen.toPage(button.middle);
  expect([x > 0 && x < 1280, y > 0 && y < 800]).toEqual([true, true]);
  const requestTrust = vi.spyOn(MirvoFacade.getGameSoManager(), 'requestTrust');
  await touch(button);
  expect(requestTrust).toHaveBeenCalledWith(0);
  Object.assign(environment, phone);
});

test('an item that is used while the server still plays for him leaves the player his die', async () => {
  // A power game needs coins.
  beRich(servers);
  others = await sitDown(servers, POWER_DUEL, 1);
  await ownTurn();
  roster.TrustState = 1;
  MessageCenter.sendMessage(MessageIDS.MsgID_RequestUseControlProps, [6]);
  expect(canRoll()).toBe(0);
});

test('a player who comes in elsewhere reads so here, and gives up nothing there when he leaves', async () => {
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  // The same login by another link
  const { uin, authSTByteArray: ticket = [], encKeyByteArray: key = [] } = MirvoFacade.getCore().playerInfo;
  const login = { uin, ticket: Uint8Array.from(ticket), key: Uint8Array.from(key) };
  const elsewhere = servers.servers.connect('/gamesvr.3001', { send: () => {}, close: () => {} });
  elsewhere.receive(requestFrame(login, 1, MSGID_C2S_BZQ_LOGIN, new CRequestLoginBZQPara()));
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
  await wait(0.5);
  await touch('Alert/_SingleBtn');
  await until(isInLobby);
  expect(roster.players().filter(({ seatId }) => seatId > 0)).toEqual([]);
  await wait(10);
  expect(servers.servers.game.lockOf(uin)).toBeDefined();
  elsewhere.receive(requestFrame(login, 2, MSGID_C2S_BZQ_LOGOUT, new CRequestLogoutBZQParaExt()));
}, 60_000);

test('a search goes on that was asked for as the phone woke, and not sent on its old link', async () => {
  const core = MirvoFacade.getCore();
  const askForSeat = core.sitDown.bind(core);
  vi.spyOn(core, 'sitDown').mockImplementationOnce((...ask) => {
    // The host's links send one frame after the other.
    Object.assign(core.gameRoomManager.ferrinManager ?? {}, { isDirectSend: false });
    const sent = askForSeat(...ask);
    core.closeAndReConnectToGameSvr();
    return sent;
  });
  others = await sitDown(servers, DUEL, 1);
  expect(UIManager.getInstance().GetWindow(windowID.WindowID_Alert)).toBeNull();
}, 60_000);

test('a match goes on while only the hall cannot be reached', async () => {
  others = await sitDown(servers, DUEL, 1);
  servers.isReachable = (path) => path.includes('gamesvr');
  for (const socket of servers.sockets) if (!socket.address.includes('gamesvr')) socket.lose();
  for (let i = 0; i < 140; i++) await playOn(others, 0.5);
  expect(UIManager.getInstance().GetWindow(windowID.WindowID_Alert)).toBeNull();
  servers.isReachable = () => true;
  await until(() => MirvoFacade.getCore().isHallFerrinOpened(), 60);
  await expectSameBoard();
}, 60_000);

test('who comes back plays himself again, also while a token is on its way', async () => {
  others = await sitDown(servers, DUEL, 1);
  await ownTurn();
  await until(() => roster.TrustState === 1, 60);
  const release = MessageCenter.hold();
  servers.servers.game.drop(Number(game.userUin));
  await wait(2);
  expect([roster.TrustState, find('TrustToggle').active]).toEqual([0, false]);
  release();
});
