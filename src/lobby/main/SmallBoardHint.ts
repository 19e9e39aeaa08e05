/*
 * Shows a bubble while isDue says so, and hides it otherwise. The answer comes from the common
 * table, a mark in local storage and the player's total of games; it is worked out at load, at two
 * messages and after a touch. The touch leaves the mark that ends the hint.
 */
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalKey, LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { isShowVersion } from '@/core/util/Version';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';

/** Switches of the two builds. */
interface Builds {
  IsOpenFB: boolean;
  IsOpenAPK: boolean;
}

interface SmallBoardEntry extends Builds {
  ShowVersion: string;
  /** The hint comes after so many games. */
  bubbleTips?: Builds & { GameCount: number };
}

const isOpen = ({ IsOpenFB, IsOpenAPK }: Builds) => (host.isInstantGame() ? IsOpenFB : IsOpenAPK);

/** Whether a player with some practice has not found the small board yet. */
function isDue(): boolean {
  const entry = CommonCfgModel.getCommonDataByKey<SmallBoardEntry>('NewMiniGameEntry');
  const hint = entry?.bubbleTips;
  // A missing entry leaves hint undefined as well, so the first test covers both. The entry and
  // its hint each have their own switches, and both must be open.
  if (!hint || !isOpen(entry) || !isOpen(hint) || !isShowVersion(entry.ShowVersion)) return false;
  // Any stored value counts as found, whatever it is; only null means not yet.
  const hasPlayed = LocalManager.getString(LocalKey.ClickMiniGameButtom, true) !== null;
  // The limit is included: with a GameCount of 5 the hint comes at 5 games, not at 4.
  return !hasPlayed && DataModelManager.getModel('PersonalInfoModel').AllTotal >= hint.GameCount;
}

/** Points at the small board's tile. */
export class SmallBoardHint extends BoundComponent {
  _MiniMapBubbleTips!: GameNode;

  override onLoad(): void {
    MessageCenter.addListen(this, this.show, MessageIDS.MsgID_UpdatePersonalData);
    MessageCenter.addListen(this, this.show, MessageIDS.MsgID_InitBubble);
    this.show();
  }

  /** He has found it. */
  _onBtnBgTouchEnd(): boolean {
    // Stored before show, which reads it back through isDue; the other way round the bubble would
    // stay until the next message.
    LocalManager.setString(LocalKey.ClickMiniGameButtom, 1, true);
    this.show();
    return false;
  }

  private show(): void {
    this._MiniMapBubbleTips.active = isDue();
  }
}
registerComponent('SmallBoardHint', SmallBoardHint);
