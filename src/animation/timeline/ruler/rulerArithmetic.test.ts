/*
 * Checks the arithmetic behind the ruler without drawing anything: the layout of the axis, the
 * centre of the view, the marks, the timecode, and moving or zooming by drag and wheel. Most cases
 * build an axis from a width, a zoom, a duration and whether it is the overview.
 */
import { expect, test } from 'vitest';
import { timeAxisOf, viewCenterOf } from '../panel/TimeAxis';
import { rulerTicks, tickSteps } from './rulerTicks';
import { scrubTimeByDrag, scrubTimeByWheel } from './scrubTime';
import { timecode } from './timecode';
import { zoomTimelineAtPointer } from './zoomAtPointer';

test.each([
  [1000, 360, 640],
  [800, 336, 464],
  [700, 294, 406],
  [683, 212, 471],
  [320, 176, 240],
])('an area of %i px has labels of %i px and tracks of %i px', (width, gutter, track) => {
  // At zoom 1 the 2 s fill the tracks. Labels and tracks add up to the area's width except at 320,
  // where they exceed it by 96.
  const axis = timeAxisOf(width, 1, 2, true);
  expect([axis.gutter, axis.pixelsPerSecond * 2]).toEqual([gutter, track]);
});

test.each([
  ['the whole composition in view', 1, true, 0.3, null, 2],
  ['the playhead at the start', 2, true, 0, null, 1],
  ['the playhead in the middle', 2, true, 1.7, null, 1.7],
  ['the playhead at the end', 2, true, 4, null, 3],
  ['one property at the start', 2, false, 0, null, 0],
  ['the view moved away', 2, true, 0, 3.9, 3.9],
])('the time on the centre line with %s', (_, zoom, isOverview, time, override, center) => {
  // At zoom 2 half of the 4 s is in view, so in the overview the centre stays between 1 and 3. A
  // view moved away isn't held to that, hence 3.9.
  expect(viewCenterOf(timeAxisOf(1000, zoom, 4, isOverview), time, override)).toBeCloseTo(center);
});

test.each([
  ['3 s', 1, 3, 60, { figure: 60, long: 30, short: 3 }],
  ['3 s, a little zoomed', 2.3, 3, 60, { figure: 30, long: 15, short: 3 }],
  ['3 s at 24 fps, zoomed in', 8, 3, 24, { figure: 3, long: 3, short: 1 }],
  ['10 min', 1, 600, 60, { figure: 3600, long: 1800, short: 180 }],
])('marks on the ruler of %s', (_, zoom, duration, fps, steps) => {
  // At zoom 2.3 a figure is wanted every 60 / 2.3 ≈ 26 frames, and the next divisor of 60 is 30.
  // Half of that is 15, and short marks grow from 2 to 3 frames because 2 doesn't divide 15.
  expect(tickSteps(timeAxisOf(1408, zoom, duration, true), fps, zoom)).toEqual(steps);
});

test('marks are made only where people look, and never in thousands', () => {
  // From 1 s to 2 s are frames 60 to 120, with one more mark on each side. In the next case 1.2 s
  // ends at frame 72, which drops 90 and 120.
  expect(rulerTicks(30, 1, 2, 60, 3)).toEqual([30, 60, 90, 120, 150]);
  expect(rulerTicks(30, -4, 9, 60, 1.2)).toEqual([0, 30, 60]);
  expect(rulerTicks(1, 0, 600, 60, 600)).toHaveLength(600);
});

test.each([
  [72, 60, '00:01:12'],
  [0, 24, '00:00:00'],
  [3725, 30, '02:04:05'],
])('frame %i at %i fps reads %s', (frame, fps, text) => expect(timecode(frame, fps)).toBe(text));

test.each([
  [1, 1.1],
  [4, 1.4],
  [10, 1.4],
  [Number.NaN, 1.1],
])('tracks dragged 60 px to the left with sensitivity %d lead to %d s', (sensitivity, time) => {
  // 60 pixels at 600 per second are 0.1 s, times the sensitivity. That stops at 4, and NaN counts
  // as 1.
  expect(scrubTimeByDrag(1, -60, 600, sensitivity)).toBeCloseTo(time);
});

test.each([
  ['shortly after each other', 100, 0, 1],
  ['long after each other', 250, 0, 0],
  ['with a jump between them', 100, 1, 60],
])('two steps of a third of a frame, %s, lead to the right frame', (_, pause, time, frame) => {
  // One pixel is 1/180 s, a third of a frame. Two in quick succession add up to two thirds and
  // round to frame 1; after 250 ms the first is forgotten.
  const step = { time: 0, now: 0, delta: 1, pixelsPerSecond: 180, duration: 3, fps: 60 };
  const first = scrubTimeByWheel(null, step);
  const second = scrubTimeByWheel(first, { ...step, now: pause, time });
  expect(second.snapped * 60).toBeCloseTo(frame);
});

test('the time under the pointer stays there while the wheel zooms', () => {
  const before = timeAxisOf(1000, 2, 10, true);
  const { zoom, centerTime } = zoomTimelineAtPointer(before, 5, 2, -100, 850);
  const after = timeAxisOf(1000, zoom, 10, true);
  // The time under x = 850, reckoned from the centre line, must be the same before and after the
  // zoom.
  const timeAt = (axis: typeof before, center: number) => center + (850 - axis.centerLine) / axis.pixelsPerSecond;
  expect(zoom).toBeCloseTo(2 * 2.2255, 3);
  expect(timeAt(after, centerTime)).toBeCloseTo(timeAt(before, 5));
  // Beyond some point a stronger turn changes nothing more: -1000 gives the same view as -240.
  expect(zoomTimelineAtPointer(before, 5, 2, -1000, 500)).toEqual(zoomTimelineAtPointer(before, 5, 2, -240, 500));
});
