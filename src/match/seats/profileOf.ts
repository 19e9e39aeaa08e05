import type { PersonalInfoSummary } from '@/core/session/PersonalInfoModel';
import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { WHOLE_PROFILE } from '@/protocol/lobby/personalInfo';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';

/** Ms for which an answer serves everybody who asks. */
const FRESH = 20_000;

interface Question {
  at: number;
  info?: PersonalInfoSummary;
  waiting: ((info: PersonalInfoSummary) => void)[];
}

/** By player id. */
const questions = new Map<number | string, Question>();

/**
 * Tells what the hall knows of a player at the table. A seat has several uses for it, and whoever comes back to a
 * match is shown all seats anew more than once: the hall is asked only the first time.
 */
export function profileOf(player: PlayerInfoItem, done: (info: PersonalInfoSummary) => void): void {
  const { playerUin } = player;
  const known = questions.get(playerUin);
  if (known && clock.now() - known.at < FRESH) {
    if (known.info) done(known.info);
    else known.waiting.push(done);
    return;
  }
  const question: Question = { at: clock.now(), waiting: [done] };
  questions.set(playerUin, question);
  MirvoFacade.getHallManager().queryTarvoPersonalInfo(WHOLE_PROFILE, player, (_result, info) => {
    if (info?.Result === 0) {
      question.info = info;
      for (const answered of question.waiting.splice(0)) answered(info);
    } else questions.delete(playerUin);
  });
}
