/*
 * Writes the names of frames, sections and components beside them and finds the node whose name
 * lies under a point. Both tasks take the labels near the view, lay each one out with placeLabel
 * and use labelMatrix to get between the label's own pixels and the screen, so a name is hit where
 * it is drawn. Text keeps its size at any zoom; only the room for it changes. Colors depend on the
 * kind, and for frames also on selection, hovering and what lies behind the name.
 */
import { Matrix2D } from '#basics';
import { COMPONENT_COLOR, type Color, compositeColor, contrastColor, type DesignNode, type Point } from '#design/scene';
import { drawPath } from '#platform/drawing';
import { resolvePaintColor } from '../../paints/resolvePaintColor';
import { roundBox } from '../../shapes/roundedRects';
import { fillWith, type OverlayContext, selectionColors, toScreen } from '../OverlayContext';
import { strokeBox } from '../strokeOnPixels';
import { labelFrame, labelMatrix, uprightLabelFrame } from './labelFrames';
import { componentIcon, type LabelLayout, labelFont, labelLayout } from './labelLayout';
import { type LabelKind, type LabelledNode, labelledNodes } from './labelledNodes';

/** The names of all frames, sections or components beside them. */
export function drawLabels(context: OverlayContext, kind: LabelKind): void {
  const { canvas, state, texts } = context;
  for (const label of labelsInView(context, kind)) {
    const { node } = label;
    const colors = labelColors(context, label);
    const placed = placeLabel(context, label, colors.text);
    if (!placed) continue;
    const { layout, frame, look } = placed;
    canvas.save();
    // From here to `restore` all coordinates are the label's own pixels. The plate goes first, as
    // the name is written on it.
    canvas.concat([...labelMatrix(frame, state)]);
    if (kind === 'section') drawPlate(context, layout, colors, node.id === state.hoveredNodeId);
    if (kind === 'component') drawIcon(context, node.type === 'COMPONENT_SET');
    texts.draw(canvas, node.name, layout.text, look);
    canvas.restore();
  }
}

/** The node whose label lies under a point of the canvas. What is drawn last is hit first, and sections before frames. */
export function hitTestLabel(context: OverlayContext, point: Point): DesignNode | null {
  const order: readonly LabelKind[] = ['section', 'component', 'frame'];
  for (const kind of order) {
    // Labels come from the bottom up, so the last hit is the topmost of its kind.
    const hit = labelsInView(context, kind).findLast((label) => isHit(context, label, point));
    if (hit) return hit.node;
  }
  return null;
}

function isHit(context: OverlayContext, label: LabelledNode, point: Point): boolean {
  // The name of a locked frame lets the pointer through; locked sections and components can still
  // be hit by theirs.
  if (label.kind === 'frame' && label.node.locked) return false;
  const placed = placeLabel(context, label, labelColors(context, label).text);
  const toLabel = placed && Matrix2D.invert(labelMatrix(placed.frame, context.state));
  if (!toLabel) return false;
  // From the canvas to the screen and back into the label's pixels, where even a turned label is
  // an upright box.
  const { x, y } = Matrix2D.mapPoint(toLabel, toScreen(context, point));
  const { bounds } = placed.layout;
  return x >= bounds.x && x <= bounds.x + bounds.width && y >= bounds.y && y <= bounds.y + bounds.height;
}

function labelsInView({ graph, state, space, viewport }: OverlayContext, kind: LabelKind): LabelledNode[] {
  const { panX, panY, zoom } = state;
  // The inverse of canvas * zoom + pan. With zoom 2 and panX -100, left is (100 - 30) / 2 = 35.
  // The margin is divided by the zoom too, so it stays 30 pixels on the screen.
  const left = (-panX - margin) / zoom;
  const top = (-panY - margin) / zoom;
  const right = (viewport.width - panX + margin) / zoom;
  const bottom = (viewport.height - panY + margin) / zoom;
  return labelledNodes(graph, state.currentPageId).filter(({ node, isVariant, kind: ownKind }) => {
    if (ownKind !== kind) return false;
    // Variants stand so close together that their names would hide them.
    if (isVariant && node.id !== state.hoveredNodeId && !state.selectedIds.has(node.id)) return false;
    const { x, y, width, height } = space.bounds(node);
    return x <= right && y <= bottom && x + width >= left && y + height >= top;
  });
}

/** As far as the highest label stands above its node. */
const margin = 30;

function placeLabel({ space, state, texts }: OverlayContext, { node, kind, isNested }: LabelledNode, color: Color) {
  const frame = labelFrame(node, space);
  const width = frame.width * state.zoom;
  // Laid out twice: first without a text, to learn how wide the name may become, then with its
  // measured size. A component 100 wide at zoom 0.5 has 50 pixels, of which 36 are left for the
  // name beside the icon; at zoom 0.1 it has 10 and gets no label.
  const room = labelLayout(kind, width, isNested);
  if (!room) return null;
  const look = { color, weight: labelFont[kind], maxWidth: room.maxTextWidth };
  const layout = labelLayout(kind, width, isNested, texts.measure(node.name, look));
  return layout && { frame, layout, look };
}

interface LabelColors {
  readonly text: Color;
  /**
   * Painted for sections only; the other kinds merely fill it in.
   */
  readonly plate: Color;
}

function labelColors(context: OverlayContext, { node, kind }: LabelledNode): LabelColors {
  const { state } = context;
  if (kind === 'component') return { text: COMPONENT_COLOR, plate: COMPONENT_COLOR };
  if (kind === 'section') {
    // Only the first fill counts. A section without one, or with a hidden one, gets the default
    // plate.
    const plate = fillColor(context, node, 0) ?? defaultPlate;
    // The plate may be translucent, so the text is set against what it looks like on the page.
    return { text: contrastColor(compositeColor(plate, state.pageColor)), plate };
  }
  if (state.selectedIds.has(node.id) || state.hoveredNodeId === node.id) {
    return { text: selectionColors(context).color, plate: defaultPlate };
  }
  return { text: { ...contrastColor(groundOfTitle(context, node)), a: 0.55 }, plate: defaultPlate };
}

/** What a frame's name is written on: the page, or the sections that reach up to there. */
function groundOfTitle(context: OverlayContext, frame: DesignNode): Color {
  const { graph, space, state } = context;
  const start = Matrix2D.mapPoint(labelMatrix(uprightLabelFrame(frame, space), state), startOfTitle);
  const sections: DesignNode[] = [];
  // The condition never holds, as `unshift` answers with a length. The search therefore runs to
  // the top and gathers the sections, outermost first, which is the order in which their fills are
  // laid over each other.
  graph.closest(frame.id, (each) => each.type === 'SECTION' && sections.unshift(each) < 0);
  return sections
    .filter((section) => {
      // A name can stick out of its section: for an unturned frame 5 below the section's top at
      // zoom 1, the title starts 8.5 above it. That section's fills are then left out.
      const own = space.screenToLocal(section, start, state);
      return own && own.x >= 0 && own.y >= 0 && own.x <= section.width && own.y <= section.height;
    })
    .flatMap((section) => section.fills.flatMap((_, index) => fillColor(context, section, index) ?? []))
    .reduce((below, color) => compositeColor(color, below), state.pageColor);
}

/** In the middle of the first letter. */
const startOfTitle = { x: 1, y: -13.5 };

const defaultPlate: Color = { r: 0.37, g: 0.37, b: 0.37, a: 1 };

/** null for a fill that doesn't show. */
function fillColor({ graph }: OverlayContext, node: DesignNode, index: number): Color | null {
  // The index may lie past the end of the list, as for a section without fills.
  const fill = node.fills[index];
  if (!fill?.visible) return null;
  return resolvePaintColor(graph, fill, { node, list: 'fills', index });
}

function drawPlate(context: OverlayContext, { bounds }: LabelLayout, { text, plate }: LabelColors, isHovered: boolean) {
  const { canvas } = context;
  const { x, y, width, height } = bounds;
  const shape = roundBox([x, y, x + width, y + height], 5);
  canvas.drawRRect(shape, fillWith(context, plate));
  // A thin veil in the text's color, which is chosen to contrast with the plate and so shows on
  // light and dark ones.
  if (isHovered) canvas.drawRRect(shape, fillWith(context, text, 0.08));
  strokeBox(context, [x, y, x + width, y + height], text, { alpha: 0.22, radius: 5 });
}

/** One diamond, or four for a set. */
function drawIcon(context: OverlayContext, isSet: boolean): void {
  const { canvas, renderer } = context;
  const half = componentIcon.size / 2;
  // In units of `half`, which is 5: the four diamonds have their middles 3.25 from the icon's
  // middle, and each reaches 2.25 from its own.
  const centers = isSet ? [-0.65, 0.65].flatMap((x) => [-0.65, 0.65].map((y) => [x, y])) : [[0, 0]];
  const size = isSet ? 0.45 * half : half;
  const icon = drawPath(renderer.drawing, (path) => {
    for (const [across, down] of centers) {
      const [x, y] = [half + across * half, componentIcon.y + half + down * half];
      path.addPolygon([x, y - size, x + size, y, x, y + size, x - size, y], true);
    }
  });
  canvas.drawPath(icon, fillWith(context, COMPONENT_COLOR));
  // The path is made anew for each label, so it is released as soon as it has been drawn.
  icon.delete();
}
