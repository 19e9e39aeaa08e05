import { EmojiGrid } from '@/chat/emoji/EmojiPicker';
import { Sprite } from '@/engine';
import { BuyEmojiPanel } from '@/lobby/shop/BuyEmojiPanel';
import { Caption, TextButton, WindowFrame } from '@/ui';

const HEIGHT = 680;

export default (
  <node name="BuyEmojiPanel">
    <BuyEmojiPanel />
    <WindowFrame height={HEIGHT} title="">
      <Caption name="_Title1" y={HEIGHT / 2 - 8} width={350} height={62} look="title" />
      <Caption name="_UseTime" y={HEIGHT / 2 - 134} width={520} height={44} look="head" />
      <EmojiGrid name="_EmojiCollection" y={12} width={560} height={300} size={124} />
      <TextButton
        name="_BuyBtn"
        y={118 - HEIGHT / 2}
        colour="green"
        width={300}
        indent={56}
        label="_BuyPrice"
        text=""
      >
        <node name="_BuyIcon" x={-86} y={4} width={60} height={60}>
          <Sprite frame="lobby/gem" />
        </node>
      </TextButton>
    </WindowFrame>
  </node>
);
