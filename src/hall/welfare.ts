import { tell } from '@/core/ui/tell';
import { toast } from '@/core/ui/toast';
import {
  CReqGenLuckyBagData,
  CReqGenRedEvnelopeData,
  CReqGetADReward,
  CReqGetLuckyBagReward,
  CReqGetRedEvnelopeReward,
  CReqQueryADInfo,
  CReqQueryLuckyBagInfo,
  CReqQueryRedEvnelopeInfo,
} from '@/protocol/lobby/welfare';
import { textOf } from '@/text';
import { claim, claimEarned } from './claims';
import { ask, type Done, type DoneOf } from './send';
import { signed } from './signed';

/** An envelope, by its owner and its token as a link holds it. */
export interface EnvelopeRequest<Reply> {
  ConfigID: number;
  SrcUin: number;
  Token: string;
  /** A value of `E_TEST_PLAN`. */
  TestType: number;
  /** Hears of the answer before the caller. */
  callback?: Reply | undefined;
}

/** Coins for players who share the game or watch ads. `config` says which offer it is about. */
export const welfare = {
  reqQueryLuckyBagInfo(ConfigID: number, done: DoneOf<typeof CReqQueryLuckyBagInfo>) {
    ask(signed(new CReqQueryLuckyBagInfo()).fill({ ConfigID }), done);
  },

  /** Makes a lucky bag, whose token goes into the shared link. */
  reqGenLuckyBagData(ConfigID: number, done: DoneOf<typeof CReqGenLuckyBagData>) {
    ask(signed(new CReqGenLuckyBagData()).fill({ ConfigID }), done);
  },

  /** Opens a lucky bag. The player is told when he cannot have it. */
  reqGetLuckyBagReward(ConfigID: number, Token: string, done: DoneOf<typeof CReqGetLuckyBagReward>) {
    claim(signed(new CReqGetLuckyBagReward()).fill({ ConfigID, Token }), (result, answer) => {
      if (answer && answer.ResultID.tvalue !== 0) tell(textOf('LuckyBag.Clearing_Share_Loser'));
      done(result, answer);
    });
  },

  /** The same offers for a watched ad. */
  reqQueryADInfo(ConfigID: number, done: DoneOf<typeof CReqQueryADInfo>) {
    ask(signed(new CReqQueryADInfo()).fill({ ConfigID }), done);
  },
  /** Takes the coins for one. The player is told when he cannot have them. */
  reqGetADReward(ConfigID: number, done: DoneOf<typeof CReqGetADReward>) {
    claimEarned(signed(new CReqGetADReward()).fill({ ConfigID }), (result, answer) => {
      if (answer && answer.ResultID.tvalue !== 0) toast(textOf('DailyBonus.Lobby_Bonus_collect_failed'));
      done(result, answer);
    });
  },

  /** Asks for the player's red envelopes, or for one that a friend shared. */
  reqQueryRedEvnelopeInfo(
    envelope: EnvelopeRequest<DoneOf<typeof CReqQueryRedEvnelopeInfo>>,
    done?: DoneOf<typeof CReqQueryRedEvnelopeInfo>,
  ) {
    ask(signed(new CReqQueryRedEvnelopeInfo()).fill(named(envelope)), both(envelope.callback, done));
  },

  /** Makes an envelope to share. */
  reqGenRedEvnelopeData({
    ConfigID,
    TestType,
    callback,
  }: Pick<EnvelopeRequest<DoneOf<typeof CReqGenRedEvnelopeData>>, 'ConfigID' | 'TestType' | 'callback'>) {
    ask(signed(new CReqGenRedEvnelopeData()).fill({ ConfigID, TestType }), both(callback));
  },

  /** Opens an envelope. */
  reqGetRedEvnelopeReward(
    envelope: EnvelopeRequest<DoneOf<typeof CReqGetRedEvnelopeReward>>,
    done?: DoneOf<typeof CReqGetRedEvnelopeReward>,
  ) {
    claim(signed(new CReqGetRedEvnelopeReward()).fill(named(envelope)), both(envelope.callback, done));
  },
};

function named({ ConfigID, SrcUin, Token, TestType }: EnvelopeRequest<unknown>) {
  return { ConfigID, SrcUin, Token: unescapeToken(Token), TestType };
}

/** Links carry tokens with "%2B" or "%u4E2D" in place of a character. What is no such escape stays as it is. */
export function unescapeToken(token: string): string {
  return token.replace(/%u([0-9a-f]{4})|%([0-9a-f]{2})/gi, (_, unit, byte) =>
    String.fromCharCode(Number.parseInt(unit ?? byte, 16)),
  );
}

function both<Answer>(first?: Done<Answer>, second?: Done<Answer>): Done<Answer> {
  return (result, answer) => {
    first?.(result, answer);
    second?.(result, answer);
  };
}
