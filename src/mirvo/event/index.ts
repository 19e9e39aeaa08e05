/*
 * Passes on the event classes and ids and puts three short functions in front of the shared
 * `eventManager`, so that its listeners and its pause hold for all who use them.
 */
import { mirvo } from '../head/mirvo';
import { eventManager, type Listener, type QvEventCallback, QvEvt } from './EventManager';

export {
  createQvEventCallback,
  EventManager,
  eventManager,
  type Listener,
  QvEventCallback,
  QvEvt,
} from './EventManager';
export { EVENT_ID, EVENT_ID_NOTIFY_ROOM_EVENT_OFFSET, type EventId, getEventIDName } from './eventIds';

/** Raises an event that belongs to no link. */
export function fireEvent(eventid: number, data?: unknown): void {
  // No link type goes along, so the event is dropped while the manager is paused.
  eventManager.fireEvent(mirvo, new QvEvt(eventid, data));
}

/**
 * Keep the record that comes back: `offEvent` needs it, together with the same event id. The
 * callback gets `undefined` as its target.
 */
export function onEvent<Data>(eventid: number, callback: Listener<Data>): QvEventCallback {
  return eventManager.addListener(eventid, callback);
}

/**
 * An `undefined` record is allowed and removes nothing, so a caller need not check whether it ever
 * listened.
 */
export function offEvent(eventid: number, record: QvEventCallback | undefined): void {
  eventManager.removeListener(eventid, record);
}
