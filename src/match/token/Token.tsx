import type { BoardName } from '@/core/const/gameModes';
import { ToSee } from '@/core/ui/ToSee';
import { Animation, Button, type Prefab, Sprite } from '@/engine';
import { Chess } from './Chess';
import { ChessAnimation } from './ChessAnimation';
import { lightClips, shieldClips, tokenClips } from './tokenClips';

/** Width of a token's picture on each board; it is a third higher. */
const widths: Record<BoardName, number> = { classic: 54, small: 66, five: 51, six: 51 };

/** How high the middle of the picture stands above the middle of the square, so that the foot fills it. */
const RISE = 17;

/** A token. Its origin is the middle of its square; its seat gives it its colour. */
export function Token({ board }: { board: BoardName }) {
  const width = widths[board];
  const height = (width * 4) / 3;
  const ground = RISE - height / 2;
  const foot = height / 8;
  return (
    <node name="Chess" width={width} height={height} anchorY={-ground / height} touchMargin={12}>
      <Chess lightPrefab={Light({ foot: foot + ground - RISE })} />
      <ToSee />
      <Button />
      <node name="Node">
        <node name="ChessAnim" y={ground}>
          <Animation clips={tokenClips} defaultClip="UI_Chess_TakeOff" />
          <ChessAnimation />
          <node name="Round" y={foot} width={1.9 * width} height={width} active={false}>
            <Sprite frame="match/light_myturn_green_playing" />
          </node>
          <node name="Shadow" y={foot} width={0.75 * width} height={0.3 * width}>
            <Sprite frame="match/img_pawn_shadow" />
          </node>
          <node name="yan1_00000" y={foot} opacity={0}>
            <Sprite frame="match/fx_dust" />
          </node>
          <node name="Sprite" anchorY={0} width={width} height={height}>
            <Sprite frame="match/img_pawn_green" />
          </node>
          <node
            name="Props_Shield"
            y={0.52 * height}
            width={1.2 * height}
            height={1.2 * height}
            active={false}
          >
            <Animation clips={shieldClips} defaultClip="Props_Shield" />
            <Sprite frame="match/fx_shield" />
          </node>
        </node>
      </node>
    </node>
  );
}

/** What shines around a token when it captures another one, or is safe. */
function Light({ foot }: { foot: number }): Prefab {
  return (
    <node name="FX_shouji" y={RISE} opacity={0}>
      <Animation clips={lightClips} defaultClip="FX_shouji" />
      <node name="Burst">
        <Sprite frame="match/fx_burst" />
      </node>
      <node name="Flash">
        <Sprite frame="match/fx_flash" />
      </node>
      <node name="Ring" y={foot} width={80} height={80}>
        <Sprite frame="match/fx_ring" />
      </node>
      {[0, 1, 2].map((i) => (
        <node name={`Star${i}`} width={34} height={34}>
          <Sprite frame="match/fx_star" />
        </node>
      ))}
    </node>
  );
}
