import { ChooseAgePanel } from '@/lobby/region/ChooseAgePanel';
import { ChoiceField, FieldList } from '@/lobby/region/fields';
import { Caption, TextButton, WindowFrame } from '@/ui';

const WIDTH = 560;
const FIELD = 268;

export default (
  <node name="ChooseAgePanel" zIndex={5}>
    <ChooseAgePanel />
    <WindowFrame width={660} height={600} title="Region.Birth_Title" close={false}>
      <Caption
        name="Text"
        y={120}
        width={WIDTH}
        height={100}
        overflow="shrink"
        size={30}
        dataID="Region.Birth_Content"
      />
      <ChoiceField name="_BtnMainOptions" x={-146} width={FIELD} label="_MainLabel" arrow="_TriangleYear" />
      <ChoiceField
        name="_BtnDeputyOptions"
        x={146}
        width={FIELD}
        label="_DeputyLabel"
        arrow="_TriangleMonth"
      />
      <TextButton
        name="_BtnContinue"
        y={-160}
        width={360}
        colour="green"
        dataID="label_text.PlayerProfile_Continue"
      />
      <FieldList name="_MainScrollview" x={-146} y={-44} width={FIELD} rows={4.5} />
      <FieldList name="_DeputyScrollview" x={146} y={-44} width={FIELD} rows={4.5} />
    </WindowFrame>
  </node>
);
