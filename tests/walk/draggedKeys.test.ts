/*
 * Drags timeline keys at random with a real mouse and checks each time that the page shows the
 * frames that a small model expects. dragKey picks a key, moves it and tells what it did,
 * afterDrag works out the frames that should follow, and shownFrames reads them back from the
 * buttons' names. The frames carry over from one drag to the next, so the model must follow undos
 * too. Positions are measured anew for each drag, after the zoom has changed.
 */
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type AnimationProject, animatableProperties } from '#animation/document';
import { keyedProject } from '#animation/editor/testing';
import { propertyLabels } from '#animation/timeline';
import { type Chance, createChance } from '#platform/testing';
import { openStudio, type Studio } from '../openStudio';

const seed = Number(process.env.WALK_SEED ?? 1);
/**
 * A tenth of the steps, rounded up: 150 give 15 drags and so a timeout of 105 seconds.
 */
const drags = Math.ceil(Number(process.env.WALK_STEPS ?? 150) / 10);

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

/** The frames of one layer's keys by property. Some lie close together. */
type Frames = Record<string, number[]>;
const start: Frames = { x: [0, 15, 18, 60], y: [30, 33, 36], rotation: [0, 89] };

test(
  'wherever the mouse takes a key, it stays there, and nothing else does in the hand',
  async () => {
    const chance = createChance(seed);
    const page = await studio.openPage();
    await openKeys(page);
    let frames = start;
    for (let count = 1; count <= drags; count++) {
      const drag = await dragKey(page, chance);
      const message = `WALK_SEED=${seed}, drag ${count}: ${JSON.stringify(drag)}`;
      const moved = afterDrag(frames, drag);
      await showAll(page);
      // The page may lag behind the mouse, so this asks again until the frames fit or the time is
      // up.
      await expect.poll(() => shownFrames(page), { message }).toEqual(moved);
      // One undo takes it back, and the keyboard answers only while nothing is held.
      if (moved !== frames && chance.is(0.3)) await page.keyboard.press('Control+z');
      else frames = moved;
      // After an undo this waits for the earlier frames to come back; without one it repeats the
      // check above.
      await expect.poll(() => shownFrames(page), { message }).toEqual(frames);
    }
  },
  60_000 + drags * 3000,
);

interface Drag {
  property: string;
  from: number;
  /**
   * Where the mouse let go, from 0 to 90, also when the key was refused or the drag given up.
   */
  to: number;
  /** With Alt a copy is dragged. */
  isCopy: boolean;
  isGivenUp: boolean;
}

/** A frame that is taken refuses the key. */
function afterDrag(frames: Frames, { property, from, to, isCopy, isGivenUp }: Drag): Frames {
  const keys = frames[property];
  // The same object comes back when nothing changes, also for a key let go on its own frame. The
  // test compares by identity and then skips the undo, which would take back an earlier drag.
  if (isGivenUp || keys.includes(to)) return frames;
  // Taking 15 to 20 in x makes 0, 18, 20, 60; a copy leaves 15 there as well.
  const rest = isCopy ? keys : keys.filter((frame) => frame !== from);
  return { ...frames, [property]: [...rest, to].sort((a, b) => a - b) };
}

/** Takes any key that can be pressed somewhere, perhaps out of its line and over the column with the labels, and lets go. */
async function dragKey(page: Page, chance: Chance): Promise<Drag> {
  await time(page).fill(String(chance.whole(0, 90)));
  for (let clicks = chance.whole(0, 3); clicks > 0; clicks--) await zoom(page).click();
  const keys = await keysInView(page);
  const key = keys.length ? chance.pick(keys) : undefined;
  // With no key in view it starts again with another time and zoom.
  if (!key) return dragKey(page, chance);
  const bar = await page.getByLabel('Время слоя · a').boundingBox();
  // Counts on the bar of layer "a" spanning all 90 frames: at 900 pixels a frame is 10 wide.
  const pixelsPerFrame = (bar?.width ?? 0) / 90;
  const wanted = chance.number(-key.x, 1440 - key.x);
  // Cutting off towards zero keeps the pointer within the 1440 pixels. At 10 pixels a frame, a key
  // on frame 15 at x 500 with a wanted way of -237 gets 15 - 23 = -8, held at 0, and x becomes
  // 350.
  const to = Math.min(90, Math.max(0, key.frame + Math.trunc(wanted / pixelsPerFrame)));
  const x = key.x + (to - key.frame) * pixelsPerFrame;

  const isCopy = chance.is(0.2);
  if (isCopy) await page.keyboard.down('Alt');
  await page.mouse.move(key.x, key.y);
  await page.mouse.down();
  // Detours and the wheel must not matter: the expected frame follows from the last position
  // alone.
  for (let steps = chance.whole(1, 4); steps > 0; steps--)
    await page.mouse.move(chance.number(0, 1440), chance.number(0, 900));
  if (chance.is(0.3)) await page.mouse.wheel(0, chance.number(-500, 500));
  await page.mouse.move(x, chance.is(0.7) ? key.y : chance.number(0, 900));
  const isGivenUp = chance.is(0.1);
  if (isGivenUp) await page.keyboard.press('Escape');
  // Needed after Escape too, or the next drag would begin with the button down.
  await page.mouse.up();
  if (isCopy) await page.keyboard.up('Alt');
  return { property: key.property, from: key.frame, to, isCopy, isGivenUp };
}

const time = (page: Page) => page.getByRole('slider', { name: 'Текущий кадр' });
const zoom = (page: Page) => page.getByRole('button', { name: 'Масштаб таймлайна' });

async function showAll(page: Page): Promise<void> {
  while ((await zoom(page).textContent()) !== '1×') await zoom(page).click();
}

async function shownFrames(page: Page): Promise<Frames> {
  const frames: Frames = {};
  for (const { property, frame } of await keysOf(page)) frames[property] = [...(frames[property] ?? []), frame];
  for (const keys of Object.values(frames)) keys.sort((a, b) => a - b);
  return frames;
}

async function keysInView(page: Page) {
  return (await keysOf(page)).filter(({ isOnTop }) => isOnTop);
}

/** All keys in the page, by what their names say. */
async function keysOf(page: Page) {
  // This function runs in the browser, so it can use nothing from the module around it.
  const keys = await page.locator('[data-key-id]').evaluateAll((buttons) =>
    buttons.map((button) => {
      const { left, top, width, height } = button.getBoundingClientRect();
      const [x, y] = [left + width / 2, top + height / 2];
      return { name: button.ariaLabel ?? '', x, y, isOnTop: document.elementFromPoint(x, y) === button };
    }),
  );
  return keys.map(({ name, ...place }) => {
    const [, label, key] = name.split(', ');
    const property = animatableProperties.find((id) => propertyLabels[id] === label) ?? label;
    // Names tell seconds, perhaps rounded: 2.97 gives 89.1 and so frame 89.
    return { ...place, property, frame: Math.round(Number.parseFloat(key.replace('ключ ', '')) * 30) };
  });
}

/** Opens a project whose layer "a" has the keys, and shows only those. */
async function openKeys(page: Page): Promise<void> {
  const project: AnimationProject = keyedProject();
  const tracks = Object.fromEntries(
    Object.entries(start).map(([property, frames]) => [
      property,
      frames.map((frame) => ({ id: `${property}${frame}`, time: frame / 30, value: frame, easing: 'linear' })),
    ]),
  );
  const layers = project.layers.map((layer) => (layer.id === 'a' ? { ...layer, tracks } : layer));
  const buffer = Buffer.from(JSON.stringify({ ...project, layers }));
  await page.getByRole('button', { name: 'Начать без входа' }).click();
  // Waiting has to begin before the click, or the event could be missed.
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Импорт SVG или проекта' }).first().click();
  await (await chooser).setFiles({ name: 'keys.vux.json', mimeType: 'application/json', buffer });
  await page.getByRole('button', { name: 'Открыть слой a', exact: true }).click();
  await page.getByRole('button', { name: 'Анимированные свойства' }).click();
}
