/*
 * Shows the saved games as rows and lets the player go on with one or delete it. Rows are filled
 * from savedGames on each showing and again on the list message, which the window also sends to
 * itself after a deletion. Once a game has been chosen, a flag shared by both actions blocks
 * further presses.
 */
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, instantiate, type Prefab, registerComponent } from '@/engine';
import { openSavedGame } from '@/match/save/openSavedGame';
import { type ListedGame, savedGames } from '@/match/save/savedGames';
import { textOf } from '@/text';
import { waitForMatch } from '../setup/enterMatch';
import type { LoadGamesItem } from './LoadGamesItem';
import { reportLoad } from './loadReport';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The list of saved games has changed. */
    InitLoadGamesList: undefined;
  }
}

/** The games that were left and saved: each goes on, or is deleted. */
export class LoadGamesList extends UIBaseWindow {
  /** The prefab of a row. */
  loadGamesItem!: Prefab;
  /** Where the rows lie. */
  contentNode!: GameNode;

  /**
   * Position in this array is the row number. It grows when there are more games than rows and
   * never shrinks, since spare rows are only hidden.
   */
  private readonly itemList: LoadGamesItem[] = [];
  /** A game is on its way: the others stay where they are. */
  private isLoading = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.initLoadGamesList, MessageIDS.MsgID_InitLoadGamesList);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    this.initLoadGamesList();
  }

  private initLoadGamesList(): void {
    const games = savedGames.list();
    for (const [row, listed] of games.entries()) {
      const item = this.itemList[row] ?? this.addItem();
      item.node.active = true;
      item.init(listed);
      // Set on each pass, because a reused row would otherwise still load or delete the game it
      // showed before.
      item.load = () => this.loadSelectedRecord(listed);
      item.remove = () => this.deleteSelectedRecord(listed);
    }
    for (const item of this.itemList.slice(games.length)) item.node.active = false;
    // Deleting the last game ends here too, so the window does not stay open empty.
    if (games.length === 0) this.close();
  }

  private addItem(): LoadGamesItem {
    const node = instantiate(this.loadGamesItem);
    this.contentNode.addChild(node);
    const item = node.part<LoadGamesItem>('LoadGamesItem');
    this.itemList.push(item);
    return item;
  }

  private loadSelectedRecord(listed: ListedGame): void {
    if (this.isLoading) return;
    // Set before anything else runs, so a second press cannot start another match or delete a save
    // while this one opens.
    this.isLoading = true;
    reportLoad(listed.game.gameInfo);
    waitForMatch();
    // The save is not removed here: its removal is handed over as a callback, for openSavedGame to
    // run.
    openSavedGame(listed.game, () => savedGames.remove(listed));
  }

  private deleteSelectedRecord(listed: ListedGame): void {
    if (this.isLoading) return;
    UIManager.getInstance().alertTips({
      text: textOf('AlertText.Common_Delete'),
      is_double: true,
      isLoss: true,
      confirom_cb: () => {
        // Removal comes before the message, as the listener reads the list again at once.
        savedGames.remove(listed);
        MessageCenter.sendMessage(MessageIDS.MsgID_InitLoadGamesList);
      },
    });
  }
}

registerComponent('LoadGamesList', LoadGamesList);
