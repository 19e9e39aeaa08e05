// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeIn, Sprite } from '@/engine';
import { GameStartPrompt } from '@/match/scene/GameStartPrompt';
import { Ribbon } from '@/ui';

/** Pops up over the board and is gone again before anybody has to wait for it. */
const call: Clip = {
  seconds: 1.1,
  tracks: {
    Glow: { opacity: [[0, 0], [0.15, 255], [0.85, 255], [1.1, 0]], scale: [[0, 0.5], [0.3, 1], [1.1, 1.1]] },
    Ribbon: {
      scale: [[0, 0.3], [0.28, 1.15, easeBack], [0.85, 1.15], [1.1, 0.6, easeIn]],
      opacity: [[0, 0], [0.08, 255], [0.9, 255], [1.1, 0]],
    },
  },
  events: [[1.1, 'OnCompleted']],
};

export default (
  <node name="GameStart" y={-15}>
    <GameStartPrompt />
    <Animation clips={{ call }} defaultClip="call" playOnLoad />
    <node name="Glow" width={620} height={360} opacity={0}>
      <Sprite frame="common/glow" />
    </node>
    <Ribbon title="Props_Guide.Common_Game_Props_UserGuide_finish_botton" />
  </node>
);
