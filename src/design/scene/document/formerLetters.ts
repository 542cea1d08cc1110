import { isDeepEqual } from '#basics';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { GLYPH_AFFECTING_KEYS, TEXT_AUTOSIZE_KEYS } from './fieldSets';

/** Texts as they were when they last had the letters of their file. */
const formerTexts = new WeakMap<DesignNode, DesignNode>();

/** For a text that is about to lose these letters: here they can't be set again where their font is missing. */
export function rememberLetters(text: DesignNode): void {
  formerTexts.set(text, { ...text });
}

/**
 * The text as it was with the letters of its file, if the changes make it say the same in as much room again: an edit is taken back by hand, or a frame
 * gets its old width. Sides that follow from the letters don't count.
 */
export function formerText(
  text: DesignNode,
  changes: NodeChanges,
  sidesByLetters: readonly ('width' | 'height')[] = [],
): DesignNode | undefined {
  const former = formerTexts.get(text);
  if (!former) return undefined;
  const after = Object.assign({ ...text }, changes);
  const isOther = (field: NodeField) => !sides.has(field) && !isDeepEqual(former[field], after[field]);
  const isResized = (['width', 'height'] as const).some(
    (side) => !sidesByLetters.includes(side) && Math.abs(former[side] - after[side]) > 0.001,
  );
  return isResized || letterFields.some(isOther) ? undefined : former;
}

const letterFields = [...GLYPH_AFFECTING_KEYS, ...TEXT_AUTOSIZE_KEYS] as NodeField[];
const sides: ReadonlySet<string> = new Set(['width', 'height']);
