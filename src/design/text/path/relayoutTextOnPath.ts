import {
  type DesignNode,
  GLYPH_AFFECTING_KEYS,
  type NodeChanges,
  TEXT_AUTOSIZE_KEYS,
  type TextGlyph,
} from '#design/scene';
import { getTextMeasurer } from '../layout/measuring/textMeasurer';
import { faceReadiness } from '../prepared/faceReadiness';
import { layoutGlyphRunOnPath, measureGlyphAnchors } from './glyphsOnPath';
import { lettersInLine } from './lettersInLine';

/** What else changes on a text that runs along a path, so that it stays there. */
export function relayoutTextOnPath(node: DesignNode, changes: NodeChanges): NodeChanges {
  const { type, textPathData, textPathBox } = node;
  const isTouched = Object.keys(changes).some(
    (field) => GLYPH_AFFECTING_KEYS.has(field) || TEXT_AUTOSIZE_KEYS.has(field),
  );
  if (type !== 'TEXT' || !textPathData || !textPathBox || !isTouched) return {};
  const changed: DesignNode = Object.assign({ ...node }, changes);
  if (!changed.text.trim()) return { derivedTextGlyphs: null, strokeGeometry: [], textPathData };
  const glyphs = setOnPath(changed);
  // Without its font the text stays as it was.
  return glyphs
    ? { derivedTextGlyphs: glyphs, strokeGeometry: [], textPathData }
    : { derivedTextGlyphs: node.derivedTextGlyphs, textPathData };
}

function setOnPath(node: DesignNode): TextGlyph[] | null {
  const { textPathData, textPathBox, derivedTextGlyphs } = node;
  // Whoever measures a text asks for the letters that its font lacks, and has it set once more when they come.
  getTextMeasurer()?.(node);
  const run = faceReadiness({ ...node, styleRuns: [] }) === 'ready' ? lettersInLine(node) : null;
  if (!run || !textPathData || !textPathBox) return null;
  const anchors = measureGlyphAnchors(derivedTextGlyphs ?? [], textPathData, textPathBox);
  const anchor = anchors?.anchor ?? textPathData.tValue ?? 0;
  const offsets = anchors?.offsets ?? [0];
  const offset = offsets.reduce((sum, each) => sum + each, 0) / offsets.length;
  return layoutGlyphRunOnPath(textPathData, textPathBox, anchor, offset, run);
}
