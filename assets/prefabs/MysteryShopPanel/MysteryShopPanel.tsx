import { Layout } from '@/engine';
import { GoodsCell } from '@/lobby/shop/GoodsCell';
import { MysteryShopPanel } from '@/lobby/shop/MysteryShopPanel';
import { Terms } from '@/lobby/shop/Terms';
import { Caption, WindowFrame } from '@/ui';

export default (
  <node
    name="MysteryShopPanel"
    zIndex={7 /* in front of the explanations of the items, from which it is opened */}
  >
    <MysteryShopPanel />
    <WindowFrame width={680} height={560} title="GoodsName.GoodsName_Item_Cards">
      <Caption
        name="Note"
        y={144}
        width={580}
        height={44}
        look="body"
        size={26}
        dataID="Shop.Shop_Buy_Prop_Describe"
      />
      <node name="_Items" y={-14} height={250}>
        <Layout direction="horizontal" gap={10} />
        <GoodsCell />
        <GoodsCell />
        <GoodsCell />
      </node>
      <Caption
        name="_Failed"
        y={-14}
        width={500}
        height={100}
        overflow="wrap"
        look="head"
        size={28}
        dataID="AlertText.Store_Open_Failed"
        active={false}
      />
      <Terms name="_Terms" y={-188} width={560} height={56} />
    </WindowFrame>
  </node>
);
