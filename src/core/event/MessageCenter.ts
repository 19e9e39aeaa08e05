import { Component, reportError } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { EventId, PayloadOf } from './MessageIDS';

type Callback = (data: unknown) => unknown;

interface Registration {
  id: EventId;
  listener: object;
  callback: Callback;
}

interface Message {
  id: EventId;
  data: unknown;
}

/** What follows the id in `sendMessage`; the data may be left out only where the message carries none. */
type Rest<Id> =
  undefined extends PayloadOf<Id>
    ? [data?: PayloadOf<Id>, cacheable?: boolean]
    : [data: PayloadOf<Id>, cacheable?: boolean];

/**
 * The event bus. Senders and listeners know only the id of a message. While a scene loads or an
 * animation runs, messages are held back and then delivered in their order.
 */
class EventBus {
  /** Registrations by id, oldest first. */
  private readonly lists = new Map<EventId, Set<Registration>>();
  private readonly registrationsOf = new Map<object, Registration[]>();
  /** A change of the scene holds messages back. */
  private isSceneChanging = false;
  /** What else they wait for at present. */
  private readonly holds = new Set<symbol>();
  private queue: Message[] = [];
  private readonly declared = new Map<string, unknown>();

  /** Notes an id that the table lacks, with what belongs to it; the first note counts. Messages go without it. */
  addMessageID(id: string, value?: unknown): void {
    if (!this.declared.has(id)) this.declared.set(id, value);
  }

  /**
   * Has `callback` called as a method of `listener` with the data of every message of this id. What a component
   * or a model hears ends with it; any other listener ends by `delListen`.
   */
  addListen<Id extends EventId>(listener: object, callback: (data: PayloadOf<Id>) => unknown, id: Id): void {
    const others = this.registrationsOf.get(listener);
    if (others?.some((known) => known.id === id && known.callback === callback)) return;
    const registration: Registration = { id, listener, callback: callback as Callback };
    const list = this.lists.get(id) ?? new Set();
    this.lists.set(id, list.add(registration));
    if (others) {
      others.push(registration);
      return;
    }
    this.registrationsOf.set(listener, [registration]);
    if (listener instanceof Component) listener.atEnd(() => this.delListen(listener));
  }

  /** Has `callback` hear the next message of this id, and no other. */
  once<Id extends EventId>(id: Id, callback: (data: PayloadOf<Id>) => unknown): void {
    const listener = {};
    const hear = (data: PayloadOf<Id>) => {
      this.delListen(listener);
      callback(data);
    };
    this.addListen(listener, hear, id);
  }

  /** Ends everything that this listener hears. */
  delListen(listener: object): void {
    for (const registration of this.registrationsOf.get(listener) ?? [])
      this.lists.get(registration.id)?.delete(registration);
    this.registrationsOf.delete(listener);
  }

  /** Delivers a message before it returns, or queues it while messages are held back and this one may wait. */
  sendMessage<Id extends EventId>(id: Id, ...rest: Rest<Id>): void;
  sendMessage(id: EventId, data?: unknown, cacheable = true): void {
    if (cacheable && this.isHeld) this.queue.push({ id, data });
    else this.deliver(id, data);
  }

  private get isHeld(): boolean {
    return this.isSceneChanging || this.holds.size > 0;
  }

  /**
   * Holds messages back until the returned function is called. Each animation, and whatever else messages have to wait
   * for, has a hold of its own, which nobody else ends; a second call does nothing.
   */
  hold(): () => void {
    const hold = Symbol();
    this.holds.add(hold);
    return () => {
      if (this.holds.delete(hold)) this.deliverQueue();
    };
  }

  /** Ends all holds: nobody sees any more what messages have waited for. */
  endHolds(): void {
    this.holds.clear();
    this.deliverQueue();
  }

  /** The switch of scene changes: messages wait until it is off again. No hold of the old scene outlasts that. */
  setGlobalCacheMessage(on: boolean): void {
    MirvoFacade.getLogger().info(`massagecenter setGlobalCacheMessage cache = ${on}`);
    this.isSceneChanging = on;
    if (!on) this.endHolds();
  }

  /** Delivers what has waited, until a listener holds messages back again. */
  private deliverQueue(): void {
    while (!this.isHeld) {
      const message = this.queue.shift();
      if (!message) return;
      this.deliver(message.id, message.data);
    }
  }

  /** Drops the messages held back, except those of the given ids. */
  clearAllCacheMessage(keep: readonly EventId[] = []): void {
    this.queue = this.queue.filter((message) => keep.includes(message.id));
  }

  /** Whether a message of this id is held back. */
  isWaiting(id: EventId): boolean {
    return this.queue.some((message) => message.id === id);
  }

  /** How many messages are held back. */
  getCacheCount(): number {
    return this.queue.length;
  }

  /** Newest registration first: what a class adds runs before what its base class added. */
  private deliver(id: EventId, data: unknown): void {
    const list = this.lists.get(id);
    for (const registration of [...(list ?? [])].reverse()) {
      if (!list?.has(registration)) continue;
      try {
        registration.callback.call(registration.listener, data);
      } catch (error) {
        reportError(error);
      }
    }
  }
}

export const MessageCenter = new EventBus();
