import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Of each type the newest are kept: a player who is never online must not run out of room for his saved games. */
const MOST = 100;

/** Sends a report after those of its type that wait on the device, or has it wait with them. */
export function sendOrKeep<Report>(type: number, report: Report, send: (report: Report) => void): void {
  const key = String(type);
  try {
    const waiting: Report[] = JSON.parse(LocalManager.getString(key) ?? '[]');
    const all = [...waiting, report];
    if (DataModelManager.getModel('SessionModel').isOnline) {
      LocalManager.removeString(key);
      for (const one of all) send(one);
    } else LocalManager.setString(key, JSON.stringify(all.slice(-MOST)));
  } catch (error) {
    LocalManager.removeString(key);
    MirvoFacade.getLogger().info(`report ${type} err = ${error}`);
  }
}
