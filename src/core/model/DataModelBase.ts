import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { emitter, type Subscription } from '../event/EventEmitter';
import { MessageCenter } from '../event/MessageCenter';

/** A piece of shared state, reached by name through `DataModelManager`. */
export class DataModelBase {
  private readonly uniqueNumber = emitter.takeNumber();

  constructor(private readonly modelName?: string) {}

  getModelName(): string | undefined {
    return this.modelName;
  }

  /** The event of one attribute of this very model. */
  getAttributeEventID(attribute: string): string {
    return `${this.uniqueNumber}${attribute}`;
  }

  /** Calls back with the model and the list of further values whenever the attribute is told. */
  on(
    attribute: string,
    callback: (model: this, values: never[]) => unknown,
    receiver?: unknown,
  ): Subscription {
    return emitter.on(this.getAttributeEventID(attribute), callback, receiver);
  }

  /** Ends every subscription of an attribute, one subscription, or a callback everywhere. */
  off(which: Parameters<typeof emitter.off>[0]): void {
    emitter.off(typeof which === 'string' ? this.getAttributeEventID(which) : which);
  }

  /** Tells an attribute's subscribers. */
  emit(attribute: string, ...values: unknown[]): void {
    MirvoFacade.getLogger().debug(`DataModelBase:emit:attributeName = ${attribute}`);
    emitter.emit(this.getAttributeEventID(attribute), this, values);
  }

  reset(): void {
    emitter.emit('reset', this);
    this.onReset();
  }

  destroy(): void {
    emitter.emit('destroy', this);
    MessageCenter.delListen(this);
    this.onDestroy();
  }

  protected onReset(): void {}
  protected onDestroy(): void {}
}
