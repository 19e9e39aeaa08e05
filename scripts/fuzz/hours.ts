import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { seededRandom } from '@/base/random';
import { CReqUpdateClientBufferMsgPara } from '@/protocol/lobby/personalInfo';
import { lmdbStore } from '../../server/store/lmdbStore';
import { TablePlayer } from '../../tests/server/TablePlayer';
import { TestPlayer, testServers } from '../../tests/server/TestPlayer';

const SCENES = [1452, 4452];
/** Ms of the clock that pass at once. */
const STEP = 200;
const MINUTE = 60_000;

/**
 * Lets hours pass on a stepped clock, in which people play and others ask for more than they may, from ever new addresses;
 * tells every ten minutes what the servers have taken.
 */
export async function passHours(hours: number, players: number): Promise<void> {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-hours-'));
  const store = lmdbStore(folder);
  const { servers, clock, lines } = testServers({}, store);
  const random = seededRandom(1);
  const crowd = Array.from({ length: players }, (_, i) => new TablePlayer(servers, `player ${i}`, random));
  const sit = (player: TablePlayer) => player.enter(SCENES[player.uin % SCENES.length] as number).sitDown();
  crowd.forEach(sit);

  let logged = 0;
  let address = 0;
  let served = 0;
  const cheat = new TestPlayer(servers, 'cheat');
  const ask = (home: string, url: string, method = 'GET', body = '') => {
    served++;
    servers.request({ method, url, headers: {}, body: new TextEncoder().encode(body), address: home });
  };
  const misuse = () => {
    address++;
    const home = `203.${(address >> 8) & 255}.${address & 255}.7`;
    for (let i = 0; i < 5; i++) {
      ask(home, '/');
      ask('198.51.100.1', '/%');
      ask('198.51.100.2', `/grelm/grelm?uin=1&level=4&msg=${'x'.repeat(500)}`);
    }
    ask(home, '/host/login', 'POST', JSON.stringify({ kind: 'guest', device: `${address % 500}` }));
    cheat.connect(address % 2 ? '/hall' : '/gamesvr.3001');
    const save = new CReqUpdateClientBufferMsgPara().fill({ ClientBuffer: [address & 127] });
    for (let i = 0; i < 5; i++) cheat.send(save.msgid, save);
    cheat.told.length = 0;
  };

  const tell = (minute: number) => {
    globalThis.gc?.();
    const memory = (process.memoryUsage().heapUsed / 2 ** 20).toFixed(0);
    const matches = crowd.reduce((sum, { uin }) => {
      const { kinds = [] } = servers.accounts.get(uin)?.statistics ?? {};
      return sum + kinds.reduce((all, { won, lost }) => all + won + lost, 0);
    }, 0);
    console.log(
      `${minute} min: ${memory} MB, a log of ${(logged / 1e6).toFixed(1)} MB, ${matches} matches ended for players, ${served} requests`,
    );
  };
  for (let time = 0; time <= hours * 60 * MINUTE; time += STEP) {
    if (time % (10 * MINUTE) === 0) tell(time / MINUTE);
    clock.advance(STEP);
    // The store tidies up between two turns of the program.
    if (time % MINUTE === 0) await new Promise((done) => setTimeout(done, 5));
    misuse();
    for (const player of crowd) {
      player.step();
      player.heard.length = player.sent.length = 0;
      if (!player.hasStoodUp) continue;
      player.hasStoodUp = false;
      // Who has lost everything begins anew.
      servers.accounts.change([player.uin], (account) => {
        account.coins = Math.max(account.coins, 10_000);
      });
      sit(player);
    }
    for (const line of lines.splice(0)) logged += line.length;
  }
  await store.close();
  rmSync(folder, { recursive: true });
}
