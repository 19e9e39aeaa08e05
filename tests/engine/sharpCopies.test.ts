import { expect, test, vi } from 'vitest';

// What the renderer asks of its surroundings when it is loaded; Node.js 20 has none.
vi.hoisted(() => vi.stubGlobal('navigator', { userAgent: '', platform: '' }));

test('the card still takes the sharper copy of a picture after an update of the renderer', async () => {
  await import('@/engine/pixi/sharpCopies');
  const { generateTextureBatchBitGl } = await import('pixi.js');
  const { main = '' } = generateTextureBatchBitGl(16).fragment ?? {};
  expect(main.match(/texture\(uTextures\[\d+\], vUV, -0\.4\)/g)).toHaveLength(16);
});
