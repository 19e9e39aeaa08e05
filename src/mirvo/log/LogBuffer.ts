import { platform } from '../platform';

/** Lines that are not in a file yet. Kept apart, the oldest can go without copying the others. */
export class LogBuffer {
  /** Characters of all lines, each with the line feed before it. */
  size = 0;
  /** When the oldest line was added, in ms since 1970. */
  startDate = 0;
  private lines: string[] = [];

  add(line: string): void {
    if (this.size === 0) this.startDate = platform.now();
    this.lines.push(line);
    this.size += line.length + 1;
  }

  /** Once the lines fill `limit` characters, only the last of them stay: `kept` characters at most. */
  trim(limit: number, kept: number): void {
    if (this.size < limit) return;
    let count = 0;
    while (this.size > kept) this.size -= (this.lines[count++]?.length ?? 0) + 1;
    this.lines.splice(0, count);
  }

  /** Empties the buffer and gives its text. */
  take(): string {
    const text = this.toString();
    this.lines = [];
    this.size = 0;
    return text;
  }

  toString(): string {
    return this.lines.map((line) => `\n${line}`).join('');
  }
}
