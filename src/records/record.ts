import { type NumberType, XERL_DATA_TYPE } from './dataTypes';
import { type Declared, type Int, number, type Sized } from './fieldKinds';
import type { Field, Value } from './fields/Field';
import { fillRecord } from './fields/fillRecord';
import { NumberField } from './fields/NumberField';
import type { ByteValue } from './fields/NumberList';
import type { RecordListValue } from './fields/RecordList';
import type { Width } from './QvBuffer';
import { QvProtocol } from './QvProtocol';
import { type Layout, QvStruct, type StructClass } from './QvStruct';
import type { AnyMember, Late, MemberChoice } from './unions/Members';

/** The fields of a record, in the order of the wire. */
export type Shape = Readonly<Record<string, Declared>>;

type IntegerNames<Fields> = {
  [Name in keyof Fields]: Fields[Name] extends Int ? Name : never;
}[keyof Fields];

/** The names that a field needs, and that are no integers of its record. */
type Missing<Fields, Field> =
  Field extends Sized<unknown, infer Needed>
    ? unknown extends Needed
      ? never
      : Exclude<Needed, IntegerNames<Fields> | Width>
    : never;

/** Refuses a field whose count, length or selector is missing. */
type Checked<Fields> = {
  [Name in keyof Fields]: [Missing<Fields, Fields[Name]>] extends [never]
    ? Fields[Name]
    : `${Missing<Fields, Fields[Name]> & string} is no integer field of this record`;
};

type ViewOf<Field> = Field extends Declared<infer View> ? View : never;

declare const fields: unique symbol;

/** What `fill` takes for a record: the values of some or all members. */
export type ContentsOf<Made> = Made extends { readonly [fields]?: infer Fields }
  ? { readonly [Name in keyof Fields]?: ContentOf<ViewOf<Fields[Name]>> }
  : never;

type ContentOf<View> = View extends ByteValue
  ? ArrayLike<number>
  : View extends RecordListValue<infer Item>
    ? readonly (Item | ContentsOf<Item>)[]
    : View extends Value<infer Content>
      ? Content
      : View extends { readonly source?: infer Source }
        ? MemberContent<Source>
        : View | ContentsOf<View>;

/** A union takes a selector and what its member is to hold. */
type MemberContent<Source> = Source extends MemberChoice
  ? readonly [number, AnyMember<Source> | ContentsOf<AnyMember<Source>>]
  : { [Name in keyof Source]: Selected<Name, Source[Name]> }[keyof Source];

type Selected<Name, Entry> = Entry extends readonly [infer Selectors, Late<infer Made>]
  ? readonly [Selectors extends readonly unknown[] ? Selectors[number] : Selectors, Made | ContentsOf<Made>]
  : Entry extends Late<infer Made>
    ? readonly [Name, Made | ContentsOf<Made>]
    : never;

/** A record with its members. */
export type RecordOf<Fields, Base = QvStruct> = Base & {
  readonly [Name in keyof Fields]: ViewOf<Fields[Name]>;
} & {
  /** For the compiler only. */
  readonly [fields]?: Fields;
  /** Sets the values of several members, also of those inside them; gives the record. */
  fill<Self>(
    this: Self,
    contents: { readonly [Name in keyof Fields]?: ContentOf<ViewOf<Fields[Name]>> },
  ): Self;
};

/** Operations that a record does in its own way; `this` is the record. */
type Coders<Made> = Partial<Omit<QvStruct, 'layout' | 'fieldValues'>> & ThisType<Made>;

/** Declares a class of records. */
export function record<const Fields extends Shape>(
  name: string,
  fields: Fields & Checked<Fields>,
  coders?: Coders<RecordOf<Fields>>,
): StructClass<RecordOf<Fields>> {
  return define(class extends QvStruct {}, name, fields, coders) as StructClass<RecordOf<Fields>>;
}

/** Declares a class of records that are messages of their own, with their id. */
export function message<const Fields extends Shape>(
  name: string,
  id: number,
  fields: Fields & Checked<Fields>,
  coders?: Coders<RecordOf<Fields, QvProtocol>>,
): StructClass<RecordOf<Fields, QvProtocol>> & { readonly MsgID: number } {
  class Message extends QvProtocol {
    static readonly MsgID = id;
  }
  return define(Message, name, fields, { ...coders, msgid: id }) as never;
}

/** A record of a class of its own that holds one number. */
export function createPrimitiveStruct(name: string, type: NumberType, value: number) {
  const Primitive = record(`QvStruct${name}`, { FieldName: number(type)(value) });
  return new Primitive();
}

function fill(this: QvStruct, contents: object): QvStruct {
  return fillRecord(this, contents);
}

function define(recordClass: StructClass, name: string, shape: Shape, own?: object): StructClass {
  const { prototype } = recordClass;
  Object.assign(prototype, { fill }, own);
  // There are hundreds of them, and a visit uses few: each is laid out when the first one is made.
  Object.defineProperty(prototype, 'layout', {
    configurable: true,
    get() {
      const layout: Layout = { name, fields: layOut(prototype, name, shape) };
      Object.defineProperty(prototype, 'layout', { value: layout });
      return layout;
    },
  });
  Object.defineProperty(recordClass, 'name', { value: name });
  return recordClass;
}

/** Gives a class of records its fields, and its records a view of each. */
function layOut(prototype: QvStruct, name: string, shape: Shape): Field[] {
  const fields: Field[] = [];
  const earlier = (wanted: string): NumberField => {
    const field = fields.find((field) => field.name === wanted);
    if (field instanceof NumberField && field.type < XERL_DATA_TYPE.float32) return field;
    throw new Error(`${name} needs the integer field ${wanted} earlier`);
  };
  for (const [fieldName, declared] of Object.entries(shape)) {
    if (fieldName in prototype) throw new Error(`${name} cannot have a field called ${fieldName}`);
    const field = declared.create({ name: fieldName, index: fields.length, earlier });
    fields.push(field);
    Object.defineProperty(prototype, fieldName, {
      get(this: QvStruct) {
        return field.view(this.fieldValues);
      },
    });
  }
  return fields;
}
