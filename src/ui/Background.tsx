import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { application, Component, type Prefab, resources, Sprite, screen } from '@/engine';

/** Fills the window with a background, in the form that suits it. */
export class FullPicture extends Component {
  private name = '';

  /** A name below "background/", such as "lobby". */
  get picture(): string {
    return this.name;
  }
  set picture(name: string) {
    this.name = name;
    if (this.loaded) this.choose();
  }

  override onLoad(): void {
    application.on('resize', this.choose, this);
    this.choose();
  }

  private choose(): void {
    const wanted = this.name;
    resources.load(pathOf(wanted), 'spriteFrame', (_error, frame) => {
      if (frame && wanted === this.name && this.isValid) this.show(frame);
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
    if (node.width > 0)
      node.scale = Math.max(1, screen.wholeWidth / node.width, screen.wholeHeight / node.height);
  }
}

const pathOf = (name: string) => ScreenAdapter.backgroundPath(`background/${name}`);

/** What a screen stands on, by its name below "background/". */
export function Background({ picture, name = 'Background' }: { picture: string; name?: string }): Prefab {
  return (
    <node name={name}>
      <Sprite frame={pathOf(picture)} />
      <FullPicture picture={picture} />
    </node>
  );
}
