import {
  boundPaintColors,
  type DesignNode,
  getLocalMatrix,
  isTurned,
  type Matrix,
  type Point,
  roundTo,
  solidPaint,
  WHITE,
} from '#design/scene';
import { alignedStrokes, shapesWithStrokes, withStrokes } from './alignedStrokes';
import { holdsItsContent } from './holdsItsContent';
import { makeSvgElement, type SvgAttributes, type SvgElement } from './SvgElement';
import { nextSvgDefId, type SvgExportContext, svgLayerId, svgOpacity } from './SvgExportContext';
import { svgEffectFilter } from './svgEffectFilter';
import { pictureElement, svgFill, svgStroke } from './svgPaints';
import { boxElement, svgFillElements, svgShapeElements } from './svgShapes';
import { svgTextElement } from './svgText';

/** A layer with all that it holds; nothing for what can't be seen. `placement` is from the layer's own box to the document, when its parent isn't there. */
export function nodeToSvgElement(
  context: SvgExportContext,
  layer: DesignNode,
  placement?: Matrix,
): SvgElement | undefined {
  if (!layer.visible) return undefined;
  const node = withShownColors(context, layer);
  const group = groupAttributes(context, node, placement);
  const picture = context.outlines?.picture(node);
  if (node.type === 'TEXT') {
    const letters = picture ? [pictureElement(picture)] : outlinedText(context, node);
    return makeSvgElement('g', group, ...(letters ?? [svgTextElement(context, node)]));
  }
  const shapes = picture ? [pictureElement(picture)] : ownShapes(context, node);
  const isApart = context.layers !== undefined && hasBoxShadow(node);
  const own = isApart ? [makeSvgElement('g', { filter: group.filter }, ...shapes)] : shapes;
  const attrs = isApart ? { ...group, filter: null } : group;
  const elements = node.childIds.length ? [...own, ...childElements(context, node)] : own;
  if (elements.length < 2 && saysNothing(attrs)) return elements[0];
  return { tag: 'g', attrs, children: elements };
}

function ownShapes(context: SvgExportContext, node: DesignNode): readonly SvgElement[] {
  const strokes = alignedStrokes(context, node);
  return strokes ? shapesWithStrokes(context, node, strokes) : svgFillElements(context, node, svgStroke(context, node));
}

/** Colours that follow variables are looked up wherever they are drawn. */
function withShownColors({ graph }: SvgExportContext, node: DesignNode): DesignNode {
  const colors = boundPaintColors(graph, node);
  return colors.fills || colors.strokes ? { ...node, ...colors } : node;
}

/** Whether the shadows are those of the layer's own box, from which what it holds can be taken apart. */
function hasBoxShadow({ childIds, fills, effects }: DesignNode): boolean {
  const shown = effects.filter(({ visible }) => visible);
  const isFilled = fills.some(({ visible }) => visible);
  return childIds.length > 0 && isFilled && shown.length > 0 && shown.every(({ type }) => type.endsWith('SHADOW'));
}

/** A path for each colour of the letters. */
function outlinedText(context: SvgExportContext, node: DesignNode): readonly SvgElement[] | undefined {
  const areas = context.outlines?.text(node);
  // A browser has letters for a text that the canvas found no font for.
  if (!areas?.some(({ d }) => d)) return undefined;
  const strokes = alignedStrokes(context, node);
  const letters = areas.map(({ d, fills = node.fills }) => {
    const fill = fills.find(({ visible }) => visible);
    const look = { fill: 'none', ...svgFill(context, fill, node), ...(!strokes && svgStroke(context, node)) };
    return makeSvgElement('path', { d, ...look });
  });
  return strokes ? withStrokes(context, node, strokes, letters) : letters;
}

function saysNothing(attrs: SvgAttributes): boolean {
  for (const name in attrs) if (attrs[name] !== null && attrs[name] !== undefined) return false;
  return true;
}

function groupAttributes(context: SvgExportContext, node: DesignNode, placement?: Matrix): SvgAttributes {
  const filter = svgEffectFilter(context, node);
  return {
    id: svgLayerId(context, node),
    transform: placement || isTurned(node) ? matrixAttribute(placement ?? getLocalMatrix(node)) : moveAttribute(node),
    opacity: svgOpacity(node.opacity),
    style: blendModes.has(node.blendMode) ? `mix-blend-mode: ${node.blendMode.toLowerCase().replace('_', '-')}` : null,
    filter: filter && `url(#${filter})`,
  };
}

/** As SVG, a browser's blending knows these. */
const blendModes: ReadonlySet<string> = new Set([
  ...['DARKEN', 'MULTIPLY', 'COLOR_BURN', 'LIGHTEN', 'SCREEN', 'COLOR_DODGE', 'OVERLAY', 'SOFT_LIGHT', 'HARD_LIGHT'],
  ...['DIFFERENCE', 'EXCLUSION', 'HUE', 'SATURATION', 'COLOR', 'LUMINOSITY'],
]);

function matrixAttribute([a, b, x, c, d, y]: Matrix): string | null {
  if (a === 1 && b === 0 && c === 0 && d === 1) return moveAttribute({ x, y });
  return `matrix(${[a, c, b, d].map((value) => roundTo(value, 6)).join(' ')} ${roundTo(x, 2)} ${roundTo(y, 2)})`;
}

function moveAttribute({ x, y }: Point): string | null {
  const [left, top] = [roundTo(x, 2), roundTo(y, 2)];
  return left || top ? `translate(${left}, ${top})` : null;
}

/** A combined shape has its own outline, unless nobody has worked that out. */
function childElements(context: SvgExportContext, node: DesignNode): readonly SvgElement[] {
  if (node.type === 'BOOLEAN_OPERATION' && node.fillGeometry.length) return [];
  const children = maskedElements(context, context.graph.getChildren(node.id));
  if (!node.clipsContent || !children.length) return children;
  if (context.layers && holdsItsContent(context.graph, node)) return children;
  const id = nextSvgDefId(context, 'clip');
  context.defs.push(makeSvgElement('clipPath', { id }, boxElement(node, {})));
  return [{ tag: 'g', attrs: { 'clip-path': `url(#${id})` }, children }];
}

/** A mask shows itself only through the layers above it, up to the next one. */
function maskedElements(context: SvgExportContext, nodes: readonly DesignNode[]): readonly SvgElement[] {
  const first = nodes.findIndex(({ isMask, visible }) => isMask && visible);
  const plain: SvgElement[] = [];
  for (const node of first < 0 ? nodes : nodes.slice(0, first)) {
    const element = nodeToSvgElement(context, node);
    if (element) plain.push(element);
  }
  if (first < 0) return plain;
  const above = maskedElements(context, nodes.slice(first + 1));
  const clip = above.length ? clipOfMask(context, nodes[first]) : undefined;
  if (clip) return [...plain, { tag: 'g', attrs: { 'clip-path': `url(#${clip})` }, children: above }];
  const mask = above.length ? maskElement(context, nodes[first]) : undefined;
  return mask ? [...plain, { tag: 'g', attrs: { mask: `url(#${mask})` }, children: above }] : plain;
}

/** A mask that is one plain shape cuts as a clip does, and that leaves the layers apart. */
function clipOfMask(context: SvgExportContext, node: DesignNode): string | undefined {
  const { childIds, effects, fills, strokes, opacity, maskType, type } = node;
  const isFull = opacity === 1 && fills.some((fill) => fill.type === 'SOLID' && fill.opacity * fill.color.a === 1);
  const isShape = type !== 'TEXT' && !childIds.length && ![...effects, ...strokes].some(({ visible }) => visible);
  if (!context.layers || !isShape || maskType === 'LUMINANCE' || (maskType === 'ALPHA' && !isFull)) return undefined;
  const id = nextSvgDefId(context, 'mask');
  const transform = matrixAttribute(getLocalMatrix(node));
  const shapes = svgShapeElements(node, {}, {}).map(({ tag, attrs }) =>
    makeSvgElement(tag, { ...attrs, 'clip-rule': attrs['fill-rule'], transform }),
  );
  context.defs.push(makeSvgElement('clipPath', { id }, ...shapes));
  return id;
}

const white = solidPaint(WHITE);

function maskElement(context: SvgExportContext, node: DesignNode): string | undefined {
  const isOutline = node.maskType === 'VECTOR' || node.maskType === 'OUTLINE';
  const whole = { fills: [white], strokes: [], effects: [], opacity: 1, boundVariables: {} };
  const shape = isOutline ? { ...node, ...whole } : node;
  const element = nodeToSvgElement(context, shape);
  if (!element) return undefined;
  const id = nextSvgDefId(context, 'mask');
  const style = node.maskType === 'LUMINANCE' ? null : 'mask-type: alpha';
  context.defs.push(makeSvgElement('mask', { id, style, maskUnits: 'userSpaceOnUse', ...endless }, element));
  return id;
}

/** Beyond everything that a design can show. */
const endless = { x: -1e5, y: -1e5, width: 2e5, height: 2e5 };
