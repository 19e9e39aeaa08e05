import { GoodsCfgId } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { toast } from '@/core/ui/toast';
import { ServerTime } from '@/core/util/ServerTime';
import { claimOwed, settleDoubts } from '@/hall/claims';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { Goods } from '@/protocol/goods';
import { textOf } from '@/text';
import { isSkin, showInTurn, type Won } from './winnings';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** After a lost answer: whoever keeps what a claim can change asks for it anew. */
    AskAnew: undefined;
  }
}

const DAY = 24 * 60 * 60;

/** What the player has of each thing; of skins the days that are left, of those for ever one. */
export type Belongings = ReadonlyMap<number, number>;

const backpack = () => DataModelManager.getModel('BackpackDataModel');

export function belongings(): Belongings {
  const { Bean, Gem } = DataModelManager.getModel('PersonalInfoModel');
  const daysLeft = (until: number) => (until < 0 ? 1 : Math.round((until - ServerTime.now() / 1000) / DAY));
  const items = backpack()
    .getAll()
    .map(({ itemID, num, validTime }) => [itemID, isSkin(itemID) ? daysLeft(validTime) : num] as const);
  return new Map([...items, [GoodsCfgId.Gold, Bean], [Goods.gems, Gem]]);
}

/** What the player had when an answer was lost, until it is known what became of that request. */
let before: Belongings | undefined;
let owner: unknown;
let isAsking = false;

/**
 * From now on nobody loses sight of what he paid for: when the answer to a purchase or a claim is lost, the player is
 * told so, and shown what he has got as soon as the hall can say it. Called after each login.
 */
export function followLostAnswers(): void {
  MessageCenter.addListen(followLostAnswers, onAnswerLost, MessageIDS.MsgID_AnswerLost);
  MessageCenter.addListen(followLostAnswers, askHowThingsStand, MessageIDS.MsgID_HallIsBack);
  const { uin } = MirvoFacade.getCore().playerInfo;
  if (owner !== uin) {
    before = undefined;
    isAsking = false; // nobody hears what the last player has asked
  }
  owner = uin;
  claimOwed(askHowThingsStand);
}

function onAnswerLost(): void {
  before ??= belongings();
  toast(textOf('Tips.Tips_Netword_Fail_TryReconnect'));
  askHowThingsStand();
}

/** Goes on with the next return of the link when an answer is lost again. */
function askHowThingsStand(): void {
  if (!before || isAsking || !MirvoFacade.getCore().isHallFerrinOpened()) return;
  isAsking = true;
  askBelongings((areKnown) => {
    isAsking = false;
    if (areKnown) showGained();
  });
}

/** Asks what the player has now; `areKnown` is false when the hall does not tell it. */
export function askBelongings(done: (areKnown: boolean) => void): void {
  OnOnlyRefreshCoins((coins) => backpack().getBackpackData((items) => done(coins === 0 && items === 0)));
}

function showGained(): void {
  const had = before;
  if (!had) return;
  const gained: Won[] = [...belongings()]
    .map(([id, count]) => ({ id, count: count - (had.get(id) ?? 0) }))
    .filter(({ count }) => count > 0);
  if (settleDoubts(gained.length > 0, askHowThingsStand)) return;
  before = undefined;
  SceneManager.whenInLobby(() => showInTurn(gained));
  MessageCenter.sendMessage(MessageIDS.MsgID_AskAnew, undefined, false);
}
