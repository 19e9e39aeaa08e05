import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { tell } from '@/core/ui/tell';
import { timestampToTime } from '@/core/util/durations';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { type CNotifyClientExeCommond, Dismissal, NEC_FIRST_CMD_ID } from '@/protocol/platform/clientCommand';
import { textOf } from '@/text';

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
  sendAway(texts[FirstErrCode.tvalue] ?? '', FirstErrCode.tvalue === Dismissal.loggedInElsewhere);
}

/** A match that needs no servers goes on here, or is about to begin. */
const isPlayingLocally = () =>
  SceneManager.getDestination() === SceneManager.Game_Scene_Name &&
  !DataModelManager.getModel('GameInfoModel').isOnlineGame();

const expulsion = {};

/** A scene that is on its way takes the window with it; then the player is told again. */
function sendAway(text: string, isElsewhere: boolean): void {
  // The link would come back by itself, only to be closed again.
  LogicUnitManager.getBehavior<{ logout(): void }>('LoginBehavior')?.logout();
  const session = DataModelManager.getModel('SessionModel');
  session.isElsewhere = isElsewhere;
  const leave = () => {
    MessageCenter.delListen(expulsion);
    // The Instant Games host may keep its page open: there his next touch logs him in.
    session.loginRes = -1;
    MirvoFacade.quitGame();
  };
  const tellWhy = () => tell(text, leave);
  const begin = () => {
    MessageCenter.delListen(expulsion);
    MessageCenter.addListen(expulsion, tellWhy, MessageIDS.MsgID_ChangeSceneEnd);
    tellWhy();
  };
  if (isPlayingLocally()) SceneManager.whenInLobby(begin);
  else begin();
}
