import { beforeAll, expect, test } from 'vitest';
import { Label, setSoundOutput, world } from '@/engine';
import { startGame, until } from '../harness';
import { canRoll, choose, openMatch, place, roll } from './play';

/** Sounds by their names, and the hint on the board in quotes, in the order in which the player gets them. */
const log: string[] = [];
setSoundOutput({
  play({ name }) {
    log.push(name.replace('tarvo_', ''));
    return { stop() {}, setVolume() {} };
  },
  resume() {},
});

let hint = '';
function noteHint(): void {
  const remark = world.root.findDeep('Remark');
  const text = remark?.activeInTree ? remark.getComponentInChildren(Label)?.text : undefined;
  if (text && text !== hint) log.push(`"${text}"`);
  hint = text ?? '';
}

beforeAll(startGame, 60_000);

test('a player hears every step and every capture, and is told of his chances', async () => {
  await openMatch({ playerNum: 2 });
  /** What a touch brings until a seat may roll. */
  const after = async (touched: Promise<void>, next: number) => {
    await touched;
    noteHint();
    await until(() => {
      noteHint();
      return canRoll() === next;
    });
    return log.splice(0).join(' ');
  };
  /** What a roll brings until the player has to choose. */
  const rolled = async (face: number) => {
    await roll(0, face);
    noteHint();
    return log.splice(0).join(' ');
  };
  log.length = 0;
  expect(await rolled(6)).toBe('role');
  expect(await after(choose(0, 0), 0)).toBe('moveout');
  expect(await after(roll(0, 3), 2)).toBe('role jump jump jump turn');
  expect(await after(roll(2, 2), 0)).toBe('role turn');
  place(0, 3, 20);
  place(2, 50); // four steps in front of the second token
  expect(await rolled(4)).toBe('role "Kick this token!"');
  expect(await after(choose(0, 1), 0)).toBe('jump jump jump jump hit');
  place(0, 3, 24, 54);
  expect(await rolled(2)).toBe('return_A role');
  expect(await after(choose(0, 2), 0)).toBe('jump jump reach');
  expect(await rolled(5)).toBe('role');
  expect(await after(choose(0, 0), 2)).toMatch(/^jump jump jump jump jump safe "All star .*" turn$/);
});
