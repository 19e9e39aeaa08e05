import { CNotifyUpdatePlatFriendListMsgPara, MAX_PLAT_FRIEND_NUM } from '@/protocol/lobby/friends';
import { withAnswer } from '../hosts/Host';
import type { Servers } from '../Servers';

const namedKey = (uin: number) => `named/${uin}`;

/**
 * Friends at the host, which tells them itself, or has the game name them. Anybody can name anybody: they are friends when
 * each has named the other.
 */
export function servePlatformFriends({ hall, accounts, store, hostOf, log }: Servers): void {
  /** Whom somebody has named, by the host's ids: who came to the game later is among them, too. */
  const hasNamed = (uin: number, other: number) => {
    const named = store.get<(string | number)[]>(namedKey(uin)) ?? [];
    // Former releases kept the ids of players.
    return named.includes(other) || named.includes(accounts.get(other)?.openId ?? other);
  };

  const befriend = (uin: number, accountType: number, openIds: readonly string[]) => {
    const named = new Set(openIds.flatMap((openId) => accounts.uinOf(accountType, openId) ?? []));
    named.delete(uin);
    const friends = [...named].filter((other) => hasNamed(other, uin));
    const former = accounts.get(uin)?.platformFriends ?? [];
    const lost = former.filter((other) => !friends.includes(other) && accounts.has(other));
    const won = friends.filter((other) => !former.includes(other));
    store.transaction(() => {
      store.put(namedKey(uin), [...new Set(openIds)]);
      accounts.change([uin, ...lost, ...won], (account, ...others) => {
        account.platformFriends = friends;
        for (const other of others) {
          const rest = other.platformFriends.filter((one) => one !== uin);
          other.platformFriends = won.includes(other.uin) ? [...rest, uin] : rest;
        }
      });
    });
  };

  // Nothing answers it.
  hall.serve(
    CNotifyUpdatePlatFriendListMsgPara.MsgID,
    CNotifyUpdatePlatFriendListMsgPara,
    ({ PlatOpenID }, { uin }) => {
      const openIds = PlatOpenID.tvalue.slice(0, MAX_PLAT_FRIEND_NUM);
      const { accountType, openId, isGuest } = accounts.copyOf(uin);
      // Nobody knows a guest, and he could leave any list behind.
      if (isGuest) return undefined;
      // The application names nobody: its host does.
      const named = openIds.length > 0 ? openIds : (hostOf(accountType)?.friendsOf?.(openId) ?? []);
      const told = withAnswer(named, (ids) => accounts.has(uin) && befriend(uin, accountType, ids));
      if (told instanceof Promise) {
        // They stay as they were until the next login.
        told.catch((error) => log('error', `the host does not tell the friends of player ${uin}: ${error}`));
      }
      return undefined;
    },
  );
}
