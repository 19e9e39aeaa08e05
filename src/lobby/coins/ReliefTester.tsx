import {
  BoundComponent,
  EditBox,
  type GameNode,
  Layout,
  type Prefab,
  registerComponent,
  Sprite,
} from '@/engine';
import type { Done } from '@/hall/send';
import type { ActivityReply } from '@/hall/webServices';
import { isTester } from '@/match/panel/TesterTool';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { TextButton } from '@/ui';

const hall = () => MirvoFacade.getHallManager();

const log =
  (what: string): Done<ActivityReply> =>
  (result, answer) =>
    MirvoFacade.getLogger().info(`relief ${what}: ${result} ${JSON.stringify(answer)}`);

/** Lets testers set the clock of the service that gives relief, and has it forget what it gave them. */
export class ReliefTester extends BoundComponent {
  _SetTime!: GameNode;

  override onLoad(): void {
    this.node.active = isTester();
  }

  _onSetTimeBtnTouchEnd(): void {
    hall().reqNewDiBaoSetTime(this._SetTime.getComponent(EditBox)?.text ?? '', log('clock set'));
  }

  _onGetTimeBtnTouchEnd(): void {
    hall().reqNewDiBaoGetTime(log('clock'));
  }

  _onDelUserTouchEnd(): void {
    hall().reqNewDiBaoDelUser(log('forgotten'));
  }
}

registerComponent('ReliefTester', ReliefTester);

const button = { height: 80, colour: 'blue', textSize: 28 } as const;

/** For testers only, so that its texts are in no other language. */
export function ReliefTestStrip({ y }: { y: number }): Prefab {
  return (
    <node name="NewDiBaoGM" y={y}>
      <ReliefTester />
      <Layout direction="horizontal" gap={10} />
      <node name="_SetTime" width={250} height={72}>
        <Sprite frame="common/input" />
        <EditBox placeholder="2027-01-31 09:00:00" maxLength={19} />
      </node>
      <TextButton name="_SetTimeBtn" width={110} {...button} text="Set" />
      <TextButton name="_GetTimeBtn" width={110} {...button} text="Log" />
      <TextButton name="_DelUser" width={130} {...button} text="Forget" />
    </node>
  );
}
