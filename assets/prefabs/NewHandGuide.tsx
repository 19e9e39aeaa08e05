import { CoinsInfo } from '@/core/widgets/CoinsInfo';
import { Animation, Button, type Clip, easeOut, link, type Prefab, Sprite } from '@/engine';
import { NewHandGuide } from '@/match/power/tutorial/NewHandGuide';
import { Caption, Cover, TextButton } from '@/ui';
import costs from './CoinsInfo';

const TEXT = 'Props_Guide.Common_Game_Props_UserGuide_';
const WIDTH = 600;
const FACES = [1, 2, 3, 4, 5, 6];
const things = ['lobby/double', 'lobby/target', 'lobby/shield'];
const PITCH = 100;

interface SceneSettings {
  number: number;
  title: string;
  content?: string;
  /** A second text, which says what to gain or to do. */
  tips?: string;
  picture?: string;
  /** What the match costs that follows. */
  hasCosts?: boolean;
  /** Key of the button that goes on; a scene without one waits for something else. */
  next?: string;
  /** The player has to touch the board: nothing lies over it. */
  open?: boolean;
}

/** A card over the board. It is as high as what it says. */
function Scene({
  number,
  title,
  content,
  tips,
  picture,
  hasCosts,
  next,
  open = false,
}: SceneSettings): Prefab {
  const rows = [content && 84, picture && 180, tips && 84, hasCosts && 128, next && 112].filter(
    Boolean,
  ) as number[];
  const height = 150 + rows.reduce((sum, row) => sum + row, 0);
  let y = height / 2 - 112;
  const place = (row: number) => {
    y -= row;
    return y + row / 2;
  };
  return (
    <node name={`Scene${number}`} active={false}>
      {!open && <Cover />}
      <node name="Card" y={open ? 470 - height / 2 : 130}>
        <node name="Frame" width={WIDTH} height={height}>
          <Sprite frame="common/popup" />
        </node>
        <Caption
          name="Title"
          y={height / 2 - 72}
          width={500}
          height={50}
          look="head"
          size={36}
          dataID={title}
        />
        {content && (
          <Caption
            name="Content"
            y={place(84)}
            width={520}
            height={80}
            overflow="wrap"
            dataID={`${TEXT}${content}`}
          />
        )}
        {picture && (
          <node name="Picture" y={place(180)} width={480} height={176}>
            <Sprite frame={`power/${picture}`} />
          </node>
        )}
        {tips && (
          <Caption
            name="Tips"
            y={place(84)}
            width={520}
            height={80}
            overflow="wrap"
            dataID={`${TEXT}${tips}`}
          />
        )}
        {hasCosts && <node y={place(128)}>{costs}</node>}
        {next && <TextButton name="NextBtn" y={place(112)} width={360} colour="green" dataID={next} />}
      </node>
    </node>
  );
}

const glow: Clip = {
  seconds: 1,
  loop: true,
  tracks: {
    '': {
      scale: [
        [0, 0.9],
        [0.5, 1.15, easeOut],
        [1, 0.9],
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
        [0, 92],
        [0.4, 108],
        [0.8, 92],
      ],
    },
  },
};

/** The player's items, where his bar stands in a real game. */
function Items(): Prefab {
  return (
    <node name="PropsItemNode" y={-588}>
      {things.map((frame, index) => (
        <>
          <node name={`SelectedBox${index}`} x={PITCH * (index - 1)} width={170} height={170} active={false}>
            <Sprite frame="common/glow" tint={0xffd34d} />
            <Animation clips={{ glow }} defaultClip="glow" />
          </node>
          <node
            name={`Item${index}`}
            x={PITCH * (index - 1)}
            width={92}
            height={92}
            active={false}
            touchMargin={8}
          >
            <Sprite frame="common/slot" />
            <Button />
            <node y={4} width={52} height={52}>
              <Sprite frame={frame} />
            </node>
            <node name="Count" x={34} y={34} width={42} height={42}>
              <Sprite frame="common/dot_count" />
              <Caption y={1} width={34} height={30} look="number" size={25} text="1" />
            </node>
          </node>
        </>
      ))}
    </node>
  );
}

/** All faces, of which the last one is to be chosen. */
function Choice(): Prefab {
  return (
    <node name="SelectDicePanel" y={-400}>
      <node name="Frame" width={676} height={150}>
        <Sprite frame="common/card" />
      </node>
      {FACES.map((face) => (
        <node name={`Dice${face - 1}`} x={PITCH * (face - 3.5)} width={88} height={88}>
          <Sprite frame={`dice/img_default_dice_${face}_playing`} />
          {face === 6 && <Button />}
          {face === 6 && (
            <node name="Hand" y={72} rotation={90} width={70} height={70}>
              <Sprite frame="lobby/hand" />
            </node>
          )}
        </node>
      ))}
    </node>
  );
}

const CONTINUE = `${TEXT}continue`;
const scenes: SceneSettings[] = [
  { number: 2, title: `${TEXT}begin_title`, content: 'begin_content', tips: 'roaditem', next: CONTINUE },
  { number: 3, title: `${TEXT}begin_title`, content: 'Items', next: CONTINUE },
  {
    number: 5,
    title: `${TEXT}Dicecontrol_title`,
    content: 'Dicecontrol_content',
    picture: 'explain_control',
  },
  { number: 6, title: `${TEXT}Dicecontrol_title`, content: 'Dicecontrol_tips' },
  {
    number: 7,
    title: `${TEXT}Doubledistance_title`,
    content: 'Doubledistance_content',
    picture: 'explain_double',
  },
  { number: 9, title: 'Props_Guide.Game_Props_TopTitle_Great', content: 'GoldenNo', open: true },
  {
    number: 10,
    title: `${TEXT}GoldenNo_title`,
    content: 'GoldenNo_content',
    tips: 'GoldenNo_tips',
    next: CONTINUE,
  },
  {
    number: 11,
    title: `${TEXT}BumpProtection_title`,
    content: 'BumpProtection_content',
    picture: 'explain_shield',
  },
  { number: 12, title: `${TEXT}BumpProtection_title`, content: 'BumpProtection_effect', next: CONTINUE },
  {
    number: 13,
    title: `${TEXT}finish_title`,
    content: 'finish_content',
    hasCosts: true,
    next: `${TEXT}finish_botton`,
  },
];

export default (
  <node name="NewHandGuide" zIndex={7}>
    <NewHandGuide
      scenes={scenes.map(({ number }) => link(`Scene${number}`))}
      itemBtn={[0, 1, 2].map((index) => link(`PropsItemNode/Item${index}`))}
      SelectedBox={[0, 1, 2].map((index) => link(`PropsItemNode/SelectedBox${index}`, Animation))}
      controlDice={link('Scene6/SelectDicePanel/Dice5')}
      CoinsInfo={link('CoinsInfo', CoinsInfo)}
      ArrowBaseNode={link('ArrowBaseNode', Animation)}
    />
    {scenes.map((scene) => {
      const made = <Scene {...scene} />;
      return scene.number === 6 ? { ...made, children: [...made.children, <Choice />] } : made;
    })}
    <Items />
    <node name="ArrowBaseNode" active={false}>
      <Animation clips={{ point }} defaultClip="point" />
      <node name="Hand" y={92} rotation={90} width={74} height={74}>
        <Sprite frame="lobby/hand" />
      </node>
    </node>
  </node>
);
