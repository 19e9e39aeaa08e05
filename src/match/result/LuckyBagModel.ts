import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { PopupsController } from '@/core/ui/PopupsController';
import { tell } from '@/core/ui/tell';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { clock, environment, randomInt } from '@/engine';
import { unescapeToken } from '@/hall/welfare';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import type { CRspGetADReward, CRspQueryADInfo } from '@/protocol/lobby/welfare';
import { textOf } from '@/text';
import { currentMatch } from '../state/currentMatch';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The offer that the window shows, a value of `CoinOffer`. */
    WindowID_FuDaiPanel: number;
    WindowID_DiBaoPanel: number;
  }
}

/** The numbers of the offers at the welfare service. */
export const CoinOffer = {
  shareWin: 4521003,
  shareLoser: 4521004,
  adsWin: 4522003,
  adsLoser: 4522004,
  shareDiBaoIos: 4521001,
  shareDiBaoAndroid: 4521002,
  adsDibaoIos: 4522001,
  adsDibaoAndroid: 4522002,
} as const;

/** How an offer is earned: by sharing the game, or by watching a video. */
export const FuDaiType = { SHARE: 1, ADS: 2 } as const;

/** An offer in the common table. */
interface OfferRow {
  id: number;
  /** A value of `FuDaiType`. */
  type: number;
  /** A lucky bag is for players with at least so many coins, relief for those with less. */
  showCondition: number;
  /** In the application on Android and on iOS, and in the Instant Games host on both. */
  isShow: readonly boolean[];
  /** Chance in percent after a match in a room, and that in the Instant Games host. */
  showOdds?: readonly { id: number; odds: number; oddsFb?: number }[];
}

interface Offers {
  /** Seconds in which a shared link must be opened. */
  shareTime: number;
  item: readonly OfferRow[];
}

/** What the service has told of an offer. */
export interface OfferState {
  /** 1 for an amount between the first two, else the first. */
  rewardType: number;
  coins: readonly number[];
  remainNum: number;
  /** Goes into the shared link, and brings the reward when that is opened. */
  token: string;
}

const { WindowID_FuDaiPanel, WindowID_DiBaoPanel } = windowID;
/** What follows on a match before a lucky bag. */
const earlier = [
  windowID.WindowID_ShareGamePanel,
  windowID.WindowID_LevelUpPanel,
  windowID.WindowID_AdConfirmAlert,
];

const hall = () => MirvoFacade.getHallManager();
const windows = () => UIManager.getInstance();
const session = () => DataModelManager.getModel('SessionModel');
const game = () => DataModelManager.getModel('GameInfoModel');
const isAndroid = () => environment.system === 'android';
const tooFewCoins = () => textOf('AlertText.Common_Scene_Online_LessCoins');
const howToCollect = () => textOf('LuckyBag.Clearing_Share_Finish', { num: LuckyBagModel.getShareTime() });

const bags = () => CommonCfgModel.getCommonDataByKey<Offers>('clearing_the_bag');
const reliefs = () => CommonCfgModel.getCommonDataByKey<Offers>('diBao');
const rowOf = (offers: Offers | null, id: number) => offers?.item.findLast((row) => row.id === id);

const states = new Map<number, OfferState>();
/** No relief for a video is left today. */
let isDiBaoOver = false;

/** Coins that a player earns by sharing the game or by a video: a lucky bag after a match, and relief for the poor. */
export const LuckyBagModel = {
  /** Relief is offered because the player could not pay for the match that he is in. */
  isShowNotEnoughCoins: false,

  /** Seconds in which a shared link must be opened. */
  getShareTime: (): number => bags()?.shareTime ?? 0,
  getState: (id: number): OfferState | undefined => states.get(id),
  /** Whether an offer is earned by sharing. */
  isShared: (id: number): boolean => (rowOf(bags(), id) ?? rowOf(reliefs(), id))?.type === FuDaiType.SHARE,

  // The lucky bag

  /** Offers a bag after an online match, now and then. */
  showFuDai(hasWon: boolean): void {
    if (LuckyBagModel.isUiShow()) return;
    const id = hasWon ? CoinOffer.shareWin : CoinOffer.shareLoser;
    const row = rowOf(bags(), id);
    if (!row) return;
    const offerVideo = () => LuckyBagModel.reqQueryADInfo(hasWon);
    if (isBagDue(row)) askForLink(id, () => showBag(id), offerVideo);
    else offerVideo();
  },

  /** Offers a bag for a video. */
  reqQueryADInfo(hasWon: boolean): void {
    const id = hasWon ? CoinOffer.adsWin : CoinOffer.adsLoser;
    const row = rowOf(bags(), id);
    if (!row || !isBagDue(row)) return;
    const isWanted = noteMatch();
    hall().reqQueryADInfo(id, (_result, answer) => {
      if (isGranted(answer) && keep(id, answer).remainNum > 0 && isWanted()) showBag(id);
    });
  },

  /** Whether there is no place for a bag now. */
  isUiShow(): boolean {
    const isForStake = game().isOnlineGame() && !game().isPrivateRoom();
    return !isForStake || earlier.some((id) => windows().GetWindow(id));
  },

  // Relief

  /**
   * Offers coins to a player who has too few; `isRefused` when a match has just refused him for that, `isAwaited` when he
   * has touched "Start" and waits for what comes of it.
   */
  showDiBao(isRefused = false, isAwaited = false): void {
    LuckyBagModel.isShowNotEnoughCoins = isRefused;
    const id = isAndroid() ? CoinOffer.shareDiBaoAndroid : CoinOffer.shareDiBaoIos;
    const row = rowOf(reliefs(), id);
    if (!row) return;
    const offerVideo = () => LuckyBagModel.reqQueryDiBaoADInfo(false, isAwaited);
    if (!isReliefDue(row)) offerVideo();
    else askForLink(id, () => showRelief(id, LuckyBagModel.isShowNotEnoughCoins, isAwaited), offerVideo);
  },

  /** Offers coins for a video. With `isCheck` it only finds out whether any are left today. */
  reqQueryDiBaoADInfo(isCheck = false, isAwaited = false): void {
    const id = isAndroid() ? CoinOffer.adsDibaoAndroid : CoinOffer.adsDibaoIos;
    const row = rowOf(reliefs(), id);
    // What is not offered here is as good as used up.
    if (isCheck) isDiBaoOver = !row || !isReliefDue(row);
    if (!row) return;
    if (!isReliefDue(row)) {
      LuckyBagModel.isShowNotEnoughCoins = false;
      return;
    }
    const isWanted = noteMatch();
    hall().reqQueryADInfo(id, (_result, answer) => {
      if (!isGranted(answer)) return;
      const isLeft = keep(id, answer).remainNum > 0;
      if (isCheck) isDiBaoOver = !isLeft;
      else if (!isWanted()) return;
      else if (isLeft)
        showRelief(id, LuckyBagModel.isShowNotEnoughCoins && SceneManager.isInMatch(), isAwaited);
      else if (SceneManager.isInMatch()) leadToCoins();
    });
  },

  /** Whether all relief for videos is used up today. */
  getIsDiBaoOver: (): boolean => isDiBaoOver,

  // The rewards

  /** Takes the coins for a watched video. They are shown where somebody waits for them. */
  reqGetADReward(id: number, then?: () => void): void {
    hall().reqGetADReward(id, (_result, answer) => {
      if (!isGranted(answer)) return;
      if (!then) {
        OnOnlyRefreshCoins();
        return;
      }
      showReward(answer);
      then();
    });
  },

  /** The player has opened a link with an offer. Only his own brings him coins, and only soon after he has shared it. */
  luckyBagReward(link: ReadonlyMap<string, string>): void {
    const number = (key: string) => Number(link.get(key));
    if (number('shareUin') !== Number(session().userUin)) return;
    const age = (clock.now() - number('shareTime')) / 1000;
    if (!(age <= LuckyBagModel.getShareTime())) {
      tell(textOf('LuckyBag.Clearing_Share_Loser'));
      return;
    }
    hall().reqGetLuckyBagReward(
      number('configId'),
      unescapeToken(link.get('token') ?? ''),
      (_result, answer) => {
        if (!isGranted(answer)) return;
        windows().HideWindow(WindowID_FuDaiPanel);
        windows().HideWindow(WindowID_DiBaoPanel);
        showReward(answer);
      },
    );
  },

  /** Tells a player who has shared an offer how he gets its coins. */
  shareFinish(): void {
    tell(howToCollect());
  },

  /** Leads a player out of the match for which he had too few coins, and tells him so while he has too few. */
  showNotEnoughCoin(): void {
    const isHeld = LuckyBagModel.isShowNotEnoughCoins && SceneManager.isInMatch();
    LuckyBagModel.isShowNotEnoughCoins = false;
    if (!isHeld) return;
    const leave = () => DataModelManager.getModel('PlayerInfoModel').ExitGame();
    const { minbean = 0 } = game().roomData ?? {};
    if (ownCoins() >= minbean) leave();
    else tell(tooFewCoins(), leave);
  },
};

/** Whether a row is meant for this host; on other systems than phones `other` counts. */
function isHere({ isShow }: OfferRow, other: number): boolean {
  const first = host.isInstantGame() ? 2 : 0;
  const place = isAndroid() ? first : environment.system === 'ios' ? first + 1 : other;
  return isShow[place] ?? false;
}

/** Every match has its own chance. */
function isBagDue(row: OfferRow): boolean {
  const { roomData } = game();
  const room = row.showOdds?.findLast(({ id }) => id === roomData?.id);
  const chance = (host.isInstantGame() ? room?.oddsFb : room?.odds) ?? 0;
  return isHere(row, 0) && ownCoins() >= row.showCondition && randomInt(0, 99) < chance;
}

function isReliefDue(row: OfferRow): boolean {
  return ownCoins() < row.showCondition && isHere(row, host.isInstantGame() ? 3 : 0);
}

/** The service has answered, and agrees. */
function isGranted<Answer extends { ResultID: { tvalue: number } }>(answer?: Answer): answer is Answer {
  return answer?.ResultID.tvalue === 0;
}

type Told = InstanceType<typeof CRspQueryADInfo>;

function keep(id: number, { RewardType, RewardItem, RemainNum }: Told): OfferState {
  const state = {
    rewardType: RewardType.tvalue,
    coins: RewardItem.tvalue.map(({ Num }) => Num.tvalue),
    remainNum: RemainNum.tvalue,
    token: states.get(id)?.token ?? '',
  };
  states.set(id, state);
  return state;
}

/** Asked later, the answer is false once the player plays another match: an offer would lie over it. */
function noteMatch(): () => boolean {
  const match = currentMatch();
  return () => !SceneManager.isInMatch() || currentMatch() === match;
}

/** Gets what the shared link of an offer needs, or finds that none is left today. */
function askForLink(id: number, ready: () => void, none: () => void): void {
  const isWanted = noteMatch();
  hall().reqQueryLuckyBagInfo(id, (_result, answer) => {
    if (!isGranted(answer) || !isWanted()) return;
    const state = keep(id, answer);
    if (state.remainNum <= 0) {
      none();
      return;
    }
    hall().reqGenLuckyBagData(id, (_made, link) => {
      if (!isGranted(link)) return;
      state.token = link.Token.tvalue;
      if (isWanted()) ready();
    });
  });
}

/** The player may have left the match meanwhile. */
function showBag(id: number): void {
  if (SceneManager.isInMatch())
    PopupsController.getInstance().addShowPopup({ windowId: WindowID_FuDaiPanel, arg: id });
}

function showRelief(id: number, isInsteadOfAlert: boolean, isAwaited: boolean): void {
  // An offer would wait until he has left the window with the stakes.
  if (isAwaited && !SceneManager.isInMatch()) windows().ShowWindow(WindowID_DiBaoPanel, id);
  else PopupsController.getInstance().addShowPopup({ windowId: WindowID_DiBaoPanel, arg: id });
  // In a friends' room the message stays: it leads back, and the offer waits for him there.
  if (isInsteadOfAlert && !game().isPrivateRoom()) windows().takeBack(tooFewCoins());
}

/** There is no relief any more: the player is told where there are coins. Who is about to leave needs no more than that. */
function leadToCoins(): void {
  if (LuckyBagModel.isShowNotEnoughCoins) {
    LuckyBagModel.isShowNotEnoughCoins = false;
    return;
  }
  if (!isAndroid()) {
    toast(textOf('label_text.Common_IOS_Shop_LessConins'));
    return;
  }
  toast(tooFewCoins());
  windows().openShop(ConstDefine.goodsType.Coins);
}

function showReward({ RewardItem }: InstanceType<typeof CRspGetADReward>): void {
  const callback = () => {
    OnOnlyRefreshCoins();
    LuckyBagModel.showNotEnoughCoin();
  };
  windows().takeBack(howToCollect());
  windows().takeBack(tooFewCoins());
  const rewardInfo = RewardItem.tvalue
    .slice(0, 1)
    .map(({ ID, Num }) => ({ itemId: ID.tvalue, itemNum: Num.tvalue }));
  windows().CommonOpenReceiveAwardPanel({ rewardInfo, callback });
}
