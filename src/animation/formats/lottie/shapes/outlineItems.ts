import {
  type AnimatableProperty,
  type CompositionFrame,
  easingProgress,
  type Keyframe,
  type Layer,
  layerPoseAt,
  roundedLayerContours,
  sameKeyTime,
  sortedByTime,
} from '#animation/document';
import type { BezierContour } from '#basics';
import { lottieKeys } from '../keys/lottieKeys';
import { distanceFromWay, samplesAtBends } from '../keys/samplesAtBends';
import { sampleTimes } from '../keys/sampleTimes';
import type { PathItem, PathProperty } from '../LottieDocument';
import { contourNumbers } from './contourNumbers';
import { still } from './shapeItems';

const sizeProperties = ['width', 'height', 'cornerRadius'] as const satisfies AnimatableProperty[];

/** Whether any key changes the layer's outline. */
function hasAnimatedSize({ tracks }: Layer): boolean {
  return sizeProperties.some((property) => tracks[property]?.length);
}

/** One path for each contour of the layer, in which a keyed size becomes keys of the paths. The checks before an export ask for them too. */
export function outlineItems(layer: Layer, frame: Pick<CompositionFrame, 'fps' | 'duration'>): PathItem[] {
  const known = knownItems.get(layer);
  if (known?.fps === frame.fps && known.duration === frame.duration) return known.items;
  const paths = hasAnimatedSize(layer) ? keyedOutline(layer, frame) : contoursAt(layer, 0).map(still);
  const items = paths.map((ks): PathItem => ({ ty: 'sh', ks }));
  knownItems.set(layer, { fps: frame.fps, duration: frame.duration, items });
  return items;
}

const knownItems = new WeakMap<Layer, { fps: number; duration: number; items: PathItem[] }>();

function keyedOutline(layer: Layer, frame: Pick<CompositionFrame, 'fps' | 'duration'>): PathProperty[] {
  const times = sampleTimes(layer, frame, sizeProperties);
  return (
    keyedBySize(layer, times, frame.fps) ??
    contourSamples(layer, times).map((samples) =>
      pathProperty(
        samplesAtBends(samples, tolerance).map((sample) => ({ ...sample, easing: 'linear' })),
        frame.fps,
      ),
    )
  );
}

interface ContourSample {
  time: number;
  contour: BezierContour;
  /** All numbers of the contour. */
  values: Float64Array;
}

/** Where a path has a key, and how it goes on from there. */
type ContourKey = ContourSample & Pick<Keyframe, 'easing' | 'bezier'>;

/** Pixels by which a path may lie beside the studio's own. */
const tolerance = 0.05;

function contoursAt(layer: Layer, time: number): BezierContour[] {
  return roundedLayerContours(layerPoseAt(layer, time));
}

/** Each contour of the layer at all these times. */
function contourSamples(layer: Layer, times: number[]): ContourSample[][] {
  const frames = times.map((time) => ({ time, contours: contoursAt(layer, time) }));
  return frames[0].contours.map((_, index) =>
    frames.map(({ time, contours }) => ({
      time,
      contour: contours[index],
      values: contourNumbers(contours[index]),
    })),
  );
}

function pathProperty(keys: ContourKey[], fps: number): PathProperty {
  const [first] = keys;
  if (keys.every(({ values }) => distanceFromWay(first.values, first.values, values, 0) <= tolerance))
    return still(first.contour);
  const heldKeys = keys.map((key) => ({ ...key, held: [key.contour] }));
  return { a: 1, k: lottieKeys(heldKeys, fps) };
}

/** The outline with the layer's own keys, where it follows their curves exactly: the sizes move together, and it grows evenly. */
function keyedBySize(layer: Layer, times: number[], fps: number): PathProperty[] | undefined {
  const tracks = sizeProperties
    .map((property) => sortedByTime(layer.tracks[property] ?? []))
    .filter((track) => track.some(({ value }) => value !== track[0].value));
  if (!tracks.length) return contoursAt(layer, 0).map(still);
  const [track] = tracks;
  const timings = tracks.map((each) => JSON.stringify(each.map(timing)));
  if (new Set(timings).size > 1) return undefined;
  const keyTimes = track.map(({ time }) => time);
  const isKeyTime = (time: number) => keyTimes.some((keyTime) => Math.abs(time - keyTime) <= sameKeyTime);
  // An outline that grows evenly does so everywhere: some frames tell.
  const contours = contourSamples(
    layer,
    times.filter((time, index) => index % 8 === 0 || isKeyTime(time)),
  );
  const paths = contours.map((samples) => {
    const keys = samples
      .filter(({ time }) => isKeyTime(time))
      .map((sample, index) => ({ ...sample, ...timing(track[index]) }));
    return keys.length === track.length && samples.every((sample) => distanceFromKeys(keys, sample) <= tolerance)
      ? keys
      : [];
  });
  return paths.every((keys) => keys.length) ? paths.map((keys) => pathProperty(keys, fps)) : undefined;
}

function timing({ time, easing, bezier }: Keyframe): Pick<Keyframe, 'time' | 'easing' | 'bezier'> {
  return bezier ? { time, easing, bezier } : { time, easing };
}

function distanceFromKeys(keys: ContourKey[], { time, values }: ContourSample): number {
  const next = keys.findIndex((key) => key.time > time);
  if (next < 1) return distanceFromWay(values, values, keys[next < 0 ? keys.length - 1 : 0].values, 0);
  const [from, to] = [keys[next - 1], keys[next]];
  const progress = easingProgress((time - from.time) / (to.time - from.time), from.easing, from.bezier);
  return distanceFromWay(from.values, to.values, values, progress);
}
