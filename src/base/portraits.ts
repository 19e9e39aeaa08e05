import { parseUrl } from './parseUrl';

/** Where the platforms keep the photos of their players. */
export const portraitHosts: readonly string[] = [
  'fbsbx.com',
  'fbcdn.net',
  'graph.facebook.com',
  'googleusercontent.com',
];

/** Whether an address leads to one of these hosts, or to one that belongs to them, and nobody can read on the way. */
export function isOnHosts(address: string, hosts: readonly string[]): boolean {
  const url = parseUrl(address);
  return url?.protocol === 'https:' && hosts.some((host) => `.${url.hostname}`.endsWith(`.${host}`));
}
