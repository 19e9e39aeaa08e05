import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { emitter, type Subscription } from '../event/EventEmitter';

/** A piece of long-running logic, reached by name through `LogicUnitManager`. */
export class BehaviorBase {
  readonly uniqueNumber = emitter.takeNumber();

  constructor(private readonly behaviorName?: string) {}

  getBehaviorName(): string | undefined {
    return this.behaviorName;
  }

  /** Calls back with the behaviour and the list of further values. All behaviours share their event names. */
  on(
    event: string,
    callback: (behavior: never, values: never[]) => unknown,
    receiver?: unknown,
  ): Subscription {
    return emitter.on(event, callback, receiver);
  }

  /** Ends every subscription of an event name, one subscription, or a callback everywhere. */
  off(which: Parameters<typeof emitter.off>[0]): void {
    emitter.off(which);
  }

  emit(event: string, ...values: unknown[]): void {
    MirvoFacade.getLogger().debug(`BehaviorBase:emit:eventName:${event}`);
    emitter.emit(event, this, values);
  }

  destroy(): void {
    emitter.emit('destroy', this);
    this.onDestoy();
  }

  protected onDestoy(): void {}
}
