import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { QvLogger } from '@/mirvo/log/QvLogger';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** What happens goes into the game's own log, between its own lines. */
export const note = (text: string) => MirvoFacade.getLogger().info(`sim: ${text}`);

/** Writes down what the game has logged, and says where. */
export function keepLog(name: string): string {
  const folder = join(tmpdir(), 'tarvo-sim');
  mkdirSync(folder, { recursive: true });
  const file = join(folder, `${name}.log`);
  writeFileSync(file, String(QvLogger.memoryBuff));
  return file;
}
