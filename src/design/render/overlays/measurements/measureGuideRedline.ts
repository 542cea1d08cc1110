/*
 * Finds the one distance to show for a guide near or inside a frame that lies directly on the
 * page. A guide beside the frame is measured to its nearer edge; one inside or on the edge is
 * measured to the nearest shown node in it. The result is null when the frame isn't a child of the
 * page, or when no node lies beside the guide.
 */
import { clamp } from '#basics';
import { type DesignNode, getAxisAlignedWorldBounds, type SceneGraph } from '#design/scene';
import { type MeasuredSegment, segment } from './measureBetween';

export interface GuideRedline {
  readonly segment: MeasuredSegment;
  /** The node to which it is measured. */
  readonly targetId: string;
}

/** How far a guide at a place of the canvas is from a frame of the page, or inside it from what is nearest; with `deep` at any depth. */
export function measureGuideRedline(
  graph: SceneGraph,
  pageId: string,
  frameId: string,
  axis: 'x' | 'y',
  position: number,
  deep = false,
): GuideRedline | null {
  const frame = graph.getNode(frameId);
  if (frame?.parentId !== pageId) return null;
  const box = spans(graph, frame, axis);
  const outside = wayTo(axis, position, box.along, (box.across[0] + box.across[1]) / 2);
  if (outside) return { segment: outside, targetId: frameId };
  let nearest: GuideRedline | null = null;
  for (const node of shownNodes(graph, frame, deep)) {
    const { along, across } = spans(graph, node, axis);
    // A node may stick out of the frame, so the line is held to the frame's own extent across the
    // axis.
    const cross = clamp((across[0] + across[1]) / 2, box.across[0], box.across[1]);
    const way = wayTo(axis, position, along, cross);
    // Nodes that the guide crosses or touches give no way and are passed over. On equal distances
    // the first one stays.
    if (way && (!nearest || way.value < nearest.segment.value)) nearest = { segment: way, targetId: node.id };
  }
  return nearest;
}

type Span = readonly [start: number, end: number];

/**
 * The smaller end comes first, so the value is above 0: for a span of 100 to 300, a position of 80
 * gives 80–100, and 310 gives 300–310.
 */
function wayTo(axis: 'x' | 'y', position: number, [start, end]: Span, cross: number): MeasuredSegment | null {
  if (position < start) return segment(axis, position, start, cross);
  return position > end ? segment(axis, end, position, cross) : null;
}

function spans(graph: SceneGraph, node: DesignNode, axis: 'x' | 'y'): { along: Span; across: Span } {
  const { x, y, width, height } = getAxisAlignedWorldBounds(node, graph);
  const [columns, rows]: [Span, Span] = [
    [x, x + width],
    [y, y + height],
  ];
  return axis === 'x' ? { along: columns, across: rows } : { along: rows, across: columns };
}

function* shownNodes(graph: SceneGraph, parent: DesignNode, deep: boolean): Generator<DesignNode> {
  for (const child of graph.getChildren(parent.id)) {
    // Skipping here also leaves out all that lies within a hidden node.
    if (!child.visible) continue;
    yield child;
    if (deep) yield* shownNodes(graph, child, deep);
  }
}
