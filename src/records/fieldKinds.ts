import {
  type NumberType,
  TBUF_STR_SOURCE_TYPE,
  type TextEncoding,
  XERL_DATA_TYPE,
  type XerlDataType,
} from './dataTypes';
import type { CountPlace } from './fields/Counter';
import type { Field, iXerlData, Value } from './fields/Field';
import { NestedField } from './fields/NestedField';
import { NumberField } from './fields/NumberField';
import { ByteList, type ByteValue, NumberList } from './fields/NumberList';
import { RecordList, type RecordListValue } from './fields/RecordList';
import { StringField, TextField } from './fields/TextField';
import { TextList } from './fields/TextList';
import type { Width } from './QvBuffer';
import type { QvStruct } from './QvStruct';
import { type Late, type MemberChoice, Members, type MemberTable, type NamedMembers } from './unions/Members';
import { QvUnion, QvUnionField } from './unions/QvUnion';
import { xerlDataGameSO } from './unions/xerlDataGameSO';
import { xerlDataTLV } from './unions/xerlDataTLV';
import { xerlDataUnion } from './unions/xerlDataUnion';

declare const view: unique symbol;
declare const needs: unique symbol;

/** Where a declared field comes to stand. */
export interface Place {
  readonly name: string;
  readonly index: number;
  /** The integer field of that name, which must stand earlier in the record. */
  earlier(name: string): NumberField;
}

/** A declared field. `View` is what the record's member of that name gives. */
export interface Declared<View = unknown> {
  readonly [view]?: View;
  create(place: Place): Field;
}

/** A declared number of a kind. */
export interface Num<Type extends NumberType> extends Declared<Value<number>> {
  readonly type: Type;
}

/** An integer may carry the count, the length or the selector of a later field. */
export type Int = Num<Exclude<NumberType, 9 | 10>>;

/** A field that needs the integer fields of the given names before it. */
export interface Sized<View, Needed> extends Declared<View> {
  readonly [needs]?: Needed;
}

/** A text as an element of lists, too. */
export interface Str extends Declared<Value<string>> {
  readonly mostBytes: number;
}

/** What lists are made of. */
export type Item = Num<NumberType> | Str | Late;

type ListOf<Element> =
  Element extends Late<infer Made>
    ? RecordListValue<Made>
    : Element extends Str
      ? Value<string[]>
      : Value<number[]>;

/** The name of an earlier integer field, or the bytes of a count that stands right before the data. */
type Length = string | Width;

/** A number, 0 in a new record. Called, it declares one that begins with another value: `i32(-1)`. */
export function number<const Type extends NumberType>(
  type: Type,
): Num<Type> & ((first: number) => Num<Type>) {
  const beginning = (first: number): Num<Type> => ({
    type,
    create: ({ name, index }) => new NumberField(name, index, type, first),
  });
  return Object.assign(beginning, beginning(0));
}

/** A signed byte; lists of them are held as bytes from 0 to 255. */
export const ch = number(XERL_DATA_TYPE.char);
export const i8 = number(XERL_DATA_TYPE.int8);
export const u8 = number(XERL_DATA_TYPE.uint8);
export const i16 = number(XERL_DATA_TYPE.int16);
export const u16 = number(XERL_DATA_TYPE.uint16);
export const i32 = number(XERL_DATA_TYPE.int32);
export const u32 = number(XERL_DATA_TYPE.uint32);
/** Exact up to 2^53. */
export const i64 = number(XERL_DATA_TYPE.int64);
/** Exact up to 2^53. */
export const u64 = number(XERL_DATA_TYPE.uint64);
export const f32 = number(XERL_DATA_TYPE.float32);
export const f64 = number(XERL_DATA_TYPE.float64);

function countPlace(place: Place, length: Length): CountPlace {
  return typeof length === 'string' ? place.earlier(length) : length;
}

function textOf(encoding: TextEncoding) {
  return <const L extends Length>(length: L, mostBytes: number): Sized<Value<string>, L> => ({
    create: (place) => new TextField(place.name, place.index, countPlace(place, length), mostBytes, encoding),
  });
}

function fixedTextOf(encoding: TextEncoding) {
  return (bytes: number): Declared<Value<string>> => ({
    create: ({ name, index }) => new TextField(name, index, undefined, bytes, encoding),
  });
}

/** A text of at most so many bytes. */
export const text = textOf(TBUF_STR_SOURCE_TYPE.UTF8);
/** A text in the Chinese code page. */
export const gbk = textOf(TBUF_STR_SOURCE_TYPE.GBK);
/** Bytes, held as a text of two hex digits each. */
export const hex = textOf(TBUF_STR_SOURCE_TYPE.HEXSTR);
/** A text that always fills so many bytes. Senders set it: in a new record it is full of letters. */
export const fixedText = fixedTextOf(TBUF_STR_SOURCE_TYPE.UTF8);
/** So many bytes, held as a text of two hex digits each. */
export const fixedHex = fixedTextOf(TBUF_STR_SOURCE_TYPE.HEXSTR);

/** A field whose value opens an account, a room or a purse: dumps and logs never show it. */
export function secret<const Kind extends Declared>(kind: Kind): Kind {
  const create = (place: Place) => Object.assign(kind.create(place), { isSecret: true });
  return { ...kind, create };
}

/** A text behind a length of four bytes, with a zero byte at its end, which counts. */
export function str(mostBytes: number): Str {
  return { mostBytes, create: ({ name, index }) => new StringField(name, index, mostBytes) };
}

/** At most so many bytes. */
export function bytes<const L extends Length>(length: L, most: number): Sized<ByteValue, L> {
  return { create: (place) => new ByteList(place.name, place.index, countPlace(place, length), most) };
}

/** At most so many elements: numbers (`i32`), texts (`str(64)`) or records (`() => TItem`). */
export function list<Element extends Item, const L extends Length>(
  element: Element,
  count: L,
  most: number,
): Sized<ListOf<Element>, L> {
  return { create: (place) => createList(place, element, countPlace(place, count), most) };
}

/** Always so many elements. */
export function fixed<Element extends Item>(element: Element, count: number): Declared<ListOf<Element>> {
  return { create: (place) => createList(place, element, undefined, count) };
}

function createList({ name, index }: Place, element: Item, count: CountPlace, most: number): Field {
  if ('mostBytes' in element) return new TextList(name, index, count, most, element.mostBytes);
  if (!('type' in element)) return new RecordList(name, index, count, most, element);
  const { type } = element;
  const held = type === XERL_DATA_TYPE.char ? XERL_DATA_TYPE.uint8 : type;
  return new NumberList(name, index, count, most, held);
}

function nested<View>(type: XerlDataType, make: (name: string) => iXerlData): Declared<View> {
  return { create: ({ name, index }) => new NestedField(name, index, type, () => make(name)) };
}

/** A record in place: its fields follow without a length. */
export function sub<Made extends QvStruct>(recordClass: Late<Made>): Declared<Made> {
  return nested(XERL_DATA_TYPE.xerl, () => new (recordClass())());
}

/**
 * One of several records, chosen by an earlier field, without anything before it. `length` names an
 * earlier field that carries its size.
 */
export function oneOf<
  const S extends string,
  const Source extends MemberTable | MemberChoice,
  const L extends string = never,
>(selector: S, members: Source, length?: L): Sized<QvUnion<Source> & NamedMembers<Source>, S | L> {
  return union(selector, members, length, false);
}

/** As `oneOf`, where a record must stand: a message with an unknown selector is not understood. */
export function oneKnownOf<const S extends string, const Source extends MemberTable | MemberChoice>(
  selector: S,
  members: Source,
): Sized<QvUnion<Source> & NamedMembers<Source>, S> {
  return union(selector, members, undefined, true);
}

function union<View>(
  selector: string,
  members: MemberTable | MemberChoice,
  length: string | undefined,
  isStrict: boolean,
): Declared<View> {
  const known = new Members(members);
  class Union extends QvUnion {}
  known.defineNames(Union.prototype);
  return {
    create: ({ name, index, earlier }) =>
      new QvUnionField(
        name,
        index,
        Union,
        known,
        earlier(selector),
        length ? earlier(length) : undefined,
        isStrict,
      ),
  };
}

/** One of several records, chosen by a number that stands before it; `first` is selected in a new record. */
export function pick<const Source extends MemberTable | MemberChoice>(
  selectorWidth: Width,
  first: number,
  members: Source,
): Declared<xerlDataUnion<Source> & NamedMembers<Source>> {
  const known = new Members(members);
  class Union extends xerlDataUnion {}
  known.defineNames(Union.prototype);
  return nested(XERL_DATA_TYPE.union, (name) => new Union(name, known, selectorWidth, first));
}

/** As `pick`, with an error number between the selector and the record. */
export function gameSo<const Source extends MemberTable | MemberChoice>(
  selectorWidth: Width,
  first: number,
  members: Source,
): Declared<xerlDataGameSO<Source> & NamedMembers<Source>> {
  const known = new Members(members);
  class Union extends xerlDataGameSO {}
  known.defineNames(Union.prototype);
  return nested(XERL_DATA_TYPE.gameSoTV, (name) => new Union(name, known, selectorWidth, first));
}

/** Type, length and the record of that type; readers pass over types that they do not know. */
export function tlv<const Source extends MemberTable | MemberChoice>(
  typeWidth: Width,
  lengthWidth: Width,
  first: number,
  members: Source,
): Declared<xerlDataTLV<Source> & NamedMembers<Source>> {
  const known = new Members(members);
  class Union extends xerlDataTLV {}
  known.defineNames(Union.prototype);
  return nested(XERL_DATA_TYPE.tlv, (name) => new Union(name, known, typeWidth, lengthWidth, first));
}
