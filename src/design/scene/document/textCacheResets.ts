import { isDeepEqual } from '#basics';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { GLYPH_AFFECTING_KEYS, TEXT_AUTOSIZE_KEYS, TEXT_PICTURE_KEYS } from './fieldSets';
import { formerText, rememberLetters } from './formerLetters';

/** What was worked out from a text and no longer holds after the changes, set to null; and the letters of its file, if they hold again. */
export function textCacheResets(node: DesignNode, changes: NodeChanges): NodeChanges {
  if (node.type !== 'TEXT') return {};
  const changed = changedFields(node, changes);
  const hasLetters = Boolean(node.derivedTextGlyphs?.length);
  const former = !hasLetters && changed.some(asksForMeasuring) ? formerText(node, changes) : undefined;
  if (hasLetters && losesLetters(node, changes)) rememberLetters(node);
  return {
    ...(node.textPicture && changed.some((field) => TEXT_PICTURE_KEYS.has(field)) && { textPicture: null }),
    ...(changed.some(asksForMeasuring) && !('derivedLayout' in changes) && { derivedLayout: null }),
    ...(node.derivedTextGlyphs && losesLetters(node, changes) && { derivedTextGlyphs: null, textPathData: null }),
    ...(former && { derivedTextGlyphs: former.derivedTextGlyphs, textPathData: former.textPathData }),
  };
}

/** Whether the letters of a text no longer stand as its file has them. */
export function losesLetters(node: DesignNode, changes: NodeChanges): boolean {
  if (node.type !== 'TEXT' || changes.derivedTextGlyphs) return false;
  const changed = changedFields(node, changes);
  // A path that carries a text is stretched with its box.
  const isStretched = node.textPathData && changed.every((field) => field === 'width' || field === 'height');
  return changed.some(asksForMeasuring) && !isStretched;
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
