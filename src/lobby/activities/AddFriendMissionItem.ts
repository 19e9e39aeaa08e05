/*
 * Shows one mission for making friends as a row with places for friends, rewards and one of three
 * states. The panel hands over the mission together with a running total; the row keeps the
 * mission, since the collect button needs its id later. Touching an empty place or the add button
 * leads to the same window of candidates.
 */
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { showEach } from '@/core/ui/showEach';
import { UIManager } from '@/core/ui/UIManager';
import { getNumUint } from '@/core/util/textOf';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, type GameNode, type Prefab, registerComponent, Sprite } from '@/engine';
import { type AddFriendMission, isDone, Mission_State } from '@/rewards/activities/AddFriendMissionModel';
import { showReward } from '@/shop/showGoods';
import type { Person } from '@/social/FriendsInfoModel';
import { textOf } from '@/text';

const askSomebody = () => UIManager.getInstance().ShowWindow(windowID.WindowID_AddFriendPanel);

/** A mission for making friends: a place for each of them, and what it pays. */
export class AddFriendMissionItem extends BoundComponent {
  /** The place of one friend, and one reward. */
  head!: Prefab;
  award!: Prefab;
  /** Room for the places side by side. */
  room = 0;

  _AddNum!: GameNode;
  _HeadNode!: GameNode;
  _AwardNode!: GameNode;
  _CollectBtn!: GameNode;
  _AddBtn!: GameNode;
  _Finish!: GameNode;

  private mission!: AddFriendMission;

  /** `total` counts the friends of this mission and of those before it. */
  ShowMission(mission: AddFriendMission, total: number): void {
    this.mission = mission;
    const { state, friends, needed, rewards } = mission;
    setText(this._AddNum, getNumUint(total, textOf('AddGameFriends.Friends_Num', { num: total })));
    // There are as many places as friends needed, and those without a friend hold undefined. With
    // 3 needed and 1 made, the row gets that friend and two empty places; friends beyond the
    // number needed are left out.
    const places = Array.from({ length: needed }, (_, index) => friends[index]);
    showEach(this._HeadNode, this.head, places, showFriend, (place) =>
      place.find('Add')?.on('click', askSomebody),
    );
    // The places are shrunk to fit but never enlarged: a room of 600 for a width of 800 gives
    // 0.75, and for a width of 400 it gives 1. It must follow the filling, which can change the
    // width.
    this._HeadNode.scale = Math.min(1, this.room / this._HeadNode.width);
    showEach(this._AwardNode, this.award, rewards, showReward);
    // The state and the count of friends must agree before anything is offered. While the state
    // says unfinished but the friends are complete, none of the three is seen, until the mission
    // is shown again with a newer state.
    this._AddBtn.active = state === Mission_State.Not_Finish && !isDone(mission);
    this._CollectBtn.active = state === Mission_State.Not_Award && isDone(mission);
    this._Finish.active = state === Mission_State.Award && isDone(mission);
  }

  _onCollectBtnTouchEnd(): void {
    DataModelManager.getModel('AddFriendMissionModel').reqAddFriendsActivityAward(this.mission.id);
  }

  _onAddBtnTouchEnd(): void {
    askSomebody();
  }
}

/**
 * The portrait and the add sign exclude each other. Both are set each time, so a place that is
 * used again does not keep its former look.
 */
function showFriend(place: GameNode, friend?: Person): void {
  const portrait = place.find('Portrait');
  const add = place.find('Add');
  if (portrait) portrait.active = friend !== undefined;
  if (add) add.active = friend === undefined;
  const picture = portrait?.getComponentInChildren(Sprite);
  if (friend && picture) HeadAtlasModel.setPlayerHead(picture, friend.headUrl, friend.uin);
}

registerComponent('AddFriendMissionItem', AddFriendMissionItem);
