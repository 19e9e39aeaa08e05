import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { Component, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';

/** The plus beside a coin counter. Its node has a child "AddCoinSpr". */
export class BuyCoin extends Component {
  override onLoad(): void {
    this.node.find('AddCoinSpr')?.on('touchend', this.onCoinClick, this);
  }

  /** The shop is on the servers. */
  private onCoinClick(): void {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_click);
    NetworkManager.onlineNetworkCheck();
  }
}
registerComponent('BuyCoin', BuyCoin);
