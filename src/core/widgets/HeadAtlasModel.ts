import { resources, type Sprite } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { deployment } from '../const/deployment';
import { claimSprite, LoadHead, secure } from '../res/remotePictures';
import { safeLoadResWithType } from '../res/SafeLoader';
import { host } from '../util/host';
import { computerAvatar } from './computerAvatars';

const BUILT_IN = 'HeadIconAtlas';
const NEWER = 'NewHeadAtlas';
const COMPUTERS = 'AIHeadAtlars';

/** A ranking row: its picture, and the address that it shows or waits for. */
interface RankRow {
  playerIcon: Sprite;
  head: string;
}

/** Puts players' avatars into sprites. An avatar is the name of a picture of ours, or an address. */
export const HeadAtlasModel = {
  /** Shows an avatar; the default portrait when there is none. */
  setPlayerHead(sprite: Sprite, avatar: string, uin = 0): void {
    if (!showOwnPicture(sprite, avatar, uin)) LoadHead(sprite, avatar);
  },

  /** Shows an avatar in a row that may belong to another player by the time the picture has come. */
  setRankPlayerHead(row: RankRow, avatar: string, uin = 0): void {
    if (showOwnPicture(row.playerIcon, avatar, uin)) return;
    const address = secure(avatar);
    if (!address) return;
    const show = claimSprite(row.playerIcon);
    resources.loadRemotePicture(address, (error, frame) => {
      if (error) MirvoFacade.getLogger().info(`RankLoadHead ${address}: ${error.message}`);
      if (frame && row.head === address) show(frame);
    });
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
  const show = claimSprite(sprite);
  const isLoaded = resources.get(name, 'spriteFrame') !== null;
  safeLoadResWithType(name, 'spriteFrame', (_error, frame) => {
    // A sprite without a picture may have lost its player while this one came.
    if (frame && (isLoaded || sprite.spriteFrame)) show(frame);
  });
}
