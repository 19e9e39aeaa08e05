import type { Sprite } from '@/engine';
import { deployment } from '../const/deployment';
import { LoadHead, showFace } from '../res/remotePictures';
import { safeLoadResWithType } from '../res/SafeLoader';
import { host } from '../util/host';
import { computerAvatar } from './computerAvatars';

const BUILT_IN = 'HeadIconAtlas';
const NEWER = 'NewHeadAtlas';
const COMPUTERS = 'AIHeadAtlars';

/** Puts players' avatars into sprites. An avatar is the name of a picture of ours, or an address. */
export const HeadAtlasModel = {
  /** Shows an avatar; the default portrait when there is none. */
  setPlayerHead(sprite: Sprite, avatar: string, uin = 0): void {
    if (!showOwnPicture(sprite, avatar, uin)) LoadHead(sprite, avatar);
  },
};

/** False when the avatar is none of ours. */
function showOwnPicture(sprite: Sprite, avatar: string, uin: number): boolean {
  if (isComputer(avatar)) showFrame(sprite, COMPUTERS, computerAvatar(uin));
  else if (!avatar || avatar.includes('http')) return false;
  else if (avatar.includes('img_avatar_')) showFrame(sprite, BUILT_IN, avatar);
  else if (avatar.includes('_')) showFrame(sprite, NEWER, avatar);
  else return false;
  return true;
}

/** In the Instant Games build computer players come with addresses on the game's own site. */
function isComputer(avatar: string): boolean {
  const site = deployment.computerAvatarSite;
  return host.isInstantGame() && site !== '' && avatar.includes(site);
}

function showFrame(sprite: Sprite, atlas: string, path: string): void {
  const name = `${atlas}/${path.slice(path.lastIndexOf('/') + 1)}`;
  showFace(sprite, (show) =>
    safeLoadResWithType(name, 'spriteFrame', (_error, frame) => {
      if (frame) show(frame);
    }),
  );
}
