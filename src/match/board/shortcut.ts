import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Offers to put the game on the device's home screen, where the host can. */
export async function offerShortcut(): Promise<void> {
  const log = MirvoFacade.getLogger();
  try {
    if (!(await host.canCreateShortcut())) return;
    LocalManager.setShortcut();
    await host.createShortcut();
    log.info('a shortcut was made');
  } catch (error) {
    log.info(`no shortcut was made: ${error}`);
  }
}
