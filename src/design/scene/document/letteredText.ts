import { isDeepEqual } from '#basics';
import type { Size } from '../geometry/Rect';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { breaksAlike, lettersInBox, widthOfLetters } from '../text/letterLines';
import { lettersCarryColors } from '../text/lettersCarryColors';
import type { StyleRun } from '../text/StyleRun';
import { joinStyleRuns } from '../text/styleRuns';
import { GLYPH_AFFECTING_KEYS } from './fieldSets';

/** Texts as they were when they last had the letters of their file. */
const formerTexts = new WeakMap<DesignNode, DesignNode>();

/** For a text that is about to lose these letters, which can't be set again here where their font is missing, or the size that they give it. */
export function rememberLetters(text: DesignNode): void {
  formerTexts.set(text, { ...text });
}

/** Letters out of a file, and how large a text is that follows them. */
export type LetteredText = Size & Pick<DesignNode, 'derivedTextGlyphs' | 'textPathData'>;

/**
 * What the changes make of a text with the letters of its file. It has them, or gets them back, as long as it says the same in letters that differ at most in
 * colour, and breaks into the same lines. Otherwise it has to be set anew, as it has where its file doesn't say how large it is.
 */
export function letteredText(text: DesignNode, changes: NodeChanges): LetteredText | undefined {
  const former = formerTexts.get(text);
  if (!text.derivedTextGlyphs?.length && !former) return undefined;
  const after: DesignNode = Object.assign({ ...text }, changes);
  return (former && setLike(former, after)) ?? (text.derivedTextGlyphs?.length ? setLike(text, after) : undefined);
}

/** The text as it is after the changes with the letters that it had when it was `set` so. */
function setLike(set: DesignNode, after: DesignNode): LetteredText | undefined {
  // Without a width, letters stand in one line, whatever the height says.
  if (!set.width || letterFields.some((field) => isOther(set, after, field))) return undefined;
  const { width, height } = after;
  const { derivedTextGlyphs, textPathData } = set;
  // A path that carries a text is stretched with its box.
  if (textPathData)
    return after.textPathData || (width === set.width && height === set.height)
      ? { width, height, derivedTextGlyphs, textPathData }
      : undefined;
  const showsLetters = (text: DesignNode) => lettersCarryColors({ ...text, derivedTextGlyphs });
  if ((showsLetters(set) && !showsLetters(after)) || !breaksAlike(set, after)) return undefined;
  const size = { width, height };
  for (const side of sidesOfLetters[after.textAutoResize]) {
    if (!sidesOfLetters[set.textAutoResize].some((each) => each === side)) return undefined;
    size[side] = set[side];
  }
  // A column can have stretched it.
  if (after.textAutoResize === 'WIDTH_AND_HEIGHT') size.width = Math.min(set.width, Math.ceil(widthOfLetters(set)));
  return { ...size, derivedTextGlyphs: lettersInBox(set, after), textPathData };
}

const sidesOfLetters = { WIDTH_AND_HEIGHT: ['width', 'height'], HEIGHT: ['height'], NONE: [], TRUNCATE: [] } as const;

/** Their alignment only moves lines. */
const letterFields = [...GLYPH_AFFECTING_KEYS].filter((field) => field !== 'textAlignHorizontal') as NodeField[];

function isOther(set: DesignNode, after: DesignNode, field: NodeField): boolean {
  if (set[field] === after[field]) return false;
  return !(field === 'styleRuns'
    ? isDeepEqual(letterStyles(set), letterStyles(after))
    : isDeepEqual(set[field], after[field]));
}

/** The styles of characters without what gives them no other outline or place. */
function letterStyles({ text, styleRuns }: DesignNode): readonly StyleRun[] {
  const runs = styleRuns.map(({ style, ...run }) => ({
    ...run,
    style: Object.fromEntries(Object.entries(style).filter(([field]) => GLYPH_AFFECTING_KEYS.has(field))),
  }));
  return joinStyleRuns(runs, text.length);
}
