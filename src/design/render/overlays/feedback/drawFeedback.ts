import {
  COMPONENT_COLOR,
  CONTAINER_HIGHLIGHT_ALPHA,
  DASHED_OUTLINE_ALPHA,
  type DesignNode,
  isRowOrColumn,
  MARQUEE_FILL_ALPHA,
  OUTLINE_DASH,
  rectToBounds,
  SNAP_COLOR,
  STRONG_OUTLINE_ALPHA,
} from '#design/scene';
import { drawNodeShape } from '../../shapes/NodeShape';
import {
  boundsOnScreen,
  componentTypes,
  fillWith,
  inNode,
  type OverlayContext,
  outlineColors,
  selectionColors,
  strokeWith,
  toScreen,
} from '../OverlayContext';

/** The node under the pointer. */
export function drawHoverHighlight(context: OverlayContext, node: DesignNode): void {
  const { color } = outlineColors(context, node);
  strokeShape(context, node, color, node.type === 'SECTION' ? 2 : 1);
}

/** The node that the code view speaks of. */
export function drawCodeFocus(context: OverlayContext, node: DesignNode): void {
  const color = componentTypes.has(node.type) ? COMPONENT_COLOR : selectionColors(context).color;
  inNode(context, node, () =>
    drawNodeShape(context.renderer, context.canvas, node, fillWith(context, color, CONTAINER_HIGHLIGHT_ALPHA)),
  );
  strokeShape(context, node, color, 1);
}

function strokeShape(context: OverlayContext, node: DesignNode, color: typeof COMPONENT_COLOR, width: number): void {
  const { renderer, canvas } = context;
  inNode(context, node, (pixel) => {
    const paint = strokeWith(context, color, { width: width * pixel });
    if (node.type === 'LINE') canvas.drawLine(0, 0, node.width, node.height, paint);
    else drawNodeShape(renderer, canvas, node, paint);
  });
}

/** The container whose children are edited. */
export function drawEnteredContainer(context: OverlayContext, node: DesignNode): void {
  drawBox(context, node, selectionColors(context).color, { alpha: DASHED_OUTLINE_ALPHA, dash: [4, 4] });
}

/** Where what is dragged would go. */
export function drawDropTarget(context: OverlayContext, node: DesignNode): void {
  drawBox(context, node, selectionColors(context).color, { alpha: STRONG_OUTLINE_ALPHA, width: 2 });
}

function drawBox(
  context: OverlayContext,
  node: DesignNode,
  color: typeof COMPONENT_COLOR,
  { alpha = 1, width = 1, dash }: { alpha?: number; width?: number; dash?: readonly [number, number] },
): void {
  inNode(context, node, (pixel) => {
    const dashes = dash && { dash: [dash[0] * pixel, dash[1] * pixel] as const };
    const paint = strokeWith(context, color, { alpha, width: width * pixel, ...dashes });
    context.canvas.drawRect4f(0, 0, node.width, node.height, paint);
  });
}

/** The auto layout in which the selection stands, and what stands in the one under the pointer. */
export function drawAutoLayoutOutlines(context: OverlayContext, hovered: DesignNode | undefined): void {
  const { graph, state } = context;
  const { selectedIds } = state;
  if (state.transforming || state.marquee) return;
  const [selectedId] = selectedIds;
  const selected = selectedIds.size === 1 ? graph.getNode(selectedId) : undefined;
  const parent = selected && graph.parentOf(selected);
  if (parent && isRowOrColumn(parent) && parent !== hovered) drawDashedBox(context, parent, parent);
  if (hovered && isRowOrColumn(hovered) && !selectedIds.has(hovered.id) && selectedIds.size <= 1) {
    drawChildOutlines(context, hovered);
  }
}

export function drawChildOutlines(context: OverlayContext, frame: DesignNode): void {
  for (const child of context.graph.getChildren(frame.id)) if (child.visible) drawDashedBox(context, child, frame);
}

function drawDashedBox(context: OverlayContext, node: DesignNode, owner: DesignNode): void {
  drawBox(context, node, outlineColors(context, owner).color, { dash: OUTLINE_DASH });
}

/** The rectangle with which layers are chosen. */
export function drawMarquee(context: OverlayContext): void {
  const { marquee } = context.state;
  if (!marquee || !(marquee.width > 0 && marquee.height > 0)) return;
  const { color } = selectionColors(context);
  const box = boundsOnScreen(context, rectToBounds(marquee));
  context.canvas.drawRect4f(...box, fillWith(context, color, MARQUEE_FILL_ALPHA));
  context.canvas.drawRect4f(...box, strokeWith(context, color));
}

/** The lines to which what is dragged has snapped. */
export function drawSnapGuides(context: OverlayContext): void {
  for (const { axis, position, from, to } of context.state.snapGuides) {
    const at = (along: number) =>
      toScreen(context, axis === 'x' ? { x: position, y: along } : { x: along, y: position });
    const [start, end] = [at(from), at(to)];
    context.canvas.drawLine(start.x, start.y, end.x, end.y, strokeWith(context, SNAP_COLOR));
  }
}

/** Where what is dragged would come into an auto layout. */
export function drawLayoutInsertIndicator(context: OverlayContext): void {
  const { layoutInsertIndicator: indicator } = context.state;
  if (!indicator) return;
  const { x, y, length, direction } = indicator;
  const start = toScreen(context, indicator);
  const end = toScreen(context, direction === 'HORIZONTAL' ? { x: x + length, y } : { x, y: y + length });
  const paint = strokeWith(context, selectionColors(context).color, { width: 2 });
  context.canvas.drawLine(start.x, start.y, end.x, end.y, paint);
}
