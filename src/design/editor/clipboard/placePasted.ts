import {
  boundsInNodeSpace,
  containerWorldMatrix,
  decomposeMatrix,
  getAxisAlignedWorldBounds,
  mergeBounds,
  type Point,
  type Rect,
  rectCenter,
  rectHolds,
  rectsOverlap,
  towardsContainer,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import type { Viewport } from '../view/createViewport';
import { visibleArea } from '../view/ViewportSize';
import type { CopiedRoot } from './createCopySnapshot';

/** Pasted layers as they lie on the canvas: each where its original was seen. */
export function keepCanvasPlaces({ graph }: EditorContext, ids: readonly string[], roots: readonly CopiedRoot[]): void {
  for (const [k, id] of ids.entries()) {
    const node = graph.getNode(id);
    const parentMatrix = containerWorldMatrix(node && graph.parentOf(node), graph);
    const placement = node && decomposeMatrix(node, roots[k].matrix, parentMatrix);
    if (placement) graph.updateNode(id, placement);
  }
}

/** Puts them where they belong in the new parent. On a page that is in view. */
export function placePasted(
  context: EditorContext,
  ids: readonly string[],
  roots: readonly CopiedRoot[],
  parentId: string,
  requestedId: string,
): void {
  const { graph } = context;
  const requested = graph.getNode(requestedId);
  if (requested && requestedId !== parentId) {
    centerOn(context, ids, rectCenter(getAxisAlignedWorldBounds(requested, graph)));
    return;
  }
  const parent = graph.getNode(parentId);
  if (parent && parent.type !== 'CANVAS') {
    const box = getAxisAlignedWorldBounds(parent, graph);
    for (const source of new Set(roots.map((root) => root.parent?.id))) {
      const group = ids.filter((_, k) => roots[k].parent?.id === source);
      const old = roots.find((root) => root.parent?.id === source)?.parent;
      if (old) moveOnCanvas(context, group, { x: box.x - old.box.x, y: box.y - old.box.y });
      moveOnCanvas(context, group, wayIntoParent(canvasBoundsOf(context, group), box, Boolean(old)));
    }
  } else bringIntoView(context, ids);
}

/** Layers of another program come into the middle of the view, and of a frame that doesn't reach there. */
export function placeForeign(context: EditorContext, ids: readonly string[], parentId: string): void {
  const { graph } = context;
  const view = shownArea(context);
  if (view) centerOn(context, ids, rectCenter(view));
  const parent = graph.getNode(parentId);
  const nodes = graph.getNodes(ids);
  const box = mergeBounds(nodes);
  if (!box || !parent || parent.type === 'CANVAS') return;
  const wayInto = (start: number, size: number, room: number) =>
    start >= 0 && start + size <= room ? 0 : onPixels(context, (room - size) / 2 - start);
  const [dx, dy] = [wayInto(box.x, box.width, parent.width), wayInto(box.y, box.height, parent.height)];
  for (const { id, x, y } of nodes) graph.updateNode(id, { x: x + dx, y: y + dy });
}

/** Centres them in the view when nothing of them can be seen. Answers whether that was so. */
export function bringIntoView(context: EditorContext, ids: readonly string[]): boolean {
  const view = shownArea(context);
  if (!view || isInView(context, ids)) return false;
  centerOn(context, ids, rectCenter(view));
  return true;
}

/** Moves the view to copies that lie mostly outside. */
export function followCopies(
  context: EditorContext,
  { keepNodesInView }: Pick<Viewport, 'keepNodesInView'>,
  ids: readonly string[],
): void {
  const view = shownArea(context);
  const middle = { ...rectCenter(canvasBoundsOf(context, ids)), width: 0, height: 0 };
  if (view && !rectHolds(view, middle)) keepNodesInView(ids, 48);
}

/** Whether some of them can be seen. Without a screen nothing is out of view. */
function isInView(context: EditorContext, ids: readonly string[]): boolean {
  const view = shownArea(context);
  return !view || rectsOverlap(view, canvasBoundsOf(context, ids));
}

export function centerOn(context: EditorContext, ids: readonly string[], { x, y }: Point): void {
  const center = rectCenter(canvasBoundsOf(context, ids));
  moveOnCanvas(context, ids, { x: onPixels(context, x - center.x), y: onPixels(context, y - center.y) });
}

/** A place that nobody has chosen to the pixel, such as the middle of the view: pictures between two pixels are blurred. */
export function onPixels({ state }: EditorContext, place: number): number {
  return state.snappingPreferences.pixelGrid ? Math.round(place) : place;
}

export function moveOnCanvas({ graph }: EditorContext, ids: readonly string[], way: Point): void {
  if (!way.x && !way.y) return;
  for (const id of ids) {
    const node = graph.getNode(id);
    const own = node && towardsContainer(graph.parentOf(node), graph, way);
    if (own) graph.updateNode(id, { x: node.x + own.x, y: node.y + own.y });
  }
}

export function canvasBoundsOf({ graph }: EditorContext, ids: readonly string[]): Rect {
  return boundsInNodeSpace(graph.getNodes(ids), graph.rootId, graph);
}

function shownArea({ state, getViewportSize }: EditorContext): Rect | null {
  const size = getViewportSize();
  return size.width > 0 && size.height > 0 ? visibleArea(size, state) : null;
}

/** What beside the frame nobody would see comes into its middle. */
function wayIntoParent(box: Rect, parent: Rect, hasSource: boolean): Point {
  const isOutside = (start: number, size: number, from: number, room: number) =>
    start - from >= room || (!hasSource && start - from + size <= 0);
  const across = isOutside(box.x, box.width, parent.x, parent.width);
  const down = isOutside(box.y, box.height, parent.y, parent.height);
  if (!across && !down) return { x: 0, y: 0 };
  const middle = {
    x: parent.x + (parent.width - box.width) / 2 - box.x,
    y: parent.y + (parent.height - box.height) / 2 - box.y,
  };
  if (box.width <= parent.width && box.height <= parent.height)
    return { x: across ? middle.x : 0, y: down ? middle.y : 0 };
  return hasSource ? { x: parent.x - box.x, y: parent.y - box.y } : middle;
}
