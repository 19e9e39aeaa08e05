import { LocalManager } from '@/core/storage/LocalManager';

/** Of each type the newest are kept: a player who is never online must not run out of room for his saved games. */
const MOST = 100;

/** Keeps a report until the servers can be reached. */
export function keepReport(type: number, report: object): void {
  const stored = LocalManager.getJson(String(type));
  const waiting = Array.isArray(stored) ? stored : [];
  LocalManager.setString(String(type), JSON.stringify([...waiting, report].slice(-MOST)));
}
