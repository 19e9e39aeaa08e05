import { setText } from '@/core/ui/setText';
import type { GameNode } from '@/engine';
import { FriendsListTypes } from '@/login/reports/SnsType';
import { OP_TYPE, PLAY_MODE, SOURCE_TYPE } from '@/protocol/lobby/friends';
import { textOf } from '@/text';
import type { SuggestFriendObj } from '../FriendsInfoModel';
import { operate } from './operations';
import { PersonItem } from './PersonItem';
import { openProfile, report } from './profile';
import { timeAgo } from './timeAgo';

const modes: readonly number[] = Object.values(PLAY_MODE);

/** Somebody whom the player has met in a match, and can ask to be his friend. */
export class StrangerItem extends PersonItem<SuggestFriendObj> {
  _Lab_GameType!: GameNode;
  _Lab_Time!: GameNode;
  _BtnAdd!: GameNode;

  protected override show({ lastGameType, lastGameTime, isReqAdd }: SuggestFriendObj): void {
    const mode = modes.includes(lastGameType) && `FriendSystem.Friend_Add_Recent_Source${lastGameType}`;
    setText(this._Lab_GameType, mode ? `[${textOf(mode)}]` : '');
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
    this.person.isReqAdd = true;
    this._BtnAdd.active = false;
    report(FriendsListTypes.FLT_RecentTabAdd);
    operate(SOURCE_TYPE.SOURCE_TYPE_RECENT, OP_TYPE.OP_TYPE_ADD, this.person);
  }
}
