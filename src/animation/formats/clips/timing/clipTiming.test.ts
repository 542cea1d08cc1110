/*
 * Checks the three pure functions behind the speed controls by which source frame shows in which
 * project frame. All cases share one 2 s source placed at 1 s in a 4 s project, both at 30 fps, so
 * the untouched clip covers project frames 30 to 89 and source frames 0 to 59. Since the functions
 * return new layers, the shared ones can be used again in any case.
 */
import { expect, test } from 'vitest';
import {
  createComposition,
  createCompositionInstanceLayer,
  createProject,
  type Layer,
  mapCompositionTime,
} from '#animation/document';
import { reverseClip } from './reverseClip';
import { setClipSpeed } from './setClipSpeed';
import { toggleFreeze } from './toggleFreeze';

const project = { ...createProject(), duration: 4, fps: 30 };
const source = { ...createComposition(project, 'A'), duration: 2 };
const clip = createCompositionInstanceLayer(project, source, 1);
/**
 * Starts on source frame 59 and runs at rate -1.
 */
const reversed = reverseClip(clip, source, project.fps);
/**
 * The playhead at 1.5 s is 0.5 s into the clip: source frame 15.
 */
const frozen = toggleFreeze(clip, source, 1.5);
const looping: Layer = { ...clip, sourceTime: { offset: 0, rate: 1, repeat: 'loop' } };

/** The source's frame that shows in a frame of the project. */
const frameAt = (layer: Layer, frame: number) =>
  Math.abs(Math.round(mapCompositionTime(layer, source, frame / 30) * 30));

// Slowed to 0.5× the clip needs 4 s from 1 s on and is cut at 4, having shown 1.5 s of its source.
// Because it touches the project's end, going back to 1× counts all 2 s of the source and ends at
// 3. On the loop at 2×, project frame 60 is 2 s into the source, which wraps to frame 0.
test.each<[string, Layer, outPoint: number, frames: [at: number, shows: number][]]>([
  [
    'twice as fast ends after half the time',
    setClipSpeed(clip, 2, project, source),
    2,
    [
      [30, 0],
      [59, 58],
    ],
  ],
  [
    'slower ends with the project at the latest',
    setClipSpeed(clip, 0.5, project, source),
    4,
    [
      [30, 0],
      [90, 30],
    ],
  ],
  [
    'that was slower and so cut off by the end gets back what its source has',
    setClipSpeed(setClipSpeed(clip, 0.5, project, source), 1, project, source),
    3,
    [[89, 59]],
  ],
  [
    'on a loop keeps its length',
    setClipSpeed(looping, 2, project, source),
    3,
    [
      [30, 0],
      [60, 0],
      [61, 2],
    ],
  ],
  [
    'reversed begins with the frame that it ended with',
    reversed,
    3,
    [
      [30, 59],
      [89, 0],
    ],
  ],
  [
    'reversed twice is as it was',
    reverseClip(reversed, source, 30),
    3,
    [
      [30, 0],
      [89, 59],
    ],
  ],
  [
    'reversed and twice as fast still ends on the first frame',
    setClipSpeed(reversed, 2, project, source),
    2,
    [[59, 0]],
  ],
  [
    'frozen holds the frame at the playhead',
    frozen,
    3,
    [
      [30, 15],
      [89, 15],
    ],
  ],
  [
    'frozen, then played on, goes on from there',
    toggleFreeze(frozen, source, 2),
    3,
    [
      [60, 15],
      [61, 16],
    ],
  ],
  [
    'frozen, then reversed, plays all of its source backwards',
    reverseClip(frozen, source, 30),
    3,
    [
      [30, 59],
      [89, 0],
    ],
  ],
])('a clip %s', (_, layer, outPoint, frames) => {
  expect(layer.outPoint).toBeCloseTo(outPoint);
  // toEqual tells -0 from 0, which is why frameAt takes the absolute value.
  expect(frames.map(([at]) => [at, frameAt(layer, at)])).toEqual(frames);
});

test('a clip’s own fades stay at its start and its end, and are back in its former speed', () => {
  // The outer pairs are the fades, and the key at 2 is the middle.
  const times = [1, 1.25, 2, 2.75, 3];
  const tracks = { opacity: times.map((time, k) => ({ id: `${k}`, time, value: k, easing: 'linear' as const })) };
  const timesOf = (layer: Layer) => layer.tracks.opacity?.map(({ time }) => time);
  const faster = setClipSpeed({ ...clip, tracks }, 2, project, source);
  // The clip now ends at 2. The fades keep their 0.25 s, where plain scaling would move 1.25 to
  // 1.125; only the middle key moves in proportion.
  expect(timesOf(faster)).toEqual([1, 1.25, 1.5, 1.75, 2]);
  expect(timesOf(setClipSpeed(faster, 1, project, source))).toEqual(times);
});
