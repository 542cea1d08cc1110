/*
 * Runs the picker in a browser and checks what reaches its callbacks and the library. Packs are
 * installed through the real library, mostly before `open` renders the picker with mocks. Storage
 * and language outlast a single test, so both are put back around each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createLayer, createProject, type Layer } from '#animation/document';
import { addTexts, updatePreferences } from '#platform';
import { addonCatalog, installAddonPack } from '../AddonLibrary';
import { createUserAddon } from '../addonShapeLayer';
import { builtInAddonPacks } from '../builtInAddonPacks';
import { PluginPicker } from './PluginPicker';

const scene = createProject('Сцена');
const star = createLayer('star', scene, { name: 'Звезда/1', exclusiveEnd: true });

// The last test expects exactly one installed pack, so none may be left from the tests before it.
beforeEach(() => localStorage.clear());
// Buttons are looked up by their Russian names, which the test in English would otherwise spoil
// for the next ones.
afterEach(() => updatePreferences({ language: 'ru' }));

/**
 * `show` renders again with the same mocks, so their calls add up over all layers shown.
 */
async function open(layer: Layer | undefined) {
  const on = { onShape: vi.fn(), onEffects: vi.fn(), onMotion: vi.fn(), notify: vi.fn() };
  const picker = (shown: Layer | undefined) => <PluginPicker project={scene} layer={shown} {...on} />;
  const screen = await render(picker(layer));
  return { ...on, show: (shown: Layer) => screen.rerender(picker(shown)) };
}

test('shapes are for the canvas, effects and motions for an unlocked layer', async () => {
  for (const pack of builtInAddonPacks) installAddonPack(pack);
  const { onShape, onEffects, onMotion, show } = await open(undefined);
  await page.getByRole('button', { name: 'Добавить из дополнения: Плюс' }).click();
  expect(onShape).toHaveBeenCalledWith(expect.objectContaining({ name: 'Плюс', x: scene.width / 2 }));
  const glow = page.getByRole('button', { name: 'Розовый неон' });
  await expect.element(glow).toBeDisabled();
  await show({ ...star, locked: true });
  await expect.element(glow).toBeDisabled();
  await show(star);
  await glow.click();
  // Arrays have to match in length as well: exactly these two effects, in the order in which the
  // pack lists them.
  expect(onEffects.mock.lastCall?.[0]).toMatchObject([{ type: 'tint' }, { type: 'glow' }]);
  // Several packs may offer the same motion, and a click needs a single match.
  await page.getByRole('button', { name: 'Орбита' }).first().click();
  expect(onMotion).toHaveBeenCalledWith('orbit');
});

test('a built-in shape has its name in the user’s language, on the canvas, too', async () => {
  addTexts({ ru: {}, en: { Плюс: 'Plus' }, uk: {} });
  updatePreferences({ language: 'en' });
  // The first pack is the one with `plus` among its shapes.
  installAddonPack(builtInAddonPacks[0]);
  const { onShape } = await open(undefined);
  await page.getByRole('button', { name: 'Plus' }).click();
  expect(onShape).toHaveBeenCalledWith(expect.objectContaining({ name: 'Plus' }));
});

test('a shape whose outline would hold the page has an icon in its place', async () => {
  // Points far apart, one after another: (0, 0), (37, 91), (74, 182), (111, 74). The pairs would
  // repeat only after 200 × 199 = 39800 steps, so all 5000 differ.
  const points = Array.from({ length: 5000 }, (_, k) => ({ x: (k * 37) % 200, y: (k * 91) % 199 }));
  const scribble = createLayer('path', scene, { name: 'Каракули', points, cornerRadius: 24 });
  for (const layer of [star, scribble]) installAddonPack(createUserAddon(layer, scene));
  await open(undefined);
  const pictureOf = (name: string) =>
    page
      .getByRole('button', { name: `Добавить из дополнения: ${name}` })
      .element()
      .querySelector('svg')
      ?.getAttribute('viewBox');
  // That of all icons.
  await expect.poll(() => pictureOf('Каракули')).toBe('0 0 256 256');
  // The star proves that the icon isn't simply shown for every shape.
  expect(pictureOf(star.name)).not.toBe('0 0 256 256');
});

test('a layer becomes a pack at once, unless it shows a composition', async () => {
  // This layer must be refused before anything is installed, as the single id expected below also
  // confirms.
  const { notify, show } = await open({ ...star, compositionId: 'inner' });
  const save = page.getByRole('button', { name: 'Сохранить слой как дополнение' });
  await save.click();
  expect(notify).toHaveBeenCalledWith('Откройте композицию и выберите фигуру, чтобы сохранить дополнение.');
  await show(star);
  await save.click();
  // The catalog has the built-in packs first, so what follows them is the user's.
  const [pack] = addonCatalog().packs.slice(builtInAddonPacks.length);
  expect(addonCatalog()).toMatchObject({ installed: [pack.metadata.id], saved: [pack.metadata.id] });
  await expect.element(page.getByRole('button', { name: 'Добавить из дополнения: Звезда/1' })).toBeVisible();
});
