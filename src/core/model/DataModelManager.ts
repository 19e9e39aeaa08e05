import { Registry } from '../util/Registry';

/**
 * The class of each model name. A model declares itself at the end of its own file:
 * `declare module '@/core/model/DataModelManager' { interface DataModels { MailModel: MailModel } }`
 * and `DataModelManager.register('MailModel', MailModel);`
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the models
export interface DataModels {}

const models = new Registry<DataModels>();

/** The one model of each name. */
export const DataModelManager = {
  register: models.register,
  getModel: models.get,
  destroyModel: models.destroy,
};
