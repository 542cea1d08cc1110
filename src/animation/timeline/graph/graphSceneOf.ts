import type { Keyframe, Track } from '#animation/document';
import { sameJson } from '#basics';
import { autoSmoothTangents } from '../curves/autoSmoothTangents';
import { segmentIndexForKey } from '../curves/segmentIndexForKey';
import { sortedKeysCopy } from '../curves/sortedKeysCopy';
import { trackValueRange } from '../curves/trackValueRange';
import type { GraphInput, GraphState } from './GraphState';
import { clampGraphWindow, type GraphLimits, type GraphWindow } from './GraphWindow';

/** What a graph shows. */
export interface GraphScene {
  keys: Track;
  selected: Keyframe | undefined;
  /** The place of the segment's first key; −1 without two keys. */
  segment: number;
  /** Whether every edit of a point smooths the whole track again. Where the smoothing was undone, or curves were set elsewhere, they stay. */
  isSmoothing: boolean;
  window: GraphWindow;
  limits: GraphLimits;
}

/** What the graph shows of its owner's track, or of the edit in somebody's hand. */
export function graphSceneOf(input: GraphInput, { edit, window, keepsSmooth }: GraphState): GraphScene {
  const { duration, fps, selectedId } = input;
  const keys = edit?.latest ?? sortedKeysCopy(input.track);
  const range = trackValueRange(keys, input.fallback, input.bounds);
  const limits = { duration, range, leastSpan: Math.max(2 / fps, duration / 64) };
  return {
    keys,
    selected: keys.find(({ id }) => id === selectedId),
    isSmoothing: keepsSmooth && sameJson(keys, autoSmoothTangents(keys)),
    segment: segmentIndexForKey(keys, edit?.keyId ?? selectedId, input.time),
    window: edit?.window ?? clampGraphWindow(window ?? { start: 0, end: duration, ...range }, limits),
    limits,
  };
}
