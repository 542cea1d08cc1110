import { createGraphPreview, type Editor } from '#design/editor';
import {
  type DesignNode,
  getAxisAlignedWorldBounds,
  getLocalMatrix,
  getLockedAspectRatio,
  getSnapshotChildren,
  getWorldMatrix,
  isTurned,
  type Matrix,
  Matrix2D,
  type Point,
  type Rect,
  type ResizeHandle,
  resizeChildrenByConstraints,
  resizeSizingChange,
  scaleNodeGeometry,
  snapshotGeometry,
} from '#design/scene';
import { computeSnap, snapSources } from '../snapping/computeSnap';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';
import { resizedBox } from './resizedBox';

/** Pulls a side or a corner of a layer, and all that it holds follows. The opposite side stays, also where the layer is turned. */
export function startResize(editor: Editor, node: DesignNode, handle: ResizeHandle, start: CanvasPointer): CanvasDrag {
  const { graph } = editor;
  const { id } = node;
  const old = snapshotGeometry(node);
  const children = getSnapshotChildren(graph, id);
  const ratio = getLockedAspectRatio(node);
  const placement = getLocalMatrix(node);
  const toOwn = Matrix2D.invert(getWorldMatrix(node, graph)) ?? Matrix2D.identity();
  const sources = isUpright(node)
    ? snapSources(editor, node.parentId ?? editor.state.currentPageId, new Set([id]))
    : null;
  const preview = createGraphPreview(graph);
  let box: Rect = { x: 0, y: 0, width: old.width, height: old.height };
  let freesRatio = false;

  /** The way of the pointer in the layer's own space. */
  function ownWay(pointer: Point): Point {
    const [from, to] = [start, pointer].map((point) => Matrix2D.mapPoint(toOwn, point));
    return { x: to.x - from.x, y: to.y - from.y };
  }

  function resize(): void {
    const { width, height } = box;
    const size = { width, height };
    const hasChanged = width !== old.width || height !== old.height;
    graph.updateNode(id, {
      ...placedBox(node, placement, box),
      ...scaleNodeGeometry(old, old.width, old.height, width, height),
      ...(width !== old.width && resizeSizingChange(graph, node, 'HORIZONTAL')),
      ...(height !== old.height && resizeSizingChange(graph, node, 'VERTICAL')),
      ...(freesRatio && hasChanged && { targetAspectRatio: { x: width, y: height } }),
    });
    for (const [childId, changes] of children ? resizeChildrenByConstraints(graph, id, old, size, children) : [])
      graph.updateNode(childId, changes);
    editor.runLayoutForNode(id);
  }

  return {
    transforms: true,
    move(pointer) {
      freesRatio = pointer.control && ratio !== null;
      const byShift = pointer.shift && old.width > 0 && old.height > 0 ? old.width / old.height : null;
      const kept = (pointer.control ? null : ratio) ?? byShift;
      box = resizedBox(handle, old, ownWay(pointer), kept);
      if (kept === null && sources && !pointer.control) box = snapped(box);
      else editor.setSnapGuides([]);
      preview.revert();
      preview.run(resize);
      editor.requestRepaint();
    },
    commit() {
      editor.setSnapGuides([]);
      preview.revert();
      const isSame = !box.x && !box.y && box.width === old.width && box.height === old.height;
      if (isSame) return editor.requestRender();
      editor.recordStep('Resize', () => {
        resize();
        if (node.type === 'SECTION') editor.adoptCoveredLayers(id);
      });
    },
    cancel() {
      editor.setSnapGuides([]);
      if (preview.revert()) editor.requestRender();
    },
  };

  /** Puts the sides that move in line with what is there. */
  function snapped(given: Rect): Rect {
    if (!sources) return given;
    const [west, north] = [handle.includes('w'), handle.includes('n')];
    const [across, down] = [west || handle.includes('e'), north || handle.includes('s')];
    const bounds = getAxisAlignedWorldBounds({ ...node, ...placedBox(node, placement, given) }, graph);
    const edges = {
      x: across && !west ? bounds.x + bounds.width : bounds.x,
      y: down && !north ? bounds.y + bounds.height : bounds.y,
      width: across ? 0 : bounds.width,
      height: down ? 0 : bounds.height,
    };
    const { correction, guides } = computeSnap(editor, edges, sources);
    editor.setSnapGuides(guides.filter(({ axis }) => (axis === 'x' ? across : down)));
    return resizedBox(handle, given, { x: across ? correction.x : 0, y: down ? correction.y : 0 }, null, given);
  }

  function isUpright(each: DesignNode): boolean {
    return !graph.closest(each.id, isTurned);
  }
}

/** The box of the layer's own space as its place in the parent. It turns about its new middle, and a line about its start. */
function placedBox({ type }: DesignNode, placement: Matrix, { x, y, width, height }: Rect): Rect {
  const [dx, dy] = type === 'LINE' ? [0, 0] : [width / 2, height / 2];
  const fixed = Matrix2D.mapPoint(placement, { x: x + dx, y: y + dy });
  return { x: fixed.x - dx, y: fixed.y - dy, width, height };
}
