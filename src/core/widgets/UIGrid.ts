import { Component, type GameNode, type Point, registerComponent } from '@/engine';

/** Horizontal: lines go from left to right, one below the other. Vertical: from top to bottom, one beside the other. */
export enum Arrangement {
  Horizontal = 1,
  Vertical = 2,
}

/** The point of the block of cells that lies at the node's origin. */
export enum Pivot {
  TopLeft = 1,
  Top = 2,
  TopRight = 3,
  Left = 4,
  Center = 5,
  Right = 6,
  BottomLeft = 7,
  Bottom = 8,
  BottomRight = 9,
}

/**
 * Places its node's children in a grid of equal cells, and again whenever one comes, goes or is switched.
 * Nothing uses it: windows are put together with the `Layout` of the engine.
 */
export class UIGrid extends Component {
  arrangement = Arrangement.Horizontal;
  pivot = Pivot.TopLeft;
  /** Cells in a line; 0 means that there is one line only. */
  maxPerLine = 0;
  /** From one cell to the next, in units. */
  cellWidth = 100;
  cellHeight = 100;
  /** Hidden children take no cell. */
  hideInactive = false;
  /** Moves all cells down. */
  offsetY = 0;

  override onEnable(): void {
    this.node.on('children', this.reposition, this);
    this.reposition();
  }

  override onDisable(): void {
    this.node.off('children', this.reposition, this);
  }

  /** The children that have a cell, in their order. */
  getChildList(): GameNode[] {
    return this.node.children.filter((child) => child.active || !this.hideInactive);
  }

  reposition(): void {
    const children = this.getChildList();
    const cells = children.map((_, index) => this.cellOf(index));
    const farRight = Math.max(0, ...cells.map(({ x }) => x));
    const farDown = Math.min(0, ...cells.map(({ y }) => y));
    const dx = farRight * (((this.pivot - 1) % 3) / 2);
    const dy = farDown * (Math.floor((this.pivot - 1) / 3) / 2);
    for (const [index, child] of children.entries()) {
      const { x, y } = cells[index] as Point;
      child.setPosition(x - dx, y - dy - this.offsetY);
    }
  }

  private cellOf(index: number): Point {
    const perLine = this.maxPerLine || Number.POSITIVE_INFINITY;
    const line = Math.floor(index / perLine);
    const place = line === 0 ? index : index % perLine;
    const [column, row] = this.arrangement === Arrangement.Horizontal ? [place, line] : [line, place];
    return { x: column * this.cellWidth, y: -row * this.cellHeight };
  }
}

registerComponent('UIGrid', UIGrid);
