/*
 * Checks how wheel turns, zoom steps and fitting change zoom and pan, by calling the functions
 * with plain views and no editor. Most cases start from the same view, and expected pans are in
 * screen pixels.
 */
import { expect, test } from 'vitest';
import { applyWheelToView } from './applyWheelToView';
import { fitBoundsInView } from './fitBoundsInView';
import { stepViewZoom } from './zoomTo';

const view = { zoom: 2, pan: [30, -10] as [number, number] };
const wheel = { deltaX: 0, deltaY: 0, deltaMode: 0, ctrlKey: false, metaKey: false, shiftKey: false };

// A line counts as 16 pixels and a page as the area's height: 30 - 2 * 16 is -2, and 30 - 400 is
// -370.
test.each([
  ['sideways scrolls', { deltaX: 20, deltaY: 5 }, [10, -15]],
  ['with Shift scrolls sideways', { deltaY: 20, shiftKey: true }, [10, -10]],
  ['by lines', { deltaX: 2, deltaMode: 1 }, [-2, -10]],
  ['by pages', { deltaX: 1, deltaMode: 2 }, [-370, -10]],
  ['without a number does nothing', { deltaX: Number.NaN }, [30, -10]],
])('a wheel %s', (_, event, pan) => {
  expect(applyWheelToView(view, { ...wheel, ...event }, [100, 50], 400)).toEqual({ zoom: 2, pan });
});

test('a wheel zooms about the pointer, no faster than a strong turn, and within limits', () => {
  const zoomed = applyWheelToView(view, { ...wheel, deltaY: -1000 }, [100, 50], 400);
  // The turn of 1000 is cut to 240, and 240 * 0.002 is 0.48.
  expect(zoomed.zoom).toBeCloseTo(2 * Math.exp(0.48));
  // The same point of the picture lies under the pointer.
  expect((100 - zoomed.pan[0]) / zoomed.zoom).toBeCloseTo((100 - 30) / 2);
  expect(applyWheelToView({ ...view, zoom: 63 }, { ...wheel, deltaY: -240 }, [0, 0], 400).zoom).toBe(64);
  // Ctrl makes it a zoom, and without deltaY the factor is 1: the sideways part is dropped.
  expect(applyWheelToView(view, { ...wheel, deltaX: 50, ctrlKey: true }, [0, 0], 400)).toEqual(view);
});

// Each is turned 14 times: 5 / 100 for a pinch, 120 * 0.002 for a notch, and 3 * 16 * 0.002 for
// lines.
test.each([
  ['a pinch follows the fingers', { deltaY: -5 }, Math.exp(0.7)],
  ['a notch with Ctrl is one of the wheel', { deltaY: -120 }, Math.exp(14 * 0.24)],
  ['so are lines', { deltaY: -3, deltaMode: 1 }, Math.exp(14 * 0.096)],
])('%s', (_, event, growth) => {
  const turn = { ...wheel, ctrlKey: true, ...event };
  const zoomed = Array(14)
    .fill(turn)
    .reduce((now, each) => applyWheelToView(now, each, [0, 0], 400), { ...view, zoom: 1 });
  expect(zoomed.zoom).toBeCloseTo(growth);
});

test('a zoom step keeps the middle of the area', () => {
  expect(stepViewZoom(view, 'in')).toEqual({ zoom: 2.5, pan: [37.5, -12.5] });
  expect(stepViewZoom(view, 'reset')).toEqual({ zoom: 1, pan: [15, -5] });
});

test('bounds are fitted into the middle, and a single point not closer than the limit', () => {
  const [composition, area] = [
    { width: 1000, height: 500 },
    { width: 500, height: 500 },
  ];
  const quarter = { minX: 0, minY: 0, maxX: 250, maxY: 100 };
  // The middle of the bounds lies 375 left of and 200 above the composition's; at 1.7 pixels per
  // unit the pan makes up for that.
  expect(fitBoundsInView(quarter, composition, area)).toEqual({ zoom: 3.4, pan: [637.5, 340] });
  expect(fitBoundsInView({ minX: 5, minY: 5, maxX: 5, maxY: 5 }, composition, area).zoom).toBe(64);
});
