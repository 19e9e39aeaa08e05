import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { type GameNode, registerComponent } from '@/engine';
import { GrandPrixCfgModel } from '../activities/GrandPrixCfgModel';
import { ActivityInletBase } from './ActivityInletBase';
import type { InletRow } from './ActivityInletModel';
import { enterGrandPrix, showGrandPrix } from './grandPrixEntry';

const { getGrandPrixCfgData, loadGrandPrixSetting } = GrandPrixCfgModel;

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
    if (grandPrix) showGrandPrix(this, grandPrix);
  }

  protected override onClick(): void {
    enterGrandPrix();
  }
}
registerComponent('GrandPrixInlet', GrandPrixInlet);
