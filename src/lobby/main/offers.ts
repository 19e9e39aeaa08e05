import { AdManager } from '@/rewards/AdManager';

/**
 * What the lobby's main window offers by itself: hints on its buttons, gifts, the lucky wheel, icons of activities,
 * the chat. It comes from the servers: a player without them is offered nothing.
 */
export const offers = {
  /** The web pages and the activities that have an icon. */
  initActivityEntry(): void {},
  initActivityEntryAll(): void {},
  onAcceptFriendSucc(): void {},

  /** Hints over the buttons of the shop and of the invitations; a touch on the coins' plus ends the first. */
  updateShopHint(): void {},
  showInvitHint(): void {},
  coinCallBack(): void {},

  /** Gems for watching a video, or for sharing where there is none. */
  flushAdsGemsButton(): void {},
  onDiamondBtnTouchEnd(): void {},
  onShareFinish(): void {},

  /** Has the lucky wheel's video ready. */
  preLoadRewardedAds(): void {
    const ads = AdManager.getInstance();
    ads.loadAds(ads.getIdLucky());
  },

  /** The gifts of the first days, coins in the mail, the lucky wheel. */
  showSignPanel(): void {},
  tipsHereCollectMail(): void {},
  isAutoShowSpin(): void {},

  /** Forgets which advertisements the last match has left to show. */
  clearGameLogo(): void {},
};
