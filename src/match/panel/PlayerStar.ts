import { DataModelManager } from '@/core/model/DataModelManager';
import { application, Component, type GameNode, type Label, registerComponent, type Sprite } from '@/engine';
import { isAtLeft } from '../state/sides';
import { seatOnPanel, tableLayout } from '../state/tableLayout';

/** Above the portrait and a little outwards, in units of the seats. */
const PLACE = { out: 18, y: 68 };

/** Shows beside every seat how many stars it has, and how many win. */
export class PlayerStar extends Component {
  /** Pictures of the boxes, by colour index. */
  Background!: readonly string[];
  // By seat: the box, the sign in it to which won stars fly, and the counts.
  boxes!: readonly Sprite[];
  flags!: readonly GameNode[];
  current!: readonly Label[];
  total!: readonly Label[];

  override onLoad(): void {
    this.hideAllPlayerStar();
    application.on('resize', this.place, this);
    this.place();
  }

  private place(): void {
    const { board, seat: size } = tableLayout();
    const scale = size / board;
    for (const [seat, { node }] of this.boxes.entries()) {
      const portrait = seatOnPanel(seat);
      const out = isAtLeft(seat) ? -PLACE.out : PLACE.out;
      if (portrait) node.setPosition(portrait.x + scale * out, portrait.y + scale * PLACE.y);
      node.scale = scale;
    }
  }

  hideAllPlayerStar(): void {
    for (const { node } of this.boxes) node.active = false;
  }

  showPlayerStar(seat: number): void {
    const box = this.boxes[seat];
    if (box) box.node.active = true;
  }

  /** `offset` is one less than the colour index of seat 0. */
  setPlayerStarColor(offset: number): void {
    const { playerMaxCount } = DataModelManager.getModel('GameInfoModel');
    for (const [seat, box] of this.boxes.entries()) {
      box.frame = this.Background[(offset + 1 + seat) % playerMaxCount] ?? '';
    }
  }

  getPlayerStarFlag(seat: number): GameNode | undefined {
    return this.flags[seat];
  }

  setPlayerStarCurrentCount(seat: number, count: number): void {
    const label = this.current[seat];
    if (label) label.text = String(count);
  }

  setPlayerStarTotalCount(seat: number, total: number): void {
    const label = this.total[seat];
    if (label) label.text = `/${total}`;
  }
}

registerComponent('PlayerStar', PlayerStar);
