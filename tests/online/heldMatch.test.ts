import { beforeAll, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { RoomManager } from '@/match/online/RoomManager';
import type { GameServers } from '../gameServers';
import { touch, until, wait } from '../harness';
import { alertText } from '../login/hosts';
import { game } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';
import { isInLobby, leaveEarly, playOn, sitDown, startOnline } from './play';

const DUEL = 1452;
const FRIENDS = 22452;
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

const wishes = {
  'the room of a friend': () => {
    const friend = new TablePlayer(servers.servers, 'friend');
    const room = servers.servers.game.openFriendsRoom(friend.uin, 'Bea', FRIENDS, options);
    const invitation = new Map([['shareRoomNum', String(room?.number)]]);
    DataModelManager.getModel('InviteLinkModel').follow(invitation);
  },
  'a team': () => RoomManager.onEnterOnlineGame(GameTypes.GT_TeamUpOnline, 4),
};

test.each(Object.entries(wishes))(
  'nobody gives his match up for %s that he cannot pay',
  async (_what, wish) => {
    own(700);
    const others = await sitDown(servers, DUEL, 1);
    for (let i = 0; i < 100; i++) await playOn(others);
    SceneManager.returnSelectScene(); // as who has closed the game
    await until(isInLobby);
    await wait(1);
    wish();
    await answer(/Return to the room/, '_CancelBtn');
    await answer(/Not enough/, '_SingleBtn');
    await until(() => SceneManager.isInMatch() && game.gameStartTime > 0);
    expect(servers.servers.game.lockOf(Number(game.userUin))?.scene).toBe(DUEL);
    await leaveEarly();
  },
  60_000,
);
