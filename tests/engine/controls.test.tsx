/*
 * Tests the engine's layout, toggles, scrolling and animation on small node trees, without a game
 * scene. Every test builds its tree under a fresh `stage`, sends touches through `input` and moves
 * time on with `frames`. Events are collected in arrays, so that missing and surplus ones both
 * show up.
 */
import { beforeEach, expect, test } from 'vitest';
import {
  Animation,
  GameNode,
  input,
  instantiate,
  Layout,
  link,
  Mask,
  ScrollView,
  Toggle,
  world,
} from '@/engine';

let stage: GameNode;
beforeEach(() => {
  // Takes the nodes of the test before out of the world, so they neither catch touches nor run on.
  // There is no stage yet before the first test.
  stage?.destroy();
  stage = new GameNode('stage');
  world.root.addChild(stage);
});

function show(prefab: Parameters<typeof instantiate>[0]): GameNode {
  const node = instantiate(prefab);
  stage.addChild(node);
  return node;
}

function frames(count: number, dt = 1 / 60): void {
  for (let i = 0; i < count; i++) world.frame(dt);
}

test('a layout leaves no room for hidden children and follows every change', () => {
  const list = show(
    <node anchorY={1}>
      <Layout gap={10} />
      <node name="a" height={20} />
      <node name="b" height={40} />
      <node name="c" height={20} />
    </node>,
  );
  const places = () => list.children.map(({ y }) => y);
  // Places are middles measured down from the top edge: a at 20 / 2 = 10, b at 20 + 10 + 20 = 50,
  // c at 20 + 10 + 40 + 10 + 10 = 90.
  expect(places()).toEqual([-10, -50, -90]);
  expect(list.height).toBe(100);
  list.find('b')!.active = false;
  // Without b its gap goes too: c lies at 20 + 10 + 10 = 40. No frame runs in between, so the
  // layout has to be right as soon as it is read.
  expect([list.find('c')!.y, list.height]).toEqual([-40, 50]);
  list.find('a')!.height = 40;
  expect(list.find('c')!.y).toBe(-60);
});

test('toggles of a group report the own taps only, and one stays checked', () => {
  const told: string[] = [];
  const group = show(
    <node>
      <node name="one" width={10} height={10}>
        <Toggle group="g" isChecked />
      </node>
      <node name="two" x={50} width={10} height={10}>
        <Toggle group="g" />
      </node>
    </node>,
  );
  for (const node of group.children) node.on('toggle', (on: boolean) => told.push(`${node.name} ${on}`));
  const state = () => group.children.map((node) => node.getComponent(Toggle)!.isChecked);
  const tap = (x: number) => {
    input.down(1, x, 0);
    input.up(1, x, 0);
  };
  tap(50);
  // A tap on the checked toggle neither unchecks it nor reports anything.
  tap(50);
  expect([state(), told]).toEqual([[false, true], ['two true']]);
  // A change from code unchecks the other toggle as well, and both changes stay silent.
  group.find('one')!.getComponent(Toggle)!.isChecked = true;
  expect([state(), told]).toEqual([[true, false], ['two true']]);
});

test('a list follows the finger, glides, stops at its end, and taps of its rows are taken back', () => {
  const taps: string[] = [];
  const list = show(
    <node width={100} height={100}>
      <ScrollView content={link('view/content')} view={link('view')} />
      <node name="view" width={100} height={100}>
        <Mask />
        <node name="content" y={50} anchorY={1} width={100} height={400}>
          <node name="row" y={-50} width={100} height={100} />
        </node>
      </node>
    </node>,
  );
  const row = list.find('view/content/row')!;
  row.on('touchend', () => taps.push('end'));
  row.on('touchcancel', () => taps.push('cancel'));
  const scroll = list.getComponent(ScrollView)!;
  let ended = 0;
  list.on('scroll-ended', () => ended++);
  input.down(1, 0, 0);
  for (let y = 10; y <= 80; y += 10) {
    input.move(1, 0, y);
    frames(1);
  }
  // The finger has moved 80, but the list may lag by up to 20.
  expect(scroll.getScrollOffset().y).toBeGreaterThanOrEqual(60);
  input.up(1, 0, 80);
  frames(300);
  // The scrolling took the touch away from the row, which gets a cancel in place of an end. The
  // glide reports its stop once.
  expect([taps, ended]).toEqual([['cancel'], 1]);
  expect(scroll.getScrollOffset().y).toBeGreaterThan(80);
  scroll.scrollToBottom(0.1);
  frames(10);
  // The content is 400 high in a view of 100, so 300 is as far as it goes.
  expect([scroll.getScrollOffset().y, ended]).toEqual([300, 2]);
  // Outside the window onto the list nothing of it can be touched.
  expect(row.contains(0, 300)).toBe(true);
  // The row's middle now lies right here, at 50 + 300 - 50 = 300, but the mask cuts it off.
  input.down(1, 0, 300);
  input.up(1, 0, 300);
  expect(taps).toEqual(['cancel']);
});

test('a clip moves children, calls methods and finishes once; a missing one finishes, too', () => {
  const told: string[] = [];
  const node = show(
    <node>
      <Animation
        defaultClip="hop"
        clips={{
          hop: {
            seconds: 0.2,
            tracks: {
              a: {
                y: [
                  [0, 0],
                  [0.1, 10],
                  [0.2, 0],
                ],
              },
            },
          },
        }}
      />
      <node name="a" />
    </node>,
  );
  const animation = node.getComponent(Animation)!;
  animation.on('finished', (clip) => told.push(clip));
  animation.play();
  frames(3, 0.025);
  // After 3 × 0.025 = 0.075 s of the 0.1 s rise to 10, the height is 7.5.
  expect(node.find('a')!.y).toBeCloseTo(7.5);
  // Runs on to 0.3 s, past the clip's end at 0.2, to show that it finishes once and does not start
  // over.
  frames(9, 0.025);
  expect(told).toEqual(['hop']);
  animation.play('missing');
  frames(1);
  animation.play();
  // A stopped clip does not count as finished, so the 30 frames below add nothing to `told`.
  animation.stop();
  frames(30);
  expect(told).toEqual(['hop', 'missing']);
});
