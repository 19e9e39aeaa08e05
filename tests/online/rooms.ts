import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { PendingEntry } from '@/match/online/PrivateRoomModel';
import { RoomManager } from '@/match/online/RoomManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CRequestReadyBZQPara, TLV_TYPE } from '@/protocol/gamesvr';
import { TARVO_MSG_REQUEST_TYPE } from '@/protocol/logic';
import { CReqGenerateDate, CRspGenerateDate, type TDateInfo } from '@/protocol/platform/dateSvr';
import type { GameServers } from '../gameServers';
import { touch, until } from '../harness';
import { game, roster } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';

// The rooms in which partners and friends wait, without their windows.

const FRIENDS = 22452;
const STAKE = 500;

type Opened = () => void;
const unseen = new Map<number, (args: unknown, opened?: Opened) => void>([
  [windowID.WindowID_FriendInvitePanel, (_, opened) => opened?.()],
  [windowID.WindowID_InviteTeamUpPanel, () => {}],
  [windowID.WindowID_FriendPanel, () => {}],
  // Whoever wins often has one of them by luck.
  [windowID.WindowID_LevelUpPanel, () => {}],
]);

/** Leaves out the windows that nobody looks at here. */
export function leaveOutWindows(): void {
  const windows = UIManager.getInstance();
  const { request } = windows;
  windows.request = (asked) => {
    const standIn = unseen.get(asked.id);
    if (standIn) standIn(asked.args, asked.callback as Opened | undefined);
    else request.call(windows, asked);
  };
}

/** The owner has the second colour. */
const optionsOf = (playType: number) => Uint8Array.of(playType, 1, STAKE & 0xff, STAKE >> 8, 0, 0);

const hasBegun = () => game.gameStartTime > 0 && game.CastSecond > 0;

/** Players of earlier matches may still be at their tables. */
let newcomers = 0;

function newPlayers({ servers }: GameServers, count: number, hasTeams: boolean): TablePlayer[] {
  return Array.from({ length: count }, () =>
    Object.assign(new TablePlayer(servers, `friend ${newcomers++}`), { hasTeams }),
  );
}

const parties = DataModelManager.getModel('PartyModel');

/** Does what leads into a team's room, and waits until the player is there. */
export async function enterTeamRoom(enter: () => unknown): Promise<void> {
  enter();
  await until(() => parties.party.phase === 'gathers');
}

/** Opens a room for a partner, who comes, and plays with him against two others. */
export async function sitInTeams(servers: GameServers, type: GameTypes): Promise<TablePlayer[]> {
  const players = newPlayers(servers, 3, true);
  const [partner, ...others] = players as [TablePlayer, ...TablePlayer[]];
  await enterTeamRoom(() => RoomManager.onEnterOnlineGame(type, 4));
  const { Owner, Token, RoomID, ServerID, Jeton } = game.Join2v2Info;
  partner.enter(game.sceneId, [TLV_TYPE.EM_UP_TLV_TEAMUP_JOIN_REQ, { Owner, Token, RoomID, ServerID }]);
  for (const other of others) {
    other.enter(game.sceneId, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton }]).sitDown();
  }
  await until(hasBegun);
  return players;
}

/** Opens a room for friends, who come and are ready, and starts the match. */
export async function sitWithFriends(
  servers: GameServers,
  playType: number,
  count: number,
): Promise<TablePlayer[]> {
  const players = newPlayers(servers, count, playType > 2);
  const _reserve = optionsOf(playType);
  const room = DataModelManager.getModel('PrivateRoomModel');
  Object.assign(game, { gameType: GameTypes.GT_FriendToPlay, playerNum: 4 });
  const wanted = { Reserve: _reserve, joinOrCreat: PendingEntry.create };
  Object.assign(room, wanted, { createRoomRsp: undefined });
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, () =>
    MessageCenter.sendMessage(MessageIDS.MsgID_CreatePrivateRoom, [{ sceneID: FRIENDS, _reserve }, 'Create']),
  );
  await until(() => room.createRoomRsp && roster.GetSelfInfo()?.isReady);
  const DateInfo = room.createRoomRsp?.DateInfo;
  for (const player of players)
    player.enter(FRIENDS).sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo }]);
  await startWithFriends(players);
  return players;
}

/** Follows a friend into his room by its number; he starts the match. */
export async function joinFriend(servers: GameServers, playType: number): Promise<TablePlayer[]> {
  const [owner] = newPlayers(servers, 1, false) as [TablePlayer];
  const Reserve = optionsOf(playType);
  const request = new CReqGenerateDate().fill({ SceneID: FRIENDS, Reserve });
  const { DateInfo } = owner.connect('/hall').ask(16101, request, CRspGenerateDate);
  owner.enter(FRIENDS).sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo: contentsOf(DateInfo) }]);
  owner.send(15810, new CRequestReadyBZQPara());
  Object.assign(game, { gameType: GameTypes.GT_FriendToPlay, playerNum: 4, gameStartTime: 0 });
  DataModelManager.getModel('PrivateRoomModel').joinOrCreat = PendingEntry.join;
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, () =>
    MessageCenter.sendMessage(MessageIDS.MsgID_JoinPrivateRoom, [DateInfo.DateStr.tvalue, 'Join']),
  );
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
  await touch('Alert/_ConfirmBtn'); // he agrees to the stake
  await until(() => roster.GetSelfInfo()?.isReady);
  owner.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  await until(hasBegun);
  return [owner];
}

const contentsOf = ({ DateID, DateStr }: InstanceType<typeof TDateInfo>) => ({
  DateID: DateID.tvalue,
  DateStr: DateStr.tvalue,
});

/** Everybody is ready, and the owner starts; a full room starts by itself. */
export async function startWithFriends(players: readonly TablePlayer[]): Promise<void> {
  game.gameStartTime = 0;
  for (const player of players) player.send(15810, new CRequestReadyBZQPara());
  await until(() => game.gameStartTime > 0 || roster.getReadyCount() > players.length);
  if (game.gameStartTime === 0) MirvoFacade.getGameSoManager().requestPrivateRoomGameStart();
  await until(hasBegun);
}
