import { expect, it } from 'vitest';
import type { QvStruct } from '@/mirvo/xerl';
import type { Request } from '@/protocol/request';
import { TestPlayer, testServers } from './TestPlayer';

const modules = import.meta.glob<Record<string, unknown>>('../../src/protocol/lobby/*.ts', { eager: true });

/** Every request of the hall. */
const requests = Object.values(modules)
  .flatMap((module) => Object.values(module))
  .filter(
    (item): item is Request<InstanceType<Request<never, never>>, QvStruct> =>
      typeof item === 'function' && 'answer' in item,
  );

/** What nothing in the game sends, and what ends the player. */
const others = ['CReqReportShareInfoMsgPara', 'CReqDelPlayerInfoMsgPara'];

it('answers every request, also an empty one', () => {
  const { servers, errors } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const used = requests.filter(({ name }) => !others.includes(name));
  expect(used.length).toBeGreaterThan(50);
  for (const request of used) ann.ask(request.MsgID, new request(), request.answer);
  expect(errors).toEqual([]);
});
