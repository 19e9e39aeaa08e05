import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FERRIN_TYPE } from '@/mirvo/const/links';
import { EVENT_ID, EventManager, getEventIDName, QvEvt } from '@/mirvo/event';
import { flags, mirvo } from '@/mirvo/head';

const id = EVENT_ID.EVENT_ID_NOTIFY_MONEY_CHANGED;
let manager: EventManager;
let heard: unknown[];

beforeEach(() => {
  manager = new EventManager();
  heard = [];
});
afterEach(() => vi.restoreAllMocks());

test('calls listeners at once, the oldest first, with their target', () => {
  const listen = (target: unknown, event: QvEvt) => heard.push([target, event.data]);
  const twice = manager.addListener(id, listen, 'first');
  manager.addListener(id, listen, 'second');
  manager.addListener(id, listen);
  manager.fireEvent(undefined, new QvEvt(id, 5));
  expect(heard).toEqual([
    ['first', 5],
    ['second', 5],
    [undefined, 5],
  ]);

  manager.removeListener(id, twice);
  manager.fireEvent(undefined, new QvEvt(id, 6));
  expect(heard.slice(3)).toEqual([
    ['second', 6],
    [undefined, 6],
  ]);
});

test('listeners may come and go while an event is delivered', () => {
  const once = manager.addListener(id, () => {
    heard.push('once');
    manager.removeListener(id, once);
    manager.removeListener(id, gone);
    manager.addListener(id, () => heard.push('new'));
  });
  const gone = manager.addListener(id, () => heard.push('gone'));
  manager.fireEvent(undefined, new QvEvt(id, 0));
  expect(heard).toEqual(['once']);
  manager.fireEvent(undefined, new QvEvt(id, 0));
  expect(heard).toEqual(['once', 'new']);
});

test('a pause loses all events but those of the hall link', () => {
  const warn = vi.spyOn(mirvo.logger, 'warn');
  manager.addListener(id, (_, event) => heard.push(event.data));
  manager.pause();
  manager.fireEvent(undefined, new QvEvt(id, 'hall'), FERRIN_TYPE.hall);
  manager.fireEvent(undefined, new QvEvt(id, 'game'), FERRIN_TYPE.gamesvr);
  manager.fireEvent(undefined, new QvEvt(id, 'none'));
  expect(warn).toHaveBeenCalledTimes(2);
  manager.resume();
  manager.fireEvent(undefined, new QvEvt(id, 'later'));
  expect(heard).toEqual(['hall', 'later']);
});

test('debug hooks log every step of the manager', () => {
  manager.installDebugHooks();
  const debug = vi.spyOn(mirvo.logger, 'debug');
  manager.addListener(id, () => {});
  manager.fireEvent(undefined, new QvEvt(id, 0));
  manager.removeAllListeners();
  const steps = debug.mock.calls.map(([line]) => String(line)).filter((line) => line.startsWith('Event '));
  expect(steps).toEqual(
    [
      'InnerAddListerEvent',
      'InnerEventIsFired',
      'InnerBeforeProcessEvent',
      'InnerAfterProcessEvent',
      'InnerRemoveListerEvent',
    ].map((name) => `Event '${name}' is fired`),
  );
});

test('events have names in debug builds, some not even there', () => {
  expect([1006, 3017, 9999].map(getEventIDName)).toEqual(['ParseRecvFailException', '', '']);
  flags._QV_DEBUG_ = false;
  expect(getEventIDName(1006)).toBe('');
  flags._QV_DEBUG_ = true;
  expect(Object.keys(EVENT_ID)).toHaveLength(57);
});
