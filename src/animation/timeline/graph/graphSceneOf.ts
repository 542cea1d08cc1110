import type { Keyframe, Track } from '#animation/document';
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
  window: GraphWindow;
  limits: GraphLimits;
}

/** What the graph shows of its owner's track, or of the edit in somebody's hand. */
export function graphSceneOf(input: GraphInput, { edit, window }: GraphState): GraphScene {
  const { duration, fps, selectedId } = input;
  const keys = edit?.latest ?? sortedKeysCopy(input.track);
  const range = trackValueRange(keys, input.fallback, input.bounds);
  const limits = { duration, range, leastSpan: Math.max(2 / fps, duration / 64) };
  return {
    keys,
    selected: keys.find(({ id }) => id === selectedId),
    segment: segmentIndexForKey(keys, edit?.keyId ?? selectedId, input.time),
    window: edit?.window ?? clampGraphWindow(window ?? { start: 0, end: duration, ...range }, limits),
    limits,
  };
}
