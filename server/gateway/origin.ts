import type { IncomingMessage } from 'node:http';
import { isIP } from 'node:net';

/** Where a request or a link comes from. */
export interface Origin {
  /** What limits are counted by: a device, or all of one home. */
  address: string;
  /** It has come through TLS. */
  isEncrypted?: boolean;
  /** Two letters, such as "DE"; absent where nobody knows. */
  country?: string;
}

/** This machine has many addresses; each counts by itself. */
export const isFromHere = ({ address }: Origin): boolean => address.startsWith('127.');

/** Nobody on the way can read it. */
export const isPrivate = (origin: Origin): boolean => origin.isEncrypted || isFromHere(origin);

/** Where somebody is. Only trusted proxies are believed for whom they speak. */
export function originOf(
  { socket, headers }: Pick<IncomingMessage, 'headers'> & { socket: { remoteAddress?: string } },
  proxies: readonly string[],
): Origin {
  const sender = homeOf(socket.remoteAddress ?? '');
  const trusted = proxies.map(homeOf);
  if (!trusted.includes(sender)) return { address: sender };
  // Each proxy adds who has asked it; what stands before that may be invented.
  const path = String(headers['x-forwarded-for'] ?? '').split(',');
  const asker = path.map((part) => homeOf(part.trim())).findLast((address) => !trusted.includes(address));
  return {
    address: asker || sender,
    isEncrypted: headers['x-forwarded-proto'] === 'https',
    country: headers['x-country']?.toString().toUpperCase(),
  };
}

/** One text for the addresses of a home, which has 2 ** 64 of the long ones; empty when it is no address. */
export function homeOf(address: string): string {
  const short = address.replace(/^::ffff:(?=\d+\.)/i, '');
  if (short === '::1') return '127.0.0.1';
  if (isIP(short) !== 6) return isIP(short) ? short : '';
  const [start = [], end = []] = short.split('::').map((part) => part.split(':'));
  const zeros = Array(Math.max(0, 8 - start.length - end.length)).fill('0');
  return [...start, ...zeros, ...end].slice(0, 4).join(':');
}

/**
 * A home and the blocks of addresses that it lies in, the largest one first: whoever has one of the long addresses may
 * have 65,536 homes. A short one is a block by itself.
 */
export function blocksOf(home: string): string[] {
  const groups = home.split(':');
  const [last] = groups.splice(3);
  if (last === undefined) return [home];
  const site = groups.join(':');
  return [site, `${site}:${last.padStart(4, '0').slice(0, 2)}`, home];
}
