import { isDeepEqual } from '#basics';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { GLYPH_AFFECTING_KEYS, TEXT_AUTOSIZE_KEYS, TEXT_PICTURE_KEYS } from './fieldSets';

/** What was worked out from a text and no longer holds after the changes, set to null. */
export function textCacheResets(node: DesignNode, changes: NodeChanges): NodeChanges {
  if (node.type !== 'TEXT') return {};
  const changed = (Object.keys(changes) as NodeField[]).filter(
    (field) =>
      (TEXT_PICTURE_KEYS.has(field) || TEXT_AUTOSIZE_KEYS.has(field)) && !isDeepEqual(changes[field], node[field]),
  );
  const isMeasuredAnew = changed.some((field) => GLYPH_AFFECTING_KEYS.has(field) || TEXT_AUTOSIZE_KEYS.has(field));
  // A path that carries a text is stretched with its box.
  const isStretched = node.textPathData && changed.every((field) => field === 'width' || field === 'height');
  const losesGlyphs = isMeasuredAnew && node.derivedTextGlyphs && !changes.derivedTextGlyphs && !isStretched;
  return {
    ...(node.textPicture && changed.some((field) => TEXT_PICTURE_KEYS.has(field)) && { textPicture: null }),
    ...(isMeasuredAnew && !('derivedLayout' in changes) && { derivedLayout: null }),
    ...(losesGlyphs && { derivedTextGlyphs: null, textPathData: null }),
  };
}
