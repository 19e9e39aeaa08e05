import {
  CReqAddItemMsgPara,
  E_TARVO_ITEM_TYPE,
  EXP_LIMIT_OF_TODAY,
  RequestExpID,
} from '@/protocol/lobby/common';
import { useToday } from '../accounts/today';
import type { Servers } from '../Servers';
import { NOT_AVAILABLE } from './answers';

/** Experience for telling others. */
export function serveSharing(servers: Servers): void {
  const { hall, accounts, calendar, settings } = servers;

  hall.answer(CReqAddItemMsgPara, ({ ConfigID }, { uin }) => {
    const { experience, perDay } = settings.sharing;
    const isKnown = Object.values<number>(RequestExpID).includes(ConfigID.tvalue);
    if (!isKnown) return { ResultID: NOT_AVAILABLE };
    return accounts.change([uin], (account) => {
      if (!useToday(account, 'shared success', perDay, calendar.today))
        return { ResultID: EXP_LIMIT_OF_TODAY };
      account.experience += experience;
      const gain = { ItemID: 0, ItemType: E_TARVO_ITEM_TYPE.E_TARVO_EXP_TYPE, ItemCount: experience };
      return { ResultID: 0, ItemConfigList: [gain] };
    });
  });
}
