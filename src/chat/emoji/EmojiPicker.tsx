/*
 * Lays out the emoji picker as a tree of nodes and leaves its behaviour to the components placed
 * in it. EmojiPicker puts the faces, the grid, the offer of a pack and the empty notice into one
 * card, and ChatEmojiPanel shows and hides them by the chosen set. Many nodes bear the names of
 * fields in those components, so the two have to be renamed together.
 */
import { Button, Layout, type NodeSettings, type Prefab, Sprite, TouchBlocker } from '@/engine';
import { Caption, CloseButton, List, Tab, TabBar, TextButton } from '@/ui';
import { faceFrame } from '../faces';
import { ChatEmojiPanel } from './ChatEmojiPanel';
import { EmojiCell } from './EmojiCell';
import { EmojiCollection } from './EmojiCollection';

const upTo = (count: number) => Array.from({ length: count }, (_, i) => i);

export const PICKER = { width: 608, height: 430 } as const;

/** The tabs on top, and the middle and height of what lies below them. */
const TABS = PICKER.height / 2 - 50;
/**
 * Reaches from -199 to 115 in a card from -215 to 215, which leaves 16 at the bottom and the rest
 * to the tabs.
 */
const BELOW = { y: -42, height: PICKER.height - 116 };
const TAB = 88;

/** What things are chosen from, over a chat. */
export function PickerGround({ children, ...node }: NodeSettings & { children: unknown }): Prefab {
  return (
    <node {...PICKER} active={false} {...node}>
      <Sprite frame="common/card" />
      <TouchBlocker />
      {children as Prefab}
    </node>
  );
}

/** The tabs of a picker: the code adds them to the node called `tabs`. */
export function PickerTabs({ tabs, close }: { tabs: string; close: string }): Prefab {
  // The bar is 500 wide around -38 and ends at 212; the close button, 64 wide around 254, begins
  // at 222. Inside the bar the tabs grow to the right from -244, 6 from its edge, because of
  // anchorX 0.
  return (
    <node name="Head" y={TABS}>
      <TabBar x={-38} width={PICKER.width - 108}>
        <node name={tabs} x={6 - (PICKER.width - 108) / 2} anchorX={0} height={72}>
          <Layout direction="horizontal" gap={6} />
        </node>
      </TabBar>
      <CloseButton name={close} x={PICKER.width / 2 - 50} width={64} height={64} touchMargin={13} />
    </node>
  );
}

/**
 * The face only fills the place until the panel sets the picture of the set, finding this node by
 * the name Picture.
 */
const emojiTab: Prefab = (
  <Tab width={TAB} group="emoji">
    <node name="Picture" y={2} width={56} height={56}>
      <Sprite frame={faceFrame(0)} />
    </node>
  </Tab>
);

/**
 * With size 84 the cell is 96 wide and the time 124, which still fits the 142 that the grid gives
 * a column. The time stays hidden until EmojiCell has an item that ends.
 */
const cell = (size: number): Prefab => (
  <node name="EmojiCell" width={size + 12} height={size + 12}>
    <EmojiCell />
    <node name="_Spr" width={size} height={size}>
      <Sprite />
    </node>
    <node name="_Time" y={14 - size / 2} width={124} height={34} active={false}>
      <Sprite frame="common/toast" />
      <Caption name="_TimeLab" y={1} width={108} height={30} look="number" size={25} />
    </node>
  </node>
);

/** The emoji of a set, four side by side, and the bubble in which one moves. */
export function EmojiGrid({
  name,
  width,
  height,
  size,
  ...node
}: NodeSettings & { width: number; height: number; size: number }): Prefab {
  return (
    <node name={name} {...node}>
      <EmojiCollection />
      <List
        name="_EmojiList"
        width={width}
        height={height}
        row={cell(size)}
        pitch={size + 22}
        perLine={4}
        cellWidth={width / 4}
      />
      <node name="_EmojiObj" width={230} height={230} zIndex={1}>
        <Sprite frame="common/popup" />
        <node name="_Preview" y={4} scale={0.7} />
      </node>
    </node>
  );
}

/** Chooses an emoji to send. `faces` of those that everybody has stand in lines of `perLine`. */
export function EmojiPicker({ faces, perLine, ...node }: NodeSettings & { faces: number; perLine: number }) {
  const wide = (PICKER.width - 40) / perLine;
  // Rounded up for a last line that is not full; its faces begin at the left, since x counts from
  // perLine.
  const lines = Math.ceil(faces / perLine);
  const high = BELOW.height / lines;
  // The tighter direction decides, less 16 for the gap. With 20 faces, 5 to a line, wide is 113.6
  // and high 314 / 4 = 78.5, so size is 62.5; face 7 then stands at x 0 and y 39.25.
  const size = Math.min(wide, high) - 16;
  return (
    <PickerGround {...node}>
      <ChatEmojiPanel tab={emojiTab} />
      <PickerTabs tabs="_EmojiTabs" close="_CloseEmoji" />
      <node name="_CommonEmoji" y={BELOW.y}>
        {upTo(faces).map((face) => (
          <node
            name={`emoji${face}`}
            x={((face % perLine) - (perLine - 1) / 2) * wide}
            y={((lines - 1) / 2 - Math.floor(face / perLine)) * high}
            width={size}
            height={size}
            touchMargin={8}
          >
            <Button />
            <Sprite frame={faceFrame(face)} />
          </node>
        ))}
      </node>
      <EmojiGrid
        name="_EmojiCollection"
        y={BELOW.y}
        width={PICKER.width - 40}
        height={BELOW.height}
        size={84}
      />
      <BuyBar />
      <node name="_EmptyPanel" y={BELOW.y}>
        <node name="Picture" y={44} width={130} height={130}>
          <Sprite frame="Emoji/SpecialLimit/dazhaohu" />
        </node>
        <Caption
          name="_NotEmojiLab"
          y={-70}
          width={PICKER.width - 80}
          height={76}
          overflow="wrap"
          dataID="ChatEmoji.NotEmoji"
        />
      </node>
    </PickerGround>
  );
}

/** Offers a pack that the player does not have. */
function BuyBar(): Prefab {
  // Covers the lowest part of the grid while a pack is for sale: the bar reaches from -203 to
  // -103, the grid down to -199. showBuyEmojiPanel fills in price, icon and text.
  return (
    <node name="_BuyPanel" y={62 - PICKER.height / 2} width={PICKER.width - 24} height={100}>
      <Sprite frame="common/strip" />
      <Caption name="_BuyLabel" x={-108} width={330} height={80} look="number" size={25} overflow="wrap" />
      <TextButton
        name="_BuyEmoji"
        x={176}
        colour="yellow"
        width={200}
        height={80}
        indent={44}
        label="_BuyPrice"
        text=""
        textSize={32}
      >
        <node name="_BuyIcon" x={-58} y={4} width={48} height={48}>
          <Sprite frame="lobby/gem" />
        </node>
      </TextButton>
    </node>
  );
}
