import {
  Animation,
  Button,
  type Clip,
  easeBack,
  Layout,
  type Point,
  type Prefab,
  RichText,
  Sprite,
} from '@/engine';
import { EndlessGiftPanel } from '@/lobby/activities/EndlessGiftPanel';
import { GiftBar } from '@/lobby/activities/GiftBar';
import { GiftChain } from '@/lobby/activities/GiftChain';
import { GiftItem } from '@/lobby/activities/GiftItem';
import { Terms } from '@/lobby/shop/Terms';
import { Caption, Card, Cover, Progress, Ribbon, TextButton, WindowFrame } from '@/ui';

const HEIGHT = 1200;
const ITEM_HEIGHT = 254;

/** Three gifts one below the other, or six on a winding way. */
const three: Point[] = [
  { x: 0, y: 86 },
  { x: 0, y: -200 },
  { x: 0, y: -486 },
];
const six: Point[] = [
  { x: -168, y: 86 },
  { x: 168, y: 86 },
  { x: 168, y: -200 },
  { x: -168, y: -200 },
  { x: -168, y: -486 },
  { x: 168, y: -486 },
];

const jump: Clip = {
  seconds: 0.4,
  tracks: {
    '': {
      scale: [
        [0, 1],
        [0.12, 1.35],
        [0.4, 1, easeBack],
      ],
    },
  },
};

const goods = (
  <node name="Reward" width={104} height={124}>
    <Button />
    <node name="Icon" y={16} width={86} height={86}>
      <Sprite frame="goods/img_coin_4" />
    </node>
    <Caption name="Count" y={-44} width={104} height={34} look="head" size={26} text="" />
  </node>
);

function Gift({ width, x, y }: { width: number } & Point): Prefab {
  const button = { y: -80, width: Math.min(width - 56, 300), height: 76, textSize: 32 };
  return (
    <node name="Gift" x={x} y={y} width={width} height={ITEM_HEIGHT}>
      <GiftItem cell={goods} />
      <node name="_Glow" width={width + 150} height={ITEM_HEIGHT + 150} opacity={0}>
        <Sprite frame="common/glow" />
      </node>
      <Card name="_Card" width={width} height={ITEM_HEIGHT} />
      <node name="_Goods" y={32} height={124}>
        <Layout direction="horizontal" gap={4} />
      </node>
      <TextButton name="_Claim" {...button} colour="green" label="_ClaimText" text="" />
      <TextButton name="_Wait" {...button} colour="purple" label="_WaitText" text="" />
      <node name="_Lock" x={width / 2 - 30} y={-100} width={52} height={52}>
        <Sprite frame="lobby/lock" />
      </node>
      <node name="_Check" y={-78} width={72} height={72}>
        <Sprite frame="common/check" />
      </node>
      <node name="_Badge" x={width / 2 - 46} y={ITEM_HEIGHT / 2 - 26} width={88} height={44}>
        <Sprite frame="common/toast" />
        <node name="Icon" x={-22} width={36} height={36}>
          <Sprite frame="activities/img_hammer" />
        </node>
        <Caption name="_Exp" x={16} width={46} height={30} look="number" size={22} text="" />
      </node>
    </node>
  );
}

/** Points from one gift to the next. */
function Arrow({ from, to }: { from: Point; to: Point }): Prefab {
  const rotation = (Math.atan2(from.y - to.y, to.x - from.x) * 180) / Math.PI;
  return (
    <node
      name="Arrow"
      x={(from.x + to.x) / 2}
      y={(from.y + to.y) / 2}
      width={50}
      height={50}
      rotation={rotation}
    >
      <Sprite frame="common/round_yellow" />
      <node name="Sign" y={2} width={30} height={30}>
        <Sprite frame="common/sign_right" />
      </node>
    </node>
  );
}

function Chain({
  name,
  slots,
  entry,
  width,
}: {
  name: string;
  slots: Point[];
  entry: Point;
  width: number;
}): Prefab {
  return (
    <node name={name} y={98} scale={0.93}>
      <GiftChain slots={slots} entry={entry} />
      {slots.map((slot) => (
        <Gift width={width} {...slot} />
      ))}
      <node name="_Arrows">
        {slots.slice(1).map((to, index) => (
          <Arrow from={slots[index] as Point} to={to} />
        ))}
      </node>
    </node>
  );
}

/** The level that the gifts fill, with its reward. */
function Level({ y }: { y: number }): Prefab {
  return (
    <node name="_Level" y={y} zIndex={1}>
      <GiftBar />
      <node name="_Collect" x={-256} width={72} height={72}>
        <Animation clips={{ jump }} defaultClip="jump" />
        <Sprite frame="activities/img_hammer" />
      </node>
      <Progress name="_Progress" x={-24} width={370} colour="yellow">
        <node name="_Head" width={40} height={40} active={false}>
          <Sprite frame="common/star" />
        </node>
        <Caption name="_ProgressText" y={1} width={200} height={30} look="label" size={24} text="" />
      </Progress>
      <node name="_Reward" x={236} width={110} height={100}>
        <Animation clips={{ jump }} defaultClip="jump" />
        <node name="Icon" y={12} width={80} height={80}>
          <Sprite />
        </node>
        <Caption name="Count" y={-34} width={110} height={32} look="label" size={24} text="" />
      </node>
    </node>
  );
}

export default (
  <node name="EndlessGiftPanel">
    <EndlessGiftPanel />
    <WindowFrame width={680} height={HEIGHT}>
      <Ribbon y={HEIGHT / 2 - 20} titleName="_Title" />
      <node name="Note" x={-84} y={454} width={424} height={64}>
        <Sprite frame="common/toast" />
        <node name="_Note" y={1} width={392} height={58}>
          <RichText look="number" size={24} overflow="wrap" align="center" />
        </node>
      </node>
      <node name="Left" x={216} y={454} width={160} height={50}>
        <Sprite frame="common/toast" />
        <node name="Clock" x={-54} width={40} height={40}>
          <Sprite frame="lobby/clock" />
        </node>
        <Caption name="_Time" x={18} y={1} width={104} height={36} look="number" size={25} text="" />
      </node>
      <Chain name="_Three" slots={three} entry={{ x: 0, y: -772 }} width={600} />
      <Chain name="_Six" slots={six} entry={{ x: 168, y: -772 }} width={300} />
      <Level y={362} />
      <Terms name="Terms" y={-512} width={560} height={56} />
      <node name="_Flying" width={36} height={36} active={false} zIndex={2}>
        <Sprite frame="activities/img_hammer" />
      </node>
      <node name="_End" zIndex={3} active={false}>
        <Cover />
        <node name="Popup" width={580} height={420}>
          <Sprite frame="common/popup" />
          <Caption name="_EndTitle" y={130} width={480} height={60} look="head" size={40} text="" />
          <Caption
            name="_EndText"
            y={26}
            width={480}
            height={130}
            overflow="wrap"
            look="body"
            size={28}
            text=""
          />
          <TextButton
            name="_EndOk"
            y={-118}
            colour="green"
            width={260}
            dataID="label_text.Button_Common_Confirm"
          />
        </node>
      </node>
    </WindowFrame>
  </node>
);
