import { settings } from '../settings';
import { DropSuffix, QvExtractDomainFromURL } from '../util/urls';

export type ImageSizes = readonly [small: number, big: number];

export const zuliSizes: ImageSizes = [40, 100];
export const pelmSizes: ImageSizes = [46, 96];

/** The sizes that an avatar host has; other hosts have those of the player's messenger. */
function sizesOf(host: string): ImageSizes | undefined {
  if (settings.pelmAvatarHosts.includes(host)) return pelmSizes;
  return settings.zuliAvatarHosts.includes(host) ? zuliSizes : undefined;
}

/** A size in the query of an address. */
const sizeQuery = /([^a-zA-Z]s=)\d+/;

export function hasSizeQuery(url: string): boolean {
  return sizeQuery.test(url);
}

/** The address of a portrait in its small (0) or big (1) size. */
export function sizedHeadUrl(url: string, index: number, otherSizes: ImageSizes): string {
  if (url === '' || hasSizeQuery(url)) return url.replace(sizeQuery, `$1${zuliSizes[index === 0 ? 0 : 1]}`);
  const stem = dropSizeInfo(url);
  const sizes = sizesOf(QvExtractDomainFromURL(stem)) ?? otherSizes;
  return `${DropSuffix(stem, '/')}/${sizes[index === 0 ? 0 : 1]}`;
}

/** The address without the size at its end, if it has one. */
export function dropSizeInfo(url: string): string {
  const slash = url.lastIndexOf('/');
  return slash !== -1 && url.length - slash - 1 <= 3 ? url.slice(0, slash) : url;
}

export function isURLHasSizeInfo(url: string): boolean {
  const sizes = url.includes('/') ? sizesOf(QvExtractDomainFromURL(url)) : undefined;
  return sizes?.some((size) => url.endsWith(`/${size}`) || url.includes(`/${size}?`)) ?? false;
}

/** The number that the last part of an address begins with; 0 for an address without parts. */
export function getSizeFromURL(url: string): number {
  return url.includes('/') ? Number.parseInt(url.slice(url.lastIndexOf('/') + 1), 10) : 0;
}
