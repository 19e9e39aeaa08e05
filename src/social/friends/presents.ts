import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { MAX_BATCH_PRESENT_NUM, PRESENT_RESULT } from '@/protocol/lobby/ranking';
import { textOf } from '@/text';
import type { FriendObj } from '../FriendsInfoModel';

// Coins that friends send each other. They cost the sender nothing, but their number is limited.

const social = () => DataModelManager.getModel('FriendsInfoModel');
const tell = (text: string, values?: Record<string, string | number>) => toast(textOf(text, values));

const LIMIT = 'FriendSystem.Friend_sendcoins_fail';
const refusals: { readonly [result: number]: string } = {
  [PRESENT_RESULT.LIMIT_OF_TODAY]: LIMIT,
  [PRESENT_RESULT.FAILED]: 'AlertText.Game_leaderboard_sendBean_fail',
};

/** Sends coins to a friend, who counts as served unless nothing answers. */
export function sendCoins(friend: FriendObj, changed: () => void): void {
  if (social().leftPresentNum <= 0) {
    tell(LIMIT);
    return;
  }
  const mark = (canSend: boolean) => {
    friend.isCanSendPresent = canSend;
    changed();
  };
  mark(false);
  MirvoFacade.getHallManager().sendFriendBean([friend.uin], (_result, answer) => {
    if (!answer) {
      mark(true);
      return;
    }
    const { Result, LeftPresentNum } = answer;
    social().leftPresentNum = LeftPresentNum.tvalue;
    if (Result.tvalue === 0) {
      social().notePresent(friend.uin);
      changed();
      tell('FriendSystem.Friend_sendcoins_succeed', { name: friend.nickName });
    } else {
      const refusal = refusals[Result.tvalue];
      if (refusal) tell(refusal);
    }
  });
}

/** Those who can be sent coins now, as many as the day's limit and one request allow. */
export function receivers(friends: readonly FriendObj[]): FriendObj[] {
  const most = Math.min(Math.max(0, social().leftPresentNum), MAX_BATCH_PRESENT_NUM);
  return friends.filter(({ isCanSendPresent }) => isCanSendPresent).slice(0, most);
}

/** Sends coins to all friends of a list who can get some. */
export function sendCoinsToAll(friends: readonly FriendObj[]): void {
  if (social().leftPresentNum <= 0) {
    tell(LIMIT);
    return;
  }
  const uins = receivers(friends).map(({ uin }) => uin);
  if (uins.length === 0) {
    tell('FriendSystem.Friend_collectandsendall_nofirendtosend');
    return;
  }
  MirvoFacade.getHallManager().sendFriendBean(uins, (_result, answer) => {
    const result = answer?.Result.tvalue;
    if (result === 0) {
      const num = uins.length * social().presentBeanNum;
      tell('FriendSystem.Friend_collectandsendall_succeed', { num });
      social().refreshFriends();
    } else if (result === PRESENT_RESULT.LIMIT_OF_TODAY) tell(LIMIT);
  });
}
