import { FriendRoom, PlayerStates } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { host } from '@/core/util/host';
import { getSliptText } from '@/core/util/names';
import { clock, type GameNode, registerComponent } from '@/engine';
import { FBEVENTReport } from '@/login/reports/FBEVENTReport';
import { textOf } from '@/text';
import { canFriendsStart, readyLimit, startWithFriends } from '../online/friendsStart';
import { isOwner } from '../state/PartyModel';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { seatColour } from '../state/seatColour';
import { FriendsToInvite } from './FriendsToInvite';
import { recruit } from './roomContent';
import { WaitingSeat } from './WaitingSeat';

const OWNER_NAME = 8;
/** Seconds after which the player's coins are asked for anew. */
const COINS_DUE = 3;

const titles = {
  [FriendRoom.Classic]: 'friendclassic',
  [FriendRoom.Power]: 'friendpower',
  [FriendRoom.Classic2V2]: 'teamupclassic',
  [FriendRoom.Power2V2]: 'teamuppower',
};

/** Friends wait here for each other, until the owner of their room starts the match. */
export class FriendInvitePanel extends UIBaseWindow {
  _Title!: GameNode;
  _RoomCode!: GameNode;
  _CountDown!: GameNode;
  _Hint!: GameNode;
  _FbStartBtn!: GameNode;
  _teamupBg!: GameNode;
  _Stake!: GameNode;
  _StakeNum!: GameNode;

  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly room = DataModelManager.getModel('PrivateRoomModel');
  private readonly players = DataModelManager.getModel('PlayerInfoModel');
  private readonly friends = new FriendsToInvite(windowID.WindowID_FriendInvitePanel);
  private seats: WaitingSeat[] = [];
  /** The owner's friends are shown by themselves once, as soon as he has his seat: anybody who comes closes them. */
  private isListDue = false;
  /** The colour of the player's own seat, and how many seats have theirs. */
  private coloured = '';

  override get wantsAnswer(): boolean {
    return true;
  }

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.seats = this.node.getComponentsInChildren(WaitingSeat);
    MessageCenter.addListen(this, () => this.showSeats(), MessageIDS.MsgID_AddPlayerInfo);
    MessageCenter.addListen(this, () => this.showSeats(), MessageIDS.MsgID_NotifyUserReady);
    MessageCenter.addListen(this, (seat) => this.showSeats(seat), MessageIDS.MsgID_RemovePlayer);
    MessageCenter.addListen(this, this.close, MessageIDS.MsgID_OnlineGameStart);
    this.friends.refresh(() => {
      this.isListDue = this.isRoomOwner;
    });
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    // While it was loading the match may have begun.
    if (DataModelManager.getModel('PartyModel').party.phase !== 'gathers') {
      this.close();
      return;
    }
    super.ShowWindow(undefined, callback);
    const { room } = this;
    LocalManager.setFriendRoomType(room.playType);
    room.isStartGame = false;
    this._FbStartBtn.active = this.isRoomOwner;
    this._teamupBg.active = room.is2V2Type;
    this._Stake.active = room.minBean > 0;
    setText(this._StakeNum, FormatCoins2(room.minBean));
    setText(this._Title, textOf(`FriendSystem.Friend_invite_${titles[room.playType]}`));
    setText(this._CountDown, String(room.LeftSecond));
    this.showSeats();
    this.showState();
    this.recruit();
    this.scheduleOnce(() => OnOnlyRefreshCoins(), COINS_DUE);
    const kind = room.playType === FriendRoom.Classic ? 'classic' : 'power';
    if (!host.isInstantGame()) FBEVENTReport.FirebaseSetScreen(`game_friends_${kind}`);
  }

  private get isRoomOwner(): boolean {
    return isOwner(DataModelManager.getModel('PartyModel').party);
  }

  /** The chat has sent the player here to look for others. */
  private recruit(): void {
    const chat = DataModelManager.getModel('MainChatModel');
    if (!this.isRoomOwner) return;
    if (chat.isTeamRecruitment) recruit();
    chat.isTeamRecruitment = false;
  }

  // What is seen

  /** `left` is the local seat of a player who is just leaving. */
  private showSeats(left?: number): void {
    const isHere = ({ seatId, playerState }: PlayerInfoItem) =>
      seatId !== left && playerState !== PlayerStates.PS_Leave;
    const present = this.players.players().filter(isHere);
    for (const view of this.seats) {
      const player = present.find(({ SeverSeatId }) => SeverSeatId === view.seat);
      if (!player) view.show();
      else {
        const { playerUin, nickName, headUrl, seatId, isAway } = player;
        view.show({ uin: playerUin, nickName, headUrl, isAway, colour: seatColour(seatId) });
      }
    }
  }

  private showState(): void {
    const canStart = canFriendsStart();
    setUsable(this._FbStartBtn, canStart);
    setText(this._Hint, this.hint(canStart));
    setText(this._RoomCode, [...this.room.roomNum].join(' '));
  }

  /** The board lies before each player with his own colour; who sits down brings his own. */
  private showColours(): void {
    const { gameCtrl } = this.game;
    if (!gameCtrl) return;
    const first = gameCtrl.getColorIndex() + 1;
    const coloured = `${first} ${this.players.getPlayerCount()}`;
    if (coloured === this.coloured) return;
    this.coloured = coloured;
    gameCtrl.gamePanel.initGamePanelBg();
    MessageCenter.sendMessage(MessageIDS.MsgID_InitFriendRoomPlayer, first, false);
    this.showSeats();
  }

  private hint(canStart: boolean): string {
    const { room, isRoomOwner } = this;
    if (room.is2V2Type && !canStart) {
      const missing = readyLimit() - this.players.getReadyCount();
      return textOf('label_text.PersonalInfo_Notenough_player', { Number: missing });
    }
    if (!isRoomOwner) {
      const who = getSliptText(this.ownerName(), OWNER_NAME, true);
      return textOf('label_text.Game_friends_join_wait', { who });
    }
    const state = room.is2V2Type ? 'start2V2' : canStart ? 'waitormore' : 'waiting';
    return textOf(`label_text.Game_friends_invite_${state}`);
  }

  private ownerName(): string {
    const { room, players } = this;
    const owner = players.players().find(({ playerUin }) => playerUin === room.roomOwnerUin);
    return owner?.nickName || (room.joinRoomRsp?.CreaterNickName ?? '');
  }

  override update(): void {
    const { players, room } = this;
    this.showState();
    this.showColours();
    if (this.isListDue && players.GetSelfInfo()?.isReady) {
      this.isListDue = false;
      if (players.getPlayerCount() < 2) this.friends.open();
    }
    const left = room.endTime - clock.now();
    if (left > 0) setText(this._CountDown, String(Math.floor(left / 1000)));
  }

  _onFbStartBtnTouchEnd(): void {
    if (canFriendsStart()) startWithFriends();
  }

  /** Also a touch on a free seat. */
  _onBtnInviteTouchEnd(): void {
    this.friends.open();
  }
}
registerComponent('FriendInvitePanel', FriendInvitePanel);
