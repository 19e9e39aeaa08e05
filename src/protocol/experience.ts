/** What experience is given for, in game and servers alike. */
const usual = {
  /** For each token that is captured, or comes home. */
  kickChessExp: 2,
  arrivedChessExp: 2,
  winForTwoPlayer: 5,
  winForFourPlayerFirst: 7,
  winForFourPlayerSecond: 3,
  winForTeamUp: 5,
};

export type ExperiencePoints = typeof usual;

/** The common table's own numbers. The small board has others. */
export interface LevelExp extends Partial<ExperiencePoints> {
  minimap?: Partial<ExperiencePoints>;
}

export const pointsIn = (table: LevelExp | null | undefined, isSmallBoard: boolean): ExperiencePoints => ({
  ...usual,
  ...(isSmallBoard ? table?.minimap : table),
});
