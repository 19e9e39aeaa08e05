/*
 * Asks the server to hand out or delete mails and tells the player how it went. Each request first
 * passes begin, which checks the connection and puts up the loading screen, and each answer takes
 * that screen down before anything else. Goods received end in showItems, which merges them into
 * one reward panel. The number of friends' mails still allowed is kept in RankingModel and renewed
 * from the server's answers.
 */
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import type { FriendMail } from '@/hall/mail';
import { NetworkManager } from '@/hall/NetworkManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { MailEntry } from '@/player/MailModel';
import { MAX_GET_MAIL_NUM } from '@/protocol/lobby/ranking';
import { textOf } from '@/text';

/** Something that came out of a mail. */
interface Item {
  /**
   * Numbers may come as text; showItems converts both fields before adding, as "5" + "5" would
   * otherwise make "55".
   */
  ItemID: number | string;
  ItemNum: number | string;
}

const WAIT = { showDelay: 3, closeTime: 30 };
const LIMIT_TEXT_SIZE = 25;

const hall = () => MirvoFacade.getHallManager();
const windows = () => UIManager.getInstance();
const fail = () => toast(textOf('MailPanel.MailInfo_get_Failure'));

/** Keeps the player waiting while something is asked; false without a connection. */
function begin(): boolean {
  if (!NetworkManager.onlineNetworkCheck()) return false;
  windows().showLoading(WAIT);
  return true;
}

/** Takes coins that friends have sent, the oldest first: so many a day. */
export function collectFromFriends(mails: readonly FriendMail[]): void {
  const ranking = DataModelManager.getModel('RankingModel');
  // Tested before the connection, so a player at the limit is told so without a request.
  if (ranking.LeftGetMailNum < 1) {
    tellLimit();
    return;
  }
  if (!begin()) return;
  // The smallest of three numbers decides. With ten mails and 3 left, the first three go out,
  // provided MAX_GET_MAIL_NUM is no lower.
  const ids = mails.slice(0, Math.min(ranking.LeftGetMailNum, MAX_GET_MAIL_NUM)).map(({ msgID }) => msgID);
  hall().CReqGetMailMsgPara(ids.length, ids, (_result, answer) => {
    windows().hideLoading();
    if (!answer) return;
    // Taken over even when the request was refused, so that the test below can tell a used-up
    // limit from another failure.
    ranking.LeftGetMailNum = answer.LeftGetMailNum.tvalue;
    if (answer.Result.tvalue !== 0) {
      if (ranking.LeftGetMailNum < 1) tellLimit();
      else fail();
      return;
    }
    showItems([{ ItemID: GoodsCfgId.Gold, ItemNum: answer.BeanNum.tvalue }]);
  });
}

function tellLimit(): void {
  const num = CommonCfgModel.getCommonDataByKey<{ GetFriendsMax: number }>('Mail')?.GetFriendsMax ?? 0;
  const hintText = textOf('MailPanel.Mail_firend_Get_limit', { num });
  windows().showTips({ hintText, fontSize: LIMIT_TEXT_SIZE });
}

/** Takes the prizes out of mails of the game. */
export function collectPrizes(mails: readonly MailEntry[]): void {
  const [first] = mails;
  // An empty list ends here, before the loading screen is put up.
  if (!first || !begin()) return;
  const ids = mails.map(({ msgID }) => msgID);
  // One request covers all the mails but carries the service tag of the first.
  hall().reqItemAndUpdateMaili(first.msgServiceTag, 0, ids, (_result, reply) => {
    windows().hideLoading();
    // A reply without a proper item list still counts as success and opens the panel with no
    // goods. No reply at all passes without a message.
    if (reply?.result === 0) showItems(Array.isArray(reply.ItemInfo) ? reply.ItemInfo : []);
    else if (reply) fail();
  });
}

export function deleteMail(mail: MailEntry): void {
  if (!begin()) return;
  // The same request as for prizes, but with the mail's own action; a missing or non-numeric one
  // becomes 0.
  const action = Number(mail.content.action) || 0;
  hall().reqItemAndUpdateMaili(mail.msgServiceTag, action, [mail.msgID], (_result, reply) => {
    windows().hideLoading();
    if (reply && reply.result !== 0) toast(textOf('MailPanel.Mail_delete_Failure'));
  });
}

/** Shows all of it together; what this version does not know is left out. */
function showItems(items: readonly Item[]): void {
  const goods = DataModelManager.getModel('GoodsModel');
  const won = new Map<number, number>();
  for (const { ItemID, ItemNum } of items) {
    const [id, count] = [Number(ItemID), Number(ItemNum)];
    // Amounts of the same goods are added up: 100 and 50 of one id show as a single 150. Goods are
    // tested with the amount of their own entry, not with the sum.
    if (goods.CountGetStyle(id, count)) won.set(id, (won.get(id) ?? 0) + count);
  }
  const rewardInfo = Array.from(won, ([itemId, itemNum]) => ({ itemId, itemNum }));
  windows().CommonOpenReceiveAwardPanel({ rewardInfo });
}
