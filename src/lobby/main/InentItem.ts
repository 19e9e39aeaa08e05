import type { EntryRow } from '@/core/config/EntryCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { EntryType, GameTypes } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { UIManager } from '@/core/ui/UIManager';
import { BoundComponent, type GameNode, instantiate, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { EnterConditionItem } from './EnterConditionItem';
import { reportMode } from './modes';
import { enterSmallBoard, hasSmallBoardWindow } from './smallBoardEntry';

interface Entry {
  window: WindowId;
  gameType: GameTypes;
}

const entries: Record<EntryType, Entry> = {
  [EntryType.power]: { window: windowID.WindowID_OnlineSelectPanel, gameType: GameTypes.GT_PropsOnline },
  [EntryType.classlc]: { window: windowID.WindowID_OnlineSelectPanel, gameType: GameTypes.GT_Online },
  [EntryType.friends]: { window: windowID.WindowID_FriendPanel, gameType: GameTypes.GT_FriendToPlay },
  [EntryType.mini]: { window: windowID.WindowID_MiniMapPanel, gameType: GameTypes.GT_MinimapPropsOnline },
  [EntryType.offline]: { window: windowID.WindowID_OfflineSelectPanel, gameType: GameTypes.GT_Local },
};

const tags: { readonly [tag: number]: string } = {
  1: 'prefabs/EntranceGame/HotTagItem',
  2: 'prefabs/EntranceGame/NewTagItem',
};
const PRICE = 'prefabs/EntranceGame/EnterConditionItem';

/** A tile of the lobby that leads to a way to play. */
export class InentItem extends BoundComponent {
  _TagParent!: GameNode;
  _EnterConditionParent!: GameNode;

  private m_Data!: EntryRow;

  /** Says which entry it is; to be called before the tile is shown. */
  initData(row: EntryRow): void {
    this.m_Data = row;
  }

  override onLoad(): void {
    const { Tag, EntryType: kind } = this.m_Data;
    const tag = tags[Tag];
    if (tag) this.add(tag, this._TagParent);
    if (kind === EntryType.mini && !hasSmallBoardWindow()) {
      this.add(PRICE, this._EnterConditionParent, (price) =>
        price
          .getComponent(EnterConditionItem)
          ?.updateUI(GameTypes.GT_MinimapPropsOnline, ConstDefine.PLAYER_TWO),
      );
    }
  }

  private add(prefabName: string, parent: GameNode, done?: (node: GameNode) => void): void {
    ResourceLoader.loadRes(prefabName, 'prefab', (_error, prefab) => {
      if (!prefab || !parent.isValid) return;
      const node = instantiate(prefab);
      parent.addChild(node);
      done?.(node);
    });
  }

  /** Tiles arrive in any order. */
  updateIndex(): void {
    const { parent } = this.node;
    const place = (tile: GameNode) => tile.getComponent(InentItem)?.m_Data?.EntryIndex ?? 0;
    const before = parent?.children.filter((tile) => place(tile) < this.m_Data.EntryIndex).length;
    this.node.siblingIndex = before ?? 0;
  }

  _onBtnBgTouchEnd(): void {
    const { window, gameType } = entries[this.m_Data.EntryType];
    // What is played on this device waits for no login.
    const isLocal = this.m_Data.EntryType === EntryType.offline;
    const canOpen = isLocal ? NetworkManager.otherNetworkCheck : NetworkManager.onlineNetworkCheck;
    if (UIManager.getInstance().isShowLoaing() || !canOpen()) return;
    DataModelManager.getModel('GameInfoModel').chooseMode(gameType);
    if (gameType === GameTypes.GT_MinimapPropsOnline && !hasSmallBoardWindow()) {
      enterSmallBoard();
      return;
    }
    reportMode(gameType);
    UIManager.getInstance().ShowWindow(window);
  }
}
registerComponent('InentItem', InentItem);
