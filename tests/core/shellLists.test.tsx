import { beforeEach, expect, test } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { LoopScrollView } from '@/core/widgets/LoopScrollView';
import { LoopScrow } from '@/core/widgets/LoopScrow';
import { ScrollHelper } from '@/core/widgets/ScrollHelper';
import { Arrangement, Pivot, UIGrid } from '@/core/widgets/UIGrid';
import {
  Component,
  type GameNode,
  input,
  instantiate,
  link,
  type Prefab,
  registerComponent,
  ScrollView,
  world,
} from '@/engine';
import { List } from '@/ui';
import { wait } from '../harness';

class Row extends Component {}
registerComponent('TestRow', Row);
const row: Prefab = (
  <node name="Row" width={400} height={100}>
    <Row />
  </node>
);

function show(prefab: Prefab): GameNode {
  const node = instantiate(prefab);
  world.root.addChild(node);
  return node;
}
beforeEach(() => world.root.destroyAllChildren());

/** The data rows that are to be seen, from the top, by their place in the view. */
function seen(list: GameNode, rows: Map<GameNode, number>): number[] {
  const inView = [...rows].filter(([node]) => {
    const { y } = node.toWorld();
    return node.active && Math.abs(y - list.y) < list.height / 2 + node.height / 2 - 1;
  });
  return inView.sort(([one], [other]) => other.y - one.y).map(([, index]) => index);
}

test('ten nodes show any part of ten thousand rows', async () => {
  const list = show(<List row={row} pitch={100} width={400} height={800} />);
  const loop = list.getComponent(LoopScrow) as LoopScrow;
  const rows = new Map<GameNode, number>();
  loop.initData(10_000, (_slot, index, cell) => rows.set(cell, index));
  expect(loop.itemCount).toBeLessThanOrEqual(10);
  expect(seen(list, rows)).toEqual([0, 1, 2, 3, 4, 5, 6, 7]);

  loop.scrollTo(500_050);
  await wait(0.1);
  expect(seen(list, rows)).toEqual([5000, 5001, 5002, 5003, 5004, 5005, 5006, 5007, 5008]);

  // A fling from there: no row is ever missing.
  input.down(1, 0, 0);
  for (let y = 0; y < 600; y += 100) {
    input.move(1, 0, y);
    await wait(0.016);
  }
  input.up(1, 0, 600);
  for (let i = 0; i < 30; i++) {
    await wait(0.016);
    const now = seen(list, rows);
    expect(now.length).toBeGreaterThanOrEqual(8);
    expect(now).toEqual(now.map((_, place) => (now[0] as number) + place));
  }
  expect(seen(list, rows)[0]).toBeGreaterThan(5010);

  loop.initData(3, (_slot, index, cell) => rows.set(cell, index));
  expect(seen(list, rows)).toEqual([0, 1, 2]);
  loop.updateCount(5);
  expect(seen(list, rows)).toEqual([0, 1, 2, 3, 4]);
});

test('a grid is as long as its lines', () => {
  const list = show(<List row={row} pitch={100} perLine={4} cellWidth={110} width={440} height={300} />);
  const loop = list.getComponent(LoopScrow) as LoopScrow;
  loop.initData(9, () => {});
  expect(loop.scrowView.content?.height).toBe(300);
  expect(loop.items.slice(0, 5).map(({ x, y }) => [x, y])).toEqual([
    [-165, -50],
    [-55, -50],
    [55, -50],
    [165, -50],
    [-165, -150],
  ]);
});

test.each([
  [149, 1, true],
  [151, 2, true],
  [100.5, 1, false],
])('pages left at %d come to rest on page %d', async (offset, page, moves) => {
  const pages = show(
    <node width={100} height={100}>
      <ScrollView horizontal vertical={false} content={link('Content')} />
      <ScrollHelper origiItem={row} cellWidth={100} isEndedMove />
      <node name="Content" />
    </node>,
  ).getComponent(ScrollHelper) as ScrollHelper;
  const told: unknown[] = [];
  pages.Init(6);
  await wait(0.1);
  pages.OnOffsetFun = () => told.push('moves');
  pages.OnEndedFun = (index) => told.push(index);
  pages.scrollTo(offset);
  await wait(0.7);
  expect(told).toEqual(moves ? ['moves', page] : [page]);
});

/** A chat whose rows are 100 high, but for every tenth. */
function chat() {
  const node = show(
    <node width={400} height={500}>
      <ScrollView content={link('Content')} />
      <LoopScrollView origiItem={row} itemCount={10} />
      <node name="Content" />
    </node>,
  );
  const list = node.getComponent(LoopScrollView) as LoopScrollView;
  const rows = new Map<GameNode, number>();
  list.initObj('TestRow');
  const render = (_slot: number, index: number, { node: cell }: Component, bind: boolean) => {
    cell.height = index % 10 === 0 ? 150 : 100;
    if (bind) rows.set(cell, index);
  };
  return { list, render, seen: () => seen(node, rows), view: list.scrowView };
}
const { ToBottom, DontScroll } = ConstDefine.ChatScrollType;

test('a chat opens at its newest row, and brings the others as one scrolls', async () => {
  const { list, render, seen, view } = chat();
  list.initData(100, render, ToBottom);
  expect(view.content?.height).toBe(100 * 100 + 10 * 50);
  expect(seen()).toEqual([95, 96, 97, 98, 99]);
  view.scrollToTop(1);
  await wait(1.2);
  expect(seen()).toEqual([0, 1, 2, 3, 4]);
  view.scrollToBottom();
  await wait(0.1);
  expect(seen()).toEqual([95, 96, 97, 98, 99]);

  list.addData(101);
  expect(seen()).toEqual([96, 97, 98, 99, 100]);
});

test('who reads older rows is left alone by new ones, and can scroll to them', async () => {
  const { list, render, seen, view } = chat();
  list.initData(50, render, ToBottom);
  view.scrollToOffset(0, 2000);
  await wait(0.1);
  const before = seen();
  list.initData(53, render, DontScroll);
  await wait(0.1);
  expect(seen()).toEqual(before);
  for (let i = 0; i < 4; i++) {
    view.scrollToBottom();
    await wait(0.1);
  }
  expect(seen()).toEqual([48, 49, 50, 51, 52]);
  expect(view.getScrollOffset().y).toBe(view.getMaxScrollOffset().y);
});

test('a short chat hides the rest of its rows, and grows', async () => {
  const { list, render, seen } = chat();
  list.initData(2, render, ToBottom);
  expect(seen()).toEqual([0, 1]);
  list.initData(12, render, DontScroll);
  expect(seen()).toEqual([0, 1, 2, 3, 4]);
});

test.each([
  [Pivot.TopLeft, Arrangement.Horizontal, '0,0 100,0 0,-100 100,-100 0,-200'],
  [Pivot.Center, Arrangement.Horizontal, '-50,100 50,100 -50,0 50,0 -50,-100'],
  [Pivot.BottomRight, Arrangement.Vertical, '-200,100 -200,0 -100,100 -100,0 0,100'],
])('a grid with pivot %d, arrangement %d', (pivot, arrangement, places) => {
  const node = show(
    <node>
      <UIGrid maxPerLine={2} pivot={pivot} arrangement={arrangement} />
      {[1, 2, 3, 4, 5].map((name) => (
        <node name={String(name)} />
      ))}
    </node>,
  );
  expect(node.children.map(({ x, y }) => `${x + 0},${y + 0}`).join(' ')).toBe(places);
});
