import { useRef } from 'react';
import { type LayerPose, layerPoseAt } from '#animation/document';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';

/**
 * A slice of the selected layer as it stands at the playhead; nothing without a layer.
 * Playback refreshes it a few times a second, so that the panel isn't drawn again at every frame.
 */
export function usePose<Slice>(pick: (pose: LayerPose, state: AnimationEditorState) => Slice): Slice | undefined {
  const shown = useRef<{ at: number; slice: Slice | undefined }>(undefined);
  return useEditor((state) => {
    const at = Math.floor(state.time * refreshesPerSecond);
    if (!state.playing || shown.current?.at !== at) {
      const layer = selectedLayerOf(state);
      shown.current = { at, slice: layer && pick(layerPoseAt(layer, state.time), state) };
    }
    return shown.current.slice;
  });
}

const refreshesPerSecond = 4;
