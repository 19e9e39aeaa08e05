import { type Prefab, Sprite } from '@/engine';
import { NewUserGiftItem } from '@/rewards/newcomer/NewUserGiftItem';
import { NewUserGiftPanel } from '@/rewards/newcomer/NewUserGiftPanel';
import { Caption, Card, CloseButton, ScrollArea, TextButton, WindowFrame } from '@/ui';

const WIDTH = 660;
const HEIGHT = 1000;
const ROW = { width: 572, height: 124 };
const LAST = { width: 572, height: 156 };
const ACTION = { x: 194, width: 160, height: 76 };

interface DaySettings {
  name: string;
  y?: number;
  width: number;
  height: number;
  /** Size of the picture. */
  picture: number;
}

function Day({ name, y = 0, width, height, picture }: DaySettings): Prefab {
  return (
    <node name={name} y={y} width={width} height={height}>
      <NewUserGiftItem />
      <Card name="Ground" width={width} height={height} />
      <Card name="_Today" own width={width} height={height} active={false} />
      <node name="_GiftIconSpr" x={-218} y={2} width={picture} height={picture}>
        <Sprite />
      </node>
      <Caption
        name="_DayLab"
        x={-28}
        y={24}
        width={250}
        height={40}
        look="head"
        size={30}
        align="left"
        text=""
      />
      <Caption
        name="_DetailGiftLab"
        x={-28}
        y={-18}
        width={250}
        height={36}
        look="body"
        size={25}
        align="left"
        text=""
      />
      <TextButton name="_CollectBtn" {...ACTION} colour="green" textSize={28} label="_CollectLabel" text="" />
      <node name="_DisableCollectBtn" {...ACTION}>
        <Sprite frame="common/button_off" />
        <Caption name="_DisableCollectLabel" y={4} width={112} height={44} look="button" size={28} text="" />
      </node>
      <node name="_CollectedSpr" x={ACTION.x}>
        <node name="Check" y={14} width={56} height={56}>
          <Sprite frame="common/check" />
        </node>
        <Caption
          name="Collected"
          y={-34}
          width={170}
          height={32}
          look="head"
          size={25}
          dataID="NewUserText.NewPlayerBonus_Collected"
        />
      </node>
    </node>
  );
}

export default (
  <node name="NewUserGiftPanel" zIndex={3}>
    <NewUserGiftPanel row={<Day name="NewUserGiftItem" {...ROW} picture={92} />} />
    <WindowFrame width={WIDTH} height={HEIGHT} title="NewUserText.NewPlayerBonus_Title" close={false}>
      <ScrollArea name="List" y={94} width={ROW.width} height={564} content="_Content" gap={12} />
      <Day name="_LastDay" y={-288} {...LAST} picture={124} />
      <Caption name="_EventTimeLab" y={-402} width={560} height={36} look="body" size={25} text="" />
      <CloseButton name="_CloseBtn" x={WIDTH / 2 - 22} y={HEIGHT / 2 - 22} />
    </WindowFrame>
  </node>
);
