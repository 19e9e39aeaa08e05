// What players say and give to each other at a table.

import { plainLine } from '@/base/names';
import { goodOfTalk } from '@/protocol/emoji';
import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import { gemGifts } from '@/protocol/goods';
import { isAmount } from '../accounts/items';
import { answer, type Incoming, notice } from '../gateway/messages';
import type { Change } from './Bank';
import type { Guest } from './Guest';

/** So many zeros stand in front of what a player has typed. */
const FILLER = 11;

/** Passes a word on to the whole table; the speaker's game does not show it a second time. */
export function talk(guest: Guest, message: Incoming): undefined {
  const { Type, TalkID, Msg } = message.read(svr.CRequestTalkOnTableBZQ);
  guest.send(answer(message, new svr.CResponseTalkOnTableBZQ()));
  const { table } = guest;
  if (!table) return;
  const isPaid = Type.tvalue === svr.TALK_TYPE.ETT_EMOJ_USE_ITEM;
  if (isPaid && !table.house.owns(guest.profile.uin, goodOfTalk(TalkID.tvalue))) return;
  const said = new svr.CNotifyTableMsgsParaBZQ().fill({
    TableID: table.id,
    RoomID: table.room.id,
    SrcPlayerId: guest.id,
    Type: Type.tvalue,
    TalkID: TalkID.tvalue,
    Msg: plainLine(Msg.tvalue),
    Nick: guest.profile.name,
  });
  const text = said.Msg.tvalue.slice(FILLER);
  if (Type.tvalue === svr.TALK_TYPE.ETT_TEXT) table.house.said(guest.profile.uin, text);
  table.tellAll(notice(svr.MSGID_S2C_BZQ_PUSHTABLEMSGS, said));
}

export interface Gift {
  /** One for each way to pay. Older games name none, and pay the first. */
  prices: Change[];
  charm: number;
}

interface Row {
  id: number;
  NewGiftId: number;
  giftCount: number;
  /** Holds the digits of what it is paid with. */
  buyType?: string | number;
  itemLevel: { level: { charm: string }[] };
}

const [FOR_COINS, FOR_GEMS] = ['1', '2'];

/** Every gift by both of its ids: for one throw, and for several. */
export function giftsOf(read: <Table>(name: string) => Table): ReadonlyMap<number, Gift> {
  const gifts = new Map<number, Gift>();
  const coins = (count: number) => ({ coins: -svr.giftPrices.coin * count });
  const gems = (count: number) => ({ gems: -svr.giftPrices.gem * count });
  for (const { id, NewGiftId, giftCount, buyType, itemLevel } of read<Row[]>('CharmGift')) {
    if (!isAmount(giftCount)) throw new Error(`gift ${id} has a number that is no whole number`);
    const ways = String(buyType ?? FOR_COINS);
    const prices: Change[] = [];
    if (ways.includes(FOR_COINS)) prices.push(coins(giftCount));
    if (ways.includes(FOR_GEMS)) prices.push(gems(giftCount));
    const gift = { prices, charm: Number(itemLevel.level[0]?.charm) };
    gifts.set(id, gift).set(NewGiftId, gift);
  }
  for (const { id, NewGiftId, giftCount } of gemGifts) {
    // A table may have them, too.
    if (gifts.has(id)) continue;
    const gift = { prices: [gems(giftCount)], charm: 1 };
    gifts.set(id, gift).set(NewGiftId, gift);
  }
  return gifts;
}

const {
  ERR_GIVEGIFT_NOT_FOUND_TABLE: noTable,
  ERR_GIVEGIFT_NOT_FOUND_DST_PLAYER: nobody,
  ERR_GIVEGIFT_INVAILD_ITEM_ID: noGift,
  ERR_GIVEGIFT_SO_NOT_ALLOW_CHARGE_MONEY: tooPoor,
} = GameSvrErrorCode;
const { ERR_GIVEGIFT_OTHER_PRICE: otherPrice } = svr;

const amountOf = ({ coins = 0, gems = 0 }: Change) => -coins - gems;

export function giveGift(guest: Guest, message: Incoming): undefined {
  const { DstUin, ItemID, Price } = message.read(svr.CRequestGiveGiftOnTableBZQPara);
  const { table, profile } = guest;
  const gift = table?.house.gifts().get(ItemID.tvalue);
  const receiver = table?.guests.find((other) => other?.profile.uin === DstUin.tvalue);
  // What a computer player is given costs nothing: the giver's game shows it by itself.
  const isPerson = receiver !== undefined && !receiver.isComputer && receiver !== guest;
  const cost = gift?.prices.find((each) => amountOf(each) === Price.tvalue) ?? gift?.prices[0];
  const price = cost ? amountOf(cost) : 0;
  const isOther = Price.tvalue >= 0 && Price.tvalue !== price;
  const refusal = !table ? noTable : !cost ? noGift : !isPerson ? nobody : isOther ? otherPrice : 0;
  const isPaid = !refusal && gift && cost && table?.house.bank.change(profile.uin, cost);
  const Result = isPaid ? 0 : refusal || (cost?.gems ? svr.ERR_GIVEGIFT_LACK_GEM : tooPoor);
  guest.send(answer(message, new svr.CReponseGiveGiftOnTableBZQPara().fill({ Result, Price: price })));
  if (!isPaid || !table) return;
  table.house.paid(profile.uin, cost.gems !== undefined);
  const given = new svr.CNotifyGiveGiftOnTableBZQPara().fill({
    TableID: table.id,
    RoomID: table.room.id,
    SrcUin: profile.uin,
    DstUin: DstUin.tvalue,
    ItemID: ItemID.tvalue,
    DstCharmChg: gift.charm,
    SrcNickName: profile.name,
    SrcAccountType: profile.accountType ?? 0,
    SrcClientType: profile.clientType ?? 0,
  });
  table.tellAll(notice(svr.MSGID_S2C_BZQ_NOTIFY_GIVE_GIFT_ONTABLE, given));
}
