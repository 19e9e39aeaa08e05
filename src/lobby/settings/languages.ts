/** A language that players can choose. */
export interface Language {
  /** Its number in the player's store. */
  lanType: number;
  /** The name of its table of texts. */
  lanKey: string;
  // Its numbers in the reports of a session's steps, of the settings, and of the player.
  stageType: number;
  snsType: number;
  reportType: number;
}

/** In the order of the list. */
export const languages: readonly Language[] = [
  { lanType: 2, lanKey: 'English', stageType: 34, snsType: 102, reportType: 1 },
  { lanType: 3, lanKey: 'Hindi', stageType: 35, snsType: 101, reportType: 2 },
  { lanType: 4, lanKey: 'Indonesian', stageType: 37, snsType: 104, reportType: 4 },
  { lanType: 5, lanKey: 'French', stageType: 38, snsType: 105, reportType: 5 },
  { lanType: 6, lanKey: 'Arabic', stageType: 39, snsType: 106, reportType: 6 },
  { lanType: 7, lanKey: 'LatinAmericanSpanish', stageType: 40, snsType: 107, reportType: 7 },
  { lanType: 8, lanKey: 'BrazilianPortuguese', stageType: 41, snsType: 108, reportType: 8 },
];
