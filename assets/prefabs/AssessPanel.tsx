import { Sprite } from '@/engine';
import { AssessPanel } from '@/player/AssessPanel';
import { Caption, CloseButton, PopupFrame, TextButton } from '@/ui';

const WIDTH = 600;
const HEIGHT = 600;
/** Five stars in a shallow arc. */
const stars = [-2, -1, 0, 1, 2];

export default (
  <node name="AssessPanel" zIndex={10}>
    <AssessPanel />
    <PopupFrame width={WIDTH} height={HEIGHT}>
      <CloseButton name="btn_Close" x={WIDTH / 2 - 18} y={HEIGHT / 2 - 18} />
      <Caption
        name="Title"
        y={186}
        width={460}
        height={60}
        look="head"
        size={42}
        dataID="AssessPanelText.Rate_title"
      />
      {stars.map((place) => (
        <node
          x={94 * place}
          y={88 - 8 * place * place}
          rotation={6 * place}
          width={96 - 6 * Math.abs(place)}
          height={96 - 6 * Math.abs(place)}
        >
          <Sprite frame="common/star" />
        </node>
      ))}
      <Caption
        name="Text"
        y={-32}
        width={480}
        height={84}
        overflow="wrap"
        size={30}
        dataID="AssessPanelText.Rate_content"
      />
      <TextButton
        name="_BtnLater"
        x={-130}
        y={-180}
        width={240}
        colour="blue"
        dataID="AssessPanelText.Rate_Button2"
      />
      <TextButton
        name="_BtnRate"
        x={130}
        y={-180}
        width={240}
        colour="green"
        dataID="AssessPanelText.Rate_Button"
      />
    </PopupFrame>
  </node>
);
