import type { Editor, EditorState } from '#design/editor';
import { type DesignNode, getNodeSpace, isRowOrColumn, type Point, towardsContainer } from '#design/scene';
import { resolveLayoutDirection } from '#design/text';

/** Layers that move within the rows and columns in which they lie. */
export interface ReorderFlow {
  readonly parent: DesignNode;
  readonly moving: readonly DesignNode[];
  /** The other layers of the row, in their order. */
  readonly others: readonly DesignNode[];
  /** How many of those come before the moving ones. */
  readonly start: number;
}

/** The rows and columns of the moving layers; none when some lie elsewhere, or several in one that wraps. */
export function reorderFlows({ graph }: Editor, moving: ReadonlySet<DesignNode>): ReorderFlow[] {
  const parents = new Set([...moving].map((node) => graph.parentOf(node)));
  const flows: ReorderFlow[] = [];
  for (const parent of parents) {
    if (!parent || !isRowOrColumn(parent) || (parent.layoutWrap === 'WRAP' && moving.size > 1)) return [];
    const flowing = graph.getChildren(parent.id).filter(isInFlow);
    const ours = flowing.filter((node) => moving.has(node));
    const others = flowing.filter((node) => !moving.has(node));
    const start = flowing.slice(0, flowing.indexOf(ours[0])).filter((node) => !moving.has(node)).length;
    flows.push({ parent, moving: ours, others, start });
  }
  return flows.reduce((sum, flow) => sum + flow.moving.length, 0) === moving.size ? flows : [];
}

/** Whether the moving layers are still over their row, or close to it. */
export function staysInFlow({ graph }: Editor, { parent, moving }: ReorderFlow, way: Point): boolean {
  const space = getNodeSpace(graph);
  const corners = moving.flatMap((node) => {
    const { nw, ne, se, sw } = space.handles(node);
    return [nw, ne, se, sw].flatMap(({ x, y }) => space.toLocal(parent, { x: x + way.x, y: y + way.y }) ?? []);
  });
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  const across = Math.max(-Math.max(...xs), Math.min(...xs) - parent.width);
  const down = Math.max(-Math.max(...ys), Math.min(...ys) - parent.height);
  const isRow = parent.layoutMode === 'HORIZONTAL';
  return across <= (isRow ? 15 : 5) && down <= (isRow ? 5 : 15);
}

/** Past which of the others the layers have come; where rows wrap, the place under the pointer. */
export function flowSlot(editor: Editor, flow: ReorderFlow, way: Point, pointer: Point): LayoutSlot {
  const { parent, moving, others, start } = flow;
  if (parent.layoutWrap === 'WRAP') return dropSlot(editor, parent, pointer, new Set(moving.map(({ id }) => id)));
  const { graph } = editor;
  const { x, y } = towardsContainer(parent, graph, way) ?? way;
  const isRow = parent.layoutMode === 'HORIZONTAL';
  const distance = isRow ? x * (resolveLayoutDirection(graph, parent) === 'RTL' ? -1 : 1) : y;
  const sizeOf = (node: DesignNode) => (isRow ? node.width : node.height);
  const gap = parent.itemSpacing;
  let slot = start;
  let passed = 0;
  while (distance > 0 && slot < others.length && distance > passed + gap + sizeOf(others[slot]) / 2)
    passed += sizeOf(others[slot++]) + gap;
  while (distance < 0 && slot > 0 && -distance > passed + gap + sizeOf(others[slot - 1]) / 2)
    passed += sizeOf(others[--slot]) + gap;
  return { others, slot };
}

/** The parent's children with the moving ones at the slot among the others. */
export function orderWithSlot(
  { childIds }: DesignNode,
  moving: readonly DesignNode[],
  { others, slot }: LayoutSlot,
): string[] {
  const ids = moving.map(({ id }) => id);
  const rest = childIds.filter((id) => !ids.includes(id));
  const next = others[slot];
  const last = others.at(-1);
  const index = next ? rest.indexOf(next.id) : last ? rest.indexOf(last.id) + 1 : rest.length;
  return rest.toSpliced(index, 0, ...ids);
}

/** A place among the layers of an auto layout. */
interface LayoutSlot {
  readonly others: readonly DesignNode[];
  readonly slot: number;
  /** Where rows wrap: the row of the slot, its first layer's place among the others, and where it lies across. */
  readonly line?: {
    readonly nodes: readonly DesignNode[];
    readonly first: number;
    readonly start: number;
    readonly end: number;
  };
}

/** Where layers would come that are dropped at a point of an auto layout. */
export function dropSlot(
  { graph }: Editor,
  parent: DesignNode,
  point: Point,
  movingIds: ReadonlySet<string>,
): LayoutSlot {
  const isOther = ({ id }: DesignNode) => !movingIds.has(id);
  const flowing = graph.getChildren(parent.id).filter(isInFlow);
  const others = flowing.filter(isOther);
  const isRow = parent.layoutMode === 'HORIZONTAL';
  const isReversed = isRow && resolveLayoutDirection(graph, parent) === 'RTL';
  const own = getNodeSpace(graph).toLocal(parent, point) ?? { x: 0, y: 0 };
  const startOf = (line: DesignNode[]) => Math.min(...line.map((each) => (isRow ? each.y : each.x)));
  const endOf = (line: DesignNode[]) =>
    Math.max(...line.map((each) => (isRow ? each.y + each.height : each.x + each.width)));
  const lines: DesignNode[][] = [];
  for (const node of flowing) {
    // Copies come last, and lie over their originals.
    const line = lines.find((each) => parent.layoutWrap !== 'WRAP' || startOf([node]) < endOf(each));
    if (line) line.push(node);
    else lines.push([node]);
  }
  const across = isRow ? own.y : own.x;
  const lineIndex = lines.findIndex(
    (line, k) => k === lines.length - 1 || across < (endOf(line) + startOf(lines[k + 1])) / 2,
  );
  const whole = lines[lineIndex] ?? [];
  const line = whole.filter(isOther);
  const isAfter = (node: DesignNode) => {
    const middle = isRow ? node.x + node.width / 2 : node.y + node.height / 2;
    return isReversed ? middle < own.x : middle > (isRow ? own.x : own.y);
  };
  const found = line.findIndex(isAfter);
  const before = lines.slice(0, Math.max(0, lineIndex)).flat().filter(isOther).length;
  const slot = before + (found < 0 ? line.length : found);
  if (parent.layoutWrap !== 'WRAP' || !whole.length) return { others, slot };
  return { others, slot, line: { nodes: line, first: before, start: startOf(whole), end: endOf(whole) } };
}

/** For what is drawn into an auto layout: it comes to where it was begun, and not behind everything else. */
export function placeInLayout(editor: Editor, parentId: string, point: Point): (id: string) => void {
  const parent = editor.getNode(parentId);
  if (!parent || !isRowOrColumn(parent)) return () => {};
  const slot = dropSlot(editor, parent, point, new Set());
  return (id) => {
    const { graph } = editor;
    const order = orderWithSlot(graph.getNode(parentId) ?? parent, graph.getNodes([id]), slot);
    graph.reorderChild(id, parentId, order.indexOf(id));
  };
}

/** The line that shows the slot. */
export function slotIndicator(
  { graph }: Editor,
  parent: DesignNode,
  { others, slot, line }: LayoutSlot,
): NonNullable<EditorState['layoutInsertIndicator']> {
  const { paddingLeft, paddingRight, paddingTop, paddingBottom, itemSpacing, width, height } = parent;
  const isRow = parent.layoutMode === 'HORIZONTAL';
  const isReversed = isRow && resolveLayoutDirection(graph, parent) === 'RTL';
  const ends = (node: DesignNode) => {
    const [start, end] = isRow ? [node.x, node.x + node.width] : [node.y, node.y + node.height];
    return isReversed ? [end, start] : [start, end];
  };
  const half = (isReversed ? -itemSpacing : itemSpacing) / 2;
  const first = isRow ? (isReversed ? width - paddingRight : paddingLeft) : paddingTop;
  const neighbours = line?.nodes ?? others;
  const place = slot - (line?.first ?? 0);
  const [before, after] = [neighbours[place - 1], neighbours[place]];
  const along =
    !before && !after
      ? first
      : !before
        ? ends(after)[0] - half
        : !after
          ? ends(before)[1] + half
          : (ends(before)[1] + ends(after)[0]) / 2;
  const start = line?.start ?? (isRow ? paddingTop : paddingLeft);
  const end = line?.end ?? (isRow ? height - paddingBottom : width - paddingRight);
  return {
    parentId: parent.id,
    index: slot,
    x: isRow ? along : start,
    y: isRow ? start : along,
    length: end - start,
    direction: isRow ? 'VERTICAL' : 'HORIZONTAL',
  };
}

export function isInFlow({ visible, layoutPositioning }: DesignNode): boolean {
  return visible && layoutPositioning !== 'ABSOLUTE';
}
