import {
  Animation,
  Button,
  type Clip,
  easeOut,
  Layout,
  link,
  type Prefab,
  Sprite,
  TouchBlocker,
} from '@/engine';
import { CardFriend } from '@/match/social/CardFriend';
import { GiftShelf } from '@/match/social/GiftShelf';
import { InGamePlayerInfo } from '@/match/social/InGamePlayerInfo';
import { Tile } from '@/social/profile/Tile';
import { type ButtonColour, Caption, CloseButton, FitHeight, RoundButton } from '@/ui';
import { ButtonLabel } from '@/ui/ButtonLabel';

const INSIDE = 584;
/** Room at the sides, and above and below what the card shows, of both together. */
const MARGIN = { x: 68, y: 84 };
const LEFT = -INSIDE / 2;
const PER_LINE = 6;
const CELL = { width: 92, height: 116 };

const clip: Clip = {
  seconds: 0.2,
  tracks: {
    _Card: {
      scale: [
        [0, 0.85],
        [0.2, 1, easeOut],
      ],
      opacity: [
        [0, 0],
        [0.1, 255],
      ],
    },
  },
};

function Header(): Prefab {
  return (
    <node name="Header" width={INSIDE} height={92}>
      <Caption
        name="_Name"
        x={LEFT + 8}
        y={22}
        anchorX={0}
        width={330}
        height={46}
        look="head"
        size={34}
        align="left"
      />
      <Caption
        name="_Level"
        x={LEFT + 8}
        y={-24}
        anchorX={0}
        width={100}
        height={38}
        look="small"
        align="left"
      />
      <node x={LEFT + 136} y={-24} width={40} height={40}>
        <Sprite frame="lobby/coin" />
      </node>
      <Caption
        name="_Coins"
        x={LEFT + 164}
        y={-24}
        anchorX={0}
        width={180}
        height={38}
        look="head"
        size={28}
        align="left"
      />
      <RoundButton name="_BtnFriend" x={130} colour="green" sign="user_plus" />
      <CloseButton name="btn_Close" x={INSIDE / 2 - 36} />
    </node>
  );
}

const giftCell: Prefab = (
  <node name="Gift" {...CELL}>
    <Button />
    <Sprite frame="common/card" />
    <node name="Picture" y={16} width={66} height={66}>
      <Sprite />
    </node>
    <node name="Money" x={-30} y={-36} width={26} height={26}>
      <Sprite frame="lobby/coin" />
    </node>
    <Caption name="Price" x={13} y={-36} width={56} height={30} look="head" size={25} />
    <node name="Count" x={24} y={40} width={52} height={34}>
      <Sprite frame="common/dot_count" />
      <Caption name="CountLabel" y={1} width={44} height={28} look="number" size={25} />
    </node>
  </node>
);

/** What one gift costs, and below it those that are paid so. */
function Price({ name, money, dataID }: { name: string; money: 'coin' | 'gem'; dataID?: string }): Prefab {
  return (
    <node name={name} width={INSIDE} height={40}>
      <node x={LEFT + 24} width={34} height={34}>
        <Sprite frame={`lobby/${money}`} />
      </node>
      <Caption
        name="Text"
        x={LEFT + 48}
        anchorX={0}
        width={INSIDE - 60}
        height={36}
        look="small"
        align="left"
        dataID={dataID}
      />
    </node>
  );
}

function Shelf({ name }: { name: string }): Prefab {
  return (
    <node name={name} width={INSIDE}>
      <Layout lines={PER_LINE} lineGap={6} gap={8} />
    </node>
  );
}

interface ActionSettings {
  name: string;
  colour: ButtonColour;
  sign: string;
  label: string;
  /** Name of what lies over the sign while that is blocked. */
  blocked?: string;
  dataID?: string;
}

function Action({ name, colour, sign, blocked, label, dataID }: ActionSettings): Prefab {
  return (
    <node name={name} width={188} height={80} touchMargin={5}>
      <Sprite frame={`common/button_${colour}`} />
      <Button pressedFrame={`common/button_${colour}_down`} />
      <ButtonLabel label={label} />
      <node x={-58} y={4} width={48} height={48}>
        <Sprite frame={`common/sign_${sign}`} />
        {blocked && (
          <node name={blocked} width={58} height={58}>
            <Sprite frame="common/sign_block" tint={0xff5a6a} />
          </node>
        )}
      </node>
      <Caption
        name={label}
        x={22}
        y={4}
        width={108}
        height={50}
        look="button"
        ground={colour}
        size={28}
        dataID={dataID}
      />
    </node>
  );
}

export default (
  <node name="InGamePlayerInfo" zIndex={2 /* above the rooms in which friends wait */}>
    <InGamePlayerInfo />
    <CardFriend />
    <GiftShelf giftCell={giftCell} />
    <node name="ShowAnimation">
      <Animation clips={{ open: clip }} defaultClip="open" />
      <node name="_Card" width={INSIDE + MARGIN.x} fadesWhole>
        <Sprite frame="common/popup" />
        <TouchBlocker />
        <FitHeight content={link('Content')} margin={MARGIN.y} />
        <node name="_Pointer" width={52} height={34}>
          <Sprite frame="common/tooltip_arrow" />
        </node>
        <node name="Content" y={6} width={INSIDE}>
          <Layout gap={10} />
          <Header />
          <node name="_Counts" width={INSIDE} height={104}>
            <Layout direction="horizontal" gap={12} fits={false} />
            <Tile width={286} dataID="label_text.InGame_PlayerInfo_Match" />
            <Tile width={286} dataID="label_text.InGame_PlayerInfo_Win" />
          </node>
          <node name="_Gifts" width={INSIDE}>
            <Layout gap={4} />
            <Caption name="Title" width={INSIDE} height={40} look="head" dataID="Tips.Game_gift_gift" />
            <Price name="_CoinPrice" money="coin" dataID="Tips.Game_gift_giftprice" />
            <Shelf name="_CoinGifts" />
            <Price name="_GemPrice" money="gem" />
            <Shelf name="_GemGifts" />
          </node>
          <node name="_Actions" width={INSIDE} height={84}>
            <Layout direction="horizontal" gap={10} fits={false} />
            <Action
              name="_BtnBlockChat"
              colour="blue"
              sign="chat"
              blocked="_ChatBlocked"
              label="_ChatLabel"
            />
            <Action
              name="_BtnBlockGift"
              colour="yellow"
              sign="gift"
              blocked="_GiftBlocked"
              label="_GiftLabel"
            />
            <Action
              name="_BtnReportEntry"
              colour="red"
              sign="report"
              label="_ReportLabel"
              dataID="ReportText.Report_Panel"
            />
          </node>
        </node>
        <node name="_Pause" active={false}>
          <Sprite frame="common/cover" />
          <TouchBlocker />
          <Caption name="_PauseLabel" width={INSIDE - 60} height={60} look="tile" size={40} />
        </node>
        <node name="_AddFriendTips" />
        <node name="_TipsSendGift" />
      </node>
    </node>
  </node>
);
