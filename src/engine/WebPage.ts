import { reportError } from '@/base/attempt';
import { parseUrl } from '@/base/parseUrl';
import { Component } from './Component';
import { page } from './page';

/** Shows a page of the web in the node's box, shut off from the game. Its node hears 'loaded' when it is there. */
export class WebPage extends Component {
  private address = '';
  private close: (() => void) | null = null;

  /** An https address; anything else is reported and not shown. */
  get url(): string {
    return this.address;
  }
  set url(value: string) {
    const isSafe = value === '' || parseUrl(value)?.protocol === 'https:';
    if (!isSafe) reportError(new Error(`Only https pages are shown, not "${value}"`));
    this.address = isSafe ? value : '';
    if (this.live) this.show();
  }

  override onEnable(): void {
    this.show();
  }

  override onDisable(): void {
    this.hide();
  }

  private show(): void {
    this.hide();
    if (this.address) this.close = page.embed(this);
  }

  private hide(): void {
    this.close?.();
    this.close = null;
  }
}
