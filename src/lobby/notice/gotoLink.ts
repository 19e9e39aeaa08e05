import { GotoType } from '@/core/const/PublicEnum';

/** A place that a link such as "scenetype=2&detailtype=15;4" names. */
export interface GotoLink {
  /** A value of `GotoType`. */
  type: number;
  /** The values of its second and third field. */
  value: string;
  further?: string;
}

const pages: readonly number[] = [
  GotoType.WebInlay,
  GotoType.WebOuter,
  GotoType.NewWebInlay,
  GotoType.NewWebOuter,
];

/** Reads a link; undefined when it is none. */
export function readLink(link: string): GotoLink | undefined {
  if (!link.includes('scenetype') || !link.includes('detailtype')) return;
  const [kind = '', detail, more] = link.split('&');
  const type = Number.parseInt(kind.slice(kind.indexOf('=') + 1), 10);
  if (!GotoType[type] || detail === undefined) return;
  // An address has signs of its own.
  const value = pages.includes(type) ? detail.slice(detail.indexOf('=') + 1) : valueIn(detail);
  return { type, value: value ?? '', further: valueIn(more) };
}

const valueIn = (field?: string) => field?.split('=')[1];
