/*
 * Changes the places, turns and mirrorings of layers, each command as one recorded step. Distances
 * are measured on the canvas: a layer's upright box becomes a span along the chosen axis, and the
 * distance it has to go is turned into the directions of its parent before it is written.
 * Aligning, distributing and setting gaps share these spans. Only layers that auto layout doesn't
 * place can be distributed or given gaps, and one such command does nothing when a single layer
 * among them isn't free.
 */
import {
  type DesignNode,
  getAxisAlignedWorldBounds,
  type Point,
  type Rect,
  roundTo,
  towardsContainer,
  turnUpsideDown,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import type { NodeUpdates } from '../update/createNodeUpdates';
import { writeLayer } from '../update/writeLayer';

export type AlignAxis = 'horizontal' | 'vertical';
export type AlignMode = 'min' | 'center' | 'max';

/** Turns, mirrors, aligns and spreads layers. */
export function createArranging(
  context: EditorContext,
  { updateNodeWithUndo }: Pick<NodeUpdates, 'updateNodeWithUndo'>,
) {
  const { recordStep } = context;

  /** By a way on the canvas. False where the layer's parent is pressed flat. */
  function moveOnCanvas(node: DesignNode, way: Point): boolean {
    const { graph } = context;
    const moved = towardsContainer(graph.parentOf(node), graph, way);
    if (moved) writeLayer(graph, node.id, { x: node.x + moved.x, y: node.y + moved.y });
    return moved !== null;
  }

  // A layer without a parent counts as free, as does one in a parent without auto layout.
  const isFree = (node: DesignNode) =>
    node.layoutPositioning === 'ABSOLUTE' || (context.graph.parentOf(node)?.layoutMode ?? 'NONE') === 'NONE';

  /** The free layers with their boxes on the canvas, in order; null when some aren't free. */
  function spansOf(ids: Iterable<string>, axis: AlignAxis): Span[] | null {
    const nodes = context.graph.getNodes(ids);
    if (!nodes.every(isFree)) return null;
    const spans = nodes.map((node) => spanOf(node, getAxisAlignedWorldBounds(node, context.graph), axis));
    // Layers that begin at the same place are ordered by id, so that the result doesn't hang on
    // the order of selection.
    return spans.sort((a, b) => a.min - b.min || (a.node.id < b.node.id ? -1 : 1));
  }

  /** Puts one after another, with the gap between them. */
  function spread(spans: readonly Span[], axis: AlignAxis, gap: number): void {
    // The first span sets the start and so stays where it is. A layer that can't be moved takes up
    // no room, and the next one gets its place.
    let next = spans[0].min;
    for (const { node, min, max } of spans) if (moveOnCanvas(node, along(axis, next - min))) next += max - min + gap;
  }

  function selectionSpacing(ids: Iterable<string>): { axis: AlignAxis; gaps: number[] } | null {
    const all = [...ids];
    for (const axis of ['horizontal', 'vertical'] as const) {
      const spans = spansOf(all, axis);
      if (!spans || spans.length < 2) return null;
      const pairs = spans.slice(1).map((span, k) => [spans[k], span] as const);
      // Sorted neighbours make a row when the second begins at or after the end of the first and
      // both overlap, or at least touch, across the axis. Spans of 0 to 10 and 15 to 35 have a gap
      // of 5; touching ones have 0.
      const isRow = ([a, b]: (typeof pairs)[number]) =>
        b.min >= a.max && b.crossMin <= a.crossMax && b.crossMax >= a.crossMin;
      if (pairs.every(isRow)) return { axis, gaps: pairs.map(([a, b]) => b.min - a.max) };
    }
    return null;
  }

  function alignNodes(ids: readonly string[], axis: AlignAxis, mode: AlignMode): void {
    const { graph } = context;
    const nodes = graph.getNodes(ids);
    if (nodes.length < 2) {
      for (const node of nodes) alignInFrame(node, axis, mode);
      return;
    }
    const spans = nodes.map((node) => spanOf(node, getAxisAlignedWorldBounds(node, graph), axis));
    const min = Math.min(...spans.map((span) => span.min));
    const max = Math.max(...spans.map((span) => span.max));
    recordStep('Align', () => {
      for (const { node, min: start, max: end } of spans) {
        // To centre a layer from 10 to 30 between 0 and 100, its start belongs at (0 + 100 - 20) /
        // 2 = 40, a distance of 30.
        const distance = placed(mode, min, max, end - start) - start;
        if (Math.abs(distance) >= noticeable) moveOnCanvas(node, along(axis, distance));
      }
    });
  }

  // Works in the frame's own coordinates, from 0 to its size, and so takes no account of how the
  // layer is turned. Layers right on a page are left alone, as a page has no edges to align to.
  function alignInFrame(node: DesignNode, axis: AlignAxis, mode: AlignMode): void {
    const { graph } = context;
    const parent = graph.parentOf(node);
    if (!parent || parent.type === 'CANVAS') return;
    const [position, size] = axis === 'horizontal' ? (['x', 'width'] as const) : (['y', 'height'] as const);
    recordStep(
      'Align',
      () => void writeLayer(graph, node.id, { [position]: placed(mode, 0, parent[size], node[size]) }),
    );
  }

  return {
    flipNodes: (ids: readonly string[], axis: AlignAxis) =>
      recordStep('Flip', () => {
        for (const node of context.graph.getNodes(ids))
          writeLayer(context.graph, node.id, axis === 'horizontal' ? { flipX: !node.flipX } : turnUpsideDown(node));
      }),
    rotateNodes: (ids: readonly string[], degrees: number) =>
      recordStep('Rotate', () => {
        // The remainder of a negative number is negative in JavaScript, so 360 is added before the
        // second one: 0 - 90 becomes 270, and the rotation stays from 0 up to 360.
        for (const node of context.graph.getNodes(ids))
          writeLayer(context.graph, node.id, { rotation: (((node.rotation + degrees) % 360) + 360) % 360 });
      }),

    alignNodes,
    /** Several layers to each other, one to its frame. Answers whether there was something to do. */
    alignToParent(axis: AlignAxis, mode: AlignMode): boolean {
      const { graph, state } = context;
      const nodes = graph.getNodes(state.selectedIds).filter(({ locked }) => !locked);
      if (nodes.length > 1)
        alignNodes(
          nodes.map(({ id }) => id),
          axis,
          mode,
        );
      if (nodes.length !== 1) return nodes.length > 1;
      const [node] = nodes;
      const parent = graph.parentOf(node);
      if (!parent || parent.type === 'CANVAS') return false;
      // Unlike the frame alignment above, this compares the boxes as they are seen on the canvas,
      // turned layers included.
      const outer = spanOf(parent, getAxisAlignedWorldBounds(parent, graph), axis);
      const inner = spanOf(node, getAxisAlignedWorldBounds(node, graph), axis);
      const way = placed(mode, outer.min, outer.max, inner.max - inner.min) - inner.min;
      if (Math.abs(way) < noticeable) return false;
      // Where the parent is pressed flat there is no way back into its directions, and the
      // distance is used as it is.
      const { x, y } = towardsContainer(parent, graph, along(axis, way)) ?? along(axis, way);
      updateNodeWithUndo(node.id, { x: roundTo(node.x + x, 2), y: roundTo(node.y + y, 2) }, 'Align to parent');
      return true;
    },

    canDistributeNodes(ids: readonly string[]): boolean {
      const nodes = context.graph.getNodes(ids);
      return nodes.length >= 3 && nodes.every(isFree);
    },
    /** The outer layers stay, and what is free lies evenly between all. */
    distributeNodes(ids: readonly string[], axis: AlignAxis): void {
      const spans = spansOf(ids, axis);
      if (!spans || spans.length < 3) return;
      const filled = spans.reduce((sum, { min, max }) => sum + max - min, 0);
      // Layers of 20, 30 and 10 between 0 and 100 leave 40, which makes two gaps of 20. Where
      // layers overlap by more than they leave free, the gap is below zero.
      const free = spans[spans.length - 1].max - spans[0].min - filled;
      recordStep('Distribute', () => spread(spans, axis, free / (spans.length - 1)));
    },

    /** The gaps between layers that lie in a row or a column; null when they don't. */
    selectionSpacing,
    setSelectionSpacing(ids: readonly string[], gap: number): void {
      const axis = selectionSpacing(ids)?.axis;
      const spans = axis && spansOf(ids, axis);
      if (spans) recordStep('Change spacing', () => spread(spans, axis, gap));
    },
  };
}

/** Turned layers are never exactly where they were worked out to be. */
const noticeable = 1e-6;

/**
 * A layer's extent along the chosen axis, and across it for telling rows from columns.
 */
interface Span {
  readonly node: DesignNode;
  readonly min: number;
  readonly max: number;
  readonly crossMin: number;
  readonly crossMax: number;
}

function spanOf(node: DesignNode, { x, y, width, height }: Rect, axis: AlignAxis): Span {
  const across = { min: x, max: x + width };
  const down = { min: y, max: y + height };
  const [main, cross] = axis === 'horizontal' ? [across, down] : [down, across];
  return { node, ...main, crossMin: cross.min, crossMax: cross.max };
}

function placed(mode: AlignMode, min: number, max: number, size: number): number {
  if (mode === 'min') return min;
  return mode === 'max' ? max - size : (min + max - size) / 2;
}

function along(axis: AlignAxis, distance: number): Point {
  return axis === 'horizontal' ? { x: distance, y: 0 } : { x: 0, y: distance };
}
