import { Button, EdgeAlign, Layout, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { Caption, type CaptionSettings, Card, Dot, TextButton } from '@/ui';
import { ShopGoodsItem } from './ShopGoodsItem';

const CELL = { width: 188, height: 268 };

/** The price before a discount, with a line through it. */
export function FullPrice(settings: CaptionSettings): Prefab {
  return (
    <Caption name="_OriginalNum" text="" {...settings}>
      <node name="Line" height={3}>
        <Sprite frame="common/cover" />
        <EdgeAlign left={-4} right={-4} />
      </node>
    </Caption>
  );
}

/** How many videos are left today. */
export function VideosLeft(node: NodeSettings): Prefab {
  return <Dot name="_ADWatchNum" label="_WatchNum" {...node} />;
}

/** A product, with its price on a button. */
export function GoodsCell(node: NodeSettings): Prefab {
  return (
    <node name="ShopGoodsItem" {...node} {...CELL}>
      <ShopGoodsItem />
      <node name="_Ground" {...CELL}>
        <Button />
        <Card name="Card" {...CELL} />
      </node>
      <node name="_GoodsSprite" y={57} width={110} height={110}>
        <Sprite />
      </node>
      <Caption
        name="_GoodsName"
        y={-20}
        width={180}
        height={50}
        overflow="wrap"
        look="head"
        size={23}
        text=""
      />
      <TextButton name="_BuyBtn" y={-84} width={168} height={64} colour="green" label="_Text" text="" />
      <node name="Price" y={-80} height={44}>
        <Layout direction="horizontal" gap={6} />
        <node name="_Coin" width={34} height={34}>
          <Sprite />
        </node>
        <Caption name="_CurNum" look="button" size={27} ground="green" text="" />
      </node>
      <FullPrice y={-50} look="head" size={20} />
      <VideosLeft x={86} y={-61} />
      <node name="_Hint" x={14} y={130} width={172} height={46} active={false}>
        <Sprite frame="common/tag_hot" />
        <Caption
          name="_HintLabel"
          y={4}
          width={160}
          height={30}
          look="label"
          size={20}
          ground="red"
          text=""
        />
      </node>
    </node>
  );
}
