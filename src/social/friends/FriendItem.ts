import { DataModelManager } from '@/core/model/DataModelManager';
import { setFrame } from '@/core/ui/setFrame';
import { setUsable } from '@/core/ui/setUsable';
import { toast } from '@/core/ui/toast';
import type { GameNode } from '@/engine';
import { FriendsListTypes } from '@/login/reports/SnsType';
import { FRIEND_TYPE, SOURCE_TYPE } from '@/protocol/lobby/friends';
import { EM_FRIEND_TYPE } from '@/protocol/lobby/personalInfo';
import { onChatSwitch } from '@/social/chat/onChatSwitch';
import { textOf } from '@/text';
import type { FriendObj } from '../FriendsInfoModel';
import { askToBeFriend } from './operations';
import { PersonItem } from './PersonItem';
import { showPlayState } from './playStates';
import { sendCoins } from './presents';
import { openProfile, report } from './profile';

const gift = { open: 'common/sign_gift', sent: 'common/sign_check' };

const chat = () => DataModelManager.getModel('MainChatModel');

/** A friend: whether he is there, coins for him, and the offer to those of the platform to be friends here, too. */
export class FriendItem extends PersonItem<FriendObj> {
  _Lab_playType!: GameNode;
  _Spr_playType!: GameNode;
  _CollectSendState!: GameNode;
  _ChatToFriend!: GameNode;
  _AddFriend!: GameNode;
  _AddFriendGray!: GameNode;

  protected override show(friend: FriendObj): void {
    showPlayState(friend.playState, this._Lab_playType, this._Spr_playType);
    this._CollectSendState.active = DataModelManager.getModel('FriendsInfoModel').isShowSendBean;
    setFrame(this._CollectSendState.getChildByName('Sign'), friend.isCanSendPresent ? gift.open : gift.sent);
    setUsable(this._CollectSendState, friend.isCanSendPresent);
    this._ChatToFriend.active = chat().isShowMainChat('friendChat');
    this._AddFriend.active = !friend.isReqAdd && this.canBeAsked(friend);
    this._AddFriendGray.active = friend.isReqAdd;
  }

  private canBeAsked({ accountType, platFriendFlag }: FriendObj): boolean {
    return accountType === FRIEND_TYPE.FRIEND_TYPE_PLAT && platFriendFlag === 1;
  }

  _onHeadItemTouchEnd(): void {
    if (!this.person) return;
    const { EM_FRIEND_TYPE_GAME, EM_FRIEND_TYPE_NONE, EM_FRIEND_TYPE_IGNORE } = EM_FRIEND_TYPE;
    const isOfGame = this.person.accountType === FRIEND_TYPE.FRIEND_TYPE_GAME;
    const outside = this.canBeAsked(this.person) ? EM_FRIEND_TYPE_NONE : EM_FRIEND_TYPE_IGNORE;
    openProfile(this.person, isOfGame ? EM_FRIEND_TYPE_GAME : outside);
    report(FriendsListTypes.FLT_GameFriendsTabProfile);
  }

  _onCollectSendStateTouchEnd(): void {
    report(FriendsListTypes.FLT_Send);
    if (this.person?.isCanSendPresent) sendCoins(this.person, () => this.showAgain());
  }

  /** Who has switched the chat off is asked first. */
  _onChatToFriendTouchEnd(): void {
    if (!this.person) return;
    const { uin } = this.person;
    const talk = () => chat().gotoFriendChat(uin);
    onChatSwitch(talk, talk);
  }

  _onAddFriendTouchEnd(): void {
    if (this.person) askToBeFriend(SOURCE_TYPE.SOURCE_TYPE_PLAT, this.person, () => this.showAgain());
  }

  _onAddFriendGrayTouchEnd(): void {
    toast(textOf('AddGameFriends.sendTip'));
  }
}
