/*
 * Pins down the exact texts that the number, time and string helpers of `UITool` and `UIUtil`
 * write, along with their byte conversion, the allow lists and the chat commands. The first table
 * feeds plain values through one function after another. The later tests take what needs more
 * setup: a real label, a round trip through bytes, or the deployment settings. Only the last test
 * changes shared state, namely the command word and the pay options.
 */
import { expect, test } from 'vitest';
import { deployment } from '@/core/const/deployment';
import { typeOf } from '@/core/util/typeOf';
import { UITool } from '@/core/util/UITool';
import { UIUtil } from '@/core/util/UIUtil';
import { GameNode, Label } from '@/engine';
import { VantryFbModel } from '@/shop/VantryFbModel';

// The functions are handed over detached from their classes, so they have to work without `this`.
// The cases sit around the steps of each form: 99,999 is still written out while 100,050 becomes
// 100K, and digits are cut off, not rounded, as 1,009,999 gives 1M.
test.each<[(value: never) => unknown, [value: unknown, text: unknown][]]>([
  [
    UITool.FormatCoins2,
    [
      [-5, '-'],
      [0, '0'],
      [99_999, '99,999'],
      [100_050, '100K'],
      [100_999, '100.9K'],
      [1_009_999, '1M'],
      [1_200_000, '1.2M'],
      [10_050_000, '10.05M'],
      [123_456_789, '123.4M'],
      [1_234_567_890, '1234M'],
    ],
  ],
  [
    UITool.FormatCoins1,
    [
      [999, '999'],
      [1234, '1.234K'],
      [1_000_000, '1M'],
    ],
  ],
  [
    UITool.FormatGoods3,
    [
      [0, ''],
      [1_000_000, '1,000,000'],
      [1_000_001, '1M'],
    ],
  ],
  [UITool.FormatNum, [[1234567.5, '1,234,567.5']]],
  [
    UITool.getCoolingTimeStr,
    [
      [0, ''],
      [75, '01:15'],
      [6000, '100:00'],
      ['75', ''],
    ],
  ],
  [
    UIUtil.fromatLeftTime,
    [
      [90_000_000, '1d 1h'],
      [86_400_000, '1 d'],
      [3_600_000, '1 h'],
      [90_000, '1m 30s'],
      [59_999, '59 s'],
    ],
  ],
  [
    UITool.getSliptText,
    [
      ['ABCDEFGHIJKLM', 'ABCDEFGHIJKL'],
      ['一二三四五六七', '一二三四五六'],
      ['ABCDEFGHIJK😀', 'ABCDEFGHIJK'],
      [undefined, 'undefined'],
    ],
  ],
  [
    typeOf,
    [
      [null, 'null'],
      [[1], 'array'],
      [new Date(0), 'date'],
      [new Map(), 'object'],
    ],
  ],
])('%o writes its values', (write, cases) => {
  // The value stands in both pairs so that a failure names the input as well as the text.
  for (const [value, text] of cases) expect([value, write(value as never)]).toEqual([value, text]);
});

test('percentages and durations keep their forms', () => {
  expect(UIUtil.calInteger2Percent(1, '3')).toBe('33.33%');
  expect([UIUtil.calInteger2Percent('x', 2), UIUtil.calInteger2Percent(1, 0)]).toEqual(['-', '0%']);
  // 93,784 s are 26 h, 3 min and 4 s, so the hours run on past a day. An unknown form such as 7
  // gives `undefined`.
  expect([UIUtil.fromatTime(93_784_000), UIUtil.fromatTime(3_600_000, 1), UIUtil.fromatTime(0, 7)]).toEqual([
    '26:03:04',
    '1 h',
    undefined,
  ]);
  const now = 1_800_000_000;
  expect(UIUtil.formatTimestamp(now)).toBe(UIUtil.formatTimestamp(now * 1000));
  // The pattern leaves the day's last digit, the hour and the minute open, because they depend on
  // the time zone of the machine.
  expect(UIUtil.formatTimestamp(now, ' ', '-')).toMatch(/^2027-01-1\d \d\d-\d\d-00$/);
});

test('texts are broken and cut to their labels, never inside an emoji', () => {
  expect(UIUtil.autoLine('Good game, well played my friend', 15)).toBe('Good game, well\nplayed my\nfriend');
  expect(UIUtil.autoLine('Supercalifragilistic yes', 15)).toBe('Supercalifragil\nistic yes');
  // An emoji takes two UTF-16 units, so a second one would make 4 in a line of 3.
  expect(UIUtil.autoLine('😀😀😀', 3)).toBe('😀\n😀\n😀');
  const label = new GameNode().addComponent(Label);
  UIUtil.labelMaxWidth(label, 'Alexandrina the Great', 160);
  expect(label.text).toMatch(/^Alex.*\.\.\.$/);
  expect(label.textWidth).toBeLessThanOrEqual(160);
  UIUtil.labelMaxWidth(label, 'Al', 160);
  expect(label.text).toBe('Al');
});

test('bytes keep every text', () => {
  expect(UITool.stringToByte('é')).toEqual([0xc3, 0xa9]);
  // Each half of the surrogate pair is written as three bytes of its own, where standard UTF-8 has
  // four for the whole.
  expect(UITool.stringToByte('😀')).toHaveLength(6);
  for (const text of ['नमस्ते 😀', 'plain']) expect(UITool.byteToString(UITool.stringToByte(text))).toBe(text);
  // Reading also takes the standard four-byte form, and drops a character whose last byte is
  // missing.
  expect(UITool.byteToString([...new TextEncoder().encode('€😀'), 0xe2, 0x82])).toBe('€😀');
});

test('an allow list shuts out whom it does not name', () => {
  // An empty list admits nobody, and the text '42' does not match the number 42.
  expect([UITool.isUinCtrl([], 42), UITool.isUinCtrl(['42'], 42), UITool.isUinCtrl([7], 42)]).toEqual([
    false,
    false,
    true,
  ]);
  expect([UITool.isVersionCtrl(['1.6'], '1.6.7'), UITool.isVersionCtrl([''], '1.6.7')]).toEqual([
    false,
    true,
  ]);
});

test('only a whole command is kept from the chat, and none without an access word', () => {
  const word = deployment.chatCommandWord;
  const run = (text: string) => UIUtil.CheckStringSaveLocalData(text)?.tipStr;
  expect([run(`${word}-ClearDayCache`), run(`hi ${word}-ClearDayCache`), run(`${word}-Other`)]).toEqual([
    'ClearDayCache',
    undefined,
    undefined,
  ]);
  // The number at the end of the command arrives as `sandbox` in the pay options.
  run(`${word}-UzpjdqCctfllw-2`);
  expect(VantryFbModel.iPayOptions()).toMatchObject({ sandbox: 2 });
  deployment.chatCommandWord = '';
  expect(run('-ClearDayCache')).toBeUndefined();
  // `deployment` is one shared object, so the word has to be put back.
  deployment.chatCommandWord = word;
});
