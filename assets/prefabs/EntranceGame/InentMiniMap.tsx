import { InentItem } from '@/lobby/main/InentItem';
import { SmallTile, TileBubble, TileMarks } from '@/lobby/main/ModeTile';
import { SmallBoardHint } from '@/lobby/main/SmallBoardHint';

export default (
  <node name="InentMiniMap" width={216} height={262}>
    <InentItem />
    <SmallBoardHint />
    <SmallTile
      name="_BtnBg"
      colour="green"
      picture="tile_small"
      dataID="label_text.Scene_MiniMapOnline_Title"
    >
      <TileMarks />
      <TileBubble name="_MiniMapBubbleTips" width={212} dataID="Tips.Lobby_mini_tips" />
    </SmallTile>
  </node>
);
