import { beforeAll, expect, test } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { UserLocalDataKey } from '@/core/const/UserLocalDataKey';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label, memoryStore, resources, setSoundOutput, setStorage, sound, storage, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { find, startGame, time, touch, until, visible, wait } from '../harness';

const { LocalSavedData, ConfigsType } = ConstDefine;

const shipped = nodeAssets();
const isOnScreen = (name: string) => visible().some((path) => path.includes(name));
const isIn = (scene: string) => world.sceneName === scene && !world.changing;

let heard: string[] = [];

// All of the game is compiled here.
beforeAll(async () => {
  const names = [
    ...Object.values(LocalSavedData),
    ...Object.values(UserLocalDataKey),
    ...Object.values(ConfigsType).map(({ cfg }) => cfg),
    'AiHeadUrlData',
    'ClassicGuideKey',
    'GameLocalRecordModel0',
    'Language',
    'SaveCurrentWeekTiem',
  ];
  setStorage(memoryStore(names.map((name) => [name, '{"damaged'])));
  const { [`config/${ConfigsType.TarvoCommonCfg.cfg}`]: _lost, ...json } = shipped.manifest.json;
  resources.open({ ...shipped, manifest: { ...shipped.manifest, json } });
  setSoundOutput({
    play: ({ name }) => {
      heard.push(name);
      return { stop: () => {}, setVolume: () => {} };
    },
    resume: () => {},
  });
  await startGame();
  await until(() => isOnScreen('_BtnLocal'));
  await wait(1);
}, 60_000);

/** Sets up a local game of two and starts it. */
async function play(): Promise<void> {
  if (isOnScreen('_BtnLocal')) await touch('_BtnLocal');
  await wait(1);
  await touch('_P2');
  await touch('_EnterGame');
}

async function leave(): Promise<void> {
  DataModelManager.getModel('PlayerInfoModel').ExitGame();
  await until(() => isIn('SelectGame'));
  await wait(1);
}

test('a match that cannot be loaded leads back to its set-up, says so, and can be tried again', async () => {
  resources.open({
    ...shipped,
    loadModule: async (path) => {
      if (path === 'scenes/MainGamePlay') throw new Error('the line is dead');
      return shipped.loadModule(path);
    },
  });
  await play();
  await until(() => isOnScreen('TipsManage') && !UIManager.getInstance().isShowLoaing());
  expect(find('ShowBgText').getComponent(Label)?.text).toBe('Please check your network connection.');
  expect(isIn('SelectGame')).toBe(true);
  resources.open(shipped);
  await play();
  await until(() => isIn('MainGamePlay'));
  await leave();
});

/** Has the files of a prefab stay away until the returned function is called. */
function keepAway(missing: string): () => void {
  let come = () => {};
  const coming = new Promise<void>((resolve) => {
    come = resolve;
  });
  const loadModule = async (path: string) => {
    if (path === missing) await coming;
    return shipped.loadModule(path);
  };
  resources.open({ ...shipped, loadModule });
  return come;
}

/** Until then an answer is waited for. */
const untilLate = () => time.advance(2000);

test('a window whose files stay away is told of, holds no other back, and opens when they have come', async () => {
  const { WindowID_Setting, WindowID_AboutPanel } = windowID;
  const windows = UIManager.getInstance();
  const come = keepAway('prefabs/SetPanel');
  windows.ShowWindow(WindowID_Setting);
  untilLate();
  await until(() => isOnScreen('TipsManage'));
  expect([windows.isAnyOpen, windows.isShowLoaing()]).toEqual([true, false]); // the lobby's own one
  windows.ShowWindow(WindowID_AboutPanel);
  await until(() => windows.GetWindow(WindowID_AboutPanel));
  windows.HideWindow(WindowID_AboutPanel);
  come();
  await until(() => windows.GetWindow(WindowID_Setting));
  windows.HideWindow(WindowID_Setting);
  resources.open(shipped);
});

test('a scene whose files stay away leads back to the old one after a while, and says so', async () => {
  await until(() => !isOnScreen('TipsManage'));
  const { scene } = world;
  const come = keepAway('scenes/LoginApp');
  SceneManager.loadSceneResource('LoginApp');
  untilLate();
  await until(() => isOnScreen('TipsManage'));
  expect([isIn('SelectGame'), world.scene === scene]).toEqual([true, false]);
  come();
  resources.open(shipped);
  await wait(1);
  expect(isIn('SelectGame')).toBe(true);
});

test('with a full store the player can play, and keeps his settings for this run', async () => {
  const full = memoryStore(storage.keys().map((key) => [key, storage.getItem(key) as string]));
  full.setItem = () => {
    throw new Error('QuotaExceededError');
  };
  setStorage(full);
  LocalManager.allowSound = false;
  await play();
  await until(() => isIn('MainGamePlay'));
  await wait(5);
  await leave();
  expect([isOnScreen('_EnterGame'), LocalManager.allowSound]).toEqual([true, false]);
  setStorage(memoryStore());
});

test('the music is silent in a match and goes on in the lobby; without sounds no touch clicks', async () => {
  const track = sound.music;
  expect([track?.name, sound.musicVolume]).toEqual(['MainDuzAdadi', 1]);
  LocalManager.allowSound = false;
  heard = [];
  await play();
  await until(() => isIn('MainGamePlay'));
  await wait(1);
  expect([heard, sound.musicVolume]).toEqual([[], 0]);
  await leave();
  expect([heard, sound.musicVolume, sound.music]).toEqual([[], 1, track]);
});
