import { Matrix2D } from '#basics';
import { createGraphPreview, type Editor } from '#design/editor';
import {
  type DesignNode,
  getAxisAlignedWorldBounds,
  getLockedAspectRatio,
  getWorldMatrix,
  isPlacedByComponent,
  isPlacedByLayout,
  isTurned,
  type Point,
  type Rect,
  type ResizeHandle,
  type Size,
} from '#design/scene';
import { pulledGeometry } from '#design/text';
import { snapSources } from '../snapping/computeSnap';
import { snapSides } from '../snapping/snapSides';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';
import { createLayerResizer } from './createLayerResizer';
import { centeredBox, resizedBox } from './resizedBox';

/** Pulls a side or a corner of a layer. The opposite side stays, also where the layer is turned; with Alt the middle does. */
export function startResize(editor: Editor, node: DesignNode, handle: ResizeHandle, start: CanvasPointer): CanvasDrag {
  const { graph } = editor;
  const { id } = node;
  const old = { width: node.width, height: node.height };
  const ratio = getLockedAspectRatio(node);
  const toOwn = Matrix2D.invert(getWorldMatrix(node, graph)) ?? Matrix2D.identity();
  const canSnap = !graph.closest(id, isTurned) && staysAtOppositeSide(graph.parentOf(node), node, handle);
  const sources = canSnap ? snapSources(editor, node.parentId ?? editor.state.currentPageId, new Set([id])) : null;
  const isHeld = isPlacedByComponent(graph, node) && !isPlacedByLayout(graph, node);
  const resizer = createLayerResizer(editor, node, pulledGeometry);
  const preview = createGraphPreview(graph);
  let box: Rect = { x: 0, y: 0, ...old };
  let freesRatio = false;

  /** The way of the pointer in the layer's own space. */
  function ownWay(pointer: Point): Point {
    const [from, to] = [start, pointer].map((point) => Matrix2D.mapPoint(toOwn, point));
    return { x: to.x - from.x, y: to.y - from.y };
  }

  function resize(): void {
    const { width, height } = box;
    const hasChanged = width !== old.width || height !== old.height;
    resizer.resize(box, freesRatio && hasChanged ? { targetAspectRatio: { x: width, y: height } } : {});
  }

  /** Puts the sides that move in line with what is there. */
  function snapped(given: Rect): Rect {
    if (!sources) return given;
    const bounds = getAxisAlignedWorldBounds({ ...node, ...resizer.placed(given) }, graph);
    return resizedBox(handle, given, snapSides(editor, handle, bounds, sources), null, given);
  }

  return {
    transforms: true,
    scrolls: true,
    move(pointer) {
      freesRatio = pointer.control && ratio !== null;
      const byShift = pointer.shift && old.width > 0 && old.height > 0 ? old.width / old.height : null;
      const kept = (pointer.control ? null : ratio) ?? byShift;
      preview.revert();
      editor.setSnapGuides([]);
      const way = ownWay(pointer);
      if (pointer.alt && !isHeld) box = centeredBox(handle, old, way, kept);
      else {
        box = resizedBox(handle, old, way, kept);
        const isBack = !way.x && !way.y;
        if (kept === null && !pointer.control && !isBack) box = snapped(box);
        if (isHeld) box = fromStart(handle, box, old, kept !== null);
      }
      preview.run(resize);
      editor.requestRepaint();
    },
    commit() {
      editor.setSnapGuides([]);
      preview.revert();
      const isSame = !box.x && !box.y && box.width === old.width && box.height === old.height;
      if (isSame) return editor.requestRender();
      editor.recordStep('Resize', () => {
        editor.resizeWithSections([node], resize);
        resizer.release();
      });
    },
    cancel() {
      editor.setSnapGuides([]);
      if (preview.revert()) editor.requestRender();
    },
  };
}

/**
 * A layer lies in an instance where its component has it: pulled by its left or upper side it would grow to the other one, so these stay, and with them
 * all of a layer that keeps its ratio.
 */
function fromStart(handle: ResizeHandle, { width, height }: Size, old: Size, keepsRatio: boolean): Rect {
  const [isWest, isNorth] = [handle.includes('w'), handle.includes('n')];
  const isFixed = keepsRatio && (isWest || isNorth);
  return { x: 0, y: 0, width: isWest || isFixed ? old.width : width, height: isNorth || isFixed ? old.height : height };
}

/** Auto layout places a layer anew while it grows. Only from its first side on does the pulled one stay under the pointer. */
function staysAtOppositeSide(parent: DesignNode | undefined, node: DesignNode, handle: ResizeHandle): boolean {
  if (!parent || parent.layoutMode === 'NONE' || node.layoutPositioning === 'ABSOLUTE') return true;
  const across = node.layoutAlignSelf === 'AUTO' ? parent.counterAxisAlign : node.layoutAlignSelf;
  const isAtStart = parent.primaryAxisAlign === 'MIN' && (across === 'MIN' || across === 'STRETCH');
  return isAtStart && !/[nw]/.test(handle);
}
