import { generateDescString } from '../dump';
import type { QvBuffer } from '../QvBuffer';
import type { CountPlace } from './Counter';
import type { Values } from './Field';
import { ListField } from './ListField';
import { StringField } from './TextField';

/** A list of texts, each behind its length and with a zero byte at its end. */
export class TextList extends ListField<string[]> {
  protected readonly leastSize = 4;
  readonly #item: StringField;

  constructor(name: string, index: number, count: CountPlace, most: number, maxBytes: number) {
    super(name, index, count, most);
    this.#item = new StringField(name, 0, maxBytes);
  }

  initial(): string[] {
    return this.counter.isFixed ? new Array(this.most).fill('') : [];
  }

  getMaxSize(): number {
    return this.counter.width + this.most * this.#item.getMaxSize();
  }

  toString(values: Values, indent: number): string {
    const texts = this.list(values);
    const kind = `STRING[${texts.length}/${this.most}]-LBytes(${this.counter.width})`;
    return generateDescString(this.name, kind, `[${texts.map((text) => `'${text}'`)}]`, indent);
  }

  protected itemsSize(texts: string[]): number {
    return texts.reduce((size, text) => size + this.#item.getCurrentSize([text]), 0);
  }

  protected encodeItems(texts: string[], buffer: QvBuffer, position: number): number {
    return texts.reduce((at, text) => this.#item.encodeToBuffer([text], buffer, at), position);
  }

  protected decodeItems(values: Values, buffer: QvBuffer, position: number, count: number): number {
    const texts: string[] = [];
    const read: Values = [];
    let at = position;
    while (texts.length < count) {
      at = this.#item.decodeFromBuffer(read, buffer, at);
      texts.push(read[0] as string);
    }
    values[this.index] = texts;
    return at;
  }
}
