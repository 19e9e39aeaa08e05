/*
 * Draws one row of the mail list, either a friend's coins or a mail of the game, and handles
 * presses on it. showFriend and showSystem each store their mail, clear the other kind and pass
 * the common parts to show. Presses then look at which of the two is set and either collect or
 * open the details. Opening an unread mail also marks it as read on the server.
 */
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, clock, type GameNode, registerComponent, Sprite } from '@/engine';
import type { FriendMail } from '@/hall/mail';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { MailEntry, Prize } from '@/player/MailModel';
import { MsgStat } from '@/protocol/platform/postSvr';
import { setIcon } from '@/shop/showGoods';
import { runAs, textOf } from '@/text';
import { collectFromFriends, collectPrizes } from './collect';
import { wordsOf } from './wordsOf';

/** Prizes that a row has room for. */
const SLOTS = 3;

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long ago something was, in seconds since 1970. */
function ageOf(time: number): string {
  // The clock counts milliseconds, mails count seconds. A time slightly ahead of the clock gives a
  // negative age and reads as now.
  const gone = Math.round(clock.now() / 1000) - time;
  if (gone <= MINUTE) return textOf('Mail.Now');
  // Upper bounds belong to the smaller unit: 3600 seconds are 60 minutes, 3601 are 1 hour, 86400
  // are 24 hours and 86401 are 1 day. Parts of a unit are dropped.
  const [unit, name] = gone <= HOUR ? [MINUTE, 'Min'] : gone <= DAY ? [HOUR, 'Hour'] : [DAY, 'Day'];
  return `${Math.floor(gone / Number(unit))}${textOf(`label_text.Item_Duration_${name}`)}`;
}

/** Addresses of photos are too long for a mail, but the friend is known. */
function portraitOf(uin: number): string {
  // Gives an empty string when the sender is in neither list. Game friends are searched first and
  // win if someone is in both.
  const { gameFriendsList, fbFriendsList } = DataModelManager.getModel('FriendsInfoModel');
  return [...gameFriendsList, ...fbFriendsList].find((friend) => friend.uin === uin)?.headUrl ?? '';
}

/** A mail in the list. */
export class MailItem extends BoundComponent {
  _Head!: GameNode;
  _Award!: GameNode;
  _Notice!: GameNode;
  _Title!: GameNode;
  _Time!: GameNode;
  _Unread!: GameNode;
  _ButtonText!: GameNode;
  _Prizes!: GameNode;

  /**
   * At most one of these two is set. A row can be filled again with the other kind, so each show
   * method clears the field it does not use; a leftover friend would win in the press handlers.
   */
  private friend?: FriendMail;
  private mail?: MailEntry;

  /** Coins of a friend. */
  showFriend(mail: FriendMail): void {
    this.friend = mail;
    this.mail = undefined;
    const { nickName, profile, beanNum, time, uin } = mail.content;
    const gift = textOf('MailPanel.MailInfo_firend_Gift');
    // A gift text that begins with an apostrophe, such as "'s gift", joins the name directly; any
    // other gets a space between.
    const title = runAs(gift, nickName + (gift.startsWith("'") ? gift : ` ${gift}`));
    this.show(this._Head, title, Number(time), 'Mail_collect', [
      { id: GoodsCfgId.Gold, count: Number(beanNum) },
    ]);
    const head = this._Head.getComponent(Sprite);
    // An empty profile counts as missing here, which is why this is not a test for undefined
    // alone.
    if (head) HeadAtlasModel.setPlayerHead(head, profile || portraitOf(Number(uin)));
    this._Unread.active = false;
  }

  /** A mail of the game. */
  showSystem(mail: MailEntry): void {
    this.mail = mail;
    this.friend = undefined;
    const { sendTime, prizeInfo } = mail.content;
    // Reads this.mail, so the assignment above has to come first.
    const { isAward } = this;
    const button = isAward ? 'Mail_collect' : 'Mail_check';
    const icon = isAward ? this._Award : this._Notice;
    this.show(icon, wordsOf(mail).title, Number(sendTime), button, prizeInfo);
    this._Unread.active = mail.msgStat === MsgStat.ST_MSG_UNREAD;
  }

  private show(icon: GameNode, title: string, time: number, button: string, prizes: readonly Prize[]): void {
    // The three icons share one place; showing one hides the other two.
    for (const one of [this._Head, this._Award, this._Notice]) one.active = one === icon;
    setText(this._Title, title);
    setText(this._Time, ageOf(time));
    setText(this._ButtonText, textOf(`MailPanel.${button}`));
    const goods = DataModelManager.getModel('GoodsModel');
    for (const [index, slot] of this._Prizes.children.entries()) {
      // Slots go by the prize's position. A prize without a style leaves its own slot hidden and
      // the next ones do not move up; prizes past the third are not shown.
      const prize = index < SLOTS ? prizes[index] : undefined;
      const style = prize && goods.typeGetStyle(prize.id, 'mail');
      slot.active = !!style;
      if (!style) continue;
      setIcon(slot.find('Icon')?.getComponent(Sprite), style);
      const count = slot.find('Count');
      if (count) setText(count, `x${FormatCoins2(prize.count)}`);
    }
  }

  /**
   * False for a friend's mail, since mail is then undefined.
   */
  private get isAward(): boolean {
    return !!this.mail && DataModelManager.getModel('MailModel').isAwardMail(this.mail);
  }

  /** The row itself: what a mail has to say comes before what it holds. */
  _onRowTouchEnd(): void {
    if (this.friend) collectFromFriends([this.friend]);
    else if (this.mail?.content.mailBody) this.openDetails(this.mail);
    else if (this.mail) collectPrizes([this.mail]);
  }

  /**
   * Unlike the row, the button puts prizes first: an award with a text is collected straight away,
   * while a press on its row opens the text.
   */
  _onButtonTouchEnd(): void {
    if (this.friend) collectFromFriends([this.friend]);
    else if (this.mail && this.isAward) collectPrizes([this.mail]);
    else if (this.mail) this.openDetails(this.mail);
  }

  private openDetails(mail: MailEntry): void {
    if (mail.msgStat === MsgStat.ST_MSG_UNREAD) {
      MirvoFacade.getHallManager().readMails(mail.msgID, (result) => {
        // On failure the mail stays unread here as well, so opening it again repeats the request.
        if (result !== 0) return;
        mail.msgStat = MsgStat.ST_MSG_READ;
        // By the time the answer comes the row may show another mail, whose dot must stay. For the
        // same mail the dot goes off, and a dot already off is never switched on.
        this._Unread.active &&= this.mail !== mail;
        MessageCenter.sendMessage(MessageIDS.MsgID_MailUpdateDot);
      });
    }
    // Opens at once, without waiting for the mark to reach the server.
    UIManager.getInstance().ShowWindow(windowID.WindowID_MailInfo, mail);
  }
}
registerComponent('MailItem', MailItem);
