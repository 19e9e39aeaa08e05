import { assign } from '@/base/assign';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { QueryFrom } from '../online/EnterRoomBehavior';
import { PendingEntry } from '../online/PrivateRoomModel';
import { RoomCfgModel } from '../online/RoomCfgModel';
import { withRooms } from '../online/rooms';

const { QueryLock_FrmInvite } = QueryFrom;
const { GT_FriendToPlay, GT_TeamUpOnline, GT_TeamPropsOnline } = GameTypes;

/** What others have sent, as `parseParams` reads it. */
type Params = ReadonlyMap<string, string>;

const game = () => DataModelManager.getModel('GameInfoModel');

/** Leads the player into the room of an invitation, of a link, or of a line in the chat. */
export class InviteLinkModel extends DataModelBase {
  /** Where the player goes once he is free. */
  private awaited: Params | undefined;

  constructor() {
    super();
    MessageCenter.addListen(this, this.onReturnLockState, 'ReturnLockState');
  }

  /** Joins the room, unless the player goes back to a match that still holds him. `answered`: that is known now. */
  follow(params: Params, answered: () => void = () => {}): void {
    this.awaited = params;
    const entry = LogicUnitManager.getBehavior('EnterRoomBehavior');
    const told: typeof entry.RspPlayerLockState = (result, lock) => {
      answered();
      entry.RspPlayerLockState(result, lock);
    };
    // A team plays for less when somebody can't pay what its owner has chosen.
    const [lowest] = RoomCfgModel.getRoomDatas(numberOf(params.get('gameType'))) ?? [];
    const price = { friends: params.get('shareRoomNum'), stake: lowest?.minbean };
    entry.ReqPlayerLockState(0, QueryLock_FrmInvite, told, price);
  }

  private onReturnLockState([, reason]: PayloadOf<'ReturnLockState'>): void {
    if (reason !== QueryLock_FrmInvite || game().IsLocked !== 0) return;
    const params = this.awaited;
    this.awaited = undefined;
    if (params) join(params);
  }
}

function join(params: Params): void {
  const number = params.get('shareRoomNum');
  if (number) {
    DataModelManager.getModel('PrivateRoomModel').joinOrCreat = PendingEntry.join;
    enterScene(GT_FriendToPlay, () =>
      MessageCenter.sendMessage(MessageIDS.MsgID_JoinPrivateRoom, [number, QueryLock_FrmInvite]),
    );
  } else if (params.get('RoomID')) joinTeam(params);
}

function joinTeam(params: Params): void {
  const [gameType, Owner, ServerID, RoomID] = ['gameType', 'Owner', 'ServerID', 'RoomID'].map((key) =>
    numberOf(params.get(key)),
  ) as [number, number, number, number];
  if (gameType !== GT_TeamUpOnline && gameType !== GT_TeamPropsOnline) {
    MirvoFacade.getLogger().error(`no room of a team has the game type ${gameType}`);
    return;
  }
  const invitation = {
    owner: Owner,
    server: ServerID,
    room: RoomID,
    key: params.get('Token') ?? '',
    stake: 0,
  };
  enterScene(gameType, () => {
    DataModelManager.getModel('PartyModel').invitation = invitation;
    assign(game(), { SvrId: ServerID, roomId: RoomID });
    withRooms((rooms) => rooms.Team2V2SendEnterRoom(ServerID, RoomID, QueryLock_FrmInvite));
  });
}

/** Others have written it: whatever is no number counts as none, and the servers refuse it. */
function numberOf(text = ''): number {
  return /^\d+$/.test(text) ? Number(text) : 0;
}

function enterScene(gameType: GameTypes, entered: () => void): void {
  const seats = ConstDefine.PLAYER_FOUR;
  const [room] = RoomCfgModel.getRoomDatas(gameType, seats) ?? [];
  if (room) game().choose(room);
  else game().chooseMode(gameType, seats);
  UIManager.getInstance().showLoading({ showDelay: 0, closeTime: 30 });
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, entered);
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    InviteLinkModel: InviteLinkModel;
  }
}
DataModelManager.register('InviteLinkModel', InviteLinkModel);
