import { Animation, type Clip, easeOut, Sprite } from '@/engine';
import { Guide } from '@/match/guide/Guide';
import { Caption } from '@/ui';

/** The hand taps. */
const tapping: Clip = {
  seconds: 0.9,
  loop: true,
  tracks: {
    Hand: {
      x: [
        [0, 22],
        [0.3, 0, easeOut],
        [0.5, 0],
        [0.9, 22, easeOut],
      ],
      y: [
        [0, -26],
        [0.3, 0, easeOut],
        [0.5, 0],
        [0.9, -26, easeOut],
      ],
    },
    Ring: {
      opacity: [
        [0, 0],
        [0.28, 0],
        [0.3, 220],
        [0.9, 0],
      ],
      scale: [
        [0, 0.4],
        [0.3, 0.4],
        [0.9, 1.5, easeOut],
      ],
    },
  },
};

export default (
  <node name="GameGuide">
    <Guide />
    <node name="_HintNode" active={false}>
      <Animation clips={{ tapping }} defaultClip="tapping" playOnLoad />
      <node name="Ring" y={8} width={90} height={90}>
        <Sprite frame="match/fx_ring" />
      </node>
      <node name="Hand">
        {/* The finger touches below the text of a button. */}
        <node name="Picture" x={30} y={-28} rotation={-118} width={104} height={104}>
          <Sprite frame="lobby/hand" />
        </node>
      </node>
    </node>
    <node name="_Text" width={680} height={64}>
      <Sprite frame="common/tooltip" />
      <Caption
        name="Welcome"
        x={-240}
        width={170}
        height={44}
        look="head"
        color={0xffd34d}
        dataID="GameGuide.GameGuideText1"
      />
      <Caption
        name="Invitation"
        x={88}
        width={470}
        height={44}
        look="number"
        size={24}
        dataID="GameGuide.GameGuideText2"
      />
    </node>
  </node>
);
