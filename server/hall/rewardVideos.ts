import { CReqADInfoMsgPara, CReqGetADRewardMsgPara } from '@/protocol/lobby/ads';
import type { Account } from '../accounts/Account';
import { countToday, useToday } from '../accounts/today';
import { MATCH_VIDEO, SIGN_IN, useVoucher } from '../accounts/vouchers';
import type { Servers } from '../Servers';
import { COINS, NOT_AVAILABLE } from './answers';

/** What a video pays for. */
const forVideos = [SIGN_IN, MATCH_VIDEO];

/** Coins for a watched video: the same again after a sign-in, and a few times a day after a match. */
export function serveRewardVideos(servers: Servers): void {
  const { hall, accounts, catalogue, calendar, settings } = servers;

  const { perDay } = settings.tables.video;
  const matchVideosLeft = (account: Readonly<Account>) =>
    perDay - countToday(account, MATCH_VIDEO, calendar.today);

  hall.answer(CReqADInfoMsgPara, ({ Token }, { uin }) => {
    const account = accounts.get(uin);
    const voucher = account?.vouchers.find(({ token }) => token === Token.tvalue);
    if (!account || !voucher || !forVideos.includes(voucher.purpose)) return { ResultID: NOT_AVAILABLE };
    const reward = { ItemID: voucher.id, ItemType: COINS, ItemCount: voucher.count };
    const [TotalTime, LeftNum] =
      voucher.purpose === MATCH_VIDEO ? [perDay, matchVideosLeft(account)] : [1, 1];
    return { ResultID: 0, TotalTime, LeftNum, RewardInfoList: [reward] };
  });

  hall.answer(CReqGetADRewardMsgPara, ({ Token }, { uin }) =>
    accounts.change([uin], (account) => {
      const voucher = useVoucher(account, forVideos, Token.tvalue);
      const isPaid =
        voucher &&
        (voucher.purpose !== MATCH_VIDEO || useToday(account, MATCH_VIDEO, perDay, calendar.today));
      if (!isPaid) return { ResultID: NOT_AVAILABLE };
      catalogue.give(account, voucher.id, voucher.count);
      const reward = { ItemID: voucher.id, ItemType: COINS, ItemCount: voucher.count };
      return { ResultID: 0, RewardInfoList: [reward] };
    }),
  );
}
