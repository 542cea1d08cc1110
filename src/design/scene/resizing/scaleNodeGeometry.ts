import { Matrix2D } from '#basics';
import { stretchGeometry } from '../geometry/transformGeometry';
import { transformVectorNetwork } from '../geometry/vectorNetworks';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import type { GeometrySnapshot } from './geometrySnapshot';

/** Everything that has to be written besides the box, so that what a node draws fills its new size. Its strokes stay as thick. */
export function scaleNodeGeometry(
  node: GeometrySnapshot & Pick<DesignNode, 'type'>,
  oldWidth: number,
  oldHeight: number,
  newWidth: number,
  newHeight: number,
): NodeChanges {
  if (!(oldWidth > 0 && oldHeight > 0) || (oldWidth === newWidth && oldHeight === newHeight)) return {};
  const [scaleX, scaleY] = [newWidth / oldWidth, newHeight / oldHeight];
  const { vectorNetwork, fillGeometry, strokeGeometry, derivedTextGlyphs: glyphs, textPathBox: box } = node;
  // All else says where its strokes run, and they are drawn anew.
  const hasOnlyOutline = node.type === 'VECTOR' && !vectorNetwork;
  // Other letters are laid out anew.
  const keepsGlyphs = glyphs?.length && (node.textPathData || box || glyphs.some(({ rotation }) => rotation));
  return {
    ...(vectorNetwork && { vectorNetwork: transformVectorNetwork(Matrix2D.scaled(scaleX, scaleY), vectorNetwork) }),
    ...(fillGeometry.length && { fillGeometry: stretchGeometry(fillGeometry, scaleX, scaleY) }),
    ...(strokeGeometry.length &&
      node.type !== 'LINE' && {
        strokeGeometry: hasOnlyOutline ? stretchGeometry(strokeGeometry, scaleX, scaleY) : [],
      }),
    ...(keepsGlyphs && {
      derivedTextGlyphs: glyphs.map((glyph) => ({
        ...glyph,
        commandsBlob: new Uint8Array(glyph.commandsBlob),
        x: glyph.x * scaleX,
        y: glyph.y * scaleY,
        scaleX: (glyph.scaleX ?? 1) * scaleX,
        scaleY: (glyph.scaleY ?? 1) * scaleY,
      })),
    }),
    ...(box && {
      textPathBox: { x: box.x * scaleX, y: box.y * scaleY, width: box.width * scaleX, height: box.height * scaleY },
    }),
  };
}
