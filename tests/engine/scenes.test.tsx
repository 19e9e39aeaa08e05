import { expect, test } from 'vitest';
import { Component, resources, world } from '@/engine';
import type { AssetSource } from '@/engine/assets';
import { faults } from '../faults';

let log: string[] = [];

class Noted extends Component {
  label = '';
  persists = false;
  override onLoad() {
    log.push(`load ${this.label}`);
    if (this.persists) world.addPersistent(this.node);
  }
  override start() {
    log.push(`start ${this.label}`);
  }
  override onDestroy() {
    log.push(`destroy ${this.label}`);
  }
}

const scenes: Record<string, unknown> = {
  'scenes/One': (
    <node>
      <node name="Canvas">
        <Noted label="one" />
      </node>
      <node name="Manager">
        <Noted label="manager" persists />
      </node>
    </node>
  ),
  'scenes/Two': (
    <node>
      <node name="Canvas">
        <Noted label="two" />
      </node>
    </node>
  ),
};

class Broken extends Component {
  set label(_text: string) {
    throw new Error('broken');
  }
}
scenes['scenes/Faulty'] = (
  <node>
    <Broken label="any" />
  </node>
);

const source: AssetSource = {
  manifest: {
    json: {},
    picture: {},
    atlas: {},
    sound: {},
    font: {},
    prefab: { 'scenes/One': 'One.tsx', 'scenes/Two': 'Two.tsx', 'scenes/Faulty': 'Faulty.tsx' },
  },
  loadJson: async () => null,
  loadModule: async (path) => ({ default: scenes[path] }),
  url: ({ file }) => file,
};

async function run(): Promise<string[]> {
  log = [];
  for (let i = 0; i < 5; i++) {
    await resources.settled();
    world.frame(0.02);
  }
  return log;
}

test('a scene change keeps its order, one at a time, and the persistent node stays the first', async () => {
  resources.open(source);
  world.loadScene('One', () => log.push('launched one'));
  expect(await run()).toEqual(['load one', 'load manager', 'launched one', 'start one', 'start manager']);

  world.loadScene('Two', () => {
    log.push('launched two');
    world.loadScene('One', () => log.push('launched one'));
  });
  expect(await run()).toEqual([
    'destroy one',
    'load two',
    'launched two',
    'start two',
    'destroy two',
    'load one',
    'launched one',
    'start one',
  ]);
  expect(world.root.children.map((node) => node.name)).toEqual(['Manager', 'One']);
});

test('what is missing or faulty reaches its callback as an error, and the old scene goes on', async () => {
  resources.open(source);
  const answers: string[] = [];
  world.loadScene('Three', (error) => answers.push(String(error)));
  world.loadScene('Faulty', (error) => answers.push(String(error)));
  resources.load('config/../../secret', 'json', (error) => answers.push(String(error)));
  resources.load('scenes/Two', 'prefab', (error) => answers.push(String(error)));
  await run();
  expect(answers.sort()).toEqual([
    'Error: The scene "Faulty" is faulty: Error: broken',
    'Error: There is no json "config/../../secret"',
    'Error: There is no prefab "scenes/Three"',
    'null',
  ]);
  expect([world.sceneName, world.scene?.isValid, world.changing, faults]).toEqual(['One', true, false, []]);
});
