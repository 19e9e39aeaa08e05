import { expect, it } from 'vitest';
import { withRooms } from '@/match/online/rooms';

it('what is wanted of rooms before their code has come happens when it is there, in the order asked', async () => {
  const done: string[] = [];
  withRooms(({ EnterLockRoom }) => {
    done.push(`first ${typeof EnterLockRoom}`);
    withRooms(() => done.push('within'));
  });
  withRooms(() => done.push('second'));
  expect(done).toEqual([]);
  await expect.poll(() => done).toEqual(['first function', 'within', 'second']);
});
