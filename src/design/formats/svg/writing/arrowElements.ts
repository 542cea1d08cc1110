import { arrowHeadLines, arrowHeadTriangle, type DesignNode, type Point, roundTo, strokeArrows } from '#design/scene';
import { makeSvgElement, makeSvgShape, type SvgElement } from './SvgElement';
import type { SvgExportContext } from './SvgExportContext';
import { svgFill, svgStroke } from './svgPaints';
import { fillRule } from './svgShapes';

/** The arrows at the open ends of a line or vector, for which SVG has no caps. Each stroke has its own. */
export function arrowElements(context: SvgExportContext, node: DesignNode): readonly SvgElement[] {
  return node.strokes.flatMap((stroke) => {
    const caps = stroke.visible && stroke.weight > 0 ? strokeArrows(node, stroke) : [];
    if (!caps.length) return [];
    const look = svgStroke(context, { ...node, strokes: [stroke] });
    return caps.map(({ x, y, angle, cap }) => {
      if (cap === 'ARROW_EQUILATERAL') {
        const d = `M${arrowHeadTriangle(x, y, angle, stroke.weight).map(pointText).join('L')}Z`;
        return makeSvgShape('path', { d }, { fill: look.stroke, 'fill-opacity': look['stroke-opacity'] });
      }
      const lines = arrowHeadLines(x, y, angle, stroke.weight);
      const d = lines.map(({ from, to }) => `M${pointText(from)}L${pointText(to)}`).join('');
      return makeSvgShape(
        'path',
        { d, fill: 'none' },
        { ...look, 'stroke-linecap': 'round', 'stroke-dasharray': null },
      );
    });
  });
}

/** An arrow of one colour as a single shape, where the document falls apart into layers: its heads stay with it. */
export function arrowShape(context: SvgExportContext, node: DesignNode): readonly SvgElement[] | undefined {
  const { layers, outlines } = context;
  const [stroke, ...others] = node.strokes.filter(({ visible, weight }) => visible && weight > 0);
  const isFilled = node.type !== 'LINE' && node.fills.some(({ visible }) => visible);
  const area = layers && !others.length && !isFilled && outlines?.arrow?.(node);
  const fill = area && svgFill(context, stroke, node);
  return fill ? [makeSvgElement('path', { d: area.d, 'fill-rule': fillRule(area), ...fill })] : undefined;
}

const pointText = ({ x, y }: Point) => `${roundTo(x, 2)} ${roundTo(y, 2)}`;
