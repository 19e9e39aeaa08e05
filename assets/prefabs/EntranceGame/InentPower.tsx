import { InentItem } from '@/lobby/main/InentItem';
import { LargeTile, TileMarks } from '@/lobby/main/ModeTile';

export default (
  <node name="InentPower" width={680} height={292}>
    <InentItem />
    <LargeTile
      name="_BtnBg"
      colour="orange"
      picture="tile_power"
      dataID="label_text.Scene_local_ChooseMode_Props"
    >
      <TileMarks />
    </LargeTile>
  </node>
);
