import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { getNumUint } from '@/core/util/PublicFunction';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, type GameNode, instantiate, type Prefab, registerComponent, Sprite } from '@/engine';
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
    this.fill(this._HeadNode, this.head, needed, (place, index) => showFriend(place, friends[index]));
    this._HeadNode.scale = Math.min(1, this.room / this._HeadNode.width);
    this.fill(this._AwardNode, this.award, rewards.length, (cell, index) => {
      const { id = 0, count = 0 } = rewards[index] ?? {};
      showReward(cell, { rewardId: id, rewardNum: count });
    });
    this._AddBtn.active = state === Mission_State.Not_Finish && !isDone(mission);
    this._CollectBtn.active = state === Mission_State.Not_Award && isDone(mission);
    this._Finish.active = state === Mission_State.Award && isDone(mission);
  }

  private fill(
    parent: GameNode,
    prefab: Prefab,
    count: number,
    show: (child: GameNode, index: number) => void,
  ): void {
    while (parent.children.length < count) {
      const child = instantiate(prefab);
      parent.addChild(child);
      child.find('Add')?.on('click', askSomebody);
    }
    for (const [index, child] of parent.children.entries()) {
      child.active = index < count;
      if (child.active) show(child, index);
    }
  }

  _onCollectBtnTouchEnd(): void {
    DataModelManager.getModel('AddFriendMissionModel').reqAddFriendsActivityAward(this.mission.id);
  }

  _onAddBtnTouchEnd(): void {
    askSomebody();
  }
}

function showFriend(place: GameNode, friend?: Person): void {
  const portrait = place.find('Portrait');
  const add = place.find('Add');
  if (portrait) portrait.active = friend !== undefined;
  if (add) add.active = friend === undefined;
  const picture = portrait?.getComponentInChildren(Sprite);
  if (friend && picture) HeadAtlasModel.setPlayerHead(picture, friend.headUrl, friend.uin);
}

registerComponent('AddFriendMissionItem', AddFriendMissionItem);
