import { UISoundManager } from '@/core/audio/UISoundManager';
import { itemKind } from '@/core/const/itemKinds';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type Animation, call, delay, registerComponent, type Sprite, sequence } from '@/engine';

const SHOW_SECONDS = 1.65;

/** Shows beside a seat the roll that an item has given it. */
export class PropsAniInfoPanel extends UIBaseWindow {
  /** By face, from 1. */
  ShowDices: readonly string[] = [];
  group!: Animation;
  /** The one die of a chosen roll, and the two of a doubled one. */
  dice!: Sprite[];

  /** The match goes on behind it, and what it tells a beginner. */
  override get isBar(): boolean {
    return true;
  }

  override ShowWindow([kind, seat, face]: readonly [kind: number, seat: number, face: number]): void {
    super.ShowWindow();
    const group = this.group.node;
    DataModelManager.getModel('PlayerInfoModel').UsedPropsItemID = kind;
    group.position = DataModelManager.getModel('GameInfoModel').propsAniInfoPositon[seat] ?? group.position;
    group.stopAllActions();
    const show = itemKind(kind)?.roll;
    for (const [index, die] of this.dice.entries()) {
      die.node.active = show?.dice.includes(index) ?? false;
      die.frame = this.ShowDices[face - 1] ?? '';
    }
    if (show) {
      this.group.play(show.clip);
      UISoundManager.getInstance().playEffect(show.sound);
    }
    const end = () => this.close();
    group.runAction(sequence(delay(SHOW_SECONDS), call(end)));
  }
}

registerComponent('PropsAniInfoPanel', PropsAniInfoPanel);
