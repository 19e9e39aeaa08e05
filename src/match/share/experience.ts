import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { UITool } from '@/core/util/UITool';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { EXP_LIMIT_OF_TODAY } from '@/protocol/lobby/common';
import { textOf } from '@/text';

const game = () => DataModelManager.getModel('GameInfoModel');
const uin = () => game().userUin ?? 0;

/** Whether sharing still brings experience today. */
export function isExperienceOffered(): boolean {
  return DataModelManager.getModel('ShareGameModel').isShowTips && LocalManager.getErrorShare(uin());
}

/**
 * Asks for the experience of what was shared. The application leads the player away to share; the windows call this
 * when he is back at the table.
 */
export function requestAddExp(): void {
  if (!UITool.isAndroid() || !game().isShowShareGame() || !isExperienceOffered() || !game().isOnline) return;
  const reward = LocalManager.getExpStatu(uin());
  LocalManager.clearExpStatu(uin());
  const self = DataModelManager.getModel('PlayerInfoModel').getPlayer(ConstDefine.MyLocalSeatID);
  if (reward === 0 || !self) return;
  MirvoFacade.getHallManager().ReqAddExpMsgPara(reward, (_result, answer) => {
    if (!answer) {
      LocalManager.setExpStatu(reward, uin()); // asked for again when the player is back
      return;
    }
    const verdict = answer.ResultID.tvalue;
    if (verdict === 0) show(answer.ItemConfigList.tvalue[0]?.ItemCount.tvalue ?? 0);
    else if (verdict === EXP_LIMIT_OF_TODAY) {
      tell('AssessPanelText.ShareGame_exp_Exceed');
      LocalManager.setErrorShare(uin());
    } else tell('AssessPanelText.ShareGame_exp_fail');
  });
}

/** The result counts it up. */
function show(gain: number): void {
  if (gain === 0) return;
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateAddExp, [gain]);
  UIManager.getInstance().HideWindow(windowID.WindowID_ShareGamePanel);
  UIManager.getInstance().HideWindow(windowID.WindowID_LevelUpPanel);
}

function tell(text: string): void {
  UIManager.getInstance().ShowWindow(windowID.WindowID_AutoAlert, { msg: textOf(text) });
}
