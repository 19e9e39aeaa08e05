import { beforeAll, expect, test } from 'vitest';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { GameManager } from '@/core/scene/GameManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { application, input, memoryStore, setStorage, storage, world } from '@/engine';
import { openSavedGame } from '@/match/save/openSavedGame';
import type { SavedGame } from '@/match/save/records';
import { interruptedGame, savedComputerGame, savedGames } from '@/match/save/savedGames';
import { giveTurn } from '@/match/state/turn';
import { startGame, touch, until, wait } from '../harness';
import { canRoll, choices, choose, dice, game, openMatch, place, places, roll, roster, rules } from './play';

beforeAll(startGame, 60_000);

const isInLobby = () =>
  world.sceneName !== 'MainGamePlay' && !world.changing && roster.players().length === 0;

/** Leaves the match as it stands, and begins to load it from its stored text. */
async function leaveAndLoad(restored: () => void): Promise<void> {
  const text = JSON.stringify(rules().getSaveData());
  roster.ExitGame();
  await until(isInLobby);
  openSavedGame(JSON.parse(text) as SavedGame, restored);
}

async function reload(): Promise<void> {
  let isRestored = false;
  await leaveAndLoad(() => {
    isRestored = true;
  });
  await until(() => isRestored);
}

test('a loaded match offers the same choice, with the same counts', async () => {
  await openMatch({ playerNum: 3 });
  place(0, 10, 20, 56);
  place(2, 33);
  Object.assign(roster.getPlayer(0)!, { KickCount: 3, BeKickedCount: 1, arrivedCount: 1 });
  await roll(0, 4);
  expect(choices(0)).toEqual([0, 1]);
  await reload();
  expect([choices(0), places(0), places(2)]).toEqual([
    [0, 1],
    [10, 20, 56, -1],
    [33, -1, -1, -1],
  ]);
  expect(roster.getPlayer(0)).toMatchObject({
    KickCount: 3,
    BeKickedCount: 1,
    arrivedCount: 1,
    nickName: 'Priya',
  });
  expect(canRoll()).toBeUndefined();
  await choose(0, 1);
  await until(() => canRoll() === 1, 3);
  expect(places(0)[1]).toBe(24);
});

test.each([
  { when: 'before the first roll', face: 0, seconds: 0, next: 0, token: 10, victim: 2 },
  { when: 'while the die rolls', face: 4, seconds: 0.4, next: 0, token: 28, victim: -1 },
  { when: 'while the token walks to a capture', face: 4, seconds: 1.2, next: 0, token: 28, victim: -1 },
  { when: 'when the turn has passed', face: 3, seconds: 2, next: 2, token: 27, victim: 2 },
])('a match that is left $when goes on there', async ({ face, seconds, next, token, victim }) => {
  await openMatch({ playerNum: 2 });
  const from = face ? 24 : 10;
  place(0, from);
  place(2, 2);
  if (face) {
    game.GMDiceCount = face;
    await touch(dice().throwBtn.node);
    game.GMDiceCount = 0;
    await wait(seconds);
  }
  await reload();
  await until(() => canRoll() === next, 4);
  await wait(3);
  expect([places(0)[0], places(2)[0], canRoll()]).toEqual([token, victim, next]);
});

test('the third six in the air ends the turn after loading, too', async () => {
  await openMatch({ playerNum: 2 });
  place(0, 5, 30);
  for (const token of [0, 1]) {
    await roll(0, 6);
    await choose(0, token);
  }
  await until(() => canRoll() === 0);
  game.GMDiceCount = 6;
  await touch(dice().throwBtn.node);
  game.GMDiceCount = 0;
  await reload();
  await until(() => canRoll() === 2, 1);
  expect(places(0)).toEqual([11, 36, -1, -1]);
});

test('places are in their order whoever took them', async () => {
  await openMatch({ gameType: GameTypes.GT_SixLocal, playerNum: 6 });
  for (const seat of [4, 2, 0]) {
    place(seat, 82, 82, 82, 81);
    giveTurn(game, seat);
    roster.setPlayerState(seat, PlayerStates.PS_PlayDice);
    await roll(seat, 1);
    await wait(1);
  }
  expect(roster.winID).toEqual([4, 2, 0]);
  await reload();
  expect(roster.winID).toEqual([4, 2, 0]);
  await until(() => canRoll() === 1, 1);
  place(1, 82, 82, 82, 81);
  await roll(1, 1);
  await wait(1);
  expect([roster.winID, roster.getPlayer(1)?.rank]).toEqual([[4, 2, 0, 1], 3]);
});

test('the player saves when he leaves, and names what he saves', async () => {
  await openMatch({ playerNum: 2 });
  const ShowWindow = UIManager.getInstance().ShowWindow;
  let dialog: { editName: string; setIsChecked(name: string): void } | undefined;
  UIManager.getInstance().ShowWindow = ((id: number, args: typeof dialog) => {
    if (id === windowID.WindowID_AlertLeaveLocalGamePanel) dialog = args;
  }) as typeof ShowWindow;
  for (const change of [(name: string) => name, () => ' Sunday ']) {
    rules().onExitGame();
    dialog!.setIsChecked(change(dialog!.editName));
  }
  UIManager.getInstance().ShowWindow = ShowWindow;
  const [named, timed] = savedGames.list().map((saved) => saved.game.savedName);
  expect([named, timed]).toEqual(['Sunday', expect.stringMatching(/^\d\d\/\d\d\/\d{4} \d\d:\d\d:\d\d$/)]);
  await until(() => !world.changing && world.sceneName !== 'MainGamePlay');
});

test('whoever turns back before a loaded match goes on has not lost it', async () => {
  await openMatch({ playerNum: 2 });
  let isTaken = false;
  await leaveAndLoad(() => {
    isTaken = true;
  });
  while (!game.gameCtrl) await wait(0.01);
  rules().onExitGame();
  await until(isInLobby);
  await wait(1);
  expect(isTaken).toBe(false);
});

test('a computer player goes on with its turn', async () => {
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2, playerTypes: [1, 2] });
  place(2, 10);
  await roll(0, 1);
  await until(() => game.CurSeat === 2, 1);
  await wait(0.3);
  savedComputerGame.write(rules().getSaveData());
  await reload();
  await until(() => canRoll() === 0, 20);
  expect(places(2)).not.toEqual([10, -1, -1, -1]);
  expect(savedComputerGame.read()?.gameInfo.CurSeat).toBe(2);
});

test.each([
  { answer: '_ConfirmBtn', isSaved: true, record: null },
  { answer: '_CancelBtn', isSaved: false, record: 100 },
])(
  'whoever leaves the computer and answers with $answer finds his game: $isSaved',
  async ({ answer, isSaved, record }) => {
    savedComputerGame.remove();
    storage.removeItem('RobotClassic0');
    await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2, playerTypes: [1, 2] });
    MessageCenter.sendMessage('ExitGame');
    await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
    await touch(`Alert/${answer}`);
    await until(() => !world.changing && world.sceneName !== 'MainGamePlay');
    expect(savedComputerGame.read() !== undefined).toBe(isSaved);
    expect(LocalManager.getRobotClassic()).toBe(record);
  },
);

test('a game that cannot be stored is not left', async () => {
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2, playerTypes: [1, 2] });
  const store = memoryStore();
  setStorage({
    ...store,
    setItem: () => {
      throw new Error('full');
    },
  });
  MessageCenter.sendMessage('ExitGame');
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
  await touch('Alert/_ConfirmBtn');
  await wait(1);
  setStorage(store);
  expect([world.sceneName, canRoll()]).toEqual(['MainGamePlay', 0]);
});

test.each([
  { against: 'people', gameType: GameTypes.GT_Local, playerTypes: [1, 1] },
  { against: 'the computer', gameType: GameTypes.GT_Computer, playerTypes: [1, 2] },
])(
  'a match against $against outlives a page that is thrown away, and is never there twice',
  async (setup) => {
    setStorage(memoryStore());
    const stored = () =>
      [...savedGames.list().map(({ game }) => game), savedComputerGame.read()].filter(Boolean);
    /** What the next start of the game finds. */
    const nextStart = () => {
      interruptedGame.rescue();
      interruptedGame.rescue();
      return stored();
    };
    await openMatch({ ...setup, playerNum: 2 });
    place(0, 10);
    application.emit('hide');
    application.emit('show');
    expect(nextStart()).toEqual([]);

    application.emit('hide'); // a closing page tells it twice
    application.emit('hide');
    expect(nextStart()).toMatchObject([
      { gameInfo: { CurSeat: 0 }, playersInfo: [{ PlanePosIndex: [10, 0, 0, 0] }, {}] },
    ]);
    application.emit('show');

    setStorage(memoryStore());
    roster.ExitGame();
    application.emit('hide');
    expect(nextStart()).toEqual([]);
    application.emit('show');
    await until(isInLobby);
  },
);

test('the question on leaving the computer can be taken back', async () => {
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2, playerTypes: [1, 2] });
  const isAsked = () => UIManager.getInstance().GetWindow(windowID.WindowID_Alert) !== null;
  const waysBack = [
    () => world.root.getComponentInChildren(GameManager)?.onKeyDown('GoBack'),
    () => input.down(1, 360, 1200) && input.up(1, 360, 1200),
  ];
  for (const turnBack of waysBack) {
    MessageCenter.sendMessage('ExitGame');
    await until(isAsked);
    await wait(0.5);
    input.down(1, 360, 700); // on the message itself
    input.up(1, 360, 700);
    expect(isAsked()).toBe(true);
    turnBack();
    expect(isAsked()).toBe(false);
  }
  await wait(1);
  expect([world.sceneName, canRoll()]).toEqual(['MainGamePlay', 0]);
});
