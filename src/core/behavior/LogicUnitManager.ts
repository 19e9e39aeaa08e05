import { Registry } from '../util/Registry';

/**
 * The class of each behaviour name. A behaviour declares itself at the end of its own file:
 * `declare module '@/core/behavior/LogicUnitManager' { interface Behaviors { ShareBehavior: ShareBehavior } }`
 * and `LogicUnitManager.register('ShareBehavior', ShareBehavior);`
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the behaviours
export interface Behaviors {}

const behaviors = new Registry<Behaviors>();

/** The one behaviour of each name. */
export const LogicUnitManager = {
  register: behaviors.register,
  getBehavior: behaviors.get,
  destroyBehavior: behaviors.destroy,
};
