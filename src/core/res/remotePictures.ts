import { isOnHosts } from '@/base/portraits';
import { resources, type Sprite, type SpriteFrame } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { settings } from '@/mirvo/settings';
import { ConstDefine } from '../const/ConstDefine';
import { deployment } from '../const/deployment';

/** The default portrait, of which every client knows at once. */
const NOBODY = 'HeadIconAtlas/img_avatar_guest';

/** What each sprite was last asked to show. */
const requests = new WeakMap<Sprite, object>();

/**
 * Gives the means to set a sprite's picture when it has arrived. It does nothing any more once the sprite was
 * asked to show something else, as the row of a list that has been scrolled on.
 */
export function claimSprite(sprite: Sprite): (frame: SpriteFrame) => void {
  const request = {};
  requests.set(sprite, request);
  return (frame) => {
    if (sprite.isValid && requests.get(sprite) === request) sprite.spriteFrame = frame;
  };
}

/** Shows a picture from an address; the callback runs first, also when nothing came. */
export function LoadSprite(sprite: Sprite | null, url: string, callback?: () => void): void {
  const show = sprite && claimSprite(sprite);
  resources.loadRemotePicture(url, (error, frame) => {
    if (error) MirvoFacade.getLogger().info(`LoadSprite ${url}: ${error.message}`);
    callback?.();
    if (frame) show?.(frame);
  });
}

/** Shows a picture from an address, and tells whether it came. */
export function loadIcon(
  url: string,
  sprite?: Sprite | null,
  { successCall, failCall }: { successCall?: () => void; failCall?: () => void } = {},
): void {
  const show = sprite && claimSprite(sprite);
  resources.loadRemotePicture(url, (error, frame) => {
    if (frame) {
      show?.(frame);
      successCall?.();
    } else {
      MirvoFacade.getLogger().info(`loadIcon ${url}: ${error?.message}`);
      failCall?.();
    }
  });
}

/** Has a face shown as soon as it comes. Until then the sprite shows nobody, and not whom it showed before. */
export function showFace(sprite: Sprite, load: (show: (frame: SpriteFrame) => void) => void): void {
  const show = claimSprite(sprite);
  let hasCome = false;
  load((frame) => {
    hasCome = true;
    show(frame);
  });
  if (!hasCome) sprite.frame = NOBODY;
}

/** Shows a player's picture from its address, or the default portrait. */
export function LoadHead(sprite: Sprite, url?: string | null): void {
  const address = secure(url);
  showFace(sprite, (show) => {
    if (!isOnHosts(address, hostsOfPortraits())) {
      showDefault(show);
      return;
    }
    const answer = (error: Error | null, frame: SpriteFrame | null) => {
      if (frame) {
        show(frame);
        return;
      }
      MirvoFacade.getLogger().info(`LoadHead ${address}: ${error?.message}`);
      showDefault(show);
    };
    resources.loadRemotePicture(address, answer, 'roundPicture');
  });
}

/** The address as the connection framework maps it for a page that may load only from https. */
function secure(url?: string | null): string {
  return url ? MirvoFacade.getCore().getHttpsCompatURL(url) : '';
}

/** Where portraits come from. Others would learn who sees them, and when. */
export function hostsOfPortraits(): string[] {
  const { pelmAvatarHosts, zuliAvatarHosts } = settings;
  return [...deployment.portraitHosts, ...pelmAvatarHosts, ...zuliAvatarHosts];
}

function showDefault(show: (frame: SpriteFrame) => void): void {
  resources.load(ConstDefine.defaultURL, 'spriteFrame', (error, frame) => {
    if (error) MirvoFacade.getLogger().error(`UITool LoadDefaultIcon error = ${error}`);
    if (frame) show(frame);
  });
}
