import { ResourceLoader } from '@/core/res/ResourceLoader';
import { TimerManager } from '@/core/util/TimerManager';
import { type GameNode, instantiate, Toggle } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { tableLayout } from '../state/tableLayout';

/** Seconds in which the server ends its play, before the player can ask again. */
const REQUEST_SECONDS = 2;
/** Below the board, between the seats. */
const PLACE = { x: 0, y: -588 };

/** Ends the server's play for this player. It is there only while the server plays. */
export class TrustSwitch {
  private toggle: Toggle | null = null;

  load(panel: GameNode): void {
    ResourceLoader.loadRes('prefabs/TrustToggle', 'prefab', (_error, prefab) => {
      if (!prefab || !panel.isValid) return;
      const node = instantiate(prefab);
      node.active = false;
      panel.parent?.addChild(node);
      node.on('toggle', this.stop, this);
      this.toggle = node.getComponent(Toggle);
      this.place();
    });
  }

  /** A board that fills the window's height leaves the place of the player's items, which he cannot use meanwhile. */
  place(): void {
    const { board, bars, barSize } = tableLayout();
    const [bar] = bars;
    const isWide = board > 1 && bar !== undefined;
    if (!this.toggle?.isValid) return;
    this.toggle.node.position = isWide ? bar : PLACE;
    this.toggle.node.scale = isWide ? barSize : 1;
  }

  show(visible: boolean): void {
    const { toggle } = this;
    if (!toggle?.isValid || toggle.node.active === visible) return;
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
