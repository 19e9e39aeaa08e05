import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';

/** A country and what its law asks of the game. */
interface Country {
  id: number;
  /** The European rules on personal data hold. */
  IsEuropean: boolean;
}

let countries = new Map<number, Country>();

/** The countries. */
export const StateConfigModel = {
  loadStateSetting(callback?: () => void): void {
    loadTable<Country[]>(ConstDefine.ConfigsType.StateConfig, (rows) => {
      countries = new Map(rows.map((country) => [country.id, country]));
      callback?.();
    });
  },

  /** Whether the European rules hold in a country; false for one that is unknown. */
  isEuropean(id: number): boolean {
    return countries.get(id)?.IsEuropean === true;
  },
};
