import { type DesignNode, scaleGeometry } from '#design/scene';
import { isPathText } from '../look/writtenNodeTypes';

/** A text on a path as files have it: as large as its curve, which its letters may pass. Here it has grown around them when it was read. */
export function atPathBox(node: DesignNode): DesignNode {
  const { textPathBox: box, derivedTextGlyphs, x, y } = node;
  if (!box || !isPathText(node)) return node;
  const { width, height } = box;
  const moved = (geometry: DesignNode['fillGeometry']) => scaleGeometry(geometry, 1, 0, 0, 1, -box.x, -box.y);
  return {
    ...node,
    x: x + box.x,
    y: y + box.y,
    width,
    height,
    textPathBox: { x: 0, y: 0, width, height },
    ...((box.x !== 0 || box.y !== 0) && {
      fillGeometry: moved(node.fillGeometry),
      strokeGeometry: moved(node.strokeGeometry),
      derivedTextGlyphs: (derivedTextGlyphs ?? []).map((glyph) => ({
        ...glyph,
        x: glyph.x - box.x,
        y: glyph.y - box.y,
      })),
    }),
  };
}
