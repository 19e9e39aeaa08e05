import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, TriggerSceneType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { LocalManager } from '@/core/storage/LocalManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { environment } from '@/engine';
import { granted } from '@/hall/readReply';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { LuckyBagModel } from '@/match/result/LuckyBagModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { textOf } from '@/text';
import { DrawRewardType, gift, type InfoResponse, isInForce, offer } from './grant';
import { InsufficientCoinModel, stakeWindowOf } from './InsufficientCoinModel';

const { PLAYER_TWO, LocalSavedData } = ConstDefine;

const hall = () => MirvoFacade.getHallManager();
const log = (text: string) => MirvoFacade.getLogger().info(`NewDiBaoModel ${text}`);

let info: InfoResponse | undefined;
/** What the player was doing when help was offered to him. */
let scene = TriggerSceneType.TRIGGER_SCENE_UNKNOW;
/** The offer after the login is still due. */
let isLoginOfferDue = true;

/** Coins for players who have run out of them, and another game for those who cannot pay the chosen stake. */
export const NewDiBaoModel = {
  /** Asks what is given today. */
  updateNewDiBaoDate(done?: () => void, failed?: () => void): void {
    hall().reqNewDiBaoDate((result, reply) => {
      const answer = granted(result, reply, offer);
      if (!answer) {
        failed?.();
        return;
      }
      info = answer;
      OnOnlyRefreshCoins();
      done?.();
    });
  },

  /** What is given; asks for it when it is not known yet. */
  getNewDiBaoDate(): InfoResponse | undefined {
    if (!info) NewDiBaoModel.updateNewDiBaoDate();
    return info;
  },

  /** Takes today's coins; `done` hears how many. */
  updateRewardNormalOrAds(isWithAd: boolean, done: (coins: number) => void = () => {}): void {
    const get_type = isWithAd ? DrawRewardType.GRT_ADS_TYPE : DrawRewardType.GRT_NORMAL_TYPE;
    hall().reqNewDiBaoDrawReward({ get_type, trigger_scene: scene }, (result, reply) => {
      const answer = granted(result, reply, gift);
      if (!answer) {
        log(`no reward: ${reply?.msg ?? result}`);
        if (reply) toast(textOf('DailyBonus.Lobby_Bonus_collect_failed'));
        return;
      }
      // His new coins, and with the last of the day a lower threshold.
      NewDiBaoModel.updateNewDiBaoDate();
      done(answer.reward_normal + (isWithAd ? answer.reward_ads : 0));
    });
  },

  /**
   * Offers coins to a player who has too few; after a refused start also another game, if there are none. `unneeded` goes
   * on when he has enough after all, or nobody tells what is given.
   */
  openPanel(trigger: TriggerSceneType, room?: RoomRow, window?: WindowId, unneeded = () => {}): void {
    const windows = UIManager.getInstance();
    scene = trigger;
    LuckyBagModel.reqQueryDiBaoADInfo(true);
    const offerCoins = () => {
      if (!info || ownCoins() >= info.trigger_count) unneeded();
      else if (info.count <= 0 || !isInForce(info)) newDiBaoOverDeal(room, window);
      else {
        if (room) windows.ShowWindow(windowID.WindowID_NewDiBaoPanel);
        else PopupsController.getInstance().addShowPopup({ windowId: windowID.WindowID_NewDiBaoPanel });
        hall().reqNewDiBaoShowRequest({}, (result) => log(`shown: ${result}`));
      }
    };
    const then = (work: () => void) => () => {
      if (room) windows.hideLoading();
      // What somebody has staked meanwhile is not lost.
      SceneManager.whenInLobby(work);
    };
    // Who has just touched "Start" waits for it.
    if (room) windows.showLoading({ showDelay: 1, closeTime: 30 });
    OnOnlyRefreshCoins(() => NewDiBaoModel.updateNewDiBaoDate(then(offerCoins), then(unneeded)));
  },

  isOpenLogin: (): boolean => isLoginOfferDue,
  setOpenLogin(): void {
    isLoginOfferDue = !isLoginOfferDue;
  },

  /** After the login the gift packs come next. */
  openPopGiftBag(): void {
    if (scene === TriggerSceneType.TRIGGER_SCENE_LOGIN_TYPE)
      MessageCenter.sendMessage(MessageIDS.MsgID_ToOpenPopLogin);
  },

  /** Leads a player with new coins into the lowest stake of what he played last. */
  opendPowwerOrClass(done?: () => void): void {
    OnOnlyRefreshCoins();
    const stored = LocalManager.getString(LocalSavedData.LastGameType) ?? '';
    const [type = 0, players = 0] = stored.split(',').map(Number);
    const [gameType, playerNum] = nextGame(type, players);
    const [room] = RoomCfgModel.getRoomDatas(gameType, playerNum) ?? [];
    if (room) RoomManager.enter(room);
    done?.();
  },

  /** Helps a player who cannot pay the stake of a room: to coins where they are sold, else to another game. */
  popInsufficientCoin(room: RoomRow): void {
    const playElsewhere = () => InsufficientCoinModel.toScene(room.minbean, stakeWindowOf(room));
    if (!host.isInstantGame()) {
      playElsewhere();
      return;
    }
    // Only the Instant Games host sells coins: only there the shop is needed.
    import('./coinPacks').then(({ findPacks }) => {
      findPacks(room, (packs) => {
        if (packs)
          UIManager.getInstance().ShowWindow(windowID.WindowID_InsufficientCoinPanel, { room, packs });
        else playElsewhere();
      });
    }, playElsewhere);
  },
};

/** What is played with new coins: the last mode, without its teams. */
function nextGame(type: number, players: number): [gameType: GameTypes, playerNum: number] {
  if (type === GameTypes.GT_Online || type === GameTypes.GT_PropsOnline) return [type, players || PLAYER_TWO];
  return [type === GameTypes.GT_TeamUpOnline ? GameTypes.GT_Online : GameTypes.GT_PropsOnline, PLAYER_TWO];
}

/** Nothing is given any more today. */
function newDiBaoOverDeal(room?: RoomRow, window?: WindowId): void {
  const wantsToPlay = scene === TriggerSceneType.TRIGGER_SCENE_ENTER_ROOM_TYPE && room && window;
  if (!wantsToPlay || !LuckyBagModel.getIsDiBaoOver()) LuckyBagModel.showDiBao(false, room !== undefined);
  else if (environment.system === 'ios') InsufficientCoinModel.toOtherScenePlay(room.minbean, window);
  else NewDiBaoModel.popInsufficientCoin(room);
}
