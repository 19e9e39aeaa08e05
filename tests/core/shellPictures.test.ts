import { beforeEach, expect, test } from 'vitest';
import { deployment } from '@/core/const/deployment';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { TimerManager } from '@/core/util/TimerManager';
import { computerAvatar } from '@/core/widgets/computerAvatars';
import { FlyCionCtrl } from '@/core/widgets/FlyCionCtrl';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { GameNode, memoryStore, resources, Sprite, setStorage, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { openScene, wait } from '../harness';
import { addAssets } from '../ownAssets';
import '@/models';

beforeEach(() => setStorage(memoryStore()));

test('computer players keep their faces, and newcomers take free ones', () => {
  expect([238, 119, 238].map(computerAvatar)).toEqual([
    'img_avatar_ai_0',
    'img_avatar_ai_1',
    'img_avatar_ai_0',
  ]);
  for (let uin = 2; uin < 10; uin++) computerAvatar(uin);
  expect(computerAvatar(357)).toBe('img_avatar_ai_');
});

test('a sprite ends with the face it was asked for last, whichever arrives last', async () => {
  const waiting = new Map<string, () => void>();
  const picture = (url: string) =>
    new Promise<{ image: unknown; width: number; height: number }>((done, fail) => {
      if (!url.startsWith('https:')) done({ image: null, width: 10, height: 10 });
      else
        waiting.set(url, () => (url.includes('lost') ? fail() : done({ image: url, width: 10, height: 10 })));
    });
  resources.open(nodeAssets(), { picture, roundPicture: picture });
  deployment.portraitHosts = ['pictures.example'];
  await resources.preloadFrame('image/img_avatar_guest');
  const sprite = new GameNode().addComponent(Sprite);
  sprite.frame = 'image/img_avatar_guest';
  for (const name of ['first', 'second'])
    HeadAtlasModel.setPlayerHead(sprite, `https://pictures.example/${name}`);
  await wait(0.02);
  waiting.get('https://pictures.example/second')?.();
  waiting.get('https://pictures.example/first')?.();
  await wait(0.1);
  expect(sprite.spriteFrame?.name).toBe('https://pictures.example/second');

  HeadAtlasModel.setPlayerHead(sprite, 'img_avatar_indian_man_1');
  await wait(0.1);
  expect(sprite.spriteFrame?.name).toBe('img_avatar_indian_man_1');
  HeadAtlasModel.setPlayerHead(sprite, 'https://pictures.example/lost');
  await wait(0.02);
  waiting.get('https://pictures.example/lost')?.();
  await wait(0.1);
  expect(sprite.spriteFrame?.name).toBe('img_avatar_guest');
  // Others' sites are not even asked.
  HeadAtlasModel.setPlayerHead(sprite, 'https://pictures.example.test/spy');
  await wait(0.02);
  expect(waiting.has('https://pictures.example.test/spy')).toBe(false);
});

test('coins count up one after the other, and the last brings the balance', async () => {
  DataModelManager.getModel('SessionModel').loginRes = 0;
  const told: unknown[] = [];
  MessageCenter.addListen(told, (amount) => told.push(amount), MessageIDS.MsgID_AddCoin);
  const queryTarvoPersonalInfo = () => told.push('balance');
  Object.assign(MirvoFacade, { getHallManager: () => ({ queryTarvoPersonalInfo }) });
  addAssets();
  await openScene('Empty');
  const counter = new GameNode('Counter');
  world.canvas?.addChild(counter);
  const coins = FlyCionCtrl.getInstance();
  const fly = () => coins.playMoveCion(100, 10, { x: 0, y: 0 }, counter, () => told.push('finished'));
  fly();
  await wait(0.75);
  expect(told).toEqual([200, 400, 600]);
  await wait(0.5);
  expect(told.splice(0)).toEqual([200, 400, 600, 800, 'balance', 'finished']);

  // A scene that ends takes its coins along: the next ones count from nothing.
  fly();
  await wait(0.55);
  await openScene('Empty');
  world.canvas?.addChild(counter);
  told.length = 0;
  await openScene('Empty');
  const next = new GameNode('Counter');
  world.canvas?.addChild(next);
  coins.playMoveCion(100, 10, { x: 0, y: 0 }, next);
  await wait(0.55);
  expect(told).toEqual([200]);
  TimerManager.removeAllTimeCallBack();
});
