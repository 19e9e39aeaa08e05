import { ConstDefine } from '@/core/const/ConstDefine';
import type { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { askForUpdate } from '@/core/ui/askForUpdate';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { letBeSeen } from '@/core/ui/Windows';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { clock, type GameNode, registerComponent, Sprite } from '@/engine';
import { holds, INVITATION_LIFETIME, type ReceivedInvitation } from '@/hall/notices';
import { noteRejected } from '@/hall/rejected';
import { SNSReport } from '@/login/reports/SNSReport';
import { InviteFriendsOnlineTypes, ReportType } from '@/login/reports/SnsType';
import { parseParams } from '@/social/invite/InviteContent';
import { getSource } from '@/social/invite/sources';
import { textOf } from '@/text';

const MOST_WAITING = 3;
const NAME_LENGTH = 10;

const report = (action: number) => SNSReport.notifyReport(ReportType.InviteFriendsOnlineType, action);

/** What an invitation leads into; without a kind of room this game is too old for it. */
interface Target {
  curGameType?: FriendRoom | GameTypes;
  isPrivateRoom?: boolean;
}

/** A friend invites the player into his room. The latest invitation is shown, and those before it wait behind it. */
export class ResInvitationPanel extends UIBaseWindow {
  _HeadItem!: GameNode;
  _Who!: GameNode;
  _RoomName!: GameNode;
  _CountDown!: GameNode;
  _BtnReject!: GameNode;
  _BtnAccept!: GameNode;

  /** Oldest first. */
  private inviteList: ReceivedInvitation[] = [];
  private content = new Map<string, string>();
  private target: Target = {};
  private startTime = 0;
  private nowSecond = 0;
  /** The player has accepted one: what comes now has to wait. */
  private isAccepted = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(
      this,
      ([invitation]) => this.add(invitation),
      MessageIDS.MsgID_ResInvitationPanelInit,
    );
  }

  override ShowWindow([invitation]: [ReceivedInvitation], callback?: (window: GameNode) => void): void {
    super.ShowWindow();
    this.setAccepted(false);
    this.add(invitation);
    callback?.(this.node);
  }

  override update(): void {
    const seconds = Math.floor((this.startTime + INVITATION_LIFETIME - clock.now()) / 1000);
    if (seconds === this.nowSecond) return;
    this.nowSecond = seconds;
    if (seconds > 0) setText(this._CountDown, `(${seconds}s)`);
    else if (this.isAccepted) this.close();
    else this.reject();
  }

  _onBtnRejectTouchEnd(): void {
    report(InviteFriendsOnlineTypes.IFOT_InvitationReject);
    this.refuse();
    this.reject();
  }

  override onBackKey(): boolean {
    this.refuse();
    return false;
  }

  _onBtnAcceptTouchEnd(): void {
    const { curGameType } = this.target;
    if (curGameType === undefined) {
      this.reject();
      askForUpdate(this.node.zIndex + 1); // an older invitation may have come back
      return;
    }
    report(InviteFriendsOnlineTypes.IFOT_InvitationAccept);
    this.remember(curGameType);
    this.inviteList = [];
    this.setAccepted(true);
    DataModelManager.getModel('InviteLinkModel').follow(this.content, () => this.close());
  }

  /** A friend's second invitation takes the place of his first, unless it is the same. */
  private add(invitation: ReceivedInvitation): void {
    const isSame = ({ Uin, Content }: ReceivedInvitation) =>
      Uin === invitation.Uin && Content === invitation.Content;
    // While the window was closed nobody has dropped what has run out.
    this.inviteList = this.inviteList.filter(holds);
    if (this.inviteList.some(isSame)) return;
    const others = this.inviteList.filter(({ Uin }) => Uin !== invitation.Uin);
    this.inviteList = [...others, invitation].slice(-MOST_WAITING);
    if (!this.isAccepted) this.show(invitation);
  }

  private show({ Uin, Nick, Profile, Content, startTime }: ReceivedInvitation): void {
    letBeSeen(this.node);
    const portrait = this._HeadItem.getComponentInChildren(Sprite);
    if (portrait) HeadAtlasModel.setPlayerHead(portrait, Profile, Uin);
    const name = getSliptText(Nick, NAME_LENGTH, true);
    setText(this._Who, textOf('FriendSystem.Friend_invite_whoinvite', { name }));
    this.content = parseParams(Content) ?? new Map();
    this.target = {};
    setText(this._RoomName, getSource(this.content.get('source') ?? '', this.target));
    this.startTime = startTime;
    this.nowSecond = INVITATION_LIFETIME / 1000;
    setText(this._CountDown, `(${this.nowSecond}s)`);
  }

  /** The player does not want to play with who invites him now. */
  private refuse(): void {
    const shown = this.inviteList.at(-1);
    if (shown && !this.isAccepted) noteRejected(shown.Uin);
  }

  /** Drops the invitation on screen; the one before it comes back with the time that it has left. */
  private reject(): void {
    this.inviteList.pop();
    const former = this.inviteList.at(-1);
    if (former) this.show(former);
    else this.close();
  }

  /** The set-up windows offer next time what was played now. */
  private remember(kind: FriendRoom | GameTypes): void {
    if (this.target.isPrivateRoom) LocalManager.setFriendRoomType(kind);
    else
      LocalManager.setString(ConstDefine.LocalSavedData.OnlinePattern, `${kind},${ConstDefine.PLAYER_FOUR}`);
  }

  private setAccepted(isAccepted: boolean): void {
    this.isAccepted = isAccepted;
    for (const node of [this._BtnReject, this._BtnAccept]) setUsable(node, !isAccepted);
  }
}

registerComponent('ResInvitationPanel', ResInvitationPanel);
