/*
 * Builds a path in `penState` from clicks and drags, and turns it into a vector node on commit.
 * Each new vertex adds the segment that leads to it, and a drag then shapes the handles on both
 * sides of the active vertex. That is the last vertex, or the first one while the path is about to
 * close. Commit and cancel both clear the state and go back to the select tool, though a commit
 * with fewer than two vertices only clears it.
 */
import type { PenState } from '#design/render';
import type { Point, VectorNetwork, VectorSegment } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { createPathVector } from './createPathVector';
import { inkStrokeOn } from './inkOn';

export interface DragTangentOptions {
  readonly oppositeTangent?: Point;
  /** Turns only as far as the other side of the vertex lets it. */
  readonly constrainToOpposite?: boolean;
  /**
   * Left out, the other side is kept just while the path is closing.
   */
  readonly keepOpposite?: boolean;
}

/** Paths that are set vertex by vertex, with handles that are dragged out of them. */
export function createPen(context: EditorContext) {
  const { store, setActiveTool, setSelectedIds, requestRender, requestRepaint } = context;

  // Merges what the callback returns into the current state, and does nothing when no path is
  // under way. Callers that need only a repaint pass `requestRepaint`.
  function change(changed: (pen: PenState) => Partial<PenState>, draw = requestRender): void {
    const { penState } = context.state;
    if (!penState) return;
    store.setState({ penState: { ...penState, ...changed(penState) } });
    draw();
  }

  function drop(): void {
    store.setState({ penState: null, undonePens: [], penCursorX: null, penCursorY: null });
  }

  return {
    penAddVertex(x: number, y: number): void {
      const { penState } = context.state;
      // The top of the undo stack at this moment is stored in `setAfter`, which gets one entry for
      // each vertex added here.
      const done = context.undo.peekUndo();
      store.setState({ undonePens: [] });
      if (!penState) {
        const handles = { dragTangent: null, oppositeDragTangent: null, pendingClose: false, closingToFirst: false };
        store.setState({ penState: { vertices: [{ x, y }], setAfter: [done], segments: [], ...handles } });
        requestRender();
        return;
      }
      // With two vertices set, the third adds segment 1 to 2, which starts with the handle dragged
      // out of vertex 1. Its end handle is zero until a drag at the new vertex sets it through
      // `withOpposite`.
      change(({ vertices, setAfter = [], segments, dragTangent }) => ({
        vertices: [...vertices, { x, y }],
        setAfter: [...setAfter, done],
        segments: [...segments, segment(vertices.length - 1, vertices.length, dragTangent)],
        dragTangent: null,
        oppositeDragTangent: null,
        pendingClose: false,
      }));
    },

    /** The handle as it is dragged, from the vertex. */
    penSetDragTangent(x: number, y: number, options: DragTangentOptions = {}): void {
      change((pen) => {
        const closing = isClosing(pen);
        const opposite = options.oppositeTangent ??
          pen.oppositeDragTangent ??
          pen.segments.at(-1)?.tangentEnd ?? { x: -x, y: -y };
        const handle = options.constrainToOpposite ? alongOpposite({ x, y }, opposite) : { x, y };
        // When the other side isn't kept it mirrors the dragged handle, so (10, 4) gives (-10, -4)
        // and the vertex counts as mirrored in angle and length. A kept side leaves only the angle
        // in common if constrained, and nothing otherwise.
        const isKept = options.keepOpposite ?? closing;
        const other = isKept ? opposite : { x: -handle.x, y: -handle.y };
        const broken = options.constrainToOpposite ? 'ANGLE' : 'NONE';
        const active = activeIndex(pen);
        const vertex = { ...pen.vertices[active], handleMirroring: isKept ? broken : 'ANGLE_AND_LENGTH' } as const;
        return {
          dragTangent: handle,
          oppositeDragTangent: other,
          vertices: pen.vertices.with(active, vertex),
          segments: withOpposite(pen.segments, other, closing),
        };
      });
    },
    penSetClosingToFirst: (closingToFirst: boolean) => change(() => ({ closingToFirst })),
    penSetPendingClose: (pendingClose: boolean) =>
      change((pen) => {
        // Repeating the same value must change nothing, since the lines below would overwrite the
        // handle that was put aside in `leavingTangent`.
        if (pendingClose === pen.pendingClose) return {};
        // On the way to closing, the handle of the last vertex is put aside and `dragTangent`
        // becomes the one that arrives at the first vertex. Turning back restores it.
        const dragTangent = pendingClose ? arrivingTangent(pen) : (pen.leavingTangent ?? null);
        return { pendingClose, dragTangent, leavingTangent: pen.dragTangent, oppositeDragTangent: null };
      }, requestRepaint),
    // Handles are offsets from their vertex, so they move along without being touched.
    penSetKnotPosition: (x: number, y: number) =>
      change((pen) => {
        const active = activeIndex(pen);
        return { vertices: pen.vertices.with(active, { ...pen.vertices[active], x, y }) };
      }),

    penCommit(closed: boolean, parentId: string = context.state.currentPageId): string | null {
      const pen = context.state.penState;
      // The state is cleared even if the path turns out too short, so `pen` has to be read before.
      drop();
      if (!pen || pen.vertices.length < 2) return null;
      const { vertices, resumedFills = [], resumedStrokes = [inkStrokeOn(context, parentId)] } = pen;
      const last = segment(vertices.length - 1, 0, pen.leavingTangent, pen.dragTangent);
      // Three vertices have segments 0 to 1 and 1 to 2. Closing adds 2 to 0, and the region's loop
      // becomes [0, 1, 2].
      const segments = closed && isClosing(pen) ? [...pen.segments, last] : pen.segments;
      const regions: VectorNetwork['regions'] = closed
        ? [{ windingRule: 'NONZERO', loops: [segments.map((_, k) => k)] }]
        : [];
      const style = { name: 'Vector', fills: resumedFills, strokes: resumedStrokes };
      const id = createPathVector(context, parentId, { vertices, segments, regions }, style);
      if (id) setSelectedIds(new Set([id]));
      setActiveTool('SELECT');
      requestRender();
      return id;
    },
    penCancel(): void {
      drop();
      setActiveTool('SELECT');
      requestRender();
    },
  };
}

const none: Point = { x: 0, y: 0 };

function segment(start: number, end: number, from?: Point | null, to?: Point | null): VectorSegment {
  return { start, end, tangentStart: from ?? none, tangentEnd: to ?? none };
}

function isClosing({ pendingClose, vertices }: PenState): boolean {
  // Two vertices would only go back along the same pair, so closing takes at least three.
  return pendingClose && vertices.length > 2;
}

function activeIndex(pen: PenState): number {
  return isClosing(pen) ? 0 : pen.vertices.length - 1;
}

/** The line comes into a smooth first vertex as it left it. */
function arrivingTangent({ vertices: [first], segments: [leaving] }: PenState): Point | null {
  if (first.handleMirroring !== 'ANGLE_AND_LENGTH' || !leaving) return null;
  const { x, y } = leaving.tangentStart;
  return { x: -x, y: -y };
}

/** The part of the handle that points away from the opposite one. */
function alongOpposite({ x, y }: Point, opposite: Point): Point {
  const length = Math.hypot(opposite.x, opposite.y);
  // An opposite handle of almost no length has no direction to follow, and dividing by its length
  // would blow up.
  if (length <= 1e-6) return { x, y };
  const [dx, dy] = [-opposite.x / length, -opposite.y / length];
  // Opposite (-10, 0) points the handle along (1, 0): a drag to (6, 8) gives (6, 0), and one to
  // (-3, 5) gives a reach of 0 instead of turning over.
  const reach = Math.max(0, x * dx + y * dy);
  return { x: dx * reach, y: dy * reach };
}

/** Gives the handle on the other side of the active vertex to the segment there. */
function withOpposite(segments: readonly VectorSegment[], tangent: Point, closing: boolean): readonly VectorSegment[] {
  if (!segments.length) return segments;
  const index = closing ? 0 : segments.length - 1;
  // While closing, the active vertex is the first one, where segment 0 normally starts. If that
  // segment runs the other way, its end lies there. Otherwise the last segment ends at the active
  // vertex.
  const field = closing && segments[0].start === 0 ? 'tangentStart' : 'tangentEnd';
  return segments.with(index, { ...segments[index], [field]: tangent });
}
