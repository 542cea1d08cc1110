import type { Editor } from '#design/editor';
import {
  cornerRadiusChanges,
  cornerRadiusFromPointer,
  editsSingleCorner,
  hitTestShapeHandle,
  isCornerHandle,
  pointCountFromPointer,
  type ShapeHandle,
  shapeHandlePositions,
  shapeHandleValueText,
  starRatioFromPointer,
} from '#design/render';
import { type DesignNode, getNodeSpace, type NodeChanges } from '#design/scene';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

/** The handle of a selected shape's corners, points or depth that lies under the pointer. */
export function shapeHandleAt({ graph, state }: Editor, { screen }: CanvasPointer) {
  const nodes = [...state.selectedIds].flatMap((id) => graph.getNode(id) ?? []);
  if (nodes.length !== 1 || nodes[0].locked) return null;
  const handle = hitTestShapeHandle(shapeHandlePositions(nodes[0], getNodeSpace(graph), state), screen);
  return handle && { node: nodes[0], handle };
}

/** Drags it. Alt turns around whether one corner changes or all do. */
export function startShapeHandle(
  editor: Editor,
  { node, handle }: { readonly node: DesignNode; readonly handle: ShapeHandle },
  start: CanvasPointer,
): CanvasDrag {
  const single = editsSingleCorner(node, start.alt);
  const preview = editor.beginNodePreview(labelOf(handle));
  return {
    move(pointer) {
      const own = getNodeSpace(editor.graph).toLocal(node, pointer);
      if (!own) return;
      preview.update(node.id, changesFor(own, pointer.shift));
      const label = shapeHandleValueText(node, handle);
      editor.setShapeHandleHover({ nodeId: node.id, single, handle, label, pointer: pointer.screen });
    },
    commit() {
      editor.setShapeHandleHover(null);
      preview.commit();
    },
    cancel() {
      editor.setShapeHandleHover(null);
      preview.cancel();
    },
  };

  function changesFor(own: CanvasPointer['screen'], isStepped: boolean): NodeChanges {
    if (handle === 'count') return { pointCount: pointCountFromPointer(node, own) };
    if (handle === 'ratio') return { starInnerRadius: starRatioFromPointer(node, own) };
    const radius = cornerRadiusFromPointer(node, handle, own, isStepped);
    return cornerRadiusChanges(node, handle, radius, single);
  }
}

function labelOf(handle: ShapeHandle): string {
  if (isCornerHandle(handle)) return 'Change corner radius';
  return handle === 'count' ? 'Change point count' : 'Change star ratio';
}
