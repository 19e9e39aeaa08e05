import { expect, inject, test } from 'vitest';
import { GamePage } from './harness';

/** Height of a phone's notch, in pixels, which the page leaves free above the game. */
const NOTCH = 60;

test('a player on a phone with a notch writes his name', async () => {
  const game = await GamePage.open(inject('gameUrl'), { width: 390, height: 844 });
  await game.touch('_BtnLocal');
  await game.page.addStyleTag({ content: `#game { top: ${NOTCH}px !important }` });
  const isMoved = (notch: number) => document.querySelector('canvas')?.clientHeight === innerHeight - notch;
  await game.page.waitForFunction(isMoved, NOTCH);
  const name = await game.page.evaluate(() => window.tarvo?.find('_InputName1'));
  await game.page.touchscreen.tap(name?.x ?? 0, (name?.y ?? 0) + NOTCH);
  await game.page.keyboard.press('ControlOrMeta+A');
  await game.page.keyboard.type('Anna');
  await game.page.keyboard.press('Enter');
  expect(await game.tree()).toContain('"Anna"');
  await game.close();
});

test('a field shows no more than its box has taken from a keyboard that composes words', async () => {
  const game = await GamePage.open(inject('gameUrl'), { width: 390, height: 844 });
  await game.touch('_BtnLocal');
  await game.touch('_InputName1');
  const session = await game.page.context().newCDPSession(game.page);
  const text = 'Maximiliana Alexandra';
  await session.send('Input.imeSetComposition', { text, selectionStart: 21, selectionEnd: 21 });
  await session.send('Input.insertText', { text });
  await expect.poll(() => game.page.locator('#game input').inputValue()).toBe(text.slice(0, 12));
  await game.close();
});

test('a word that ends, as by a touch on "Send", does not come back into a box that was emptied', async () => {
  const game = await GamePage.open(inject('gameUrl'), { width: 390, height: 844 });
  await game.touch('_BtnLocal');
  /** Has the field end a composed word; some browsers tell the word itself after that. */
  const endWord = async (word: string, isToldAfter: boolean) => {
    await game.touch('_InputName1');
    await game.page.evaluate(
      ([word, isToldAfter]) => {
        const field = document.querySelector<HTMLInputElement>('#game input');
        if (field) field.value = word;
        field?.dispatchEvent(new CompositionEvent('compositionend'));
        if (isToldAfter) field?.dispatchEvent(new InputEvent('input'));
        field?.blur();
      },
      [word, isToldAfter] as const,
    );
    return (await game.tree()).includes(`"${word}"`);
  };
  expect([await endWord('Hello', false), await endWord('Anna', true)]).toEqual([false, true]);
  await game.close();
});

test('a keyboard on the screen leaves the game as it is, and the field in sight', async () => {
  const [width, height, keyboard] = [390, 844, 380];
  const game = await GamePage.open(inject('gameUrl'), { width, height });
  await game.touch('_BtnLocal');
  await game.touch('_InputName4');
  await game.page.setViewportSize({ width, height: height - keyboard });
  const field = game.page.locator('#game input');
  await expect.poll(async () => (await field.boundingBox())?.y).toBeLessThan(height - keyboard - 20);
  const heightOf = () => game.page.evaluate(() => document.querySelector('canvas')?.clientHeight);
  expect(await heightOf()).toBe(height);
  await game.page.keyboard.press('Enter');
  await game.page.setViewportSize({ width, height });
  const shape = async () => [await heightOf(), await game.page.locator('#game').getAttribute('style')];
  await expect.poll(shape).toEqual([height, '']);
  await game.close();
});

test('a keyboard on a tablet held wide asks nobody to turn it', async () => {
  const [width, height, keyboard] = [1280, 800, 400];
  const game = await GamePage.open(inject('gameUrl'), { width, height });
  const asks = () => game.page.locator('#turn').isVisible();
  await game.touch('_BtnLocal');
  await game.touch('_InputName4');
  await game.page.setViewportSize({ width, height: height - keyboard });
  expect(await asks()).toBe(false);
  // The keyboard is still there when he has finished.
  const asksAtOnce = await game.page.evaluate(() => {
    const [field, turn] = ['#game input', '#turn'].map((name) => document.querySelector(name));
    field?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    return turn?.checkVisibility();
  });
  expect(asksAtOnce).toBe(false);
  await expect.poll(asks).toBe(true);
  await game.close();
});

test('who has a mouse is never asked to turn his screen', async () => {
  const game = await GamePage.open(inject('gameUrl'), { width: 910, height: 416 });
  const asks = () => game.page.locator('#turn').isVisible();
  expect(await asks()).toBe(true);
  const session = await game.page.context().newCDPSession(game.page);
  await session.send('Emulation.setTouchEmulationEnabled', { enabled: false });
  await expect.poll(asks, { timeout: 10_000 }).toBe(false);
  await game.close();
});
