/*
 * Finds out whether something visible is hidden in part by a mask or a frame's edge, at any depth.
 * Children are asked first, and one that is cut settles it. Then the area that the layers cover is
 * compared with the node's edge and with the opening of each group of masks.
 */
import type { Path } from 'canvaskit-wasm';
import { type DesignNode, maskGroups, type SceneGraph } from '#design/scene';
import { releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { isWithin } from '../shapes/cutPath';
import { flattenPath, layersPath, maskPath, orNothing } from './flattenPath';
import { nodeOutlinePath } from './nodeOutlinePath';
import { contentOf, hasEdge, isSeen } from './seenLayers';

/** Whether masks or the edges of frames hide a part of what lies in the node. */
export function isCut(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): boolean {
  const content = contentOf(graph, node).filter((child) => isSeen(graph, child));
  if (content.some((child) => isCut(renderer, child, graph))) return true;
  return releasing((own) => {
    const isBeyond = (layers: readonly DesignNode[], area: Path) => {
      // A layer without an outline counts as covering nothing here, so it doesn't stop the others
      // from being compared.
      const covered = layersPath(renderer, graph, layers, layers, orNothing(flattenPath));
      return covered !== null && !isWithin(renderer.drawing, own(covered), own(area));
    };
    const edge = hasEdge(node) ? nodeOutlinePath(renderer, node, graph) : null;
    if (edge && isBeyond(content, edge)) return true;
    return maskGroups(graph.getChildren(node.id)).some(({ masks, content: masked }) => {
      // Layers that can't be seen are left out, since cutting them changes nothing.
      const shown = masked.filter((each) => content.includes(each));
      return masks.length > 0 && isBeyond(shown, maskPath(renderer, graph, masks));
    });
  });
}
