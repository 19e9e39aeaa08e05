import { platform } from '../platform';

/** Lines that are not in a file yet. */
export class LogBuffer {
  /** Characters of all lines, each with the line feed before it. */
  size = 0;
  /** When the oldest line was added, in ms since 1970. */
  startDate = 0;
  private lines: string[] = [];

  add(line: string): void {
    if (this.size === 0) this.startDate = platform.now();
    this.lines.push(`\n${line}`);
    this.size += line.length + 1;
  }

  /** Once the buffer holds `limit` characters, only the last `kept` of them stay. */
  trim(limit: number, kept: number): void {
    if (this.size < limit) return;
    this.lines = [this.take().slice(-kept)];
    this.size = kept;
  }

  /** Empties the buffer and gives its text. */
  take(): string {
    const text = this.toString();
    this.lines = [];
    this.size = 0;
    return text;
  }

  toString(): string {
    return this.lines.join('');
  }
}
