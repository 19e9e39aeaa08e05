import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { TimerManager } from '@/core/util/TimerManager';
import { type GameNode, instantiate, resources, Sprite, setClock, world } from '@/engine';
import { PageRenderer } from '@/engine/pixi/PageRenderer';
import { setFonts } from '@/engine/text/fonts';
import { webAssets } from '@/engine/web/assets';
import { watchDevice } from '@/engine/web/device';
import { loadFirstFonts, webFonts } from '@/engine/web/fonts';
import { decodePicture } from '@/engine/web/pictures';
import { Hollows, SafeStars, StartStars } from '@/match/board/BoardNodes';
import { type BoardName, boardGeometry, picturePlace } from '@/match/state/boardGeometry';
import { loadPictures, openTable, put, type Table } from '../../tests/match/table';

const types: Record<BoardName, GameTypes> = {
  classic: GameTypes.GT_Local,
  small: GameTypes.GT_MinimapOnline,
  five: GameTypes.GT_FiveLocal,
  six: GameTypes.GT_SixLocal,
};

const centres = {
  classic: { x: 0, y: -15 },
  small: { x: 0, y: -15 },
  five: { x: 2, y: -14.5 },
  six: { x: 1.5, y: -10 },
};

declare global {
  interface Window {
    /** Shows a board for one of its colours. */
    showBoard?: (board: BoardName, colour: number) => Promise<void>;
    /** Lets so many seconds pass, and draws the last frame. */
    pass?: (seconds: number) => Promise<void>;
    table?: Table;
    put?: typeof put;
  }
}

let elapsed = 0;
setClock({ now: () => elapsed, elapsed: () => elapsed });
watchDevice(document.body);
setFonts(webFonts);
resources.open(webAssets, { picture: decodePicture });
await loadFirstFonts();
const renderer = await PageRenderer.create(world.root, true);
document.body.append(renderer.canvas);

window.showBoard = async (board, colour) => {
  const { playerMaxCount, checkboardName, checkerboardRotation, checkerboardInitRotation } =
    boardGeometry[board];
  await loadPictures();
  for (const picture of ['', '_base']) await resources.preloadFrame(`checkboard/${checkboardName}${picture}`);
  const table = openTable(types[board], playerMaxCount, colour);
  const root = table.board.node.parent as GameNode;
  root.setPosition(360, 640);
  const angle = checkerboardInitRotation - colour * checkerboardRotation;
  const place = picturePlace(board, angle);
  const ground = instantiate(
    <node name="Ground">
      <node {...centres[board]}>
        <Sprite frame={`checkboard/${checkboardName}_base`} />
      </node>
      <node x={place.x} y={place.y} rotation={angle}>
        <Sprite frame={`checkboard/${checkboardName}`} />
      </node>
      <Hollows board={board} />
      <StartStars board={board} />
      <SafeStars board={board} />
    </node>,
  );
  for (let seat = 0; seat < playerMaxCount; seat++) {
    const name = ConstDefine.PlayerColor[(colour + seat) % playerMaxCount];
    const size = board === 'small' ? 'mini_' : '';
    for (const group of ground.children.filter((child) => child.name === `player${seat}`)) {
      const frame = group.children.length > 0 ? `${size}groove_${name}` : `star_${name}`;
      for (const sprite of group.getComponentsInChildren(Sprite))
        sprite.frame = `match/img_chessboard_${frame}_playing`;
    }
  }
  root.addChild(ground);
  ground.siblingIndex = 0;
  const bg = table.board.node.getChildByName('bg');
  if (bg) bg.rotation = angle;
  window.table = table;
};
window.put = put;
window.pass = async (seconds) => {
  for (let i = 0; i < Math.round(seconds * 60); i++) {
    if (resources.pending > 0) await resources.settled();
    elapsed += 1000 / 60;
    world.frame(1 / 60);
    TimerManager.update();
  }
  renderer.render();
};
