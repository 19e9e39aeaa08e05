import { InentItem } from '@/lobby/main/InentItem';
import { SmallTile, TileMarks } from '@/lobby/main/ModeTile';

export default (
  <node name="InentFriends" width={216} height={262}>
    <InentItem />
    <SmallTile name="_BtnBg" colour="purple" picture="tile_friends" dataID="label_text.PersonalInfo_Friend">
      <TileMarks />
    </SmallTile>
  </node>
);
