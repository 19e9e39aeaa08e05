import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import type { Loading, LoadingOptions } from './Loading';
import { SceneOverlay } from './SceneOverlay';
import type { Tips, TipsOptions } from './Tips';

const CLOSE_SECONDS = 6;
const LONG_CLOSE_SECONDS = 60;

/** The loading overlay and the toast. */
export class Overlays {
  private readonly _loadingUI = new SceneOverlay<Loading>('prefabs/Loading', 'Loading', 'root');
  private readonly _Tips = new SceneOverlay<Tips>('prefabs/Tips', 'Tips', 'root');
  /** From a request for the loading overlay until the next `hideLoading`. */
  private loadingExist = false;

  constructor() {
    // An overlay that is up goes with its scene, and the next scene may ask for one at once.
    const end = () => {
      this.loadingExist = false;
    };
    MessageCenter.addListen(this, end, MessageIDS.MsgID_ChangeSceneBeing);
  }

  /** Keeps touches off while the player has to wait; ignored while the overlay is up. */
  showLoading(options: LoadingOptions = {}, long = false): void {
    if (this.loadingExist || this.isShowLoaing()) return;
    this.loadingExist = true;
    this._loadingUI.use((loading) => loading.show(options, long ? LONG_CLOSE_SECONDS : CLOSE_SECONDS));
  }

  /** An overlay that must not be closed, such as that of the matching, goes only by force. */
  hideLoading(force = false): void {
    this.loadingExist = false;
    this._loadingUI.cancel();
    const loading = this._loadingUI.current;
    if (loading?.isCanClose || force) loading?.hide();
  }

  isShowLoaing(): boolean {
    return this._loadingUI.current?.node.active === true;
  }

  /** Shows a short text that goes by itself. */
  showTips(options: TipsOptions): void {
    this._Tips.use((tips) => tips.showTips(options));
  }

  hideTips(): void {
    this._Tips.current?.hideTips();
  }
}
