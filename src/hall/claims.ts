import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { noteCoins } from '@/core/session/countedCoins';
import type { Answered } from '@/protocol/request';
import type { QvProtocol, QvStruct } from '@/records';
import { ask, type Done, isUnsent } from './send';
import { getPlayerInfo } from './signed';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** It is not known, or not yet done, what a request should have given or taken. */
    AnswerLost: undefined;
    /** The hall can be asked again, whatever the player does at present. */
    HallIsBack: undefined;
  }
}

/**
 * As `ask`, for what gives or takes something. When the answer is lost it may have been done: the player hears that
 * the connection was lost, and is shown what he has got as soon as the hall can be asked how things stand. So a
 * caller speaks of a failure only when there is an answer that says so.
 */
export function claim<Answer extends QvStruct>(
  request: QvProtocol & Answered<Answer>,
  done: Done<Answer>,
): void {
  noteCoins();
  ask(request, orDoubt(done));
}

/** Has all hear of an answer that was lost, before the caller does. */
export function orDoubt<Answer>(done: Done<Answer>): Done<Answer> {
  return (result, answer) => {
    if (!answer && !isUnsent(result)) tellLost();
    done(result, answer);
  };
}

const tellLost = () => MessageCenter.sendMessage(MessageIDS.MsgID_AnswerLost, undefined, false);

/** Something that a player has earned, and how often it was claimed. */
interface Debt {
  uin: number;
  request: QvProtocol;
  times: number;
}

const MOST_TIMES = 2;
/** What could not be claimed yet. */
let owed: Debt[] = [];
/** What was claimed, and perhaps never arrived. */
let doubted: Debt[] = [];

/**
 * As `claim`, for what a watched video has earned. What cannot be sent now is claimed when the hall is back, and once
 * more what has not arrived there.
 */
export function claimEarned<Answer extends QvStruct>(
  request: QvProtocol & Answered<Answer>,
  done: Done<Answer>,
  times = 1,
): void {
  const { uin } = getPlayerInfo();
  claim(request, (result, answer) => {
    if (isUnsent(result)) {
      owed.push({ uin, request, times });
      tellLost();
    } else if (!answer && times < MOST_TIMES) doubted.push({ uin, request, times: times + 1 });
    done(result, answer);
  });
}

/**
 * It is known now whether anything has come of the latest claims. Nothing: then they are claimed again, before `then`.
 * False when none of them is in doubt.
 */
export function settleDoubts(hasCome: boolean, then: () => void): boolean {
  const again = hasCome ? [] : doubted;
  doubted = [];
  owed.push(...again);
  if (again.length > 0) claimOwed(then);
  return again.length > 0;
}

/** Claims what this player is still owed, and goes on when all is answered. */
export function claimOwed(then: () => void): void {
  const { uin } = getPlayerInfo();
  const due = owed.filter((debt) => debt.uin === uin);
  owed = owed.filter((debt) => debt.uin !== uin);
  let awaited = due.length;
  if (awaited === 0) then();
  for (const { request, times } of due) {
    const answered = () => {
      awaited--;
      if (awaited === 0) then();
    };
    claimEarned(request, answered, times);
  }
}

/** The hall is back: first it hears what it owes, then everybody may ask how things stand. */
export function onHallIsBack(): void {
  claimOwed(() => MessageCenter.sendMessage(MessageIDS.MsgID_HallIsBack, undefined, false));
}
