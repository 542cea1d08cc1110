import type { Track } from '#animation/document';
import type { ValueBounds } from '../curves/TrackContext';
import type { EditPhase } from '../EditPhase';
import type { GraphWindow } from './GraphWindow';

/** What a graph gets from its owner, who keeps the track, the selection and the time. */
export interface GraphInput {
  track: Track;
  /** Seconds. */
  duration: number;
  fps: number;
  time: number;
  /** The value that counts while there are no keys. */
  fallback: number;
  bounds: ValueBounds;
  selectedId: string | null;
  disabled: boolean;
  onSelect(id: string | null): void;
  onTime(time: number): void;
  onChange: GraphChange;
}

/**
 * A step of an edit with the keys as they then are, sorted. The answer to "start" is the track to work from.
 * `keyTime` is where the edited key now lies, so that the playhead can go with it.
 */
export type GraphChange = (keys: Track, phase: EditPhase, keyTime?: number) => Track | undefined;

/** What only the graph knows. */
export interface GraphState {
  view: 'curve' | 'values';
  /** Whether every edit of a point smooths the whole track again. */
  isSmoothing: boolean;
  /** Where people have moved and zoomed the graph; null while it shows everything. */
  window: GraphWindow | null;
  /** The edit in somebody's hand. Its keys show in place of the track, and no longer than it lasts. */
  edit: OpenEdit | null;
}

export interface OpenEdit {
  kind: 'point' | 'curve';
  /** The key that is dragged, or with which the curve begins. */
  keyId: string;
  start: Track;
  latest: Track;
  /** What the graph showed at the start: its axes must not move under the finger. */
  window: GraphWindow;
  onChange: GraphChange;
}
