import { UISoundManager } from '@/core/audio/UISoundManager';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { host } from '@/core/util/host';
import { getSliptText } from '@/core/util/names';
import { CoinsInfo } from '@/core/widgets/CoinsInfo';
import { type GameNode, instantiate, type Prefab, registerComponent } from '@/engine';
import { textOf } from '@/text';
import { RoomCfgModel } from '../online/RoomCfgModel';
import { isOwner, type Member, type Party } from '../state/PartyModel';
import { FriendsToInvite } from './FriendsToInvite';
import { recruit } from './roomContent';
import type { WaitingSeat } from './WaitingSeat';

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

  override get wantsAnswer(): boolean {
    return true;
  }

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.onPartyChanged, MessageIDS.MsgID_PartyChanged);
    this.friends.refresh(() => {
      if (isOwner(this.party) && this.node.active && host.isInstantGame()) this.friends.open();
    });
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    // While it was loading the team may have gone on.
    if (this.party.phase !== 'gathers') {
      this.close();
      return;
    }
    super.ShowWindow(undefined, callback);
    UISoundManager.getInstance().stopMusic();
    this.showRoom();
    this.recruit();
  }

  private get party(): Party {
    return DataModelManager.getModel('PartyModel').party;
  }

  private get partner(): Member | undefined {
    return this.party.members[1];
  }

  /** The chat has sent the player here to look for a partner. */
  private recruit(): void {
    const chat = DataModelManager.getModel('MainChatModel');
    if (chat.isTeamRecruitment) recruit();
    chat.isTeamRecruitment = false;
  }

  private showRoom(): void {
    const { party, partner } = this;
    const mode = this.game.gameType === GameTypes.GT_TeamPropsOnline ? 'power' : 'classic';
    setText(this._Title, textOf(`TeamUp2V2.Common_Choose_Number_2v2_title${mode}`));
    setText(this._WinCoinsNum, FormatCoins2(this.prizeOf(party)));
    setText(this._EntryCoinsNum, FormatCoins2(party.stake));
    this._StartNode.active = isOwner(party);
    const [self] = party.members;
    this.MySelfItem.show(self && waiting(self));
    this.TeamItem.show(partner && waiting(partner));
    const who = getSliptText(partner?.name ?? '', undefined, true);
    const tips = isOwner(party)
      ? textOf(`TeamUp2V2.Teamup_choose_tips${partner ? 2 : 1}`)
      : textOf('label_text.Game_friends_join_wait', { who });
    setText(this._Tips, tips);
  }

  private onPartyChanged({ party, former }: PayloadOf<'PartyChanged'>): void {
    if (!party.isTeam || party.phase === 'none') return;
    if (this.node.active) this.showRoom();
    if (isOwner(party) && party.key === former.key && party.stake < former.stake) this.tellLowerStake(party);
  }

  /** The partner has not enough coins for what was chosen. */
  private tellLowerStake(party: Party): void {
    const msgSpr = instantiate(this.TipsCoinsPrefab);
    msgSpr.getComponent(CoinsInfo)?.init(this.prizeOf(party), party.stake);
    windows().ShowWindow(windowID.WindowID_AutoAlert, {
      title: textOf('TeamUp2V2.Teamup_choose_betchange_title'),
      msg: textOf('TeamUp2V2.Teamup_choose_betchange_content', { coins: party.stake }),
      msgSpr,
    });
  }

  private prizeOf({ stake }: Party): number {
    return Number(RoomCfgModel.roomOfStake(this.game.gameType, stake)?.firstWin ?? 0);
  }

  _onBtnStartTouchEnd(): void {
    DataModelManager.getModel('PartyModel').change({ phase: 'searches' });
  }

  // The partners

  _onSelfInfoNodeTouchEnd(): void {
    const [self] = this.party.members;
    if (self) windows().ShowWindow(windowID.WindowID_RankPlayerInfo, [profileOf(self), this._SelfInfoNode]);
  }

  _onFriendInfoNodeTouchEnd(): void {
    const { partner } = this;
    if (!partner) return;
    windows().ShowWindow(windowID.WindowID_RankPlayerInfo, [profileOf(partner), this._FriendInfoNode]);
  }

  _onBtnInviteTouchEnd(): void {
    this.friends.open();
  }
}

const waiting = ({ uin, name, portrait }: Member) => ({ uin, nickName: name, headUrl: portrait });
const profileOf = ({ uin, name, portrait }: Member) => ({ Uin: uin, NickName: name, Profile: portrait });

registerComponent('InviteTeamUpPanel', InviteTeamUpPanel);
