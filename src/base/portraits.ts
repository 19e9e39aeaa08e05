/** Where the platforms keep the photos of their players. */
export const portraitHosts: readonly string[] = [
  'fbsbx.com',
  'fbcdn.net',
  'graph.facebook.com',
  'googleusercontent.com',
];

/** Whether an address leads to one of these hosts, or to one that belongs to them, and nobody can read on the way. */
export function isOnHosts(address: string, hosts: readonly string[]): boolean {
  try {
    const { protocol, hostname } = new URL(address);
    return protocol === 'https:' && hosts.some((host) => `.${hostname}`.endsWith(`.${host}`));
  } catch {
    return false;
  }
}
