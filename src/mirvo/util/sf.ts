import { sprintf } from 'sprintf-js';

/** Printf-style formatting. A format that does not fit its values gives "SPRINTF-ERROR". */
export function sf(format: string, ...values: unknown[]): string {
  // The library keeps every format it has parsed, so texts without placeholders stay away from it.
  if (!format.includes('%')) return format;
  try {
    return sprintf(format, ...values);
  } catch {
    return 'SPRINTF-ERROR';
  }
}

export { sf as stringFromFormat };
