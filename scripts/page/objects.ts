import type { GamePage } from '../../tests/browser/harness';

/** How many objects are alive in the page once what nobody needs has been cleaned away. */
export async function countObjects(game: GamePage): Promise<number> {
  const session = await game.page.context().newCDPSession(game.page);
  await session.send('HeapProfiler.collectGarbage');
  const { result } = await session.send('Runtime.evaluate', { expression: 'Object.prototype' });
  const { objects } = await session.send('Runtime.queryObjects', {
    prototypeObjectId: result.objectId ?? '',
  });
  const count = await session.send('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    functionDeclaration: 'function () { return this.length; }',
  });
  await session.detach(); // and with it what it holds
  return count.result.value;
}
