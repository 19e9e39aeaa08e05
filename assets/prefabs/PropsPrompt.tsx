import { Animation, type Clip, easeBack, link, Sprite } from '@/engine';
import { PropsPrompt } from '@/match/power/view/PropsPrompt';

const appear: Clip = {
  seconds: 0.3,
  tracks: {
    Sprite: {
      scale: [
        [0, 0],
        [0.3, 1, easeBack],
      ],
    },
  },
};

/** Over the head of the token that it moves. */
export default (
  <node name="PropsPrompt" active={false}>
    <PropsPrompt icon={link('Sprite', Sprite)} show={link('', Animation)} />
    <Animation clips={{ appear }} defaultClip="appear" />
    <node name="Sprite" y={62} width={44} height={44}>
      <Sprite frame="power/item_double" />
    </node>
  </node>
);
