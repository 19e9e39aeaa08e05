/*
 * Adds a strip with two input boxes and two buttons through which testers hand dice values to the
 * model or have its data cleared. LuckyDiceTestStrip builds the nodes, and LuckyDiceTester on the
 * strip's root reads the boxes and reacts to the buttons. Node names such as _pointOne and _QueRen
 * match the component's fields and touch methods, so both sides must be renamed together.
 */
import {
  BoundComponent,
  EditBox,
  type GameNode,
  Layout,
  type Prefab,
  registerComponent,
  Sprite,
} from '@/engine';
import { isTester } from '@/match/panel/TesterTool';
import { LuckSevenModel as dice } from '@/rewards/activities/LuckSevenModel';
import { TextButton } from '@/ui';

/** Lets testers choose the next two dice, and begin anew. */
export class LuckyDiceTester extends BoundComponent {
  _pointOne!: GameNode;
  _pointTwo!: GameNode;

  override onLoad(): void {
    // The strip is switched off here for everyone else.
    this.node.active = isTester();
  }

  _onQueRenTouchEnd(): void {
    const [one = 0, two = 0] = [this._pointOne, this._pointTwo].map((box) =>
      Number.parseInt(box.getComponent(EditBox)?.text ?? '', 10),
    );
    // The boxes are read at the touch, but their values go out only in the callback of
    // getDateFromS.
    dice.getDateFromS(() => dice.getLuckSevenActiviyClick(one, two));
  }

  _onClearDateTouchEnd(): void {
    dice.getLuckSevenActiviyClearDate();
  }
}
registerComponent('LuckyDiceTester', LuckyDiceTester);

function Point({ name }: { name: string }): Prefab {
  return (
    <node name={name} width={110} height={72}>
      <Sprite frame="common/input" />
      <EditBox placeholder="1-6" maxLength={1} />
    </node>
  );
}

/** For testers only, so that its texts are in no other language. */
export function LuckyDiceTestStrip({ y }: { y: number }): Prefab {
  return (
    <node name="LuckyDiceGM" y={y}>
      <LuckyDiceTester />
      <Layout direction="horizontal" gap={10} />
      <Point name="_pointOne" />
      <Point name="_pointTwo" />
      <TextButton name="_QueRen" width={140} height={80} colour="blue" textSize={28} text="Set" />
      <TextButton name="_ClearDate" width={140} height={80} colour="blue" textSize={28} text="Forget" />
    </node>
  );
}
