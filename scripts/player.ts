// Shows what the servers keep of a player, and puts things right for him, also while they run. docs/operators.md has examples.
import { existsSync } from 'node:fs';
import path from 'node:path';
import { nameOf } from '../server/accounts/Account';
import { Accounts } from '../server/accounts/Accounts';
import { askDeletion } from '../server/accounts/deletions';
import { isAmount } from '../server/accounts/items';
import { forgetLogins } from '../server/accounts/logins';
import { mailsBeside } from '../server/mails';
import { defaultSettings } from '../server/settings';
import { lmdbStore } from '../server/store/lmdbStore';
import { clock } from '../src/base/clock';
import { Goods } from '../src/protocol/goods';

/** What opens an account or pays once, and what only the game can read. */
const HIDDEN = ['ticket', 'bodyKey', 'webKey', 'hostToken', 'earlierLogins', 'token', 'clientBuffer'];
/** Bytes that a mail's text may have. */
const LONGEST = 128;

function fail(why: string): never {
  console.error(why);
  process.exit(1);
}

const [who, deed, count, text = 'With best wishes from the makers of the game.'] = process.argv.slice(2);
if (!who) fail('Whom? Tell his number, or a part of his name: npm run player -- 10023');
const folder = path.join(process.env.TARVO_DATA ?? 'data', 'players');
if (!existsSync(path.join(folder, 'data.mdb'))) fail(`There are no players in ${folder}.`);
const store = lmdbStore(folder, true);
const accounts = new Accounts(store, defaultSettings, clock);
const mails = mailsBeside({ store, clock });

const uin = Number(who);
const account = accounts.get(uin);
if (account && deed === 'coins') {
  const coins = Number(count);
  if (!isAmount(coins) || coins === 0) fail(`"${count}" is no number of coins.`);
  if (Buffer.byteLength(text) > LONGEST) fail(`The text is too long: ${LONGEST} bytes are the most.`);
  mails.sendNews(uin, 'A gift for you', text, [{ id: Goods.coins, num: coins }]);
  console.log(`Player ${uin} finds ${coins} coins in his mail.`);
} else if (account && deed === 'delete') {
  askDeletion({ store, clock }, uin);
  forgetLogins({ accounts }, uin);
  console.log(`Player ${uin} is forgotten in seven days, unless he logs in before.`);
} else if (deed) {
  fail(account ? `"${deed}" is neither "coins" nor "delete".` : `There is no player ${who}.`);
} else if (account) {
  const shown = { ...account, mails: mails.of(uin) };
  console.log(JSON.stringify(shown, (key, value) => (HIDDEN.includes(key) ? undefined : value), 2));
} else {
  const part = who.toLowerCase();
  let found = 0;
  for (const one of accounts.all()) {
    const player = accounts.get(one); // the servers may just have forgotten him
    if (!player || !nameOf(player).toLowerCase().includes(part)) continue;
    console.log(one, JSON.stringify(nameOf(player)));
    found++;
  }
  if (found === 0) fail(`There is no player ${who}.`);
}
await store.close();
