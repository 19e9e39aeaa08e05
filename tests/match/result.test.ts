import { beforeAll, expect, test, vi } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { Button, boxOf, input, Label, overlap, world } from '@/engine';
import { earnExperience } from '@/match/result/experience';
import { onlineLines, onlineOutcome } from '@/match/result/lines';
import { PlayerInfoItem } from '@/match/state/PlayerInfoItem';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CRspOpFriendMsgPara } from '@/protocol/lobby/friends';
import { textOf } from '@/text';
import { find, startGame, textAt, touch, until, wait } from '../harness';
import { canRoll, game, openMatch, place, places, roll, roster, settle } from './play';

beforeAll(startGame, 60_000);

/** The rows of a result that is on screen: name, captures made and suffered, verdict. */
function rows(result: string): string[] {
  const content = find(`${result}/ShowAnimation/Frame/Panel/Content`);
  return content.children
    .filter(({ name, active }) => name.startsWith('Player') && active)
    .map((row) =>
      ['nickName', 'pickNum', 'beKickedNum', 'ranking', 'money']
        .map((name) => row.findDeep(name)!)
        .flatMap((node) => (node.activeInTree ? (node.getComponent(Label)?.text ?? []) : []))
        .join(' '),
    );
}

const shown = (id: Parameters<UIManager['GetWindow']>[0]) => () => UIManager.getInstance().GetWindow(id);
const inSetUp = () => UIManager.getInstance().getCurWindow(windowID.WindowID_OfflineSelectPanel);

test('people at one device see their places, play again, and go back to the set-up', async () => {
  await openMatch({ playerNum: 4 });
  for (const seat of [0, 1, 2]) place(seat, 56, 56, 56, 55);
  Object.assign(roster.getPlayer(2)!, { KickCount: 3, BeKickedCount: 1 });
  // The third player finishes first, then the first and the second.
  for (const [seat, face] of [
    [0, 2],
    [1, 2],
    [2, 1],
    [3, 2],
    [0, 1],
    [1, 1],
  ] as const)
    await roll(seat, face);
  await until(shown(windowID.WindowID_LocalGameOver), 4);
  expect(rows('LocalGameOver')).toEqual(['Amira 3 1 1st', 'Priya 0 0 2nd', 'Lucas 0 0 3rd', 'Chen 0 0 4th']);
  expect(textAt('LocalGameOver/Winner')).toBe('Amira');
  await touch('_ReplayBtn');
  await until(() => canRoll() === 0);
  expect([0, 1, 2].flatMap(places)).toEqual(Array(12).fill(-1));

  MessageCenter.sendMessage('OnOtherExit', { localseatID: 1, isFinishedGame: false });
  place(0, 56, 56, 56, 55);
  place(2, 56, 56, 56, 55);
  await roll(0, 1);
  await roll(2, 1);
  await until(shown(windowID.WindowID_LocalGameOver), 4);
  expect(rows('LocalGameOver')).toEqual(['Priya 0 0 1st', 'Amira 0 0 2nd', 'Chen 0 0 3rd']);
  await touch('_QuitBtn');
  await until(inSetUp);
  expect(roster.players()).toEqual([]);
});

test('the winning team stands above the other one', async () => {
  await openMatch({ playerNum: 4, gameType: GameTypes.GT_TeamUpLocal, teamCodes: [1, 2, 1, 2] });
  roster.winID = [0, 1, 3, 2]; // of the winners' opponents one has finished first
  UIManager.getInstance().ShowWindow(windowID.WindowID_LocalGameOver);
  await until(shown(windowID.WindowID_LocalGameOver));
  expect(textAt('LocalGameOver/Winner')).toBe('Team B');
  expect(rows('LocalGameOver')).toEqual([
    'Lucas 0 0 Win',
    'Chen 0 0 Win',
    'Priya 0 0 Lose',
    'Amira 0 0 Lose',
  ]);
});

test('a player hears how he did against the computer, and goes back', async () => {
  game.userUin = 1000007;
  const profile = DataModelManager.getModel('PersonalInfoModel');
  profile.Score = 25;
  await openMatch({ playerNum: 2, gameType: GameTypes.GT_Computer, playerTypes: [1, 2], robotLevel: [1, 1] });
  place(0, 56, 56, 56, 55);
  await roll(0, 1);
  await until(shown(windowID.WindowID_GameOver), 3);
  expect(rows('GameOver')).toEqual(['Priya 0 0 Win', 'Lucas 0 0 Lose']);
  const isShown = (name: string) => find(`GameOver/${name}`).activeInTree;
  expect(['UIGameWin', 'UIGameLose', '_shareBtn', 'LevelProgressPanel'].map(isShown)).toEqual([
    true,
    false,
    false,
    true,
  ]);
  await wait(3);
  // One token home and a win: 2 and 5 points.
  expect([profile.Score, textAt('LevelProgressPanel/Level'), game.playerStreakTimes]).toEqual([
    32,
    'Lv.3',
    1,
  ]);
  await until(shown(windowID.WindowID_LevelUpPanel));
  await wait(0.6);
  expect(textAt('LevelUpPanel/_LevelUpLab')).toBe('Lv.3');
  await touch('LevelUpPanel/_BtnReturn');
  await touch('_TotalExpPanelOn');
  expect(['_ArrivedNumLab', '_ArrivedExpLab', '_WinExpLab', '_TotalExpLab'].map(textAt)).toEqual([
    '1',
    'Exp + 2',
    'Exp + 5',
    'Exp+7',
  ]);
  await touch('_TotalExpPanelOff');

  await touch('_deplayBtn');
  await until(() => canRoll() === 0);
  place(2, 56, 56, 56, 55);
  await roll(0, 1);
  game.GMDiceCount = 1;
  await until(shown(windowID.WindowID_GameOver), 5);
  game.GMDiceCount = 0;
  expect(['UIGameWin', 'UIGameLose'].map(isShown)).toEqual([false, true]);
  expect([LocalManager.getPlayerStreak(1000007), game.playerStreakTimes]).toEqual([0, 0]);
  await touch('GameOver/btn_Close');
  expect(shown(windowID.WindowID_GameOver)()).toBeNull();
  await touch('_BtnClose');
  await until(inSetUp);
  game.userUin = 0;
});

const FRIENDS_ROOM = 22452;
const { GT_Online, GT_TeamUpOnline } = GameTypes;

test.each([
  { kind: 'a duel', type: GT_Online, room: 0, status: [1, 2], verdicts: [950, 'Lose'] },
  {
    kind: 'a match',
    type: GT_Online,
    room: 0,
    status: [1, 1, 3, 2],
    verdicts: [950, 500, 'Playing', 'Lose'],
  },
  {
    kind: 'teams',
    type: GT_TeamUpOnline,
    room: 0,
    status: [1, 1, 2, 2],
    verdicts: [950, 500, 'Lose', 'Lose'],
  },
  {
    kind: 'a team whose partner has left',
    type: GT_TeamUpOnline,
    room: 0,
    status: [1, 2, 2, 2],
    verdicts: [950, 'Lose', 'Lose', 'Lose'],
  },
  { kind: 'two friends', type: GT_Online, room: FRIENDS_ROOM, status: [1, 2], verdicts: ['Win', 'Lose'] },
  {
    kind: 'friends',
    type: GT_Online,
    room: FRIENDS_ROOM,
    status: [1, 1, 2, 2],
    verdicts: ['1st', '2nd', 'Lose', 'Lose'],
  },
  {
    kind: 'friends who have left one alone',
    type: GT_Online,
    room: FRIENDS_ROOM,
    status: [1, 2, 2],
    verdicts: ['1st', 'Lose', 'Lose'],
  },
])('the settlement of $kind reads $verdicts', ({ type, room, status, verdicts }) => {
  settle(type, status, room);
  const said = onlineLines().map(({ verdict }) => (typeof verdict === 'number' ? verdict : textOf(verdict)));
  expect(said).toEqual(verdicts);
  expect(onlineOutcome()).toBe('won');
});

test('a match that goes on for this player is neither won nor lost', () => {
  settle(GT_Online, [3, 1, 1, 2]);
  expect(onlineOutcome()).toBe('open');
});

test('who has finished first sees how the others end', async () => {
  await openMatch({ playerNum: 4 });
  settle(GT_Online, [1, 3, 3, 3], FRIENDS_ROOM);
  UIManager.getInstance().ShowWindow(windowID.WindowID_GameOver);
  await until(shown(windowID.WindowID_GameOver));
  expect(rows('GameOver').at(-1)).toBe('Player3 0 0 Playing');
  Object.assign(game.settleResult, { SeatID: [0, 3, 1, 2], PlayerStatus: [1, 1, 2, 2] });
  MessageCenter.sendMessage(MessageIDS.MsgID_Settle);
  expect(rows('GameOver')).toEqual([
    'Player0 0 0 1st',
    'Player3 0 0 2nd',
    'Player1 0 0 Lose',
    'Player2 0 0 Lose',
  ]);
  await wait(0.6);
  await touch('GameOver/ShowAnimation/Cover'); // in its middle the players stand
  expect(shown(windowID.WindowID_GameOver)()).not.toBeNull();
  input.down(1, 5, 5);
  input.up(1, 5, 5);
  expect(shown(windowID.WindowID_GameOver)()).toBeNull();
});

test.each([
  ['three captures, two tokens home, first of four', GT_Online, 4, [0, 1], 3, 2, 17],
  ['nothing done, first of two', GT_Online, 2, [0], 0, 0, 0],
  ['nothing done, but the partner', GT_TeamUpOnline, 4, [1, 0], 0, 0, 5],
  ['first on the small board', GameTypes.GT_MinimapOnline, 2, [0], 1, 1, 4],
] as const)('experience: %s', (_, gameType, playerNum, winID, KickCount, arrivedCount, points) => {
  Object.assign(game, { gameType, playerNum, sceneId: 0 });
  roster.winID = [...winID];
  const self = Object.assign(new PlayerInfoItem(0, 0), { KickCount, arrivedCount });
  earnExperience(self);
  expect(self.AddExp).toBe(points);
});

test('other players of an online match can be asked to be friends', async () => {
  await openMatch({ playerNum: 4 });
  settle(GT_Online, [1, 1, 2, 2]);
  const hall = MirvoFacade.getHallManager();
  const asked: number[] = [];
  let answer = 1;
  // The second player can be asked, the third one refuses, the fourth one is a friend already.
  const known: Record<number, object> = {
    101: { Result: 0, FriendType: 0, isAcceptFriend: 0 },
    102: { Result: 0, FriendType: 0, isAcceptFriend: 1 },
    103: { Result: 0, FriendType: 2, isAcceptFriend: 0 },
  };
  vi.spyOn(hall, 'queryTarvoPersonalInfo').mockImplementation((_parts, player, done) => {
    const info = known[player?.playerUin ?? 0];
    done(info ? 0 : 1, info as never);
  });
  vi.spyOn(hall, 'ReqOPFriendMsgPara').mockImplementation((_source, _operation, uin, done) => {
    asked.push(uin);
    done?.(0, new CRspOpFriendMsgPara().fill({ Result: answer }));
    return 0;
  });
  UIManager.getInstance().ShowWindow(windowID.WindowID_GameOver);
  await until(shown(windowID.WindowID_GameOver));
  await wait(0.5);
  const button = (row: number) => find(`GameOver/Player${row}/showPlayerInfo`);
  const usable = (row: number) => button(row).getComponent(Button)!.interactable;
  expect([0, 1, 2, 3].map((row) => button(row).activeInTree)).toEqual([false, true, true, false]);
  await touch(button(1));
  expect(usable(1)).toBe(true); // the request failed
  answer = 0;
  await touch(button(1));
  await touch(button(2));
  expect([asked, usable(1), usable(2)]).toEqual([[101, 101], false, false]);

  UIManager.getInstance().HideWindow(windowID.WindowID_GameOver);
  UIManager.getInstance().ShowWindow(windowID.WindowID_GameOver);
  expect([usable(1), usable(2)]).toEqual([true, true]);
});

test('the words below the title give way to the hint about the button for friends', async () => {
  await openMatch({ playerNum: 2 });
  settle(GT_Online, [1, 2]);
  game.settleResult.SeatID = [1, 0]; // the other one has won
  const stranger = { Result: 0, FriendType: 0, isAcceptFriend: 0 };
  vi.spyOn(MirvoFacade.getHallManager(), 'queryTarvoPersonalInfo').mockImplementation(
    (_parts, player, done) => done(player ? 0 : 1, stranger as never),
  );
  UIManager.getInstance().ShowWindow(windowID.WindowID_GameOver);
  await until(() => world.canvas?.findDeep('TipsPromt')?.activeInTree, 4);
  const words = find('GameOver/UIGameLose/Words');
  const bubble = boxOf(find('GameOver/TipsPromt/Content'));
  expect([words.opacity, overlap(bubble, boxOf(words))]).toEqual([0, true]);
  expect(overlap(bubble, boxOf(find('GameOver/UIGameLose/Title')))).toBe(false);
  await until(() => !world.canvas?.findDeep('TipsPromt'), 6);
  expect(words.opacity).toBe(255);
});
