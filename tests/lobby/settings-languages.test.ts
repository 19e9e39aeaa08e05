import { beforeAll, expect, test } from 'vitest';
import { SceneManager } from '@/core/scene/SceneManager';
import { world } from '@/engine';
import { languages } from '@/lobby/settings/languages';
import { selectTable } from '@/text';
import { find, startGame, touch, until, wait } from '../harness';
import { faults } from './textFaults';
import { openLobby, tap } from './visit';

// All of the game is compiled here.
beforeAll(startGame, 60_000);

test.each(languages.map(({ lanKey }) => lanKey))('every text has its room in %s', async (table) => {
  selectTable(table);
  await openLobby();
  const found: Record<string, string[]> = {};
  const look = (window: string) => {
    found[window] = faults(find(window));
  };
  look('MainSelectPanel1');
  await tap('_BtnSet');
  look('SetPanel');
  await tap('_Help');
  for (const tab of ['_Classic', '_TeamUp', '_PowerUp', '_MiniMap']) {
    await tap(`HelpPanel/${tab}`);
    look('HelpPanel');
  }
  await tap('HelpPanel/_BtnClose');
  await tap('SetPanel/btn_Close');
  await tap('_BtnLocal');
  look('Offline2Panel');
  await tap('Offline2Panel/_BtnReturn');
  await tap('_BtnComputer');
  look('ComputerPanel');
  await tap('ComputerPanel/_P4');
  await tap('_Normal');
  await touch('_EnterGame');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  await wait(3);
  look('PlayerManager');
  expect(Object.entries(found).filter(([, texts]) => texts.length > 0)).toEqual([]);
});
