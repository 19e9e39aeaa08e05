import { expect, test } from 'vitest';
import { SelfMap } from '@/core/util/SelfMap';
import { SelfSet } from '@/core/util/SelfSet';

test('a map keeps its order, takes 1 and "1" for one key and survives storage', () => {
  const map = new SelfMap<string | number, string>();
  map.set(1, 'old');
  map.set('b', 'second');
  map.set('1', 'new');
  const stored = JSON.stringify(map);
  expect(stored).toBe('{"_elements":[{"key":1,"value":"new"},{"key":"b","value":"second"}]}');

  const restored = new SelfMap<string | number, string>(JSON.parse(stored)._elements);
  expect(restored.keys()).toEqual([1, 'b']);
  expect(restored.delete('1')).toBe(true);
  expect(restored.get(1)).toBeNull();
  expect(restored.size).toBe(1);
});

test('a set counts repeated elements', () => {
  const set = new SelfSet<number | string>([7]);
  set.add('7');
  expect(set.size).toBe(2);
  expect(set.delete(7)).toBe(true);
  expect(set.has(7)).toBe(true);
});
