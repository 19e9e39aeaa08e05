import { ConstDefine } from '@/core/const/ConstDefine';
import { deployment } from '@/core/const/deployment';
import { provideTexts } from '@/core/util/textOf';
import { patiently } from '@/engine/patience';
import { resources } from '@/engine/resources';
import { fonts } from '@/engine/text/fonts';
import { runsToTheLeft, TO_THE_LEFT, TO_THE_RIGHT } from '@/engine/text/layout';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { fill, type Values, withoutMarks } from './fill';

/** The texts of one language: group, key, text. */
type TextTable = Record<string, Record<string, string>>;

const DEFAULT = 'English';
/** The weight of most texts that a player sees first. */
const HEADINGS = 800;
/** Ms without a piece of any file after which nobody waits any longer for the language that he has chosen. */
const PATIENCE = 6000;

/** The texts known so far, by table name and then by "Group.key". */
const tables = new Map<string, Map<string, string>>();
const watchers = new Set<() => void>();
let current = DEFAULT;
let wanted = DEFAULT;

/** The table name of a stored language number; English for a damaged or unknown one. */
export function tableOfLanguage(stored: string | number): string {
  const number = Number.parseInt(String(stored), 10);
  const entry = Object.entries(ConstDefine.LanguageType).find(([, value]) => value === number);
  return entry?.[0] ?? DEFAULT;
}

/**
 * Shows the texts of a table from now on, localised labels and pictures included. A table that was
 * shown before is there within the call, others are loaded first. `done` tells false when the texts
 * cannot be had now and the old ones stay; it is not called when another table was selected meanwhile.
 * Without it they are shown whenever they come.
 */
export function selectTable(name: string, done?: (shown: boolean) => void): void {
  wanted = name;
  const giveUp = () => {
    if (name !== wanted) return;
    wanted = current;
    done?.(false);
  };
  const answer = done && patiently(done, giveUp, PATIENCE);
  // What each language calls itself, whichever are loaded.
  load('Extra', (extra: Record<string, TextTable>) => {
    for (const [table, texts] of Object.entries(extra)) addTexts(table, texts);
  });
  // English stands in for what another table lacks.
  if (name !== DEFAULT) load(DEFAULT, (texts: TextTable) => addTexts(DEFAULT, texts));
  load(
    name,
    (texts: TextTable) => {
      addTexts(name, texts);
      if (name !== wanted) return;
      fonts.load(nameOfLanguage(name), HEADINGS); // its letters are on their way before anything shows them
      current = name;
      for (const refresh of [...watchers]) refresh();
      answer?.(true);
    },
    () => name === wanted && answer?.(false),
  );
}

/** The name of the table whose texts are shown. */
export function currentTable(): string {
  return current;
}

/**
 * The text of a key such as "AlertText.Store_Support" in the player's language, with the given values
 * in place of its marks. A key that no table holds gives the empty text, as the empty key of what needs no text does.
 */
export function textOf(key: string, values?: Values): string {
  const text = tables.get(current)?.get(key) ?? tables.get(DEFAULT)?.get(key);
  if (text === undefined) {
    if (key && tables.size > 0) MirvoFacade.getLogger().warn(`no text for ${key}`);
    return '';
  }
  const filled = fill(text, { supportEmail: deployment.supportEmail, ...values });
  return values ? runAs(withoutMarks(text), filled) : filled;
}

/** Has a text run as the words of the language do, also when a name of another script stands first. */
export function runAs(words: string, text: string): string {
  const toTheLeft = runsToTheLeft(words);
  if (toTheLeft === runsToTheLeft(text) || !/\p{L}/u.test(words)) return text;
  return (toTheLeft ? TO_THE_LEFT : TO_THE_RIGHT) + text;
}

// The lower layers show texts too.
provideTexts(textOf);

/** What a language calls itself, whichever is shown and loaded. */
export function nameOfLanguage(table: string): string {
  return tables.get(table)?.get('Common.Language_type') ?? '';
}

/** Has `refresh` called after every change of the texts, until the returned function is called. */
export function watchTexts(refresh: () => void): () => void {
  watchers.add(refresh);
  return () => watchers.delete(refresh);
}

function load<T>(file: string, use: (content: T) => void, failed: () => void = () => {}): void {
  resources.load(`text/${file}`, 'json', (error, content) => {
    if (!error) return use(content as T);
    MirvoFacade.getLogger().error(`texts "${file}" not loaded: ${error.message}`);
    failed();
  });
}

function addTexts(name: string, table: TextTable): void {
  const texts = tables.get(name) ?? new Map<string, string>();
  tables.set(name, texts);
  for (const [group, entries] of Object.entries(table)) {
    for (const [key, text] of Object.entries(entries)) {
      texts.set(`${group}.${key}`, name === 'Chinese' ? text : narrow(text));
    }
  }
}

/** Some texts have the wide punctuation marks of Chinese, which our letters of other languages lack. */
function narrow(text: string): string {
  return text.replace(/[！-～](?=(\p{L})?)/gu, (mark, letter) => {
    const plain = String.fromCharCode(mark.charCodeAt(0) - 0xfee0);
    return letter ? `${plain} ` : plain;
  });
}
