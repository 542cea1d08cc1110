/*
 * Checks how a dragged key is held to frames, neighbours and value steps, and which segment an
 * editor shows for a selection or playhead. Keys are given as frame numbers, which also form their
 * ids, and are turned into seconds at 60 fps.
 */
import { expect, test } from 'vitest';
import type { Track } from '#animation/document';
import { moveKeyWithinNeighbours } from './moveKeyWithinNeighbours';
import { quantizeValue } from './quantizeValue';
import { segmentIndexForKey } from './segmentIndexForKey';
import type { TrackContext, ValueBounds } from './TrackContext';

/**
 * 10 / 3 lies on no step of 0.1, so needless rounding of an untouched value would show.
 */
function keysAt(...frames: number[]): Track {
  return frames.map((frame) => ({ id: `at ${frame}`, time: frame / 60, value: 10 / 3, easing: 'linear' }));
}

const context: TrackContext = { duration: 1, fps: 60, bounds: { max: 50, step: 0.1 } };

test.each<[string, number[], number, number, number]>([
  ['stops before the next', [10, 11, 12], 11, 30, 11],
  ['stops after the one before', [10, 20, 30], 20, 2, 11],
  ['stays where no frame is free', [10, 10.5, 11], 10.5, 30, 10.5],
  ['reaches the first frame', [5, 20], 5, -9, 0],
  ['reaches the last frame', [5, 20], 20, 99, 60],
])('a moved key %s', (_, frames, from, to, place) => {
  // 20.04 is nearest to step 200 of 0.1, hence the value 20 in every row, even where the time
  // can't change.
  const moved = moveKeyWithinNeighbours(keysAt(...frames), `at ${from}`, to / 60, 20.04, context);
  const key = moved.find(({ id }) => id === `at ${from}`);
  expect(key?.time).toBeCloseTo(place / 60, 10);
  expect(key?.value).toBe(20);
});

test('a key whose value or time is not meant to change keeps it to the last digit', () => {
  // Frame 10.3 is off the grid, so snapping a time that was passed unchanged would be noticed.
  const [key] = keysAt(10.3);
  expect(moveKeyWithinNeighbours([key], key.id, 0.5, key.value, context)[0]).toEqual({ ...key, time: 0.5 });
  expect(moveKeyWithinNeighbours([key], key.id, key.time, 99, context)[0]).toEqual({ ...key, value: 50 });
});

// 1.26 rounds to 1.3 and is then cut to 1; 0.01 rounds to 0 and is raised to 0.05, though no step
// lies there.
test.each<[number, ValueBounds, number]>([
  [0.149, { min: 0, max: 1, step: 0.1 }, 0.1],
  [1.26, { min: 0, max: 1, step: 0.1 }, 1],
  [0.01, { min: 0.05, step: 0.1 }, 0.05],
  [1 / 3, {}, 0.33333333],
])('%f on the steps of %o is %f', (value, bounds, result) => expect(quantizeValue(value, bounds)).toBe(result));

// Three keys make segments 0 and 1. 0.2 s is frame 12, between the first two keys.
test.each<[string, string | null, number, number]>([
  ['begins at the selected key', 'at 20', 0, 1],
  ['ends at the last key when that is selected', 'at 40', 0, 1],
  ['holds the playhead when nothing is selected', null, 0.2, 0],
  ['is the last when the playhead is after all keys', null, 0.9, 1],
  ['is the first when it is before them', null, 0, 0],
])('the shown segment %s', (_, id, time, index) =>
  expect(segmentIndexForKey(keysAt(10, 20, 40), id, time)).toBe(index),
);
