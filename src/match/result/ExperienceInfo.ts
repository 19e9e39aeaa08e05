import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';

/** Tells what the experience of a match was given for. */
export class ExperienceInfo extends BoundComponent {
  _TotalExpInfo!: GameNode;
  _NormalExp!: GameNode;
  _NoGetExp!: GameNode;
  _PickNumLab!: GameNode;
  _ArrivedNumLab!: GameNode;
  _PickExpLab!: GameNode;
  _ArrivedExpLab!: GameNode;
  _WinExpLab!: GameNode;
  _TotalExpLab!: GameNode;

  override onDisable(): void {
    this.showTotalExpPanel(false);
  }

  _onTotalExpPanelOnTouchEnd(): void {
    this.showTotalExpPanel(true);
  }

  _onTotalExpPanelOffTouchEnd(): void {
    this.showTotalExpPanel(false);
  }

  private showTotalExpPanel(isOn: boolean): void {
    this._TotalExpInfo.active = isOn;
    const self = DataModelManager.getModel('PlayerInfoModel').getPlayer(ConstDefine.MyLocalSeatID);
    if (!isOn || !self) return;
    this._NormalExp.active = isEffectiveGame();
    this._NoGetExp.active = !isEffectiveGame();
    setText(this._PickNumLab, String(self.KickCount));
    setText(this._ArrivedNumLab, String(self.arrivedCount));
    setText(this._PickExpLab, `Exp + ${self.KickExp}`);
    setText(this._ArrivedExpLab, `Exp + ${self.ArrivedExp}`);
    setText(this._WinExpLab, `Exp + ${self.WinGetExp}`);
    setText(this._TotalExpLab, `Exp+${self.AddExp}`);
  }
}

/** Whether anybody has captured a token, brought one home, or won experience. */
function isEffectiveGame(): boolean {
  return DataModelManager.getModel('PlayerInfoModel').playerInfoItemList.some(
    (player) =>
      player && player.KickCount + player.arrivedCount + player.BeKickedCount + player.WinGetExp > 0,
  );
}

registerComponent('ExperienceInfo', ExperienceInfo);
