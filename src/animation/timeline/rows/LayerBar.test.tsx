/*
 * Renders a selected bar in a real browser and compares the lightness of its painted `::before`
 * with that of the panel, for dark and light schemes. The colours are chosen close to their panel,
 * where a bar would vanish if its colour were used unchanged.
 */
import { expect, onTestFinished, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { LayerBar } from './LayerBar';

test.each([
  ['black', 'dark', '#000000'],
  ['nearly black', 'dark', '#111a33'],
  ['white', 'light', '#ffffff'],
])('the bar of a selected %s layer stands out from a %s panel', async (_, scheme, color) => {
  const { dataset } = document.documentElement;
  const before = dataset.colorScheme;
  onTestFinished(() => {
    dataset.colorScheme = before;
  });
  dataset.colorScheme = scheme;
  const layer = { id: 'a', name: 'А', visible: true, locked: false, inPoint: 0, outPoint: 1, color };
  const { container } = await render(<LayerBar layer={layer} pixelsPerSecond={100} isSelected />);
  const bar = container.querySelector('button') as HTMLElement;
  // Reads the first number of an oklab() colour, its lightness from 0 to 1. Any other notation
  // gives NaN, which fails the assertion rather than passing it.
  const lightness = (text: string) => Number(/oklab\(([\d.]+)/.exec(text)?.[1]);
  // Mixing the colour with itself changes nothing, but makes the browser report it as oklab().
  bar.style.color = 'color-mix(in oklab, var(--plate), var(--plate))';
  const panel = lightness(getComputedStyle(bar).color);
  expect(Math.abs(lightness(getComputedStyle(bar, '::before').backgroundColor) - panel)).toBeGreaterThan(0.25);
});
