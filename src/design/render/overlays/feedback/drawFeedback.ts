/*
 * Draws the marks that answer the pointer, a drag or the code view. Marks of a node are drawn
 * through `inNode` in its own coordinates, so they follow its place and rotation, and `pixel`
 * keeps their lines equally wide at any zoom. The marquee and the snap guides belong to no node;
 * their points are turned into screen coordinates first and need no such factor.
 */
import {
  COMPONENT_COLOR,
  CONTAINER_HIGHLIGHT_ALPHA,
  type Color,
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
import { boxOf } from '../../shapes/roundedRects';
import {
  boundsOnScreen,
  componentTypes,
  fillWith,
  inNode,
  type OverlayContext,
  outlineColors,
  type StrokeLook,
  selectionColors,
  toScreen,
} from '../OverlayContext';
import { strokeBox, strokeLine, strokeShape } from '../strokeOnPixels';

/** The node under the pointer. */
export function drawHoverHighlight(context: OverlayContext, node: DesignNode): void {
  const { color } = outlineColors(context, node);
  inNode(context, node, (pixel) =>
    strokeShape(context, node, color, { width: node.type === 'SECTION' ? 2 : 1, pixel }),
  );
}

/** The node that the code view speaks of. */
export function drawCodeFocus(context: OverlayContext, node: DesignNode): void {
  // Only the node's own type counts here, unlike in `outlineColors`: a plain frame inside a
  // component gets the colour of the selection.
  const color = componentTypes.has(node.type) ? COMPONENT_COLOR : selectionColors(context).color;
  inNode(context, node, (pixel) => {
    // `fillWith` hands out the renderer's one shared fill paint, so it has to be used before
    // something else sets its colour.
    drawNodeShape(context.renderer, context.canvas, node, fillWith(context, color, CONTAINER_HIGHLIGHT_ALPHA));
    strokeShape(context, node, color, { pixel });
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

function drawBox(context: OverlayContext, node: DesignNode, color: Color, look: StrokeLook): void {
  inNode(context, node, (pixel) => strokeBox(context, boxOf(node), color, { ...look, pixel }));
}

/** The auto layout in which the selection stands, and what stands in the one under the pointer. */
export function drawAutoLayoutOutlines(context: OverlayContext, hovered: DesignNode | undefined): void {
  const { graph, state } = context;
  const { selectedIds } = state;
  if (state.transforming || state.marquee) return;
  const [selectedId] = selectedIds;
  // The first id stands for the selection only when it is the only one; with several layers
  // selected, no parent is outlined.
  const selected = selectedIds.size === 1 ? graph.getNode(selectedId) : undefined;
  const parent = selected && graph.parentOf(selected);
  // A hovered parent is left out, as it has the hover highlight already.
  if (parent && isRowOrColumn(parent) && parent !== hovered) drawDashedBox(context, parent, parent);
  // The children show only for an auto layout that isn't selected itself, and with at most one
  // layer selected.
  if (hovered && isRowOrColumn(hovered) && !selectedIds.has(hovered.id) && selectedIds.size <= 1) {
    drawChildOutlines(context, hovered);
  }
}

/**
 * The colour is the frame's and not the child's, so all outlines in a frame match even if one
 * child is a component.
 */
export function drawChildOutlines(context: OverlayContext, frame: DesignNode): void {
  for (const child of context.graph.getChildren(frame.id)) if (child.visible) drawDashedBox(context, child, frame);
}

function drawDashedBox(context: OverlayContext, node: DesignNode, owner: DesignNode): void {
  drawBox(context, node, outlineColors(context, owner).color, { dash: OUTLINE_DASH });
}

/** The rectangle with which layers are chosen. */
export function drawMarquee(context: OverlayContext): void {
  const { marquee } = context.state;
  // A click without a drag has no area and draws nothing; sizes that are negative or not a number
  // fail this test as well.
  if (!marquee || !(marquee.width > 0 && marquee.height > 0)) return;
  const { color } = selectionColors(context);
  const box = boundsOnScreen(context, rectToBounds(marquee));
  context.canvas.drawRect4f(...box, fillWith(context, color, MARQUEE_FILL_ALPHA));
  strokeBox(context, box, color);
}

/** The lines to which what is dragged has snapped. */
export function drawSnapGuides(context: OverlayContext): void {
  for (const { axis, position, from, to } of context.state.snapGuides) {
    // On axis "x" the position is an x, so the line stands upright and `from` and `to` are
    // heights. Position 100 from 20 to 80 joins (100, 20) and (100, 80), which at a zoom of 2
    // without panning are (200, 40) and (200, 160).
    const at = (along: number) =>
      toScreen(context, axis === 'x' ? { x: position, y: along } : { x: along, y: position });
    const [start, end] = [at(from), at(to)];
    strokeLine(context, [start.x, start.y, end.x, end.y], SNAP_COLOR);
  }
}

/** Where what is dragged would come into an auto layout. */
export function drawLayoutInsertIndicator(context: OverlayContext): void {
  const { layoutInsertIndicator: indicator } = context.state;
  const parent = indicator && context.graph.getNode(indicator.parentId);
  // Covers both a missing indicator and a parent that has been removed since.
  if (!parent) return;
  const { x, y, length, direction } = indicator;
  // The direction is that of the line itself: a horizontal one of length 50 at (10, 20) ends at
  // (60, 20), in the parent's coordinates.
  const [across, down] = direction === 'HORIZONTAL' ? [length, 0] : [0, length];
  const { color } = selectionColors(context);
  inNode(context, parent, (pixel) => strokeLine(context, [x, y, x + across, y + down], color, { width: 2, pixel }));
}
