import { CReqADInfoMsgPara, CReqGetADRewardMsgPara, MSGID_C2S_TARVO_REQ_AD_INFO } from '@/protocol/lobby/ads';
import { CReqBuyItemMsgPara, CReqGetAdItemInfoMsgPara, FOR_NOTHING, FOR_VIDEO } from '@/protocol/lobby/shop';
import { claim, claimEarned } from './claims';
import { ask, type DoneOf } from './send';
import { signed } from './signed';

const nothing = () => {};

/** Which answer a request for an ad's reward has. */
interface AdDone {
  /** `MSGID_C2S_TARVO_REQ_AD_INFO`: whether a reward is on offer. */
  37201: DoneOf<typeof CReqADInfoMsgPara>;
  /** `MSGID_C2S_TARVO_GET_AD_REWARD`: the ad was watched. */
  37202: DoneOf<typeof CReqGetADRewardMsgPara>;
}

/** The token says what the ad is for, and must not be logged. */
function reqGameOverADMsgPara<Id extends keyof AdDone>(messageId: Id, Token: string, done: AdDone[Id]) {
  if (messageId === MSGID_C2S_TARVO_REQ_AD_INFO) {
    ask(signed(new CReqADInfoMsgPara()).fill({ Token }), done as AdDone[37201]);
  } else claimEarned(signed(new CReqGetADRewardMsgPara()).fill({ Token }), done as AdDone[37202]);
}

/** Rewards for watched ads, and purchases. */
export const adsAndShop = {
  /** The ads at the end of a match, and those of the daily sign-in. */
  reqGameOverADMsgPara,
  reqSignADMsgPara: reqGameOverADMsgPara,

  /** Asks which items can be had for watching ads. */
  reqGetAdItemInfoMsgPara(done: DoneOf<typeof CReqGetAdItemInfoMsgPara> = nothing) {
    ask(signed(new CReqGetAdItemInfoMsgPara()), done);
  },

  /** `buyType` is `BUY_TYPE_GEMSTONE` for gems, else 0; `price` what the player was shown, or `FOR_VIDEO`. */
  reqBuyItemMsgPara(
    done: DoneOf<typeof CReqBuyItemMsgPara>,
    BuyType: number,
    ShopItemID: string,
    price: number,
  ) {
    const Reserve0 = price || FOR_NOTHING;
    const request = signed(new CReqBuyItemMsgPara()).fill({ BuyType, ShopItemID, Reserve0 });
    (price === FOR_VIDEO ? claimEarned : claim)(request, done);
  },
};
