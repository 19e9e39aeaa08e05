import type { QvStruct } from '@/records';
import { NumberField } from '@/records/fields/NumberField';
import { TextField } from '@/records/fields/TextField';
import type { QvPlayer } from './QvPlayer';

/** What a field receives, by the first of these names that its own contains. */
const sources: readonly [name: RegExp, source: keyof QvPlayer][] = [
  [/openid/i, 'openid'],
  [/accesstoken|openkey/i, 'accesstoken'],
  [/uin/i, 'uin'],
  [/gameid/i, 'gameid'],
  [/clienttype/i, 'clienttype'],
  [/acctype|accounttype/i, 'accounttype'],
  [/pfkey/i, 'pfkey'],
  [/pf/i, 'pf'],
  [/paytoken/i, 'paytoken'],
  [/skey/i, 'skey'],
];

/**
 * Fills the fields of a request that tell who plays, by their names alone.
 * Nothing uses it: requests are `signed` (`hall/signed.ts`).
 */
export function fuzzyAssignPlayerInfoToQvStruct(record: QvStruct, player: QvPlayer): void {
  for (const field of record.layout.fields) {
    const source = sources.find(([name]) => name.test(field.name))?.[1];
    if (!source) continue;
    const value = player[source];
    // A length is written from its text, whatever stands in it.
    if (field instanceof NumberField && field.referring.length === 0)
      record.fieldValues[field.index] = Number(value);
    if (field instanceof TextField) record.fieldValues[field.index] = String(value);
  }
}
