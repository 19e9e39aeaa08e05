import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { Component, EditBox, type GameNode, registerComponent, Toggle } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

const { DoubleCastData, AvoidKickData } = ConstDefine.PropsType;
const match = () => DataModelManager.getModel('GameInfoModel');

/** The switch that opens the testers' panel; off, it also ends the forced dice. */
export class GMToolSwitch extends Component {
  /** The panel. */
  panel!: GameNode;
  /** The node of the toggle. */
  top!: GameNode;

  override onLoad(): void {
    this.panel.active = false;
    const toggle = this.top.getComponent(Toggle);
    if (toggle) toggle.isChecked = false;
    this.top.on('toggle', (on: boolean) => {
      this.panel.active = on;
      if (!on) match().GMDiceCount = 0;
    });
  }
}

/** Forces the dice, and hands out power items. The servers heed neither of players without the right. */
export class GMTool extends Component {
  override onLoad(): void {
    for (let value = 1; value <= 6; value++) this.onClick(String(value), () => this.force(value));
    this.onClick('EnterBtn', () => {
      const value = this.numberIn('EditBox');
      if (value !== undefined) this.force(value);
    });
    this.onClick('sureBtn', () => this.addItems());
  }

  private onClick(name: string, work: () => void): void {
    this.node.findDeep(name)?.on('click', work);
  }

  private force(value: number): void {
    MirvoFacade.getLogger().debug(`SetGMDiceCount ${value}`);
    setText(this.node.child('DiceCount'), String(value));
    match().GMDiceCount = value;
  }

  /** What stands in a box, if it is a number. */
  private numberIn(name: string): number | undefined {
    const value = Number.parseInt(this.node.findDeep(name)?.getComponent(EditBox)?.text ?? '', 10);
    return Number.isNaN(value) ? undefined : value;
  }

  /** Online only the player's own seat shows them. */
  private addItems(): void {
    const seat = match().isOfflineGame() ? (this.numberIn('seatId') ?? 0) : 0;
    const player = DataModelManager.getModel('PlayerInfoModel').playerInfoItemList[seat];
    const amount = this.numberIn('addNum');
    if (!player || amount === undefined) return;
    const kind = Math.min(AvoidKickData, Math.max(DoubleCastData, this.numberIn('propId') ?? 0));
    const count = Math.max(0, (player.getItemIdPropsCount(kind) ?? 0) + amount);
    player.setItemIdPropsCount(kind, count);
    MessageCenter.sendMessage(MessageIDS.MsgID_InitSelfProps, [kind, count, seat]);
  }
}

registerComponent('GMToolSwitch', GMToolSwitch);
registerComponent('GMTool', GMTool);
