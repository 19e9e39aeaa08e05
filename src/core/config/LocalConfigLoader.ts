/*
 * Wraps the callback-style resource load in a promise, so that a load error becomes a rejection,
 * on which loadTable logs and calls its `missing` callback.
 */
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { safeLoadResWithType } from '../res/SafeLoader';

export const LocalConfigLoader = {
  /** The content of a shipped file such as "config/ShopCfg". */
  loadConfig<Table>(path: string): Promise<Table> {
    return new Promise((resolve, reject) => {
      safeLoadResWithType(path, 'json', (error, content) => {
        if (error) return reject(error);
        MirvoFacade.getLogger().info(`loadConfig url = ${path}`);
        resolve(content as Table);
      });
    });
  },
};
