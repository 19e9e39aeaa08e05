import { attempt } from '@/engine';

type Callback = (...args: never[]) => unknown;

/** Identifies one subscription. */
export interface Subscription {
  readonly event: string;
  readonly callback: Callback;
  readonly receiver: unknown;
}

/** Named events between objects that know each other; subscriptions are called oldest first. */
class EventEmitter {
  private readonly subscriptions = new Map<string, readonly Subscription[]>();
  private nextNumber = 0;

  /** A number that no other object of this run has. */
  takeNumber(): number {
    return this.nextNumber++;
  }

  on(event: string, callback: Callback, receiver?: unknown): Subscription {
    const subscription = { event, callback, receiver };
    this.subscriptions.set(event, [...(this.subscriptions.get(event) ?? []), subscription]);
    return subscription;
  }

  /** Ends every subscription of an event name, one subscription, or a callback under every name. */
  off(which: string | Subscription | Callback): void {
    if (typeof which === 'string') {
      this.subscriptions.delete(which);
    } else if (typeof which === 'function') {
      for (const event of this.subscriptions.keys()) this.keep(event, (each) => each.callback !== which);
    } else if (which) {
      this.keep(which.event, (each) => each !== which);
    }
  }

  emit(event: string, ...args: unknown[]): void {
    for (const subscription of this.subscriptions.get(event) ?? []) {
      // An earlier callback may have ended it.
      if (!this.subscriptions.get(event)?.includes(subscription)) continue;
      const callback = subscription.callback as (...values: unknown[]) => unknown;
      attempt(() => callback.apply(subscription.receiver, args));
    }
  }

  private keep(event: string, test: (subscription: Subscription) => boolean): void {
    const kept = this.subscriptions.get(event)?.filter(test);
    if (kept?.length) this.subscriptions.set(event, kept);
    else this.subscriptions.delete(event);
  }
}

export const emitter = new EventEmitter();
