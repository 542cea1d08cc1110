import type { AnimatableProperty } from '#animation/document';
import type { TimeSource } from '#animation/timeline';

export interface PlaybackOperations {
  /** The current time for panels that move with it without being drawn again. */
  readonly time: TimeSource;
  togglePlayback(): void;
  stopPlayback(): void;
  /** Plays from this time, also when playback was already running. */
  playFrom(time: number): void;
  toggleLoop(): void;
  toggleExpanded(): void;
  /** Stops playback and shows the frame nearest to this time. */
  seekTime(time: number): void;
  /** Negative numbers go back. */
  stepFrames(frames: number): void;
  /** To the nearest key of the selected layer, or of all layers when none is selected. */
  jumpToAdjacentKey(direction: 'prev' | 'next', properties?: AnimatableProperty | readonly AnimatableProperty[]): void;
}
