import { Animation, type Clip, easeBack, Label, link, Sprite, TouchBlocker } from '@/engine';
import { PropsUsedExplainPanel } from '@/match/power/windows/PropsUsedExplainPanel';
import { Caption, CloseButton, TextButton } from '@/ui';

const WIDTH = 620;
const HEIGHT = 457;

const open: Clip = {
  seconds: 0.28,
  tracks: {
    _Background: {
      scale: [
        [0, 0.8],
        [0.28, 1, easeBack],
      ],
    },
  },
};

export default (
  <node name="PropsUsedExplainPanel" zIndex={6}>
    <PropsUsedExplainPanel
      panel={link('ShowAnimation')}
      title={link('ShowAnimation/_Background/title', Label)}
      miniTitle={link('ShowAnimation/_Background/miniTitle', Label)}
      explainSprite={link('ShowAnimation/_Background/back2/ExplainSprite', Sprite)}
      closeNodes={[link('CloseBtn'), link('ShowAnimation/_Background/CloseNode')]}
    />
    <node name="CloseBtn" width={6000} height={6000}>
      <TouchBlocker />
    </node>
    <node name="ShowAnimation" width={WIDTH} height={HEIGHT}>
      <Animation clips={{ open }} defaultClip="open" />
      <node name="_Select" y={-HEIGHT / 2 + 4} width={52} height={34}>
        <Sprite frame="common/tooltip_arrow" />
      </node>
      <node name="_Background" width={WIDTH} height={HEIGHT}>
        <Sprite frame="common/popup" />
        <Caption name="title" y={158} width={440} height={50} look="head" size={36} />
        <Caption name="miniTitle" y={112} width={540} height={44} />
        <node name="back2" y={-2} width={520} height={180}>
          <node name="ExplainSprite" width={480} height={176}>
            <Sprite frame="power/explain_double" />
          </node>
        </node>
        <CloseButton name="CloseNode" x={WIDTH / 2 - 22} y={HEIGHT / 2 - 22} />
        <node name="_PropItem" y={-142}>
          <node name="_PropCard" x={-196} width={150} height={56} touchMargin={16}>
            <Sprite frame="common/counter_gem" />
            <node name="Card" x={-55} width={56} height={56}>
              <Sprite frame="lobby/card" />
            </node>
            <Caption name="_PropNum" x={20} width={84} height={40} look="number" text="0" />
          </node>
          <node name="_PropIcon" x={-58} width={72} height={72}>
            <Sprite frame="lobby/double" />
          </node>
          <TextButton
            name="_BuyProp"
            x={120}
            width={240}
            colour="green"
            label="_CarNum"
            indent={52}
            text="10"
          >
            <node name="Card" x={-68} y={4} width={56} height={56}>
              <Sprite frame="lobby/card" />
            </node>
          </TextButton>
          <Caption name="_Hint" x={70} width={340} height={76} overflow="wrap" active={false} />
        </node>
        <node name="_NoItemLabel" y={-142}>
          <Caption name="_NoItemText" width={540} height={80} overflow="wrap" look="head" size={28} />
        </node>
      </node>
    </node>
  </node>
);
