import { FetchEndlessGiftReq, GetRewardEndlessGiftReq } from '@/protocol/lobby/endlessGifts';
import { CRequestHelpSharer, CRequestShareData } from '@/protocol/lobby/shareHelp';
import { claim } from './claims';
import { ask, type DoneOf } from './send';
import { signed } from './signed';

const nothing = () => {};

/** Whose link the player came through. */
export interface Sharer {
  SharerUin: number;
  SharerClientType: number;
  SharerAccountType: number;
  SharerCountryID: number;
  SharerVersion: number;
}

/** Rewards for whose link others open, and the endless chain of gifts. */
export const gifts = {
  /** Tells that this player came through another's link. */
  reqBeInvitePlayer(sharer?: Sharer) {
    if (!sharer) return;
    const { SharerUin, SharerClientType, SharerAccountType, SharerCountryID, SharerVersion } = sharer;
    const whose = { SharerUin, SharerClientType, SharerAccountType, SharerCountryID, SharerVersion };
    ask(signed(new CRequestHelpSharer()).fill(whose), nothing);
  },

  /** Asks who came through this player's link. The result is also that of the service. */
  reqInvitePresentInfo(CountryID: number, Version: number, done: DoneOf<typeof CRequestShareData> = nothing) {
    ask(signed(new CRequestShareData()).fill({ CountryID, Version }), (result, answer) =>
      done(answer?.ResultID.tvalue ?? result, answer),
    );
  },

  reqFetchEndlessGiftReq(done: DoneOf<typeof FetchEndlessGiftReq> = nothing) {
    const request = new FetchEndlessGiftReq();
    signed(request.UserInfo);
    ask(request, done);
  },

  /** Takes a free gift of the chain. */
  reqGetRewardEndlessGiftReq(RewardId: number, done: DoneOf<typeof GetRewardEndlessGiftReq> = nothing) {
    const request = new GetRewardEndlessGiftReq().fill({ RewardId });
    signed(request.UserInfo);
    claim(request, done);
  },
};
