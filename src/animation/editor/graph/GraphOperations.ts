/*
 * What graph panels call to edit one track in phases, where the start returns the keys to work
 * from.
 */
import type { AnimatableProperty, Track } from '#animation/document';
import type { TrackStep } from '#animation/timeline';

/** Whole tracks as the graph editors change them. */
export interface GraphOperations {
  applyGraphTrackChange(layerId: string, property: AnimatableProperty, ...step: TrackStep): Track | undefined;
  applyEffectGraphTrackChange(
    layerId: string,
    effectId: string,
    parameter: string,
    ...step: TrackStep
  ): Track | undefined;
  /**
   * Does nothing when no edit is open.
   */
  cancelGraphEdit(): void;
}
