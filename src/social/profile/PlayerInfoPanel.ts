/*
 * Shows one window in two ways: the player's own profile with level bar and editor, or another
 * player's with buttons to befriend, block and report him. ShowWindow keeps the other player in
 * currentPlayerInfo, or clears it, and the handlers read that field to tell the two apart. Own
 * data comes from the model and is drawn again on messages. Another player's data is the record
 * that the opener passed, and it is changed in place when friendship or blocking changes. Answers
 * of the servers arrive later, so they are checked against currentPlayerInfo before they touch a
 * button.
 */
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { PersonalInfoSummary } from '@/core/session/PersonalInfoModel';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { type GameNode, ProgressBar, registerComponent, Sprite } from '@/engine';
import { FriendsListTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { OP_TYPE, SOURCE_TYPE } from '@/protocol/lobby/friends';
import { EM_FRIEND_TYPE, EM_INFO_BIT_FLAG } from '@/protocol/lobby/personalInfo';
import { getFriendOpType } from '@/social/friends/operations';
import { textOf } from '@/text';
import { askToUnfriend, type FriendLook, showFriendButton } from '../friends/friendButton';
import { operate } from '../friends/operations';
import { report } from '../friends/profile';
import { levelText, records, totals } from './statistics';
import { writeTiles } from './Tile';

/** Another player, as he is shown. */
interface OtherPlayer extends PersonalInfoSummary {
  /** This device hides what he says in the chat. */
  isBlock: boolean;
  /** He has asked to be a friend, and where. */
  isApplyFriend?: boolean;
  friendSource?: number;
}

interface Extra {
  /** 1: he cannot be asked to be a friend here. */
  showEditorPlayer?: number;
  /**
   * Openers may pass more than this window reads; here only showEditorPlayer counts.
   */
  [field: string]: unknown;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The player's own profile, or another's with where it is opened from and what is known besides. */
    WindowID_PlayerInfoPanel:
      | undefined
      | [isOther: false, profile: null]
      | [from: string, profile: OtherPlayer, extra?: Extra];
  }
}

const NAME_LENGTH = 10;
/** Players met there can be reported and blocked. */
const CHAT = 'FromWorldChat';

const { EM_FRIEND_TYPE_NONE, EM_FRIEND_TYPE_GAME, EM_FRIEND_TYPE_REQUEST } = EM_FRIEND_TYPE;

/** What the friend button offers, by `EM_FRIEND_TYPE`. Other players have none. */
const offers: { readonly [friendship: number]: FriendLook } = {
  [EM_FRIEND_TYPE_NONE]: 'add',
  [EM_FRIEND_TYPE_GAME]: 'friend',
  [EM_FRIEND_TYPE_REQUEST]: 'sent',
};

/**
 * Looked up at each use, so nothing is fetched while the module loads.
 */
const own = () => DataModelManager.getModel('PersonalInfoModel');
const social = () => DataModelManager.getModel('FriendsInfoModel');

/** The player's own profile, or that of another. */
export class PlayerInfoPanel extends UIBaseWindow {
  _HeadItem!: GameNode;
  _Name!: GameNode;
  _Id!: GameNode;
  _Coins!: GameNode;
  _BtnEdit!: GameNode;
  _OtherLevel!: GameNode;
  _LevelRow!: GameNode;
  _Level!: GameNode;
  _LevelBar!: GameNode;
  _Exp!: GameNode;
  _Totals!: GameNode;
  _Records!: GameNode;
  _BtnFriend!: GameNode;
  _ChatRow!: GameNode;
  _BtnBlockLabel!: GameNode;

  /** Absent while the own profile is shown. */
  private currentPlayerInfo: OtherPlayer | undefined;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.refreshOwn, MessageIDS.MsgID_UpdatePlayerCoin);
    // HeadSelect sends this after a saved name or portrait, so a profile that is open behind it
    // follows.
    MessageCenter.addListen(this, this.refreshOwn, MessageIDS.MsgID_UpdatePersonalData);
    MessageCenter.addListen(this, this.onFriendChange, 'FriendChange');
  }

  /**
   * Without arguments it is the own profile, as with [false, null]. The field is set before
   * anything is drawn, because refreshOwn does nothing while it still holds another player.
   */
  override ShowWindow(
    [from, player, extra]: [false, null] | [string, OtherPlayer, Extra?] = [false, null],
  ): void {
    super.ShowWindow();
    this.currentPlayerInfo = player ?? undefined;
    this.SetNodeState([this._Id, this._BtnEdit, this._LevelRow], player === null);
    this._OtherLevel.active = player !== null;
    this._ChatRow.active = from === CHAT;
    if (!player) {
      this._BtnFriend.active = false;
      this.refreshOwn();
      return;
    }
    this.fill(player);
    setText(this._OtherLevel, levelText(player.Score));
    this.showFriendship(player.FriendType);
    // Has to come after showFriendship, which switches the button on for each friendship that has
    // an offer.
    if (extra?.showEditorPlayer === 1) this._BtnFriend.active = false;
    this.showBlock(player.isBlock);
  }

  /**
   * The editor belongs to this profile and must not stay open without it.
   */
  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    UIManager.getInstance().HideWindow(windowID.WindowID_HeadSelect);
  }

  /**
   * The part that both kinds of profile share; the own model and the record of another player both
   * fit the parameter.
   */
  private fill(player: Pick<PersonalInfoSummary, 'NickName' | 'Profile' | 'Bean'> & OwnCounts): void {
    setText(this._Name, getSliptText(player.NickName, NAME_LENGTH, true));
    setText(this._Coins, FormatCoins2(player.Bean));
    const portrait = this._HeadItem.getComponentInChildren(Sprite);
    if (portrait) HeadAtlasModel.setPlayerHead(portrait, player.Profile, player.GameUin);
    writeTiles(this._Totals, totals(player));
    writeTiles(this._Records, records(player));
  }

  private refreshOwn(): void {
    // The messages also come while another player is shown or the window is hidden. Without this
    // check a change of coins would write the own name and numbers over his.
    if (this.currentPlayerInfo || !this.node.active) return;
    this.fill(own());
    setText(this._Id, `ID:${MirvoFacade.getCore().playerInfo.uin}`);
    setText(this._Level, levelText(own().Score));
    const level = PlayerLevelCfgModel.getPlayerShowData(own().Score);
    // Without level data the ID and the level text are already written, and the bar and its
    // numbers stay as they were.
    if (!level) return;
    this._Exp.active = !level.isFullLevel;
    setText(this._Exp, `${level.lastExp}/${level.upTotalExp}`);
    const bar = this._LevelBar.getComponent(ProgressBar);
    // Experience 30 of 120 fills a quarter of the bar; 150 of 120 would give 1.25 and is held at
    // 1.
    if (bar) bar.progress = Math.min(1, level.lastExp / level.upTotalExp);
  }

  // The own profile

  _onBtnEditTouchEnd(): void {
    this.toggleEditor();
  }

  _onHeadItemTouchEnd(): void {
    if (!this.currentPlayerInfo) this.toggleEditor();
  }

  private toggleEditor(): void {
    const windows = UIManager.getInstance();
    const { WindowID_HeadSelect } = windowID;
    if (windows.GetWindow(WindowID_HeadSelect)) windows.HideWindow(WindowID_HeadSelect);
    else windows.ShowWindow(WindowID_HeadSelect);
  }

  // Another player

  private showFriendship(friendship: number): void {
    // A friendship without an entry in offers gives undefined, which hides the button.
    const offer = offers[friendship];
    this._BtnFriend.active = offer !== undefined;
    if (offer) showFriendButton(this._BtnFriend, offer);
  }

  /** He has said yes, or had asked before. */
  private onFriendChange({ player: { Uin }, operation }: PayloadOf<'FriendChange'>): void {
    const player = this.currentPlayerInfo;
    if (operation !== OP_TYPE.OP_TYPE_ACCEPT || Uin.tvalue !== player?.GameUin) return;
    // The record is brought up to date even where the button is hidden. The button is redrawn only
    // if it is visible, since showFriendship would bring back one that showEditorPlayer had
    // hidden.
    player.FriendType = EM_FRIEND_TYPE_GAME;
    if (this._BtnFriend.active) this.showFriendship(EM_FRIEND_TYPE_GAME);
  }

  _onBtnFriendTouchEnd(): void {
    const player = this.currentPlayerInfo;
    if (!player) return;
    // Locked at once, so that a second touch cannot send the operation twice.
    setUsable(this._BtnFriend, false);
    // A waiting request from him goes first: the touch then accepts it, whatever his friendship
    // type says.
    const operation = player.isApplyFriend ? OP_TYPE.OP_TYPE_ACCEPT : getFriendOpType(player.FriendType);
    // Only ending a friendship asks first. Adding and accepting go out directly, and adding is
    // reported without waiting for the result.
    if (operation !== OP_TYPE.OP_TYPE_DEL) {
      this.operate(player, operation);
      if (operation === OP_TYPE.OP_TYPE_ADD) report(FriendsListTypes.FLT_LeaderboardProfileAdd);
      return;
    }
    // Holds on to the player of the touch, so the answer to the question concerns him even if the
    // window shows someone else by then.
    const end = () => {
      this.operate(player, operation);
      report(FriendsListTypes.FLT_LeaderboardProfileDelete);
    };
    askToUnfriend(end, () => setUsable(this._BtnFriend, true));
  }

  private operate(player: OtherPlayer, operation: number): void {
    // SOURCE_TYPE_SETTLE stands in where the opener did not say where the two met.
    const { friendSource = SOURCE_TYPE.SOURCE_TYPE_SETTLE, GameUin: uin, NickName: nickName } = player;
    // This is the imported function, not the method of the same name around it.
    operate(friendSource, operation, { uin, nickName }, (result) => {
      if (result === undefined && this.isValid && player === this.currentPlayerInfo) {
        setUsable(this._BtnFriend, true);
      }
      if (result !== 0) return;
      // Once accepted or ended, his request is used up; with the flag left on, the next touch
      // would accept again. The new friendship is then asked from the servers, while a sent
      // request only changes the button.
      if (operation !== OP_TYPE.OP_TYPE_ADD) {
        player.isApplyFriend = false;
        this.refreshFriendship(player);
      } else if (this.isValid && player === this.currentPlayerInfo) {
        this.showFriendship(EM_FRIEND_TYPE_REQUEST);
      }
    });
  }

  private refreshFriendship(player: OtherPlayer): void {
    social().refreshFriends();
    social().getApplyFriendsData();
    const { accounttype, clienttype } = MirvoFacade.getCore().getSelfInfoData();
    const asked = {
      playerUin: player.GameUin,
      AccountType: accounttype,
      ClientType: clienttype,
      nickName: player.NickName,
      headUrl: player.Profile,
    };
    const { EM_INFO_FRIEND_INFO } = EM_INFO_BIT_FLAG;
    // Asks for the friendship part alone and takes nothing else from the answer. The record gets
    // the new type even when the window has moved on; the button changes only if he is still
    // shown. A failed answer leaves both alone.
    MirvoFacade.getHallManager().queryTarvoPersonalInfo(EM_INFO_FRIEND_INFO, asked, (_result, info) => {
      if (info?.Result !== 0) return;
      player.FriendType = info.FriendType;
      if (this.isValid && player === this.currentPlayerInfo) this.showFriendship(info.FriendType);
    });
  }

  _onBtnBlockTouchEnd(): void {
    const player = this.currentPlayerInfo;
    if (!player) return;
    // Blocking is kept on this device, so it takes effect without an answer to wait for. The flag
    // on the record decides which way the next touch goes.
    player.isBlock = !player.isBlock;
    if (player.isBlock) LocalManager.setBlockPlayer(player.GameUin);
    else LocalManager.unBlockPlayer(player.GameUin);
    this.showBlock(player.isBlock);
  }

  /**
   * The label names what a touch would do: for a blocked player it is the text of
   * "label_text.Game_info_unblock".
   */
  private showBlock(isBlocked: boolean): void {
    setText(this._BtnBlockLabel, textOf(`label_text.Game_info_${isBlocked ? 'unblock' : 'block'}`));
  }

  _onBtnReportTouchEnd(): void {
    const player = this.currentPlayerInfo;
    if (!player) return;
    // The order is the one ReportPanel unpacks. The name goes in full, as that panel shortens it
    // itself.
    const args: [number, string] = [player.GameUin, player.NickName];
    UIManager.getInstance().ShowWindow(windowID.WindowID_ReportPanel, args);
  }
}

/**
 * The counts are derived from the parameter of totals, so a change there is checked here too.
 */
type OwnCounts = Parameters<typeof totals>[0] & { GameUin: number };

registerComponent('PlayerInfoPanel', PlayerInfoPanel);
