import { type Prefab, Sprite } from '@/engine';
import { NewDiBaoPanel } from '@/lobby/coins/NewDiBaoPanel';
import { ReliefTestStrip } from '@/lobby/coins/ReliefTester';
import { Caption, Card, Chip, CloseButton, PopupFrame, PRIZE, Ribbon, TextButton } from '@/ui';

const WIDTH = 600;
const HEIGHT = 720;

/** An amount of coins, and what it is given for. */
function Amount({ label, x = 0, dataID }: { label: string; x?: number; dataID?: string }): Prefab {
  return (
    <Card name="Amount" x={x} width={224} height={236}>
      {dataID && <Caption name="Kind" y={84} width={190} height={40} look="head" size={26} dataID={dataID} />}
      <node name="Coins" y={14} width={100} height={100}>
        <Sprite frame="lobby/coins" />
      </node>
      <Caption name={label} y={-72} width={190} height={56} look="number" size={42} color={PRIZE} text="0" />
    </Card>
  );
}

export default (
  <node name="NewDibaoPanel" zIndex={2}>
    <NewDiBaoPanel />
    <PopupFrame width={WIDTH} height={HEIGHT}>
      <Ribbon y={HEIGHT / 2 - 10} width={440} title="NewDiBao.NewDiBaoTitle" />
      <CloseButton name="_CloseBtn" x={WIDTH / 2 - 18} y={HEIGHT / 2 - 18} />
      <Caption name="Tip" y={232} width={500} height={44} look="head" size={30} dataID="NewDiBao.Tip" />
      <node name="_bg500" y={70}>
        <Amount label="_UpLabel" dataID="NewDiBao.coins" />
      </node>
      <node name="_bg1500" y={70} active={false}>
        <Amount label="_leftLabel" x={-136} dataID="NewDiBao.extra" />
        <Amount label="_rightLabel" x={136} dataID="NewDiBao.basic" />
        <Caption name="And" width={50} height={60} look="head" size={50} text="+" />
      </node>
      <Chip name="_SelectBtn" y={-112} width={480} checked label="_gouLabel" text="" />
      <TextButton name="_BtnShowAd" y={-238} colour="green" width={360} dataID="NewDiBao.mulit">
        <node name="_AdImg" x={-136} y={4} width={52} height={52} active={false}>
          <Sprite frame="common/sign_video" />
        </node>
      </TextButton>
      <ReliefTestStrip y={-HEIGHT / 2 - 60} />
      <node name="ShareImg" active={false}>
        <Sprite frame="lobby/coins" />
      </node>
    </PopupFrame>
  </node>
);
