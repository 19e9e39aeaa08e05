import type { ChatMsgInfo } from '../MainChatModel';

/** Where gifts are given; a conversation's key is that of `getFriendKey`. */
export const GiftChatChannel = { WORLD: 'WORLD', LOCAL: 'LOCAL', TEAM: 'TEAM', FRIEND: 'FRIEND' } as const;

const { WORLD, LOCAL, FRIEND } = GiftChatChannel;

export const getFriendKey = (uin: number) => `${FRIEND}${uin}`;

/** Gifts that wait for their scene, by the place where they were given. */
export class GiftQueues {
  private readonly queues = new Map<string, ChatMsgInfo[]>();
  private shown = '';

  /** Goes over to another place. What came there meanwhile is shown among friends only. */
  choose(key: string): void {
    const isFriend = this.shown.startsWith(FRIEND);
    if (isFriend && key === this.shown) return;
    if (isFriend) this.queues.delete(this.shown);
    if (key === WORLD || key === LOCAL) this.queues.delete(key);
    this.shown = key;
  }

  add(key: string, gift: ChatMsgInfo): void {
    this.queues.set(key, [...(this.queues.get(key) ?? []), gift]);
  }

  /** Takes the next gift of the place that is on display. */
  next(): ChatMsgInfo | undefined {
    return this.queues.get(this.shown)?.shift();
  }
}
