import type { Track } from '#animation/document';
import type { ValueBounds } from '../curves/TrackContext';
import type { TrackStep } from '../TrackStep';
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
  onChange(...step: TrackStep): Track | undefined;
}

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
  onChange(...step: TrackStep): Track | undefined;
}
