import { arrowHeadLines, arrowHeadTriangle, type DesignNode, type Point, roundTo, strokeArrows } from '#design/scene';
import { makeSvgShape, type SvgElement } from './SvgElement';
import type { SvgExportContext } from './SvgExportContext';
import { svgStroke } from './svgPaints';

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

const pointText = ({ x, y }: Point) => `${roundTo(x, 2)} ${roundTo(y, 2)}`;
