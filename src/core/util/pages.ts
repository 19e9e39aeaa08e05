import { deployment } from '@/core/const/deployment';
import { host } from '@/core/util/host';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Shows the terms of service; false when there are none. */
export function openCompliancePanel(): boolean {
  return openUrl(host.isInstantGame() ? 'termsofservice1_m.html' : deployment.termsOfServiceUrl);
}

/** Whether an address is that of a web page, or of one that lies beside the game. Addresses come from servers, too. */
export function isWebPage(address: string): boolean {
  const base = 'https://beside.the.game/';
  const protocol = URL.canParse(address, base) ? new URL(address, base).protocol : '';
  const isPage = address !== '' && (protocol === 'https:' || protocol === 'http:');
  if (!isPage) MirvoFacade.getLogger().error(`no page is opened for "${protocol}"`);
  return isPage;
}

/** Shows a web page, or one that lies beside the game; false when there is none. */
export function openUrl(address: string): boolean {
  const isPage = isWebPage(address);
  if (isPage) host.openPage(address);
  return isPage;
}

/** Opens a web page outside the game and the program that holds it. */
export function openUrlOutside(address: string): void {
  if (isWebPage(address)) host.openPageOutside(address);
}
