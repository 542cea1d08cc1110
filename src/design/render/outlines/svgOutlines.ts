import type { SvgOutlines } from '#design/formats';
import type { SceneGraph } from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { textAreas } from '../text/textAreas';
import { outlineStrokePath } from './flattenPath';
import { pictureOfNode } from './pictureOfNode';

/** With these an SVG document shows texts and strokes as the canvas does. */
export function svgOutlines(renderer: CanvasRenderer, graph: SceneGraph): Required<SvgOutlines> {
  return {
    picture: (node) => pictureOfNode(renderer, graph, node),
    text: (node) => textAreas({ renderer, graph }, node),
    stroke: (node) => {
      const outline = outlineStrokePath(renderer, node, graph);
      // Path data doesn't say by which rule an area is filled.
      const area = outline?.makeAsWinding();
      const d = (area ?? outline)?.toSVGString();
      area?.delete();
      outline?.delete();
      return d;
    },
  };
}
