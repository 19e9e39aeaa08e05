import { Goods } from '@/protocol/goods';
import { CReqLookAdGetRewardMsgPara, TARVO_LOOKAD_REQUUEST_TYPE } from '@/protocol/lobby/activityCenter';
import { addItem } from '../accounts/items';
import { countToday, useToday } from '../accounts/today';
import type { Servers } from '../Servers';
import { NOT_AVAILABLE, PROPS } from './answers';

/** Gems for ads. */
export function serveGemAds(servers: Servers): void {
  const { hall, accounts, calendar, settings } = servers;

  hall.answer(CReqLookAdGetRewardMsgPara, ({ Type }, { uin }) => {
    const { perDay, gems } = settings.gemAds;
    const isClaim = Type.tvalue === TARVO_LOOKAD_REQUUEST_TYPE.EN_TARVO_GET_LOOKAD_REWARD;
    const answer = accounts.change([uin], (account) => {
      const isPaid = isClaim && useToday(account, 'gem ads', perDay, calendar.today);
      if (isPaid) addItem(account, Goods.gems, gems);
      return {
        ResultID: isClaim && !isPaid ? NOT_AVAILABLE : 0,
        MaxLookNum: perDay,
        LeftNum: perDay - countToday(account, 'gem ads', calendar.today),
        RewardInfoList: [{ ItemID: Goods.gems, ItemType: PROPS, ItemCount: gems }],
      };
    });
    if (isClaim && answer.ResultID === 0) hall.tellItems(uin);
    return answer;
  });
}
