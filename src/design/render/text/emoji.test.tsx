import { afterAll, expect, test } from 'vitest';
import type { Effect } from '#design/scene';
import { solid } from '#design/scene/testing';
import { fontManager } from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import { createDesign, drawDesign } from '../testing/sketchLayers';

afterAll(() => fontManager.setBundledFontLocator(null));

test.each([
  ['an emoji', 'Hi 💙', ['blue']],
  ['a sign that is meant as emoji', 'Hi ❤️', ['red']],
  ['the same sign as a letter', 'Hi ❤', []],
])('%s in a text shows in its colours as soon as its font has come', async (_, text, expected) => {
  fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
  const drawing = await loadDrawingLibrary();
  const graph = createDesign([{ type: 'TEXT', text, width: 100, height: 40, fontSize: 30, fills: [solid(0, 0, 0)] }]);
  const colors = () => {
    const { bytes } = drawDesign(drawing, graph, 100, 40);
    const found = new Set<string>();
    for (let k = 0; k < bytes.length; k += 4) {
      const [red, green, blue, alpha] = bytes.subarray(k, k + 4);
      if (alpha < 200 || Math.max(red, green, blue) < 150) continue;
      found.add(blue > red ? 'blue' : 'red');
    }
    return [...found].sort();
  };
  await expect.poll(colors).toEqual(expected);
});

test('an emoji casts a shadow of its own shape', async () => {
  fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
  const drawing = await loadDrawingLibrary();
  const shadow: Effect = {
    type: 'DROP_SHADOW',
    visible: true,
    color: { r: 0, g: 1, b: 0, a: 1 },
    offset: { x: 50, y: 0 },
    radius: 0,
    spread: 0,
  };
  const text = { text: '💙', width: 100, height: 40, fontSize: 30, fills: [solid(0, 0, 0)], effects: [shadow] };
  const graph = createDesign([{ type: 'TEXT', ...text }]);
  const green = () => {
    const { bytes } = drawDesign(drawing, graph, 100, 40);
    let count = 0;
    for (let k = 0; k < bytes.length; k += 4) if (bytes[k] === 0 && bytes[k + 1] === 255) count += 1;
    return count;
  };
  // More than half of the letter's square, and not all of it.
  await expect.poll(green).toBeGreaterThan(450);
  expect(green()).toBeLessThan(900);
});
