// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeInOut, Label, Sprite } from '@/engine';
import { GiftAnimManager } from '@/match/gifts/GiftAnimManager';
import { PromptBox } from '@/match/social/PromptBox';
import { PromptBoxPanel } from '@/match/social/PromptBoxPanel';
import { isAtLeft } from '@/match/state/sides';

const popping = { scale: [[0, 0.4], [0.3, 1, easeBack]] } satisfies Clip['tracks'][string];

const clips: Record<string, Clip> = {
  pop: { seconds: 0.3, tracks: { '': popping } },
  feel: {
    seconds: 1.8,
    tracks: {
      '': popping,
      '_Inside/_Face': { rotation: [[0.3, 0], [0.6, -12, easeInOut], [0.9, 12, easeInOut], [1.2, -12, easeInOut], [1.5, 12, easeInOut], [1.8, 0, easeInOut]] },
    },
  },
};

export default (
  <node name="PromptBoxPanel" zIndex={2}>
    <PromptBoxPanel />
    {[0, 1, 2, 3].map((seat) => (
      <node name={`PromptBox${seat}`}>
        <PromptBox />
        <Animation clips={clips} defaultClip="pop" />
        <node name="_Bubble" anchorX={0} anchorY={0} scaleX={isAtLeft(seat) ? 1 : -1}>
          <Sprite />
        </node>
        <node name="_Inside">
          <node name="_Text">
            <Label size={25} lineHeight={1.1} />
          </node>
          <node name="_Face" width={76} height={76}>
            <Sprite />
          </node>
          <node name="_Stage" scale={0.4} />
        </node>
      </node>
    ))}
    <node name="Gifts">
      <GiftAnimManager />
    </node>
  </node>
);
