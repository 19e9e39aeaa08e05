import { deployment } from '@/core/const/deployment';
import { host } from '@/core/util/host';
import { openCompliancePanel, openPrivacyPolicy, openUrl, openUrlOutside } from '@/core/util/pages';
import { NetworkManager } from '@/hall/NetworkManager';

/** A page that this installation does not have is told like one that cannot be reached. */
export function tellUnopened(isOpened: boolean): void {
  if (!isOpened) NetworkManager.tellWhy();
}

export const showTerms = () => tellUnopened(openCompliancePanel());
export const showPrivacy = () => tellUnopened(openPrivacyPolicy());
/** The game's page in a social network, which lets itself not be shown inside another page. */
export const showCommunity = () => {
  const open = host.isInstantGame() ? openUrlOutside : openUrl;
  tellUnopened(open(deployment.communityUrl));
};
export const showStore = () => tellUnopened(host.openStore() || openUrl(deployment.storeUrl));
