import {
  COMPONENT_COLOR,
  type Color,
  compositeColor,
  contrastColor,
  type DesignNode,
  Matrix2D,
  type Point,
} from '#design/scene';
import { drawPath } from '#platform/drawing';
import { resolvePaintColor } from '../../paints/resolvePaintColor';
import { roundBox } from '../../shapes/roundedRects';
import { fillWith, type OverlayContext, selectionColors, strokeWith, toScreen } from '../OverlayContext';
import { type LabelFrame, labelMatrix, turnedLabelFrame, uprightLabelFrame } from './labelFrames';
import { componentIcon, type LabelLayout, labelFont, labelLayout } from './labelLayout';
import { type LabelKind, type LabelledNode, labelledNodes } from './labelledNodes';

/** The names of frames, sections and components beside them. */
export function drawLabels(context: OverlayContext): void {
  const { canvas, state, texts } = context;
  for (const label of labelsInView(context)) {
    const { node, kind } = label;
    const colors = labelColors(context, label);
    const placed = placeLabel(context, label, colors.text);
    if (!placed) continue;
    const { layout, frame, look } = placed;
    canvas.save();
    canvas.concat([...labelMatrix(frame, state)]);
    if (kind === 'section') drawPlate(context, layout, colors, node.id === state.hoveredNodeId);
    if (kind === 'component') drawIcon(context, node.type === 'COMPONENT_SET');
    texts.draw(canvas, node.name, layout.text, look);
    canvas.restore();
  }
}

/** The node whose label lies under a point of the canvas. What is drawn last is hit first, and sections before frames. */
export function hitTestLabel(context: OverlayContext, point: Point): DesignNode | null {
  const labels = labelsInView(context).toReversed();
  const order: readonly LabelKind[] = ['section', 'component', 'frame'];
  for (const kind of order) {
    const hit = labels.find((label) => label.kind === kind && isHit(context, label, point));
    if (hit) return hit.node;
  }
  return null;
}

function isHit(context: OverlayContext, label: LabelledNode, point: Point): boolean {
  if (label.kind === 'frame' && label.node.locked) return false;
  const placed = placeLabel(context, label, labelColors(context, label).text);
  const toLabel = placed && Matrix2D.invert(labelMatrix(placed.frame, context.state));
  if (!toLabel) return false;
  const { x, y } = Matrix2D.mapPoint(toLabel, toScreen(context, point));
  const { bounds } = placed.layout;
  return x >= bounds.x && x <= bounds.x + bounds.width && y >= bounds.y && y <= bounds.y + bounds.height;
}

function labelsInView({ graph, state, space, viewport }: OverlayContext): LabelledNode[] {
  const { panX, panY, zoom } = state;
  const left = (-panX - margin) / zoom;
  const top = (-panY - margin) / zoom;
  const right = (viewport.width - panX + margin) / zoom;
  const bottom = (viewport.height - panY + margin) / zoom;
  return labelledNodes(graph, state.currentPageId).filter(({ node, isVariant }) => {
    // Variants stand so close together that their names would hide them.
    if (isVariant && node.id !== state.hoveredNodeId && !state.selectedIds.has(node.id)) return false;
    const { x, y, width, height } = space.bounds(node);
    return x <= right && y <= bottom && x + width >= left && y + height >= top;
  });
}

/** As far as the highest label stands above its node. */
const margin = 30;

function placeLabel({ space, state, texts }: OverlayContext, { node, kind, isNested }: LabelledNode, color: Color) {
  const frame: LabelFrame = kind === 'frame' ? uprightLabelFrame(node, space) : turnedLabelFrame(node, space);
  const width = frame.width * state.zoom;
  const room = labelLayout(kind, width, isNested);
  if (!room) return null;
  const look = { color, weight: labelFont[kind], maxWidth: room.maxTextWidth };
  const layout = labelLayout(kind, width, isNested, texts.measure(node.name, look));
  return layout && { frame, layout, look };
}

interface LabelColors {
  readonly text: Color;
  readonly plate: Color;
}

function labelColors(context: OverlayContext, { node, kind }: LabelledNode): LabelColors {
  const { graph, state } = context;
  if (kind === 'component') return { text: COMPONENT_COLOR, plate: COMPONENT_COLOR };
  if (kind === 'section') {
    const plate = sectionColor(context, node) ?? defaultPlate;
    return { text: contrastColor(compositeColor(plate, state.pageColor)), plate };
  }
  if (state.selectedIds.has(node.id) || state.hoveredNodeId === node.id) {
    return { text: selectionColors(context).color, plate: defaultPlate };
  }
  const sections: DesignNode[] = [];
  graph.closest(node.id, (each) => each.type === 'SECTION' && sections.unshift(each) < 0);
  const ground = sections.reduce((below, section) => {
    const color = sectionColor(context, section);
    return color ? compositeColor(color, below) : below;
  }, state.pageColor);
  return { text: { ...contrastColor(ground), a: 0.55 }, plate: defaultPlate };
}

const defaultPlate: Color = { r: 0.37, g: 0.37, b: 0.37, a: 1 };

function sectionColor({ graph }: OverlayContext, node: DesignNode): Color | null {
  const [fill] = node.fills;
  if (!fill?.visible) return null;
  return { ...resolvePaintColor(graph, fill, { node, list: 'fills', index: 0 }), a: fill.opacity };
}

function drawPlate(context: OverlayContext, { bounds }: LabelLayout, { text, plate }: LabelColors, isHovered: boolean) {
  const { canvas } = context;
  const { x, y, width, height } = bounds;
  const shape = roundBox([x, y, x + width, y + height], 5);
  canvas.drawRRect(shape, fillWith(context, plate));
  if (isHovered) canvas.drawRRect(shape, fillWith(context, text, 0.08));
  canvas.drawRRect(shape, strokeWith(context, text, { alpha: 0.22 }));
}

/** One diamond, or four for a set. */
function drawIcon(context: OverlayContext, isSet: boolean): void {
  const { canvas, renderer } = context;
  const half = componentIcon.size / 2;
  const centers = isSet ? [-0.65, 0.65].flatMap((x) => [-0.65, 0.65].map((y) => [x, y])) : [[0, 0]];
  const size = isSet ? 0.45 * half : half;
  const icon = drawPath(renderer.drawing, (path) => {
    for (const [across, down] of centers) {
      const [x, y] = [half + across * half, componentIcon.y + half + down * half];
      path.addPolygon([x, y - size, x + size, y, x, y + size, x - size, y], true);
    }
  });
  canvas.drawPath(icon, fillWith(context, COMPONENT_COLOR));
  icon.delete();
}
