/*
 * Shows what the grand prix offers and leads into its room. ShowWindow looks up the room of the
 * configured event and keeps it in room, which the play button and enterGame rely on. Meanwhile
 * update reads the configuration and its state anew on each call, and either writes the time left
 * or closes the window.
 */
import { modeOf } from '@/core/const/gameModes';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, registerComponent } from '@/engine';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { ownCoins } from '@/player/ownCoins';
import { GrandPrixCfgModel, getTimeDelayNum } from '@/rewards/activities/GrandPrixCfgModel';
import { textOf } from '@/text';

const { getGrandPrixCfgData, getState, isLevel } = GrandPrixCfgModel;

const windows = () => UIManager.getInstance();
const yes = () => textOf('AlertText.Button_Common_Yes');

/** What the grand prix pays and costs, and the way into its room. It closes with the grand prix. */
export class GrandPrixPanel extends UIBaseWindow {
  _Picture!: GameNode;
  _Award!: GameNode;
  _PlayerNum!: GameNode;
  _GameType!: GameNode;
  _Tickets!: GameNode;
  _Time!: GameNode;

  private room?: RoomRow;

  override ShowWindow(_args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    const grandPrix = getGrandPrixCfgData();
    // Without a configuration the room stays undefined too, so both cases end in the branch that
    // closes the window with a toast.
    this.room = grandPrix && RoomCfgModel.getRoomData(grandPrix.SceneID);
    if (this.room) this.showRoom(this.room);
    else {
      // This version of the game does not know its room.
      this.close();
      toast(textOf('EliminatGame.Activity_Ended'));
    }
  }

  private showRoom(room: RoomRow): void {
    const { GameType, playerNum, firstWin, minbean } = room;
    const { items, board } = modeOf(GameType);
    const mode = items ? 'Scene_local_ChooseMode_Props' : 'Scene_local_ChooseMode_Classic';
    setFrame(this._Picture, items ? 'lobby/bolt' : 'lobby/dice');
    setText(this._Award, FormatCoins2(Number(firstWin)));
    setText(this._PlayerNum, `${playerNum}${textOf('label_text.OffLine_PanelPlayer')}`);
    // A small board goes before the mode: with items it still shows the bolt, but reads
    // Scene_MiniMapOnline_Title.
    setText(this._GameType, textOf(`label_text.${board === 'small' ? 'Scene_MiniMapOnline_Title' : mode}`));
    setText(this._Tickets, String(minbean));
  }

  override update(): void {
    const grandPrix = getGrandPrixCfgData();
    // state is also undefined when there is no configuration or isLevel turns it down, and the
    // window then closes as it does at the end.
    const state = grandPrix && isLevel(grandPrix) ? getState(grandPrix) : undefined;
    if (state?.isOpen) setText(this._Time, getTimeDelayNum(state.left));
    else this.close();
  }

  _onBtnPlayTouchEnd(): void {
    if (!this.room) return;
    const { minbean, recommendMin } = this.room;
    // With minbean 1000 and recommendMin 5000, 800 coins lead to the shop hint, 3000 to a question
    // and 5000 straight into the room. Exactly minbean is enough to play.
    if (ownCoins() < minbean) {
      const text = textOf('AlertText.Grand_Less_Coins_Hint');
      windows().alertTips({ text, confirom_cb: () => windows().openShop() });
    } else if (ownCoins() < recommendMin) {
      windows().ask({
        mainText: textOf('AlertText.Grand_Less_Coins_recommend', { date: FormatCoins2(recommendMin) }),
        confirmText: yes(),
        cancelText: textOf('label_text.Grand_More_Coins'),
        confirmCallback: () => this.enterGame(),
        cancelCallback: () => windows().openShop(),
      });
    } else this.enterGame();
  }

  /**
   * Reached directly or from the confirm button of the question, so the room is read only at this
   * moment.
   */
  private enterGame(): void {
    const { room } = this;
    if (!room) return;
    this.close();
    RoomManager.enter(room);
  }
}
registerComponent('GrandPrixPanel', GrandPrixPanel);
