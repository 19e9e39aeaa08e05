import { currentTable } from './texts';

/** What the members of a language end with, where that is not its name. */
const endings: { readonly [table: string]: string } = {
  Chinese: 'english',
  LatinAmericanSpanish: 'latinAmericanSpanish',
  BrazilianPortuguese: 'brazilianPortuguese',
};

/**
 * A text of a table that operators write, in the player's language: the one for French is the member "name_french".
 * Without it, it is that of "name_english", or of "name" itself.
 */
export function ofLanguage(row: object | undefined, name: string): string | undefined {
  const texts = row as Readonly<Record<string, string | undefined>> | undefined;
  const ending = endings[currentTable()] ?? currentTable().toLowerCase();
  return texts?.[`${name}_${ending}`] || texts?.[`${name}_english`] || texts?.[name];
}
