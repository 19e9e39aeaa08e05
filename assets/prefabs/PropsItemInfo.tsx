import { Animation, Button, type Clip, easeOut, Label, Layout, link, type Prefab, Sprite } from '@/engine';
import { ItemSlot } from '@/match/power/view/ItemSlot';
import { PropsItemInfo } from '@/match/power/view/PropsItemInfo';
import { Caption } from '@/ui';

const SLOT = 92;
const PITCH = 100;
const things = ['lobby/double', 'lobby/target', 'lobby/shield'];

const pulse: Clip = {
  seconds: 0.9,
  loop: true,
  tracks: {
    Thing: {
      scale: [
        [0, 1],
        [0.3, 1.12, easeOut],
        [0.9, 1],
      ],
    },
    guangquan1: {
      scale: [
        [0, 0.8],
        [0.9, 1.25],
      ],
      opacity: [
        [0, 200],
        [0.9, 0],
      ],
    },
    guangquan2: {
      opacity: [
        [0, 120],
        [0.45, 220],
        [0.9, 120],
      ],
    },
  },
};

const flash: Clip = {
  seconds: 0.6,
  tracks: {
    '': {
      scale: [
        [0, 0.5],
        [0.25, 1.3, easeOut],
        [0.6, 1.5],
      ],
      opacity: [
        [0, 0],
        [0.1, 255],
        [0.6, 0],
      ],
    },
  },
};

const point: Clip = {
  seconds: 0.8,
  loop: true,
  tracks: {
    Hand: {
      y: [
        [0, 72],
        [0.4, 86],
        [0.8, 72],
      ],
    },
  },
};

function Slot({ index }: { index: number }): Prefab {
  return (
    <node name={`_Item${index}`} x={PITCH * (index - 1)} width={SLOT} height={SLOT} touchMargin={4}>
      <ItemSlot
        button={link('', Button)}
        pulse={link('', Animation)}
        light={link('Prop_light', Animation)}
        badge={link('Itembg')}
        number={link('Itembg/ItemNum', Label)}
        plus={link('JiaBg')}
        halos={[link('guangquan1'), link('guangquan2')]}
      />
      <Button />
      <Animation clips={{ pulse }} defaultClip="pulse" />
      <node name="guangquan2" width={SLOT * 1.5} height={SLOT * 1.5} active={false}>
        <Sprite frame="common/glow" tint={0xffd34d} />
      </node>
      <node name="guangquan1" width={SLOT * 1.5} height={SLOT * 1.5} active={false}>
        <Sprite frame="match/fx_ring" tint={0xffd34d} />
      </node>
      <node name="Slot" width={SLOT} height={SLOT}>
        <Sprite frame="common/slot" />
      </node>
      <node name="Thing" y={4} width={52} height={52}>
        <Sprite frame={things[index]} />
      </node>
      <node name="Prop_light" width={SLOT * 1.5} height={SLOT * 1.5} active={false}>
        <Sprite frame="match/fx_flash" />
        <Animation clips={{ Prop_light: flash }} defaultClip="Prop_light" />
      </node>
      <node name="Itembg" x={34} y={34} width={42} height={42} active={false}>
        <Sprite frame="common/dot_count" />
        <Caption name="ItemNum" y={1} width={34} height={30} look="number" size={25} />
      </node>
      <node name="JiaBg" x={30} y={-28} width={44} height={44} active={false}>
        <Sprite frame="common/plus" />
      </node>
    </node>
  );
}

/** A bubble beside the slots, at which one of its tails points. */
function Bubble(): Prefab {
  return (
    <node name="LocalPropsPromtPanel" active={false}>
      <node name="ItemPromt" width={320} height={96}>
        <Sprite frame="common/tooltip" />
        <Caption name="Label" width={280} height={76} overflow="wrap" look="number" size={25} />
      </node>
      <node name="ArrowSprite1" x={-172} rotation={90} width={44} height={34}>
        <Sprite frame="common/tooltip_arrow" />
      </node>
      <node name="ArrowSprite2" x={172} rotation={-90} width={44} height={34}>
        <Sprite frame="common/tooltip_arrow" />
      </node>
    </node>
  );
}

export default (
  <node name="PropsItemInfo" zIndex={5} active={false}>
    <PropsItemInfo
      slots={[0, 1, 2].map((index) => link(`_Item${index}`, ItemSlot))}
      arrow={link('ArrowNode', Animation)}
      bubble={link('LocalPropsPromtPanel')}
      bubbleBox={link('LocalPropsPromtPanel/ItemPromt')}
      bubbleText={link('LocalPropsPromtPanel/ItemPromt/Label', Label)}
      bubbleTails={[link('LocalPropsPromtPanel/ArrowSprite1'), link('LocalPropsPromtPanel/ArrowSprite2')]}
      buyHint={link('_HintPropBuy')}
      buyHintBox={link('_HintPropBuy/Content')}
      buyHintText={link('_HintPropBuy/Content/_HintBuyText', Label)}
    />
    {[0, 1, 2].map((index) => (
      <Slot index={index} />
    ))}
    <node name="ArrowNode" active={false}>
      <Animation clips={{ point }} defaultClip="point" />
      <node name="Hand" y={72} rotation={90} width={64} height={64}>
        <Sprite frame="lobby/hand" />
      </node>
    </node>
    <Bubble />
    {/* Close to the slots: the button that undoes a roll is right above it. */}
    <node name="_HintPropBuy" y={72} active={false}>
      <node name="Content" height={48}>
        <Sprite frame="common/tooltip" />
        <Layout direction="horizontal" padding={24} />
        <Caption name="_HintBuyText" look="number" size={25} />
      </node>
      <node name="_HintArrows" y={-32} width={36} height={24}>
        <Sprite frame="common/tooltip_arrow" />
      </node>
    </node>
  </node>
);
