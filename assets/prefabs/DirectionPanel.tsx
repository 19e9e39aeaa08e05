import { DirectionPanel } from '@/match/team/DirectionPanel';
import { Caption, Ribbon, TextButton, WindowFrame } from '@/ui';

const HEIGHT = 470;

export default (
  <node name="DirectionPanel" zIndex={8}>
    <DirectionPanel />
    <WindowFrame height={HEIGHT} close={false}>
      <Ribbon y={HEIGHT / 2 - 20} titleName="_Title" />
      <Caption name="_Detail" y={24} width={540} height={160} overflow="wrap" look="head" size={30} />
      <TextButton name="_YesBtn" y={-122} width={270} colour="green" label="_YesLabel" />
      <TextButton name="_NoBtn" x={-150} y={-122} width={270} colour="blue" label="_NoLabel" />
    </WindowFrame>
  </node>
);
