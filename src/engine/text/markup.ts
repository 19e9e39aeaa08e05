import type { Run } from './layout';

/** `<name attributes>` or `</name>`; the first value may follow the name at once, as in `<color=#ff0000>`. */
const TAG = /<(\/?)(color|b|u|i|outline|img|on|br)\b([^<>]*)>/gi;
const ATTRIBUTE = /([a-z]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'>/]+))/gi;
const ENTITIES: Record<string, string> = { '&lt;': '<', '&gt;': '>', '&quot;': '"', '&amp;': '&' };

type Style = Partial<Run>;
interface Open {
  name: string;
  style: Style;
}

/** A run whose picture is still a name. */
export type MarkedRun = Omit<Run, 'picture'> & { picture?: string };

/**
 * Reads a text with the tags color, b, u, i, outline (color, width), img (src), br and on; any of them can carry
 * `click="method"`. What is never closed holds to the end, what is closed without need is left out, and every
 * other "<" is a letter.
 */
export function readMarkup(text: string, weight: number): MarkedRun[] {
  const runs: MarkedRun[] = [];
  const open: Open[] = [];
  const add = (more: string, picture?: string) => {
    if (!more && !picture) return;
    runs.push(Object.assign({ weight }, ...open.map(({ style }) => style), { text: more, picture }));
  };
  let from = 0;
  for (const tag of text.matchAll(TAG)) {
    const [whole, slash, tagName = '', rest = ''] = tag;
    add(plain(text.slice(from, tag.index)));
    from = tag.index + whole.length;
    const name = tagName.toLowerCase();
    if (name === 'br') add('\n');
    else if (slash) close(open, name);
    else {
      const values = readAttributes(name + rest);
      if (name === 'img') add('', values.src);
      else open.push({ name, style: styleOf(name, values) });
    }
  }
  add(plain(text.slice(from)));
  return runs;
}

/** Makes a text that shows as it is within a text with tags, such as a player's name. */
export function escapeMarkup(text: string): string {
  return text.replace(/[&<>]/g, (letter) => (letter === '&' ? '&amp;' : letter === '<' ? '&lt;' : '&gt;'));
}

function plain(text: string): string {
  return text.replace(/&(?:lt|gt|quot|amp);/g, (entity) => ENTITIES[entity] as string);
}

function close(open: Open[], name: string): void {
  const index = open.findLastIndex((tag) => tag.name === name);
  if (index >= 0) open.splice(index, 1);
}

function readAttributes(text: string): Record<string, string> {
  const values: Record<string, string> = {};
  for (const [, name = '', double, single, bare] of text.matchAll(ATTRIBUTE)) {
    values[name.toLowerCase()] = double ?? single ?? bare ?? '';
  }
  return values;
}

function styleOf(name: string, values: Record<string, string>): Style {
  const style: Style = {};
  if (values.click) style.click = values.click;
  if (name === 'b') style.weight = 800;
  if (name === 'u') style.underline = true;
  if (name === 'i') style.italic = true;
  const color = readColor(values.color);
  if (name === 'color' && color !== undefined) style.color = color;
  if (name === 'outline') {
    style.outlineColor = color ?? 0;
    style.outlineWidth = Number(values.width) || 2;
  }
  return style;
}

function readColor(text = ''): number | undefined {
  const digits = /^#?([0-9a-f]{6}|[0-9a-f]{3})$/i.exec(text)?.[1];
  if (!digits) return undefined;
  return Number.parseInt(digits.length === 3 ? digits.replace(/./g, '$&$&') : digits, 16);
}
