/*
 * Shows the player's picture, name, level and balances, and keeps them in step with
 * PersonalInfoModel. onLoad ties each message to the method that redraws the part concerned, and
 * onEnable draws the whole. Values are read from the model at each redraw and none is kept here,
 * so a method can run at any time and in any order.
 */
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { FormatCoins2 } from '@/core/util/amounts';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, type GameNode, ProgressBar, registerComponent, Sprite } from '@/engine';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { textOf } from '@/text';

const profile = () => DataModelManager.getModel('PersonalInfoModel');

/** Who plays, and what he owns. */
export class PlayerBar extends BoundComponent {
  _PlayerIcon!: GameNode;
  _NickNameLab!: GameNode;
  _LevelLabel!: GameNode;
  _LevelProgress!: GameNode;
  _Coinlab!: GameNode;
  _Diamondlab!: GameNode;

  override onLoad(): void {
    const ids = MessageIDS;
    // The arrow drops what the message carries. Passed by itself, flushCoin would take that for
    // its coins and show it in place of Bean; addCoin below does want the amount.
    MessageCenter.addListen(this, () => this.flushCoin(), ids.MsgID_UpdatePlayerCoin);
    MessageCenter.addListen(this, this.addCoin, ids.MsgID_AddCoin);
    MessageCenter.addListen(this, this.flushGem, ids.MsgID_UpdateBackpackItemList);
    MessageCenter.addListen(this, this.updateUserLevel, ids.MsgID_initLevel);
    // The level's caption begins with a word from textOf, so it has to be written anew in the
    // other language.
    MessageCenter.addListen(this, this.updateUserLevel, ids.MsgID_ChangeLanguage);
    MessageCenter.addListen(this, this.refresh, ids.MsgID_UpdatePersonalData);
    MessageCenter.addListen(this, this.InitPlayerDetail, ids.MsgID_UpdatePersonalProfile);
  }

  override onEnable(): void {
    this.refresh();
  }

  private refresh(): void {
    this.InitPlayerDetail();
    this.updateUserLevel();
  }

  /**
   * Redraws the balances too, but not the level: only refresh does both.
   */
  private InitPlayerDetail(): void {
    const { NickName, Profile } = profile();
    setText(this._NickNameLab, getSliptText(NickName));
    HeadAtlasModel.setPlayerHead(this._PlayerIcon.part(Sprite), Profile);
    this.flushCoin();
    this.flushGem();
  }

  /**
   * The default is worked out at each call, so a call without coins reads the present Bean. A 0
   * that is passed in is shown as 0.
   */
  flushCoin(coins = profile().Bean): void {
    setText(this._Coinlab, FormatCoins2(coins));
  }

  /** Shows more coins than there are, while a reward flies in. */
  addCoin(coins: number): void {
    // Bean itself stays as it is. With 500 in it, addCoin(200) shows 700 and addCoin(300) after
    // that shows 800, not 1000; the next flushCoin without an amount brings back 500.
    this.flushCoin(profile().Bean + coins);
  }

  flushGem(): void {
    setText(this._Diamondlab, FormatCoins2(profile().Gem));
  }

  private updateUserLevel(): void {
    const shown = PlayerLevelCfgModel.getPlayerShowData(profile().Score);
    // Without data for this score the caption and the bar stay as they were.
    if (!shown) return;
    setText(this._LevelLabel, `${textOf('label_text.PersonalInfo_Level')}${shown.level || '--'}`);
    const bar = this._LevelProgress.getComponent(ProgressBar);
    // The bar takes a share, not points: 30 of 120 gives 0.25.
    if (bar) bar.progress = shown.lastExp / shown.upTotalExp;
  }
}

registerComponent('PlayerBar', PlayerBar);
