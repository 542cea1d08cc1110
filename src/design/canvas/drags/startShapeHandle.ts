import type { Editor } from '#design/editor';
import { editorText } from '#design/locales';
import {
  cornerRadiusChanges,
  cornerRadiusFromPointer,
  editsSingleCorner,
  hitTestShapeHandle,
  isCornerHandle,
  pointCountFromPointer,
  type ShapeHandle,
  shapeHandlePositions,
  starRatioFromPointer,
} from '#design/render';
import { type DesignNode, getNodeSpace, type NodeChanges, type Point } from '#design/scene';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

interface ShapeHit {
  readonly node: DesignNode;
  /** null inside the shape, where its handles show. */
  readonly handle: ShapeHandle | null;
}

/** The selected shape under the pointer, and its handle there for corners, points or depth. */
export function shapeHandleAt({ graph, state }: Editor, pointer: CanvasPointer): ShapeHit | null {
  const [node, ...others] = graph.getNodes(state.selectedIds);
  if (!node || others.length || node.locked || state.gradientEdit) return null;
  const space = getNodeSpace(graph, state.rotationPreview);
  const handles = shapeHandlePositions(node, space, state);
  if (!handles.length) return null;
  // A finger sees them only after a tap.
  const isShown = !pointer.isFinger || state.shapeHandleHover?.nodeId === node.id;
  const handle = isShown ? hitTestShapeHandle(handles, pointer.screen) : null;
  const own = space.toLocal(node, pointer);
  const isInside = own && own.x >= 0 && own.y >= 0 && own.x <= node.width && own.y <= node.height;
  return handle || isInside ? { node, handle } : null;
}

/** Shows the handles of the shape, and the name and value of the one under the pointer. */
export function showShapeHandles(editor: Editor, hit: ShapeHit | null, { alt, screen }: CanvasPointer): void {
  if (!hit) {
    editor.setShapeHandleHover(null);
    return;
  }
  const { node, handle } = hit;
  editor.setShapeHandleHover({
    nodeId: node.id,
    single: editsSingleCorner(node, alt),
    ...(handle && { handle }),
    label: handle ? editorText(captionOf(handle)) : '',
    // Without a caption nothing follows the pointer, and nothing has to be drawn again.
    pointer: handle ? screen : { x: 0, y: 0 },
  });
}

/** Drags it. Alt turns around whether one corner changes or all do. */
export function startShapeHandle(
  editor: Editor,
  hit: ShapeHit & { readonly handle: ShapeHandle },
  start: CanvasPointer,
): CanvasDrag {
  const { node, handle } = hit;
  const single = editsSingleCorner(node, start.alt);
  const space = getNodeSpace(editor.graph);
  const grip = gripOf();
  const preview = editor.beginNodePreview(labelOf(handle));
  let hasMoved = false;
  showShapeHandles(editor, hit, start);
  return {
    move(pointer) {
      const { x, y } = pointer.screen;
      hasMoved ||= Math.hypot(x - start.screen.x, y - start.screen.y) >= 5;
      const own = hasMoved && space.toLocal(node, pointer);
      if (!own) return;
      preview.update(node.id, changesFor({ x: own.x + grip.x, y: own.y + grip.y }, pointer.shift));
      showShapeHandles(editor, hit, { ...pointer, alt: start.alt });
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

  /** From the press to the middle of a corner's handle, so that it doesn't jump. */
  function gripOf(): Point {
    const dot = shapeHandlePositions(node, space, editor.state).find((each) => each.handle === handle);
    const own = space.toLocal(node, start);
    if (!dot || !own || !isCornerHandle(handle)) return { x: 0, y: 0 };
    const middle = space.toLocal(node, editor.screenToCanvas(dot.point.x, dot.point.y)) ?? own;
    return { x: middle.x - own.x, y: middle.y - own.y };
  }

  function changesFor(own: Point, isStepped: boolean): NodeChanges {
    if (handle === 'count') return { pointCount: pointCountFromPointer(node, own) };
    if (handle === 'ratio') return { starInnerRadius: starRatioFromPointer(node, own) };
    const radius = cornerRadiusFromPointer(node, handle, own, isStepped);
    return cornerRadiusChanges(node, handle, radius, single);
  }
}

function captionOf(handle: ShapeHandle) {
  if (isCornerHandle(handle)) return 'cornerRadius';
  return handle === 'count' ? 'pointCount' : 'starRatio';
}

function labelOf(handle: ShapeHandle): string {
  if (isCornerHandle(handle)) return 'Change corner radius';
  return handle === 'count' ? 'Change point count' : 'Change star ratio';
}
