import { useRef } from 'react';
import { type Layer, layerPoseAt } from '#animation/document';
import type { EditorState } from '../../EditorState';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';

/**
 * A slice of the selected layer as it stands at the playhead; nothing without a layer.
 * During playback it rests, so that the panel isn't drawn again at every frame.
 */
export function usePose<Slice>(pick: (pose: Layer, state: EditorState) => Slice): Slice | undefined {
  const resting = useRef<Slice>(undefined);
  return useEditor((state) => {
    const layer = selectedLayerOf(state);
    if (!state.playing || resting.current === undefined)
      resting.current = layer && pick(layerPoseAt(layer, state.time), state);
    return resting.current;
  });
}
