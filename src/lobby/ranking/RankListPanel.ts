/*
 * Shows the weekly ranking of friends or of everybody, with the player's own place beside it. The
 * model holds the pages; choose selects one of its two rankings, showRanking draws what is there,
 * and reload or fetchNextPage asks for more and draws again. Three states exclude or cover one
 * another through _Loading, _Failed and the list's node. Answers for a ranking that has been left
 * are dropped in fetch. The window also sends the challenges that its rows ask for, since it has
 * the picture and the text for them.
 */
import { clack } from '@/core/audio/clack';
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { getSliptText } from '@/core/util/names';
import { getNumUint } from '@/core/util/textOf';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import type { LoopScrow } from '@/core/widgets/LoopScrow';
import { type GameNode, registerComponent, Sprite } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import type { RankRow } from '@/player/RankingModel';
import { sharePictureOf } from '@/social/invite/SharePictures';
import { shareLink } from '@/social/invite/shareLink';
import { textOf } from '@/text';
import { tallRoom } from '@/ui';
import { sendChallenge } from './challenge';
import { RankItem, showPlace } from './RankItem';

/** The list's upper edge in the window, and its lower one: above the player's own place, or where that is not shown. */
export const LIST = { top: 356, end: -310, longEnd: -424 };
/** A friends' ranking with fewer places is filled with invitations. */
const ENOUGH_FRIENDS = 4;
/** How far the list is pulled down to be fetched anew, in units. */
const PULL = 60;
/** Seconds until another ranking can be chosen. */
const PAUSE = 0.5;
/** Seconds after which a list that does not come is given up. */
const PATIENCE = 10;
/** What stands where nothing is known. */
const UNKNOWN = '--';

const ranking = () => DataModelManager.getModel('RankingModel');

/** Who has won most games this week. */
export class RankListPanel extends UIBaseWindow {
  _Friends!: GameNode;
  _Global!: GameNode;
  _Summary!: GameNode;
  _OwnHead!: GameNode;
  _OwnName!: GameNode;
  _OwnMedal!: GameNode;
  _OwnPlace!: GameNode;
  _OwnWins!: GameNode;
  _Failed!: GameNode;
  _Reason!: GameNode;
  _Loading!: GameNode;

  /**
   * Has to be set before InitWindowOnLoad, which listens to its node.
   */
  list!: LoopScrow;

  private isGlobal = false;
  /** Invitations end the friends' ranking, as it was when the window opened. */
  private isInviting = false;
  /**
   * A copy of what the model gave last; its length tells whether another page has brought
   * anything.
   */
  private rows: RankRow[] = [];
  /** The next page is on its way, or there is none. */
  private isPaging = false;
  /**
   * Remembers a pull during the scrolling until the scrolling ends, when it is acted on.
   */
  private isPulled = false;
  private isSwitching = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    // A lost connection ends the waiting just as the time limit does.
    MessageCenter.addListen(this, this.giveUp, MessageIDS.MsgID_NetworkDisconnection);
    this.list.node.on('scrolling', this.pull, this);
    this.list.node.on('scroll-ended', this.reloadIfPulled, this);
    this.list.node.on('scroll-ended', this.loadHeads, this);
    MessageCenter.addListen(this, this.challengeFriend, MessageIDS.MsgID_ChallengeFriend);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    const { NickName, Profile } = DataModelManager.getModel('PersonalInfoModel');
    setText(this._OwnName, getSliptText(NickName, undefined, true));
    const head = this._OwnHead.getComponent(Sprite);
    if (head) HeadAtlasModel.setPlayerHead(head, Profile);
    // Three friends on the first page bring invitations, four do not; a page that is missing
    // counts as none.
    this.isInviting = (ranking().Friendsrankdata[0]?.players.length ?? 0) < ENOUGH_FRIENDS;
    this.choose(false);
  }

  private choose(isGlobal: boolean, isOnline = true): void {
    // Set first, since the drawing, the fetching and the reason for a failure all depend on it.
    this.isGlobal = isGlobal;
    // Lets the new ranking page again, even if the other one had reached its end.
    this.isPaging = false;
    this.showRanking();
    // The window opens when the friends have come; the others may still be on their way.
    const { Globalrankdata, isGlobalEmpty } = ranking();
    // Comes after showRanking, which would otherwise bring back a list that is already known.
    if (!isOnline) this.fail(true);
    else if (isGlobal && Globalrankdata.length === 0 && !isGlobalEmpty) this.reload();
  }

  private showRanking(): void {
    setChecked(this.isGlobal ? this._Global : this._Friends);
    this._Loading.active = false;
    const { Globalrankdata, Friendsrankdata } = ranking();
    const [first] = this.isGlobal ? Globalrankdata : Friendsrankdata;
    const isGuest = DataModelManager.getModel('SessionModel').userLoginType === LoginType.GuestLogin;
    this._Summary.active = this.isGlobal || !isGuest;
    // The list ends higher where the own place is shown: 356 + 310 = 666 units besides the spare
    // room, against 356 + 424 = 780 without it.
    this.list.node.height = tallRoom() + LIST.top - (this._Summary.active ? LIST.end : LIST.longEnd);
    const isKnown = first?.Result === 0;
    const isEmpty = this.isGlobal && ranking().isGlobalEmpty;
    if (isEmpty) this.fail(true, 'label_text.Game_leaderboard_tips2');
    else this.fail(!isKnown);
    // Three cases: the count where a page is known, 0 where the global ranking is known to be
    // empty, dashes otherwise.
    setText(this._OwnWins, isKnown ? String(first.MyWeekWin) : isEmpty ? '0' : UNKNOWN);
    // MyRank counts from 0 and is negative without a place: 0 becomes place 1 with its medal, -1
    // becomes the text for not ranked.
    const place = isKnown && first.MyRank >= 0 ? first.MyRank + 1 : undefined;
    const noPlace = isKnown || isEmpty ? textOf('label_text.Game_leaderboard_NotRanked') : UNKNOWN;
    showPlace(this._OwnMedal, this._OwnPlace, place, place === undefined ? noPlace : String(place));
    // Without a good first page the rows stay as they were; fail has hidden the list by now.
    if (!isKnown) return;
    this.takeRows();
    this.list.initData(this.rows.length, (_slot, index, cell) => this.showRow(index, cell));
  }

  private takeRows(): void {
    this.rows = ranking().getRankFormatData(this.isGlobal, !this.isGlobal && this.isInviting);
  }

  /** Says why there is no list. Guests have no friends yet. */
  private fail(hasFailed: boolean, reason = this.reasonToFail()): void {
    setText(this._Reason, textOf(reason));
    // The reason and the list take turns, so a later success needs no more than fail(false) to
    // bring the list back.
    this._Failed.active = hasFailed;
    this.list.node.active = !hasFailed;
  }

  private reasonToFail(): string {
    const isGuest = DataModelManager.getModel('SessionModel').userLoginType === LoginType.GuestLogin;
    return isGuest && !this.isGlobal
      ? 'LoginMainLabel.LoginMainLabel_Continue_Express'
      : 'Tips.Game_leaderboard_load_fail_tips';
  }

  private showRow(index: number, cell: GameNode): void {
    const row = this.rows[index];
    if (row) cell.getComponent(RankItem)?.show(row, this.isGlobal);
    // With 50 rows and 10 cells the row at index 41 is the first to ask, as 50 - 41 is below 10.
    // Many rows may ask in turn; isPaging lets one request through.
    if (this.rows.length - index < this.list.itemCount) this.fetchNextPage();
  }

  private loadHeads(): void {
    // Runs when the scrolling ends and after a new page, so rows that merely pass by load nothing
    // from the web.
    for (const cell of this.list.items) if (cell.active) cell.getComponent(RankItem)?.loadHead();
  }

  /** The list grows before its end comes into view. */
  private fetchNextPage(): void {
    if (this.isPaging) return;
    this.isPaging = true;
    this.fetch(true, () => {
      // The old length has to be read before takeRows replaces the rows.
      const { length } = this.rows;
      this.takeRows();
      // A page that adds nothing leaves the flag set, which stops further requests until choose or
      // reload clears it.
      this.isPaging = this.rows.length === length;
      this.list.updateCount(this.rows.length);
      this.loadHeads();
    });
  }

  private fetch(isNextPage: boolean, done: () => void): void {
    // Keeps the ranking that was asked for, because this.isGlobal may have changed when the answer
    // comes.
    const { isGlobal } = this;
    // An answer for the other ranking, or for a window that is gone, is not drawn.
    const take = () => this.isGlobal === isGlobal && this.node.isValid && done();
    if (isGlobal) ranking().getGlobalRankData(isNextPage, take);
    else ranking().getRankListMess(isNextPage, take);
  }

  // Pulled down, the list is fetched anew.

  private pull(): void {
    // The offset is negative above the first row: -75 counts as a pull, -60 does not yet.
    if (this.list.offset < -PULL) this.isPulled = true;
  }

  private reloadIfPulled(): void {
    if (!this.isPulled) return;
    // Cleared before the connection is checked, so that one pull leads to one attempt even
    // offline.
    this.isPulled = false;
    if (!NetworkManager.onlineNetworkCheck()) {
      this.fail(true);
      return;
    }
    this.reload();
  }

  private reload(): void {
    // The list itself is not touched here: one that was pulled down stays in view while the new
    // one loads.
    this._Failed.active = false;
    this._Loading.active = true;
    this.isPaging = false;
    // An older time limit would otherwise cut this wait short.
    this.unschedule(this.giveUp);
    this.scheduleOnce(this.giveUp, PATIENCE);
    // Drawing hides _Loading, and by that the time limit, should it still run out, finds nothing
    // to give up.
    this.fetch(false, () => this.showRanking());
  }

  private giveUp(): void {
    // Nothing fails unless something is being waited for: a list already shown survives a lost
    // connection.
    if (this.node.active && this._Loading.active) this.fail(true);
    this._Loading.active = false;
  }

  _onFriendsTouchEnd(): false {
    return this.switchTo(false);
  }

  _onGlobalTouchEnd(): false {
    return this.switchTo(true);
  }

  /** Fast touches are taken back: every ranking is a list to be filled. */
  private switchTo(isGlobal: boolean): false {
    if (this.isSwitching) {
      // The touch may have moved the mark, so it is put back on the ranking that is still shown.
      setChecked(this.isGlobal ? this._Global : this._Friends);
      return false;
    }
    this.isSwitching = true;
    this.scheduleOnce(() => {
      this.isSwitching = false;
    }, PAUSE);
    this.choose(isGlobal, NetworkManager.onlineNetworkCheck());
    return clack();
  }

  _onSummaryTouchEnd(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_PlayerInfoPanel, [false, null]);
  }

  private boast(): string {
    // The own wins stand on the first page; without one the text speaks of 0.
    const [first] = this.isGlobal ? ranking().Globalrankdata : ranking().Friendsrankdata;
    const num = first?.MyWeekWin ?? 0;
    return getNumUint(num, textOf('ShareText.RankShareContent', { num }));
  }

  /**
   * Answers the message that a row sends through challenge, with the host's id for the friend as
   * its one entry.
   */
  private challengeFriend([hostId]: readonly [hostId: string]): void {
    sendChallenge(hostId, sharePictureOf(this.node), this.boast());
  }

  /** Tells of this week's wins. */
  _onBtnShareTouchEnd(): void {
    if (!NetworkManager.onlineNetworkCheck()) return;
    SNSReport.notifyReport(ReportType.ShareSnsType, ShareSubTypes.SST_Rank_Share);
    shareLink({
      shareParams: `subtype=${ShareSubTypes.SST_Rank_Share}`,
      // Given as a function, so the picture is not made before shareLink asks for it.
      picture: () => sharePictureOf(this.node),
      text: this.boast(),
      isPublic: true,
    });
  }
}
registerComponent('RankListPanel', RankListPanel);
