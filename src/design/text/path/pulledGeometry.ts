import { type DesignNode, type GeometrySnapshot, geometryAtSize, type NodeChanges, type Size } from '#design/scene';
import { measureGlyphAnchors, placeGlyphsOnPath } from './glyphsOnPath';

/** What a layer draws that is given another size itself. The path of a text is stretched with it, and the letters on that keep their size and distances. */
export function pulledGeometry(node: DesignNode, old: GeometrySnapshot, size: Size): NodeChanges {
  const changes = geometryAtSize(node, old, size);
  const { textPathData, textPathBox, derivedTextGlyphs } = old;
  if (!textPathData || !textPathBox || !derivedTextGlyphs || !changes.textPathBox) return changes;
  const anchors = measureGlyphAnchors(derivedTextGlyphs, textPathData, textPathBox);
  const placed = anchors && placeGlyphsOnPath(derivedTextGlyphs, textPathData, anchors, changes.textPathBox);
  return placed ? { ...changes, derivedTextGlyphs: placed } : changes;
}
