import { TileTag } from '@/lobby/main/ModeTile';

export default <TileTag name="NewTagItem" frame="tag_new" dataID="Lobby.Tag_New" />;
