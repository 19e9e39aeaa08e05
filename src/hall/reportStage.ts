import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Tells the statistics how far a player has come; `stage` is a value of `GAME_STATE_TYPE`. */
export const reportStage = (stage: number): void => MirvoFacade.getHallManager().reportGameStage(stage);
