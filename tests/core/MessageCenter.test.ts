import { afterEach, expect, test } from 'vitest';
import { MessageCenter } from '@/core/event/MessageCenter';
import type { EventId } from '@/core/event/MessageIDS';
import { application, Component, GameNode } from '@/engine';
import { faults } from '../faults';

const heard: string[] = [];
const listeners: object[] = [];

/** Any payload for any id: these tests are about the way, not the content. */
const send = MessageCenter.sendMessage.bind(MessageCenter) as (
  id: EventId,
  data?: unknown,
  cacheable?: boolean,
) => void;

function listen(id: EventId, name: string, then?: (listener: object) => void, listener: object = {}): object {
  listeners.push(listener);
  MessageCenter.addListen(
    listener,
    (data) => {
      heard.push(data === undefined ? name : `${name}:${data}`);
      then?.(listener);
    },
    id,
  );
  return listener;
}

afterEach(() => {
  MessageCenter.clearAllCacheMessage();
  MessageCenter.setGlobalCacheMessage(false);
  for (const listener of listeners.splice(0)) MessageCenter.delListen(listener);
  heard.length = 0;
});

test('the newest registration hears first, and both callbacks of one listener are kept', () => {
  const controller = listen('Cast', 'base');
  listen('Cast', 'derived', undefined, controller);
  send('Cast', 6);
  expect(heard).toEqual(['derived:6', 'base:6']);

  MessageCenter.delListen(controller);
  send('Cast', 6);
  expect(heard).toHaveLength(2);
});

test('a delivery skips who is removed meanwhile and leaves who is added to the next one', () => {
  const first = listen('Cast', 'A');
  listen('Cast', 'B');
  listen('Cast', 'C', (self) => {
    MessageCenter.delListen(first);
    MessageCenter.delListen(self);
    listen('Cast', 'D');
  });
  send('Cast');
  expect(heard).toEqual(['C', 'B']);
  send('Cast');
  expect(heard).toEqual(['C', 'B', 'D', 'B']);
});

test('held-back messages come later, in order, until a listener holds them back again', () => {
  listen('Move', 'move', () => MessageCenter.setGlobalCacheMessage(true));
  listen('Cast', 'cast');
  listen('GameStart', 'start');
  MessageCenter.setGlobalCacheMessage(true);
  send('Move', 1);
  send('GameStart', undefined, false);
  send('Cast', 2);
  expect(heard).toEqual(['start']);
  expect(MessageCenter.getCacheCount()).toBe(2);

  MessageCenter.setGlobalCacheMessage(false);
  expect(heard).toEqual(['start', 'move:1']);
  expect(MessageCenter.getCacheCount()).toBe(1);
  MessageCenter.setGlobalCacheMessage(false);
  expect(heard).toEqual(['start', 'move:1', 'cast:2']);
});

test('a backlog can be dropped except for some ids', () => {
  listen('Move', 'move');
  listen('Cast', 'cast');
  MessageCenter.setGlobalCacheMessage(true);
  for (const [id, data] of [
    ['Move', 1],
    ['Cast', 2],
    ['Move', 3],
  ] as const)
    send(id, data);
  MessageCenter.clearAllCacheMessage(['Move']);
  MessageCenter.setGlobalCacheMessage(false);
  expect(heard).toEqual(['move:1', 'move:3']);
});

test('a listener that throws is reported and keeps nobody else from hearing', () => {
  listen('Cast', 'last');
  listen('Cast', 'faulty', () => {
    throw new Error('broken listener');
  });
  send('Cast');
  expect(heard).toEqual(['faulty', 'last']);
  expect(faults.splice(0)).toHaveLength(1);
});

test('a component hears nothing any more once it has ended, whether removed, destroyed or never active', () => {
  class Listener extends Component {}
  const node = new GameNode();
  const [removed, destroyed, late] = [0, 1, 2].map(() => node.addComponent(Listener)) as [
    Listener,
    Listener,
    Listener,
  ];
  for (const listener of [removed, destroyed]) {
    listen('Cast', 'bus', undefined, listener);
    application.on('resize', () => heard.push('application'), listener);
  }
  const tell = () => {
    heard.length = 0;
    send('Cast');
    application.emit('resize');
    return heard.join(' ');
  };
  expect(tell()).toBe('bus bus application application');
  node.removeComponent(removed);
  expect(tell()).toBe('bus application');
  node.destroy();
  listen('Cast', 'late', undefined, late); // as after a slow answer
  expect(tell()).toBe('');
});

test('a hold is ended by itself alone, or with the scene', () => {
  listen('Cast', 'cast');
  const [first, second] = [MessageCenter.hold(), MessageCenter.hold()];
  send('Cast');
  first();
  first();
  expect(heard).toEqual([]);
  second();
  expect(heard).toEqual(['cast']);

  const old = MessageCenter.hold();
  MessageCenter.setGlobalCacheMessage(true);
  send('Cast');
  MessageCenter.endHolds();
  expect(heard).toHaveLength(1);
  MessageCenter.hold();
  MessageCenter.setGlobalCacheMessage(false);
  expect(heard).toHaveLength(2);
  MessageCenter.hold();
  old();
  send('Cast');
  expect(heard).toHaveLength(2);
});
