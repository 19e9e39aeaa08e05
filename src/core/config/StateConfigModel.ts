import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import type { LoginOptions } from '@/mirvo/auth/QvAuthManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** A country and what its law asks of the game. */
export interface Country {
  /** Its number in ISO 3166-1; "Others" of a continent have one of ours. */
  id: number;
  english: string;
  /** The continent, in English. */
  stateEnglish: string;
  /** The European rules on personal data hold. */
  IsEuropean: boolean;
  /** How old players have to be. */
  age: number;
  /** Chooses the text of the question about the age. */
  IsdefaultAge: boolean;
}

let rows: Country[] = [];
let countries = new Map<number, Country>();

/** The countries, and the login that waits for the player's answer about his. */
export const StateConfigModel = {
  loginType: 0,
  loginObj: {} as LoginOptions,

  /** Calls back in any case: with the rows held so far when there is no table. */
  loadStateSetting(callback?: () => void): void {
    const install = (table: Country[]) => {
      rows = table;
      countries = new Map(table.map((country) => [country.id, country]));
      callback?.();
    };
    loadTable<Country[]>(ConstDefine.ConfigsType.StateConfig, install, callback);
  },

  /** The countries of a continent; nothing for any other name. */
  nameGetStateData(continent: string): Country[] | undefined {
    const found = rows.filter((country) => country.stateEnglish === continent);
    return found.length > 0 ? found : undefined;
  },

  /** A country by its number; the first one for a number that is unknown. */
  getIdStateData(id: number | string): Country | undefined {
    return countries.get(Number(id)) ?? rows[0];
  },

  /** Whether the European rules hold in a country; false for one that is unknown. */
  isEuropean: (id: number): boolean => rulesOf(id) === true,

  /** Whether they do not; false for one that is unknown, too. */
  isOpenRegion: (id: number): boolean => rulesOf(id) === false,
};

function rulesOf(id: number): boolean | undefined {
  MirvoFacade.getLogger().info(`country ${id} of ${countries.size}`);
  return countries.get(id)?.IsEuropean;
}
