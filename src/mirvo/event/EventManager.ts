import { FERRIN_TYPE, type FerrinType } from '../const/links';
import { getNextUniqID } from '../head/ids';
import { mirvo } from '../head/mirvo';
import { EVENT_ID, getEventIDName } from './eventIds';

/** One event on its way to the listeners. */
// biome-ignore lint/suspicious/noExplicitAny: each event has data of its own, which its listeners know
export class QvEvt<Data = any> {
  constructor(
    readonly eventid: number,
    readonly data: Data,
  ) {}

  toString(): string {
    return `'${getEventIDName(this.eventid)}'`;
  }
}

// biome-ignore lint/suspicious/noExplicitAny: as above
export type Listener<Data = any> = (target: unknown, event: QvEvt<Data>) => unknown;

/** A listener as it was added; adding one callback twice makes two. */
export class QvEventCallback {
  readonly id = getNextUniqID();

  constructor(
    /** Handed back to the callback as its first argument. */
    readonly target: unknown,
    readonly cb: Listener,
  ) {}
}

export function createQvEventCallback(target: unknown, callback: Listener): QvEventCallback {
  return new QvEventCallback(target, callback);
}

const debugHookIds = [
  EVENT_ID.EVENT_ID_INNER_EVENT_IS_FIRE,
  EVENT_ID.EVENT_ID_INNER_BEFORE_PROCESS_EVENT,
  EVENT_ID.EVENT_ID_INNER_AFTER_PROCESS_EVENT,
  EVENT_ID.EVENT_ID_INNER_ADD_EVENT_LISTENER,
  EVENT_ID.EVENT_ID_INNER_REMOVE_EVENT_LISTENER,
];

/** Delivers events at once, the oldest listener first. */
export class EventManager {
  isPaused = false;
  /** Event id to record id to record; a map keeps the order in which they were added. */
  readonly listenerTable = new Map<number, Map<number, QvEventCallback>>();
  /** Watchers of the manager itself, one for each of its own events. */
  readonly innerHookTable = new Map<number, QvEventCallback>();

  runInnerHook(event: QvEvt): void {
    this.innerHookTable.get(event.eventid)?.cb(this, event);
  }

  /** Logs every step of the manager. */
  installDebugHooks(): void {
    for (const id of debugHookIds) {
      const text = `Event '${getEventIDName(id)}' is fired`;
      this.innerHookTable.set(
        id,
        createQvEventCallback(this, () => mirvo.logger.debug(text)),
      );
    }
  }

  addListener<Data>(eventid: number, callback: Listener<Data>, target?: unknown): QvEventCallback {
    const record = createQvEventCallback(target, callback);
    mirvo.logger.info(`add MIRVOEventListener for eventid ${eventid} cbobj.id ${record.id}`);
    const records = this.listenerTable.get(eventid) ?? new Map<number, QvEventCallback>();
    this.listenerTable.set(eventid, records.set(record.id, record));
    this.runInnerHook(new QvEvt(EVENT_ID.EVENT_ID_INNER_ADD_EVENT_LISTENER, record));
    return record;
  }

  /** Until `resume` only events of the hall link arrive; the others are lost. */
  pause(): void {
    mirvo.logger.info('set EventManager in pause state, all firevent will be ignored');
    this.isPaused = true;
  }

  resume(): void {
    mirvo.logger.info('set EventManager in resume state');
    this.isPaused = false;
  }

  /** `source` is what raised the event, `linkType` the kind of link it came over, if any. */
  fireEvent(source: unknown, event: QvEvt, linkType?: FerrinType): void {
    const isHall = linkType === FERRIN_TYPE.hall;
    mirvo.logger.debug(`fireEvent evt.eventid: ${event.eventid},bHallLink=${isHall}`);
    if (this.isPaused && !isHall) {
      mirvo.logger.warn(`PAUSE fireEvent evt.eventid: ${event.eventid}`);
      return;
    }
    this.runInnerHook(new QvEvt(EVENT_ID.EVENT_ID_INNER_EVENT_IS_FIRE, { source, event }));
    const records = this.listenerTable.get(event.eventid);
    if (!records) return;
    for (const { id, target, cb } of [...records.values()]) {
      if (!records.has(id)) continue; // removed by a listener before it
      const step = { source, target, event };
      this.runInnerHook(new QvEvt(EVENT_ID.EVENT_ID_INNER_BEFORE_PROCESS_EVENT, step));
      const ret = cb(target, event);
      this.runInnerHook(new QvEvt(EVENT_ID.EVENT_ID_INNER_AFTER_PROCESS_EVENT, { ...step, ret }));
    }
  }

  removeListener(eventid: number, record: QvEventCallback | undefined): void {
    if (!record) {
      mirvo.logger.debug(`remove eventLister for event id: ${eventid}, but found cbobj null`);
      return;
    }
    mirvo.logger.info(`remove MIRVOEventListener for eventid ${eventid} cbobj.id ${record.id}`);
    const records = this.listenerTable.get(eventid);
    if (!records) return;
    records.delete(record.id);
    this.runInnerHook(
      new QvEvt(EVENT_ID.EVENT_ID_INNER_REMOVE_EVENT_LISTENER, { eventid, callbackobj: record }),
    );
  }

  removeAllListeners(): void {
    for (const [eventid, records] of this.listenerTable) {
      for (const record of [...records.values()]) this.removeListener(eventid, record);
    }
  }
}

export const eventManager = new EventManager();
