import { msgid } from '@/protocol/msgid';
import { CNotifyMsgNum, MailTag, MsgStat, ShowType } from '@/protocol/platform/postSvr';
import type { Amount } from './hall/goods';
import type { Hall } from './hall/Hall';
import type { World } from './Servers';
import { secondsOf } from './times';

/** In each of the two boxes. */
const MOST_MAILS = 200;

export interface Mail {
  id: number;
  tag: number;
  /** A value of `MsgStat`. */
  state: number;
  time: number;
  /** What the client shows; each at most 128 bytes. */
  texts: string[];
  /** What whoever takes it gets, once. */
  goods: Amount[];
}

interface Box {
  lastId: number;
  mails: Mail[];
}

const keyOf = (uin: number) => `mail/${uin}`;

/** Where a mail of the operators tells what it brings. */
const PRIZES = 8;
const prizesOf = (goods: readonly Amount[]) => goods.map(({ id, num }) => `${id},${num}`).join(';');

/** Has a mail bring also what another one has brought. */
function addGoods(mail: Mail, goods: readonly Amount[]): void {
  const sums = new Map(mail.goods.map(({ id, num }) => [id, num]));
  for (const { id, num } of goods) sums.set(id, (sums.get(id) ?? 0) + num);
  mail.goods = Array.from(sums, ([id, num]) => ({ id, num }));
  mail.texts[PRIZES] = prizesOf(mail.goods);
}

/** Players to whom somebody has written beside the servers: these tell them, if they are there. */
const WRITTEN = 'written/';

/** Writes mails while the servers run, or before they start. */
export const mailsBeside = ({ store, clock }: Pick<World, 'store' | 'clock'>): Mails =>
  new Mails({ store, clock, hall: { notify: (uin) => store.put(WRITTEN + uin, true) } });

/** The mails of all players, apart from their records: they are long, and rarely needed. */
export class Mails {
  constructor(private readonly servers: Pick<World, 'store' | 'clock'> & { hall: Pick<Hall, 'notify'> }) {}

  of(uin: number): Mail[] {
    return this.box(uin).mails;
  }

  /**
   * Puts a mail into a player's box and tells him. A full box loses its oldest mail, the other box none. What that has
   * brought comes with the next one; of presents there are more than can be taken.
   */
  send(uin: number, tag: number, texts: string[], goods: Amount[]): void {
    const { store, clock } = this.servers;
    const time = secondsOf(clock);
    const mail = store.transaction(() => {
      const box = this.box(uin);
      const sent: Mail = { id: ++box.lastId, tag, state: MsgStat.ST_MSG_UNREAD, time, texts, goods };
      const [oldest, ...others] = box.mails.filter((mail) => mail.tag === tag);
      const lost = others.length + 1 >= MOST_MAILS ? oldest : undefined;
      if (lost?.goods.length && tag === MailTag.system) addGoods(others[0] ?? sent, lost.goods);
      box.mails = [...box.mails.filter((mail) => mail !== lost), sent];
      store.put(keyOf(uin), box);
      return sent;
    });
    this.tell(uin, mail);
  }

  /** Tells players of what was written to them beside the servers. */
  tellWritten(): void {
    const { store } = this.servers;
    for (const key of store.keys(WRITTEN)) {
      const uin = Number(key.slice(WRITTEN.length));
      const mail = this.of(uin).at(-1);
      if (mail) this.tell(uin, mail);
      store.remove(key);
    }
  }

  private tell(uin: number, mail: Mail): void {
    const summary = {
      m_iMsgID: mail.id,
      m_iMsgServiceTag: mail.tag,
      m_iShowType: ShowType.ST_MSGBOX,
      m_uiMsgStat: mail.state,
      m_iMsgGenTime: mail.time,
    };
    this.servers.hall.notify(
      uin,
      msgid.ID_S2C_NOTIFE_MSGNUM,
      new CNotifyMsgNum().fill({ m_unUin: uin, m_astMsg: [summary] }),
    );
  }

  /** A mail from the operators: title, text and goods. One of the game's own also has a `MailReason`. */
  sendNews(uin: number, title: string, text: string, goods: Amount[], reason = ''): void {
    const time = String(secondsOf(this.servers.clock));
    const texts = [title, text, '', time, '', '', '0', '', prizesOf(goods), reason, ''];
    this.send(uin, MailTag.system, texts, goods);
  }

  /** Sets the state of mails; gives those that there are. */
  mark(uin: number, ids: readonly number[], state: number): Mail[] {
    const { store } = this.servers;
    return store.transaction(() => {
      const box = this.box(uin);
      const marked = box.mails.filter(({ id }) => ids.includes(id));
      for (const mail of marked) mail.state = state;
      store.put(keyOf(uin), box);
      return marked;
    });
  }

  /** Takes the mails of a box with these ids out; gives them. */
  take(uin: number, tag: number, ids: readonly number[]): Mail[] {
    const { store } = this.servers;
    return store.transaction(() => {
      const box = this.box(uin);
      const isTaken = (mail: Mail) => mail.tag === tag && ids.includes(mail.id);
      const taken = box.mails.filter(isTaken);
      store.put(keyOf(uin), { ...box, mails: box.mails.filter((mail) => !isTaken(mail)) });
      return taken;
    });
  }

  private box(uin: number): Box {
    return this.servers.store.get<Box>(keyOf(uin)) ?? { lastId: 0, mails: [] };
  }
}
