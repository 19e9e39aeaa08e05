import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { expect, test } from 'vitest';
import { GameNode, resources, Sprite } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';

test('whoever looks through a long list keeps only the faces that he still sees', async () => {
  setFlagsFromString('--expose-gc');
  const clean = runInNewContext('gc') as () => void;
  const pause = () => new Promise((resolve) => setTimeout(resolve, 20));
  const images: WeakRef<object>[] = [];
  const roundPicture = async () => {
    const image = { points: new Uint8Array(1000) };
    images.push(new WeakRef(image));
    return { image, width: 10, height: 10 };
  };
  resources.open(nodeAssets(), { roundPicture });
  const row = new GameNode().addComponent(Sprite);
  const show = (face: number) =>
    new Promise<void>((shown) => {
      const address = `https://pictures.example/${face}.jpg`;
      const take = (_error: unknown, frame: Sprite['spriteFrame']) => {
        row.spriteFrame = frame;
        shown();
      };
      resources.loadRemotePicture(address, take, 'roundPicture');
    });
  for (let face = 0; face < 100; face++) await show(face);
  await pause();
  clean();
  await pause();
  expect(images.flatMap((image, face) => (image.deref() ? face : []))).toEqual([99]);
  // He is still there for others, and who has gone comes anew.
  await show(99);
  expect(images.length).toBe(100);
  await show(0);
  expect(images.length).toBe(101);
});
