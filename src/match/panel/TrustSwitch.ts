import { ResourceLoader } from '@/core/res/ResourceLoader';
import { TimerManager } from '@/core/util/TimerManager';
import { type GameNode, instantiate, Toggle } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Seconds in which the server ends its play, before the player can ask again. */
const REQUEST_SECONDS = 2;

/** Ends the server's play for this player. It is there only while the server plays. */
export class TrustSwitch {
  private toggle: Toggle | null = null;

  load(parent: GameNode): void {
    ResourceLoader.loadRes('prefabs/TrustToggle', 'prefab', (_error, prefab) => {
      if (!prefab || !parent.isValid) return;
      const node = instantiate(prefab);
      node.active = false;
      parent.addChild(node);
      node.on('toggle', this.stop, this);
      this.toggle = node.getComponent(Toggle);
    });
  }

  show(visible: boolean): void {
    const { toggle } = this;
    if (!toggle?.isValid) return;
    toggle.node.active = visible;
    if (visible) toggle.interactable = true;
  }

  private stop(): void {
    const { toggle } = this;
    if (!toggle) return;
    toggle.interactable = false;
    MirvoFacade.getGameSoManager().requestTrust(0);
    TimerManager.addTimeCallBack(REQUEST_SECONDS, () => {
      toggle.interactable = true;
    });
  }
}
