import { beforeEach, expect, test } from 'vitest';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import '@/core/session/SessionModel';
import { memoryStore, setSoundOutput, setStorage, sound } from '@/engine';
import { wait } from '../harness';

const manager = UISoundManager.getInstance();
const [LOBBY, OTHER] = ['MainDuzAdadi', 'effect/XXL/xxl_music'];
const { Effect_comm_click: CLICK } = AudioEffectName;
let heard: string[] = [];

beforeEach(() => {
  setStorage(memoryStore());
  DataModelManager.getModel('SessionModel').isInBackground = false;
  heard = [];
  setSoundOutput({
    play: (clip) => {
      heard.push(clip.name);
      return { stop: () => heard.push(`${clip.name} stopped`), setVolume: () => {} };
    },
    resume: () => {},
  });
});

test('an effect sounds unless the player or the background forbids it; the latest play can be stopped', async () => {
  LocalManager.allowSound = false;
  manager.playEffect(CLICK);
  LocalManager.allowSound = true;
  DataModelManager.getModel('SessionModel').isInBackground = true;
  manager.playEffect(CLICK);
  await wait(0.1);
  expect(heard).toEqual([]);
  DataModelManager.getModel('SessionModel').isInBackground = false;
  manager.playEffect(CLICK);
  await wait(0.05);
  manager.playEffect(CLICK);
  await wait(0.02);
  manager.stopEffect(CLICK);
  expect(heard).toEqual(['tarvo_click', 'tarvo_click', 'tarvo_click stopped']);
});

test('what is asked for several times at once, or while it still comes, is heard once', async () => {
  const { Effect_fei_jin_bi: COIN } = AudioEffectName;
  for (let coins = 0; coins < 5; coins++) manager.playEffect(COIN);
  await wait(0.1);
  expect(heard).toEqual(['tarvo_gift_getcoin']);
  manager.playEffect(COIN);
  await wait(0.1);
  expect(heard).toHaveLength(2);
});

test('music is muted and comes back where it was; only another track begins anew', async () => {
  manager.playMusic(LOBBY);
  manager.stopMusic();
  await wait(0.1);
  expect([heard, sound.musicVolume]).toEqual([['MainDuzAdadi'], 0]);

  LocalManager.allowMusic = false;
  manager.playMusic(LOBBY);
  expect(sound.musicVolume).toBe(0);
  LocalManager.allowMusic = true;
  manager.playMusic(LOBBY);
  expect([heard, sound.musicVolume]).toEqual([['MainDuzAdadi'], 1]);

  // Asked for and taken back before it has arrived.
  manager.playMusic(OTHER);
  manager.playMusic(LOBBY);
  await wait(0.1);
  expect(heard).toEqual(['MainDuzAdadi']);

  // Whoever comes back to the game hears what he has left.
  manager.playMusic(OTHER);
  await wait(0.1);
  manager.pauseMusic();
  manager.continueMusic(LOBBY);
  expect([heard.at(-1), sound.musicVolume]).toEqual(['xxl_music', 1]);
});
