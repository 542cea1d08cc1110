import { Matrix2D } from '#basics';
import { type Bounds, boundsOfPoints, type DesignNode, rectCorners, unionBoundsPair } from '#design/scene';
import { cutsOffLines } from '#design/text';
import type { TextScene } from '../core/DrawContext';
import { showsStoredLetters } from './isSetAlike';
import { placeText } from './placeText';
import { storedGlyphs } from './storedGlyphs';
import { hasWholeTextOutline, textOutline } from './textOutline';

/** Whole pixels around the letters of a text, which may stick out of its box; null for all other nodes, and for a text that its box cuts off. */
export function textInk(scene: TextScene, node: DesignNode): Bounds | null {
  if (node.type !== 'TEXT' || cutsOffLines(node)) return null;
  const outline = textOutline(scene, node);
  let ink: Bounds | null = null;
  if (outline && !outline.isEmpty()) {
    const [minX, minY, maxX, maxY] = outline.computeTightBounds();
    ink = { minX, minY, maxX, maxY };
  }
  if (outline && !hasWholeTextOutline(scene, node)) ink = unionBoundsPair(ink, emojiBounds(scene, node));
  // The drawing library moves lines by up to half a pixel.
  return (
    ink && {
      minX: Math.floor(ink.minX),
      minY: Math.floor(ink.minY - 0.5),
      maxX: Math.ceil(ink.maxX),
      maxY: Math.ceil(ink.maxY + 0.5),
    }
  );
}

/** Emoji have no outline, but all are of one height. */
function emojiBounds(scene: TextScene, node: DesignNode): Bounds | null {
  if (showsStoredLetters(scene, node)) {
    const corners = rectCorners({ x: 0, y: -0.25, width: 1.3, height: 1.2 });
    const places = storedGlyphs(scene.renderer, node).flatMap(({ emoji, matrix }) => (emoji ? [matrix] : []));
    return boundsOfPoints(places.flatMap((matrix) => corners.map((corner) => Matrix2D.mapPoint(matrix, corner))));
  }
  const text = placeText(scene, node);
  const size = Math.max(node.fontSize, ...node.styleRuns.map(({ style }) => style.fontSize ?? 0));
  return (text?.layout.getLineMetrics() ?? []).reduce<Bounds | null>((all, { left, width, baseline }) => {
    const y = baseline + (text?.top ?? 0);
    return unionBoundsPair(all, { minX: left, minY: y - 0.95 * size, maxX: left + width, maxY: y + 0.25 * size });
  }, null);
}
