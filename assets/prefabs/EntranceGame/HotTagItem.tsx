import { TileTag } from '@/lobby/main/ModeTile';

export default <TileTag name="HotTagItem" frame="tag_hot" dataID="Lobby.Tag_Hot" />;
