import { Matrix2D } from '#basics';
import { creationParentAt } from '#design/canvas';
import type { Editor } from '#design/editor';
import {
  boundsInNodeSpace,
  containerWorldMatrix,
  type DesignNode,
  isRowOrColumn,
  type Point,
  type Rect,
  rectCenter,
  rectHolds,
  rectsOverlap,
  type SceneGraph,
} from '#design/scene';

/**
 * Puts an instance into the frame that is chosen, below the chosen layer; without one, beside the component,
 * or in the middle of the view if that is on another page. It belongs to the frame in which it shows. Answers with its id.
 */
export function placeInstance(editor: Editor, componentId: string): string | null {
  const { graph, state } = editor;
  const component = graph.getNode(componentId);
  if (!component) return null;
  const beside = () =>
    graph.pageOf(componentId) === state.currentPageId
      ? placeBeside(editor, component)
      : placeAround(editor, component, editor.viewCenter());
  const holder = graph.getNode(editor.getInsertionParent());
  if (!holder || holder.type === 'CANVAS' || isInComponent(graph, holder)) return beside();
  const { width, height } = component;
  const [above] = graph.getNodes(state.selectedIds).filter(({ parentId }) => parentId === holder.id);
  const place =
    !above || isRowOrColumn(holder)
      ? { x: (holder.width - width) / 2, y: (holder.height - height) / 2 }
      : placeBelow(above, holder, component);
  return createAt(editor, component, holder, place) ?? beside();
}

/** On whole pixels, and below an instance that lies at that very place: over it, the new one would look as if nothing had come. */
function createAt(editor: Editor, component: DesignNode, holder: DesignNode, { x, y }: Point): string | null {
  const place = { x: Math.round(x), y: Math.round(y) };
  const hidden = editor.graph
    .getChildren(holder.id)
    .find((layer) => layer.type === 'INSTANCE' && layer.x === place.x && layer.y === place.y);
  if (hidden && !isRowOrColumn(holder))
    return createAt(editor, component, holder, placeBelow(hidden, holder, component));
  return editor.createInstanceFromComponent(component.id, place.x, place.y, holder.id);
}

/** Below the layer, or a little aside where the frame ends. */
function placeBelow({ x, y, height }: DesignNode, holder: DesignNode, component: DesignNode): Point {
  const below = y + height + gap;
  const hasRoom = holder.type === 'CANVAS' || below + component.height <= holder.height;
  return hasRoom ? { x, y: below } : { x: x + gap, y: y + gap };
}

const gap = 16;

/** In the frame on which the component lies if there is room, or else beside that one: over other layers, it would hide them. */
function placeBeside(editor: Editor, component: DesignNode): string | null {
  const { graph } = editor;
  const { width, height } = component;
  const parent = graph.parentOf(component);
  // Beside a variant, the instance would cover the next one.
  let whole = parent?.type === 'COMPONENT_SET' ? parent : component;
  const freeIn = (holder: DesignNode, place: Rect) => {
    const free = freeBelow(graph, component, holder, place);
    const isInside = free.x + width <= holder.width && free.y + height <= holder.height;
    return isInside || holder.type === 'CANVAS' ? free : undefined;
  };
  const holderAround = ({ parentId }: DesignNode) =>
    graph.closest(parentId ?? '', ({ type }) => type === 'CANVAS' || takesInstances.has(type));
  for (let holder = holderAround(whole); holder; holder = holderAround(holder)) {
    if (isRowOrColumn(holder)) return editor.createInstanceFromComponent(component.id, 0, 0, holder.id);
    const box = boundsInNodeSpace([whole], holder.id, graph);
    const { y } = boundsInNodeSpace([component], holder.id, graph);
    const beside = { x: box.x + box.width + distance, y, width, height };
    const below = { ...beside, x: box.x, y: box.y + box.height + distance };
    const screen = holder.type === 'CANVAS' ? frameAt(editor, component, rectCenter(beside)) : undefined;
    const inScreen = screen && freeIn(screen, placeWithin(graph, component, screen, rectCenter(beside)));
    if (inScreen) return createAt(editor, component, screen, inScreen);
    const free = freeIn(holder, beside) ?? freeIn(holder, below);
    if (free) return createAt(editor, component, holder, free);
    whole = holder;
  }
  return null;
}

/** Between a component and an instance beside it. */
const distance = 40;

/** The first place from there downwards with nothing on it but the ground on which the component lies, too. */
function freeBelow(graph: SceneGraph, component: DesignNode, holder: DesignNode, start: Rect): Rect {
  const boxOf = (node: DesignNode) => boundsInNodeSpace([node], holder.id, graph);
  const own = boxOf(component);
  const others = graph.getChildren(holder.id).filter(({ visible }) => visible);
  const boxes = others.map((node) => ({
    ...boxOf(node),
    isGround: !node.childIds.length && rectHolds(boxOf(node), own),
  }));
  for (let place = start; ; ) {
    const obstacle = boxes.find((box) => rectsOverlap(box, place) && !(box.isGround && rectHolds(box, place)));
    if (!obstacle) return place;
    place = { ...place, y: obstacle.y + obstacle.height + gap };
  }
}

/** Whole in the innermost frame there that has room for it, or on the page where it would touch none. */
function placeAround(editor: Editor, component: DesignNode, point: Point): string | null {
  const { graph, state } = editor;
  const holder = frameAt(editor, component, point) ?? graph.getNode(state.currentPageId);
  return holder ? createAt(editor, component, holder, placeWithin(graph, component, holder, point)) : null;
}

function frameAt(editor: Editor, { width, height }: DesignNode, point: Point): DesignNode | undefined {
  const { graph } = editor;
  const hasRoom = (node: DesignNode) =>
    takesInstances.has(node.type) &&
    node.width >= width &&
    node.height >= height &&
    editor.acceptsChildren(node.id) &&
    !isInComponent(graph, node);
  const { x: middleX, y: middleY } = point;
  const sides = [middleX - width / 2, middleX + width / 2].map((x) => ({ x, y: middleY }));
  const ends = [middleY - height / 2, middleY + height / 2].map((y) => ({ x: middleX, y }));
  const frames = [point, ...sides, ...ends].map((each) =>
    graph.closest(creationParentAt(editor, each, 'INSTANCE'), hasRoom),
  );
  return frames.find((each) => each !== undefined);
}

/** Around the point of the canvas, as far as the frame reaches. */
function placeWithin(graph: SceneGraph, { width, height }: DesignNode, holder: DesignNode, point: Point): Rect {
  const toHolder = Matrix2D.invert(containerWorldMatrix(holder, graph)) ?? Matrix2D.identity();
  const middle = Matrix2D.mapPoint(toHolder, point);
  const inside = (start: number, room: number) =>
    holder.type === 'CANVAS' ? start : Math.min(Math.max(0, start), room);
  const x = inside(middle.x - width / 2, holder.width - width);
  const y = inside(middle.y - height / 2, holder.height - height);
  return { x, y, width, height };
}

const takesInstances: ReadonlySet<DesignNode['type']> = new Set(['FRAME', 'SECTION']);

function isInComponent(graph: SceneGraph, { id }: DesignNode): boolean {
  return graph.closest(id, ({ type }) => type.startsWith('COMPONENT')) !== undefined;
}
