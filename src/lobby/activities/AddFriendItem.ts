/*
 * Fills one row of the list of people who can be asked to be a friend. The base class holds the
 * person and has the row drawn through `show`; a touch on the add button sends the request and has
 * the same row drawn again, which is how the buttons change places.
 */
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { type GameNode, registerComponent } from '@/engine';
import type { Candidate } from '@/rewards/activities/AddFriendMissionModel';
import { lastGame } from '@/social/friends/lastGame';
import { askToBeFriend } from '@/social/friends/operations';
import { PersonItem } from '@/social/friends/PersonItem';
import { showPlayState } from '@/social/friends/playStates';
import { timeAgo } from '@/social/friends/timeAgo';
import { textOf } from '@/text';

/** Somebody who can be asked to be a friend. */
export class AddFriendItem extends PersonItem<Candidate> {
  _Lab_GameType!: GameNode;
  _Lab_Time!: GameNode;
  _Lab_playType!: GameNode;
  _Spr_playType!: GameNode;
  _AddBtn!: GameNode;
  _UnAddBtn!: GameNode;

  /** There is room for all of it. */
  protected override get name(): string {
    return this.person?.nickName ?? '';
  }

  /**
   * A candidate without a play state is taken for somebody met in a game, and gets the last game
   * and how long ago it was. With a play state, 0 included, both texts are emptied, because rows
   * are drawn again for other people. Somebody met passes -1 as the state.
   */
  protected override show({ playState, lastGameType, lastGameTime, isReqAdd }: Candidate): void {
    const wasMet = playState === undefined;
    setText(this._Lab_GameType, wasMet ? lastGame(lastGameType ?? 0) : '');
    setText(this._Lab_Time, wasMet ? timeAgo(lastGameTime ?? 0) : '');
    showPlayState(playState ?? -1, this._Lab_playType, this._Spr_playType);
    this._AddBtn.active = !isReqAdd;
    this._UnAddBtn.active = Boolean(isReqAdd);
  }

  _onAddBtnTouchEnd(): void {
    const { person } = this;
    // The row is drawn again from the callback and not at once, so the buttons follow what became
    // of the request.
    if (person) askToBeFriend(person.source, person, () => this.showAgain());
  }

  _onUnAddBtnTouchEnd(): void {
    toast(textOf('AddGameFriends.sendTip'));
  }
}
registerComponent('AddFriendItem', AddFriendItem);
