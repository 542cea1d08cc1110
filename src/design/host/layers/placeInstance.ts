import { Matrix2D } from '#basics';
import { creationParentAt } from '#design/canvas';
import type { Editor } from '#design/editor';
import {
  boundsInNodeSpace,
  containerWorldMatrix,
  type DesignNode,
  getAxisAlignedWorldBounds,
  isRowOrColumn,
  type Point,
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

/** In the frame on which the component lies if there is room, or else beside that one: over the component, it would hide it. */
function placeBeside(editor: Editor, component: DesignNode): string | null {
  const { graph } = editor;
  const { width, height } = component;
  const parent = graph.parentOf(component);
  // Beside a variant, the instance would cover the next one.
  let whole = parent?.type === 'COMPONENT_SET' ? parent : component;
  const frameAround = ({ parentId }: DesignNode) =>
    graph.closest(parentId ?? '', ({ type }) => type === 'CANVAS' || takesInstances.has(type));
  for (let frame = frameAround(whole); frame && frame.type !== 'CANVAS'; frame = frameAround(frame)) {
    if (isRowOrColumn(frame)) return editor.createInstanceFromComponent(component.id, 0, 0, frame.id);
    const box = boundsInNodeSpace([whole], frame.id, graph);
    const places = [
      { x: box.x + box.width + distance, y: boundsInNodeSpace([component], frame.id, graph).y },
      { x: box.x, y: box.y + box.height + distance },
    ];
    const free = places.find(({ x, y }) => x + width <= frame.width && y + height <= frame.height);
    if (free) return createAt(editor, component, frame, free);
    whole = frame;
  }
  const { x, width: wholeWidth } = getAxisAlignedWorldBounds(whole, graph);
  const shown = getAxisAlignedWorldBounds(component, graph);
  return placeAround(editor, component, {
    x: x + wholeWidth + distance + shown.width / 2,
    y: shown.y + shown.height / 2,
  });
}

/** Between a component and an instance beside it. */
const distance = 40;

/** Whole in the innermost frame there that has room for it, or on the page where it would touch none. */
function placeAround(editor: Editor, component: DesignNode, point: Point): string | null {
  const { graph, state } = editor;
  const { width, height } = component;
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
  const frame = frames.find((each) => each !== undefined);
  const holder = frame ?? graph.getNode(state.currentPageId);
  const toHolder = Matrix2D.invert(containerWorldMatrix(holder, graph)) ?? Matrix2D.identity();
  const middle = Matrix2D.mapPoint(toHolder, point);
  const inside = (start: number, room: number) => (frame ? Math.min(Math.max(0, start), room) : start);
  const x = inside(middle.x - width / 2, (frame?.width ?? 0) - width);
  const y = inside(middle.y - height / 2, (frame?.height ?? 0) - height);
  return holder ? createAt(editor, component, holder, { x, y }) : null;
}

const takesInstances: ReadonlySet<DesignNode['type']> = new Set(['FRAME', 'SECTION']);

function isInComponent(graph: SceneGraph, { id }: DesignNode): boolean {
  return graph.closest(id, ({ type }) => type.startsWith('COMPONENT')) !== undefined;
}
