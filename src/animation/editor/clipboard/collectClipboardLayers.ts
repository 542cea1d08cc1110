import {
  type AnimationProject,
  type Composition,
  type Layer,
  timeOfLayers,
  validateProjectGraph,
  withLayerEnd,
} from '#animation/document';
import type { EditorClipboardPayload } from './EditorClipboardPayload';

/**
 * These layers of the view, with every composition that they show or that one of those shows; nothing without layers. They bring no more time along than
 * they need: where they are pasted, a composition that has it needn't get longer.
 */
export function collectClipboardLayers(
  view: AnimationProject,
  layers: readonly Layer[],
): Extract<EditorClipboardPayload, { kind: 'layers' }> | undefined {
  if (!layers.length) return;
  const { compositions: library = [], ...rest } = view;
  const shown = new Set<Composition>();
  collectShown(layers, library, shown);
  const compositions = library.filter((composition) => shown.has(composition));
  const project = {
    ...rest,
    duration: timeOfLayers(layers),
    // Only this tells of the last layer whether it lasts to the end here. Older ones may lack it.
    layers: layers.map((layer) => withLayerEnd(layer, layer.outPoint, view)),
    ...(compositions.length > 0 && { compositions }),
  };
  validateProjectGraph(project);
  return { kind: 'layers', project };
}

function collectShown(layers: readonly Layer[], library: readonly Composition[], shown: Set<Composition>): void {
  for (const { compositionId } of layers) {
    const composition = library.find(({ id }) => id === compositionId);
    if (!composition || shown.has(composition)) continue;
    shown.add(composition);
    collectShown(composition.layers, library, shown);
  }
}
