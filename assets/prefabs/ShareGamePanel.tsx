import { type NodeSettings, type Prefab, Sprite } from '@/engine';
import { ShareGamePanel } from '@/match/share/ShareGamePanel';
import { Caption, Popping, TextButton } from '@/ui';

const SIZE = 580;
/** In the order of the achievements. */
const signs = ['large/fire', 'large/glove', 'large/shield', 'large/trophy'];

/** What the player has achieved, as others see it. */
function Picture(node: NodeSettings): Prefab {
  return (
    <node width={SIZE} height={SIZE} {...node}>
      <Sprite frame="common/tile_purple" />
      <node y={60} width={SIZE - 40} height={SIZE - 40} opacity={130}>
        <Sprite frame="common/rays" />
      </node>
      <node name="Signs" y={66}>
        {signs.map((frame, index) => (
          <node width={280} height={280} active={index === 0}>
            <Sprite frame={frame} />
          </node>
        ))}
      </node>
      <Caption
        name="Text"
        y={-130}
        width={SIZE - 60}
        height={110}
        look="title"
        ground="purple"
        size={50}
        overflow="wrap"
      />
      <node y={-228} width={160} height={80}>
        <Sprite frame="image/logo" />
      </node>
    </node>
  );
}

export default (
  <node name="ShareGamePanel" zIndex={3}>
    <ShareGamePanel />
    <Picture name="_ShareSpr" active={false} />
    <Popping night width={660} height={840}>
      <Picture name="_ShareImage" y={110} />
      <Caption
        name="_ShareLab"
        y={-214}
        width={600}
        height={44}
        look="number"
        size={28}
        dataID="label_text.ShareGame_EXP"
        active={false}
      />
      <TextButton name="_BackBtn" x={-146} y={-296} width={264} colour="blue" dataID="Region.Back" />
      <TextButton
        name="_ShareBtn"
        x={146}
        y={-296}
        width={264}
        colour="green"
        dataID="label_text.Button_Common_Share"
      />
    </Popping>
  </node>
);
