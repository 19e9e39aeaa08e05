import { expect, test } from 'vitest';
import { squares } from '@/match/board/boardPlan';
import { boardGeometry, picturePlace } from '@/match/state/boardGeometry';
// @ts-expect-error the kit that draws the pictures is plain JavaScript
import * as art from '../../art/boards/layout.mjs';

interface DrawnSquare {
  kind: string;
  seat: number;
  colour: number;
  x: number;
  y: number;
}

const UNNOTICED = 1.5; // units that a token may stand off its square

test.each(['classic', 'small', 'five', 'six'] as const)(
  'however the %s board is turned, tokens stand on squares of their kind and colour',
  (name) => {
    const { playerMaxCount: seats, checkerboardRotation } = boardGeometry[name];
    const drawn: DrawnSquare[] = art.squares(art.BOARDS[name]);
    const astray: string[] = [];
    for (let own = 0; own < seats; own++) {
      const degrees = ((2 - own + seats) % seats) * checkerboardRotation;
      const [sin, cos] = [Math.sin((degrees * Math.PI) / 180), Math.cos((degrees * Math.PI) / 180)];
      const picture = picturePlace(name, degrees);
      const turned = drawn.map((square) => {
        const { x, y } = art.drawnAt(art.BOARDS[name], square);
        return { ...square, x: picture.x + x * cos + y * sin, y: picture.y + y * cos - x * sin };
      });
      for (const [i, { x, y }] of squares(name).entries()) {
        const { kind, seat } = drawn[i] as DrawnSquare;
        const alike = turned.filter((one) => one.kind === kind && one.colour === (own + seat) % seats);
        const nearest = Math.min(...alike.map((one) => Math.hypot(one.x - x, one.y - y)));
        if (nearest > UNNOTICED) astray.push(`own colour ${own}, square ${i + 1}: ${nearest.toFixed(1)} off`);
      }
    }
    expect(astray).toEqual([]);
  },
);
