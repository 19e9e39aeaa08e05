import { readdirSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { expect, test } from 'vitest';

/** The folders of the game from the ground up. Each sees what lies below it; those of one floor don't see each other. */
const FLOORS = [
  'base gameName',
  'records',
  'protocol',
  'mirvo engine',
  'core',
  'text',
  'ui',
  'hosts',
  'hall',
  'login',
  'player',
  'shop',
  'social',
  'rewards',
  'chat',
  'match',
  'lobby',
  'models',
  'tables',
  'game',
  'main',
  'opening',
].map((floor) => floor.split(' '));

/** All that the servers know of the game. */
const SHARED = /^src\/(base|records|protocol)(\/|$)/;

const floorOf = (path: string) => {
  const [, name = ''] = path.split('/');
  return FLOORS.findIndex((floor) => floor.includes(name.replace(/\.tsx?$/, '')));
};

/** Why a file must not import another one; undefined where it may. */
function refusal(file: string, target: string): string | undefined {
  const [side, folder] = file.split('/');
  if (target === 'pixi.js') {
    if (file.startsWith('src/engine/pixi/')) return;
    return `${file} imports PixiJS: only src/engine/pixi/ draws. Give the node a component instead.`;
  }
  if (!/^(src|server)\//.test(target) || target.startsWith(`${side}/${folder}/`)) return;
  const told = `${file} imports ${target}`;
  if (side === 'server') {
    if (target.startsWith('server/') || SHARED.test(target)) return;
    return `${told}: the servers share only src/base, src/records and src/protocol with the game. A message belongs into src/protocol/, a rule into server/.`;
  }
  if (target.startsWith('server/')) return `${told}: game and server share only what lies in src/protocol/.`;
  const floor = floorOf(file);
  const below = floorOf(target);
  if (floor < 0) return `${file} stands on no floor: give its folder one in tests/floors.test.ts.`;
  if (below < floor) return;
  return `${told}, which does not lie below it: what both need belongs into src/${folder}/ or deeper; what happens above is heard as an event, and windows are opened by their ids.`;
}

/** What a file imports, with its folder where it is one of the project's. */
function importsOf(file: string): string[] {
  const code = readFileSync(file, 'utf8');
  const found = code.matchAll(
    /^(?:import|export|\})[^'"\n]*['"]([^'"]+)['"];?$|\bimport\(['"]([^'"]+)['"]\)/gm,
  );
  return [...found].map(([, fixed, later]) => {
    const path = (fixed ?? later) as string;
    if (path.startsWith('@/')) return `src/${path.slice(2)}`;
    return path.startsWith('.') ? posix.join(file, '..', path) : path;
  });
}

/** Where each model and behaviour is that can be asked for by its name. */
function homesOf(files: string[]): Map<string, string> {
  const homes = new Map<string, string>();
  for (const file of files) {
    const registered = readFileSync(file, 'utf8').matchAll(
      /^(?:DataModel|LogicUnit)Manager\.register\(\s*'(\w+)'/gm,
    );
    for (const [, name = ''] of registered) homes.set(name, file);
  }
  return homes;
}

/** The names by which a file asks for models and behaviours. */
function lookUpsOf(file: string): string[] {
  const found = readFileSync(file, 'utf8').matchAll(/\bget(?:Model|Behavior)\(\s*'(\w+)'/g);
  return [...found].map(([, name = '']) => name);
}

function sources(folder: string): string[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.tsx?$/.test(name) && !name.includes('node_modules'))
    .map((name) => `${folder}/${name.replaceAll('\\', '/')}`);
}

test('no folder imports from a floor above its own', () => {
  const files = readdirSync('.').flatMap((name) => (/^(src|server)$/.test(name) ? sources(name) : []));
  const refused = files.flatMap((file) => importsOf(file).flatMap((target) => refusal(file, target) ?? []));
  expect(refused).toEqual([]);
});

test('no model or behaviour is asked for from below', () => {
  const files = sources('src');
  const homes = homesOf(files);
  const refused = files.flatMap((file) =>
    lookUpsOf(file).flatMap((name) => {
      const home = homes.get(name);
      return home ? (refusal(file, home) ?? []) : `${file} asks for ${name}, which nobody registers.`;
    }),
  );
  expect(refused).toEqual([]);
});

test('an import that goes up is refused, whatever its form', () => {
  const cases: [file: string, target: string, allowed: boolean][] = [
    ['src/match/board/moves.ts', 'src/shop/BackpackDataModel', true],
    ['src/shop/BuyCoin.ts', 'src/match/board/moves', false],
    ['src/mirvo/boot.ts', 'src/engine', false],
    ['src/core/util/host.ts', 'src/game', false],
    ['src/protocol/lobby/mail.ts', 'src/records', true],
    ['src/protocol/lobby/mail.ts', 'src/mirvo/platform', false],
    ['src/mirvo/net/link.ts', 'src/protocol/heads', true],
    ['server/game/rules.ts', 'src/match/state/boardGeometry', false],
    ['server/game/rules.ts', 'src/protocol/logic/cast', true],
    ['src/hall/HallManager.ts', 'server/hall/mail', false],
    ['src/lobby/main/TopBar.tsx', 'pixi.js', false],
  ];
  for (const [file, target, allowed] of cases) {
    expect(refusal(file, target) === undefined, `${file} -> ${target}`).toBe(allowed);
  }
});
