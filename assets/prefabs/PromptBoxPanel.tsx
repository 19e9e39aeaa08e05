import { Animation, type Clip, easeBack, Label, Sprite } from '@/engine';
import { PromptBoxPanel } from '@/match/social/PromptBoxPanel';

const pop: Clip = {
  seconds: 0.3,
  tracks: {
    '': {
      scale: [
        [0, 0.4],
        [0.3, 1, easeBack],
      ],
    },
  },
};

/** Beside the dice box of each seat, towards the middle. */
const places = [
  { x: -98, y: -510 },
  { x: -98, y: 398 },
  { x: 98, y: 398 },
  { x: 98, y: -510 },
];

export default (
  <node name="PromptBoxPanel" zIndex={2}>
    <PromptBoxPanel />
    {places.map((place, seat) => (
      <node name={`PromptBox${seat}`} {...place}>
        <Animation clips={{ pop }} defaultClip="pop" />
        <node name="Bubble" anchorX={0} anchorY={0} scaleX={place.x < 0 ? 1 : -1}>
          <Sprite frame="common/bubble" />
        </node>
        <node name="Text">
          <Label size={22} lineHeight={1.1} />
        </node>
      </node>
    ))}
  </node>
);
