import { beforeEach, describe, expect, test } from 'vitest';
import {
  Component,
  EditBox,
  escapeMarkup,
  GameNode,
  input,
  instantiate,
  Label,
  RichText,
  world,
} from '@/engine';
import { readMarkup } from '@/engine/text/markup';

let stage: GameNode;
beforeEach(() => {
  stage?.destroy();
  stage = new GameNode('stage');
  world.root.addChild(stage);
});

function labelIn(width: number, height: number, fields: Partial<Label>): Label {
  const node = new GameNode();
  const label = node.addComponent(Label);
  Object.assign(label, { size: 40, weight: 800, ...fields });
  if (label.overflow !== 'grow') node.setSize(width, height);
  stage.addChild(node);
  return label;
}

/** What a reader sees, a text for each line. */
const linesOf = (label: Label) =>
  label.layout.lines.map((line) => line.pieces.map((piece) => piece.text).join(''));

describe('a text in a box', () => {
  const sentence = 'One for all and all for one';

  test('gives its size to the node when it grows', () => {
    const label = labelIn(0, 0, { text: 'Play' });
    const before = label.node.width;
    expect(before).toBe(label.textWidth);
    label.text = 'Play\nagain';
    expect(label.node.width).toBeGreaterThan(before);
    expect(label.node.height).toBe(2 * 1.2 * 40);
  });

  test.each([
    ['is set smaller until it fits', { overflow: 'shrink' }, 400, [sentence], [24, 40]],
    [
      'then goes on in a second line',
      { overflow: 'shrink' },
      250,
      ['One for all and all for', 'one'],
      [24, 24],
    ],
    ['wraps at its own size', { overflow: 'wrap' }, 350, ['One for all and all', 'for one'], [40, 40]],
    [
      'is set smaller for its most lines',
      { overflow: 'wrap', maxLines: 2 },
      250,
      ['One for all', 'and all for one'],
      [24, 40],
    ],
    ['is cut', { overflow: 'cut' }, 250, ['One for all a…'], [40, 40]],
  ] as const)('%s', (_, fields, width, lines, [least, most]) => {
    const label = labelIn(width, 60, { text: sentence, align: 'left', ...fields });
    expect(linesOf(label)).toEqual(lines);
    expect(label.textWidth).toBeLessThanOrEqual(width + 0.01);
    expect(label.layout.size).toBeGreaterThanOrEqual(least);
    expect(label.layout.size).toBeLessThanOrEqual(most);
  });

  test('breaks a word that is wider than the box only when smaller letters do not help', () => {
    expect(linesOf(labelIn(200, 60, { text: 'Einstellungen', overflow: 'wrap' }))).toEqual(['Einstellungen']);
    expect(linesOf(labelIn(100, 60, { text: 'Einstellungen', overflow: 'wrap' })).join('')).toBe(
      'Einstellungen',
    );
  });

  test('begins wrapped Arabic lines at the right, and leaves names where they are', () => {
    const text = 'مرحبا بالجميع في اللعبة';
    expect(labelIn(200, 60, { text, overflow: 'wrap', align: 'left' }).alignPart).toBe(1);
    expect(labelIn(200, 60, { text, overflow: 'cut', align: 'left' }).alignPart).toBe(0);
  });
});

describe('a text with tags', () => {
  test.each([
    ['a <b>b', [{ text: 'a ' }, { text: 'b', weight: 800 }]],
    ['<color=#f00>a</b></color>b', [{ text: 'a', color: 0xff0000 }, { text: 'b' }]],
    [
      '<b><u>a</b>b</u>',
      [
        { text: 'a', weight: 800, underline: true },
        { text: 'b', underline: true },
      ],
    ],
    ['1 < 2 <x> &lt;b&gt;', [{ text: '1 < 2 <x> <b>' }]],
    [escapeMarkup('<b> & &lt;'), [{ text: '<b> & &lt;' }]],
    ['<img src="common/coin"/>5', [{ text: '', picture: 'common/coin' }, { text: '5' }]],
    ["<color=#535BBF click='go'>a</color>", [{ text: 'a', color: 0x535bbf, click: 'go' }]],
  ])('%s', (text, runs) => {
    expect(readMarkup(text, 600)).toEqual(runs.map((run) => ({ weight: 600, picture: undefined, ...run })));
  });

  test('calls the method of the run that is touched', () => {
    const called: string[] = [];
    class Links extends Component {
      terms() {
        called.push('terms');
      }
      privacy() {
        called.push('privacy');
      }
    }
    const text =
      'I accept the <on click="terms">terms</on> and everything in the <on click="privacy">policy</on>';
    const node = instantiate(
      <node>
        <RichText text={text} />
        <Links />
      </node>,
    );
    stage.addChild(node);
    for (const x of [node.width / 2 - 10, -node.width / 2 + 10, -node.width / 2 + 0.3 * node.width]) {
      input.down(1, x, 0);
      input.up(1, x, 0);
    }
    expect(called).toEqual(['privacy', 'terms']);
  });
});

test('an edit box tells what the player writes, within its limit, and not what the code sets', () => {
  const node = new GameNode();
  const box = node.addComponent(EditBox);
  box.maxLength = 5;
  const heard: unknown[] = [];
  node.on('changed', (text: string) => heard.push(text));
  node.on('editing-ended', (text: string, byEnter: boolean) => heard.push([text, byEnter]));
  stage.addChild(node);
  box.text = 'Lucas the first';
  expect([box.text, heard]).toEqual(['Lucas', []]);
  box.edit();
  box.write('Amira!');
  box.endEditing(true);
  box.endEditing(true);
  expect(heard).toEqual(['Amira', ['Amira', true]]);
});
