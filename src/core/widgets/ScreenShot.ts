import { type GameNode, page } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CommonCfgModel } from '../config/CommonCfgModel';
import { host } from '../util/host';

/** Makes pictures of nodes that are laid out for sharing and hidden otherwise. */
export const ScreenShot = {
  /** The node's picture as a JPEG data address. */
  getShareDataURL(node: GameNode): string {
    node.active = true;
    try {
      return page.capture(node);
    } finally {
      node.active = false;
    }
  },

  /** Shares the node's picture with a link to the game; `subtype` tells the game's site where it was shared. */
  shareCapture(node: GameNode, subtype: number | string): void {
    const links = CommonCfgModel.getCommonDataByKey<{ NotText: string }>('AppShareLink');
    host
      .sharePicture(ScreenShot.getShareDataURL(node), `${links?.NotText ?? ''}subtype=${subtype}`)
      .catch((error) => MirvoFacade.getLogger().info(`shareCapture: ${error}`));
  },
};
