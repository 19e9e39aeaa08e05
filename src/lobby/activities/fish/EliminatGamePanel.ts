import { clack } from '@/core/audio/clack';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2, FormatNum } from '@/core/util/amounts';
import {
  Animation,
  Button,
  type GameNode,
  instantiate,
  Label,
  type Prefab,
  registerComponent,
  Toggle,
} from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { ownCoins } from '@/player/ownCoins';
import { type ActivityInfo, type EliminatRecord, RewardLevelStatus } from '@/rewards/activities/ActivityInfo';
import { textOf } from '@/text';
import { EliminatActivityClearing } from './EliminatActivityClearing';
import { EliminatGameCtrl } from './EliminatGameCtrl';
import { LaidItem } from './LaidItem';

const LOBBY_MUSIC = 'MainDuzAdadi';
const FISH_MUSIC = 'effect/XXL/xxl_music';

const windows = () => UIManager.getInstance();
const sounds = () => UISoundManager.getInstance();
const games = () => DataModelManager.getModel('EliminateActivityModel');

/** The player bets on fish, and sees which of them disappear in lines. */
export class EliminatGamePanel extends UIBaseWindow {
  _LaidBg!: GameNode;
  _Allin!: GameNode;
  _BtnAllAdd!: GameNode;
  _BtnAllSubtract!: GameNode;
  _AllMoney!: GameNode;
  _Coinlab!: GameNode;
  _AwardNum!: GameNode;
  _BtnStart!: GameNode;
  _TogAuto!: GameNode;
  _PaoPao!: GameNode;
  _EliminatGameCtrl!: GameNode;

  /** The bet on one kind of fish. */
  LaidItem!: Prefab;

  /** All coins that are set. */
  private LaidMoney = 0;

  private get activity(): ActivityInfo | undefined {
    return games().GetActivity();
  }
  private get board(): EliminatGameCtrl {
    return this._EliminatGameCtrl.part(EliminatGameCtrl);
  }
  private get bets(): LaidItem[] {
    return this._LaidBg.getComponentsInChildren(LaidItem);
  }
  private get isPlaying(): boolean {
    return this._BtnStart.getComponent(Button)?.interactable === false;
  }

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.onGameEnd, MessageIDS.MsgID_EliminatGameEnd);
    MessageCenter.addListen(this, this.onUpdateScore, MessageIDS.MsgID_EliminatAddGold);
    MessageCenter.addListen(this, this.updateLaidMoney, MessageIDS.MsgID_UpdateLaidMoney);
    MessageCenter.addListen(this, this.onCoins, MessageIDS.MsgID_UpdatePlayerCoin);
    this._TogAuto.on('toggle', clack);
    const { activity } = this;
    if (!activity) return;
    for (const kind of activity.entry.grid_id) {
      const bet = instantiate(this.LaidItem);
      this._LaidBg.addChild(bet);
      bet.getComponent(LaidItem)?.updateUI(kind, activity.entry.laid_info_list);
    }
    this._Allin.siblingIndex = this._LaidBg.children.length;
    this.board.InitMap(activity);
  }

  override ShowWindow(_args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    for (const bet of this.bets) bet.initLaidIndex(0);
    this.showCoins(ownCoins());
    this.rest();
    if (LocalManager.getXXLRuleShoWCount() <= 0) {
      LocalManager.setXXLRuleShoWCount(1);
      windows().ShowWindow(windowID.WindowID_EliminatActivityRulePanel);
    }
    sounds().playMusic(FISH_MUSIC);
  }

  override onDestroy(): void {
    sounds().playMusic(LOBBY_MUSIC);
  }

  private showCoins(coins: number): void {
    setText(this._Coinlab, FormatCoins2(coins));
  }

  /** What a game wins is only seen at its end. */
  private onCoins(): void {
    if (!this.isPlaying) this.showCoins(ownCoins());
  }

  private onUpdateScore({ total_award }: Pick<EliminatRecord, 'total_award'>): void {
    const text = FormatNum(total_award);
    const label = this._AwardNum.getComponent(Label);
    if (!label || label.text === text) return;
    label.text = text;
    if (total_award > 0) this._AwardNum.getComponent(Animation)?.play();
  }

  // The bets

  _onBtnAllAddTouchEnd(): void {
    for (const bet of this.bets) bet.onAdd(false);
  }

  _onBtnAllSubtractTouchEnd(): void {
    for (const bet of this.bets) bet.onSubtract(false);
  }

  private updateLaidMoney(): void {
    this.LaidMoney = this.bets.reduce((sum, bet) => sum + bet.getMoney(), 0);
    setText(this._AllMoney, FormatNum(this.LaidMoney));
  }

  private setClickInteractable(isOn: boolean): void {
    for (const button of [this._BtnStart, this._BtnAllAdd, this._BtnAllSubtract]) setUsable(button, isOn);
    for (const bet of this.bets) bet.setClickInteractable(isOn);
  }

  // A game

  _onBtnStartTouchEnd(): void {
    if (NetworkManager.otherNetworkCheck()) this.startEliminat();
  }

  /** Begins a game with the bets as they are, or tells what is missing. */
  private startEliminat(): void {
    const { activity, LaidMoney } = this;
    const LaidFront = ownCoins();
    if (!activity || LaidMoney === 0 || LaidFront < LaidMoney) {
      if (LaidMoney === 0) toast(textOf('EliminatGame.Select_Hint'));
      else windows().CommonOpenShopAlert({ tipContent: textOf('EliminatGame.Not_Coins') });
      this.setAuto(false);
      this.rest();
      return;
    }
    this.setClickInteractable(false);
    const stakes = this.bets.filter((bet) => bet.isLaid()).map((bet) => bet.getLaidGridData());
    games().QuestStartEliminat(activity.entry.activity_id, stakes, () => {
      if (this.isValid) this.showGame(LaidFront - LaidMoney);
    });
  }

  /** The bubble bursts, and the fish are free. */
  private showGame(coinsLeft: number): void {
    this.board.ClearElement();
    this._PaoPao.active = true;
    const bubble = this._PaoPao.getComponent(Animation);
    bubble?.once('finished', () => {
      this._PaoPao.active = false;
      if (this.activity) this.board.InitElement(this.activity);
      this.onUpdateScore({ total_award: 0 });
      this.showCoins(coinsLeft);
      OnOnlyRefreshCoins();
    });
    bubble?.play('baozha');
    sounds().playEffect(AudioEffectName.Effect_xxl_bubble);
  }

  private onGameEnd(): void {
    const { activity } = this;
    const award = activity?.GetAllAward() ?? 0;
    if (!activity || award === 0) {
      this.board.BoardVanishEffect(() => this.gameEndCallBack());
      return;
    }
    const isUsual = activity.getRewardLevel() === RewardLevelStatus.E_REWARD_1;
    ResourceLoader.loadRes(activity.getClearingName(), 'prefab', (_error, prefab) => {
      if (!this.isValid) return;
      const popup = prefab && instantiate(prefab);
      if (!popup) {
        this.gameEndCallBack();
        return;
      }
      this.node.addChild(popup);
      popup.getComponent(EliminatActivityClearing)?.Init(award, () => this.gameEndCallBack());
      sounds().playEffect(AudioEffectName[isUsual ? 'Effect_xxl_winner' : 'Effect_xxl_superwinner']);
    });
  }

  private gameEndCallBack(): void {
    this.showCoins(ownCoins());
    this.onUpdateScore({ total_award: 0 });
    if (!this._TogAuto.getComponent(Toggle)?.isChecked) this.rest();
    // Nobody bets while he looks at something else, such as the shop.
    else if (windows().isCovered(this.node)) this.scheduleOnce(this.gameEndCallBack, 1);
    else this.startEliminat();
  }

  /** The player may bet again. */
  private rest(): void {
    this.board.ClearElement();
    this.setClickInteractable(true);
    this._PaoPao.active = true;
    this._PaoPao.getComponent(Animation)?.play('daiji');
  }

  private setAuto(isOn: boolean): void {
    const toggle = this._TogAuto.getComponent(Toggle);
    if (toggle) toggle.isChecked = isOn;
  }

  // Around it

  _onBtnReturnTouchEnd(): void {
    const leave = () => windows().ClearWindow(this.curWindowId);
    if (!this.isPlaying) leave();
    else {
      const text = textOf('EliminatGame.Quit_Hint');
      windows().alertTips({ text, confirom_cb: leave, is_double: true, isLoss: true });
    }
  }

  override onBackKey(): boolean {
    this._onBtnReturnTouchEnd();
    return true;
  }

  _onBtnCoinTouchEnd(): void {
    if (NetworkManager.otherNetworkCheck()) windows().openShop();
  }

  _onBtnRuleTouchEnd(): void {
    if (NetworkManager.otherNetworkCheck()) windows().ShowWindow(windowID.WindowID_EliminatActivityRulePanel);
  }
}
registerComponent('EliminatGamePanel', EliminatGamePanel);
