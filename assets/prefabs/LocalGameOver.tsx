import { Animation, Label, link } from '@/engine';
import { Champions } from '@/match/result/Champions';
import { PANEL_WIDTH, ResultFrame } from '@/match/result/frame';
import { LocalGameOverPanel } from '@/match/result/LocalGameOverPanel';
import { ResultRow, ROW } from '@/match/result/ResultRow';
import { Row } from '@/match/result/rows';
import { Caption, CloseButton, OnEdge, Ribbon, TextButton } from '@/ui';

const PLACES = [0, 1, 2, 3, 4, 5];
const HEADING = 40;

export default (
  <node name="LocalGameOver" zIndex={1}>
    <LocalGameOverPanel
      rows={PLACES.map((place) => link(`Player${place}`, ResultRow))}
      champions={link('WinNode', Champions)}
      party={link('FX_dapiaodai', Animation)}
      nickName={link('Winner', Label)}
      ReplayBtn={link('_ReplayBtn')}
    />
    <ResultFrame>
      <node name="Heading" width={ROW.width} height={HEADING}>
        <Caption
          y={4}
          look="head"
          width={ROW.width}
          height={HEADING}
          dataID="label_text.local_Result_title"
        />
        <OnEdge height={HEADING}>
          <Ribbon name="score_flag_win" titleName="Winner" width={500} />
          <CloseButton name="btn_Close" x={PANEL_WIDTH / 2 - 22} />
        </OnEdge>
      </node>
      {PLACES.map((place) => (
        <Row name={`Player${place}`} />
      ))}
      <node name="Buttons" height={112}>
        <TextButton
          name="_QuitBtn"
          x={-142}
          y={-8}
          width={264}
          colour="blue"
          dataID="label_text.Button_Common_Return"
        />
        <TextButton
          name="_ReplayBtn"
          x={142}
          y={-8}
          width={264}
          colour="green"
          dataID="label_text.Button_Common_Restart"
        />
      </node>
    </ResultFrame>
  </node>
);
