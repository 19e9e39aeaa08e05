import type { MiniGameLaunch } from '@/mirvo/storage/hosts';

/** The parameters of the link, and with them what the messenger tells. It has no prototype: links name its keys. */
export type BootOptions = Record<string, unknown>;

let options: BootOptions | undefined;

export const BootOptionData = {
  setBootOptionData(record: BootOptions): void {
    options = record;
  },
  getBootOptionData: (): BootOptions | undefined => options,
};

/** The parameters of the link; those of the address in its parameter "q" go before them. */
export function readLaunchOptions(launch: MiniGameLaunch): BootOptions {
  const { query = {}, shareTicket, contextTicket } = launch;
  const scene = Number.parseInt(String(launch.scene), 10) || 0;
  const record = Object.create(null);
  return Object.assign(record, query, innerQuery(query.q), { scene, shareTicket, contextTicket, query });
}

function innerQuery(encoded = ''): BootOptions {
  const record = Object.create(null);
  const address = decodeURIComponent(encoded);
  const start = address.indexOf('?');
  for (const item of start < 0 ? [] : address.slice(start + 1).split('&')) {
    const [key, value] = item.split('=');
    if (key) record[key] = value ? decodeURIComponent(value) : true;
  }
  return record;
}
