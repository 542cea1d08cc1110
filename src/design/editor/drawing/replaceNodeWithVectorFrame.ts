/*
 * Replaces an image node by a frame that holds its traced vectors, in one recorded step. The frame
 * takes over the kept fields of the node, its own fills are emptied, and the vectors are created
 * inside it by the same placement that sets its box.
 */
import { createTracedVectors, type PreparedSvgImport, vectorContentPlacement } from '#design/formats';
import { type DesignNode, fieldsWith } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';

export type TracedImage = Pick<PreparedSvgImport, 'paths' | 'contentBounds'>;

/** Puts what was traced from an image in its place. Answers with the new frame's id, or null when nothing was traced. */
export function replaceNodeWithVectorFrame(context: EditorContext, nodeId: string, traced: TracedImage): string | null {
  const { graph, recordStep, setSelectedIds } = context;
  const node = graph.getNode(nodeId);
  const parent = node && graph.parentOf(node);
  if (!parent || !traced.paths.length) return null;
  return recordStep('Vectorize image', () => {
    if (!ensureInstancePartsEditable(context, [parent.id])) return null;
    const placement = vectorContentPlacement(node, traced.contentBounds ?? node);
    const { x, y, width, height } = placement;
    const look = Object.fromEntries(keptFields.map((field) => [field, node[field]]));
    // Rounded corners cut an image by themselves, but a frame's children only when it clips.
    const clipsContent = node.clipsContent || isRounded(node);
    const fields = { ...look, clipsContent, x, y, width, height, fills: [] };
    const { id } = graph.createNode('FRAME', parent.id, fields);
    createTracedVectors(graph, id, traced, placement);
    // Tracing may yield no layer at all. The empty frame then goes and the image stays.
    if (!graph.getChildren(id).length) {
      graph.deleteNode(id);
      return null;
    }
    // The index has to be looked up while the image is still among the children, so its deletion
    // comes after.
    graph.insertChildAt(id, parent.id, parent.childIds.indexOf(nodeId));
    graph.deleteNode(nodeId);
    setSelectedIds(new Set([id]));
    return id;
  });
}

function isRounded(node: DesignNode): boolean {
  const { topLeftRadius, topRightRadius, bottomRightRadius, bottomLeftRadius } = node;
  const corners = [topLeftRadius, topRightRadius, bottomRightRadius, bottomLeftRadius];
  // Radii of single corners count only while `independentCorners` is on.
  return node.cornerRadius > 0 || (node.independentCorners && corners.some((radius) => radius > 0));
}

/** How the image looks and lies in its parent. */
const keptFields = fieldsWith('stays', 'place', 'look');
