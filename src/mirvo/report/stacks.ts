import { decodeLoosely } from '@/base/decodeLoosely';
import { platform } from '../platform';

const mostCalls = 9;
const address = /https?:\/\/[^\s()]+/;
const position = /:(\d+):(\d+)$/;

/** An error with its calls on one line, the scripts without their folders and queries. */
export function describeStack(error: Error): string {
  const calls = (error.stack ?? '').replace(/[\r\n]/g, '').split(/\bat\b/);
  const text = calls
    .slice(0, mostCalls)
    .join('@')
    .replace(/\?[^:]*/g, '');
  const whole = text.includes(String(error)) ? text : `${error}@${text}`;
  return whole.replace(/\(https?:\/\/[^\s()]*\//g, '(..');
}

/** The script in which an error arose, with line and column. */
export function locate(error: Error): { target: string; rowNum: number; colNum: number } {
  const place = address.exec(error.stack ?? '')?.[0] ?? '';
  const [, row = 0, column = 0] = position.exec(place) ?? [];
  return { target: withoutQuery(place.replace(position, '')), rowNum: Number(row), colNum: Number(column) };
}

/** An address without its parameters: those of the page may hold the player's tokens. */
export function withoutQuery(url: string): string {
  return url.replace(/[?#].*/s, '');
}

/** The report service links to the page with an error in the address, to be read in the console. */
export function printErrorOfAddress(): void {
  const text = /[#&]GRELM_ERROR=([^&]*)/.exec(platform.location()?.hash ?? '')?.[1];
  if (text) platform.console.log('GRELM_ERROR', decodeLoosely(text).replace(/:\d+:\d+/g, '$&\n'));
}
