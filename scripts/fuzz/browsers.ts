import { GamePage } from '../../tests/browser/harness';

/** Rolls after which one of the two gives up. */
const ROLLS = 6;
const PATIENCE = 60_000;

/** Asks again until it is so. */
async function until(holds: () => Promise<boolean>, what: string): Promise<void> {
  const end = performance.now() + PATIENCE;
  while (!(await holds())) {
    if (performance.now() > end) throw new Error(`two browsers still wait: ${what}`);
    await new Promise((done) => setTimeout(done, 200));
  }
}

const shows = (game: GamePage, node: string) => async () => (await game.tree()).includes(node);

/** Two new players in real browsers play each other, until one gives up; gives how that went. */
export async function playInBrowsers(url: string): Promise<string> {
  const begun = performance.now();
  const enter = async () => {
    const game = await GamePage.open(url, { width: 390, height: 844 });
    for (const button of ['_BtnMore', '_BtnMoreGuestLogin', '_BtnMoreGuest']) await game.touch(button);
    await until(shows(game, 'NewUserSelectPanel'), 'for the lobby');
    return game;
  };
  const games = await Promise.all([enter(), enter()]);
  const [ann, ben] = games;
  try {
    await Promise.all(games.map((game) => game.touch('NewUserSelectPanel/_BtnPlay')));
    let rolls = 0;
    const roll = async () => {
      for (const { page } of games) {
        const offered = (await page.evaluate(() => window.tarvo?.buttons())) ?? [];
        const die = offered.find(({ path }) => path.endsWith('/ThrowDice'));
        if (!die) continue;
        await page.touchscreen.tap(die.x, die.y);
        rolls++;
      }
      return rolls >= ROLLS;
    };
    await until(roll, 'for their rolls');
    await ben.touch('_Top/Left/_BtnClose');
    // He is asked whether he is sure, and made an offer to stay.
    const leave = async () => {
      const { page } = ben;
      const offered = (await page.evaluate(() => window.tarvo?.buttons())) ?? [];
      const yes = offered.find(({ path }) => /_QuitBtn$|_ConfirmBtn$/.test(path));
      if (yes) await page.touchscreen.tap(yes.x, yes.y);
      return shows(ben, 'SelectGame/Canvas')();
    };
    await until(leave, 'to leave');
    await until(shows(ann, 'Canvas/GameOver'), 'for the result');
    const errors = games.flatMap((game) => game.errors);
    if (errors.length > 0) throw new Error(`the browsers say: ${errors.join('\n')}`);
    return `two browsers came, played each other and saw their results in ${((performance.now() - begun) / 1000).toFixed(0)} s;`;
  } finally {
    await Promise.all(games.map((game) => game.close()));
  }
}
