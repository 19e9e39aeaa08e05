import type { iXerlData } from '../fields/Field';
import { fillRecord } from '../fields/fillRecord';
import type { QvBuffer } from '../QvBuffer';
import { QvStruct } from '../QvStruct';
import type { AnyMember, MemberFor, Members } from './Members';

/**
 * One of several records, chosen by a selector. Each member is made when it is first asked for, and
 * keeps its values while others are selected. `Source` is what the union was declared with.
 */
export abstract class Union<Source = unknown> implements iXerlData {
  /** For the compiler only. */
  declare readonly source?: Source;
  readonly #made = new Map<unknown, QvStruct>();

  constructor(
    protected readonly name: string,
    protected readonly members: Members,
  ) {}

  /** The selector as it stands. */
  abstract getSubtype(): number;
  protected abstract select(selector: number): void;

  abstract getMaxSize(): number;
  abstract getCurrentSize(): number;
  abstract encodeToBuffer(buffer: QvBuffer, position: number): number;
  abstract decodeFromBuffer(buffer: QvBuffer, position: number): number;
  abstract toString(indent?: number): string;

  /** The selected member; nothing when the selector has none. */
  get tvalue(): AnyMember<Source> | undefined {
    return this.selected() as AnyMember<Source> | undefined;
  }

  getSubtypeXerl(): AnyMember<Source> | undefined {
    return this.tvalue;
  }

  /** The member that goes with the selector, selected or not. */
  getSelectedTypeXerl<const Selector extends number>(selector: Selector): MemberFor<Source, Selector> {
    return this.memberFor(selector) as MemberFor<Source, Selector>;
  }

  /** Puts a record in the place of the member that goes with the selector. */
  setMember(selector: number, record: QvStruct): void {
    const member = this.members.find(selector);
    if (!member) throw this.#unknown(selector);
    this.#made.set(member.key, record);
  }

  /** Selects a member, and sets it: from a record, or from what the member is to hold. */
  put([selector, content]: readonly [selector: number, content: object]): void {
    this.select(selector);
    if (content instanceof QvStruct) this.setMember(selector, content);
    else fillRecord(this.selectedToEncode(), content);
  }

  /** Resets the selected member; the selector stays. */
  qvReset(): void {
    this.selected()?.qvReset();
  }

  protected selected(): QvStruct | undefined {
    return this.memberFor(this.getSubtype());
  }

  /** The selected member, without which nothing can be written. */
  protected selectedToEncode(): QvStruct {
    const member = this.selected();
    if (!member) throw this.#unknown(this.getSubtype());
    return member;
  }

  protected memberFor(selector: number): QvStruct | undefined {
    const member = this.members.find(selector);
    if (!member) return undefined;
    let record = this.#made.get(member.key);
    if (!record) {
      record = new member.recordClass();
      this.#made.set(member.key, record);
    }
    return record;
  }

  #unknown(selector: number): Error {
    return new Error(`not found encode union type ${selector} for union name ${this.name}`);
  }
}
