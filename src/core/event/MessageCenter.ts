import { Component, reportError } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { EventId, PayloadOf } from './MessageIDS';

type Callback = (data: unknown) => unknown;

interface Registration {
  listener: object;
  callback: Callback;
  removed: boolean;
}

interface Message {
  id: EventId;
  data: unknown;
}

const RUNNING_SCENE = 'running scene';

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
  /** Registrations by id, oldest first. A delivery may walk a list, so it only grows at its end or is replaced. */
  private readonly lists = new Map<EventId, Registration[]>();
  private readonly idsOf = new Map<object, Set<EventId>>();
  /** Who holds messages back at present. */
  private readonly holders = new Set<unknown>();
  /** How often the running scene began to hold them back. */
  private holds = 0;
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
    const list = this.lists.get(id) ?? [];
    this.lists.set(id, list);
    if (list.some((known) => known.listener === listener && known.callback === callback)) return;
    list.push({ listener, callback: callback as Callback, removed: false });
    const ids = this.idsOf.get(listener);
    if (ids) {
      ids.add(id);
      return;
    }
    this.idsOf.set(listener, new Set([id]));
    if (listener instanceof Component) listener.atEnd(() => this.delListen(listener));
  }

  /** Ends everything that this listener hears. */
  delListen(listener: object): void {
    const ids = this.idsOf.get(listener);
    if (!ids) return;
    this.idsOf.delete(listener);
    for (const id of ids) {
      const kept: Registration[] = [];
      for (const registration of this.lists.get(id) ?? []) {
        if (registration.listener === listener) registration.removed = true;
        else kept.push(registration);
      }
      this.lists.set(id, kept);
    }
  }

  /** Delivers a message before it returns, or queues it while messages are held back and this one may wait. */
  sendMessage<Id extends EventId>(id: Id, ...rest: Rest<Id>): void;
  sendMessage(id: EventId, data?: unknown, cacheable = true): void {
    if (cacheable && this.holders.size > 0) this.queue.push({ id, data });
    else this.deliver(id, data);
  }

  /**
   * Starts to hold messages back, or delivers those held back until a listener starts it again. Each holder ends
   * only his own hold. What happens in the running scene shares one; a change of the scene has its own, so that
   * nothing of the old scene gets the messages of the new one.
   */
  setGlobalCacheMessage(on: boolean, holder: unknown = RUNNING_SCENE): void {
    MirvoFacade.getLogger().info(`massagecenter setGlobalCacheMessage cache = ${on}`);
    if (on) this.holders.add(holder);
    else this.holders.delete(holder);
    if (on && holder === RUNNING_SCENE) this.holds++;
    while (this.holders.size === 0) {
      const message = this.queue.shift();
      if (!message) return;
      this.deliver(message.id, message.data);
    }
  }

  /**
   * Ends the running scene's present holding back, whenever it is called; it does nothing once messages are held
   * back anew, so that the late end of one animation does not cut the next one short.
   */
  getRelease(): () => void {
    const hold = this.holds;
    return () => {
      if (hold === this.holds) this.setGlobalCacheMessage(false);
    };
  }

  /** Drops the messages held back, except those of the given ids. */
  clearAllCacheMessage(keep: readonly EventId[] = []): void {
    this.queue = this.queue.filter((message) => keep.includes(message.id));
  }

  /** How many messages are held back. */
  getCacheCount(): number {
    return this.queue.length;
  }

  /** Newest registration first: what a class adds runs before what its base class added. */
  private deliver(id: EventId, data: unknown): void {
    const list = this.lists.get(id);
    if (!list) return;
    for (let i = list.length - 1; i >= 0; i--) {
      const registration = list[i] as Registration;
      if (registration.removed) continue;
      try {
        registration.callback.call(registration.listener, data);
      } catch (error) {
        reportError(error);
      }
    }
  }
}

export const MessageCenter = new EventBus();
