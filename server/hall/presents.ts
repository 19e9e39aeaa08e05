import { Goods } from '@/protocol/goods';
import {
  CReqBatchPresentBeanMsgPara,
  CReqGetMailMsgPara,
  CReqPresentBeanMsgPara,
  MAX_BATCH_PRESENT_NUM,
  MAX_GET_MAIL_NUM,
  PRESENT_RESULT,
} from '@/protocol/lobby/ranking';
import { MailTag } from '@/protocol/platform/postSvr';
import { type Account, isFriendOf, nameOf, portraitOf } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { countToday, useToday } from '../accounts/today';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';

/** The longest text of a mail, in letters that take one byte each. */
const LONGEST_TEXT = 128;

const sentTo = (uin: number) => `present/${uin}`;

/** What a player can still send to friends today, and take from them. */
export function presentsOf({ calendar, settings }: Servers, account: Readonly<Account>) {
  const { today } = calendar;
  const { coins, perDay } = settings.presents;
  const all = new Set([...account.friends, ...account.platformFriends]);
  const friends = [...all].filter((uin) => countToday(account, sentTo(uin), today) > 0);
  return {
    coins,
    leftToSend: perDay - countToday(account, 'presents', today),
    leftToTake: perDay - countToday(account, 'presents taken', today),
    sentTo: friends,
  };
}

/** Coins that friends send each other by mail. They cost the sender nothing. */
export function servePresents(servers: Servers): void {
  const { hall, accounts, mails, missions, store, clock, calendar, settings } = servers;
  const left = (uin: number) => {
    const account = accounts.get(uin);
    const presents = account && presentsOf(servers, account);
    return { LeftPresentNum: presents?.leftToSend ?? 0, LeftGetMailNum: presents?.leftToTake ?? 0 };
  };

  /** 0, or why the friend gets nothing. */
  const send = (uin: number, friend: number): number => {
    const { today } = calendar;
    const { coins, perDay } = settings.presents;
    const result = accounts.change([uin], (account) => {
      // One who has had himself forgotten gets no mail.
      if (!isFriendOf(account, friend) || !accounts.get(friend)) return PRESENT_RESULT.FAILED;
      if (countToday(account, 'presents', today) >= perDay) return PRESENT_RESULT.LIMIT_OF_TODAY;
      if (!useToday(account, sentTo(friend), 1, today)) return PRESENT_RESULT.FAILED;
      useToday(account, 'presents', perDay, today);
      const portrait = portraitOf(account);
      const face = portrait.length > LONGEST_TEXT ? '' : portrait;
      const texts = [face, String(coins), String(uin), nameOf(account), '', '', '', String(secondsOf(clock))];
      mails.send(friend, MailTag.friend, texts, [{ id: Goods.coins, num: coins }]);
      return 0;
    });
    if (result === 0) missions.count(uin, 'friendPresents');
    return result;
  };

  hall.answer(CReqPresentBeanMsgPara, ({ DstUin }, { uin }) => ({
    Result: send(uin, DstUin.tvalue),
    ...left(uin),
  }));

  // It worked when anybody got something.
  hall.answer(CReqBatchPresentBeanMsgPara, ({ DstUin }, { uin }) => {
    const friends = DstUin.tvalue.slice(0, MAX_BATCH_PRESENT_NUM);
    const results = store.transaction(() => friends.map((friend) => send(uin, friend)));
    const isAnySent = results.includes(0);
    return { Result: isAnySent ? 0 : (results[0] ?? PRESENT_RESULT.FAILED), ...left(uin) };
  });

  hall.answer(CReqGetMailMsgPara, ({ MailID }, { uin }) => {
    const { today } = calendar;
    const coins = accounts.change([uin], (account) => {
      const ids = MailID.tvalue.slice(0, MAX_GET_MAIL_NUM);
      const there = new Set(mails.of(uin).flatMap(({ id, tag }) => (tag === MailTag.friend ? id : [])));
      const allowed = ids.filter(
        (id) => there.has(id) && useToday(account, 'presents taken', settings.presents.perDay, today),
      );
      const taken = mails.take(uin, MailTag.friend, allowed).flatMap(({ goods }) => goods);
      const sum = taken.reduce((sum, { num }) => sum + num, 0);
      addCoins(account, sum);
      return sum;
    });
    if (coins > 0) hall.tellCoins(uin);
    return { Result: coins > 0 ? 0 : -1, BeanNum: coins, ...left(uin) };
  });
}
