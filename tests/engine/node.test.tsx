import { beforeEach, describe, expect, test } from 'vitest';
import {
  BoundComponent,
  Button,
  Component,
  call,
  delay,
  GameNode,
  input,
  instantiate,
  moveBy,
  sequence,
  TouchBlocker,
  world,
} from '@/engine';
import { faults } from '../faults';

let log: string[] = [];

class Noted extends Component {
  label = '';
  override onLoad() {
    log.push(`load ${this.label}`);
  }
  override start() {
    log.push(`start ${this.label}`);
  }
  override onDestroy() {
    log.push(`destroy ${this.label}`);
  }
}

let stage: GameNode;
beforeEach(() => {
  stage?.destroy();
  stage = new GameNode('stage');
  world.root.addChild(stage);
  log = [];
});

describe('the life of a node', () => {
  const tree = (
    <node name="one">
      <Noted label="one" />
      <node name="two">
        <Noted label="two" />
      </node>
      <node name="off" active={false}>
        <Noted label="off" />
      </node>
    </node>
  );

  test('loads within the activating call in tree order, starts in a later frame, ends at once', () => {
    const node = instantiate(tree);
    expect(log).toEqual([]);
    stage.addChild(node);
    expect(log).toEqual(['load one', 'load two']);
    world.frame(0.01);
    node.find('off')!.active = true;
    expect(log.slice(2)).toEqual(['start one', 'start two', 'load off']);
    node.destroy();
    expect(node.find('two')!.isValid).toBe(false);
    world.frame(0.01);
    expect(log.slice(5)).toEqual(['destroy one', 'destroy two', 'destroy off']);
  });

  test('tells an event once to each who wanted it once', () => {
    const node = new GameNode();
    const told: unknown[] = [];
    function hear(this: unknown) {
      told.push(this);
    }
    node.once('met', hear);
    node.once('met', hear, 'friend');
    node.emit('met');
    node.emit('met');
    expect(told).toEqual([undefined, 'friend']);
  });

  test('nothing of a destroyed node calls back', () => {
    const node = instantiate(tree);
    stage.addChild(node);
    node.getComponent(Noted)!.scheduleOnce(() => log.push('late'), 0.1);
    node.runAction(
      sequence(
        delay(0.1),
        call(() => log.push('late')),
      ),
    );
    node.destroy();
    for (let i = 0; i < 20; i++) world.frame(0.02);
    expect(log).not.toContain('late');
  });
});

test('a component may schedule one of its methods', () => {
  const node = new GameNode();
  stage.addChild(node);
  const owner = node.addComponent(Noted);
  owner.label = 'own';
  owner.scheduleOnce(owner.onDestroy);
  world.frame(0.01);
  world.frame(0.01);
  expect(log).toContain('destroy own');
});

test('a scheduled callback that fails is reported and holds up nothing else of the frame', () => {
  const node = new GameNode();
  stage.addChild(node);
  const owner = node.addComponent(Noted);
  owner.schedule(() => {
    throw new Error('broken callback');
  });
  owner.scheduleOnce(() => log.push('went on'));
  world.frame(0.01);
  world.frame(0.01);
  expect(faults.splice(0)).toHaveLength(2);
  expect(log).toContain('went on');
});

describe('actions', () => {
  test.each([60, 15])('a chain of 50 moves of 0.01 s takes 0.5 s at %i frames a second', (rate) => {
    const node = new GameNode();
    stage.addChild(node);
    let moves = 0;
    let frames = 0;
    const move = () => {
      if (moves++ < 50) node.runAction(sequence(moveBy(0.01, 1, 0), call(move)));
    };
    move();
    while (moves <= 50) {
      world.frame(1 / rate);
      frames++;
    }
    expect(frames / rate).toBeGreaterThanOrEqual(0.5);
    expect(frames / rate).toBeLessThan(0.5 + 1.01 / rate);
    expect(node.x).toBeCloseTo(50);
  });

  test('a stopped chain does not go on, not even from its own callback', () => {
    const node = new GameNode();
    stage.addChild(node);
    node.runAction(
      sequence(
        call(() => node.stopAllActions()),
        call(() => log.push('went on')),
      ),
    );
    world.frame(1);
    expect(log).toEqual([]);
  });
});

describe('touches', () => {
  const tap = (x: number, y: number) => {
    input.down(1, x, y);
    input.up(1, x, y);
  };
  const button = (name: string, interactable = true) => {
    const node = instantiate(
      <node name={name} x={100} y={100} width={80} height={80}>
        <Button interactable={interactable} />
      </node>,
    );
    node.on('click', () => log.push(name));
    stage.addChild(node);
    return node;
  };

  test('the topmost button takes them; a disabled one lets them through; a cover does not', () => {
    button('low');
    const high = button('high');
    tap(100, 100);
    high.getComponent(Button)!.interactable = false;
    tap(130, 130);
    expect(log).toEqual(['high', 'low']);
    const cover = instantiate(
      <node x={100} y={100} width={200} height={200} opacity={0}>
        <TouchBlocker />
      </node>,
    );
    stage.addChild(cover);
    tap(100, 100);
    expect(log).toEqual(['high', 'low']);
  });

  test('follow turned and mirrored parents', () => {
    const node = button('turned');
    stage.rotation = 90;
    stage.scaleX = -2;
    // (100, 100) becomes (-200, 100), then a quarter clockwise (100, 200).
    expect(node.toWorld()).toEqual({ x: expect.closeTo(100), y: expect.closeTo(200) });
    tap(100, 200);
    expect(log).toEqual(['turned']);
  });

  test('reach the method named after the node', () => {
    class Panel extends BoundComponent {
      _closeBtn!: GameNode;
      _onCloseBtnTouchEnd() {
        log.push(`close ${this._closeBtn.name}`);
      }
    }
    stage.addChild(
      instantiate(
        <node>
          <Panel />
          <node name="inner">
            <node name="_closeBtn" width={10} height={10} />
          </node>
        </node>,
      ),
    );
    tap(0, 0);
    expect(log).toEqual(['close _closeBtn']);
  });
});
