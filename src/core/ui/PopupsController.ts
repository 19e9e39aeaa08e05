import type { GameNode } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { WindowArgsOf, WindowId } from '../const/windowID';
import { moderator } from './moderator';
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

/** The windows that open by themselves, such as gifts and notices after the login. */
export class PopupsController {
  private static instance?: PopupsController;

  static getInstance(): PopupsController {
    PopupsController.instance ??= new PopupsController();
    return PopupsController.instance;
  }

  /** Shown and waiting ones, until the last has closed. */
  private _popupList: WindowId[] = [];

  /** Shows a window when its turn has come. */
  addShowPopup({ windowId: id, arg, ...popup }: Popup): void {
    this.forgetPast();
    this._popupList.push(id);
    MirvoFacade.getLogger().info(
      `PopupsController addShowPopup id = ${id} count = ${this._popupList.length}`,
    );
    moderator.open('offer', { id, args: arg as never, ...popup });
  }

  /** A window has closed. Without being told, the next one comes in the next frame. */
  closeShowPopup(): void {
    moderator.update();
  }

  /** Whether a window waits, is on screen or was shown since the queue was empty. */
  isExistWindow(id: WindowId): boolean {
    this.forgetPast();
    return this._popupList.includes(id);
  }

  /** Forgets the windows that wait; the one on screen stays. */
  clear(): void {
    this._popupList = [];
    moderator.dropOffers();
  }

  private forgetPast(): void {
    const isHere = (id: WindowId) => moderator.isAwaited(id) || UIManager.getInstance().getCurWindow(id);
    if (!this._popupList.some(isHere)) this._popupList = [];
  }
}
