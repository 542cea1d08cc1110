import type { Editor } from '#design/editor';
import {
  type DesignNode,
  geometryAtSize,
  getLocalMatrix,
  getSnapshotChildren,
  givenSizeChange,
  isPlacedByComponent,
  keepInstanceSizes,
  markInstanceOverrides,
  type NodeChanges,
  placeOfOwnBox,
  type Rect,
  resizeChildrenByConstraints,
  snapshotGeometry,
} from '#design/scene';
import { recomputeTextAutoSize } from '#design/text';

/**
 * Gives a layer another box, and all that it holds follows. Boxes lie in the layer's own space as it was at first. `drawnAt` says what the layer draws in
 * another size.
 */
export function createLayerResizer(editor: Editor, node: DesignNode, drawnAt = geometryAtSize) {
  const { graph } = editor;
  const { id, type } = node;
  const old = snapshotGeometry(node);
  const children = getSnapshotChildren(graph, id);
  const placement = getLocalMatrix(node);
  const isFixed = isPlacedByComponent(graph, node);
  let last: Rect = node;
  let inside: ReadonlyMap<string, NodeChanges> = new Map();

  /** The box as its place in the parent. */
  function placed(box: Rect): Rect {
    return { ...box, ...placeOfOwnBox(type, placement, box) };
  }

  return {
    placed,
    resize(box: Rect, changes: NodeChanges = {}): void {
      last = box;
      const { width } = box;
      const sizing = {
        ...(width !== old.width && givenSizeChange(graph, node, 'HORIZONTAL')),
        ...(box.height !== old.height && givenSizeChange(graph, node, 'VERTICAL')),
      };
      // The lines of a text break anew.
      const text = width === old.width ? {} : recomputeTextAutoSize(node, { width, ...sizing });
      const { height = box.height } = text;
      const { x, y } = placed({ ...box, height });
      graph.updateNode(id, {
        ...(isFixed ? { width, height } : { x, y, width, height }),
        ...drawnAt(node, old, { width, height }),
        ...text,
        ...sizing,
        ...changes,
      });
      // An instance would hug its content again as soon as it follows its component.
      markInstanceOverrides(graph, id, Object.keys(sizing));
      if (children) inside = resizeChildrenByConstraints(graph, id, old, { width, height }, children);
      for (const [childId, each] of inside) graph.updateNode(childId, each);
      keepInstanceSizes(graph, new Map([[id, old], ...(children ?? [])]));
    },
    /** Variables that gave the layer and what it holds another size do so no more. That is for the step itself, as no preview could take it back. */
    release(): void {
      for (const side of ['width', 'height'] as const)
        if (Math.abs(last[side] - old[side]) > 1e-6) graph.unbindVariable(id, side);
      for (const [layerId, changes] of inside) {
        const layer = graph.getNode(layerId);
        const before = children?.get(layerId);
        if (!layer || !before || isPlacedByComponent(graph, layer)) continue;
        for (const field of Object.keys(layer.boundVariables))
          if (field in changes && Reflect.get(changes, field) !== Reflect.get(before, field))
            graph.unbindVariable(layerId, field);
      }
    },
  };
}
