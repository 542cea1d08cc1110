import { boundsInNodeSpace, type DesignNode, rectHolds, roundTo, type SceneGraph } from '#design/scene';

/**
 * Layers of a frame, from the bottom up, without one under all others that reaches around them, as the shape of a button does. That stays behind them in
 * an auto layout, and as large as the frame. The box of a text often reaches further than its words: to an icon that stands beside them, or as far as the
 * shape under them. Another shape just as large is a copy that wants a place of its own.
 */
export function overGround(
  graph: SceneGraph,
  nodes: readonly DesignNode[],
  frameId: string,
): { ground?: DesignNode; line: readonly DesignNode[] } {
  const [ground, ...line] = nodes;
  const boxOf = (node: DesignNode) => boundsInNodeSpace([node], frameId, graph);
  const isAround = (node: DesignNode) =>
    rectHolds(boxOf(ground), boxOf(node)) && (node.type === 'TEXT' || !rectHolds(boxOf(node), boxOf(ground)));
  return line.length && ground.type !== 'TEXT' && line.every(isAround) ? { ground, line } : { line: nodes };
}

/** Layers of a frame as they follow each other down or across, how far they lie apart on average, how long that line is, and by what they line up. */
export function inLine(
  graph: SceneGraph,
  nodes: readonly DesignNode[],
  frameId: string,
  layoutMode: 'VERTICAL' | 'HORIZONTAL',
): { ordered: DesignNode[]; gap: number; length: number; alignment: Alignment } {
  const { counterAxisAlign = 'MIN' } = graph.getNode(frameId) ?? {};
  const spans = nodes.map((node) => {
    const { x, y, width, height } = boundsInNodeSpace([node], frameId, graph);
    return layoutMode === 'VERTICAL'
      ? { node, start: y, end: y + height, across: { start: x, end: x + width } }
      : { node, start: x, end: x + width, across: { start: y, end: y + height } };
  });
  spans.sort((a, b) => a.start - b.start || a.across.start - b.across.start);
  // Layers beside each other have no gap.
  const gaps = spans.flatMap(({ start }, k) => (k && start >= spans[k - 1].end ? start - spans[k - 1].end : []));
  const sum = gaps.reduce((all, gap) => all + gap, 0);
  const average = sum / (gaps.length || 1);
  const isEven = gaps.every((gap) => Math.abs(gap - average) < 0.01);
  const gap = isEven ? roundTo(average, 2) : Math.round(average);
  return {
    ordered: spans.map(({ node }) => node),
    gap,
    length: spans.reduce((length, { start, end }) => length + end - start, gap * (spans.length - 1)),
    alignment: alignmentOf(
      spans.map(({ across }) => across),
      counterAxisAlign,
    ),
  };
}

type Alignment = DesignNode['counterAxisAlign'];

/** What moves them least; the frame's own unless another is better. */
function alignmentOf(spans: readonly { start: number; end: number }[], own: Alignment): Alignment {
  // Layers that are stretched or share a baseline go on with that.
  if (own === 'STRETCH' || own === 'BASELINE') return own;
  const start = Math.min(...spans.map((span) => span.start));
  const end = Math.max(...spans.map((span) => span.end));
  const ways = { MIN: 0, CENTER: 0, MAX: 0 };
  for (const span of spans) {
    ways.MIN += span.start - start;
    ways.CENTER += Math.abs(span.start + span.end - start - end) / 2;
    ways.MAX += end - span.end;
  }
  const least = Math.min(...Object.values(ways));
  return ([own, 'MIN', 'CENTER', 'MAX'] as const).find((each) => ways[each] < least + 0.01) ?? own;
}

/** Whether layers of a frame rather lie under than beside each other, however wide they are. */
export function isColumn(graph: SceneGraph, nodes: readonly DesignNode[], frameId: string): boolean {
  const { line } = overGround(graph, nodes, frameId);
  const whole = boundsInNodeSpace(line.length < 2 ? nodes : line, frameId, graph);
  // What comes to the words of a button later stands beside them.
  if (line.length < 2) return nodes.length < 2 || whole.height > whole.width;
  let [widths, heights] = [0, 0];
  for (const node of line) {
    const { width, height } = boundsInNodeSpace([node], frameId, graph);
    widths += width;
    heights += height;
  }
  // Layers below each other take up no more than the whole in height, and layers beside each other several times as much.
  return heights * whole.width < widths * whole.height;
}
