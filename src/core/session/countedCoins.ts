import { DataModelManager } from '../model/DataModelManager';

/** The balance when something was claimed last. */
let before = Number.POSITIVE_INFINITY;

export function noteCoins(): void {
  before = DataModelManager.getModel('PersonalInfoModel').Bean;
}

/**
 * Whether coins that were just won are in the balance already. Behind a video the line rests, and whoever is back asks for
 * his balance at once.
 */
export const isCounted = (won: number): boolean =>
  DataModelManager.getModel('PersonalInfoModel').Bean >= before + won;
