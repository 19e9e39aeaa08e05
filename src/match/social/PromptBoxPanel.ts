import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { autoLine } from '@/core/util/names';
import { Animation, Component, type GameNode, Label, registerComponent } from '@/engine';
import '../events/EventFinish';
import { isAtLeft, isFar } from '../state/sides';
import { tableLayout } from '../state/tableLayout';

const LINE_LENGTH = 15;
const SHOW_SECONDS = 2;
/** Room around the text, and the least width of a bubble. */
const margin = { x: 52, y: 62 };
const LEAST_WIDTH = 120;
/** From the middle of a portrait to the tip of the bubble's tail, and up or down to the name. */
const BESIDE = 180;
const NAME = 46;
/** Height of the bubble's tail. */
const TAIL = 20;

/** What is said at the table, in a bubble beside the seat. The children "PromptBox0" and so on belong to the seats. */
export class PromptBoxPanel extends Component {
  override onLoad(): void {
    this.hideAll();
    MessageCenter.addListen(this, this.onShowChatText, MessageIDS.MsgID_ShowChatText);
    MessageCenter.addListen(this, this.hideAll, 'RefreshPanel');
  }

  private onShowChatText([seat, text]: readonly [seat: number, text: string, system?: boolean]): void {
    const box = this.node.getChildByName(`PromptBox${seat}`);
    const label = box?.getChildByName('Text')?.getComponent(Label);
    if (!box || !label) return;
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_emojlittlecomment);
    label.text = autoLine(text, LINE_LENGTH);
    label.node.rotation = isFar(seat) && DataModelManager.getModel('GameInfoModel').isOfflineGame() ? 180 : 0;
    shape(box, label);
    this.place(box, seat);
    box.active = true;
    box.getComponent(Animation)?.play();
    this.scheduleOnce(() => {
      box.active = false;
    }, SHOW_SECONDS);
  }

  /** Beside the seat's dice box, towards the middle, and clear of the name between the box and the board. */
  private place(box: GameNode, seat: number): void {
    const { seat: scale, places } = tableLayout();
    const portrait = places[seat];
    if (!portrait) return;
    this.node.scale = scale;
    const height = box.getChildByName('Bubble')?.height ?? 0;
    const x = portrait.x / scale + (isAtLeft(seat) ? BESIDE : -BESIDE);
    box.setPosition(x, portrait.y / scale + (isFar(seat) ? -NAME : NAME - height));
  }

  private hideAll(): void {
    for (const box of this.node.children) box.active = false;
  }
}

/** Makes the bubble as large as its text; it grows up and away from its seat. */
function shape(box: GameNode, label: Label): void {
  const bubble = box.getChildByName('Bubble');
  if (!bubble) return;
  bubble.setSize(Math.max(LEAST_WIDTH, label.textWidth + margin.x), label.textHeight + margin.y);
  label.node.setPosition((bubble.width / 2) * bubble.scaleX, (bubble.height + TAIL) / 2);
}

registerComponent('PromptBoxPanel', PromptBoxPanel);
