import { mirvo } from '@/mirvo/head';
import {
  bytes,
  ch,
  f64,
  fixed,
  fixedHex,
  gbk,
  hex,
  i8,
  i16,
  i32,
  i64,
  list,
  oneOf,
  pick,
  QvBuffer,
  QvProtocol,
  QvStruct,
  record,
  type StructClass,
  str,
  sub,
  text,
  tlv,
  Union,
  u8,
  u16,
  u64,
} from '@/records';
import {
  binaryToString,
  oi_symmetry_decrypt2,
  QvByteArrayToHexStr,
  QvByteArrayToString,
} from '@/records/codec';

const TPlain = record('TPlain', { A: i8, B: u16, C: i32, D: i64, E: u64, F: f64, G: ch });
const TTexts = record('TTexts', {
  Len: i16,
  Text: text('Len', 20),
  Gbk: gbk(1, 20),
  Hex: hex(4, 20),
  Str: str(20),
  Sum: fixedHex(4),
});
const TLists = record('TLists', {
  Num: i32,
  Item: list(() => TPlain, 'Num', 40),
  Names: list(str(8), 1, 10),
  Scores: list(i32, 2, 40),
  Key: bytes(4, 40),
  Seats: fixed(i16, 3),
});
/** Its values may hold such units again, so that a few bytes can ask for much work. */
const TUnit = record('TUnit', {
  tlv: tlv(1, 2, 1, { 1: () => TPlain, 2: () => TTexts, 3: () => TLists, 4: (): StructClass => TUnits }),
});
const TUnits = record('TUnits', { Unit: list(() => TUnit, 1, 32), Key: u8 });
const TChosen = record('TChosen', {
  Type: i8,
  Len: i16,
  Value: oneOf('Type', { Plain: [1, () => TPlain], Units: [2, () => TUnits] }, 'Len'),
  Picked: pick(1, 1, { 1: () => TTexts, 2: () => TLists }),
  In: sub(() => TUnits),
});

const everyKind: readonly StructClass[] = [TPlain, TTexts, TLists, TUnits, TChosen];

const key = [1, 2, 3];

/** Values that a message may bring: so many, and for each byte as many as a list may have elements. */
const mostValues = (inputBytes: number) => 1000 + 400 * inputBytes;

const longestMessage = 400;
const messagesKept = 50;

export interface FuzzResult {
  /** How many messages were read without an error. */
  understood: number;
  slowestMs: number;
}

/**
 * Reads random and damaged messages. What was understood is written again, and damaged in its turn. A
 * message that is not answered at once with a record or an error ends the run, which shows its bytes.
 */
export function fuzz(runs: number, random: () => number, classes = everyKind): FuzzResult {
  const result = { understood: 0, slowestMs: 0 };
  const known = new Map(classes.map((recordClass) => [recordClass, [randomBytes(random)]]));
  const { logger } = mirvo;
  mirvo.logger = { debug() {}, info() {}, warn() {}, error() {} };
  try {
    for (let run = 0; run < runs; run++) {
      const [recordClass, messages] = pickOne([...known], random);
      const input = random() < 0.2 ? randomBytes(random) : damaged(pickOne(messages, random), random);
      try {
        const start = performance.now();
        const read = new recordClass();
        const end = read.safeDecodeFromBuffer(new QvBuffer(input.slice().buffer), 0);
        result.slowestMs = Math.max(result.slowestMs, performance.now() - start);
        checkSize(read, input.length);
        readAsText(input);
        if (end === undefined) continue;
        result.understood++;
        const again = checkRewriting(read, recordClass);
        if (!again || again.length > longestMessage) continue;
        if (messages.length < messagesKept) messages.push(again);
        else messages[Math.floor(random() * messagesKept)] = again;
      } catch (error) {
        throw new Error(`${recordClass.name} from ${QvByteArrayToHexStr(input)}: ${error}`, { cause: error });
      }
    }
  } finally {
    mirvo.logger = logger;
  }
  return result;
}

function checkSize(read: QvStruct, inputBytes: number): void {
  const count = countValues(read);
  if (count > mostValues(inputBytes)) throw new Error(`${count} values from ${inputBytes} bytes`);
}

function countValues(value: unknown): number {
  if (value instanceof QvStruct) return countValues(value.fieldValues);
  if (value instanceof Union) return countValues(value.tvalue);
  if (Array.isArray(value)) return value.reduce((sum: number, item) => sum + countValues(item), 1);
  return value instanceof Uint8Array || typeof value === 'string' ? 1 + value.length : 1;
}

function readAsText(input: Uint8Array): void {
  binaryToString(input);
  QvByteArrayToString(input);
  oi_symmetry_decrypt2(key, input);
}

/**
 * A message that is read and written again settles: the first time may cut what exceeds a maximum, and
 * the second what the cut left at the end. A union without a member cannot be written.
 */
function checkRewriting(read: QvStruct, recordClass: StructClass): Uint8Array<ArrayBuffer> | undefined {
  const written = tryToWrite(read);
  if (!written) return undefined;
  const second = rewrite(written, recordClass);
  const third = rewrite(second, recordClass);
  if (String(second) !== String(third)) {
    throw new Error(`${QvByteArrayToHexStr(second)} became ${QvByteArrayToHexStr(third)}`);
  }
  return written;
}

function rewrite(message: Uint8Array<ArrayBuffer>, recordClass: StructClass): Uint8Array<ArrayBuffer> {
  const read = new recordClass();
  read.derializeFromByteArray(message);
  return new Uint8Array(QvProtocol.encodeQvProtocols(read));
}

function tryToWrite(record: QvStruct): Uint8Array<ArrayBuffer> | undefined {
  try {
    return new Uint8Array(QvProtocol.encodeQvProtocols(record));
  } catch (error) {
    if (String(error).includes('not found encode union type')) return undefined;
    throw error;
  }
}

/** Mostly small values: they are the counts and selectors that lead on. */
function randomByte(random: () => number): number {
  return Math.floor(random() * (random() < 0.7 ? 6 : 256));
}

function randomBytes(random: () => number): Uint8Array<ArrayBuffer> {
  return Uint8Array.from({ length: Math.floor(random() * 120) }, () => randomByte(random));
}

/** Changes, removes or repeats a few bytes, or cuts the message there. */
function damaged(message: Uint8Array<ArrayBuffer>, random: () => number): Uint8Array<ArrayBuffer> {
  const from = Math.floor(random() * message.length);
  const to = from + Math.floor(random() * 8);
  const [before, part, after] = [message.subarray(0, from), message.subarray(from, to), message.subarray(to)];
  const kinds = [
    () => [...before, ...part.map(() => randomByte(random)), ...after],
    () => [...before, ...part.map(() => 0xff), ...after],
    () => [...before],
    () => [...before, ...after],
    () => [...before, ...Array.from({ length: 1 + random() * 40 }, () => [...part]).flat(), ...after],
  ];
  return Uint8Array.from(pickOne(kinds, random)());
}

function pickOne<Item>(items: readonly Item[], random: () => number): Item {
  return items[Math.floor(random() * items.length)] as Item;
}
