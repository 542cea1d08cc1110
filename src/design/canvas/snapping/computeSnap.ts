/*
 * Works out how far a dragged box has to shift to line up with something near it, and which lines
 * to show for that. `snapSources` gathers the guides, layout grid lines and neighbouring boxes,
 * and `computeSnap` measures a box against them. Both work in the coordinates of the canvas, so
 * grid lines are first mapped out of their frame. The sources are a snapshot: what changes in the
 * design later isn't in them.
 */
import { Matrix2D } from '#basics';
import type { Editor } from '#design/editor';
import {
  getAxisAlignedWorldBounds,
  getWorldMatrix,
  layoutGridLines,
  MOVE_SNAP_THRESHOLD,
  type Point,
  type Rect,
  type SnapLine,
  snapToObjects,
} from '#design/scene';

export interface Snap {
  /** What puts the box in line. */
  readonly correction: Point;
  readonly guides: readonly SnapLine[];
}

/** All that the boxes of one drag can be put in line with, gathered once. */
export interface SnapSources {
  readonly excludedIds: ReadonlySet<string>;
  readonly boxes: readonly (Rect & { readonly id: string })[];
  readonly lines: readonly SnapLine[];
}

/** What lies beside the moving layers in their parent, and the guides there. */
export function snapSources({ graph, state }: Editor, parentId: string, excludedIds: ReadonlySet<string>): SnapSources {
  // Hidden layers are left out, and so are the moving ones, which would otherwise snap to their
  // own old places.
  const boxes = graph
    .getChildren(parentId)
    .filter(({ id, visible }) => visible && !excludedIds.has(id))
    .map((node) => ({ id: node.id, ...getAxisAlignedWorldBounds(node, graph) }));
  const guides = (graph.getNode(state.currentPageId)?.guides ?? []).map(({ axis, position }) => ({
    kind: 'canvas-guide',
    axis,
    position,
    from: -endless,
    to: endless,
  }));
  const parent = graph.getNode(parentId);
  // Only the direct parent gives grid lines, and a page gives none.
  const grid = parent && parent.type !== 'CANVAS' ? gridLinesOf(parent) : [];
  return { excludedIds, boxes, lines: [...guides, ...grid] };

  function gridLinesOf(node: NonNullable<typeof parent>): SnapLine[] {
    const matrix = getWorldMatrix(node, graph);
    return node.layoutGrids.flatMap((each) =>
      layoutGridLines(node, each).flatMap(({ axis, position }) => {
        // A grid line is known only by its position within the frame, so it is drawn out to both
        // edges, and the two ends are then mapped to the canvas.
        const ends =
          axis === 'x'
            ? [
                { x: position, y: 0 },
                { x: position, y: node.height },
              ]
            : [
                { x: 0, y: position },
                { x: node.width, y: position },
              ];
        const [start, end] = ends.map((point) => Matrix2D.mapPoint(matrix, point));
        // An empty list makes `flatMap` drop a line that came out slanted.
        return uprightLine(start, end) ?? [];
      }),
    );
  }
}

const endless = 1_000_000;

/**
 * The axis is judged anew from the mapped ends: in a frame turned by 90 degrees, a line that was
 * upright lies flat and now snaps the other axis. At 30 degrees it fits neither, and the answer is
 * null.
 */
function uprightLine(start: Point, end: Point): SnapLine | null {
  const line = (axis: 'x' | 'y', across: 'x' | 'y') => ({
    kind: 'layout-guide',
    axis,
    position: start[axis],
    from: Math.min(start[across], end[across]),
    to: Math.max(start[across], end[across]),
  });
  if (Math.abs(start.x - end.x) <= 1e-6) return line('x', 'y');
  return Math.abs(start.y - end.y) <= 1e-6 ? line('y', 'x') : null;
}

/** On each axis by itself, guides come before other layers, and those before whole pixels. */
export function computeSnap({ state }: Editor, box: Rect, { excludedIds, boxes, lines }: SnapSources): Snap {
  const { objects, pixelGrid } = state.snappingPreferences;
  // The threshold counts in screen pixels, so at zoom 2 the reach on the canvas is half of it. The
  // lower bound keeps a zoom of 0 from dividing by zero.
  const reach = MOVE_SNAP_THRESHOLD / Math.max(state.zoom, Number.EPSILON);
  // The preference turns off other layers only; guides and grid lines are still tried.
  const byObjects = objects ? snapToObjects(excludedIds, box, boxes, reach) : { dx: 0, dy: 0, guides: [] };
  const guides: SnapLine[] = [];
  const correct = (axis: 'x' | 'y', size: number, objectOffset: number): number => {
    // Both edges and the middle can snap: a box at 10 with a size of 40 offers 10, 30 and 50.
    const places = [box[axis], box[axis] + size / 2, box[axis] + size];
    const nearest = nearestLine(lines, axis, places, reach);
    const ofObjects = byObjects.guides.filter((line) => line.axis === axis);
    guides.push(...(nearest ? [nearest.line] : ofObjects));
    if (nearest) return nearest.offset;
    if (ofObjects.length) return objectOffset;
    // Only the near edge is rounded: 10.4 is corrected by -0.4, and a fractional size leaves the
    // far edge between pixels.
    return pixelGrid ? Math.round(box[axis]) - box[axis] : 0;
  };
  const correction = { x: correct('x', box.width, byObjects.dx), y: correct('y', box.height, byObjects.dy) };
  return { correction, guides: joined(guides) };
}

function nearestLine(lines: readonly SnapLine[], axis: 'x' | 'y', places: readonly number[], reach: number) {
  let nearest: { line: SnapLine; offset: number } | undefined;
  for (const line of lines) {
    if (line.axis !== axis) continue;
    for (const place of places) {
      const offset = line.position - place;
      // The offset keeps its sign, as it is added to the box: for places 10, 30 and 50, a line at
      // 52 gives 2. A line exactly at the reach doesn't count, and of equally near ones the first
      // stays, so guides win over grid lines.
      if (Math.abs(offset) < Math.abs(nearest?.offset ?? reach)) nearest = { line, offset };
    }
  }
  return nearest;
}

/** Lines that lie on each other are one. */
function joined(lines: readonly SnapLine[]): SnapLine[] {
  const byPlace = new Map<string, SnapLine>();
  for (const line of lines) {
    const key = `${line.axis} ${line.position}`;
    const { from, to } = byPlace.get(key) ?? line;
    // Kind and position come from the first line at a place, and the span grows over any gap: 0 to
    // 40 and 60 to 90 become 0 to 90.
    byPlace.set(key, { ...(byPlace.get(key) ?? line), from: Math.min(from, line.from), to: Math.max(to, line.to) });
  }
  return [...byPlace.values()];
}
