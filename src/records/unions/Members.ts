import type { QvStruct, StructClass } from '../QvStruct';
import type { Union } from './Union';

/** A record class that is looked up when it is needed, so that modules may import each other. */
export type Late<Record extends QvStruct = QvStruct> = () => StructClass<Record>;

/** A member with a name, and the selector or selectors that it goes with. */
export type NamedMember = readonly [selector: number | readonly number[], Late];

/** The records of a union, by selector or by name. */
export type MemberTable = Readonly<Record<string | number, Late | NamedMember>>;

/** Serves where selectors form ranges. */
export type MemberChoice = (selector: number) => StructClass | undefined;

type MadeBy<Entry> =
  Entry extends Late<infer Made> ? Made : Entry extends readonly [unknown, Late<infer Made>] ? Made : never;

type SelectorsOf<Entry> = Entry extends readonly [infer Selectors, Late]
  ? Selectors extends readonly unknown[]
    ? Selectors[number]
    : Selectors
  : never;

/** Any record that the union may hold. */
export type AnyMember<Source> = Source extends MemberChoice
  ? InstanceType<NonNullable<ReturnType<Source>>>
  : MadeBy<Source[keyof Source]>;

/** The record that goes with a selector, as far as the selector is known when the code is compiled. */
export type MemberFor<Source, Selector extends number> = Source extends MemberChoice
  ? AnyMember<Source> | undefined
  : number extends Selector
    ? AnyMember<Source> | undefined
    : Selector extends keyof Source
      ? MadeBy<Source[Selector]>
      : MadeBy<
          {
            [Name in keyof Source]: Selector extends SelectorsOf<Source[Name]> ? Source[Name] : never;
          }[keyof Source]
        >;

/** What a union has beside the operations of its class. */
export type NamedMembers<Source> = {
  [Name in keyof Source as Source[Name] extends NamedMember ? Name : never]: MadeBy<Source[Name]>;
};

/** Which record class of a union goes with which selector. */
export class Members {
  readonly #table = new Map<number, Late>();
  readonly #names = new Map<string, number>();
  readonly #choose: MemberChoice | undefined;
  #maxSize: number | undefined;

  constructor(source: MemberTable | MemberChoice) {
    if (typeof source === 'function') {
      this.#choose = source;
      return;
    }
    for (const [key, entry] of Object.entries(source)) {
      if (typeof entry === 'function') {
        this.#table.set(Number(key), entry);
        continue;
      }
      const selectors = [entry[0]].flat();
      for (const selector of selectors) this.#table.set(selector, entry[1]);
      this.#names.set(key, selectors[0] as number);
    }
  }

  /** The selector's class. Selectors with the same key share one record. */
  find(selector: number): { key: unknown; recordClass: StructClass } | undefined {
    const late = this.#table.get(selector);
    if (late) return { key: late, recordClass: late() };
    const recordClass = this.#choose?.(selector);
    return recordClass && { key: recordClass, recordClass };
  }

  /** The size of the largest member; 0 where a function chooses, since nobody knows what it may answer. */
  getMaxSize(): number {
    this.#maxSize ??= Math.max(0, ...Array.from(this.#table.values(), (late) => new (late())().getMaxSize()));
    return this.#maxSize;
  }

  /** Gives a class of unions its named members. */
  defineNames(prototype: Union): void {
    for (const [name, selector] of this.#names) {
      Object.defineProperty(prototype, name, {
        get(this: Union) {
          return this.getSelectedTypeXerl(selector);
        },
        set(this: Union, record: QvStruct) {
          this.setMember(selector, record);
        },
      });
    }
  }
}
