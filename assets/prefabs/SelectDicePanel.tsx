import { Animation, Button, type Clip, EdgeAlign, easeBack, link, Sprite, TouchBlocker } from '@/engine';
import { SelectDicePanel } from '@/match/power/windows/SelectDicePanel';
import { Caption } from '@/ui';

const FACES = [1, 2, 3, 4, 5, 6];
const PITCH = 100;

const open: Clip = {
  seconds: 0.28,
  tracks: {
    'Bottom/_BG/Panel': {
      scale: [
        [0, 0.8],
        [0.28, 1, easeBack],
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
        [0, 66],
        [0.4, 80],
        [0.8, 66],
      ],
    },
  },
};

export default (
  <node name="SelectDicePanel" zIndex={6}>
    <SelectDicePanel
      mask={link('mask')}
      faces={FACES.map((face) => link(`Bottom/_BG/Dice${face - 1}`))}
      arrow={link('Bottom/_BG/ArrowNode', Animation)}
    />
    <Animation clips={{ open }} defaultClip="open" />
    <node name="mask" width={6000} height={6000}>
      <TouchBlocker />
    </node>
    <node name="Bottom" y={-640}>
      <EdgeAlign bottom={0} />
      <node name="_BG" y={236}>
        <node name="Panel" width={676} height={244}>
          <Sprite frame="common/popup" />
        </node>
        <Caption
          name="title"
          y={70}
          width={560}
          height={44}
          look="head"
          dataID="label_text.Common_Game_Props_GetTipsTitle_AssignDice"
        />
        {FACES.map((face) => (
          <node
            name={`Dice${face - 1}`}
            x={PITCH * (face - 3.5)}
            y={-24}
            width={88}
            height={88}
            touchMargin={6}
          >
            <Sprite frame={`dice/img_default_dice_${face}_playing`} />
            <Button />
          </node>
        ))}
        <node name="ArrowNode" active={false}>
          <Animation clips={{ point }} defaultClip="point" />
          <node name="Hand" y={66} rotation={90} width={70} height={70}>
            <Sprite frame="lobby/hand" />
          </node>
        </node>
      </node>
    </node>
  </node>
);
