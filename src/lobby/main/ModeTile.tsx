import { Button, EdgeAlign, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { Caption } from '@/ui';
import { TilePicture } from './TilePicture';

type TileColour = 'blue' | 'red' | 'green' | 'yellow' | 'purple' | 'orange';

/** Where a tile's face begins: from its left, right and upper edge. */
const FRAME = 5;

/** Width at the right of a large tile that belongs to its toys. */
const TOYS = 304;

interface BubbleSettings {
  name: string;
  width?: number;
  dataID?: string;
}

/** A hint on the upper right corner of a tile; the configuration says which ones there are, and mostly their texts. */
export function TileBubble({ name, width = 240, dataID }: BubbleSettings): Prefab {
  return (
    <node name={name} width={width} height={52} active={false}>
      <EdgeAlign right={10} top={-14} />
      <Sprite frame="common/tag_hot" />
      <Caption name="Text" y={4} width={width - 36} height={36} look="label" ground="red" dataID={dataID} />
    </node>
  );
}

/** A short word on the upper right corner of a tile. */
export function TileTag({ name, frame, dataID }: { name: string; frame: string; dataID: string }): Prefab {
  return (
    <node name={name} width={128} height={52}>
      <Sprite frame={`common/${frame}`} />
      <Caption
        name="_Bg"
        y={4}
        width={104}
        height={36}
        look="label"
        ground={frame === 'tag_hot' ? 'red' : 'green'}
        dataID={dataID}
      />
    </node>
  );
}

/** Where a tile carries its tag, and what it costs. */
export function TileMarks(): Prefab {
  return (
    <>
      <node name="_TagParent" width={128} height={52}>
        <EdgeAlign right={10} top={-14} />
      </node>
      <node name="_EnterConditionParent" width={180} height={44}>
        <EdgeAlign bottom={-14} />
      </node>
    </>
  );
}

interface TileSettings extends NodeSettings {
  name: string;
  colour: TileColour;
  /** A composition of the atlas "lobby", made for this kind of tile. */
  picture: string;
  /** The picture is loaded when the tile is first seen. */
  late?: boolean;
  /** Key of the name. */
  dataID: string;
  /** Of a large tile; less where the name is long in some languages. */
  titleSize?: number;
  children?: unknown;
}

function Toys({ picture, late = false }: { picture: string; late?: boolean }): Prefab {
  if (!late) return <Sprite frame={`lobby/${picture}`} />;
  return (
    <>
      <Sprite />
      <TilePicture picture={picture} />
    </>
  );
}

/** The box of a large tile. */
export const LARGE_TILE = { width: 680, height: 292 };

/** A large tile, 292 high: its name in the upper left, the toys at the right. */
export function LargeTile({
  colour,
  picture,
  late,
  dataID,
  titleSize = 76,
  children,
  ...node
}: TileSettings): Prefab {
  return (
    <node {...LARGE_TILE} {...node}>
      <Sprite frame={`common/tile_${colour}`} />
      <Button />
      <node name="Toys">
        <Toys picture={picture} late={late} />
        <EdgeAlign right={FRAME} top={FRAME} />
      </node>
      <Caption
        name="Title"
        width={340}
        height={100}
        look="tile"
        size={titleSize}
        ground={colour}
        align="left"
        dataID={dataID}
      >
        <EdgeAlign left={36} right={TOYS} top={22} />
      </Caption>
      {children as Prefab}
    </node>
  );
}

/** A small tile, 216 x 262: its name stands below the toys. */
export function SmallTile({ colour, picture, late, dataID, children, ...node }: TileSettings): Prefab {
  return (
    <node width={216} height={262} {...node}>
      <Sprite frame={`common/tile_${colour}`} />
      <Button />
      <node name="Toys" y={7}>
        <Toys picture={picture} late={late} />
      </node>
      <Caption
        name="Title"
        y={-80}
        width={184}
        height={48}
        look="tile"
        size={32}
        ground={colour}
        dataID={dataID}
      />
      {children as Prefab}
    </node>
  );
}
