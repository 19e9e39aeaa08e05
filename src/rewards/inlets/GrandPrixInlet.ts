import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { textOf } from '@/text';
import {
  GrandPrixCfgModel,
  type GrandPrixRow,
  getTimeDelayIcon,
  getTimeDelayNum,
} from '../activities/GrandPrixCfgModel';
import { ActivityInletBase } from './ActivityInletBase';
import type { InletRow } from './ActivityInletModel';

const { getGrandPrixCfgData, getState, isLevel, loadGrandPrixSetting } = GrandPrixCfgModel;

/** Leads to the grand prix, and tells when it opens or closes. */
export class GrandPrixInlet extends ActivityInletBase {
  _LeveLcok!: GameNode;
  _LcokLab!: GameNode;
  _Time!: GameNode;
  _TimeLab!: GameNode;
  _Lcok!: GameNode;

  override init(row: InletRow): void {
    super.init(row);
    MessageCenter.addListen(this, () => loadGrandPrixSetting(), MessageIDS.MsgID_TablesArrived);
    loadGrandPrixSetting();
  }

  override updateIcon(): void {
    const grandPrix = this.isShow() ? getGrandPrixCfgData() : undefined;
    this.node.active = grandPrix !== undefined;
    if (grandPrix) this.showState(grandPrix);
  }

  private showState(grandPrix: GrandPrixRow): void {
    const hasLevel = isLevel(grandPrix);
    const { isOpen, left } = getState(grandPrix);
    this._LeveLcok.active = !hasLevel;
    this._Time.active = hasLevel;
    this._Lcok.active = hasLevel && !isOpen;
    setText(this._LcokLab, textOf('label_text.Grand_More_Level', { date: grandPrix.LeveLimit }));
    setText(this._TimeLab, getTimeDelayIcon(left));
  }

  protected override onClick(): void {
    const grandPrix = getGrandPrixCfgData();
    if (!grandPrix) return;
    const { isOpen, left } = getState(grandPrix);
    if (!isLevel(grandPrix)) explain('Grand_Unlock_level', grandPrix.LeveLimit);
    else if (!isOpen) explain('Grand_Open_Hint', getTimeDelayNum(left));
    else UIManager.getInstance().ShowWindow(windowID.WindowID_GrandPrixPanel);
  }
}

const explain = (key: string, date: string | number) =>
  UIManager.getInstance().alertTips({ text: textOf(`AlertText.${key}`, { date }) });

registerComponent('GrandPrixInlet', GrandPrixInlet);
