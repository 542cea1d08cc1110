import type { Editor } from '#design/editor';
import {
  type Corner,
  getRotateStem,
  hitTestSelectionHandle,
  hitTestTinyNode,
  type SelectionHandle,
  selectionBoxOf,
} from '#design/render';
import {
  CLIPPING_NODE_TYPES,
  type DesignNode,
  type DesignNodeType,
  FINGER_HIT_TOLERANCE,
  getNodeSpace,
  HANDLE_HIT_RADIUS,
  HIT_TEST_TOLERANCE,
  isPlacedByComponent,
  mergeBounds,
  type Point,
  type Rect,
  type ResizeHandle,
} from '#design/scene';
import type { CanvasPointer } from '../drags/CanvasDrag';

export interface HandleHit {
  readonly node: DesignNode;
  readonly handle: SelectionHandle;
  /** The angle of the cursor that shows what a drag would do. */
  readonly angle: number;
}

/** What a drag from the point would do to the selected layers: resize one, or turn the only one. Fingers reach twice as far. */
export function handleAt(editor: Editor, point: Point & Pick<CanvasPointer, 'isFinger'>): HandleHit | null {
  const { graph, state } = editor;
  const space = getNodeSpace(graph, state.rotationPreview);
  const nodes = graph.getNodes(state.selectedIds).filter(({ locked }) => !locked);
  const hits = nodes.flatMap((node) => {
    const own = space.toLocal(node, point);
    const hitAt = (zoom: number) => own && hitTestSelectionHandle(own, selectionBoxOf(node), zoom);
    const wide = point.isFinger ? hitAt(state.zoom / 2) : null;
    const handle = wide?.kind === 'resize' ? wide : hitAt(state.zoom);
    return handle ? { node, handle } : [];
  });
  const angleOf = (node: DesignNode, way: Point) => {
    const { x, y } = space.direction(node, way);
    return (Math.atan2(y, x) * 180) / Math.PI;
  };
  for (const { node, handle } of hits)
    if (handle.kind === 'resize') return { node, handle, angle: angleOf(node, outward(handle.handle)) };
  const [node] = nodes;
  if (!node || state.selectedIds.size > 1 || isPlacedByComponent(graph, node) || labelAt(editor, point)) return null;
  const [hit] = hits;
  if (hit?.handle.kind === 'rotate')
    return { node, handle: hit.handle, angle: angleOf(node, outward(hit.handle.corner)) + 135 };
  return isOnStem(node, point) ? { node, handle: { kind: 'rotate', corner: 'ne' satisfies Corner }, angle: 90 } : null;

  function isOnStem(each: DesignNode, { x, y }: Point): boolean {
    if (Math.max(each.width, each.height) * state.zoom < 10) return false;
    const stem = space.toWorld(each, getRotateStem(each, space, state.zoom).handle);
    return Math.hypot(stem.x - x, stem.y - y) <= (point.isFinger ? 16 : HANDLE_HIT_RADIUS) / state.zoom;
  }
}

export interface GroupHit {
  readonly nodes: readonly DesignNode[];
  /** Around them, on the canvas. */
  readonly box: Rect;
  /** null for the one that turns them. */
  readonly handle: ResizeHandle | null;
  readonly angle: number;
}

/** The handle of the box around several selected layers. */
export function groupHandleAt({ graph, state }: Editor, point: CanvasPointer): GroupHit | null {
  const nodes = graph.getNodes(state.selectedIds);
  const isFixed = nodes.some((node) => node.locked || isPlacedByComponent(graph, node));
  const box = nodes.length > 1 && !isFixed ? mergeBounds(nodes.map(getNodeSpace(graph).bounds)) : null;
  if (!box) return null;
  const stem = { x: box.x + box.width / 2, y: box.y - 24 / state.zoom };
  const isOnStem =
    Math.hypot(stem.x - point.x, stem.y - point.y) * state.zoom <= (point.isFinger ? 16 : HANDLE_HIT_RADIUS);
  if (isOnStem) return { nodes, box, handle: null, angle: 90 };
  const hit = hitTestSelectionHandle(point, box, point.isFinger ? state.zoom / 2 : state.zoom);
  if (hit?.kind !== 'resize') return null;
  const way = outward(hit.handle);
  return { nodes, box, handle: hit.handle, angle: (Math.atan2(way.y, way.x) * 180) / Math.PI };
}

function outward(handle: ResizeHandle): Point {
  return {
    x: handle.includes('w') ? -1 : handle.includes('e') ? 1 : 0,
    y: handle.includes('n') ? -1 : handle.includes('s') ? 1 : 0,
  };
}

type Press = Point & Partial<Pick<CanvasPointer, 'isFinger'>>;

/** The layer that a press selects. `isDeep` reaches through all containers. */
export function layerAt(editor: Editor, point: Press, isDeep: boolean): DesignNode | null {
  const held = labelAt(editor, point) ?? heldFrameAt(editor, point);
  if (held) return held;
  const hit = shapeAt(editor, point, isDeep);
  const { enteredContainerId } = editor.state;
  if (hit || !enteredContainerId) return hit;
  if (editor.graph.isPointInNode(enteredContainerId, point.x, point.y)) {
    editor.clearSelection();
    return null;
  }
  // One level further out there may be something, or else nothing is entered any more.
  editor.exitContainer();
  const outer = shapeAt(editor, point, isDeep);
  if (!outer) editor.exitContainer();
  return outer;
}

/**
 * The layer there, or the one that a finger only just misses, the nearest first. A line is thinner than anybody can aim, so it also comes before what it
 * lies on.
 */
export function shapeAt(editor: Editor, { x, y, isFinger }: Press, isDeep = false): DesignNode | null {
  const hit = editor.hitTestAtPoint(x, y, isDeep);
  if (!isFinger) return hit;
  const isLine = ({ width, height }: DesignNode) => Math.min(width, height) * editor.state.zoom < HIT_TEST_TOLERANCE;
  for (const reach of [HIT_TEST_TOLERANCE, 6, ...(hit ? [] : [FINGER_HIT_TOLERANCE])]) {
    const near = editor.hitTestAtPoint(x, y, isDeep, reach);
    if (near && (!hit || isLine(near))) return near;
  }
  return hit;
}

/** The layer whose name lies there, or close by: names are small, and fingers hide them. */
export function labelAt({ renderer, state }: Editor, { x, y, isFinger }: Press): DesignNode | null {
  const reach = 6 / state.zoom;
  const places = [[0, 0], [0, -reach], [0, reach], [-reach, 0], [reach, 0], ...(isFinger ? [[0, 2 * reach]] : [])];
  for (const [dx, dy] of places) {
    const hit = renderer?.hitTestLabel({ x: x + dx, y: y + dy });
    if (hit) return hit;
  }
  return null;
}

/** A selected layer with a box of its own that is taken hold of where nothing lies in it. */
function heldFrameAt(editor: Editor, point: Point): DesignNode | null {
  const { graph, state } = editor;
  const isHeld = (node: DesignNode) =>
    boxTypes.has(node.type) &&
    node.visible &&
    !node.locked &&
    node.id !== state.enteredContainerId &&
    graph.isPointInNode(node.id, point.x, point.y) &&
    !graph.hitTestDeep(point.x, point.y, node.id, 2 / state.zoom);
  return graph.getNodes(state.selectedIds).find(isHeld) ?? null;
}

/** Layers with a box of their own, whatever lies in it. */
export const boxTypes: ReadonlySet<DesignNodeType> = new Set([...CLIPPING_NODE_TYPES, 'SECTION']);

/** A selected layer that is too small on the screen to be hit otherwise. */
export function tinyLayerAt({ graph, state }: Editor, point: Point): DesignNode | null {
  const space = getNodeSpace(graph);
  const nodes = graph.getNodes(state.selectedIds);
  const isHit = (node: DesignNode) => {
    const own = space.toLocal(node, point);
    return own !== null && hitTestTinyNode(own, selectionBoxOf(node), state.zoom);
  };
  return nodes.find(isHit) ?? null;
}

export function reachesDeep({ meta, control }: CanvasPointer): boolean {
  return meta || control;
}

/** Whether the press puts layers to the selection and takes them out of it. Fingers, which have no Shift, have a switch in the list of layers. */
export function addsToSelection({ state }: Editor, { shift }: CanvasPointer): boolean {
  return shift || state.addsToSelection;
}

/** The selected card or instance that the layer is a part of. A press reaches into it, but whoever means the selection means the whole. */
export function selectedAround({ graph, state }: Editor, { id }: DesignNode): DesignNode | undefined {
  return graph
    .getNodes(state.selectedIds)
    .find((selected) => !graph.isOpenContainer(selected.id) && graph.isDescendant(id, selected.id));
}
