import { beforeAll, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { RoomManager } from '@/match/online/RoomManager';
import { TLV_TYPE } from '@/protocol/gamesvr';
import type { GameServers } from '../gameServers';
import { touch, until, wait } from '../harness';
import { alertText } from '../login/hosts';
import { game } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';
import { isInLobby, leaveEarly, playOn, sitDown, startOnline } from './play';

const DUEL = 1452;
const FRIENDS = 22452;
const TEAMS = 26452;
const { EM_UP_TLV_TEAMUP_CREATE_REQ: Create } = TLV_TYPE;
/** Classic, the first colour, and a stake of 500. */
const options = Uint8Array.of(1, 0, 500 & 0xff, 500 >> 8, 0, 0);

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
}, 60_000);

function own(coins: number): void {
  servers.servers.accounts.change([Number(game.userUin)], (account) => {
    account.coins = coins;
  });
  DataModelManager.getModel('PersonalInfoModel').Bean = coins;
}

async function answer(question: RegExp, button: string): Promise<void> {
  await until(() => question.test(alertText() ?? ''));
  await wait(0.6);
  await touch(`Alert/${button}`);
}

function follow(link: Record<string, unknown>): void {
  const entries = Object.entries(link).map(([name, value]) => [name, String(value)] as const);
  DataModelManager.getModel('InviteLinkModel').follow(new Map(entries));
}

function followFriend(): void {
  const friend = new TablePlayer(servers.servers, 'friend');
  const room = servers.servers.game.openFriendsRoom(friend.uin, 'Bea', FRIENDS, options);
  follow({ shareRoomNum: room?.number });
}

function followPartner(): void {
  const partner = new TablePlayer(servers.servers, 'partner').enter(TEAMS, [Create, { Jeton: 500 }]);
  follow({ gameType: GameTypes.GT_TeamUpOnline, Owner: partner.uin, ...partner.team });
}

test.each<[string, wish: () => void, reason: RegExp]>([
  ['the room of a friend that he cannot pay', followFriend, /Not enough/],
  [
    'a team of his own that he cannot pay',
    () => RoomManager.onEnterOnlineGame(GameTypes.GT_TeamUpOnline, 4),
    /Not enough/,
  ],
  ['the team of a friend that he cannot pay', followPartner, /Not enough/],
  ['a room that is closed', () => follow({ shareRoomNum: 123456 }), /already dismissed/],
])(
  'nobody gives his match up for %s',
  async (_what, wish, reason) => {
    own(700);
    const others = await sitDown(servers, DUEL, 1);
    for (let i = 0; i < 100; i++) await playOn(others);
    SceneManager.returnSelectScene(); // as who has closed the game
    await until(isInLobby);
    await wait(1);
    wish();
    await answer(/Return to the room/, '_CancelBtn');
    await answer(reason, '_SingleBtn');
    await until(() => SceneManager.isInMatch() && game.gameStartTime > 0);
    expect(servers.servers.game.lockOf(Number(game.userUin))?.scene).toBe(DUEL);
    await leaveEarly();
  },
  60_000,
);
