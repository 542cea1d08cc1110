/*
 * Turns design layers into SVG elements by walking the tree. `nodeToSvgElement` draws a layer's
 * own shapes and wraps them, with what the layer holds, in a group for position, opacity, blending
 * and effects; `maskedElements` goes through layers beside each other and calls it for each, and
 * the two recurse through `childElements`. Filters, clips and masks land in the shared
 * `context.defs` and are named by ids from one counter, so building an element also changes the
 * context. Where `context.layers` is set, each drawn layer is entered there too, and plain masks
 * become clips.
 */
import { type Matrix, Matrix2D } from '#basics';
import {
  boundPaintColors,
  CLIPPING_NODE_TYPES,
  castsWhatItHolds,
  type DesignNode,
  type Effect,
  getLocalMatrix,
  hasGround,
  isOpaque,
  isTurned,
  maskGroups,
  maskingLayer,
  type Point,
  roundTo,
  solidPaint,
  WHITE,
  withEvenBorder,
} from '#design/scene';
import { alignedStrokes, shapesWithStrokes } from './alignedStrokes';
import { arrowElements, arrowShape } from './arrowElements';
import { holdsItsContent } from './holdsItsContent';
import { makeSvgElement, type SvgAttributes, type SvgElement } from './SvgElement';
import { nextSvgDefId, type SvgExportContext, svgLayerId, svgOpacity } from './SvgExportContext';
import { castsStrokes, hasShadowsOfFills } from './shadowGrowth';
import { svgEffectFilter } from './svgEffectFilter';
import { blendStyle, pictureElement, svgStroke } from './svgPaints';
import { boxElement, svgFillElements, svgShapeElements } from './svgShapes';
import { isCutOff } from './svgText';
import { textElements } from './textElements';

/** A layer with all that it holds; nothing for what can't be seen. `placement` is from the layer's own box to the document, when its parent isn't there. */
export function nodeToSvgElement(
  context: SvgExportContext,
  layer: DesignNode,
  placement?: Matrix,
): SvgElement | undefined {
  // Leaving before `groupAttributes` keeps a hidden layer from taking an id and from adding
  // anything to `defs`.
  if (!layer.visible) return undefined;
  // Combining comes first, since it empties `childIds`, which `withShownPaints` looks at.
  const node = withShownPaints(context, combined(context, layer));
  // This enters the layer in `context.layers` before its children are drawn, so a parent's id has
  // a lower number than theirs.
  const group = groupAttributes(context, node, placement);
  const picture = context.outlines?.picture?.(node);
  if (node.type === 'TEXT') {
    const letters = picture ? [pictureElement(picture)] : textElements(context, node);
    const shown = withOwnShadows(context, node, letters);
    const attrs = { ...group, filter: groupFilter(context, node) };
    // The filter sits on the group around the clip, so it works on letters that are already cut,
    // while shadows from `withOwnShadows` are cut along with them.
    return makeSvgElement('g', attrs, ...(isCutOff(context, node) ? clippedElements(context, node, shown) : shown));
  }
  const shapes = picture ? [pictureElement(picture)] : ownShapes(context, node);
  const own = withOwnShadows(context, node, shapes);
  const inner = node.childIds.length ? childElements(context, node) : [];
  const isGlass =
    picture !== undefined && node.effects.some(({ visible, type }) => visible && type === 'BACKGROUND_BLUR');
  // Shadows leave the group's filter only where that filter would do harm: when something inside
  // mixes with what lies below, or the layer is glass.
  const isApart = castsWhatItHolds(node) && node.effects.some(isShadow) && (isGlass || inner.some(mixes));
  const shown = isApart ? { ...node, effects: node.effects.filter((effect) => !isShadow(effect)) } : node;
  // The entry made by `groupAttributes` still has the shadows. They are elements of their own now,
  // so the layer is entered again without them.
  if (isApart && typeof group.id === 'string') context.layers?.set(group.id, shown);
  const all = [...own, ...inner];
  // The picture of a glass layer is drawn first and kept out of what casts; otherwise the layer's
  // own shapes cast together with its content.
  const [ground, casting] = isGlass ? [own, inner] : [[], all];
  const elements = isApart ? [...ground, ...withShadowsApart(context, node, casting)] : all;
  const attrs = { ...group, filter: groupFilter(context, shown) };
  // A lone element needs no group that says nothing, and an empty list gives `undefined` here.
  // With `context.layers` the id is set, so the group stays.
  if (elements.length < 2 && saysNothing(attrs)) return elements[0];
  return { tag: 'g', attrs, children: elements };
}

/** A filter around what casts the shadows would keep it from mixing with what lies below, and the glass of a group casts none. */
function withShadowsApart(
  context: SvgExportContext,
  node: DesignNode,
  casting: readonly SvgElement[],
): readonly SvgElement[] {
  // The casting elements are repeated inside a filter for each kind of shadow. With nothing to
  // cast, no filter is defined.
  const shadowsOf = (kind: Effect['type']) => {
    const effects = node.effects.filter(({ type }) => type === kind);
    const filter = casting.length && filterAttribute(context, { ...node, effects }, false);
    return filter ? [makeSvgElement('g', { filter }, ...casting)] : [];
  };
  // The order is the stacking: drop shadows below the unfiltered elements, inner shadows above
  // them.
  return [...shadowsOf('DROP_SHADOW'), ...casting, ...shadowsOf('INNER_SHADOW')];
}

function isShadow({ visible, type }: Effect): boolean {
  return visible && type.endsWith('SHADOW');
}

/** Whether some of an element mixes its colours with what lies below it. */
function mixes({ attrs, look, children }: SvgElement): boolean {
  // Groups carry their blend style in `attrs`, shapes may have it in `look`.
  if (attrs.style ?? look?.style) return true;
  const isWithin = children.some((child) => typeof child !== 'string' && mixes(child));
  // Opacity, a filter, a mask or a clip makes a group blend within itself first, so a blended
  // child of such a group doesn't reach what lies below.
  return isWithin && !['opacity', 'filter', 'mask', 'clip-path'].some((name) => attrs[name]);
}

function ownShapes(context: SvgExportContext, node: DesignNode): readonly SvgElement[] {
  const strokes = alignedStrokes(context, node);
  const shapes = strokes
    ? shapesWithStrokes(context, node, strokes)
    : svgFillElements(context, node, svgStroke(context, node));
  const arrows = arrowElements(context, node);
  // `arrowShape` stands for line and heads together, so it replaces both. Where it gives nothing,
  // the heads are drawn over the shapes.
  return arrows.length ? (arrowShape(context, node) ?? [...shapes, ...arrows]) : shapes;
}

function combined({ outlines }: SvgExportContext, node: DesignNode): DesignNode {
  const vectorNetwork = node.type === 'BOOLEAN_OPERATION' ? outlines?.combined?.(node) : undefined;
  // Without `childIds` the children aren't drawn a second time beside the one shape they have
  // become.
  return vectorNetwork ? { ...node, vectorNetwork, fillGeometry: [], childIds: [] } : node;
}

/** Colours that follow variables are looked up wherever they are drawn. */
function withShownPaints({ graph }: SvgExportContext, node: DesignNode): DesignNode {
  const colors = boundPaintColors(graph, node);
  const shown = withEvenBorder(colors.fills || colors.strokes ? { ...node, ...colors } : node);
  const { fills, strokes, childIds } = shown;
  // Where a file has left out its pictures, only the shadow of the shape is there.
  const isEmpty = fills.length > 0 && fills.every(({ imageHash }) => imageHash && !graph.images.has(imageHash));
  // A single solid fill has no `imageHash` and keeps the whole list, as do strokes or children.
  return isEmpty && !strokes.length && !childIds.length ? { ...shown, fills: [] } : shown;
}

/** The shadows of a layer's own shape, to which what it holds adds nothing, nor what lies around the shape. */
function ownShadowsOf(node: DesignNode): readonly Effect[] {
  const isOwn = (node.childIds.length > 0 && hasGround(node.fills)) || hasShadowsOfFills(node);
  // `groupFilter` takes these same objects out of its own list, so a shadow is drawn either here
  // or there, not twice.
  return isOwn ? node.effects.filter(isShadow) : [];
}

function withOwnShadows(
  context: SvgExportContext,
  node: DesignNode,
  shapes: readonly SvgElement[],
): readonly SvgElement[] {
  const effects = ownShadowsOf(node);
  if (!effects.length) return shapes;
  // One filter around the shapes is enough where the shadows follow what is drawn.
  if (!hasShadowsOfFills(node))
    return [makeSvgElement('g', { filter: filterAttribute(context, { ...node, effects }) }, ...shapes)];
  const shadowsOf = (kind: Effect['type']) => {
    const own = effects.filter(({ type }) => type === kind);
    const isOfStrokes = kind === 'DROP_SHADOW' && castsStrokes(node);
    // Drop shadows that include the strokes are cast by the real shapes. Otherwise a copy of the
    // shape casts them, filled with plain white and without strokes, so that the layer's own
    // paints don't matter. Inner shadows take the white copy in either case.
    const shape = { ...node, effects: own, ...(!isOfStrokes && { fills: [solidPaint(WHITE)], strokes: [] }) };
    const filter = own.length && filterAttribute(context, shape, false);
    return filter ? [makeSvgElement('g', { filter }, ...(isOfStrokes ? shapes : fillElements(context, shape)))] : [];
  };
  return [...shadowsOf('DROP_SHADOW'), ...shapes, ...shadowsOf('INNER_SHADOW')];
}

function fillElements(context: SvgExportContext, node: DesignNode): readonly SvgElement[] {
  return node.type === 'TEXT' ? textElements(context, node) : svgFillElements(context, node, {});
}

function filterAttribute(context: SvgExportContext, node: DesignNode, isWithLayer = true): string | undefined {
  const filter = svgEffectFilter(context, node, isWithLayer);
  return filter && `url(#${filter})`;
}

function saysNothing(attrs: SvgAttributes): boolean {
  for (const name in attrs) if (attrs[name] !== null && attrs[name] !== undefined) return false;
  return true;
}

/** For the effects of a layer that are those of all that it shows. */
function groupFilter(context: SvgExportContext, node: DesignNode): string | undefined {
  if (!node.effects.length) return undefined;
  const shadows = ownShadowsOf(node);
  // `includes` compares by identity, so the effects must be the objects that the node holds, not
  // copies.
  return filterAttribute(context, { ...node, effects: node.effects.filter((effect) => !shadows.includes(effect)) });
}

function groupAttributes(context: SvgExportContext, node: DesignNode, placement?: Matrix): SvgAttributes {
  // `svgLayerId` adds an entry on each call, so this may run only once per drawn layer. A given
  // placement replaces the layer's own matrix.
  return {
    id: svgLayerId(context, node),
    transform: placement || isTurned(node) ? matrixAttribute(placement ?? getLocalMatrix(node)) : moveAttribute(node),
    opacity: svgOpacity(node.opacity),
    style: blendStyle(node.blendMode),
  };
}

function matrixAttribute([a, b, x, c, d, y]: Matrix): string | null {
  if (a === 1 && b === 0 && c === 0 && d === 1) return moveAttribute({ x, y });
  // The matrix is stored by rows and SVG wants columns: a quarter turn `[0, -1, 10, 1, 0, 20]`
  // becomes `matrix(0 1 -1 0 10 20)`. The factors keep six decimals because their error grows with
  // the distance from the origin; at 1000 units, two decimals could be off by 5.
  return `matrix(${[a, c, b, d].map((value) => roundTo(value, 6)).join(' ')} ${roundTo(x, 2)} ${roundTo(y, 2)})`;
}

function moveAttribute({ x, y }: Point): string | null {
  const [left, top] = [roundTo(x, 2), roundTo(y, 2)];
  // A move that rounds to zero, such as 0.004, gives `null`, so that `saysNothing` can drop the
  // group.
  return left || top ? `translate(${left}, ${top})` : null;
}

/** A combined shape has its own outline, unless nobody has worked that out. */
function childElements(context: SvgExportContext, node: DesignNode): readonly SvgElement[] {
  if (node.type === 'BOOLEAN_OPERATION' && (node.fillGeometry.length || node.strokeGeometry.length)) return [];
  const children = maskedElements(context, context.graph.getChildren(node.id));
  if (!node.clipsContent || !CLIPPING_NODE_TYPES.has(node.type) || !children.length) return children;
  // Only a document that falls apart into layers leaves out a clip that cuts nothing. For turned
  // layers `holdsItsContent` says no, and the clip stays.
  if (context.layers && holdsItsContent(context.graph, node)) return children;
  return clippedElements(context, node, children);
}

/** Cut by the layer's box. What is blended has the clip for itself: within a clip, nothing mixes with what lies below that. */
function clippedElements(
  context: SvgExportContext,
  node: DesignNode,
  elements: readonly SvgElement[],
): readonly SvgElement[] {
  const id = nextSvgDefId(context, 'clip');
  context.defs.push(makeSvgElement('clipPath', { id }, boxElement(node, {})));
  const groups: { style: SvgAttributes[string]; children: SvgElement[] }[] = [];
  for (const element of elements.flatMap(withBlendsOutside)) {
    const style = element.attrs.style ?? element.look?.style ?? null;
    const last = groups.at(-1);
    // Neighbours without blending share a clipped group, and a blended element gets one alone:
    // plain, plain, multiply, plain come to three groups in the same order. The style goes on the
    // clipped group, since inside it the element would mix with nothing.
    if (last && !last.style && !style) last.children.push(element);
    else groups.push({ style, children: [element] });
  }
  return groups.map(({ style, children }) => ({ tag: 'g', attrs: { 'clip-path': `url(#${id})`, style }, children }));
}

/** A group that only places its layers falls apart where some of them mix with what lies below it. Those above them stay in it. */
function withBlendsOutside(element: SvgElement): readonly SvgElement[] {
  if (element.tag !== 'g' || element.look || !mixes(element)) return [element];
  const { id: _, transform = null, ...others } = element.attrs;
  // Anything but an id and a transform, such as a blend style of the group itself, holds for the
  // children together and would look different if given to each.
  if (!saysNothing(others)) return [element];
  const children = element.children.flatMap((child) => (typeof child === 'string' ? [] : withBlendsOutside(child)));
  const styleOf = ({ attrs, look }: SvgElement) => attrs.style ?? look?.style ?? null;
  // All up to the last blended child must leave the group to keep the stacking. With plain,
  // multiply, plain, `end` is 2: the first two get groups of their own with the same transform,
  // and the third stays in the original element with its id.
  const end = children.findLastIndex(styleOf) + 1;
  const mixed = children
    .slice(0, end)
    .map((child) => ({ tag: 'g', attrs: { transform, style: styleOf(child) }, children: [child] }));
  return end < children.length ? [...mixed, { ...element, children: children.slice(end) }] : mixed;
}

/** Where a layer lies whose parent isn't in the document. */
type SvgPlacement = (node: DesignNode) => Matrix;

/** Layers that lie beside each other, cut by the masks among them. */
export function maskedElements(
  context: SvgExportContext,
  nodes: readonly DesignNode[],
  placeOf?: SvgPlacement,
): readonly SvgElement[] {
  return maskGroups(nodes).flatMap(({ masks, content }) => {
    const children: SvgElement[] = [];
    for (const node of content) {
      const element = nodeToSvgElement(context, node, placeOf?.(node));
      if (element) children.push(element);
    }
    // Without visible content the masks aren't worked out, and nothing is added to `defs`.
    if (!masks.length || !children.length) return children;
    const attrs = maskAttributes(context, masks, placeOf);
    // No attributes means that the masks let nothing through, so the content is left out.
    return attrs ? [{ tag: 'g', attrs, children }] : [];
  });
}

/** Nothing for masks that let nothing through. */
function maskAttributes(
  context: SvgExportContext,
  masks: readonly DesignNode[],
  placeOf?: SvgPlacement,
): SvgAttributes | undefined {
  const clips =
    context.layers && masks.map((mask) => clipShapes(context, combined(context, maskingLayer(mask)), placeOf?.(mask)));
  // One mask that isn't a plain shape sends them all the other way. Shapes in one clip add up, so
  // content shows wherever any of the masks covers it.
  if (clips?.every((shapes) => shapes.length)) return { 'clip-path': `url(#${defineClip(context, clips.flat())})` };
  const ids = masks.flatMap((mask) => maskOfLayer(context, mask, placeOf?.(mask)) ?? []);
  if (!ids.length) return undefined;
  // Several masks add up too: each rectangle is cut by one of them, and together they form a new
  // mask. They have SVG's default black fill, which lets content through only because `defineMask`
  // goes by alpha unless told otherwise.
  const areas = ids.map((id) => makeSvgElement('rect', { ...endless, mask: `url(#${id})` }));
  return { mask: `url(#${ids.length > 1 ? defineMask(context, areas) : ids[0]})` };
}

/**
 * What a mask lets through, if it is a plain shape or a group of such: it cuts as a clip does then, and that leaves the layers apart. Nothing for soft
 * masks.
 */
function clipShapes(
  context: SvgExportContext,
  mask: DesignNode,
  placement: Matrix = getLocalMatrix(mask),
): readonly SvgElement[] {
  const { type, childIds, effects, fills, strokes, opacity, maskType } = mask;
  // An empty list means "not a plain shape" to the callers. Anything that could let content
  // through in part, or reach beyond the fill, ends here.
  if (maskType === 'LUMINANCE' || opacity < 1 || [...effects, ...strokes].some(({ visible }) => visible)) return [];
  if (type === 'GROUP') {
    const children = context.graph.getChildren(mask.id).filter(({ visible }) => visible);
    // A clip path can't hold groups, so the matrices are multiplied on the way down and each shape
    // gets the whole transform.
    const parts = children.map((child) =>
      child.isMask
        ? []
        : clipShapes(context, combined(context, child), Matrix2D.multiply(placement, getLocalMatrix(child))),
    );
    // One unfit child makes the whole group unfit, and so does a mask inside it. An empty group
    // also comes to an empty list.
    return parts.every((shapes) => shapes.length) ? parts.flat() : [];
  }
  if (type === 'TEXT' || childIds.length || !fills.some(isOpaque)) return [];
  const transform = matrixAttribute(placement);
  // Within a clip path `fill-rule` has no effect and `clip-rule` counts. Without the copy, holes
  // of an even-odd shape could be filled.
  return svgShapeElements(mask, {}, {}).map(({ tag, attrs }) =>
    makeSvgElement(tag, { ...attrs, 'clip-rule': attrs['fill-rule'], transform }),
  );
}

function defineClip(context: SvgExportContext, shapes: readonly SvgElement[]): string {
  const id = nextSvgDefId(context, 'mask');
  context.defs.push(makeSvgElement('clipPath', { id }, ...shapes));
  return id;
}

function maskOfLayer(context: SvgExportContext, node: DesignNode, placement?: Matrix): string | undefined {
  const element = nodeToSvgElement(context, maskingLayer(node), placement);
  // SVG masks go by luminance by default, so that kind needs no style.
  return element && defineMask(context, [element], node.maskType === 'LUMINANCE' ? null : 'mask-type: alpha');
}

function defineMask(
  context: SvgExportContext,
  shapes: readonly SvgElement[],
  style: string | null = 'mask-type: alpha',
): string {
  const id = nextSvgDefId(context, 'mask');
  // By default a mask reaches only a tenth beyond the bounding box of what it is applied to, which
  // could cut off wide shadows; hence the huge area in user space.
  context.defs.push(makeSvgElement('mask', { id, style, maskUnits: 'userSpaceOnUse', ...endless }, ...shapes));
  return id;
}

/** Beyond everything that a design can show. */
const endless = { x: -1e5, y: -1e5, width: 2e5, height: 2e5 };
