import { assign } from '@/base/assign';
import { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import type { GameNode } from '@/engine';
import { reportEvent } from '@/login/reports/reportEvent';
import { isOwner, type Party } from '../state/PartyModel';
import { tellEnd } from './alerts';
import { LastCall, startWithFriends } from './friendsStart';
import { OnlineMatchCtrl } from './OnlineMatchCtrl';
import { openFriendsRoom } from './openFriendsRoom';

/** What a room plays, and what the analytics call it. */
const matches = {
  [FriendRoom.Classic]: { gameType: GameTypes.GT_Online, game: 'classic' },
  [FriendRoom.Power]: { gameType: GameTypes.GT_PropsOnline, game: 'power' },
  [FriendRoom.Classic2V2]: { gameType: GameTypes.GT_TeamUpOnline, game: 'classic' },
  [FriendRoom.Power2V2]: { gameType: GameTypes.GT_TeamPropsOnline, game: 'power' },
} as const;

/** Friends wait for each other. When their match starts, its own rules take over. */
export class FriendCtrl extends OnlineMatchCtrl {
  private readonly room = DataModelManager.getModel('PrivateRoomModel');
  private readonly lastCall = new LastCall();

  override initMessage(): void {
    super.initMessage();
    MessageCenter.addListen(this, this.onFriendGameStart, MessageIDS.MsgID_FriendGameStart);
    MessageCenter.addListen(this, this.onPlayerReady, MessageIDS.MsgID_NotifyUserReady);
    MessageCenter.addListen(this, this.gameStart, MessageIDS.MsgID_PrivateRoomReplay);
  }

  override gameInit(node: GameNode): void {
    super.gameInit(node);
    this.showRoom();
  }

  override update(): void {
    if (this.party.phase === 'gathers') this.lastCall.update();
  }

  private get party(): Party {
    return DataModelManager.getModel('PartyModel').party;
  }

  /** The player is back in the room. */
  override gameStart(): void {
    if (this.party.phase === 'plays') this.onFriendGameStart();
    else {
      this.showRoom();
      // The line was cut, and the start perhaps lost with it.
      if (this.room.isStartGame) startWithFriends();
    }
  }

  private showRoom(): void {
    const { party, gamePanel } = this;
    UIManager.getInstance().hideLoading(true);
    if (party.owner === 0) {
      tellEnd('Game_Friend_Join_Room_Closed', openFriendsRoom);
      return;
    }
    gamePanel.checkboardPanel?.createChatPanel();
    this.showColours();
    if (party.phase === 'gathers') this.openWindow();
    // What is told of a running match waits for its rules.
    if (party.phase !== 'plays') gamePanel.releaseStart();
  }

  /** This player's own colour lies before him as soon as he has a seat. */
  private showColours(): void {
    this.gamePanel.initGamePanelBg();
    MessageCenter.sendMessage(MessageIDS.MsgID_InitFriendRoomPlayer, this.getColorIndex() + 1, false);
  }

  /** The player may be looking at his friends in its place. */
  private openWindow(): void {
    const { WindowID_FriendInvitePanel, WindowID_ReqInvitationPanel } = windowID;
    const windows = UIManager.getInstance();
    if (windows.getCurWindow(WindowID_ReqInvitationPanel)) return;
    windows.ShowWindow(WindowID_FriendInvitePanel, undefined, null, undefined, false);
  }

  /** Ready for another match, the player is back in the room. */
  onPlayerReady(seat: number): void {
    if (seat !== 0) return;
    DataModelManager.getModel('PartyModel').change({ phase: 'gathers' });
    this.showColours();
    this.openWindow();
  }

  onFriendGameStart(): void {
    const { gameModel, playerModel, gamePanel, room } = this;
    const windows = UIManager.getInstance();
    windows.withdraw(windowID.WindowID_FriendInvitePanel);
    windows.withdraw(windowID.WindowID_ReqInvitationPanel);
    gameModel.reconnectState = false;
    assign(room, { isStartGame: false, playerNum: playerModel.getPlayerCount(), LeftSecond: 0 });
    const { gameType, game } = matches[room.playType];
    reportEvent('custom_login_choose_mode_start', { mode: 'local', game, players: gameModel.playerNum });
    gameModel.gameType = gameType;
    gamePanel.initGameCtrl();
    gamePanel.gameStart();
    MessageCenter.sendMessage(MessageIDS.MsgID_PropsShareRedDot);
  }

  /** With its owner the room closes. */
  override onExitGame(): void {
    if (isOwner(this.party)) this.askToLeave('Game_Friend_Leave_Room', () => this.leave(openFriendsRoom));
    else this.playerModel.ExitGame(openFriendsRoom);
  }

  override onOtherPlayerExit({ localseatID }: PayloadOf<'OnOtherExit'>): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_RemovePlayer, localseatID, false);
    this.playerModel.removePlayer(localseatID);
  }
}
