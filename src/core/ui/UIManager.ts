import { type Component, type GameNode, instantiate, type Point, resources } from '@/engine';
import { ConstDefine } from '../const/ConstDefine';
import { type WindowArgsOf, windowID } from '../const/windowID';
import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import { ResourceLoader } from '../res/ResourceLoader';
import { SceneManager } from '../scene/SceneManager';
import { host } from '../util/host';
import { textOf } from '../util/textOf';
import type { AlertOptions } from './Alert';
import { moderator } from './moderator';
import { SceneOverlay } from './SceneOverlay';
import type { TipsPromt, TipsPromtOptions } from './TipsPromt';
import { Windows } from './Windows';

interface Question {
  text?: string;
  confirom_cb?: () => void;
  cancel_cb?: () => void;
  /** Whether there is a "no" beside the "yes". */
  is_double?: boolean;
  /** "Yes" means to leave or to lose something. */
  isLoss?: boolean;
}

interface ShopOffer {
  tipContent?: string;
  confirmContent?: string;
  cancelContent?: string;
  /** The goods that the shop opens with; coins when absent. */
  selectGoodType?: number;
  confirmFun?: () => void;
  cancelFun?: () => void;
}

interface Award {
  itemId: number;
  itemNum: number;
}

/** The guide of the match, as far as it is used here. */
interface Guide extends Component {
  updateStep(step: number): void;
  close(): void;
}

/** The floating hint of the match. */
interface GameHint extends Component {
  updateUI(position: Point, text: string): void;
  close(): void;
}

/** The game's one door to windows, alerts and overlays. */
export class UIManager extends Windows {
  /** Made with the module: windows can also be asked for by message, from the first scene on. */
  private static readonly instance = new UIManager();

  static getInstance(): UIManager {
    return UIManager.instance;
  }

  /** A match guides a beginner through his first steps, with bubbles of its own. */
  isGuiding = false;

  private tipsPromtComp: TipsPromt | null = null;
  private readonly _GameGuide = new SceneOverlay<Guide>('prefabs/GameGuide', 'Guide', 'Canvas');
  private readonly _GameHint = new SceneOverlay<GameHint>('prefabs/GameHint', 'GameHint', 'Canvas');

  /**
   * Asks or tells what must not be left out. It takes the place of any other question or message, which comes back after
   * the answer, while its scene stands; the same words are read once. A question is over with what it was asked about
   * (`moveOn`); a message has to be read.
   */
  ask(options: AlertOptions, parent?: GameNode | null): void {
    const isSame = (other?: AlertOptions) => other?.mainText === options.mainText;
    const isPassing = options.confirmText !== undefined || options.cancelText !== undefined;
    this.insist({ id: windowID.WindowID_Alert, args: options, parent, isPassing }, isSame);
  }

  /** Takes a question or a message back that holds no longer. */
  takeBack(mainText: string): void {
    this.withdraw(windowID.WindowID_Alert, (options) => options?.mainText === mainText);
  }

  /** Asks a yes or no question, or tells something with one button. */
  alertTips({ text = '', confirom_cb, cancel_cb, is_double = false, isLoss }: Question): void {
    const yes = textOf('AlertText.Button_Common_Yes');
    this.ask(
      is_double
        ? {
            mainText: text,
            confirmText: yes,
            cancelText: textOf('AlertText.Button_Common_No'),
            confirmCallback: confirom_cb,
            cancelCallback: cancel_cb,
            isLoss,
          }
        : { mainText: text, singleText: yes, singleCallBack: confirom_cb },
    );
  }

  /** Asks a guest whether to connect an account. The Instant Games host has no guests. */
  guestShareTips(callback: () => void): void {
    if (host.isInstantGame()) return;
    const text = textOf('label_text.Lobby_invite_guestlogin');
    this.alertTips({ text, confirom_cb: callback, is_double: true });
  }

  /** Opens the shop with a kind of goods, a value of `goodsType`; one that is open only turns to them. */
  openShop(goodsType: number = ConstDefine.goodsType.Coins): void {
    const choose = () => MessageCenter.sendMessage(MessageIDS.MsgID_UpdateShopType, goodsType);
    if (this.GetWindow(windowID.WindowID_ShopPanel)) choose();
    else this.ShowWindow(windowID.WindowID_ShopPanel, undefined, null, choose);
  }

  /** Offers to open the shop. */
  CommonOpenShopAlert(offer: ShopOffer): void {
    const openShop = () => {
      this.openShop(offer.selectGoodType);
      offer.confirmFun?.();
    };
    this.ask({
      mainText: offer.tipContent ?? textOf('ChatEmoji.Open_Shop'),
      confirmText: offer.confirmContent ?? textOf('AlertText.Button_Common_Yes'),
      cancelText: offer.cancelContent ?? textOf('AlertText.Button_Common_No'),
      confirmCallback: openShop,
      cancelCallback: offer.cancelFun,
    });
  }

  /** Shows what the player has received. */
  CommonOpenReceiveAwardPanel({
    rewardInfo,
    callback,
  }: {
    rewardInfo: Award[];
    callback?: () => void;
  }): void {
    const [first, ...others] = rewardInfo;
    if (!first) return;
    const args: WindowArgsOf<typeof windowID.WindowID_ReceiveAward> =
      others.length > 0
        ? [rewardInfo.map(({ itemId, itemNum }) => ({ goodsId: itemId, count: itemNum })), callback]
        : [first.itemId, first.itemNum, false, callback];
    this.ShowWindow(windowID.WindowID_ReceiveAward, args, null, undefined, false);
  }

  /**
   * Hangs a speech bubble on a node for a few seconds. It is refused while something lies over what it is about, while
   * another one speaks, and where it would cover what can be touched. Only a bubble that was made calls back, so that a
   * refused one can be offered again.
   */
  tipsPromt(options: TipsPromtOptions, callback?: (shown: true, bubble: TipsPromt) => void): void {
    const { parentNode, about = parentNode } = options;
    if (this.isGuiding && SceneManager.isInMatch()) return;
    if (parentNode) parentNode.active = true;
    if (about && !moderator.mayPoint(options, about)) return;
    ResourceLoader.loadRes('prefabs/TipsPromt', 'prefab', (_error, prefab) => {
      const bubble = prefab && instantiate(prefab).getComponent<TipsPromt>('TipsPromt');
      if (!bubble || parentNode?.isValid === false) return;
      if (!bubble.init(options)) {
        bubble.closeTips();
        return;
      }
      this.tipsPromtComp = bubble;
      callback?.(true, bubble);
    });
  }

  /** Removes the latest speech bubble. */
  closePromt(): void {
    if (this.tipsPromtComp?.isValid) this.tipsPromtComp.closeTips();
  }

  /** Shows a step of the match's guide. */
  showGuide(zIndex: number, step: number): void {
    this._GameGuide.use((guide) => {
      guide.node.zIndex = zIndex;
      guide.node.active = true;
      guide.updateStep(step);
    });
  }

  closeGuide(): void {
    this._GameGuide.cancel();
    this._GameGuide.current?.close();
  }

  /** Shows the floating hint of a power match; elsewhere nobody has loaded it, and nothing is shown. */
  showGameHint(position: Point, text = '', zIndex = 1): void {
    if (!resources.get('prefabs/GameHint', 'prefab')) return;
    this._GameHint.use((hint) => {
      hint.node.zIndex = zIndex;
      hint.node.active = true;
      hint.updateUI(position, text);
    });
  }

  closeGameHint(): void {
    this._GameHint.current?.close();
  }
}
