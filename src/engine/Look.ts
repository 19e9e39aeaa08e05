import { Component } from './Component';
import { Change } from './Placed';

/** A component that is seen. */
export abstract class Look extends Component {
  /** Has the renderer draw the component anew. */
  protected changed(): void {
    this.node?.view?.change(Change.Look);
  }
}

/**
 * Gives a look fields with these values to begin with, and has it drawn anew whenever one gets another value.
 * The class declares them: `declare size: number`.
 */
export function watchFields<T extends Look>(kind: abstract new () => T, defaults: Partial<T>): void {
  for (const [name, first] of Object.entries(defaults)) {
    const own = `_${name}`;
    Object.defineProperty(kind.prototype, name, {
      get() {
        return own in this ? this[own] : first;
      },
      set(value) {
        if (value === this[name]) return;
        this[own] = value;
        this.changed();
      },
    });
  }
}
