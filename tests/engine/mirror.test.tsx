import type { Container, Sprite as PixiSprite } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { GameNode, instantiate, Label, Mask, Sprite, world } from '@/engine';
import { Look } from '@/engine/Look';
import { type Mirrors, NodeMirror } from '@/engine/pixi/NodeMirror';
import { faults } from '../faults';

// What the renderer asks of its surroundings when it is loaded; Node.js 20 has none.
vi.hoisted(() => vi.stubGlobal('navigator', { userAgent: '', platform: '' }));

const frame = {
  name: 'card',
  picture: { url: '', width: 10, height: 10, scale: 1 },
  rect: [0, 0, 10, 10],
  width: 10,
  height: 10,
} as const;

function mirrored(node: GameNode) {
  const mirrors: Mirrors = {
    changed: [],
    leaving: new Map(),
    unseen: [],
    over: [],
    pixels: 1,
    card: null,
  };
  world.root.addChild(node);
  const { container } = new NodeMirror(node, mirrors);
  /** Takes over all changes and tells how many nodes had any. */
  const update = () => {
    for (let i = 0; i < mirrors.changed.length; i++) mirrors.changed[i]!.update();
    for (const mirror of mirrors.over.splice(0)) mirror.destroy();
    return mirrors.changed.splice(0).length;
  };
  update();
  return { container, update, mirrors };
}

/** The children that stand for nodes, by their place from the left. */
const places = (container: Container) => container.children.map((child) => child.x);

test('the mirror follows the order, the switches and the end of nodes, and touches only what has changed', () => {
  const parent = instantiate(
    <node>
      <node name="one" x={1} />
      <node name="two" x={2} zIndex={1} />
      <node name="three" x={3} active={false} />
      <node name="four" x={4} />
    </node>,
  );
  const { container, update } = mirrored(parent);
  expect(places(container)).toEqual([1, 4, 2]);
  expect(update()).toBe(0);

  parent.find('three')!.active = true;
  parent.find('one')!.zIndex = 5;
  expect(update()).toBe(2); // the parent, and what is new
  expect(places(container)).toEqual([3, 4, 2, 1]);

  const [three] = container.children;
  parent.find('three')!.destroy();
  parent.find('four')!.y = 7;
  update();
  expect([places(container), three!.destroyed, container.children[0]!.y]).toEqual([[4, 2, 1], true, -7]);

  // What happens to a hidden node is there when it shows again.
  const two = parent.find('two')!;
  two.active = false;
  update();
  two.addChild(new GameNode('inner'));
  two.x = 22;
  two.active = true;
  update();
  expect([places(container), container.children[1]!.children.length]).toEqual([[4, 22, 1], 1]);
});

test('looks lie behind the children, in the node’s box, and go with their component', () => {
  const node = instantiate(
    <node width={40} height={20} anchorX={0} anchorY={1}>
      <Sprite />
      <Mask />
      <node x={5} />
    </node>,
  );
  const sprite = node.getComponent(Sprite)!;
  sprite.spriteFrame = frame;
  node.setSize(40, 20);
  const { container, update } = mirrored(node);
  const [picture, mask, child] = container.children;
  expect([picture!.x, picture!.y, picture!.scale.x, picture!.scale.y]).toEqual([0, 0, 4, 2]);
  expect([container.mask, child!.x]).toEqual([mask, 5]);

  sprite.enabled = false;
  node.removeComponent(node.getComponent(Mask)!);
  update();
  expect(container.children).toEqual([child]);
  expect(container.mask).toBeFalsy();
});

test('what is new comes into the picture when all of it is made, and until then nothing goes', () => {
  const parent = instantiate(
    <node>
      <node name="old" x={1} />
    </node>,
  );
  const { container, update, mirrors } = mirrored(parent);
  parent.find('old')!.active = false;
  parent.addChild(
    instantiate(
      <node x={2}>
        <node x={3} />
      </node>,
    ),
  );
  for (let i = 0; i < mirrors.changed.length; i++) mirrors.changed[i]!.makeChildren();
  expect([mirrors.changed.length, places(container)]).toEqual([3, [1]]);
  update();
  expect([places(container), places(container.children[0]!)]).toEqual([[2], [3]]);
});

test('the end of a long list is mirrored after what is seen of it', () => {
  const node = instantiate(
    <node width={100} height={100}>
      <Mask />
      <node name="content" opacity={0}>
        <node name="seen" y={40} width={90} height={30} />
        <node name="below" y={-90} width={90} height={30} />
      </node>
    </node>,
  );
  const { update, mirrors } = mirrored(node);
  const content = node.find('content')!;
  const isMirrored = () => content.children.map(({ view }) => view !== null);
  expect([isMirrored(), mirrors.unseen]).toEqual([[true, false], [content.find('below')]]);
  (content.view as NodeMirror).addUnseen(mirrors.unseen.pop()!);
  update();
  expect([isMirrored(), mirrors.unseen]).toEqual([[true, true], []]);
  // What moves in something transparent needs no frame.
  const hidden = [content, ...content.children].map(({ view }) => (view as NodeMirror).isHidden);
  expect(hidden).toEqual([false, true, true]);
});

test('what lies in a window that has faded away has no part in the picture of the next one', () => {
  const canvas = new GameNode();
  const { update } = mirrored(canvas);
  const fading = () => {
    const node = new GameNode();
    node.leaveSeconds = 1;
    node.addComponent(Sprite).spriteFrame = frame;
    canvas.addChild(node);
    update();
    node.active = false;
    update();
    const mirror = node.view as NodeMirror;
    mirror.leave(0.5);
    (mirror.container.children[0] as PixiSprite).didViewUpdate = false; // as after a frame
    return { node, mirror };
  };
  const former = fading();
  former.mirror.leave(1);
  const next = fading();
  for (const { node } of [next, former]) {
    node.destroy();
    update();
  }
});

test('what cannot be drawn takes nothing else with it', () => {
  const parent = instantiate(
    <node>
      <node x={1}>
        <node x={2} />
      </node>
      <node x={3} />
    </node>,
  );
  parent.children[0]!.addComponent(class extends Look {});
  const { container } = mirrored(parent);
  expect([places(container), places(container.children[0]!)]).toEqual([[1, 3], [2]]);
  expect(faults.splice(0)).toHaveLength(1);
});

test('an empty text has no part in the picture', () => {
  const node = new GameNode();
  node.addComponent(Label);
  expect(mirrored(node).container.children).toEqual([]);
});
