import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { InviteType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { application, clock, reportError } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { isInApp } from '@/hosts/android/bridge';
import { OvraManager } from '@/hosts/android/OvraManager';
import { instantEntry } from '@/hosts/instant/entry';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import { isUnanswered, QueryFrom } from '@/match/online/EnterRoomBehavior';
import { isOwner } from '@/match/state/PartyModel';
import { ServerState } from '@/match/state/seating';
import { QvRetException } from '@/mirvo/const/result';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { RedEnvelopeModel } from '@/rewards/RedEnvelopeModel';
import { parseParams } from '@/social/invite/InviteContent';
import { textOf } from '@/text';
import { helpEarlierSharer, helpSharer } from './sharer';
import { offerInvitations, welcome } from './welcome';

type Params = ReadonlyMap<string, string>;

const session = () => DataModelManager.getModel('SessionModel');

/** What links ask for that lead into no room, by `InviteType`. Features add their own. */
export const linkActions = new Map<number, (params: Params) => void>([
  [InviteType.GiftInvite, helpSharer],
  [InviteType.RedEnvelope, openEnvelope],
  [InviteType.LuckBagInvite, openLuckyBag],
]);

/** Follows the link that the game was opened by, once the player is logged in. Without one he goes back to his match. */
class LaunchLinks {
  /** What waits to be followed. A room's link waits until the player comes into a room. */
  private shareInfo: Params | undefined;
  /** Nothing has been done about it yet. */
  private isNew = false;
  private isRead = false;
  private isWelcomeDue = false;

  constructor() {
    MessageCenter.addListen(this, this.onLoginEnd, MessageIDS.MsgID_LoginEnd);
    MessageCenter.addListen(this, this.onReconnect, MessageIDS.MsgID_OnHandleReconnectSucc);
    MessageCenter.addListen(this, this.onMatchWaits, 'MatchWaits');
    MessageCenter.addListen(this, this.greet, MessageIDS.MsgID_UpdateEuropeanBG);
    MessageCenter.addListen(this, this.forget, 'ClearShareInfo');
    MessageCenter.addListen(this, this.onChangeScene, MessageIDS.MsgID_ChangeSceneEnd);
    application.on('show', this.read, this);
  }

  /** The Instant Games host tells once how it has opened the game; the application can get another link at any time. */
  private read(): void {
    if (host.isInstantGame()) {
      if (this.isRead) return;
      const { from, shareData } = instantEntry();
      session().miniEntryType = from;
      this.take(parseParams(shareData));
    } else if (isInApp()) {
      const ovra = OvraManager.getInstance();
      if (this.isRead && !ovra.IsNewIntent) return;
      ovra.IsNewIntent = false;
      this.take(ovra.GetUnvarnishedInfo());
    }
    this.isRead = true;
  }

  private take(params: Params | null): void {
    this.shareInfo = params && params.size > 0 ? params : undefined;
    this.isNew = this.shareInfo !== undefined;
  }

  private forget(): void {
    this.shareInfo = undefined;
  }

  private onChangeScene([from, to]: [from: string, to: string]): void {
    const hasLoggedOut = to === SceneManager.LoginApp_Scene_Name;
    const wasInMatch = from === SceneManager.Game_Scene_Name;
    if (wasInMatch || hasLoggedOut) this.forget();
    if (!wasInMatch || !session().isLoggedIn) return;
    DataModelManager.getModel('NewUserActivityModel').refresh();
    offerSignIn();
  }

  private onLoginEnd(login?: 'again' | 'new day'): void {
    if (!this.isRead) this.read();
    if (!session().isLoggedIn) return;
    helpEarlierSharer();
    if (this.shareInfo && login !== 'new day') {
      const { shareInfo } = this;
      this.follow(shareInfo);
      if (typeOf(shareInfo) === InviteType.GiftInvite) offerInvitations();
      else DataModelManager.getModel('NewUserActivityModel').refresh(() => {});
      if (!isRoom(shareInfo)) offerSignIn();
    } else if (!SceneManager.isInMatch()) {
      this.isWelcomeDue = true;
      // Who has seen the day begin here may be on his way into a match; no earlier one holds him.
      if (login === 'new day') this.greet(true);
      else offerLastMatch(() => this.greet());
    }
  }

  /** Who has not told yet how old he is, and where he lives, is asked for that first. */
  private greet(isNewDay = false): void {
    if (!this.isWelcomeDue || session().BirthTime === 0) return;
    this.isWelcomeDue = false;
    welcome(isNewDay);
  }

  /**
   * A link may have come while the player was away. He follows it also from where he waits for others; only a lucky bag is
   * opened in the middle of a match.
   */
  private onReconnect(): void {
    const { shareInfo, isNew } = this;
    // He may be in a local match, and is asked after it.
    if (!isFree)
      SceneManager.whenInLobby(() =>
        moderator.ask('offer', () => {
          if (!isFree) offerLastMatch();
        }),
      );
    if (!shareInfo || !isNew) return;
    if (!SceneManager.isInMatch()) {
      this.follow(shareInfo);
      return;
    }
    this.forget();
    const { party } = DataModelManager.getModel('PartyModel');
    if (isWaiting() && isRoom(shareInfo)) {
      // Who has touched the link of his own room is back there already.
      if (keyOf(shareInfo) !== party.key) leaveRoomFor(() => this.follow(shareInfo));
    } else if (typeOf(shareInfo) === InviteType.LuckBagInvite) openLuckyBag(shareInfo);
  }

  /** He is asked in the lobby whether he goes back: now, or when the hall can tell. */
  private onMatchWaits(): void {
    isFree = false;
    SceneManager.whenInLobby(() => {
      if (MirvoFacade.getCore().isHallFerrinOpened()) offerLastMatch();
    });
  }

  private follow(params: Params): void {
    this.isNew = false;
    reportLink(params);
    if (isRoom(params)) {
      whenRegistered(() => {
        UIManager.getInstance().showLoading({ showDelay: 0 });
        DataModelManager.getModel('InviteLinkModel').follow(params);
      });
      return;
    }
    this.forget();
    const action = linkActions.get(typeOf(params));
    if (action) action(params);
    else offerLastMatch();
  }
}

/** Nobody has welcomed who came by a link, or was led away from it: he signs in the lobby, before his match or after it. */
function offerSignIn(): void {
  const signIn = DataModelManager.getModel('SignInModel');
  signIn.reqSignIn((isKnown) => {
    signIn.isUnheard ||= !isKnown;
  });
}

/** Nothing has begun yet that he would lose, and no partner searches with him. */
function isWaiting(): boolean {
  const { phase } = DataModelManager.getModel('PartyModel').party;
  if (phase !== 'none') return phase === 'gathers';
  const { stage } = DataModelManager.getModel('GameInfoModel');
  const self = DataModelManager.getModel('PlayerInfoModel').GetSelfInfo();
  // While he was away his match may have begun.
  return (stage === 'comes' || stage === 'waits') && self?.playerServerState !== ServerState.plays;
}

/** With its owner a room closes: he is asked first when friends are there. */
function leaveRoomFor(follow: () => void): void {
  const go = () => DataModelManager.getModel('PlayerInfoModel').ExitGame(follow);
  const { party } = DataModelManager.getModel('PartyModel');
  if (!isOwner(party) || party.members.length < 2) {
    go();
    return;
  }
  UIManager.getInstance().alertTips({
    text: textOf('AlertText.Game_Friend_Leave_Room'),
    is_double: true,
    isLoss: true,
    confirom_cb: go,
  });
}

const typeOf = (params: Params) => Number(params.get('type'));
const isRoom = (params: Params) => Boolean(params.get('shareRoomid') || params.get('RoomID'));
/** What opens a room: its number among friends, the token of a team. */
const keyOf = (params: Params) => params.get('shareRoomNum') ?? params.get('Token');

/** Tells the statistics by which link the player came. Those of red envelopes also name his group. */
function reportLink(params: Params): void {
  const subtype = Number(params.get('subtype'));
  if (!subtype) return;
  if (typeOf(params) === InviteType.RedEnvelope)
    RedEnvelopeModel.reportABTest(ReportType.INVITE_LINK_TYPE, subtype);
  else SNSReport.notifyReport(ReportType.INVITE_LINK_TYPE, subtype);
}

function openLuckyBag(params: Params): void {
  import('@/match/result/LuckyBagModel').then(
    ({ LuckyBagModel }) => LuckyBagModel.luckyBagReward(params),
    reportError,
  );
}

function openEnvelope(params: Params): void {
  RedEnvelopeModel.linkAlert({ SrcUin: Number(params.get('SrcUin')), Token: params.get('Token') ?? '' });
}

/** The servers have said that nobody waits for the player, or he has not asked yet. Who is led back may not get there. */
let isFree = true;

/**
 * A match may still hold the player. Who is on his way into one is not led back. `then` follows in the lobby, when he
 * has decided about it, or is back from where he has gone instead.
 */
function offerLastMatch(then: () => void = () => {}): void {
  const goOn = () => SceneManager.whenInLobby(then);
  const entry = LogicUnitManager.getBehavior('EnterRoomBehavior');
  if (entry.isPlayerAsking || SceneManager.getDestination() === SceneManager.Game_Scene_Name) {
    goOn();
    return;
  }
  MirvoFacade.getCore().playerInfo.room.holds(goOn);
  entry.ReqPlayerLockState(0, QueryFrom.QueryLock_LoginEnd, (result, lock) => {
    const isAnswered = !isUnanswered(result);
    isFree = isAnswered && !lock?.IsLocked.tvalue;
    // A cut line, or a short look at something else, has cost the answer: nobody is told to check his network for that.
    const isCut = result === QvRetException.FerrinNetError || MirvoFacade.getCore().isNetworkStateValid();
    if (isAnswered || !isCut) entry.RspPlayerLockState(result, lock);
    moderator.ask('sequel', goOn);
  });
}

/** Who comes by an invitation is not asked for his age first: the servers note that he came now. */
function whenRegistered(then: () => void): void {
  const game = session();
  if (game.BirthTime !== 0) {
    then();
    return;
  }
  const hall = MirvoFacade.getHallManager();
  game.BirthTime = clock.now();
  reportStage(GAME_STATE_TYPE.GST_RECEIVE_REGISTER_COMPLIANCE);
  hall.ReqSetGlobalInfoMsgPara(game.BirthTime, game.CountryID, game.CountryID, () => {
    if (game.isEuropeanPlayer) game.isOpenChat = false;
    then();
  });
}

export const launchLinks = new LaunchLinks();
