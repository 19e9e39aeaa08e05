import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { LocalManager } from '@/core/storage/LocalManager';
import { moderator } from '@/core/ui/moderator';
import { setUsable } from '@/core/ui/setUsable';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { Component, type GameNode, type Sprite } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { FriendsListTypes, ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { OP_TYPE, SOURCE_TYPE } from '@/protocol/lobby/friends';
import { EM_FRIEND_TYPE, EM_INFO_BIT_FLAG } from '@/protocol/lobby/personalInfo';
import { isStranger } from '@/social/friends/isStranger';
import { isAsked } from '@/social/friends/operations';
import { textOf } from '@/text';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';

const { EM_FRIEND_TYPE_NONE } = EM_FRIEND_TYPE;

/** Wide enough for one line, which ends with the row. */
const TIP = { width: 350, right: 84 };

const sign = { add: 'common/sign_user_plus', sent: 'common/sign_check' };

/** The button beside another player of an online match that asks him to be a friend. */
export class AddFriend extends Component {
  // The parts of the prefab
  picture!: Sprite;
  /** Where the one-time hint about the button hangs. */
  tipAnchor!: GameNode;
  /** The words below the window's title: they give way to the hint. */
  words?: GameNode;

  private player?: PlayerInfoItem;
  /** A value of `EM_FRIEND_TYPE`. */
  private FriendType: number = EM_FRIEND_TYPE_NONE;
  /** The player refuses friend requests. */
  private refuses = false;

  override onLoad(): void {
    this.node.on('click', this.onAddFriend, this);
  }

  /** Offers a player, unless he is a friend already; without one the button hides. */
  offer(player?: PlayerInfoItem): void {
    this.player = player;
    this.FriendType = EM_FRIEND_TYPE_NONE;
    this.refuses = false;
    this.node.active = player !== undefined;
    this.showSent(false);
    if (!player) return;
    const { EM_INFO_FRIEND_INFO } = EM_INFO_BIT_FLAG;
    MirvoFacade.getHallManager().queryTarvoPersonalInfo(EM_INFO_FRIEND_INFO, player, (_result, info) => {
      if (info?.Result !== 0 || !this.isValid || player !== this.player) return;
      this.FriendType = info.FriendType;
      this.refuses = info.isAcceptFriend === 1;
      if (this.refuses) return;
      this.node.active = this.canBeAsked;
      if (this.FriendType === EM_FRIEND_TYPE_NONE) this.tipsAddFriends();
    });
  }

  private get canBeAsked(): boolean {
    return isStranger(this.FriendType);
  }

  /** Tells once in a player's life what the button is for. */
  private tipsAddFriends(): void {
    moderator.ask(
      'hint',
      () => {
        if (LocalManager.getTipsAddFriensGameOver()) return;
        const { tipAnchor, words } = this;
        const place = { contentWidth: TIP.width, contentPosX: TIP.right - TIP.width / 2 };
        const text = textOf('Tips.Tips_Here_Add_Friends_GameOver');
        UIManager.getInstance().tipsPromt(
          { parentNode: tipAnchor, text, yielding: words, ...place },
          (_shown, bubble) => {
            LocalManager.setTipsAddFriensGameOver();
            if (!words) return;
            words.opacity = 0;
            bubble.atEnd(() => {
              words.opacity = 255;
            });
          },
        );
      },
      this.node,
    );
  }

  private onAddFriend(): void {
    const { player } = this;
    if (!player) return;
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_click);
    SNSReport.notifyReport(ReportType.FriendsListType, FriendsListTypes.FLT_GameEndAdd);
    setUsable(this.node, false);
    if (this.refuses) {
      this.showSent(true);
      toast(textOf('Tips.Friend_Err_Player_Refuse_Add', { name: player.nickName }));
    } else if (this.canBeAsked) {
      this.ask(player);
    }
  }

  private ask(player: PlayerInfoItem): void {
    const { SOURCE_TYPE_SETTLE } = SOURCE_TYPE;
    const { OP_TYPE_ADD } = OP_TYPE;
    MirvoFacade.getHallManager().ReqOPFriendMsgPara(
      SOURCE_TYPE_SETTLE,
      OP_TYPE_ADD,
      player.playerUin,
      (_result, reply) => {
        if (!this.isValid || player !== this.player) return;
        const isSent = isAsked(reply?.Result.tvalue);
        if (isSent) toast(textOf('Tips.Tips_Friend_Req'));
        this.showSent(isSent);
      },
    );
  }

  private showSent(isSent: boolean): void {
    this.picture.frame = isSent ? sign.sent : sign.add;
    setUsable(this.node, !isSent);
  }
}
