import { assign } from '@/base/assign';
import { parseUrl } from '@/base/parseUrl';
import { setText } from '@/core/ui/setText';
import { host } from '@/core/util/host';
import { openUrl, sitePrivacy, siteTerms } from '@/core/util/pages';
import { RichTextCallBack } from '@/core/widgets/RichTextCallBack';
import type { GameNode } from '@/engine';
import { tellUnopened } from '../settings/pages';

/** Writes a text, and gives its links something to do; a link without leads nowhere. */
export function writeLinked(node: GameNode, text: string, first?: () => void, second?: () => void): void {
  // Breaks within a sentence belong to wider windows; a link on a line of its own keeps it.
  setText(node, text.replace(/ *\n *(?!<)/g, ' '));
  const links = node.getComponent(RichTextCallBack);
  if (links) assign(links, { m_click: first ?? null, m_click2: second ?? null });
}

/** The pages as they stand on the game's site, whatever the build. */
export const showSiteTerms = () => tellUnopened(openUrl(siteTerms()));
export const showSitePrivacy = () => {
  const address = sitePrivacy();
  const short = host.isInstantGame() ? parseUrl('privacypolicy1_m.html', address) : undefined;
  tellUnopened(openUrl(short?.href ?? address));
};
