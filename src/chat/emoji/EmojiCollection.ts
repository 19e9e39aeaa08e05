import { ConstDefine } from '@/core/const/ConstDefine';
import { LoopScrow } from '@/core/widgets/LoopScrow';
import { BoundComponent, type GameNode } from '@/engine';
import { AnimationStage } from '../AnimationStage';
import type { MovingSet } from '../EmojiModel';
import { animationOf, pictureOf } from '../emojiSets';
import { type CellTouches, EmojiCell } from './EmojiCell';

/** From the middle of a cell to that of the bubble above it. */
const ABOVE = 150;

/** The emoji of a set. A long touch shows how one moves. */
export class EmojiCollection extends BoundComponent implements CellTouches {
  _EmojiList!: GameNode;
  _EmojiObj!: GameNode;
  _Preview!: GameNode;

  private set?: MovingSet;
  private stage!: AnimationStage;

  /** Hears which emoji the player has tapped. */
  onChosen(_index: number): void {}

  override onLoad(): void {
    this.stage = new AnimationStage(this._Preview);
    this._EmojiObj.active = false;
  }

  ShowEmoji(set: MovingSet): void {
    this.set = set;
    this.list.initData(set.EmoNum, (_slot, index, cell) => {
      const item =
        set.EmoType === ConstDefine.EmojiType.Special
          ? set.EmoSpecialIdList[index]?.SpecialBackPackData
          : undefined; // those of a pack end together
      cell.getComponent(EmojiCell)?.show(index, pictureOf(set, index), this, item);
    });
  }

  /** Shows anew how long the player has his emoji. */
  updateTimes(): void {
    for (const cell of this.list.items) cell.getComponent(EmojiCell)?.updateTime();
  }

  private get list(): LoopScrow {
    return this._EmojiList.part(LoopScrow);
  }

  tapped(index: number): void {
    this.onChosen(index);
  }

  held(index: number, cell: GameNode): void {
    const animation = this.set && animationOf(this.set, index);
    if (!animation) return;
    const { x, y } = cell.toWorld(0, ABOVE);
    const place = this._EmojiObj.parent?.toLocal(x, y);
    if (place) this._EmojiObj.position = place;
    this._EmojiObj.active = true;
    this.stage.show(animation.emoUrl, animation.emoPos, (moving) => {
      moving.on('finished', () => moving.play(animation.aniName));
      moving.play(animation.aniName);
    });
  }

  released(): void {
    this.stage.clear();
    this._EmojiObj.active = false;
  }

  override onDisable(): void {
    this.released();
  }
}
