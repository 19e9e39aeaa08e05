import { AnimationStage } from '@/chat/AnimationStage';
import type { EmojiAnimation } from '@/chat/EmojiModel';
import { setFrame } from '@/core/ui/setFrame';
import { autoLine } from '@/core/util/names';
import { Animation, BoundComponent, type GameNode, Label, registerComponent } from '@/engine';
import type { BubbleLook } from '@/shop/bubbleSkin';

const LINE_LENGTH = 15;
/** How long something is seen, in s; an emoji that moves stays a little when it has come to rest. */
const SECONDS = { text: 2, face: 2.5, rest: 1 };
/** Room around the content, and the least size of a bubble. */
const AROUND = { x: 52, y: 62 };
const LEAST = { width: 120, height: 104 };
/** Width and height of an emoji. */
const FACE = 76;
/** Height of the bubble's tail. */
const TAIL = 20;

/** What one player says at the table. */
export class PromptBox extends BoundComponent {
  _Bubble!: GameNode;
  _Inside!: GameNode;
  _Text!: GameNode;
  _Face!: GameNode;
  _Stage!: GameNode;

  private stage?: AnimationStage;

  showText(text: string, look: BubbleLook): void {
    this.open(look, this._Text, 'pop');
    const label = this._Text.part(Label);
    label.color = look.color;
    label.text = autoLine(text, LINE_LENGTH);
    this.fit(label.textWidth, label.textHeight);
    this.scheduleOnce(this.close, SECONDS.text);
  }

  /** Shows one of the emoji that everybody has. */
  showFace(frame: string, look: BubbleLook): void {
    this.open(look, this._Face, 'feel');
    setFrame(this._Face, frame);
    this.fit(FACE, FACE);
    this.scheduleOnce(this.close, SECONDS.face);
  }

  /** Shows an emoji of a pack. */
  showMoving({ emoUrl, emoPos, aniName }: EmojiAnimation, look: BubbleLook): void {
    this.open(look, this._Stage, 'pop');
    this.fit(FACE, FACE);
    this.stage ??= new AnimationStage(this._Stage);
    this.stage.show(emoUrl, emoPos, (moving) => {
      moving.once('finished', () => this.scheduleOnce(this.close, SECONDS.rest));
      moving.play(aniName);
    });
    // Also where the animation could not be loaded.
    this.scheduleOnce(this.close, SECONDS.face + SECONDS.rest);
  }

  /** Whether it shows an emoji that everybody has, or one of a pack. */
  get isFeeling(): boolean {
    return this.node.active && this._Face.active;
  }
  get isMoving(): boolean {
    return this.node.active && this._Stage.active;
  }

  private open({ frame }: BubbleLook, content: GameNode, clip: string): void {
    this.close();
    this.node.active = true;
    setFrame(this._Bubble, frame);
    for (const part of this._Inside.children) part.active = part === content;
    this.getComponent(Animation)?.play(clip);
  }

  readonly close = (): void => {
    this.unschedule(this.close);
    this.stage?.clear();
    this.node.active = false;
  };

  /** Makes the bubble as large as its content; it grows up and away from its seat. */
  private fit(width: number, height: number): void {
    const bubble = this._Bubble;
    bubble.setSize(Math.max(LEAST.width, width + AROUND.x), Math.max(LEAST.height, height + AROUND.y));
    this._Inside.setPosition((bubble.width / 2) * bubble.scaleX, (bubble.height + TAIL) / 2);
  }
}

registerComponent('PromptBox', PromptBox);
