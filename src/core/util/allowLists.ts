import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { looselyEqual } from './SelfMap';

/** Whether a list shuts everybody out but those it lets in; an empty or missing one shuts nobody out. */
function shutsOut(list: unknown, letsIn: (entry: unknown) => boolean): boolean {
  const result = Array.isArray(list) && list.length > 0 && !list.some(letsIn);
  MirvoFacade.getLogger().info(`allow list ${JSON.stringify(list)} shuts out: ${result}`);
  return result;
}

/** Whether a list of user ids shuts a player out. */
export function isUinCtrl(list: unknown, uin: number | string): boolean {
  return shutsOut(list, (entry) => looselyEqual(entry, uin));
}

/** Whether a list of version names shuts a version out; "1.6" lets 1.6.7 in. */
export function isVersionCtrl(list: unknown, version: string): boolean {
  return shutsOut(list, (entry) => Boolean(entry) && version.includes(String(entry)));
}
