import type { AnimatableProperty, Keyframe } from '#animation/document';
import type { EditPhase } from '#animation/timeline';

/**
 * Whole tracks as the graph editors change them. "start" returns the keys to work from, or nothing when the edit is refused.
 * A preview time moves the playhead along.
 */
export interface GraphOperations {
  applyGraphTrackChange(
    layerId: string,
    property: AnimatableProperty,
    keys: readonly Keyframe[],
    phase: EditPhase,
    previewTime?: number,
  ): Keyframe[] | undefined;
  applyEffectGraphTrackChange(
    layerId: string,
    effectId: string,
    parameter: string,
    keys: readonly Keyframe[],
    phase: EditPhase,
    previewTime?: number,
  ): Keyframe[] | undefined;
  cancelGraphEdit(): void;
}
