import { zipCompress, zipDecompress } from '@/records/QvCompress';
import { mirvo } from '../head/mirvo';
import { QvSafeParseJson } from '../util/json';
import { getLocalStorage } from './localStorage';

/** How the text lies in the local store. */
export const StorageType = {
  plainLocalStorage: 0,
  /** Deflated, in base64. */
  compressedLocalStorage: 1,
} as const;
export type StorageTypeValue = (typeof StorageType)[keyof typeof StorageType];

/** What the value is. */
export const ReferType = { JSONObject: 0, PlainString: 1 } as const;
export type ReferTypeValue = (typeof ReferType)[keyof typeof ReferType];

/** One value in memory that can be kept under a key of the local store. */
export class QvBaseStorage<Value> {
  protected object: Value | undefined;
  private keyname = '';

  constructor(
    readonly name: string,
    private readonly storageType: StorageTypeValue = StorageType.plainLocalStorage,
    private readonly referType: ReferTypeValue = ReferType.JSONObject,
  ) {}

  toString(): string {
    const storageType = Object.keys(StorageType)[this.storageType];
    const referType = Object.keys(ReferType)[this.referType];
    return `Storage '${this.name}', key '${this.getKeyName()}', storageType '${storageType}', referType '${referType}'`;
  }

  /** Stores the value under this key in place of its name. */
  setKeyName(key: string): void {
    this.keyname = key;
  }

  getKeyName(): string {
    return this.keyname || this.name;
  }

  getObject(): Value | undefined {
    return this.object;
  }

  /** Changes the value in memory only. */
  setObject(value: Value): void {
    this.object = value;
  }

  /** Takes the stored value into memory. Without a readable one memory stays as it is, and the result is false. */
  load(): boolean {
    const stored = getLocalStorage().getItem(this.getKeyName());
    mirvo.logger.info(`${stored ? 'found' : 'not found'} localStorage for ${this}`);
    const value = stored && this.read(stored);
    if (!value) return false;
    this.object = value;
    return true;
  }

  /** Stores a value without taking it into memory. */
  save(value: Value): void {
    const text = this.referType === ReferType.JSONObject ? JSON.stringify(value) : String(value);
    const isPlain = this.storageType === StorageType.plainLocalStorage;
    getLocalStorage().setItem(this.getKeyName(), isPlain ? text : zipCompress(text, true));
    mirvo.logger.info(`sync ${this.getKeyName()} to ${isPlain ? 'plain' : 'zip+base64'} localStorage`);
  }

  /** Stores the value in memory. */
  sync(): void {
    if (this.object !== undefined) this.save(this.object);
  }

  clearStorage(): void {
    mirvo.logger.info(`clear local storage for ${this}`);
    getLocalStorage().removeItem(this.getKeyName());
  }

  private read(stored: string): Value | undefined {
    try {
      const text = this.storageType === StorageType.plainLocalStorage ? stored : zipDecompress(stored, true);
      return this.referType === ReferType.JSONObject ? QvSafeParseJson<Value>(text) : (text as Value);
    } catch (error) {
      mirvo.logger.error(`damaged value in ${this}: ${error}`);
    }
  }
}
