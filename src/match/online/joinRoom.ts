/*
 * Brings the player into a room of friends that a search by number has found. joinRoom writes the
 * record into the game, friends and party models before refusalOf checks it, so these hold the
 * room even when he is turned away. What follows is either an alert and the way back, or the
 * request to enter, with a question about the stake in between unless he has already agreed to it.
 */
import { assign } from '@/base/assign';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { tell } from '@/core/ui/tell';
import { UIManager } from '@/core/ui/UIManager';
import type { FriendsRoomRecord } from '@/hall/platform';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { textOf } from '@/text';
import { agreeToStake } from './agreeToStake';
import type { EntryOrigin } from './EnterRoomBehavior';
import { MIRVORoomService } from './MIRVORoomService';
import { openFriendsRoom } from './openFriendsRoom';
import { friendsRoom } from './partyUnits';
import { RoomCfgModel } from './RoomCfgModel';

const SEATS = 4;

/** Why the player cannot enter a room of friends that was found by its number; absent when he can. */
export function refusalOf(found: FriendsRoomRecord): string | undefined {
  const { isTooOften, CreateUin, PlayerNum, Reserve } = found;
  const { stake } = friendsRoom(Reserve);
  const room = RoomCfgModel.roomOfStake(GameTypes.GT_FriendToPlay, stake);
  // The first reason that applies is the only one told: with 4 players inside and too few coins,
  // he hears of the missing seat.
  if (isTooOften) return 'Matching_Failed';
  // A stake without a configured room counts as closed, just as a room without creator or players
  // does.
  if (CreateUin === 0 || PlayerNum === 0 || !room) return 'Game_Friend_Join_Room_Closed';
  if (PlayerNum >= SEATS) return 'Game_Friend_Join_No_Extra_Seat';
  // Coins equal to the stake are enough: at a stake of 500, 500 coins pass and 499 do not.
  return ownCoins() < stake ? 'Common_Scene_Online_LessCoins' : undefined;
}

/** Enters such a room. The player is told why he cannot. */
export function joinRoom(found: FriendsRoomRecord, origin: EntryOrigin): void {
  const { roomID, svrID, CreateUin, Reserve, DateStr } = found;
  const game = DataModelManager.getModel('GameInfoModel');
  assign(game, { roomId: roomID, SvrId: svrID });
  const friends = assign(DataModelManager.getModel('PrivateRoomModel'), { joinRoomRsp: found, Reserve });
  const parties = DataModelManager.getModel('PartyModel');
  const party = friendsRoom(Reserve, CreateUin, DateStr);
  // Read before the new party replaces this one, or the comparison would find the party equal to
  // itself. The same key with another stake asks him again.
  const { key, stake } = parties.party;
  /** He has played there, and comes back for another match. */
  const hasAgreed = key === party.key && stake === party.stake;
  parties.replace(party);
  const room = friends.getRoomData();
  if (room) game.choose(room);
  const refusal = refusalOf(found);
  if (refusal) refuse(refusal);
  else {
    const enter = () => {
      MirvoFacade.getLogger().info(`joinRoom stake = ${party.stake} origin = ${origin}`);
      MIRVORoomService.PrivateRoomSendEnterRoom(svrID, roomID, origin);
    };
    // With a stake of 0, agreeToStake calls enter at once and shows no window.
    if (hasAgreed) enter();
    else agreeToStake(party, enter, () => SceneManager.returnSelectScene());
  }
}

function refuse(reason: string): void {
  tell(textOf(`AlertText.${reason}`), () => SceneManager.returnSelectScene(openFriendsRoom));
  // Done at once, while the way back waits in the callback until the alert is answered.
  const windows = UIManager.getInstance();
  windows.hideLoading(true);
  windows.HideWindow(windowID.WindowID_FriendInvitePanel);
}
