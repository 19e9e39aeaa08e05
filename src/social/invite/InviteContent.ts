import { InviteType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { Version } from '@/core/util/Version';
import { ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

// What one player's game hands to another's, in invitations, links and the chat: pairs such as "type=2", joined by "&".
// Older games read it too: keys and their order stay as they are.

const identity = () => MirvoFacade.getCore().playerInfo;

export const write = (pairs: Record<string, string | number>) =>
  Object.entries(pairs)
    .map(([key, value]) => `${key}=${value}`)
    .join('&');

/** Writes the texts. */
export const InviteContent = {
  /** Asks a friend to help with the reward for invitations. */
  gift(): string {
    const { uin, clienttype, accounttype } = identity();
    return write({
      type: InviteType.GiftInvite,
      shareUin: uin,
      subtype: ShareSubTypes.SST_Invite,
      clienttype,
      accounttype,
      CountryID: DataModelManager.getModel('SessionModel').CountryID,
      SharerVersion: Version.Current.VersionCode,
    });
  },

  /** Offers a red envelope. */
  redEnvelope(Token: string): string {
    const subtype = ShareSubTypes.SST_RedEnvelope;
    return write({ type: InviteType.RedEnvelope, SrcUin: identity().uin, Token, subtype });
  },

  /** Offers a lucky bag; `subtype` is a value of `ShareSubTypes`, `shareTime` is in ms. */
  luckyBag(bag: { subtype: number; token: string; shareTime: number; configId: number }): string {
    const { subtype, token, shareTime, configId } = bag;
    const shareUin = identity().uin;
    return write({ type: InviteType.LuckBagInvite, shareUin, subtype, token, shareTime, configId });
  },
};

/** Reads such a text; null when there is none. Values stay as they were written. */
export function parseParams(text: unknown): Map<string, string> | null {
  if (typeof text !== 'string' || text === '') return null;
  const params = new Map<string, string>();
  for (const pair of text.split('&')) {
    const [key = ''] = pair.split('=', 1);
    if (pair) params.set(key, pair.slice(key.length + 1));
  }
  return params;
}

/** Reads what the game was started with: such a text, alone or behind the address of a page. */
export function parseLaunch(text: string): Map<string, string> {
  return parseParams(text.replace(/^[\s\S]*?http.*\?/, '')) ?? new Map();
}
