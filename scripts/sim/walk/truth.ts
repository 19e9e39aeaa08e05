import { type WindowId, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { world } from '@/engine';
import type { Member, Party } from '@/match/state/PartyModel';
import { Goods } from '@/protocol/goods';
import { countOf } from '../../../server/accounts/items';
import type { Company } from '../../../server/game/Company';
import type { GameServer } from '../../../server/game/GameServer';
import type { Guest } from '../../../server/game/Guest';
import type { Table } from '../../../server/game/Table';
import { TeamState } from '../../../server/game/Team';
import { alertText, servers } from '../../../tests/login/hosts';
import { game, roster } from '../../../tests/match/play';
import { isPlaying } from './match';
import type { Walk } from './Walk';

// What the servers know of a player, beside what his game believes.

const windows = UIManager.getInstance();
const isShown = (id: WindowId) => windows.GetWindow(id) !== null;

/** The servers' own notes, which nothing but this needs to read. */
interface Notes {
  guests: Map<number, Guest>;
  seats: { isWaiting(guest: Guest): boolean };
}
const notes = () => servers.servers.game as GameServer & object as unknown as Notes;

/** What a player does: as his game shows it, or as the servers know it. */
type Doing = 'nothing' | 'team' | 'room' | 'search' | 'match' | 'result' | 'unknown';

/** By what it has: its class is another one where the servers run for several games. */
const isFriendsRoom = (table: Table) => 'wish' in table;

function known(uin: number): Doing {
  const guest = notes().guests.get(uin);
  if (!guest) return 'nothing';
  const { table, team } = guest;
  if (table) return table.live ? 'match' : isFriendsRoom(table) ? 'room' : 'result';
  if (notes().seats.isWaiting(guest)) return 'search';
  if (team)
    return team.state === TeamState.waits ? 'team' : team.state === TeamState.plays ? 'result' : 'search';
  return 'nothing';
}

function shown(): Doing {
  if (SceneManager.isChanging() || isShown(windowID.WindowID_Alert)) return 'unknown';
  // Who has to log in again is nowhere.
  if (world.sceneName === SceneManager.LoginApp_Scene_Name) return 'unknown';
  if (!SceneManager.isInMatch()) return 'nothing';
  if (!game.isOnlineGame()) return 'unknown';
  if (isShown(windowID.WindowID_GameOver)) return 'result';
  if (isShown(windowID.WindowID_InviteTeamUpPanel)) return 'team';
  if (isShown(windowID.WindowID_FriendInvitePanel)) return 'room';
  if (isShown(windowID.WindowID_ReqInvitationPanel)) return game.isPrivateRoom() ? 'room' : 'team';
  if (game.isFinishGame) return 'result';
  return game.gameStartTime > 0 ? 'match' : 'search';
}

/** For whoever reads the walk. */
export function doing(uin: number): string {
  const text = alertText();
  const here = text ? `reads "${text.slice(0, 60)}"` : `shown ${shown()}`;
  const there = known(uin);
  return here === `shown ${there}` ? there : `${there}, ${here}`;
}

/** Who has left without a line keeps his seat, also at the result for the half minute in which he might play again. */
const isKept = (doing: Doing) => doing === 'match' || doing === 'result';

/** How what the game shows differs from what the servers know; nothing when it does not. */
export function difference({ uin, isHeld }: Walk): string | undefined {
  if (isPlaying() && !game.isOnlineGame()) return localDifference();
  const [there, here] = [known(uin), shown()];
  if (here === 'unknown' || (isHeld && isKept(there) && here === 'nothing')) return undefined;
  // A result is read after everything has ended, and while the others play on or gather again.
  if (here === 'result') return there === 'search' ? 'search, shown a result' : undefined;
  // Who is ready for another match waits for the others at the table, as in a search.
  if (there === 'result' && here === 'search' && notes().guests.get(uin)?.isReady) return undefined;
  if (there !== here) return `${there}, shown ${here}`;
  const party = servers.servers.game.partyOf(uin);
  const believed = DataModelManager.getModel('PartyModel').party;
  if (party) return partyDifference(party, believed);
  if (believed.phase !== 'none') return `no party, shown one that ${believed.phase}`;
  const seated = servers.servers.game.tableOf(uin)?.people.map(({ profile }) => profile.uin) ?? [];
  const seen = roster.players().map(({ playerUin }) => Number(playerUin));
  if (there !== 'match') return undefined;
  if (seated.some((other) => !seen.includes(other))) return 'a match with others than are shown';
  const { table, seat } = notes().guests.get(uin) ?? {};
  const isServed = table?.live?.hands[seat ?? -1]?.isAuto ?? false;
  if (isServed === (roster.TrustState === 1)) return undefined;
  return isServed
    ? 'the servers play for him, and he is not told'
    : 'he is told that the servers play for him';
}

/** At a table of this device sit those whom he has chosen. */
function localDifference(): string | undefined {
  if (game.isGuideGame()) return undefined;
  const wanted = game.playerTypes.slice(0, game.playerNum).sort().join();
  const seated = roster
    .players()
    .map(({ playerType }) => playerType)
    .sort()
    .join();
  return wanted === seated
    ? undefined
    : `players of the kinds ${wanted} were chosen, and ${seated} sit there`;
}

function partyDifference(party: Company, believed: Party): string | undefined {
  const named = ['isTeam', 'key', 'owner', 'phase', 'stake'] as const;
  const found = named.find((name) => party[name] !== believed[name]);
  if (found) return `a party with ${found} ${party[found]}, shown ${believed[found]}`;
  const describe = ({ uin, isAway, isReady }: Pick<Member, 'uin' | 'isAway' | 'isReady'>) =>
    party.isTeam || party.phase !== 'gathers'
      ? uin
      : `${uin} ${isAway ? 'away' : isReady ? 'ready' : 'there'}`;
  const [members, seen] = [party.members, believed.members].map((all) => all.map(describe).sort().join());
  return members === seen ? undefined : `a party of ${members}, shown ${seen}`;
}

/** What is wrong with a player who has come home, and whom nobody waits for. */
export function leftOver({ uin, isHeld }: Walk): string[] {
  const account = servers.servers.accounts.get(uin);
  if (!account) return ['his account is gone'];
  const profile = DataModelManager.getModel('PersonalInfoModel');
  const cards = DataModelManager.getModel('BackpackDataModel').cardNum;
  const there = known(uin);
  const isPlaying = isHeld && there === 'match';
  const links = servers.sockets
    .filter((socket) => socket.isOpen())
    .map(({ address }) => address.replace(/.*\//, ''));
  const checks = [
    ['he is in', there, isHeld && isKept(there) ? there : 'nothing'],
    ['coins held:', account.held > 0, isPlaying && account.held > 0],
    ['links:', links.filter((name) => name !== 'NewVarnokFerrin:443').join(), 'hall'],
    ['coins shown and owned:', profile.Bean, account.coins],
    ['gems shown and owned:', profile.Gem, countOf(account, Goods.gems)],
    ['item cards shown and owned:', cards, countOf(account, Goods.itemCards)],
  ] as const;
  return checks.flatMap(([what, found, right]) => (found === right ? [] : `${what} ${found}, not ${right}`));
}
