import { RichTextCallBack } from '@/core/widgets/RichTextCallBack';
import { RichText } from '@/engine';
import { ChoiceField, FieldList } from '@/lobby/region/fields';
import { HEIGHT, NewRegionPanel } from '@/lobby/region/NewRegionPanel';
import { Caption, TextButton, WindowFrame } from '@/ui';

const WIDTH = 560;

export default (
  <node name="NewRegionPanel" zIndex={5}>
    <NewRegionPanel />
    <WindowFrame width={660} height={HEIGHT.whole} title="Region.General" close={false}>
      <Caption
        name="Prompt"
        y={320}
        width={WIDTH}
        height={84}
        overflow="shrink"
        size={28}
        dataID="Region.Region_Content"
      />
      <Caption
        name="Country"
        y={246}
        width={WIDTH}
        height={40}
        look="head"
        align="left"
        size={28}
        dataID="Region.Country"
      />
      <ChoiceField name="_BtnMainOptions" y={180} width={WIDTH} label="_MainLabel" arrow="_MainTriangle" />
      <ChoiceField
        name="_BtnDeputyOptions"
        y={88}
        width={WIDTH}
        label="_DeputyLabel"
        arrow="_DeputyTriangle"
      />
      <node name="_Age">
        <node name="_AgeContent" y={-14} width={WIDTH} height={64}>
          <RichText look="head" size={30} overflow="shrink" align="center" />
        </node>
      </node>
      <node name="_SelectAge" active={false}>
        <Caption
          name="Text"
          x={-140}
          y={-14}
          width={280}
          height={48}
          look="head"
          align="left"
          size={28}
          dataID="Region.Select_Age"
        />
        <ChoiceField
          name="_BtnSelectAge"
          x={150}
          y={-14}
          width={260}
          label="_SelectAgeLabel"
          arrow="_SelectAgeTriangle"
        />
      </node>
      <node name="_RegionContent" y={-160} width={WIDTH} height={180}>
        <RichText look="body" size={28} overflow="shrink" align="center" />
        <RichTextCallBack />
      </node>
      <TextButton name="_BtnDisagree" x={-145} y={-348} width={260} colour="blue" dataID="Region.Disagree" />
      <TextButton name="_BtnAgree" x={145} y={-348} width={260} colour="green" dataID="Region.Agree" />
      <TextButton
        name="_BtnContinue"
        y={HEIGHT.whole - HEIGHT.short - 348}
        width={360}
        colour="green"
        dataID="label_text.PlayerProfile_Continue"
      />
      <FieldList name="_MainScrollview" y={136} width={WIDTH} rows={6} />
      <FieldList name="_DeputyScrollview" y={44} width={WIDTH} rows={6.5} />
      <FieldList name="_SelectAgeScrollview" x={150} y={-58} width={260} rows={4.5} />
    </WindowFrame>
  </node>
);
