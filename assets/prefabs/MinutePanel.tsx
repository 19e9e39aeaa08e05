import { EmojiGrid } from '@/chat/emoji/EmojiPicker';
import { Button, Layout, link, type Prefab, RichText, Sprite } from '@/engine';
import { FullPrice, VideosLeft } from '@/lobby/shop/GoodsCell';
import { MinutePanel } from '@/lobby/shop/MinutePanel';
import { SkinStage } from '@/lobby/shop/SkinPreview';
import { Terms } from '@/lobby/shop/Terms';
import { Caption, Card, Chip, CloseButton, Dot, PopupFrame, RoundButton, TextButton } from '@/ui';

const WIDTH = 640;
const HEIGHT = 860;
const PAGE = { width: 380, height: 330 };
const button = { y: -270, width: 320 };

/** What a product costs, in its variants. */
function Product(): Prefab {
  return (
    <node name="_Product">
      <node name="Variants" y={-166} height={72}>
        <Layout direction="horizontal" gap={14} />
        {[1, 2, 3].map((number) => (
          <Chip name={`_Select${number}`} width={164} height={72} group="variants" text="">
            <node name="Discount" x={8} y={44} width={166} height={42} active={false}>
              <Sprite frame="common/tag_hot" />
              <Caption
                name="DiscountLabel"
                y={3}
                width={150}
                height={28}
                look="label"
                size={20}
                ground="red"
                text=""
              />
            </node>
          </Chip>
        ))}
      </node>
      <FullPrice x={220} y={-270} size={24} />
      <TextButton name="_BuyBtn" {...button} colour="green" label="_Text" text="" />
      <node name="Price" y={-266} height={56}>
        <Layout direction="horizontal" gap={10} />
        <node name="_Coin" width={50} height={50}>
          <Sprite />
        </node>
        <Caption name="_CurNum" look="number" size={40} text="" />
      </node>
      <VideosLeft x={156} y={-230} />
      <Terms name="_Terms" y={-346} width={540} height={50} />
    </node>
  );
}

/** What can be done with a thing that the player owns. */
function Owned(): Prefab {
  return (
    <node name="_Owned">
      <Caption name="_GoodsCount" y={-176} width={520} height={48} look="head" size={30} text="" />
      <TextButton name="_UseBtn" {...button} colour="green" dataID="label_text.Button_Item_Use" />
      <Caption
        name="_UsingBtn"
        {...button}
        height={60}
        look="head"
        size={36}
        color={0x1f9a49}
        dataID="label_text.Button_Item_Using"
      />
      <TextButton name="_BtnGoToUse" {...button} colour="blue" dataID="label_text.Button_Item_gotouse" />
      <TextButton name="_BtnOpen" {...button} colour="yellow" dataID="RetainUser.newsuserA_tips_open" />
    </node>
  );
}

export default (
  <node name="MinutePanel" zIndex={5}>
    <MinutePanel panel={link('Panel')} />
    <PopupFrame width={WIDTH} height={HEIGHT}>
      <CloseButton name="btn_Close" x={WIDTH / 2 - 18} y={HEIGHT / 2 - 18} />
      <Caption name="_GoodsName" y={340} width={480} height={56} look="head" size={38} text="" />
      <Card name="_Page" y={134} {...PAGE}>
        <Button />
      </Card>
      <node name="_Goods" y={134} width={250} height={250}>
        <Sprite />
      </node>
      <SkinStage name="_SkinStage" y={134} {...PAGE} />
      <Dot name="_Num" label="_NumLab" x={166} y={276} />
      <RoundButton name="_PlayBtn" x={146} y={12} width={72} colour="blue" sign="play" active={false} />
      <EmojiGrid name="_EmojiCollection" y={134} width={360} height={300} size={76} />
      <RoundButton name="_LeftBtn" x={-250} y={134} colour="purple" sign="left" />
      <RoundButton name="_RightBtn" x={250} y={134} colour="purple" sign="right" />
      <node name="_Describe" y={-80} width={540} height={76}>
        <RichText look="body" size={26} overflow="wrap" />
      </node>
      <Product />
      <Owned />
    </PopupFrame>
  </node>
);
