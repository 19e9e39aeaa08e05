import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import type { GameNode } from '@/engine';
import { FriendsListTypes } from '@/login/reports/SnsType';
import { OP_TYPE, SOURCE_TYPE } from '@/protocol/lobby/friends';
import { textOf } from '@/text';
import type { ApplyFriendObj } from '../FriendsInfoModel';
import { operate } from './operations';
import { PersonItem } from './PersonItem';
import { openProfile, report } from './profile';
import { timeAgo } from './timeAgo';

const met = 'FriendSystem.Friend_Request_Source_Recent';
const sources: { readonly [source: number]: string } = {
  [SOURCE_TYPE.SOURCE_TYPE_PLAT]: met,
  [SOURCE_TYPE.SOURCE_TYPE_ROUND]: met,
  [SOURCE_TYPE.SOURCE_TYPE_SETTLE]: met,
  [SOURCE_TYPE.SOURCE_TYPE_RECENT]: met,
  [SOURCE_TYPE.SOURCE_TYPE_RECOMMEND]: 'FriendSystem.Friend_Request_Source_Suggested',
  [SOURCE_TYPE.SOURCE_TYPE_RANk]: 'FriendSystem.Friend_Request_Source_Leaderboard',
};

/** Somebody who wants to be a friend. */
export class RequestItem extends PersonItem<ApplyFriendObj> {
  _Lab_Source!: GameNode;
  _Lab_ApplayTime!: GameNode;
  _BtnAccept!: GameNode;
  _BtnIgnore!: GameNode;

  protected override get nameLength(): number {
    return 10;
  }

  protected override show({ applyType, applyTime }: ApplyFriendObj): void {
    const source = sources[applyType];
    setText(this._Lab_Source, source ? `[${textOf(source)}]` : '');
    setText(this._Lab_ApplayTime, timeAgo(applyTime));
    this.showButtons(true);
  }

  _onHeadItemTouchEnd(): void {
    if (!this.person) return;
    openProfile(this.person);
    report(FriendsListTypes.FLT_RequestTabProfile);
  }

  _onBtnAcceptTouchEnd(): void {
    report(FriendsListTypes.FLT_RequestTabAccept);
    this.answer(OP_TYPE.OP_TYPE_ACCEPT, SOURCE_TYPE.SOURCE_TYPE_PLAT, (result) => {
      const social = DataModelManager.getModel('FriendsInfoModel');
      // Who cannot be accepted may be a friend already: an answer was lost.
      social.getApplyFriendsData();
      social.refreshFriends();
      if (result === 0) MessageCenter.sendMessage(MessageIDS.MsgID_AcceptFriendSucc);
    });
  }

  _onBtnIgnoreTouchEnd(): void {
    report(FriendsListTypes.FLT_RequestTabIgnore);
    this.answer(OP_TYPE.OP_TYPE_IGNORE, this.person?.applyType ?? 0, () =>
      DataModelManager.getModel('FriendsInfoModel').getApplyFriendsData(),
    );
  }

  /** An answer is given once. */
  private answer(operation: number, source: number, done: (result: number) => void): void {
    const { person } = this;
    if (!person) return;
    this.showButtons(false);
    operate(source, operation, person, (result) => {
      if (result !== undefined) done(result);
      else if (this.isValid && person === this.person) this.showButtons(true);
    });
  }

  private showButtons(areShown: boolean): void {
    this._BtnAccept.active = areShown;
    this._BtnIgnore.active = areShown;
  }
}
