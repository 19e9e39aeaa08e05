import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { describe, expect, it } from 'vitest';

type Table = Record<string, Record<string, string>>;

const ROOT = path.join(import.meta.dirname, '../..');
const read = (name: string) => JSON.parse(readFileSync(path.join(ROOT, `assets/text/${name}.json`), 'utf8'));

const english: Table = read('English');
const extra: Record<string, Table> = read('Extra');
const languages = Object.keys(extra).filter((name) => name !== 'frea');

/** Plural and singular, for languages that tell them apart after a number. */
const CHOICE = /\[[^\]|]+\|[^\]|]+\]/;
const WITH_CHOICE = ['English', 'French', 'LatinAmericanSpanish', 'BrazilianPortuguese'];
/** Rules of the help window that have no title. */
const UNTITLED = ['HelpText.Game_classic_userguide_finish', 'HelpText.Set_Help_newuser_powermode_begin'];

function flat(table: Table): Map<string, string> {
  const texts = Object.entries(table).flatMap(([group, entries]) =>
    Object.entries(entries).map(([key, text]) => [`${group}.${key}`, text] as const),
  );
  return new Map(texts);
}

/** What a translation has to keep: placeholders, tags with their attributes, line breaks. */
const marks = (text: string) => (text.match(/%?\{\w+\}|<[^>]*>|\n/g) ?? []).sort().join(' ');

function faults(language: string, originals: Table, translations: Table): string[] {
  const found: string[] = [];
  const texts = flat(translations);
  for (const [key, original] of flat(originals)) {
    const text = texts.get(key);
    texts.delete(key);
    const check = (holds: boolean, fault: string) => holds || found.push(`${key} ${fault}: ${text}`);
    if (text === undefined) {
      found.push(`${key} is missing`);
      continue;
    }
    check((text === '') === (original === ''), 'is empty in one language only');
    check(marks(text) === marks(original), 'has other marks');
    check(!/\\[nrt"']/.test(text), 'holds an escape sequence');
    const choice = CHOICE.test(original) && WITH_CHOICE.includes(language);
    check(CHOICE.test(text) === choice, 'has a wrong plural');
    if (key.startsWith('HelpText.')) {
      check(
        text.split(':').length === (UNTITLED.includes(key) ? 1 : 2),
        'does not split into title and rule',
      );
    }
  }
  return [...found, ...[...texts.keys()].map((key) => `${key} is unknown in English`)];
}

describe('the language tables', () => {
  it.each(languages)('%s has every text, with the marks of the English one', (language) => {
    expect(faults(language, english, read(language))).toEqual([]);
    expect(faults(language, extra.English as Table, extra[language] as Table)).toEqual([]);
    expect(extra[language]?.Common?.Language_type).toBe(read(language).Common.Language_type);
  });

  it('hold every key that the game names', () => {
    const known = [...flat(english).keys(), ...flat(extra.English as Table).keys()];
    // Some are put together from their beginning, which ends in "_".
    const isNamed = (name: string) =>
      known.some((key) => (name.endsWith('_') ? key.startsWith(name) : key === name));
    const named = new RegExp(`(['"\`])((?:${Object.keys(english).join('|')})\\.[\\w-][^'"\`$\\n]*)\\1`, 'g');
    const unknown: string[] = [];
    for (const folder of ['src', 'assets']) {
      for (const file of readdirSync(path.join(ROOT, folder), { recursive: true, encoding: 'utf8' })) {
        if (!/\.(tsx?|json)$/.test(file) || file.startsWith('text')) continue;
        const source = readFileSync(path.join(ROOT, folder, file), 'utf8');
        for (const [, , key = ''] of source.matchAll(named)) {
          if (!isNamed(key)) unknown.push(`${folder}/${file}: ${key}`);
        }
      }
    }
    expect(unknown).toEqual([]);
  });
});
