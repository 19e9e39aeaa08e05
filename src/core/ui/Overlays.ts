import type { Loading, LoadingOptions } from './Loading';
import { SceneOverlay } from './SceneOverlay';
import type { Tips, TipsOptions } from './Tips';

const CLOSE_SECONDS = 6;
const LONG_CLOSE_SECONDS = 60;

/** The loading overlay and the toast. */
export class Overlays {
  private readonly _loadingUI = new SceneOverlay<Loading>('prefabs/Loading', 'Loading', 'root');
  private readonly _Tips = new SceneOverlay<Tips>('prefabs/Tips', 'Tips', 'root');

  /** Keeps touches off while the player has to wait; ignored while the overlay is up. */
  showLoading(options: LoadingOptions = {}, long = false): void {
    if (this._loadingUI.isAwaited || this.isShowLoaing()) return;
    this._loadingUI.use((loading) => loading.show(options, long ? LONG_CLOSE_SECONDS : CLOSE_SECONDS));
  }

  /** An overlay that must not be closed, such as that of the matching, goes only by force. */
  hideLoading(force = false): void {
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
