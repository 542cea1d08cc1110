import { type DesignNode, isOpaque, type Paint, type Stroke } from '#design/scene';
import { alignedStrokes, withStrokes } from './alignedStrokes';
import { makeSvgElement, type SvgElement } from './SvgElement';
import { nextSvgDefId, type SvgExportContext } from './SvgExportContext';
import { pictureElement, svgFill, svgStroke } from './svgPaints';
import { svgTextElement } from './svgText';

/** The letters of a text: as outlines where the canvas has some, and otherwise as characters. */
export function textElements(context: SvgExportContext, node: DesignNode): readonly SvgElement[] {
  return outlinedText(context, node) ?? liveText(context, node);
}

/** A path for each colour of the letters. */
function outlinedText(context: SvgExportContext, node: DesignNode): readonly SvgElement[] | undefined {
  const areas = context.outlines?.text?.(node);
  // A browser has letters for a text that the canvas found no font for.
  if (!areas?.some(({ d }) => d)) return undefined;
  const strokes = alignedStrokes(context, node);
  const letters = areas.flatMap(({ d, fills }) => {
    // Only whole texts can be filled with anything but a colour.
    const ownColor = fills?.find(({ type, visible }) => type === 'SOLID' && visible);
    const shown = ownColor ? [ownColor] : shownFills(node);
    return (shown.length ? shown : [undefined]).map((fill, k) => {
      const stroke = !strokes && k >= shown.length - 1 ? svgStroke(context, node) : {};
      return makeSvgElement('path', { d, fill: 'none', ...svgFill(context, fill, node), ...stroke });
    });
  });
  const emoji = (context.outlines?.emoji?.(node) ?? []).map(pictureElement);
  return [...(strokes ? withStrokes(context, node, strokes, letters) : letters), ...emoji];
}

/** The whole text for each of its fills, as letters have only one. */
function liveText(context: SvgExportContext, node: DesignNode): readonly SvgElement[] {
  const stroke = node.strokes.find(({ visible }) => visible);
  if (stroke?.align === 'INSIDE' && !context.layers) {
    // One twice as wide, of which the letters show half.
    const wide: Stroke = { ...stroke, weight: 2 * stroke.weight, align: 'CENTER' };
    const letters = { ...node, strokes: [] };
    const id = nextSvgDefId(context, 'clip');
    context.defs.push(makeSvgElement('clipPath', { id }, svgTextElement(context, letters)));
    const inside = svgTextElement(context, { ...node, fills: [], strokes: [wide] });
    return [...liveText(context, letters), makeSvgElement('g', { 'clip-path': `url(#${id})` }, inside)];
  }
  const fills = shownFills(node);
  if (fills.length < 2) return [svgTextElement(context, { ...node, fills })];
  return fills.map((fill) => svgTextElement(context, { ...node, fills: [fill] }));
}

/** Without those that lie below an opaque one. */
function shownFills({ fills }: DesignNode): readonly Paint[] {
  const shown = fills.filter(({ visible }) => visible);
  return shown.slice(Math.max(0, shown.findLastIndex(isOpaque)));
}
