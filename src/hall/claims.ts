import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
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

/** What players have earned and could not claim yet. */
let owed: { uin: number; request: QvProtocol }[] = [];

/** As `claim`, for what a watched video has earned. What cannot be sent now is claimed when the hall is back. */
export function claimEarned<Answer extends QvStruct>(
  request: QvProtocol & Answered<Answer>,
  done: Done<Answer>,
): void {
  const { uin } = getPlayerInfo();
  claim(request, (result, answer) => {
    if (isUnsent(result)) {
      owed.push({ uin, request });
      tellLost();
    }
    done(result, answer);
  });
}

/** Claims what this player is still owed, and goes on when all is answered. */
export function claimOwed(then: () => void): void {
  const { uin } = getPlayerInfo();
  const due = owed.filter((debt) => debt.uin === uin);
  owed = owed.filter((debt) => debt.uin !== uin);
  let awaited = due.length;
  if (awaited === 0) then();
  for (const { request } of due) {
    claimEarned(request, () => {
      awaited--;
      if (awaited === 0) then();
    });
  }
}

/** The hall is back: first it hears what it owes, then everybody may ask how things stand. */
export function onHallIsBack(): void {
  claimOwed(() => MessageCenter.sendMessage(MessageIDS.MsgID_HallIsBack, undefined, false));
}
