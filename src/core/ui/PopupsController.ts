import type { GameNode } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { WindowArgsOf, WindowId } from '../const/windowID';
import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import { SceneManager } from '../scene/SceneManager';
import { UIManager } from './UIManager';

/** A window that opens by itself. */
type Popup = {
  [Id in WindowId]: {
    windowId: Id;
    arg?: WindowArgsOf<Id>;
    parent?: GameNode;
    callback?: (window: GameNode) => void;
    /** Whether the back key closes it; yes unless told. */
    isBackHide?: boolean;
    /** Called when it cannot be shown. */
    failed?: () => void;
  };
}[WindowId];

/** Shows the windows that open by themselves, such as gifts and notices after the login, one at a time. */
export class PopupsController {
  private static instance?: PopupsController;

  static getInstance(): PopupsController {
    PopupsController.instance ??= new PopupsController();
    return PopupsController.instance;
  }

  /** Shown and waiting ones; emptied when the last has closed. */
  private _popupList: Popup[] = [];
  /** The one on screen, or -1. */
  private _showIndex = -1;

  private constructor() {
    MessageCenter.addListen(this, this.leaveScene, MessageIDS.MsgID_ChangeSceneEnd);
  }

  /** Shows a window as soon as those before it have closed. */
  addShowPopup(popup: Popup): void {
    this._popupList.push(popup);
    MirvoFacade.getLogger().info(
      `PopupsController addShowPopup id = ${popup.windowId} count = ${this._popupList.length}`,
    );
    if (this._popupList.length === 1) this.show(0);
  }

  /**
   * Windows that may stand in the queue call it when they close, whoever has opened them; only the one whose turn it
   * is makes room for the next.
   */
  closeShowPopup(id: WindowId): void {
    if (this._popupList[this._showIndex]?.windowId === id) this.show(this._showIndex + 1);
  }

  /** Whether a window waits, is on screen or was shown since the queue was empty. */
  isExistWindow(id: WindowId): boolean {
    return this._popupList.some((popup) => popup.windowId === id);
  }

  /** Forgets the windows that wait; the one on screen stays. */
  clear(): void {
    this._popupList = [];
    this._showIndex = -1;
  }

  /** A match begins: what waits is shown when the player is back in the lobby. */
  waitForLobby(): void {
    const waiting = this._popupList.slice(this._showIndex + 1);
    this.clear();
    SceneManager.whenInLobby(() => {
      for (const popup of waiting) this.addShowPopup(popup);
    });
  }

  private show(index: number): void {
    const popup = this._popupList[index];
    if (!popup) {
      this.clear();
      return;
    }
    this._showIndex = index;
    const { windowId: id, arg: args, parent, callback, isBackHide } = popup;
    const failed = () => {
      if (this._popupList[this._showIndex] === popup) this.show(index + 1);
      popup.failed?.();
    };
    UIManager.getInstance().request({ id, args, parent, callback, isBackHide, failed });
  }

  /** The window on screen went with its scene and will not tell that it has closed. */
  private leaveScene(): void {
    const popup = this._popupList[this._showIndex];
    if (popup && !UIManager.getInstance().getCurWindow(popup.windowId)) this.show(this._showIndex + 1);
  }
}
