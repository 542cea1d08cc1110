/*
 * Draws from the outside in: first the containers of the selected nodes, then the nodes' own
 * outlines, their handles and a label with the size. One node is drawn in its own space, so its
 * frame and handles turn with it, while several also get an upright box in screen coordinates.
 * Handles and label depend on the same test of room on the screen, so both vanish when the
 * selection is zoomed very small.
 */
import {
  COMPONENT_COLOR,
  DASHED_OUTLINE_ALPHA,
  type DesignNode,
  getSlotPropertyId,
  isPlacedByComponent,
  mergeBounds,
  type Rect,
  rectToBounds,
  SECONDARY_OUTLINE_ALPHA,
} from '#design/scene';
import { boxOf } from '../../shapes/roundedRects';
import { drawBadge } from '../drawBadge';
import { labelMatrix, uprightLabelFrame } from '../labels/labelFrames';
import {
  boundsOnScreen,
  inNode,
  isInComponent,
  type OutlineColors,
  type OverlayContext,
  outlineColors,
  selectionColors,
  WHITE,
} from '../OverlayContext';
import { strokeBox, strokeLine } from '../strokeOnPixels';
import { drawHandle } from './drawHandle';
import { drawTextPathSelection } from './drawTextPathSelection';
import { getRotateStem, hasHandleRoom, selectionBoxOf } from './selectionHandles';

/** The outlines of what is selected, with the handles that resize and turn it. */
export function drawSelection(context: OverlayContext): void {
  const { graph, state } = context;
  const selected = graph.getNodes(state.selectedIds);
  if (!selected.length) return;
  drawParentOutlines(context, selected);
  // Its points are drawn in place of its outline.
  const shown = selected.filter(({ id }) => id !== state.nodeEditState?.nodeId);
  // Stays undefined when the one selected node is having its points edited; then nothing but the
  // outlines around it is drawn.
  const [only] = shown;
  // Counts all selected nodes, not the shown ones: with two selected and one of them edited by
  // points, the other still gets the group's box, and the label measures both.
  if (selected.length > 1) {
    for (const node of shown) drawOutline(context, node);
    if (shown.length) drawGroupBounds(context, shown);
    drawSizeLabel(context, selected);
  } else if (only) drawSingleSelection(context, only);
}

function drawSingleSelection(context: OverlayContext, node: DesignNode): void {
  const isEdited = node.id === context.state.editingTextId;
  // A text on a path brings its own outline and keeps its handles while it is edited. Any other
  // text under edit gets neither.
  if (!drawTextPathSelection(context, node)) {
    if (isEdited) return;
    drawOutline(context, node);
  }
  drawHandles(context, node);
  if (!isEdited) drawSizeLabel(context, [node]);
}

function drawOutline(context: OverlayContext, node: DesignNode): void {
  const { color } = outlineColors(context, node);
  // Within the node's space `pixel` is the length of one screen pixel, which keeps the line
  // equally thin at every zoom.
  inNode(context, node, (pixel) => strokeBox(context, boxOf(node), color, { pixel }));
}

function drawHandles(context: OverlayContext, node: DesignNode): void {
  const { graph, space, state } = context;
  const box = selectionBoxOf(node);
  if (node.locked || !hasHandleRoom(box.width * state.zoom, box.height * state.zoom)) return;
  const { color } = outlineColors(context, node);
  // The box is passed on so that the stem rises from the same fitted box as the corners, not from
  // one worked out again.
  const { edge, handle } = getRotateStem(node, space, state.zoom, box);
  inNode(context, node, (pixel) => {
    const draw = (x: number, y: number) => drawHandle(context, x, y, color, pixel);
    for (const x of [box.x, box.x + box.width]) for (const y of [box.y, box.y + box.height]) draw(x, y);
    // The corners are drawn already: a node that its component places can be resized here but has
    // no handle to turn it.
    if (isPlacedByComponent(graph, node)) return;
    strokeLine(context, [edge.x, edge.y, handle.x, handle.y], color, { pixel });
    draw(handle.x, handle.y);
  });
}

/** Upright, whatever the nodes are. */
function drawGroupBounds(context: OverlayContext, nodes: readonly DesignNode[]): void {
  const box = boundsOf(context, nodes);
  if (!box) return;
  const { graph } = context;
  const { color } = selectionColors(context);
  const [left, top, right, bottom] = boundsOnScreen(context, rectToBounds(box));
  strokeBox(context, [left, top, right, bottom], color, { alpha: DASHED_OUTLINE_ALPHA });
  // A single node that is locked or placed by its component takes the handles from the whole
  // group.
  const isFixed = nodes.some((node) => node.locked || isPlacedByComponent(graph, node));
  if (isFixed || !hasHandleRoom(right - left, bottom - top)) return;
  const middle = (left + right) / 2;
  strokeLine(context, [middle, top, middle, top - 24], color);
  // These coordinates are on the screen already, so a pixel is just 1.
  for (const x of [left, right]) for (const y of [top, bottom]) drawHandle(context, x, y, color, 1);
  drawHandle(context, middle, top - 24, color, 1);
}

function boundsOf({ space }: OverlayContext, nodes: readonly DesignNode[]): Rect | null {
  return mergeBounds(nodes.map((node) => space.bounds(node)));
}

/** Outlines what the selection lies in. What lies on the page itself is plain to see, and slots have frames of their own. */
function drawParentOutlines(context: OverlayContext, selected: readonly DesignNode[]): void {
  const { graph, state } = context;
  // Siblings share a parent, and the set has it outlined once.
  const parents = new Set(selected.map((node) => graph.parentOf(node)));
  for (const parent of parents) {
    const outer = parent && graph.parentOf(parent);
    // A parent is outlined only if it lies in something other than the page. For a layer in a
    // group in a top frame the group is outlined; for a layer directly in that frame nothing is.
    if (!outer || outer.type === 'CANVAS' || parent.type === 'CANVAS') continue;
    if (state.selectedIds.has(parent.id) || getSlotPropertyId(parent)) continue;
    const { color } = selectionColors(context);
    const look = { alpha: SECONDARY_OUTLINE_ALPHA, dash: [4, 4] } as const;
    inNode(context, parent, (pixel) => strokeBox(context, boxOf(parent), color, { ...look, pixel }));
  }
}

/** Width and height, below the selection. */
function drawSizeLabel(context: OverlayContext, nodes: readonly DesignNode[]): void {
  const { canvas, graph, space, state } = context;
  const box = boundsOf(context, nodes);
  if (!box) return;
  const [first] = nodes;
  const isSingle = nodes.length === 1;
  // A single node tells its own sides, so a turned one of 100 by 50 still reads 100 × 50. Several
  // nodes tell the sides of their common upright bounds.
  const { width, height } = isSingle ? first : box;
  if (!hasHandleRoom(width * state.zoom, height * state.zoom)) return;
  const isComponent = nodes.every((node) => isInComponent(graph, node));
  const { color, plate, foreground }: OutlineColors = isSingle
    ? outlineColors(context, first)
    : isComponent
      ? { color: COMPONENT_COLOR, foreground: WHITE }
      : selectionColors(context);
  const text = `${Math.round(width)} × ${Math.round(height)}`;
  canvas.save();
  if (isSingle) {
    const frame = uprightLabelFrame(first, space);
    // The matrix leads into the label's frame but leaves lengths in screen pixels, hence the zoom
    // in the move to the middle of the lower edge. Text and badge thus keep their size.
    canvas.concat([...labelMatrix(frame, state)]);
    canvas.translate((frame.width * state.zoom) / 2, frame.height * state.zoom);
  } else {
    const [left, , right, bottom] = boundsOnScreen(context, rectToBounds(box));
    canvas.translate((left + right) / 2, bottom);
  }
  const look = { text: { color: foreground, size: 10 }, plate: plate ?? color, margin: 6, height: 18, radius: 4 };
  drawBadge(context, text, { x: 0, y: 15 }, look);
  canvas.restore();
}
