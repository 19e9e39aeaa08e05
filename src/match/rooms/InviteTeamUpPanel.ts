import { assign } from '@/base/assign';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { ConstDefine } from '@/core/const/ConstDefine';
import { EM_TEAM_STATUS, GameTypes } from '@/core/const/PublicEnum';
import { type WindowArgs, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { tell } from '@/core/ui/tell';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { host } from '@/core/util/host';
import { getSliptText } from '@/core/util/names';
import { CoinsInfo } from '@/core/widgets/CoinsInfo';
import { type GameNode, instantiate, type Prefab, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { TeamRefusal } from '@/protocol/GameSvrErrorCode';
import { textOf } from '@/text';
import type { TeamRoom } from '../online/MIRVORoomService';
import { RoomCfgModel } from '../online/RoomCfgModel';
import { FriendsToInvite } from './FriendsToInvite';
import { recruit } from './roomContent';
import type { WaitingSeat } from './WaitingSeat';

declare module '@/core/const/windowID' {
  interface WindowArgs {}
}
declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The stake has changed, and with it what can be won. */
    UpdateRewardPool: undefined;
  }
}

type Opened = WindowArgs['WindowID_InviteTeamUpPanel'];

const Z_INDEX = 1;
/** The owner and his partner. */
const TEAM = 2;

const DISMISSED = 1;

/** Why a player has to leave; anything else is told by its number. */
const reasons: { readonly [code: number]: string } = {
  [TeamRefusal.tooPoor]: 'Common_Scene_Online_LessCoins',
  [TeamRefusal.closed]: 'Game_Friend_Join_Room_Closed',
  21707: 'Game_Friend_Join_No_Extra_Seat',
  [TeamRefusal.full]: 'Game_Friend_Join_No_Extra_Seat',
  21709: 'Game_Friend_Join_No_Extra_Seat',
};

const windows = () => UIManager.getInstance();

/** Two partners meet here before they look for another team. */
export class InviteTeamUpPanel extends UIBaseWindow {
  _Title!: GameNode;
  _WinCoinsNum!: GameNode;
  _EntryCoinsNum!: GameNode;
  _Tips!: GameNode;
  _StartNode!: GameNode;
  _SelfInfoNode!: GameNode;
  _FriendInfoNode!: GameNode;
  MySelfItem!: WaitingSeat;
  TeamItem!: WaitingSeat;
  /** Shows a stake within an alert. */
  TipsCoinsPrefab!: Prefab;

  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly friends = new FriendsToInvite(windowID.WindowID_InviteTeamUpPanel);
  private isOwer = false;
  private partner: TeamRoom['TeamMateInfo'];
  /** Takes the player to the table. */
  private enterRoomcb = () => {};
  /** The owner has begun to look for opponents. */
  private isStartGameed = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.node.zIndex = Z_INDEX;
    MessageCenter.addListen(this, this.onRoomChange, MessageIDS.MsgID_TeamUp2v2RoomChange);
    MessageCenter.addListen(this, this.startWithPartner, MessageIDS.MsgID_AddPlayerInfo);
    MessageCenter.addListen(this, this.close, MessageIDS.MsgID_OnlineGameStart);
    this.friends.refresh(() => {
      if (this.isOwer && !this.isStartGameed && host.isInstantGame()) this.friends.open();
    });
  }

  override ShowWindow(args?: Opened, callback?: (window: GameNode) => void): void {
    if (!SceneManager.isInMatch()) {
      this.close();
      return;
    }
    super.ShowWindow(undefined, callback);
    if (args === true) this.startWithPartner();
    else if (args) this.enter(...args);
  }

  private close(): void {
    windows().HideWindow(this.curWindowId);
  }

  private get self() {
    const { NickName, Profile } = DataModelManager.getModel('PersonalInfoModel');
    return { Uin: MirvoFacade.getCore().playerInfo.uin, NickName, Profile };
  }

  // The room

  private enter(isOwner: boolean, room: TeamRoom, start: () => void): void {
    const { game, self } = this;
    UISoundManager.getInstance().stopMusic();
    this.enterRoomcb = start;
    this.partner = room.TeamMateInfo;
    // What the server leaves out stands in the invitation.
    const { Owner, RoomID, ServerID, Token, Jeton } = { ...game.Join2v2Info, ...room };
    const { Result = 0, Status = 0 } = room;
    this.isOwer = isOwner || Owner === self.Uin;
    assign(game, { roomId: RoomID, SvrId: ServerID, isStart2v2: false });
    const isComeInFriend = this.partner !== undefined;
    assign(game.Join2v2Info, { Owner, RoomID, ServerID, Token, Status, isComeInFriend });
    this.takeStake(Jeton);
    this.recruit(Result === 0);
    if (Result !== 0 && !this.report(Result)) return;
    if (Status === EM_TEAM_STATUS.EM_STATUS_ARRANGING) this.followOwner();
    else this.showRoom();
  }

  /** The chat has sent the player here to look for a partner. */
  private recruit(isOpen: boolean): void {
    const chat = DataModelManager.getModel('MainChatModel');
    if (chat.isTeamRecruitment && isOpen) recruit();
    chat.isTeamRecruitment = false;
  }

  private takeStake(stake: number): void {
    const { game } = this;
    const row = RoomCfgModel.getRoomDatas(game.gameType)?.find(({ minbean }) => minbean === stake);
    if (row) game.choose(row);
    game.Join2v2Info.Jeton = stake;
    setText(this._WinCoinsNum, row ? FormatCoins2(Number(row.firstWin)) : '');
    setText(this._EntryCoinsNum, FormatCoins2(stake));
  }

  private showRoom(): void {
    const { partner, self, isOwer } = this;
    const mode = this.game.gameType === GameTypes.GT_TeamPropsOnline ? 'power' : 'classic';
    setText(this._Title, textOf(`TeamUp2V2.Common_Choose_Number_2v2_title${mode}`));
    this._StartNode.active = isOwer;
    this.MySelfItem.show({ uin: self.Uin, nickName: self.NickName, headUrl: self.Profile });
    this.TeamItem.show(partner && { uin: partner.Uin, nickName: partner.Nick, headUrl: partner.Profile });
    const tips = isOwer
      ? textOf(`TeamUp2V2.Teamup_choose_tips${partner ? 2 : 1}`)
      : textOf('label_text.Game_friends_join_wait', {
          who: getSliptText(partner?.Nick ?? '', undefined, true),
        });
    setText(this._Tips, tips);
  }

  private onRoomChange([room, isArranging]: PayloadOf<'TeamUp2v2RoomChange'>): void {
    const { game } = this;
    if (!game.isOnlineTeamUp()) return;
    if (isArranging) this.followOwner();
    else if (room.Reason === DISMISSED) this.report(TeamRefusal.closed);
    else if (this.isOwer && room.Jeton && room.Jeton !== game.Join2v2Info.Jeton) {
      this.takeStake(room.Jeton);
      this.report(TeamRefusal.tooPoor);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateRewardPool, undefined, false);
    } else if (room.Uin && room.Uin === this.partner?.Uin) {
      this.partner = undefined;
      this.showRoom();
    }
  }

  /** Tells the player what is wrong with the room; false when he has to leave it. */
  private report(code: number): boolean {
    if (code === TeamRefusal.tooPoor && this.isOwer) {
      this.tellLowerStake();
      return true;
    }
    const { game } = this;
    const reason = reasons[code];
    this.close();
    tell(reason ? textOf(`AlertText.${reason}`) : `Come in Room Error Code:\n${code}`, () => {
      const pattern = `${game.gameType},${ConstDefine.PLAYER_FOUR}`;
      LocalManager.setString(ConstDefine.LocalSavedData.OnlinePattern, pattern);
      DataModelManager.getModel('PlayerInfoModel').ExitGame();
    });
    return false;
  }

  private tellLowerStake(): void {
    const msgSpr = instantiate(this.TipsCoinsPrefab);
    const { roomData, Join2v2Info } = this.game;
    const coins = Join2v2Info.Jeton;
    msgSpr.getComponent(CoinsInfo)?.init(Number(roomData?.firstWin ?? 0), coins);
    windows().ShowWindow(windowID.WindowID_AutoAlert, {
      title: textOf('TeamUp2V2.Teamup_choose_betchange_title'),
      msg: textOf('TeamUp2V2.Teamup_choose_betchange_content', { coins }),
      msgSpr,
    });
  }

  // The start

  /** As soon as his partner sits beside him, the owner's team looks for opponents. */
  private startWithPartner(): void {
    const { searchNum } = DataModelManager.getModel('PlayerInfoModel');
    if (searchNum === TEAM && windows().GetWindow(this.curWindowId)) this.startAsOwner();
  }

  private startAsOwner(): void {
    if (!this.isOwer || this.isStartGameed) return;
    this.isStartGameed = true;
    this.findOpponents();
    this.game.Join2v2Info.isComeInFriend = false;
  }

  /** The server seats a partner together with the owner. */
  private followOwner(): void {
    if (this.isOwer) return;
    this.game.Join2v2Info.TeamSitDown = true;
    this.findOpponents();
    windows().HideWindow(windowID.WindowID_ReqInvitationPanel);
    windows().HideWindow(windowID.WindowID_RankPlayerInfo);
  }

  private findOpponents(): void {
    this.game.isStart2v2 = true;
    this.enterRoomcb();
    this.close();
    // However long it takes.
    MessageCenter.sendMessage(MessageIDS.MsgID_MatchGame, null, false);
    windows().ShowWindow(windowID.WindowID_PrizePanel, undefined, null, undefined, true, () => {});
  }

  _onBtnStartTouchEnd(): void {
    this.startAsOwner();
  }

  // The partners

  _onSelfInfoNodeTouchEnd(): void {
    windows().ShowWindow(windowID.WindowID_RankPlayerInfo, [this.self, this._SelfInfoNode]);
  }

  _onFriendInfoNodeTouchEnd(): void {
    const { partner } = this;
    if (!partner) return;
    const player = { Uin: partner.Uin, NickName: partner.Nick, Profile: partner.Profile };
    windows().ShowWindow(windowID.WindowID_RankPlayerInfo, [player, this._FriendInfoNode]);
  }

  _onBtnInviteTouchEnd(): void {
    this.friends.open();
  }
}
registerComponent('InviteTeamUpPanel', InviteTeamUpPanel);
