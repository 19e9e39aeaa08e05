import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { Component, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { reportEvent } from '@/login/reports/reportEvent';

/** The plus beside a coin counter. Its node has a child "AddCoinSpr". */
export class BuyCoin extends Component {
  override onLoad(): void {
    this.node.find('AddCoinSpr')?.on('touchend', this.onCoinClick, this);
  }

  private onCoinClick(): void {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_click);
    const windows = UIManager.getInstance();
    if (!host.isInstantGame()) {
      if (!NetworkManager.loginCheck()) return;
      reportEvent('custom_store_click');
    }
    windows.openShop();
  }
}
registerComponent('BuyCoin', BuyCoin);
