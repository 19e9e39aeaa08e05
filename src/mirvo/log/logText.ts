import { isSecretName } from '@/records/secrets';

/** Levels of nesting that are written out; a scene's node would otherwise fill the log. */
const deepest = 4;
const mostMembers = 50;

/** A value as it stands in a log line. Secret members of objects are written as "***". */
export function logText(value: unknown): string {
  try {
    return describe(value, 0);
  } catch (error) {
    return `[unreadable: ${error}]`;
  }
}

function describe(value: unknown, depth: number): string {
  if (typeof value === 'function') return 'function';
  if (typeof value !== 'object' || value === null) return String(value);
  if (value instanceof Error) return value.stack ?? String(value);
  if (Array.isArray(value)) {
    return depth === deepest ? '[...]' : `[${listed(value, (item) => describe(item, depth + 1))}]`;
  }
  // Records and dates say themselves what they hold.
  if (typeof value.toString === 'function' && value.toString !== Object.prototype.toString)
    return String(value);
  if (depth === deepest) return '{...}';
  const member = ([name, held]: [string, unknown]) =>
    `${name}: ${isSecretName(name) ? '***' : describe(held, depth + 1)}`;
  return `{${listed(Object.entries(value), member)}}`;
}

function listed<T>(items: readonly T[], text: (item: T) => string): string {
  const texts = items.slice(0, mostMembers).map(text);
  if (items.length > mostMembers) texts.push('...');
  return texts.join(', ');
}
