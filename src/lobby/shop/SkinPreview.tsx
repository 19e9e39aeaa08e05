import { UISoundManager } from '@/core/audio/UISoundManager';
import type { GoodsStyle } from '@/core/config/GoodsModel';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import {
  Animation,
  BoundComponent,
  type GameNode,
  Label,
  Mask,
  type NodeSettings,
  type Prefab,
  randomInt,
  registerComponent,
  reportError,
  resources,
  Sprite,
} from '@/engine';
import { diceSkins, rollClips } from '@/match/dice/diceClips';
import { bubbleLook } from '@/shop/bubbleSkin';
import { textOf } from '@/text';
import { Caption, pop } from '@/ui';

const { Dice, Bubble, Theme } = ConstDefine.goodsType;
/** Seconds until a die has landed, and for which the player sees what came out. */
const LANDED = 0.3;
const SEEN = 1.6;
/** Further room below, where the description of other things stands. */
const THEME_ROOM = 90;
/** Width of a match's background, which the preview shows smaller. */
const FULL_WIDTH = 720;

/** Shows what a skin looks like in a match: a die rolls, a bubble says something, a theme lies behind the board. */
export class SkinPreview extends BoundComponent {
  _Die!: GameNode;
  _Bubble!: GameNode;
  _Said!: GameNode;
  _Theme!: GameNode;
  _Ground!: GameNode;
  _Board!: GameNode;

  private style?: GoodsStyle;
  private ended: () => void = () => {};

  private get word(): string {
    return this.style?.animationName ?? '';
  }

  private isOf(kind: number): boolean {
    return this.word !== '' && Number(this.style?.type) === kind;
  }

  /** Turns to another thing. A theme is seen at once: true then, and no other picture is needed. */
  show(style?: GoodsStyle): boolean {
    this.end();
    this.style = style;
    const isTheme = this.isOf(Theme);
    this._Theme.active = isTheme;
    if (isTheme) {
      setFrame(this._Ground, `background/bg_background_${this.word}_playing`);
      setFrame(this._Board, 'checkboard/img_chessboard_playing');
    }
    // The pictures of a skin come while the player looks at it.
    if (this.isOf(Dice) && this.canPlay) resources.preloadFrame(this.face(1)).catch(reportError);
    return isTheme;
  }

  /** Whether there is something to see after a touch. */
  get canPlay(): boolean {
    return this.isOf(Bubble) || (this.isOf(Dice) && diceSkins.includes(this.word));
  }

  private face(points: number): string {
    return `dice/img_${this.word}_dice_${points}_playing`;
  }

  play(ended: () => void): void {
    this.end();
    this.ended = ended;
    if (this.isOf(Dice)) this.roll();
    else this.say();
    this.scheduleOnce(this.end, SEEN);
  }

  private roll(): void {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_dice_roll);
    this._Die.active = true;
    this.showLanded(false);
    const animation = this._Die.getComponent(Animation);
    if (animation) animation.clips = rollClips;
    animation?.play(`Dice_${this.word}`);
    setFrame(this._Die.find('ShowPoints'), this.face(randomInt(1, 6)));
    this.scheduleOnce(this.land, LANDED);
  }

  private readonly land = () => this.showLanded(true);

  private showLanded(hasLanded: boolean): void {
    for (const [name, isShown] of [
      ['Points', !hasLanded],
      ['ShowPoints', hasLanded],
    ] as const) {
      const node = this._Die.find(name);
      if (node) node.active = isShown;
    }
  }

  private say(): void {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_emojlittlecomment);
    const { frame, color } = bubbleLook(Number(this.style?.id));
    this._Bubble.active = true;
    setFrame(this._Bubble, frame);
    setText(this._Said, textOf('Chat.Game_chat_content1'));
    const label = this._Said.getComponent(Label);
    if (label) label.color = color;
    this._Bubble.getComponent(Animation)?.play();
  }

  private readonly end = (): void => {
    this.unschedule(this.end);
    this.unschedule(this.land);
    this._Die.active = this._Bubble.active = false;
    this.ended();
    this.ended = () => {};
  };
}
registerComponent('SkinPreview', SkinPreview);

/** The stage of a `SkinPreview`. */
export function SkinStage({ width = 380, height = 330, ...node }: NodeSettings): Prefab {
  return (
    <node {...node} width={width} height={height}>
      <SkinPreview />
      <node name="_Theme" y={-THEME_ROOM / 2} width={width} height={height + THEME_ROOM} active={false}>
        <Mask />
        <node name="_Ground" width={width} height={(width * 1600) / FULL_WIDTH}>
          <Sprite />
        </node>
        <node name="_Board" width={width - 90} height={width - 90}>
          <Sprite />
        </node>
      </node>
      <node name="_Die" scale={2.4} active={false}>
        <Animation />
        <node name="Dust" y={-27} width={92} height={40} opacity={0}>
          <Sprite frame="match/fx_dust" />
        </node>
        <node name="Points" width={66} height={66}>
          <Sprite />
        </node>
        <node name="ShowPoints" width={66} height={66}>
          <Sprite />
        </node>
      </node>
      <node name="_Bubble" width={280} height={150} active={false}>
        <Animation clips={{ pop }} defaultClip="pop" />
        <Sprite />
        <Caption name="_Said" y={4} width={200} height={70} look="head" size={36} text="" />
      </node>
    </node>
  );
}
