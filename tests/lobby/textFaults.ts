import { type GameNode, Label, Mask } from '@/engine';

/** Height of letters, in sizes. */
const LETTER = 0.7;

interface Line {
  text: string;
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** The lines of a label, upright in the world. */
function linesOf(label: Label): Line[] {
  const { node, layout } = label;
  const corner = { x: -node.width * node.anchorX, y: node.height * (1 - node.anchorY) };
  return layout.lines.map(({ pieces, width }, index) => {
    const { x, y } = label.linePlace(index);
    const half = (layout.size * LETTER) / 2;
    const ends = [0, width * layout.size].map((along, end) =>
      node.toWorld(corner.x + x + along, corner.y - y + (end ? half : -half)),
    );
    const [xs, ys] = [ends.map((end) => end.x), ends.map((end) => end.y)];
    return {
      text: pieces.map(({ text }) => text).join(''),
      left: Math.min(...xs),
      right: Math.max(...xs),
      top: Math.max(...ys),
      bottom: Math.min(...ys),
    };
  });
}

/** What is seen of a line in the lists that hold its label; nothing when it is scrolled out of sight. */
function seen(line: Line, { node }: Label): Line[] {
  const shown = { ...line };
  for (let list = node.parent; list; list = list.parent) {
    if (!list.getComponent(Mask)) continue;
    const { width, height, anchorX, anchorY } = list;
    const lower = list.toWorld(-width * anchorX, -height * anchorY);
    const upper = list.toWorld(width * (1 - anchorX), height * (1 - anchorY));
    shown.left = Math.max(shown.left, lower.x);
    shown.right = Math.min(shown.right, upper.x);
    shown.bottom = Math.max(shown.bottom, lower.y);
    shown.top = Math.min(shown.top, upper.y);
  }
  return shown.left < shown.right && shown.bottom < shown.top ? [shown] : [];
}

/** Texts below a node that are cut, or lie over one another. */
export function faults(root: GameNode): string[] {
  const labels = root
    .getComponentsInChildren(Label)
    .filter(({ node, text }) => node.activeInTree && text.trim());
  const lines = labels.flatMap((label) => linesOf(label).flatMap((line) => seen(line, label)));
  const cut = lines.filter(({ text }) => /…|\.\.\./.test(text)).map(({ text }) => text);
  const crossing = lines.flatMap((one, index) =>
    lines
      .slice(index + 1)
      .filter(
        (other) =>
          Math.min(one.right, other.right) - Math.max(one.left, other.left) > 1 &&
          Math.min(one.top, other.top) - Math.max(one.bottom, other.bottom) > 1,
      )
      .map((other) => `${one.text} x ${other.text}`),
  );
  return [...cut, ...crossing];
}
