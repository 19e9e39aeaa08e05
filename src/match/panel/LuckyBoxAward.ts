import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { moderator } from '@/core/ui/moderator';
import { Component, registerComponent } from '@/engine';
import { currentTable } from '@/text';

/** The languages in the order in which the table has its texts. Others read the first. */
const languages = [
  'English',
  'Hindi',
  'Indonesian',
  'French',
  'Arabic',
  'LatinAmericanSpanish',
  'BrazilianPortuguese',
];

/** What the configuration says of the lucky box: 0 its promise, 1 its name, 2 where it is. */
export function luckyBoxText(row: number): string {
  const table = CommonCfgModel.getCommonDataByKey<{ GetluckyboxContent?: string[][] }>('TarvoTestRetainUser');
  const texts = table?.GetluckyboxContent?.[row] ?? [];
  return texts[languages.indexOf(currentTable())] || texts[0] || '';
}

/** Shows the lucky boxes that the player is given during a match. */
export class LuckyBoxAward extends Component {
  override onLoad(): void {
    MessageCenter.addListen(this, this.show, MessageIDS.MsgID_DispatchTreasureMsgPara);
  }

  private show([count]: readonly [count: number]): void {
    const goods = DataModelManager.getModel('GoodsModel').CountGetStyle(ConstDefine.LUCKY_BOX_ID, count);
    moderator.open('sequel', {
      id: windowID.WindowID_ReceiveAward,
      args: [goods?.id, count, luckyBoxText(1), undefined, undefined, luckyBoxText(2), true],
      isBackHide: false,
    });
  }
}

registerComponent('LuckyBoxAward', LuckyBoxAward);
