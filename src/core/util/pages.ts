import { parseUrl } from '@/base/parseUrl';
import { deployment } from '@/core/const/deployment';
import { host } from '@/core/util/host';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { platform } from '@/mirvo/platform';

const TERMS = 'termsofservice1_m.html';
const PRIVACY = 'privacypolicy1_m.html';

/** The full address of a page that lies beside the game, where that comes from the web. */
function besideGame(page: string): string {
  const here = platform.location()?.href ?? '';
  return /^https?:/.test(here) ? new URL(page, here).href : page;
}

/** The pages on the game's site; those that come with the game, while the site has no address. */
export const siteTerms = () => deployment.termsOfServiceUrl || besideGame(TERMS);
export const sitePrivacy = () => deployment.privacyPolicyUrl || besideGame(PRIVACY);

/** Shows the terms of service; false when they cannot be opened. */
export const openCompliancePanel = () => openUrl(host.isInstantGame() ? TERMS : siteTerms());
/** The same for the privacy policy. */
export const openPrivacyPolicy = () => openUrl(host.isInstantGame() ? PRIVACY : sitePrivacy());

/** Whether an address is that of a web page, or of one that lies beside the game. Addresses come from servers, too. */
export function isWebPage(address: string): boolean {
  const base = 'https://beside.the.game/';
  const protocol = parseUrl(address, base)?.protocol ?? '';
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

/** Opens a web page outside the game and the program that holds it; false when there is none. */
export function openUrlOutside(address: string): boolean {
  const isPage = isWebPage(address);
  if (isPage) host.openPageOutside(address);
  return isPage;
}
