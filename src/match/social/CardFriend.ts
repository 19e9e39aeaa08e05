import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { PersonalInfoSummary } from '@/core/session/PersonalInfoModel';
import { LocalManager } from '@/core/storage/LocalManager';
import { setUsable } from '@/core/ui/setUsable';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { getSliptText } from '@/core/util/names';
import { BoundComponent, type GameNode } from '@/engine';
import { FriendsListTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { OP_TYPE, SOURCE_TYPE } from '@/protocol/lobby/friends';
import { EM_FRIEND_TYPE } from '@/protocol/lobby/personalInfo';
import { askToUnfriend, type FriendLook, showFriendButton } from '@/social/friends/friendButton';
import { isStranger } from '@/social/friends/isStranger';
import { getFriendOpType, isAsked } from '@/social/friends/operations';
import { report } from '@/social/friends/profile';
import { textOf } from '@/text';
import '../online/services';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { hangAt } from './hangAt';

const { OP_TYPE_ADD, OP_TYPE_DEL } = OP_TYPE;
const { EM_FRIEND_TYPE_NONE, EM_FRIEND_TYPE_PLAT, EM_FRIEND_TYPE_GAME } = EM_FRIEND_TYPE;

const TIP_WIDTH = 320;
/** Seconds until the card stands still, and its hint finds a place. */
const CARD_OPENS = 0.35;

/** The button of a player's card that asks him to be a friend, or ends the friendship. */
export class CardFriend extends BoundComponent {
  _BtnFriend!: GameNode;
  _AddFriendTips!: GameNode;
  /** Where the hint about gifts hangs; the two don't show together. */
  _TipsSendGift!: GameNode;

  private player?: PlayerInfoItem;
  /** A value of `EM_FRIEND_TYPE`; none until it is known. */
  private FriendType = -1;
  /** He refuses requests. */
  private isRefusing = false;
  /** By player id: who was asked during this match, and has not said no. */
  private readonly asked = new Set<number>();

  override onLoad(): void {
    const forget = () => this.asked.clear();
    MessageCenter.addListen(this, forget, MessageIDS.MsgID_OnReplayGame);
    MessageCenter.addListen(this, forget, MessageIDS.MsgID_ChangePlay);
    MessageCenter.addListen(this, this.resetAddFriend, MessageIDS.MsgID_ResetAddFriendBtn);
    MessageCenter.addListen(this, this.onFriendChange, 'FriendChange');
  }

  /** He has said yes, or had asked before. */
  private onFriendChange({ player: { Uin }, operation }: PayloadOf<'FriendChange'>): void {
    if (operation !== OP_TYPE.OP_TYPE_ACCEPT) return;
    this.asked.delete(Uin.tvalue);
    if (Uin.tvalue !== this.player?.playerUin || !this._BtnFriend.active) return;
    this.FriendType = EM_FRIEND_TYPE_GAME;
    this.show('friend');
  }

  private resetAddFriend([seat]: readonly [seat: number]): void {
    const refuser = DataModelManager.getModel('PlayerInfoModel').getPlayer(seat);
    if (refuser) this.asked.delete(refuser.playerUin);
  }

  /** Takes the player of the card; without his profile there is nothing to offer. */
  offer(player: PlayerInfoItem, profile?: PersonalInfoSummary): void {
    this.player = player;
    this.FriendType = profile?.FriendType ?? -1;
    this.isRefusing = profile?.isAcceptFriend === 1;
    this._AddFriendTips.active = false;
    const isPlatformFriend = this.FriendType === EM_FRIEND_TYPE_PLAT;
    const isOffered = player.seatId !== ConstDefine.MyLocalSeatID && profile !== undefined;
    this._BtnFriend.active = isOffered && !isPlatformFriend;
    if (!this._BtnFriend.active) return;
    if (this.FriendType === EM_FRIEND_TYPE_GAME) this.show('friend');
    else if (this.asked.has(player.playerUin)) this.show('sent');
    else {
      this.show('add');
      if (isStranger(this.FriendType) && !this.isRefusing) this.tipsAddFriends();
    }
  }

  private show(look: FriendLook): void {
    showFriendButton(this._BtnFriend, look);
  }

  _onBtnFriendTouchEnd(): void {
    const { player } = this;
    if (!player) return;
    setUsable(this._BtnFriend, false);
    const operation = getFriendOpType(this.FriendType);
    if (operation === OP_TYPE_DEL) {
      askToUnfriend(
        () => this.reqOpFriend(player, operation),
        () => setUsable(this._BtnFriend, true),
      );
    } else if (this.isRefusing) {
      this.noteAsked(player);
      const name = getSliptText(player.nickName, ConstDefine.NAME_MAX_LENGTH);
      toast(textOf('Tips.Friend_Err_Player_Refuse_Add', { name }));
    } else this.reqOpFriend(player, operation);
  }

  private noteAsked(player: PlayerInfoItem): void {
    this.asked.add(player.playerUin);
    if (player === this.player) this.show('sent');
  }

  private reqOpFriend(player: PlayerInfoItem, operation: number): void {
    const { FLT_GameProfileAdd, FLT_GameProfileDelete } = FriendsListTypes;
    report(operation === OP_TYPE_DEL ? FLT_GameProfileDelete : FLT_GameProfileAdd);
    MirvoFacade.getHallManager().ReqOPFriendMsgPara(
      SOURCE_TYPE.SOURCE_TYPE_ROUND,
      operation,
      player.playerUin,
      (_result, answer) => {
        if (!this.isValid) return;
        const isDone = isAsked(answer?.Result.tvalue);
        if (isDone && answer?.OpType.tvalue === OP_TYPE_ADD) {
          toast(textOf('Tips.Tips_Friend_Req'));
          this.noteAsked(player);
        } else if (player === this.player) {
          if (isDone) {
            this.asked.delete(player.playerUin);
            this.FriendType = EM_FRIEND_TYPE_NONE;
            this.show('add');
          } else setUsable(this._BtnFriend, true);
        }
      },
    );
  }

  /** Tells once in a player's life what the button is for; the hint about gifts has its turn, too. */
  private tipsAddFriends(): void {
    const { getTipsAddFriensGamePage, getTipsSendThisPlayerGift } = LocalManager;
    const isTurn =
      getTipsSendThisPlayerGift() ||
      (LocalManager.getTipsProfileAddFriens() ?? 0) >= (LocalManager.getTipsHereSendGift() ?? 0);
    const isDue = !getTipsAddFriensGamePage() && Boolean(isTurn) && !this._TipsSendGift.active;
    this._AddFriendTips.active = isDue;
    if (isDue) this.scheduleOnce(this.pointAtButton, CARD_OPENS);
  }

  private readonly pointAtButton = (): void => {
    hangAt(this._AddFriendTips, this._BtnFriend, 1);
    UIManager.getInstance().tipsPromt(
      {
        parentNode: this._AddFriendTips,
        text: textOf('Tips.Tips_Here_Add_Friends_GamePage'),
        contentWidth: TIP_WIDTH,
        contentPosX: 60 - TIP_WIDTH / 2,
      },
      () => LocalManager.setTipsAddFriensGamePage(),
    );
  };
}
