import { TDateInfo } from '@/protocol/platform/dateSvr';
import {
  base64strToBinary,
  binaryToBase64str,
  QvByteArrayToHexStr,
  QvStringToByteArray,
} from '@/records/codec';

type Date = InstanceType<typeof TDateInfo>;

/** The two lengths of the record stand the other way round in a share text. */
function turnLengths(bytes: Uint8Array, idLength: number): void {
  for (const at of [0, idLength + 2]) bytes.subarray(at, at + 2).reverse();
}

/** An appointment's key as a text for a shared link. */
export function encodeToExternalShareString(date: Date): string {
  const bytes = date.serializeToByteArray();
  turnLengths(bytes, date.DateID.tvalue.length);
  return binaryToBase64str(QvStringToByteArray(QvByteArrayToHexStr(bytes)));
}

/** Reads such a text into the record; -1 for a text that is none, and the record stays as it was. */
export function decodeFromExternalShareString(date: Date, text: string): number {
  const hex = new TextDecoder().decode(base64strToBinary(text));
  if (!/^([\da-f]{2}){4,}$/.test(hex)) return -1;
  const bytes = Uint8Array.from(hex.match(/../g) ?? [], (pair) => Number.parseInt(pair, 16));
  const idLength = (bytes[0] ?? 0) + 256 * (bytes[1] ?? 0);
  const stringAt = idLength + 4;
  const stringLength = (bytes[idLength + 2] ?? 0) + 256 * (bytes[idLength + 3] ?? 0);
  if (bytes.length !== stringAt + stringLength) return -1;
  turnLengths(bytes, idLength);
  return new TDateInfo().derializeFromByteArray(bytes) === bytes.length
    ? date.derializeFromByteArray(bytes)
    : -1;
}
