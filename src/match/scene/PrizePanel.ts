import { GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { TimerManager } from '@/core/util/TimerManager';
import { EdgeAlign, type GameNode, type Label, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { RoomCfgModel } from '../online/RoomCfgModel';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** Anything keeps it open until somebody closes it. */
    WindowID_PrizePanel: number | undefined;
  }
}

/** Seconds for which it is seen when nobody has asked for it. */
const SHOWN = 3;
/** Heights with one prize, and with two. */
const heights = [111, 190] as const;
/** Room above it, below the bar of the match; very tall phones have more of their own. */
const top = { usual: 112, tall: 212 };

/** What the first two of an online match win: the prizes of the room, and what captures have added. */
export class PrizePanel extends UIBaseWindow {
  // The parts of the prefab
  plate!: GameNode;
  rows!: GameNode[];
  amounts!: Label[];
  line!: GameNode;

  private readonly game = DataModelManager.getModel('GameInfoModel');
  /** Prizes of the room, by place. */
  private prizes = [0, 0];
  private timer = 0;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.plate.on('click', () => this.close());
    const align = this.plate.getComponent(EdgeAlign);
    if (align) align.top = ScreenAdapter.isIphoneX() ? top.tall : top.usual;
    MessageCenter.addListen(this, this.showPrizes, MessageIDS.MsgID_ChangePlay);
    MessageCenter.addListen(this, this.showPrizes, MessageIDS.MsgID_UpdateRewardPool);
  }

  override ShowWindow(staysOpen?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(staysOpen, callback);
    this.showPrizes();
    TimerManager.removeTimeCallBack(this.timer);
    if (staysOpen) return;
    this.timer = TimerManager.addTimeCallBack(SHOWN, () => this.close());
  }

  private showPrizes(): void {
    this.takeRoom();
    const { firstPoolAllBean, secondPoolAllBean } = this.game;
    const { playerNum } = this.game.isPrivateRoom()
      ? DataModelManager.getModel('PrivateRoomModel')
      : this.game;
    for (const [place, captures] of [firstPoolAllBean, secondPoolAllBean].entries()) {
      const amount = this.amounts[place];
      if (amount) amount.text = FormatCoins2((this.prizes[place] ?? 0) + captures);
    }
    const hasSecond = playerNum > 2;
    this.SetNodeState([this.rows[1] as GameNode, this.line], hasSecond);
    this.plate.height = heights[Number(hasSecond)] as number;
  }

  override HideWindow(callback?: () => void): void {
    TimerManager.removeTimeCallBack(this.timer);
    super.HideWindow(callback);
  }

  /** Works out the prizes of the room. Their texts name them for every number of players, a full table first. */
  private takeRoom(): void {
    const { game } = this;
    const { roomData } = game;
    if (!roomData) {
      MirvoFacade.getLogger().info('PrizePanel without a room');
      return;
    }
    const friends = DataModelManager.getModel('PrivateRoomModel');
    const isTeam = game.isOnlineTeamUp();
    let room = roomData;
    let place = 0;
    if (game.isPrivateRoom() || isTeam) {
      const [type, stake, players] = isTeam
        ? [game.gameType, game.stake, 2]
        : [GameTypes.GT_FriendToPlay, friends.minBean, friends.playerNum];
      room = RoomCfgModel.roomOfStake(type, stake) ?? room;
      place = players === game.playerMaxCount ? 0 : players === 3 ? 1 : -1;
    }
    this.prizes = [room.firstWin, room.secondWin].map((text) => Number(text.split(':').at(place)) || 0);
  }
}

registerComponent('PrizePanel', PrizePanel);
