import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { tell } from '@/core/ui/tell';
import { timestampToTime } from '@/core/util/durations';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { type CNotifyClientExeCommond, Dismissal, NEC_FIRST_CMD_ID } from '@/protocol/platform/clientCommand';
import { textOf } from '@/text';
import { interruptedGame } from '../save/savedGames';

/** The hall sends the player away. */
export function onNotifyClientExeCmd({
  FirstLvlCmd,
  Value,
}: InstanceType<typeof CNotifyClientExeCommond>): void {
  if (FirstLvlCmd.tvalue !== NEC_FIRST_CMD_ID.E_NECFLC_LOGOUT) return;
  const { FirstErrCode, PunishEndTimestamp } = Value.ReLoginSpecInfo;
  const texts: { readonly [code: number]: string } = {
    [Dismissal.loggedInElsewhere]: textOf('AlertText.Common_Notify_Client_Logout'),
    [Dismissal.banned]: textOf('AlertText.Play_Punish_In_Room', {
      date: timestampToTime(PunishEndTimestamp.tvalue),
    }),
  };
  sendAway(texts[FirstErrCode.tvalue] ?? '');
}

/** What is played here without the servers is found among the games that were left. */
function keepLocalMatch(): void {
  DataModelManager.getModel('GameInfoModel').gameCtrl?.onPause(true);
  interruptedGame.rescue();
}

const expulsion = {};

/** A scene that is on its way takes the window with it; then the player is told again. */
function sendAway(text: string): void {
  // The link would come back by itself, only to be closed again.
  LogicUnitManager.getBehavior<{ logout(): void }>('LoginBehavior')?.logout();
  const leave = () => {
    MessageCenter.delListen(expulsion);
    keepLocalMatch();
    MirvoFacade.quitGame();
  };
  const tellWhy = () => tell(text, leave);
  MessageCenter.delListen(expulsion);
  MessageCenter.addListen(expulsion, tellWhy, MessageIDS.MsgID_ChangeSceneEnd);
  tellWhy();
}
