import { InentItem } from '@/lobby/main/InentItem';
import { SmallTile, TileMarks } from '@/lobby/main/ModeTile';

export default (
  <node name="InentOffline" width={216} height={262}>
    <InentItem />
    <SmallTile name="_BtnBg" colour="red" picture="tile_local" dataID="label_text.ComputerAndLocal">
      <TileMarks />
    </SmallTile>
  </node>
);
