import { isSecretName } from './secrets';

/** How far each level of a dump is set in. */
export const dumpIndent = 4;

/**
 * One line of a dump: the name, the kind in brackets, the value. Dumps are kept in logs, so a value
 * that opens an account is left out.
 */
export function generateDescString(name: string, kind: string, value: string, indent = 0): string {
  const shown = isSecretName(name) ? '***' : value;
  return `${' '.repeat(indent)}${name.padEnd(20)}${`(${kind}):`.padEnd(17)} ${shown}`;
}
