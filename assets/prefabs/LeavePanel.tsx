import { Label, link, type Prefab, Sprite } from '@/engine';
import { RemovePlayer } from '@/match/leave/RemovePlayer';
import { RemoveRow } from '@/match/leave/RemoveRow';
import { Caption, CloseButton, FittingPanel, OnEdge, Popping, Ribbon, RoundButton } from '@/ui';

const WIDTH = 640;
const INSIDE = 552;
const SEATS = [0, 1, 2, 3, 4, 5];
const HEADING = 60;

function Row({ name }: { name: string }): Prefab {
  return (
    <node name={name} width={INSIDE} height={92}>
      <RemoveRow
        background={link('background')}
        color={link('color', Sprite)}
        inputName={link('inputName', Label)}
        SelectIcon={link('SelectIcon')}
      />
      <node name="background" width={INSIDE} height={92}>
        <Sprite frame="common/card" />
      </node>
      <node name="color" x={-222} y={4} width={54} height={72}>
        <Sprite frame="match/img_pawn_blue" />
      </node>
      <Caption name="inputName" x={-174} anchorX={0} width={330} height={48} look="head" align="left" />
      <RoundButton
        name="SelectIcon"
        x={222}
        y={2}
        width={72}
        touchMargin={9}
        colour="red"
        sign="user_minus"
      />
    </node>
  );
}

export default (
  <node name="LeavePanel" zIndex={2}>
    <RemovePlayer rows={SEATS.map((seat) => link(`_item${seat}`, RemoveRow))} />
    <Popping width={WIDTH} height={0}>
      <FittingPanel width={WIDTH} inside={INSIDE} gap={8}>
        <node name="Heading" width={INSIDE} height={HEADING}>
          <Caption
            y={4}
            width={INSIDE}
            height={HEADING}
            dataID="label_text.Game_local_Remove_guide_content1"
          />
          <OnEdge height={HEADING}>
            <Ribbon width={520} title="label_text.Game_local_Remove_guide_title" />
            <CloseButton name="btn_Close" x={WIDTH / 2 - 22} />
          </OnEdge>
        </node>
        {SEATS.map((seat) => (
          <Row name={`_item${seat}`} />
        ))}
      </FittingPanel>
    </Popping>
  </node>
);
