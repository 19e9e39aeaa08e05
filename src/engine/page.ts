import type { EditBox } from './EditBox';
import type { GameNode } from './GameNode';
import type { Picture } from './pictures';
import type { WebPage } from './WebPage';

/** What only a page can do for the game. A test may put its own in place. */
export interface Page {
  /** Has a picture that was just loaded ready to be drawn. */
  prepare(picture: Picture): void;
  /** Whether a node is in the picture by now: one that is new can be touched only then. */
  shows(node: GameNode): boolean;
  /** A picture of a node's box with all that is drawn in it, as a JPEG data address. */
  capture(node: GameNode): string;
  /** Lets the player write into a box; the result takes the text field away. */
  edit(box: EditBox): () => void;
  /** Shows another page over a node; the result takes it away. */
  embed(page: WebPage): () => void;
}

/** Where nothing is seen, pictures are empty and nobody writes. */
const noPage: Page = {
  prepare: () => {},
  shows: () => true,
  capture: () => 'data:image/jpeg;base64,',
  edit: () => () => {},
  embed: () => () => {},
};

export let page: Page = noPage;

export function setPage(next: Page = noPage): void {
  page = next;
}
