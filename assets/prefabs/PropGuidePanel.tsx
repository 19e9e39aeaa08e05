import { Sprite } from '@/engine';
import { PropGuidePanel } from '@/match/power/tutorial/PropGuidePanel';
import { Caption, CloseButton, TextButton, WindowFrame } from '@/ui';

const HEIGHT = 640;

export default (
  <node name="PropGuidePanel" zIndex={2}>
    <PropGuidePanel />
    <WindowFrame height={HEIGHT} title="PropGuidePanel.PropGuidePanel_TitleText" close={false}>
      <CloseButton name="_CloseBtn" x={308} y={HEIGHT / 2 - 22} />
      <node name="Picture" y={96} width={520} height={249}>
        <Sprite frame="lobby/tile_power" />
      </node>
      <Caption
        name="Content"
        y={-68}
        width={520}
        height={84}
        overflow="wrap"
        look="head"
        size={28}
        dataID="PropGuidePanel.PropGuidePanel_ContentText"
      />
      <node name="Gift" y={-142}>
        <node name="Coin" x={-150} width={60} height={60}>
          <Sprite frame="lobby/coin" />
        </node>
        <Caption name="_Count" x={-66} width={100} height={44} look="head" align="left" />
        <Caption
          name="Hint"
          x={90}
          width={200}
          height={44}
          align="left"
          dataID="PropGuidePanel.PropGuidePanel_AwardHint"
        />
      </node>
      <TextButton
        name="_PlayBnt"
        y={-224}
        width={320}
        colour="green"
        dataID="PropGuidePanel.PropGuidePanel_PlayBntText"
      />
    </WindowFrame>
  </node>
);
