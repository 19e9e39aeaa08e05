import { assign } from '@/base/assign';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { GrandPrixCfgModel } from '../activities/GrandPrixCfgModel';
import { enterGrandPrix, showGrandPrix } from './grandPrixEntry';

const size = { width: 100, height: 98 };
/** Closes the gap in a row of icons. */
const nothing = { width: 0, height: 0 };

/**
 * The way to the grand prix from any window.
 * Nothing uses it: the lobby's column has a `GrandPrixInlet`.
 */
export class GrandPrixIcon extends BoundComponent {
  _BtnGrandPrix!: GameNode;
  _LeveLcok!: GameNode;
  _LcokLab!: GameNode;
  _Time!: GameNode;
  _TimeLab!: GameNode;
  _Lcok!: GameNode;

  override update(): void {
    const grandPrix = GrandPrixCfgModel.getGrandPrixCfgData();
    this._BtnGrandPrix.active = grandPrix !== undefined;
    assign(this.node, grandPrix ? size : nothing);
    if (grandPrix) showGrandPrix(this, grandPrix);
  }

  _onBtnGrandPrixTouchEnd = enterGrandPrix;
}
registerComponent('GrandPrixIcon', GrandPrixIcon);
