import { InentItem } from '@/lobby/main/InentItem';
import { LargeTile, TileMarks } from '@/lobby/main/ModeTile';

export default (
  <node name="InentClasslc" width={680} height={292}>
    <InentItem />
    <LargeTile
      name="_BtnBg"
      colour="blue"
      picture="tile_classic"
      dataID="label_text.Scene_local_ChooseMode_Classic"
    >
      <TileMarks />
    </LargeTile>
  </node>
);
