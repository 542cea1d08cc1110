import { inEighths } from '#basics';
import type { Editor } from '#design/editor';
import { PENCIL_TOLERANCE, type Point, VERTEX_HIT_RADIUS } from '#design/scene';
import { isDrag } from '#platform';
import { containerForPoints } from '../hits/containersAt';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';
import { placeInLayout } from './layoutSlots';

type Mode = 'default' | 'continuous' | 'independent';

/** Sets a vertex of the pen's path, out of which a handle is dragged; on the first one, the path is closed. */
export function startPenDrag(editor: Editor, start: CanvasPointer): CanvasDrag {
  const { penState, zoom } = editor.state;
  const place = vertexPlace(editor, start);
  // No line leads on from the new vertex while its handle is dragged.
  editor.store.setState({ penCursorX: null, penCursorY: null });
  const first = isOnFirstVertex(editor, start) ? editor.state.penState?.vertices[0] : undefined;
  editor.penSetPendingClose(first !== undefined);
  if (first) editor.penSetClosingToFirst(true);
  else editor.penAddVertex(place.x, place.y);
  // With Shift the vertex may lie beside the pointer, whose own way counts.
  let origin: Point = first ?? (start.shift ? start : place);
  let mode: Mode = 'default';
  let frozen: Point | undefined;
  /** While Space is held the vertex itself moves. */
  let moved: { readonly from: Point; readonly vertex: Point } | undefined;
  let last: Point = start;
  let press: Point = start;
  /** A click sets a corner, also once the vertex was moved. */
  let hasHandle = false;

  const activeVertex = (): Point => {
    const pen = editor.state.penState;
    return (pen?.pendingClose && pen.vertices.length > 2 ? pen.vertices[0] : pen?.vertices.at(-1)) ?? origin;
  };
  const closingTangent = (): Point | undefined => {
    const pen = editor.state.penState;
    const [segment] = pen?.segments ?? [];
    if (!pen?.pendingClose || !segment) return undefined;
    return segment.start === 0 ? segment.tangentStart : segment.tangentEnd;
  };

  return {
    draws: true,
    move(pointer) {
      last = pointer;
      if (moved) {
        const { from, vertex } = moved;
        editor.penSetKnotPosition(vertex.x + pointer.x - from.x, vertex.y + pointer.y - from.y);
        return;
      }
      hasHandle ||= isDrag((pointer.x - press.x) * zoom, (pointer.y - press.y) * zoom, start.isFinger);
      if (!hasHandle) return;
      const end = pointer.shift ? heldFrom(origin, pointer) : pointer;
      const handle = { x: end.x - origin.x, y: end.y - origin.y };
      const next: Mode = pointer.meta || pointer.control ? 'continuous' : pointer.alt ? 'independent' : 'default';
      if (next === 'default') frozen = undefined;
      else if (next !== mode) frozen ??= closingTangent() ?? editor.state.penState?.segments.at(-1)?.tangentEnd;
      mode = next;
      const opposite = mode === 'default' ? closingTangent() : frozen;
      const keepsOther = mode !== 'default' || opposite !== undefined;
      editor.penSetDragTangent(handle.x, handle.y, {
        ...(opposite && { oppositeTangent: opposite }),
        ...(keepsOther && { keepOpposite: true }),
        ...(mode === 'continuous' && { constrainToOpposite: true }),
      });
    },
    commit() {
      if (editor.state.penState?.pendingClose) finishPath(editor, true);
    },
    cancel() {
      editor.store.setState({ penState });
      editor.requestRender();
    },
    holdSpace(isHeld) {
      if (isHeld) moved ??= { from: last, vertex: activeVertex() };
      else if (moved) {
        const vertex = activeVertex();
        const [dx, dy] = [vertex.x - moved.vertex.x, vertex.y - moved.vertex.y];
        origin = { x: origin.x + dx, y: origin.y + dy };
        press = { x: press.x + dx, y: press.y + dy };
        moved = undefined;
      }
      return true;
    },
  };
}

/** Leaves the path as a layer, in whatever holds all of it. */
export function finishPath(editor: Editor, isClosed: boolean): void {
  const { vertices = [] } = editor.state.penState ?? {};
  if (isClosed) editor.penSetPendingClose(true);
  leaveLine(editor, vertices, (parentId) => editor.penCommit(isClosed, parentId));
}

function leaveLine(editor: Editor, points: readonly Point[], commit: (parentId: string) => string | null): void {
  const parentId = containerForPoints(editor, points);
  const takePlace = points.length ? placeInLayout(editor, parentId, points[0]) : () => {};
  editor.recordStep('Create vector', () => {
    const id = commit(parentId);
    if (id) takePlace(id);
  });
}

/** Whether a press there would close the path: near its first vertex, or where the new one would lie on that. */
export function isOnFirstVertex(editor: Editor, pointer: PressedPlace): boolean {
  const { penState, zoom } = editor.state;
  const { vertices = [] } = penState ?? {};
  const [first] = vertices;
  const isNear = ({ x, y }: Point) => Math.hypot(x - first.x, y - first.y) < VERTEX_HIT_RADIUS / zoom;
  return vertices.length > 2 && (isNear(pointer) || isNear(vertexPlace(editor, pointer)));
}

/** Where a press sets the next vertex: with Shift in steps of 45° from the last one. */
export function vertexPlace({ state }: Editor, pointer: PressedPlace): Point {
  const last = state.penState?.vertices.at(-1);
  const { x, y } = state.snappingPreferences.pixelGrid
    ? { x: Math.round(pointer.x), y: Math.round(pointer.y) }
    : pointer;
  return pointer.shift && last ? heldFrom(last, { x, y }) : { x, y };
}

type PressedPlace = Pick<CanvasPointer, 'x' | 'y' | 'shift'>;

function heldFrom(start: Point, place: Point): Point {
  const [x, y] = inEighths([start.x, start.y], [place.x, place.y]);
  return { x, y };
}

/** Draws by hand, and straight with Shift. The line comes into whatever holds all of it. */
export function startPencilDrag(editor: Editor, start: CanvasPointer): CanvasDrag {
  const begin = () => editor.pencilBegin(start.x, start.y, containerForPoints(editor, [start]));
  begin();
  return {
    draws: true,
    isLine: true,
    movesAtOnce: true,
    move: ({ x, y, shift }) => editor.pencilAddPoint(x, y, shift),
    commit() {
      const { pencilState, zoom } = editor.state;
      const points = pencilState?.points ?? [];
      // A pen that only taps trembles.
      const isTap = points.every(({ x, y }) => Math.hypot(x - start.x, y - start.y) * zoom <= PENCIL_TOLERANCE);
      if (isTap && start.isFinger) {
        // The hand often touches the screen before the pen does.
        editor.pencilCancel();
        return;
      }
      // A dot is the shortest line that shows.
      if (isTap) {
        begin();
        editor.pencilAddPoint(start.x + 1 / zoom, start.y);
      }
      leaveLine(editor, editor.state.pencilState?.points ?? [], editor.pencilCommit);
    },
    cancel: editor.pencilCancel,
  };
}
