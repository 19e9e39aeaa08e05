import { Component, reportError, resources, Sprite } from '@/engine';
import { currentTable, watchTexts } from './texts';

/** Shows on the sprite of its node the picture made for the player's language. */
export class LocalizedPicture extends Component {
  /** Names of pictures by table name. The English one stands in where a language has none. */
  pictures: Readonly<Record<string, string>> = {};
  private unwatch = () => {};

  override onLoad(): void {
    this.unwatch = watchTexts(() => this.show());
    this.show();
  }

  override onDestroy(): void {
    this.unwatch();
  }

  private get wanted(): string | undefined {
    return this.pictures[currentTable()] ?? this.pictures.English;
  }

  private show(): void {
    const name = this.wanted;
    if (!name) return;
    if (resources.findFrame(name)?.picture.isComing === false) this.setFrame(name);
    else resources.preloadFrame(name).then(() => this.setFrame(name), reportError);
  }

  private setFrame(name: string): void {
    const sprite = this.isValid && this.getComponent(Sprite);
    // The language may have changed while the picture was loading.
    if (sprite && name === this.wanted) sprite.frame = name;
  }
}
