import { isSecretName } from '@/records/secrets';

const deepestIndent = 50;

/** A dump of a record for the log: one line a field, with the kind of its value. */
export function objectInspector(record: unknown, indent = ''): string {
  if (typeof record !== 'object') return 'Invalid object';
  if (indent.length > deepestIndent) return '[RECURSION TOO DEEP. ABORTING.]';
  const line = ([name, value]: [string, unknown]) =>
    `${indent}"${name}" (${typeof value}) => ${isSecretName(name) ? '***' : shown(value, indent)}`;
  return Object.entries(record ?? {})
    .map(line)
    .join(`${indent}\n`);
}

function shown(value: unknown, indent: string): string {
  return typeof value === 'object' ? `object: ${objectInspector(value, `${indent}  `)}` : String(value);
}

/** An estimate of the bytes that a value takes. What it holds twice counts once. */
export function sizeof(value: unknown, counted = new Set<unknown>()): number {
  counted.add(value);
  if (typeof value === 'boolean') return 4;
  if (typeof value === 'number') return 8;
  if (typeof value === 'string') return 2 * value.length;
  if (typeof value !== 'object' || value === null) return 0;
  let size = 0;
  for (const [name, member] of Object.entries(value)) {
    if (!Array.isArray(value)) size += 2 * name.length;
    if (!counted.has(member)) size += sizeof(member, counted);
  }
  return size;
}

/** The layouts of a line of a stack trace: "at name (place)" and "name@place". */
const stackLines = [/at (?<name>\S+) \((?<place>.*)\)/, /(?<name>[^@]*)@(?<place>.*)/];

/** "file,function()" of a caller; a depth of 1 is the caller of this function. */
export function QvGetCallerFunctionInfo(depth = 2): string {
  const lines = new Error().stack?.split('\n');
  if (!lines) return 'unsupport';
  const line = lines[depth + 1] ?? lines.at(-1) ?? '';
  const found = stackLines.map((layout) => layout.exec(line)).find((match) => match)?.groups;
  const file = found?.place?.split('/').at(-1)?.split('?')[0];
  return found ? `${file},${found.name}()` : 'anoymous';
}
