import { Animation, type Clip, easeBack, link, type Prefab, Sprite, TouchBlocker } from '@/engine';
import { ShowDetailProps } from '@/match/power/windows/ShowDetailProps';
import { Caption } from '@/ui';

const SIZE = { width: 268, height: 190 };

const open: Clip = {
  seconds: 0.2,
  tracks: {
    '': {
      scale: [
        [0, 0.7],
        [0.2, 1, easeBack],
      ],
    },
  },
};

/** Where the pointer stands, and its turn: left, bottom, right, top. */
const pointers = [
  { x: -SIZE.width / 2 - 12, y: 0, rotation: 90 },
  { x: 0, y: -SIZE.height / 2 - 12, rotation: 0 },
  { x: SIZE.width / 2 + 12, y: 0, rotation: -90 },
  { x: 0, y: SIZE.height / 2 + 12, rotation: 180 },
];
const names = ['LuckyNumber', 'DoubleDice', 'AssignDice', 'Protection'];

function Balloon({ index }: { index: number }): Prefab {
  return (
    <node name={`bg${index}`}>
      <node name="Balloon" {...SIZE}>
        <Sprite frame="common/tooltip" />
      </node>
      <node name="Pointer" {...pointers[index]} width={52} height={34}>
        <Sprite frame="common/tooltip_arrow" />
      </node>
    </node>
  );
}

export default (
  <node name="ShowDetailProps" width={1} height={1} zIndex={6}>
    <ShowDetailProps
      balloons={[0, 1, 2, 3].map((index) => link(`ShowAnimation/bg/bg${index}`))}
      texts={[0, 1, 2, 3].map((index) => link(`ShowAnimation/PropsInfo/Item${index}`))}
      closeBtn={link('closeBtn')}
    />
    <node name="closeBtn" width={6000} height={6000}>
      <TouchBlocker />
    </node>
    <node name="ShowAnimation">
      <Animation clips={{ open }} defaultClip="open" />
      <node name="bg">
        {[0, 1, 2, 3].map((index) => (
          <Balloon index={index} />
        ))}
      </node>
      <node name="PropsInfo">
        {names.map((name, index) => (
          <node name={`Item${index}`}>
            <Caption
              name="title"
              y={54}
              width={SIZE.width - 44}
              height={44}
              look="number"
              color={0xffd34d}
              dataID={`label_text.Common_Game_Props_ShowTips_${name}`}
            />
            <Caption
              name="text"
              y={-24}
              width={SIZE.width - 44}
              height={110}
              look="number"
              size={25}
              overflow="wrap"
              dataID={`label_text.Common_Game_Props_ShowTips_${name}_`}
            />
          </node>
        ))}
      </node>
    </node>
  </node>
);
