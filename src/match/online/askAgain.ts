import { within } from '@/base/within';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { clock } from '@/engine';
import { QvRetException } from '@/mirvo/const/result';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

const { NetIsNotConnectWhenSend, FerrinNetError } = QvRetException;

/** Ms after which a link that stands again is asked. */
const SOON = 200;
/** Seconds that links may take to open before somebody is told that there is no network. */
const OPENING = 8;

/**
 * The links open anew when the player has looked at something else, and what he has asked on his way into a room is lost.
 * Then it is asked once more as soon as the hall is there, unless he has turned back; false when that is not why there is no
 * answer. Who has not set out yet, and sees no way back, gives `late`: it follows when the links stay away.
 */
export function askAgain(result: number, ask: () => void, late?: () => void): boolean {
  const core = MirvoFacade.getCore();
  const isLost = result === NetIsNotConnectWhenSend || result === FerrinNetError;
  if (!isLost || !core.isNetworkStateValid()) return false;
  const { room } = core.playerInfo;
  // While he looks at something else they don't open, and from his return they have all that time.
  let seconds = 0;
  const mayOpen = () => {
    seconds = DataModelManager.getModel('SessionModel').isInBackground ? 0 : seconds + 1;
    return seconds < OPENING;
  };
  const again = late ? within(1000, room.whileOn(ask), room.whileOn(late), mayOpen) : room.whileOn(ask);
  if (core.isHallFerrinOpened()) clock.setTimeout(again, SOON);
  else MessageCenter.once(MessageIDS.MsgID_HallIsBack, again);
  return true;
}
