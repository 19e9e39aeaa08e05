import { Registry } from '../util/Registry';

/**
 * The class of each model name. A model declares itself at the end of its own file:
 * `declare module '@/core/model/DataModelManager' { interface DataModels { MailModel: MailModel } }`
 * and `DataModelManager.register('MailModel', MailModel);`
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the models
export interface DataModels {}

class ModelRegistry {
  private readonly registry = new Registry();

  register<Name extends keyof DataModels & string>(
    name: Name,
    type: new () => DataModels[Name] & object,
  ): void {
    this.registry.register(name, type);
  }

  /** The one model of this name. Ask when you need it, never while modules load. */
  getModel<Name extends keyof DataModels>(name: Name): DataModels[Name];
  /** A name that is not declared may be absent. */
  getModel<Model>(name: string): Model | undefined;
  getModel(name: string): unknown {
    return this.registry.get(name);
  }

  /** Ends a model; the next request makes a new one. */
  destroyModel(name: string): void {
    this.registry.destroy(name);
  }
}

export const DataModelManager = new ModelRegistry();
