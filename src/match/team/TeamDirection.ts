import { TeamDirectionState as Hint } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setText } from '@/core/ui/setText';
import { BoundComponent, type GameNode, type Point, registerComponent } from '@/engine';
import { textOf } from '@/text';
import { BOX, tableLayout } from '../state/tableLayout';

/** Where each hint stands, and what it says. */
const hints: { readonly [hint: number]: { place: Point; text: string } } = {
  [Hint.Teammate]: { place: { x: 0, y: 485 }, text: 'teammate' },
  [Hint.Opponent]: { place: { x: 0, y: 485 }, text: 'competitor' },
  [Hint.Cohere]: { place: { x: 0, y: -165 }, text: 'pawnstack' },
  [Hint.Achieve]: { place: { x: -40, y: 60 }, text: 'onefinish' },
};

/** The hints of the two-against-two tutorial, each with a light on what it is about. */
export class TeamDirection extends BoundComponent {
  _ShowItem!: GameNode;
  _ShowDetail!: GameNode;
  _NextBtn!: GameNode;
  /** By hint, from 1. */
  scenes!: GameNode[];

  private hint = Hint.None;

  override onLoad(): void {
    this.stateShowUI();
  }

  /** The player has a hint to read. */
  get isTalking(): boolean {
    return this.hint !== Hint.None;
  }

  stateUpdateHint(hint: Hint): void {
    this.hint = hint;
    const shown = hints[hint];
    if (shown) {
      this._ShowItem.position = shown.place;
      setText(this._ShowDetail, textOf(`TeamUp_Guide.Common_Game_teamup_UserGuide_${shown.text}`));
    }
    this.stateShowUI();
  }

  private stateShowUI(): void {
    for (const [index, scene] of this.scenes.entries()) scene.active = index === this.hint - 1;
    this._ShowItem.active = this._NextBtn.active = this.isTalking;
    // Below the board, or where that reaches down to the window's edge, below the seat beside it.
    const { board, seat, places } = tableLayout();
    this._NextBtn.x = board > 1 ? (places.at(-1)?.x ?? 0) - (BOX / 2) * seat : 0;
  }

  _onNextBtnTouchEnd(): void {
    const { hint } = this;
    if (hint === Hint.Teammate) {
      this.stateUpdateHint(Hint.Opponent);
      return;
    }
    this.stateUpdateHint(Hint.None);
    const isStart = hint === Hint.Opponent;
    MessageCenter.sendMessage(
      isStart ? MessageIDS.MsgID_TeamDirectionDice : MessageIDS.MsgID_TeamDirectionDiceHint,
    );
  }
}

registerComponent('TeamDirection', TeamDirection);
