import type { Locator, Page } from 'playwright';

type Spot = readonly [x: number, y: number];

export type TouchScreen = Awaited<ReturnType<typeof touchScreen>>;

/** Fingers that slide over the page, as the browser gets them from a real screen. */
export async function touchScreen(page: Page) {
  const devtools = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...fingers: Spot[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: fingers.map(([x, y], id) => ({ x, y, id })) });

  async function middleOf(target: Locator): Promise<Spot> {
    await target.scrollIntoViewIfNeeded();
    const box = await target.boundingBox();
    if (!box) throw new Error('A finger can’t reach what isn’t on the page.');
    return [box.x + box.width / 2, box.y + box.height / 2];
  }

  /** Each finger goes from its first spot to its second; they come down one after the other. */
  async function slide(...ways: (readonly [from: Spot, to: Spot])[]) {
    for (const count of ways.keys()) await send('touchStart', ...ways.slice(0, count + 1).map(([from]) => from));
    for (let step = 1; step <= 10; step++) {
      const at = (k: 0 | 1) => (way: (typeof ways)[number]) => way[0][k] + ((way[1][k] - way[0][k]) * step) / 10;
      await send('touchMove', ...ways.map((way): Spot => [at(0)(way), at(1)(way)]));
      await page.waitForTimeout(16);
    }
    // Fingers that lift while they move fling the page, and Chromium takes the next tap for the one that stops it.
    await page.waitForTimeout(120);
    await send('touchEnd');
  }

  return {
    middleOf,
    /** A fingertip covers what lies around the spot, too. */
    async press([x, y]: Spot) {
      const fingertip = { x, y, radiusX: 14, radiusY: 14 };
      await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [fingertip] });
      await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    },
    slide,
    async drag(target: Locator, x: number, y = 0) {
      const from = await middleOf(target);
      await slide([from, [from[0] + x, from[1] + y]]);
    },
  };
}
