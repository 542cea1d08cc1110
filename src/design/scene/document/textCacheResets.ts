import { isDeepEqual } from '#basics';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { GLYPH_AFFECTING_KEYS, TEXT_AUTOSIZE_KEYS, TEXT_PICTURE_KEYS } from './fieldSets';
import { letteredText, rememberLetters } from './letteredText';

/** What was worked out from a text and no longer holds after the changes, set to null; and the letters of its file, where these stand by then. */
export function textCacheResets(node: DesignNode, changes: NodeChanges): NodeChanges {
  if (node.type !== 'TEXT') return {};
  const changed = changedFields(node, changes);
  return {
    ...(node.textPicture && changed.some((field) => TEXT_PICTURE_KEYS.has(field)) && { textPicture: null }),
    ...(changed.some(asksForMeasuring) && !('derivedLayout' in changes) && { derivedLayout: null }),
    ...(changed.some(asksForMeasuring) && lettersAfter(node, changes)),
  };
}

/** Whether the letters that a text has from its file go, or stand elsewhere. */
export function movesLetters(node: DesignNode, changes: NodeChanges): boolean {
  if (node.type !== 'TEXT' || changes.derivedTextGlyphs || !changedFields(node, changes).some(asksForMeasuring))
    return false;
  const { derivedTextGlyphs } = letteredText(node, changes) ?? {};
  return !derivedTextGlyphs || derivedTextGlyphs !== node.derivedTextGlyphs;
}

function lettersAfter(node: DesignNode, changes: NodeChanges): NodeChanges {
  if (changes.derivedTextGlyphs) return {};
  const after = letteredText(node, changes);
  // A row can make a text higher than its letters, which tell nobody afterwards how high they are.
  const isStretched = after?.height === node.height && (changes.height ?? node.height) !== node.height;
  if (node.derivedTextGlyphs?.length && (!after || changes.textAutoResize || isStretched)) rememberLetters(node);
  if (!after && !node.derivedTextGlyphs) return {};
  const { derivedTextGlyphs = null, textPathData = null } = after ?? {};
  return { derivedTextGlyphs, textPathData };
}

function changedFields(node: DesignNode, changes: NodeChanges): readonly NodeField[] {
  return (Object.keys(changes) as NodeField[]).filter(
    (field) =>
      (TEXT_PICTURE_KEYS.has(field) || TEXT_AUTOSIZE_KEYS.has(field)) && !isDeepEqual(changes[field], node[field]),
  );
}

function asksForMeasuring(field: string): boolean {
  return GLYPH_AFFECTING_KEYS.has(field) || TEXT_AUTOSIZE_KEYS.has(field);
}
