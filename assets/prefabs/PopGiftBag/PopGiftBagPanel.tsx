import { Layout, Sprite } from '@/engine';
import { PopGiftBagPanel } from '@/lobby/shop/PopGiftBagPanel';
import { Terms } from '@/lobby/shop/Terms';
import { Caption, TextButton, WindowFrame } from '@/ui';

const WIDTH = 660;
const HEIGHT = 780;
const BANNER = { y: 70, width: 572, height: 390 };

const cell = (
  <node name="Reward" width={186} height={280}>
    <node name="Glow" y={30} width={280} height={280}>
      <Sprite frame="common/glow" />
    </node>
    <node name="Icon" y={30} width={176} height={176}>
      <Sprite />
    </node>
    <Caption name="Count" y={-100} width={180} height={56} look="title" size={38} text="" />
  </node>
);

export default (
  <node name="PopGiftBagPanel" zIndex={4}>
    <PopGiftBagPanel cell={cell} />
    <WindowFrame width={WIDTH} height={HEIGHT} title="label_text.Exclusive_Offert">
      <node name="_Ground" {...BANNER}>
        <Sprite frame="common/tile_purple" />
      </node>
      <node name="_Rewards" y={BANNER.y - 4} height={280}>
        <Layout direction="horizontal" gap={0} />
      </node>
      <node name="_Banner" {...BANNER} active={false}>
        <Sprite />
      </node>
      <node name="_Time" y={BANNER.y + BANNER.height / 2 - 16} width={320} height={56} active={false}>
        <Sprite frame="common/toast" />
        <node name="Clock" x={-126} width={40} height={40}>
          <Sprite frame="lobby/clock" />
        </node>
        <Caption name="_TimeText" x={20} y={1} width={240} height={40} look="number" size={26} text="" />
      </node>
      <TextButton name="_Price" y={-200} width={340} colour="green" label="_PriceText" text="" />
      <Terms name="_Terms" y={-290} width={560} height={56} />
    </WindowFrame>
  </node>
);
