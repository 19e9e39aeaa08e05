import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { TriggerSceneType } from '@/core/const/PublicEnum';
import type { WindowId } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { environment, type GameNode, Label } from '@/engine';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { textOf } from '@/text';
import { InsufficientCoinModel, stakeWindowOf } from '../coins/InsufficientCoinModel';
import { NewDiBaoModel } from '../coins/NewDiBaoModel';

const ENOUGH = 0xffffff;
const TOO_FEW = 0xff4242;

/** A window in which the player chooses what he plays for, among the stakes of the chosen game type. */
export abstract class UpdateCoin extends UIBaseWindow {
  _Coinlab!: GameNode;
  _WinGold!: GameNode;
  _EntryGold!: GameNode;
  _EntryGoldEngouh!: GameNode;

  protected selBeanIndex = 0;
  /** The stake that the window shows; none where the operators have none for what is chosen. */
  protected roomData: RoomRow | undefined;

  protected get gameModel() {
    return DataModelManager.getModel('GameInfoModel');
  }

  private get rooms(): RoomRow[] {
    const { gameType, playerNum } = this.gameModel;
    return RoomCfgModel.getRoomDatas(gameType, playerNum) ?? [];
  }

  protected initCoin(): void {
    this.selBeanIndex = 0;
    // Only what is shown: the player may be on his way into a room that was chosen elsewhere.
    const refresh = () => this.roomData && this.showRoom(this.roomData);
    MessageCenter.addListen(this, refresh, MessageIDS.MsgID_UpdatePlayerCoin);
    MessageCenter.addListen(this, this.onTablesInUse, 'TablesInUse');
  }

  /** Somebody who has pressed the start already goes on with the stake that he has seen. */
  private onTablesInUse(): void {
    if (!this.node.active) return;
    this.roomData = this.rooms[this.selBeanIndex] ?? this.rooms[0];
    if (this.roomData) this.showRoom(this.roomData);
  }

  minusCoin(): void {
    this.step(-1);
  }

  addCoin(): void {
    this.step(1);
  }

  private step(by: number): void {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_switch);
    const index = Math.max(0, Math.min(this.rooms.length - 1, this.selBeanIndex + by));
    if (index === this.selBeanIndex) return;
    this.selBeanIndex = index;
    this.updateBeanInfo();
  }

  /** Shows the chosen stake; `isProposed` chooses the one that suits the player's coins first. */
  updateBeanInfo(isProposed = false): void {
    const { rooms, gameModel } = this;
    if (isProposed) this.selBeanIndex = this.getRecommendCoin();
    if (!rooms[this.selBeanIndex]) this.selBeanIndex = 0;
    const room = rooms[this.selBeanIndex];
    this.roomData = room;
    if (!room) {
      MirvoFacade.getLogger().info(`no stakes for ${gameModel.gameType}, ${gameModel.playerNum} players`);
      return;
    }
    gameModel.choose(room);
    this.showRoom(room);
  }

  protected showRoom(room: RoomRow): void {
    setText(this._Coinlab, FormatCoins2(ownCoins()));
    // A share of the stakes is told in its own words.
    setText(this._WinGold, /^\d+$/.test(room.firstWin) ? FormatCoins2(Number(room.firstWin)) : room.firstWin);
    this.dealEntryGoldColor(room);
  }

  private dealEntryGoldColor(room: RoomRow): void {
    const isEnough = this.isEnoughCoin();
    setText(this._EntryGold, FormatCoins2(room.minbean));
    const label = this._EntryGold.getComponent(Label);
    if (label) label.color = isEnough ? ENOUGH : TOO_FEW;
    this._EntryGoldEngouh.active = !isEnough;
  }

  protected isEnoughCoin(): boolean {
    return ownCoins() >= (this.roomData?.minbean ?? 0);
  }

  protected getRecommendCoin(): number {
    const { gameType, playerNum } = this.gameModel;
    return RoomCfgModel.getRoomLevel(gameType, playerNum, ownCoins());
  }

  /** Asks a player who is too rich for the stake whether to play for a higher one; false when he may start. */
  protected isShowRecommend(start: () => void): boolean {
    if (!this.roomData || !RoomCfgModel.isTooRichFor(this.roomData, ownCoins())) return false;
    const enterProposed = () => {
      this.updateBeanInfo(true);
      start();
    };
    UIManager.getInstance().alertTips({
      text: textOf('AlertText.Game_Reselect_bet'),
      confirom_cb: enterProposed,
      is_double: true,
    });
    return true;
  }

  private OpenNewDiBao(window: WindowId, start: () => void): void {
    const room = this.roomData;
    // Meanwhile he may have gone elsewhere, or the operators have changed the stakes.
    const isWanted = () => this.isValid && this.node.active && this.roomData === room;
    const goOn = () => isWanted() && this.startOrOfferOther(start);
    NewDiBaoModel.openPanel(TriggerSceneType.TRIGGER_SCENE_ENTER_ROOM_TYPE, room, window, goOn);
  }

  /** Lets a player start who can pay; the others are helped to coins, or to another game. */
  protected dealDifferClient(window: WindowId, start: () => void): void {
    const relief = NewDiBaoModel.getNewDiBaoDate();
    if (!relief) {
      toast(textOf('label_text.Get_NewDiBao_Fail'));
    } else if (ownCoins() < relief.trigger_count) this.OpenNewDiBao(window, start);
    else this.startOrOfferOther(start);
  }

  private startOrOfferOther(start: () => void): void {
    const { roomData: room } = this;
    if (this.isEnoughCoin()) start();
    else if (room) this.offerOther(room);
  }

  private offerOther(room: RoomRow): void {
    // Since he was told of it, relief may have come to be for him, too.
    NewDiBaoModel.updateNewDiBaoDate();
    if (environment.system === 'ios') InsufficientCoinModel.toScene(room.minbean, stakeWindowOf(room));
    else NewDiBaoModel.popInsufficientCoin(room);
  }
}
