const twoDigits = (value: number) => String(value).padStart(2, '0');

/**
 * Writes a date, in local time, by a pattern like "yyyyMMddhhmmss". One letter gives a value
 * without padding, more give two digits; "q" is the quarter, "S" the milliseconds.
 */
export function QvFormatDate(date: Date, pattern: string): string {
  const values: [run: RegExp, value: number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/h+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor(date.getMonth() / 3) + 1],
  ];
  const year = String(date.getFullYear()).padStart(4, '0');
  let text = pattern.replace(/y{1,4}/, (run) => year.slice(-run.length));
  for (const [run, value] of values) {
    text = text.replace(run, (letters) => (letters.length === 1 ? String(value) : twoDigits(value)));
  }
  return text.replace('S', String(date.getMilliseconds()));
}
