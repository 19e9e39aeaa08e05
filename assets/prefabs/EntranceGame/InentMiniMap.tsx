import { InentItem } from '@/lobby/main/InentItem';
import { SmallTile, TileMarks } from '@/lobby/main/ModeTile';

export default (
  <node name="InentMiniMap" width={216} height={262}>
    <InentItem />
    <SmallTile
      name="_BtnBg"
      colour="green"
      picture="tile_small"
      dataID="label_text.Scene_MiniMapOnline_Title"
    >
      <TileMarks />
    </SmallTile>
  </node>
);
