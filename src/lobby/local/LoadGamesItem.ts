/*
 * Fills one card with the name, mode and players of a saved game and sizes the card to fit them.
 * Its buttons run the callbacks in load and remove, which the list sets from outside; init leaves
 * them alone, so a card reused for another game needs both set again.
 */
import { ConstDefine } from '@/core/const/ConstDefine';
import { modeOf } from '@/core/const/gameModes';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { getSliptText } from '@/core/util/names';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import type { ListedGame } from '@/match/save/savedGames';
import { textOf } from '@/text';
import { colorAt, takenPlaces } from '../setup/localSeats';

/** Of a player's name there is room for so much. */
const NAME_WIDTH = 8;
/** Heights of the head of a card and of each line of two players. */
const HEAD = 86;
const LINE = 46;
const LEAST_HEIGHT = 206;

/** One saved game of the list. */
export class LoadGamesItem extends BoundComponent {
  _SavedName!: GameNode;
  _ModelName!: GameNode;
  _Players!: GameNode;

  /** What the buttons do. */
  load: () => void = () => {};
  remove: () => void = () => {};

  init({ game }: ListedGame): void {
    const { gameInfo, savedName } = game;
    setText(this._SavedName, savedName);
    setText(this._ModelName, textOf(modeOf(gameInfo.gameType).title));
    const colors = takenPlaces(gameInfo).map((place) => colorAt(gameInfo, place));
    for (const [player, node] of this._Players.children.entries()) {
      // Slots past the last player get undefined and are hidden. The test is against undefined
      // because a colour is an index, and 0 must count as a colour.
      const color = colors[player];
      node.active = color !== undefined;
      if (color === undefined) continue;
      setFrame(node.getChildByName('Color'), `lobby/swatch_${ConstDefine.PlayerColor[color]}`);
      const name = node.getChildByName('Name');
      if (name) setText(name, getSliptText(gameInfo.names[player], NAME_WIDTH));
    }
    // Two players share a line: four need 86 + 2 * 46 + 12 = 190 and get the least height of 206,
    // five or six need 236.
    this.node.height = Math.max(LEAST_HEIGHT, HEAD + Math.ceil(colors.length / 2) * LINE + 12);
  }

  _onLoadBtnTouchEnd(): void {
    this.load();
  }

  _onDeleteBtnTouchEnd(): void {
    this.remove();
  }
}

registerComponent('LoadGamesItem', LoadGamesItem);
