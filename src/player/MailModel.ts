import { assign } from '@/base/assign';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { FriendMail, Mails, SystemMail } from '@/hall/mail';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { MailTag, MsgStat } from '@/protocol/platform/postSvr';

export interface Prize {
  id: number;
  count: number;
}

/** A mail of the game, with what lies in it. */
export type MailEntry = Omit<SystemMail, 'content'> & {
  content: Omit<SystemMail['content'], 'prizeInfo'> & { prizeInfo: Prize[] };
};

/** The player's mails, the oldest first: those of the game, and the coins that friends sent. */
export class MailModel extends DataModelBase {
  systemMails: MailEntry[] = [];
  friendMails: FriendMail[] = [];

  /** Takes the whole box. Mails with prizes that this version does not know are left out. */
  setSystemMails(mails: Mails<SystemMail>): void {
    const known = Object.values(mails).flatMap((mail) => {
      const prizeInfo = isAward(mail) ? prizesIn(mail.content.prizeInfo) : [];
      return prizeInfo ? [{ ...mail, content: { ...mail.content, prizeInfo } }] : [];
    });
    this.systemMails = known.sort((a, b) => Number(a.content.sendTime) - Number(b.content.sendTime));
  }

  setFriendMails(mails: Mails<FriendMail>): void {
    this.friendMails = Object.values(mails).sort((a, b) => Number(a.content.time) - Number(b.content.time));
  }

  /** Whether there is something to take out of a mail. */
  isAwardMail(mail: MailEntry): boolean {
    return isAward(mail);
  }

  /** Several prizes can be taken at once. */
  isShowSystemAlBtn(): boolean {
    return this.systemMails.some(isAward);
  }

  GetUnreadSystemMailNum(): number {
    return this.systemMails.filter(({ msgStat }) => msgStat === MsgStat.ST_MSG_UNREAD).length;
  }

  isShowSystemDot(): boolean {
    return this.GetUnreadSystemMailNum() > 0;
  }

  /** Something is unread, or coins wait. */
  get isShowMailDot(): boolean {
    return this.isShowSystemDot() || this.friendMails.length > 0;
  }

  /** Asks for the mail; calls back for each of the two boxes that has come. */
  requireMailData(done: () => void = () => {}): void {
    const hall = MirvoFacade.getHallManager();
    hall.storageMailsData(MailTag.system, done);
    hall.storageMailsData(MailTag.friend, done);
  }
}

/** Mails say with 0, or with nothing, that they hold prizes. */
function isAward({ content }: { content: { action: string } }): boolean {
  return Number(content.action.trim()) === 0;
}

/** Prizes as in "40000001,500;452042001,2"; absent when this version cannot show one of them. */
function prizesIn(text: string): Prize[] | undefined {
  const prizes = text.split(';').filter((part) => part !== '');
  const goods = DataModelManager.getModel('GoodsModel');
  const read = prizes.map((prize) => {
    const [id = 0, count = 0] = prize.split(',').map((number) => Number.parseInt(number, 10) || 0);
    return { id, count };
  });
  return read.every(({ id }) => goods.typeGetStyle(id, 'mail')) ? read : undefined;
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    MailModel: MailModel;
  }
}
DataModelManager.register('MailModel', MailModel);

const box = () => DataModelManager.getModel('MailModel');
MessageCenter.addListen(MailModel, (mails) => box().setSystemMails(mails), 'SystemMails');
MessageCenter.addListen(MailModel, (mails) => box().setFriendMails(mails), 'FriendMails');
MessageCenter.addListen(MailModel, () => assign(box(), { systemMails: [], friendMails: [] }), 'LoggedOut');
MessageCenter.addListen(
  MailModel,
  () => box().requireMailData(() => MessageCenter.sendMessage(MessageIDS.MsgID_MailUpdateDot)),
  MessageIDS.MsgID_HallIsBack,
);
