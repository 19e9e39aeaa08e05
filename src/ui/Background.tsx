import { application, Component, type Prefab, resources, Sprite, screen } from '@/engine';

const PHONE_WIDTH = 720;

/** Fills the window with a picture. Each has a form for phones and one, "…_wide", for wider windows. */
export class FullPicture extends Component {
  private path = '';

  /** Path of the form for phones. */
  get picture(): string {
    return this.path;
  }
  set picture(path: string) {
    this.path = path;
    if (this.loaded) this.choose();
  }

  override onLoad(): void {
    application.on('resize', this.choose, this);
    this.choose();
  }

  override onDestroy(): void {
    application.off('resize', this.choose, this);
  }

  private choose(): void {
    const wanted = this.path;
    const path = screen.width > PHONE_WIDTH ? `${wanted}_wide` : wanted;
    resources.load(path, 'spriteFrame', (_error, frame) => {
      if (frame && wanted === this.path && this.isValid) this.show(frame);
    });
    this.cover();
  }

  private show(frame: Sprite['spriteFrame']): void {
    const sprite = this.getComponent(Sprite);
    if (sprite) sprite.spriteFrame = frame;
    this.cover();
  }

  /** From the middle, and never stretched more one way than the other. */
  private cover(): void {
    const { node } = this;
    if (node.width > 0) node.scale = Math.max(1, screen.width / node.width, screen.height / node.height);
  }
}

/** What a screen stands on, such as "background/lobby". */
export function Background({ picture }: { picture: string }): Prefab {
  return (
    <node name="Background">
      <Sprite frame={picture} />
      <FullPicture picture={picture} />
    </node>
  );
}
