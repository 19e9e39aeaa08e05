import type { GameNode } from '@/engine';
import { textOf } from '@/text';
import { sharePictureOf } from './SharePictures';
import { shareLink } from './shareLink';

/** Tells people outside the game of it. `window` has the `SharePictures`. */
export const shareGame = (window: GameNode): void =>
  shareLink({
    picture: () => sharePictureOf(window),
    text: textOf('FriendSystem.Friend_list_invitefirends'),
  });
