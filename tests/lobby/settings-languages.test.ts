import { beforeAll, expect, test } from 'vitest';
import { SceneManager } from '@/core/scene/SceneManager';
import { type GameNode, Label, world } from '@/engine';
import { languages } from '@/lobby/settings/languages';
import { selectTable } from '@/text';
import { find, startGame, touch, until, wait } from '../harness';
import { openLobby, tap } from './visit';

/** Height of letters, in sizes. */
const LETTER = 0.7;

interface Line {
  text: string;
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** The lines of a label, upright in the world. */
function linesOf(label: Label): Line[] {
  const { node, layout } = label;
  const corner = { x: -node.width * node.anchorX, y: node.height * (1 - node.anchorY) };
  return layout.lines.map(({ pieces, width }, index) => {
    const { x, y } = label.linePlace(index);
    const half = (layout.size * LETTER) / 2;
    const ends = [0, width * layout.size].map((along, end) =>
      node.toWorld(corner.x + x + along, corner.y - y + (end ? half : -half)),
    );
    const [xs, ys] = [ends.map((end) => end.x), ends.map((end) => end.y)];
    return {
      text: pieces.map(({ text }) => text).join(''),
      left: Math.min(...xs),
      right: Math.max(...xs),
      top: Math.max(...ys),
      bottom: Math.min(...ys),
    };
  });
}

/** Texts below a node that are cut, or lie over one another. */
function faults(root: GameNode): string[] {
  const labels = root
    .getComponentsInChildren(Label)
    .filter(({ node, text }) => node.activeInTree && text.trim());
  const lines = labels.flatMap(linesOf);
  const cut = lines.filter(({ text }) => /…|\.\.\./.test(text)).map(({ text }) => text);
  const crossing = lines.flatMap((one, index) =>
    lines
      .slice(index + 1)
      .filter(
        (other) =>
          Math.min(one.right, other.right) - Math.max(one.left, other.left) > 1 &&
          Math.min(one.top, other.top) - Math.max(one.bottom, other.bottom) > 1,
      )
      .map((other) => `${one.text} x ${other.text}`),
  );
  return [...cut, ...crossing];
}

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
