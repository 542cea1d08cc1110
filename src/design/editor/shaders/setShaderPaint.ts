/*
 * Puts a shader where the given layers have a paint at one index, as a single recorded step. For
 * each layer it finds or creates the image that shows the shader, swaps the paint in a copy of the
 * list, and writes the paint and the shader entry in one update.
 */
import {
  createShaderImage,
  type DesignNode,
  findShaderForPaint,
  type ShaderPreset,
  setShaderEntries,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import type { NodeUpdates } from '../update/createNodeUpdates';

/** Shows a shader in the place of a paint. Its opacity stays, and what a stroke is besides its paint. */
export function setShaderPaint(
  { graph, recordStep }: EditorContext,
  { updateNodeWithUndo }: Pick<NodeUpdates, 'updateNodeWithUndo'>,
  nodeIds: readonly string[],
  list: 'fills' | 'strokes',
  index: number,
  preset: ShaderPreset,
): void {
  recordStep('Set shader', () => {
    for (const node of graph.getNodes(nodeIds)) {
      const old = node[list][index];
      // A layer with fewer paints is left as it is.
      if (!old) continue;
      const shown = findShaderForPaint(node, old);
      // A paint that shows a shader already keeps its image and only gets the new preset, cloned
      // so that layers don't share the caller's object.
      const { paint, shader } = shown
        ? { paint: old, shader: { image: shown.image, preset: structuredClone(preset) } }
        : createShaderImage(preset);
      const { opacity, visible } = old;
      const changes = withPaint(node, list, index, { ...paint, opacity, visible });
      // Both lists as they will be after the change, because the entries belong to fills and
      // strokes alike.
      const paints = [...(changes.fills ?? node.fills), ...(changes.strokes ?? node.strokes)];
      updateNodeWithUndo(node.id, { ...changes, pluginData: setShaderEntries(node, paints, [shader]) });
    }
  });
}

function withPaint(
  { fills, strokes }: DesignNode,
  list: 'fills' | 'strokes',
  index: number,
  paint: DesignNode['fills'][number],
): Partial<Pick<DesignNode, 'fills' | 'strokes'>> {
  if (list === 'fills') return { fills: fills.with(index, paint) };
  const { weight, align, cap, join, dashPattern } = strokes[index];
  // Only what describes the line is carried over, not the old paint's own fields. Absent options
  // are left out rather than set to undefined.
  const kept = { weight, align, ...(cap && { cap }), ...(join && { join }), ...(dashPattern && { dashPattern }) };
  return { strokes: strokes.with(index, { ...kept, ...paint }) };
}
