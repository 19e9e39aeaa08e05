import { Button, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { Caption, List, Tab, TextButton } from '@/ui';
import { PICKER, PickerGround, PickerTabs } from '../emoji/EmojiPicker';
import { ChatGiftPanel } from './ChatGiftPanel';
import { GiftCell } from './GiftCell';

const INSIDE = PICKER.width - 40;
const CELL = { width: 134, height: 196 };

const giftTab: Prefab = <Tab width={216} group="gifts" text="" />;

const cell: Prefab = (
  <node name="GiftCell" {...CELL}>
    <Button />
    <GiftCell />
    <node name="_Bg" {...CELL}>
      <Sprite frame="common/option" />
    </node>
    <node name="_Spr" y={50} width={84} height={84}>
      <Sprite />
    </node>
    <Caption name="_Name" y={-20} width={CELL.width - 16} height={54} look="small" />
    <node name="_Buy" y={-66} active={false}>
      <node name="Gem" x={-30} width={36} height={36}>
        <Sprite frame="lobby/gem" />
      </node>
      <Caption name="_Price" x={20} width={64} height={34} look="head" size={26} />
    </node>
    <Caption name="_Note" y={-66} width={CELL.width - 16} height={34} look="head" size={26} />
    <node name="_Own" x={50} y={80} width={42} height={42}>
      <Sprite frame="common/dot_count" />
      <Caption name="_OwnLab" y={1} width={32} height={30} look="number" size={25} />
    </node>
  </node>
);

/** Chooses a gift to send. */
export function GiftPicker(node: NodeSettings): Prefab {
  return (
    <PickerGround {...node}>
      <ChatGiftPanel tab={giftTab} />
      <PickerTabs tabs="_GiftTabs" close="_CloseGift" />
      <List
        name="_GiftList"
        y={14}
        width={INSIDE}
        height={204}
        row={cell}
        pitch={CELL.height + 8}
        perLine={4}
        cellWidth={INSIDE / 4}
      />
      <Caption
        name="_NoGifts"
        y={14}
        width={INSIDE - 40}
        height={120}
        overflow="wrap"
        dataID="ChatEmoji.Gift_BackPack_Empty"
      />
      <TextButton
        name="_SendGift"
        y={58 - PICKER.height / 2}
        colour="green"
        width={260}
        height={80}
        textSize={34}
        dataID="MainChat.Button_Chat_Send"
      />
    </PickerGround>
  );
}
