/*
 * Connects the gradient editor to the fill of the selected layer. The editor gets an owner, which
 * pairs a store of the fill to show with a callback for changes; another layer gets a new owner
 * and a fresh editor.
 */
import { useMemo } from 'react';
import { type Layer, layerPoseAt } from '#animation/document';
import { type FillOwner, GradientEditor } from '#animation/timeline/ui';
import { derivedStore } from '#platform';
import type { Editor } from '../../Editor';
import { findLayer } from '../../layers/findLayer';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';

/** The fill's colour or gradient. */
export function FillFields() {
  const editor = useEditor();
  const layerId = useEditor((state) => selectedLayerOf(state)?.id ?? null);
  const owner = useMemo(() => fillOwner(editor, layerId), [editor, layerId]);
  return (
    owner && (
      <div data-edits="fill">
        <GradientEditor key={layerId} owner={owner} />
      </div>
    )
  );
}

/** During playback the size rests, so that nothing is drawn again at every frame. */
function fillOwner(editor: Editor, layerId: string | null): FillOwner | undefined {
  // Without a layer there is no owner, and `FillFields` draws nothing.
  const opened = findLayer(editor, layerId);
  if (!opened) return undefined;
  const fillOf = (layer: Layer) => {
    const { fill, fillGradient, width, height, locked } = layerPoseAt(layer, editor.state.time);
    return { fill, width, height, locked, ...(fillGradient && { fillGradient }) };
  };
  // Keeps the last fill read. During playback, or once the layer is gone, the store returns this
  // same object, so its readers see no change.
  let shown = fillOf(opened);
  return {
    shown: derivedStore([editor.store], () => {
      const layer = findLayer(editor, layerId);
      if (layer && !editor.state.playing) shown = fillOf(layer);
      return shown;
    }),
    onChange: (step) => editor.values.previewFillChange(opened.id, step),
  };
}
