import { Animation, type Clip, easeBack, Label, Sprite } from '@/engine';
import { PromptBoxPanel } from '@/match/social/PromptBoxPanel';
import { isAtLeft } from '@/match/state/sides';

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

export default (
  <node name="PromptBoxPanel" zIndex={2}>
    <PromptBoxPanel />
    {[0, 1, 2, 3].map((seat) => (
      <node name={`PromptBox${seat}`}>
        <Animation clips={{ pop }} defaultClip="pop" />
        <node name="Bubble" anchorX={0} anchorY={0} scaleX={isAtLeft(seat) ? 1 : -1}>
          <Sprite frame="common/bubble" />
        </node>
        <node name="Text">
          <Label size={25} lineHeight={1.1} />
        </node>
      </node>
    ))}
  </node>
);
