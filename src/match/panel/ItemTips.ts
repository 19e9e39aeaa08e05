/*
 * Loads one bubble when the panel loads and uses it again for every item that explains itself. A
 * message fills the bubble through sayAtDie, has the moderator show it at the sender's parent or
 * else at this node, and schedules its hiding 1.5 seconds later.
 */
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import type { AutoTips, AutoTipsOptions } from '@/core/ui/AutoTips';
import { moderator } from '@/core/ui/moderator';
import { Component, instantiate, registerComponent } from '@/engine';
import { sayAtDie } from '../guide/atDie';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** An item explains itself. */
    ShowAutotips: AutoTipsOptions;
  }
}

const SHOW_SECONDS = 1.5;

/** Shows for a moment what an item has to say. */
export class ItemTips extends Component {
  private bubble: AutoTips | null = null;

  override onLoad(): void {
    MessageCenter.addListen(this, this.show, MessageIDS.MsgID_ShowAutotips);
    ResourceLoader.loadRes('prefabs/AutoTips', 'prefab', (_error, prefab) => {
      if (!prefab || !this.isValid) return;
      const node = instantiate(prefab);
      node.active = false;
      this.node.addChild(node);
      this.bubble = node.getComponent<AutoTips>('AutoTips');
    });
  }

  private show(options: AutoTipsOptions): void {
    // A message that comes before the prefab has loaded is dropped, not kept for later.
    if (!this.bubble?.isValid) return;
    sayAtDie(this.bubble, options, [options.arrowDire ?? 1]);
    moderator.show(this.bubble.node, options.parent ?? this.node);
    this.scheduleOnce(this.hide, SHOW_SECONDS);
  }

  /**
   * As an arrow field it keeps `this` when the scheduler calls it.
   */
  private readonly hide = (): void => {
    if (this.bubble?.isValid) this.bubble.node.active = false;
  };
}

registerComponent('ItemTips', ItemTips);
