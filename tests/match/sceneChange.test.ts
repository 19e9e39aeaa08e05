import { beforeAll, expect, test } from 'vitest';
import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { setSoundOutput, world } from '@/engine';
import { enterLocalMatch } from '@/match/state/enterLocalMatch';
import { startGame, time, touch, until, wait } from '../harness';
import { addAssets } from '../ownAssets';
import { canRoll, dice, game, openMatch, place, roster, rules } from './play';

beforeAll(startGame);

const { PT_NORMAL, PT_ROBOT } = PLAYER_TYPE;
const { Game_Scene_Name: MATCH, Select_Scene_Name: LOBBY } = SceneManager;

/** Lets frames pass without waiting for what loads. */
function play(seconds: number): void {
  for (let i = 0; i < seconds * 60; i++) {
    time.advance(1000 / 60);
    world.frame(1 / 60);
  }
}

test.each([
  { when: 'while the die rolls', seconds: 0.1 },
  { when: 'while a token walks', seconds: 1.1 },
])(
  'a match that is left $when rests behind a slow load, and takes no message of the next scene',
  async ({ when, seconds }) => {
    const sounds: string[] = [];
    setSoundOutput({
      play: (clip) => {
        sounds.push(clip.name);
        return { stop() {}, setVolume() {} };
      },
      resume() {},
    });
    let arrive = () => {};
    const empty = { node: {}, parts: [], children: [{ node: { name: 'Canvas' }, parts: [], children: [] }] };
    const slow = new Promise<typeof empty>((done) => {
      arrive = () => done(empty);
    });
    addAssets({ [`scenes/${when}`]: slow });
    await openMatch({
      gameType: GameTypes.GT_Computer,
      playerNum: 4,
      playerTypes: [PT_NORMAL, PT_ROBOT, PT_ROBOT, PT_ROBOT],
    });
    place(0, 10);
    game.GMDiceCount = 5;
    await touch(dice().throwBtn.node);
    game.GMDiceCount = 0;
    await wait(seconds);
    expect(sounds.at(-1)).toBe(seconds < 1 ? 'tarvo_role' : 'tarvo_jump');

    sounds.length = 0;
    const heard: string[] = [];
    MessageCenter.addListen(heard, () => heard.push(world.sceneName), 'InitTipsSwitch');
    SceneManager.loadSceneResource(when, () => MessageCenter.delListen(heard));
    MessageCenter.sendMessage('InitTipsSwitch');
    play(10);
    expect([world.sceneName, sounds, heard]).toEqual([MATCH, [], []]);

    // A window that comes up meanwhile goes with its scene.
    UIManager.getInstance().ShowWindow(windowID.WindowID_Alert, { mainText: 'Wait' });
    play(1);
    arrive();
    await until(() => world.sceneName === when);
    expect([heard, UIManager.getInstance().isShowWindow()]).toEqual([[when], false]);
    setSoundOutput(undefined);
  },
);

test('who leaves a match that is still loading comes back to the lobby', async () => {
  SceneManager.returnSelectScene();
  await until(() => world.sceneName === LOBBY && !SceneManager.isChanging());
  SceneManager.loadSceneResource(MATCH);
  let left = false;
  roster.ExitGame(() => {
    left = true;
  });
  await until(() => left);
  await wait(1);
  expect(world.sceneName).toBe(LOBBY);
});

test('a match whose files do not come leaves nothing to the next one', async () => {
  SceneManager.returnSelectScene();
  await until(() => !SceneManager.isChanging());
  addAssets({ 'prefabs/SixGamePanel': undefined });
  const names = ['Ann', 'Ben', 'Cem', 'Dee', 'Eva', 'Finn'];
  enterLocalMatch({ gameType: GameTypes.GT_SixLocal, playerNum: 6, color: 2, names });
  game.reconnectState = true; // as for a saved one
  await until(() => !SceneManager.isChanging(), 60);
  expect([world.sceneName, roster.players()]).toEqual([LOBBY, []]);

  const playerTypes = [PT_NORMAL, PT_ROBOT, PT_ROBOT, PT_ROBOT];
  enterLocalMatch({ gameType: GameTypes.GT_Computer, playerNum: 4, color: 2, names, playerTypes });
  await until(() => rules() && canRoll() === 0);
  expect(roster.players().map(({ playerType }) => playerType)).toEqual(playerTypes);
});
