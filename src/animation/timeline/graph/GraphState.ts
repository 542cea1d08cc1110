import type { Track } from '#animation/document';
import type { ReadableStore } from '#platform';
import type { ValueBounds } from '../curves/TrackContext';
import type { TimeSource } from '../panel/TimeSource';
import type { TrackStep } from '../TrackStep';
import type { GraphWindow } from './GraphWindow';

/** The graph changes nothing itself: its owner keeps the track, the selection and the time. */
export interface GraphOwner extends GraphOperations {
  readonly shown: ReadableStore<ShownInGraph>;
  readonly time: TimeSource;
}

/** What there is to show. */
export interface ShownInGraph {
  track: Track;
  /** Seconds. */
  duration: number;
  fps: number;
  /** The value that counts while there are no keys. */
  fallback: number;
  bounds: ValueBounds;
  selectedId: string | null;
  disabled: boolean;
}

/** What the graph asks for. */
interface GraphOperations {
  onSelect(id: string | null): void;
  onTime(time: number): void;
  onChange(...step: TrackStep): Track | undefined;
}

/** Everything of the owner at this moment. */
export type GraphInput = ShownInGraph & GraphOperations & { time: number };

/** What only the graph knows. */
export interface GraphState {
  view: 'curve' | 'values';
  /** Whether the track was smoothed here, and shall stay so. */
  keepsSmooth: boolean;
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
  onChange(...step: TrackStep): Track | undefined;
}
