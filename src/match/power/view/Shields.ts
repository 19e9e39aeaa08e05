import { ConstDefine } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import { ResourceManager } from '@/core/res/ResourceManager';
import { call, delay, type GameNode, instantiate, moveTo, sequence } from '@/engine';
import type { Checkerboard } from '../../board/Checkerboard';
import type { ItemPlaces } from './itemPlaces';

const seconds = { wait: 0.17, way: 0.5 };

/** The shields that fly from a seat to its tokens. */
export class Shields {
  /** By seat and token. */
  private readonly nodes: GameNode[][] = [];

  constructor(
    parent: GameNode,
    private readonly board: Checkerboard,
    private readonly places: ItemPlaces,
  ) {
    const prefab = ResourceManager.getInstance().getPrefab('ProtectiveInfo');
    for (let seat = 0; prefab && seat < board.gameModel.playerMaxCount; seat++) {
      const node = instantiate(prefab);
      parent.addChild(node);
      this.nodes.push(
        Array.from({ length: ConstDefine.PlayerChessMaxNum }, (_, token) => {
          const shield = node.child(`ProtectiveAni${token}`);
          shield.active = false;
          return shield;
        }),
      );
    }
  }

  /**
   * Shields all tokens of a seat, from the corner of the one who does it; `then` runs when the first shield has arrived,
   * unless they have ended on their way.
   */
  raise(seat: number, from: number, then: () => void): void {
    const tokens = this.board.getPlayerChess(seat);
    const areUp = () => tokens.some((chess) => chess.ProtectiveCoverSwitch === 1);
    let isFirst = true;
    for (const chess of tokens) {
      chess.ProtectiveCoverSwitch = 1;
      const shield = this.nodes[seat]?.[chess.SelfIndex];
      const target = this.board.squareOf(chess)?.MapPos;
      const start = this.places.shields[from];
      if (chess.CurrentStatus !== Status.Active || !shield || !target || !start) continue;
      const arrived = isFirst ? then : undefined;
      isFirst = false;
      shield.stopAllActions();
      shield.position = start;
      shield.active = true;
      const end = () => {
        shield.active = false;
        shield.setPosition(0, 0);
        if (areUp()) arrived?.();
      };
      shield.runAction(sequence(delay(seconds.wait), moveTo(seconds.way, target.x, target.y), call(end)));
    }
  }
}
