import { mirvo } from '../head/mirvo';

/** The answer of a service, by its names. */
// biome-ignore lint/suspicious/noExplicitAny: each service has an answer of its own, which its caller knows
export type CgiObject = Record<string, any>;

/** An address for the logs: queries hold tokens. */
export function withoutQuery(url: string): string {
  return url.split('?', 1)[0] ?? '';
}

/** The JSON object that a reply ends with; text before it is passed over. */
export function jsonOfReply(text: string): CgiObject | undefined {
  const start = text.indexOf('{');
  try {
    if (start !== -1) return JSON.parse(text.slice(start).replaceAll('\n', ''));
  } catch {
    // As with a reply that holds none.
  }
  mirvo.logger.error(`no JSON object in a reply of ${text.length} characters`);
  return undefined;
}

/** Percent-encodes the values of a query, also those that are encoded already. */
export function encodeQueryValues(url: string): string {
  const [page, query, more] = url.split('?');
  if (query === undefined || more !== undefined) return url;
  const items = query.split('&').map((item) => {
    const end = item.indexOf('=') + 1;
    return item.slice(0, end) + (end ? encodeURIComponent(item.slice(end)) : item);
  });
  return `${page}?${items.join('&')}`;
}
