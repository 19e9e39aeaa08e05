import { beforeEach, describe, expect, it } from 'vitest';
import { QvContext } from '@/mirvo/core/QvContext';
import { eventManager, QvEvt } from '@/mirvo/event';
import { mirvo, startEnvironment } from '@/mirvo/head';
import { QvMsgCacheBuffer } from '@/mirvo/net/QvMsgCacheBuffer';
import { netStateManager } from '@/mirvo/net/QvNetStateChecker';
import { platform } from '@/mirvo/platform';
import { Gateway } from './gateway';

let gateway: Gateway;
const events: unknown[] = [];

beforeEach(() => {
  gateway = new Gateway();
  events.length = 0;
  for (const id of [3010, 3018]) {
    eventManager.addListener<{ prevState: number; curState: number; netIsValid: boolean }>(
      id,
      (_target, { data }) => events.push([id, data.prevState, data.curState, data.netIsValid]),
    );
  }
});

describe('the network', () => {
  it('of a page is looked at every three seconds', () => {
    platform.isOnline = () => false;
    gateway.wait(3000);
    expect(events).toEqual([
      [3018, 6, 0, false],
      [3010, 6, 0, false],
    ]);
  });

  it('of the Android application is the one that it tells', () => {
    let type = 5;
    platform.hasNativeBridge = () => true;
    platform.getAPNType = () => type;
    startEnvironment();
    mirvo.context = new QvContext();
    mirvo.context.eloginChannel = 1;
    netStateManager.start();
    events.length = 0;
    const seen = [3, 4, 0, 99, -1].map((next) => {
      type = next;
      gateway.wait(3000);
      return netStateManager.getNetworkState();
    });
    expect(seen).toEqual([3, 4, 0, 6, 0]);
    // Between two mobile networks only the type changes.
    expect(events.slice(0, 5)).toEqual([
      [3018, 5, 3, true],
      [3010, 5, 1, true],
      [3018, 3, 4, true],
      [3018, 4, 0, false],
      [3010, 1, 0, false],
    ]);
    platform.hasNativeBridge = () => false;
    mirvo.context = undefined;
    startEnvironment();
  });
});

it('keeps fifty messages during a pause, and goes on where it was interrupted', () => {
  const cache = new QvMsgCacheBuffer();
  const seen: number[] = [];
  eventManager.addListener<number>(3004, (_target, { data }) => {
    seen.push(data);
    if (data === 1) {
      cache.setPaused(true);
      cache.cacheWsState(new QvEvt(3004, 100));
    }
  });
  for (let count = 0; count < 51; count++) cache.cacheWsState(new QvEvt(3004, count));
  expect(cache.getCacheCount()).toBe(50);
  cache.replayWSMsgEvent();
  expect([seen, cache.getCacheCount()]).toEqual([[0, 1], 49]);
  cache.setPaused(false);
  cache.replayWSMsgEvent();
  expect([seen.length, seen[2], seen.at(-1)]).toEqual([51, 2, 100]);
});
