import { Registry } from '../util/Registry';

/**
 * The class of each behaviour name. A behaviour declares itself at the end of its own file:
 * `declare module '@/core/behavior/LogicUnitManager' { interface Behaviors { ShareBehavior: ShareBehavior } }`
 * and `LogicUnitManager.register('ShareBehavior', ShareBehavior);`
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the behaviours
export interface Behaviors {}

class BehaviorRegistry {
  private readonly registry = new Registry();

  register<Name extends keyof Behaviors & string>(
    name: Name,
    type: new () => Behaviors[Name] & object,
  ): void {
    this.registry.register(name, type);
  }

  /** The one behaviour of this name. */
  getBehavior<Name extends keyof Behaviors>(name: Name): Behaviors[Name];
  /** A name that is not declared may be absent. */
  getBehavior<Behavior>(name: string): Behavior | undefined;
  getBehavior(name: string): unknown {
    return this.registry.get(name);
  }

  /** Ends a behaviour; the next request makes a new one. */
  destroyBehavior(name: string): void {
    this.registry.destroy(name);
  }
}

export const LogicUnitManager = new BehaviorRegistry();
