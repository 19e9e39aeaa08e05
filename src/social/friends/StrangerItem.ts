import { setText } from '@/core/ui/setText';
import type { GameNode } from '@/engine';
import { FriendsListTypes } from '@/login/reports/SnsType';
import { SOURCE_TYPE } from '@/protocol/lobby/friends';
import type { SuggestFriendObj } from '../FriendsInfoModel';
import { lastGame } from './lastGame';
import { askToBeFriend } from './operations';
import { PersonItem } from './PersonItem';
import { openProfile, report } from './profile';
import { timeAgo } from './timeAgo';

/** Somebody whom the player has met in a match, and can ask to be his friend. */
export class StrangerItem extends PersonItem<SuggestFriendObj> {
  _Lab_GameType!: GameNode;
  _Lab_Time!: GameNode;
  _BtnAdd!: GameNode;

  protected override show({ lastGameType, lastGameTime, isReqAdd }: SuggestFriendObj): void {
    setText(this._Lab_GameType, lastGame(lastGameType));
    setText(this._Lab_Time, timeAgo(lastGameTime));
    this._BtnAdd.active = !isReqAdd;
  }

  _onHeadItemTouchEnd(): void {
    if (!this.person) return;
    openProfile(this.person);
    report(FriendsListTypes.FLT_RecentTabProfile);
  }

  _onBtnAddTouchEnd(): void {
    if (!this.person) return;
    report(FriendsListTypes.FLT_RecentTabAdd);
    askToBeFriend(SOURCE_TYPE.SOURCE_TYPE_RECENT, this.person, () => this.showAgain());
  }
}
