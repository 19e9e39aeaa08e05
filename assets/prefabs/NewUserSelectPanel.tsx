import { CoinsInfo } from '@/core/widgets/CoinsInfo';
import { Animation, type Clip, easeInOut, link, type Prefab, Sprite } from '@/engine';
import { NewUserSelectPanel } from '@/lobby/newcomer/NewUserSelectPanel';
import { Caption, CloseButton, OptionTile, TextButton, WindowFrame } from '@/ui';
import costs from './CoinsInfo';

const WIDTH = 660;
const HEIGHT = 1092;
const TILE = { width: 564, height: 300 };

const clips: Record<string, Clip> = {
  moving: {
    seconds: 1.6,
    loop: true,
    tracks: {
      '': {
        scale: [
          [0, 1],
          [0.8, 1.06, easeInOut],
          [1.6, 1, easeInOut],
        ],
      },
    },
  },
  resting: { seconds: 0, tracks: { '': { scale: [[0, 1]] } } },
};

interface ModeSettings {
  name: string;
  y: number;
  picture: string;
  title: string;
  detail?: string;
  isChecked?: boolean;
}

/** A way to play, as its tile in the lobby shows it. */
function Mode({ title, detail, picture, ...tile }: ModeSettings): Prefab {
  return (
    <OptionTile {...tile} {...TILE} group="firstMode">
      <node name="Toys" y={4} width={530} height={254}>
        <Sprite frame={picture} />
        <Animation clips={clips} />
      </node>
      <Caption
        name="Title"
        x={-126}
        y={92}
        width={256}
        height={64}
        look="head"
        size={46}
        align="left"
        dataID={title}
      />
      {detail && (
        <Caption
          name="Detail"
          x={-126}
          y={46}
          width={256}
          height={40}
          look="body"
          align="left"
          dataID={detail}
        />
      )}
    </OptionTile>
  );
}

export default (
  <node name="NewUserSelectPanel" zIndex={1 /* in front of the hand that points at the lobby's tiles */}>
    <NewUserSelectPanel CoinsInfo={link('CoinsInfo', CoinsInfo)} />
    <WindowFrame width={WIDTH} height={HEIGHT} title="GameGuideText.GameGuideTitle" close={false}>
      <Mode
        name="_SelectClassic"
        y={278}
        picture="lobby/tile_classic"
        title="GameGuideText.GameGuideClassicMode"
        isChecked
      />
      <Caption
        name="Content"
        y={100}
        width={540}
        height={40}
        look="body"
        dataID="GameGuideText.GameGuideContent"
      />
      <Mode
        name="_SelectPower"
        y={-78}
        picture="lobby/tile_power"
        title="label_text.PersonalInfo_PropsOnline"
        detail="GameGuideText.GameGuideInnovative"
      />
      <node y={-302}>{costs}</node>
      <TextButton name="_BtnPlay" y={-424} width={340} colour="green" dataID="GameGuideText.GameGuidePlay" />
      <CloseButton name="_BtnClose" x={WIDTH / 2 - 22} y={HEIGHT / 2 - 22} />
    </WindowFrame>
  </node>
);
