import { Component, registerComponent, Sprite } from '@/engine';

/**
 * Toys of a tile that few players see: without the servers there are other tiles. They are loaded with the first
 * look at them, so that the others need not wait.
 */
export class TilePicture extends Component {
  /** Names a picture of the atlas "lobby". */
  picture = '';

  override onLoad(): void {
    const sprite = this.getComponent(Sprite);
    if (sprite) sprite.frame = `lobby/${this.picture}`;
  }
}

registerComponent('TilePicture', TilePicture);
