/*
 * Checks the two models that a match lives on: the game, which knows the kind of match, the
 * account and the settings, and the roster, which knows who sits where and in what state. The
 * roster takes its seats from the game, so each test first describes the match with setUp or
 * chooseMode and then seats the players. Offline they come all at once from InitOfflinePlayerInfo,
 * online one by one through AddPlayerInfo. Both models are shared by all tests, and only the
 * roster and the game type are put back before each one.
 */
import '../harness';
import { beforeEach, expect, test, vi } from 'vitest';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { storage } from '@/engine';
import '@/match/state/PlayerInfoModel';
import '@/match/share/ShareGameModel';
import type { SeatedPlayer } from '@/match/state/seating';

const game = DataModelManager.getModel('GameInfoModel');
const roster = DataModelManager.getModel('PlayerInfoModel');

beforeEach(() => {
  roster.playerInfoItemList = [];
  roster.InitModel();
  game.gameType = 0;
});

/**
 * Describes a match without seating anybody, so that a test can still hand saved data to
 * InitOfflinePlayerInfo.
 */
function setUp(gameType: GameTypes, playerNum: number, playerTypes?: number[]): void {
  const names = ['Ann', 'Ben', 'Cem', 'Dee', 'Eva', 'Finn'];
  game.gameInfo = { gameType, playerNum, color: 2, names, playerTypes };
}

/**
 * A player as the server reports him. His uin is 100 plus his server seat, so a test becomes the
 * player of seat 2 by setting userUin to 102.
 */
const seated = (shSeatID: number, more: Partial<SeatedPlayer> = {}): SeatedPlayer => ({
  dwPlayerUin: 100 + shSeatID,
  shSeatID,
  llMoney: 500,
  szNick: `Player ${shSeatID}`,
  szHeadUrl: '',
  nPlayerID: 7,
  nAccountType: 1,
  nClientType: 1,
  szOpenID: '',
  llscore: 0,
  shPlayerStatus: 5,
  ...more,
});

test.each([
  [0, 'GamePanel', 57, 8, 180],
  [GameTypes.GT_TeamUpOnline_Old, 'GamePanel', 57, 8, 180],
  [105, 'GamePanel', 57, 8, 180],
  [GameTypes.GT_MinimapOnline, 'MiniGamePanel', 30, 4, 180],
  [GameTypes.GT_FivePropsLocal, 'FiveGamePanel', 70, 10, 144],
  [GameTypes.GT_SixPropsLocal, 'SixGamePanel', 83, 12, 120],
])('game type %i is played on %s', (type, panel, path, safe, angle) => {
  game.gameType = type;
  // Only the last two digits of a type count: 105 reads back as 5.
  expect(game).toMatchObject({
    gameType: type % 100,
    gamePanelName: panel,
    playerMaxGrid: path,
    checkerboardInitRotation: angle,
  });
  expect(game.specialPoints).toHaveLength(safe);
  // These lists are looked up by seat, so each needs an entry for every seat of the board.
  for (const list of [game.beginPos, game.chessUrl, game.propsAniInfoPositon]) {
    expect(list).toHaveLength(game.playerMaxCount);
  }
});

test('the kinds of matches', () => {
  const kinds = ['isOnlineGame', 'isOfflineGame', 'isComputerGame', 'isPropsGame', 'isTeamUp'] as const;
  const typesOf = (kind: (typeof kinds)[number]) =>
    Array.from({ length: 22 }, (_, type) => type).filter((type) => {
      // The questions take no type but answer for the current one. Kinds overlap, as type 13 is
      // offline, with items and in teams, while type 0 is of no kind.
      game.gameType = type;
      return game[kind]();
    });
  expect(kinds.map(typesOf)).toEqual([
    [3, 4, 5, 6, 15, 16, 17],
    [1, 7, 8, 13, 18, 19, 20, 21],
    [2, 12],
    [5, 6, 8, 10, 12, 13, 16, 19, 21],
    [7, 11, 13, 15, 16],
  ]);
});

test.each([
  [GameTypes.GT_FiveLocal, 144, { x: 2, y: -13 }],
  [GameTypes.GT_FiveLocal, -216, { x: 2, y: -13 }],
  [GameTypes.GT_SixLocal, 540, { x: 3, y: -5 }],
  [GameTypes.GT_SixLocal, 45, { x: 0, y: -15 }],
  [GameTypes.GT_Local, 90, { x: 0, y: -15 }],
])('the picture of board %i turned by %i lies at %o', (type, angle, place) => {
  game.gameType = type;
  // Whole turns do not matter: -216 is 144, and 540 is 180. An angle between the steps of a board,
  // such as 45 with six seats, gives the plain place.
  expect(game.getCheckerboardRotationPos(angle)).toEqual(place);
});

test('two players of a local game sit opposite each other', () => {
  setUp(GameTypes.GT_Local, 2, [1, 2]);
  roster.InitOfflinePlayerInfo();
  expect(roster.players().map(({ seatId, nickName, playerType }) => [seatId, nickName, playerType])).toEqual([
    [0, 'Ann', 1],
    [2, 'Ben', 2],
  ]);
  // With two players the second one sits on seat 2. An index beyond the players, here 3, comes
  // back unchanged.
  expect([roster.GetSeatId(1), roster.GetSeatId(3), roster.GetLocalSeatFrom(1, 2)]).toEqual([2, 3, 2]);
});

test('a set-up that says too little still seats everybody, and a loaded game brings the states', () => {
  // Types are given for two of six players; the others must get type 1.
  setUp(GameTypes.GT_SixLocal, 6, [1, 1]);
  const playersInfo = [1, 2, 1, 13, 1, 14].map((PlayerStatus) => ({ PlayerStatus }));
  roster.InitOfflinePlayerInfo({ playersInfo });
  expect(roster.players().map((player) => player.playerType)).toEqual([1, 1, 1, 1, 1, 1]);
  expect(game.robotLevel).toEqual([3, 3, 3, 3, 3, 3]);
  // Of the loaded states exactly one counts as a win.
  expect(roster.getPlayerWinCount()).toBe(1);
});

test.each([
  [4, 2, [2, 3, 0, 1]],
  [2, 1, [2, 0]],
])('online with %i players, own server seat %i', (playerNum, own, localSeats) => {
  game.chooseMode(GameTypes.GT_Online, playerNum);
  // The uin is text here and a number in the records, and must match all the same.
  game.userUin = String(100 + own);
  // The own player comes first, as the other local seats are counted from his. With four players
  // and own seat 2, server seat 3 becomes (3 - 2 + 4) % 4 = 1.
  roster.AddPlayerInfo(seated(own));
  for (const serverSeat of localSeats.keys()) {
    if (serverSeat !== own) roster.AddPlayerInfo(seated(serverSeat));
  }
  // localSeats is indexed by server seat, so reading the players in its order must give 0, 1, 2
  // and so on.
  expect(localSeats.map((seat) => roster.getPlayer(seat)?.SeverSeatId)).toEqual([...localSeats.keys()]);
  expect([roster.addFinished(), roster.isAllReady(), roster.isInGamePlayer('100')]).toEqual([
    true,
    true,
    true,
  ]);
  expect(roster.GetSelfInfo()).toMatchObject({ headUrl: 'image/img_avatar_guest', playerState: 1 });
});

test('partners are known by their seats', () => {
  game.chooseMode(GameTypes.GT_TeamUpOnline, 4);
  game.userUin = 101;
  for (const seat of [1, 2, 3, 0]) roster.AddPlayerInfo(seated(seat));
  // Server seat 1 is local seat 0, so the partner on local seat 2 has server seat 3 and uin 103.
  expect(roster.getTeamPlayer(0)?.playerUin).toBe(103);
});

test("a seat that the match has not is nobody's", () => {
  game.chooseMode(GameTypes.GT_Online, 4);
  game.userUin = 101;
  // Counted round the table, 9 and -3 would both land on the own seat, since 9 - 1 and -3 - 1 are
  // multiples of 4. They must be dropped instead of replacing the player there.
  for (const seat of [1, 9, -3, 0.5]) roster.AddPlayerInfo(seated(seat));
  roster.onSitDownSucceed(5);
  expect([game.mySeatId, roster.searchNum, roster.players().map(({ playerUin }) => playerUin)]).toEqual([
    1,
    1,
    [101],
  ]);
});

test('a state is told once, and nothing follows on a win', () => {
  setUp(GameTypes.GT_Local, 3);
  roster.InitOfflinePlayerInfo();
  const told: number[] = [];
  // The list is also the key under which the listener is removed again.
  MessageCenter.addListen(told, ({ seatId, state }) => told.push(seatId, state), 'ChangeState');
  const { PS_PlayDice, PS_Win, PS_Wait } = PlayerStates;
  for (const state of [PS_PlayDice, PS_PlayDice, PS_Win, PS_Wait]) roster.setPlayerState(1, state);
  // Seat 5 is empty in a match of three, so nothing may be told.
  roster.setPlayerState(5, PS_Wait);
  MessageCenter.delListen(told);
  expect(told).toEqual([1, PS_PlayDice, 1, PS_Win]);
});

test('items are counted by kind', () => {
  setUp(GameTypes.GT_PropsLocal, 3);
  roster.InitOfflinePlayerInfo();
  const player = roster.getPlayer(1)!;
  expect([1, 6, 8, 9, 10].map((id) => player.getPropsType(id))).toEqual([1, 2, 4, 1, 1]);
  // A count does not fall below 0: -2 becomes 0, and item 6, which is of the same kind as 2, then
  // makes it 1.
  player.setItemIdPropsCount(2, -2);
  player.addItemIdPropsCount(6);
  for (const id of [1, 2, 3, 4]) {
    player.addPickItemCount(id);
    player.addUseItemCount(id);
  }
  // All four items count as picked up, but only three of them as used.
  expect([player.DoubleCast, player.getPickItemCount(), player.getUseItemCount()]).toEqual([1, 4, 3]);
  player.reset();
  expect([player.DoubleCast, player.getPickItemCount(), player.nickName]).toEqual([0, 0, 'Ben']);
});

test('a settlement fills the seats of those who are still there', () => {
  game.chooseMode(GameTypes.GT_Online, 4);
  game.userUin = 100;
  for (const seat of [0, 1]) roster.AddPlayerInfo(seated(seat));
  const told = <T>(tvalue: T) => ({ tvalue });
  const unit = (first: number) => ({
    Type: told(10002),
    Value: told(Object.fromEntries(Array.from({ length: 8 }, (_, i) => [`Reserve${i}`, told(first + i)]))),
  });
  // Entries at the same position belong together. Seat 3 has left and is passed over; the own seat
  // 0 stands third and so gets the values from 30 on, seat 1 those from 20 on.
  game.settleResult = {
    RankNum: told(3),
    SeatID: told([3, 1, 0]),
    PlayerStatus: told([1, 2, 2]),
    FinishPlaneNum: told([4, 1, 0]),
    Bean: told([950, -500, -500]),
    TLVInfo: told([unit(10), unit(20), unit(30)]),
  } as never;
  expect(game.settleResult).toMatchObject({
    SeatID: [3, 1, 0],
    winSteak: 30,
    addScore: 32,
    upGradeLevel: 34,
  });
  expect(roster.getPlayer(1)).toMatchObject({
    KickCount: 25,
    BeKickedCount: 26,
    arrivedCount: 27,
    allExp: 21,
  });
  // What was won counts from the next match on, once.
  for (let time = 0; time < 2; time++) roster.resetPlayerState();
  expect(roster.getPlayer(1)?.allExp).toBe(21 + 22);
});

test('a logout forgets the account, not the way of the login', () => {
  game.userUin = 5;
  game.userNickName = 'Ann';
  game.userPotraitUrl = 'https://x/y.png';
  game.userLoginType = 3;
  game.clearUserInfo();
  expect([game.userUin, game.userNickName, game.userPotraitUrl, game.userLoginType]).toEqual([
    0,
    'Offline',
    'image/img_avatar_guest',
    0,
  ]);
  // The model reads 0 after the logout, while the stored way of the login stays.
  expect(storage.getItem('LocalDate_LoginType')).toBe('3');
});

test('what the host keeps is written when it has changed, and tried three times', async () => {
  const write = vi.spyOn(host, 'writePlayerData').mockRejectedValue(new Error('busy'));
  const read = vi.spyOn(host, 'readPlayerData').mockResolvedValue({ level: 3 });
  const store = (entries: object) =>
    new Promise<boolean>((done) => game.setDataAsync(entries as Record<string, unknown>, done));
  // Reading first tells the game what the host holds, which later writes are compared with.
  await new Promise<unknown>((done) => game.getDataAsync(['level'], done));
  // The text '3' equals the number 3 that was read, so nothing is written.
  expect([await store({ level: '3' }), write.mock.calls]).toEqual([true, []]);
  // Only the changed entry goes out, the same in all three attempts, and the caller then hears
  // false.
  expect([await store({ level: 3, age: 1 }), write.mock.calls]).toEqual([false, Array(3).fill([{ age: 1 }])]);
  write.mockRestore();
  read.mockRestore();
});

test('closing the chat hides what everybody says', () => {
  // Closing the chat marks each seated player, so they must be seated before.
  setUp(GameTypes.GT_Local, 3);
  roster.InitOfflinePlayerInfo();
  expect(game.isOpenChat).toBe(true);
  game.isOpenChat = false;
  expect([game.isOpenChat, roster.players().map((player) => player.isBlockChat)]).toEqual([
    false,
    [true, true, true],
  ]);
});
