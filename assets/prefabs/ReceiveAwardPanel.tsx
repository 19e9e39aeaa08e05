import { Layout, link, ScrollView, Sprite } from '@/engine';
import { ReceiveAwardPanel } from '@/shop/ReceiveAwardPanel';
import { Caption, Popping, Rays, TextButton } from '@/ui';

/** One of several rewards. */
const cell = (
  <node name="Prop" width={150} height={190}>
    <node name="Icon" y={24} width={128} height={128}>
      <Sprite />
    </node>
    <Caption name="Count" y={-66} width={150} height={48} look="title" size={32} text="" />
  </node>
);

export default (
  <node name="ReceiveAwardPanel" zIndex={13 /* in front of alerts */}>
    <ReceiveAwardPanel cell={cell} />
    <Popping width={720} height={760} night>
      <Rays y={80} width={720} height={720} />
      <node name="_Single">
        <node name="_Icon" y={96} width={230} height={230}>
          <Sprite />
        </node>
        <Caption name="_Name" y={-74} width={620} height={76} look="title" size={52} text="" />
        <Caption
          name="_Describe"
          y={-146}
          width={600}
          height={76}
          overflow="wrap"
          look="number"
          size={28}
          text=""
        />
        <node name="_TipsUsed" y={-146} width={600} height={76}>
          <Caption
            name="_TipsUseProps"
            width={600}
            height={76}
            overflow="wrap"
            look="number"
            size={28}
            text=""
          />
        </node>
      </node>
      <node name="_Several" active={false}>
        <Caption
          name="Caption"
          y={-86}
          width={620}
          height={90}
          overflow="wrap"
          look="title"
          size={34}
          dataID="EndlessGfit.GetMultiple"
        />
        <node name="Row" y={84} width={680} height={200}>
          <ScrollView content={link('_Content')} horizontal vertical={false} />
          <node name="_Content" height={190}>
            <Layout direction="horizontal" />
          </node>
        </node>
      </node>
      <TextButton
        name="_BtnGreat"
        y={-280}
        colour="green"
        width={300}
        dataID="label_text.Button_Common_Confirm"
      />
    </Popping>
  </node>
);
