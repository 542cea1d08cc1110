/*
 * Draws what is seen while vectors are made or changed: the node under edit with its points and
 * handles, the pen's path with its next curve, and the pencil's line. Each of the three exported
 * functions reads its own part of the editor's state and draws nothing where that is absent.
 * Points go through toScreen before drawing, so dots and handles keep their size at any zoom; only
 * the live shape is drawn under the node's matrix. Later drawing covers earlier, so points come
 * last. Paths live in CanvasKit's memory and must be deleted by hand.
 */
import { Matrix2D } from '#basics';
import {
  type Color,
  DEFAULT_SELECTION_THEME,
  HANDLE_DOT_RADIUS,
  handleKey,
  type Point,
  SECONDARY_OUTLINE_ALPHA,
  type TangentField,
  transformVectorNetwork,
  type VectorVertex,
  vectorNetworkToGeometry,
  vectorNetworkToPaths,
} from '#design/scene';
import { drawPath } from '#platform/drawing';
import { drawNodeContent } from '../../nodes/drawNodeContent';
import { drawPolygon } from '../drawPolygon';
import { fillWith, type OverlayContext, selectionColors, strokeWith, toScreen, WHITE } from '../OverlayContext';

/** The vector that is edited as it will look, with its points and the handles of those that are chosen. */
export function drawVectorEdit(context: OverlayContext): void {
  const { canvas, state } = context;
  const edit = state.nodeEditState;
  if (!edit?.vertices.length) return;
  // First, so that handles and points lie on top of it.
  drawLiveShape(context);
  const shown = verticesWithHandles(edit);
  const hovered = edit.hoveredHandleInfo;
  for (const [index, segment] of edit.segments.entries()) {
    for (const [field, vertexIndex] of ends(segment)) {
      const tangent = segment[field];
      // A tangent of zero has no handle: it would lie on the vertex itself.
      if (!shown.has(vertexIndex) || (!tangent.x && !tangent.y)) continue;
      const isSelected = edit.selectedHandles.has(handleKey(index, field));
      const isHovered = hovered?.segmentIndex === index && hovered.tangentField === field;
      drawTangent(
        context,
        edit.vertices[vertexIndex],
        tangent,
        isSelected ? 'selected' : isHovered ? 'hovered' : 'idle',
      );
    }
  }
  for (const [index, vertex] of edit.vertices.entries()) {
    const { x, y } = toScreen(context, vertex);
    canvas.drawCircle(x, y, 3, fillWith(context, edit.selectedVertexIndices.has(index) ? handleBlue : WHITE));
    canvas.drawCircle(x, y, 3, strokeWith(context, handleBlue));
  }
}

type Edit = NonNullable<OverlayContext['state']['nodeEditState']>;

/**
 * Pairs each tangent with the vertex it starts from, so that callers needn't treat the two ends
 * apart.
 */
function ends({ start, end }: Edit['segments'][number]): readonly (readonly [TangentField, number])[] {
  return [
    ['tangentStart', start],
    ['tangentEnd', end],
  ];
}

/** Chosen ones, those whose handles are chosen, and their neighbours. */
function verticesWithHandles({ segments, selectedVertexIndices, selectedHandles }: Edit): ReadonlySet<number> {
  // A copy, as the editor's own selection must not grow by what is added below.
  const chosen = new Set(selectedVertexIndices);
  for (const [index, segment] of segments.entries()) {
    for (const [field, vertex] of ends(segment)) if (selectedHandles.has(handleKey(index, field))) chosen.add(vertex);
  }
  // Neighbours go into a second set. Added to `chosen`, they would bring in their own neighbours
  // in turn, depending on the order of segments. With 0-1, 1-2 and 2-3 and vertex 1 chosen, 0, 1
  // and 2 are shown, but not 3.
  const shown = new Set(chosen);
  for (const { start, end } of segments) {
    if (chosen.has(start)) shown.add(end);
    if (chosen.has(end)) shown.add(start);
  }
  return shown;
}

/** It stays, whatever colour selections have. */
const handleBlue = DEFAULT_SELECTION_THEME.color;
const gray: Color = { r: 0.6, g: 0.6, b: 0.6, a: 1 };
const hoverBlue: Color = { r: 0.376, g: 0.647, b: 0.98, a: 1 };
const handleColors = { idle: gray, hovered: hoverBlue, selected: handleBlue };

type HandleLook = keyof typeof handleColors;

function drawTangent(context: OverlayContext, vertex: Point, tangent: Point, look: HandleLook): void {
  const { canvas } = context;
  const start = toScreen(context, vertex);
  // Tangents are offsets from their vertex, so they are added before the change to screen
  // coordinates.
  const { x, y } = toScreen(context, { x: vertex.x + tangent.x, y: vertex.y + tangent.y });
  canvas.drawLine(start.x, start.y, x, y, strokeWith(context, handleColors[look]));
  // A diamond 5 pixels wide, as a flat list of x and y.
  const corners = [x, y - 2.5, x + 2.5, y, x, y + 2.5, x - 2.5, y];
  const isIdle = look === 'idle';
  // The outline goes first and the filling covers its inner half: a width of 3 leaves a white rim
  // of 1.5 pixels around a handle that is hovered or selected.
  drawPolygon(context, corners, strokeWith(context, isIdle ? handleBlue : WHITE, { width: isIdle ? 1 : 3 }));
  drawPolygon(context, corners, fillWith(context, isIdle ? WHITE : handleColors[look]));
}

function drawLiveShape(context: OverlayContext): void {
  const { canvas, graph, renderer, state, space } = context;
  const edit = state.nodeEditState;
  const node = edit && graph.getNode(edit.nodeId);
  // The edit holds its vertices in the coordinates of the canvas, the node its network in its own.
  // Without an inverse there is no way between them, and the shape isn't drawn.
  const toNode = node && Matrix2D.invert(space.worldMatrix(node));
  if (!toNode) return;
  const vectorNetwork = transformVectorNetwork(toNode, edit);
  const fillGeometry = vectorNetworkToGeometry(vectorNetwork, node.fillGeometry);
  canvas.save();
  canvas.concat([...space.screenMatrix(node, state)]);
  // Draws a copy that takes its network and fill from the edit, so the graph's node stays
  // untouched. The stored stroke geometry is emptied, as it doesn't follow the edit.
  drawNodeContent(
    { renderer, canvas, graph, options: {} },
    { ...node, vectorNetwork, fillGeometry, strokeGeometry: [] },
  );
  for (const path of vectorNetworkToPaths(renderer.drawing, vectorNetwork)) {
    // The canvas is scaled by the zoom here, so a screen pixel measures 1 / zoom.
    canvas.drawPath(path, strokeWith(context, outlineGray, { pixel: 1 / state.zoom }));
    path.delete();
  }
  // Points and handles drawn after this are in screen coordinates and need the former matrix.
  canvas.restore();
}

const outlineGray: Color = { r: 0.698, g: 0.698, b: 0.698, a: 1 };

/** The path that the pen draws, and where its next line would run. */
export function drawPen(context: OverlayContext): void {
  const { canvas, renderer, state } = context;
  const { penState: pen, penCursorX, penCursorY } = state;
  if (!pen?.vertices.length) return;
  const { vertices, segments, dragTangent, leavingTangent = null, oppositeDragTangent } = pen;
  const { pendingClose, closingToFirst } = pen;
  const [first, last] = [vertices[0], vertices[vertices.length - 1]];
  const drawn = new renderer.drawing.PathBuilder();
  // Tangents become the control points of a cubic curve. A missing one puts its control point on
  // the end itself, and with both missing the curve is a straight line.
  const addCurve = (from: Point, leaving: Point | null, to: Point, arriving: Point | null) => {
    const at = (point: Point, tangent: Point | null) =>
      toScreen(context, { x: point.x + (tangent?.x ?? 0), y: point.y + (tangent?.y ?? 0) });
    const [start, one, two, end] = [at(from, null), at(from, leaving), at(to, arriving), at(to, null)];
    drawn.moveTo(start.x, start.y).cubicTo(one.x, one.y, two.x, two.y, end.x, end.y);
  };
  for (const { start, end, tangentStart, tangentEnd } of segments) {
    addCurve(vertices[start], tangentStart, vertices[end], tangentEnd);
  }
  // Takes the finished path out and leaves the builder empty, so that it can serve again for the
  // next curve below.
  const path = drawn.detach();
  // Broader and below the gray line, it leaves a dark rim on both sides.
  canvas.drawPath(path, strokeWith(context, { r: 0, g: 0, b: 0, a: 1 }, { width: 2 }));
  canvas.drawPath(path, strokeWith(context, outlineGray));
  path.delete();

  // Compared with null, as 0 is a place like any other.
  const cursor = penCursorX === null || penCursorY === null ? null : { x: penCursorX, y: penCursorY };
  // Closing runs from the last point to the first, where the dragged tangent arrives. Otherwise
  // the dragged tangent leaves the last point towards the cursor. Without a cursor, too, the band
  // is empty.
  if (pendingClose && vertices.length > 2) addCurve(last, leavingTangent, first, dragTangent);
  else if (cursor) addCurve(last, dragTangent, cursor, null);
  const band = drawn.detachAndDelete();
  canvas.drawPath(band, strokeWith(context, outlineGray));
  band.delete();

  for (const { start, end, tangentStart, tangentEnd } of segments) {
    drawPenHandle(context, vertices[start], tangentStart);
    drawPenHandle(context, vertices[end], tangentEnd);
  }
  if (dragTangent) {
    // While the path closes, the drag shapes the first point, else the one set last.
    const anchor = pendingClose ? first : last;
    drawPenHandle(context, anchor, dragTangent);
    // Unless the pen holds a separate one, the opposite handle mirrors the dragged one: (10, -4)
    // gives (-10, 4).
    drawPenHandle(context, anchor, oppositeDragTangent ?? { x: -dragTangent.x, y: -dragTangent.y });
  }
  // The first point grows from 3 to 5 pixels while the path is about to close on it.
  for (const [index, vertex] of vertices.entries()) drawVertex(context, vertex, closingToFirst && index === 0 ? 5 : 3);
}

function drawVertex(context: OverlayContext, vertex: VectorVertex, radius: number): void {
  const { x, y } = toScreen(context, vertex);
  context.canvas.drawCircle(x, y, radius, fillWith(context, WHITE));
  context.canvas.drawCircle(x, y, radius, strokeWith(context, selectionColors(context).color));
}

function drawPenHandle(context: OverlayContext, vertex: Point, tangent: Point): void {
  if (!tangent.x && !tangent.y) return;
  const { canvas } = context;
  const start = toScreen(context, vertex);
  const end = toScreen(context, { x: vertex.x + tangent.x, y: vertex.y + tangent.y });
  canvas.drawLine(
    start.x,
    start.y,
    end.x,
    end.y,
    strokeWith(context, selectionColors(context).color, { alpha: SECONDARY_OUTLINE_ALPHA }),
  );
  canvas.drawCircle(end.x, end.y, HANDLE_DOT_RADIUS, fillWith(context, WHITE));
  canvas.drawCircle(
    end.x,
    end.y,
    HANDLE_DOT_RADIUS,
    strokeWith(context, selectionColors(context).color, { alpha: SECONDARY_OUTLINE_ALPHA }),
  );
}

/** The line that the pencil draws, as wide as it will be. */
export function drawPencil(context: OverlayContext): void {
  const { canvas, renderer, state } = context;
  const { pencilState: pencil } = state;
  if (!pencil) return;
  const { StrokeCap, StrokeJoin } = renderer.drawing;
  const points = pencil.points.map((point) => toScreen(context, point));
  // The first point comes twice: once to move to, once as a line of no length, which the round
  // caps below turn into a dot.
  const path = drawPath(renderer.drawing, (line) => {
    // A press without any movement is a dot.
    for (const [k, { x, y }] of [points[0], ...points].entries()) k ? line.lineTo(x, y) : line.moveTo(x, y);
  });
  const paint = strokeWith(context, pencil.preview.color);
  // The weight is in units of the canvas but the points are already on the screen: 4 at zoom 2 is
  // 8 pixels wide.
  paint.setStrokeWidth(pencil.preview.weight * state.zoom);
  paint.setStrokeCap(StrokeCap.Round);
  paint.setStrokeJoin(StrokeJoin.Round);
  canvas.drawPath(path, paint);
  // Cap and join go back to CanvasKit's defaults, so that a later stroke with this same paint
  // doesn't get round ends.
  paint.setStrokeCap(StrokeCap.Butt);
  paint.setStrokeJoin(StrokeJoin.Miter);
  path.delete();
}
