import { Animation, type Clip, EdgeAlign, easeBack, Label, link, Sprite } from '@/engine';
import { PropsPromtPanel } from '@/match/power/windows/PropsPromtPanel';
import { ONLY_BAR_X } from '@/match/state/tableLayout';
import { Caption } from '@/ui';

const WIDTH = 360;
/** The slots of the bar, and how far the bubbles give way to the die. */
const slots = [
  { x: ONLY_BAR_X - 100, aside: 126 },
  { x: ONLY_BAR_X, aside: 86 },
  { x: ONLY_BAR_X + 100, aside: 36 },
];

const open: Clip = {
  seconds: 0.28,
  tracks: {
    '': {
      scale: [
        [0, 0.7],
        [0.28, 1, easeBack],
      ],
    },
  },
};

export default (
  <node name="PropsPromtPanel" zIndex={5}>
    <PropsPromtPanel
      bubbles={slots.map((_, index) => link(`ShowAnimation/ItemPromt${index}/Label`, Label))}
    />
    <node name="ShowAnimation" width={720} height={120}>
      <EdgeAlign bottom={112} />
      <Animation clips={{ open }} defaultClip="open" />
      {slots.map(({ x, aside }, index) => (
        <node name={`ItemPromt${index}`} x={x} active={false}>
          <node name="Bubble" x={aside} width={WIDTH} height={96}>
            <Sprite frame="common/tooltip" />
          </node>
          <node name="Arrow" y={-60} width={52} height={34}>
            <Sprite frame="common/tooltip_arrow" />
          </node>
          <Caption
            name="Label"
            x={aside}
            width={WIDTH - 40}
            height={76}
            overflow="wrap"
            look="number"
            size={26}
          />
        </node>
      ))}
    </node>
  </node>
);
