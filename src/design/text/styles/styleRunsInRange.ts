import { isDeepEqual } from '#basics';
import { type CharacterStyle, changeStyles, type DesignNode, type StyleRun, TEXT_STYLE_KEYS } from '#design/scene';
import { baseTextStyle, styleRunFieldKeys } from './baseTextStyle';

/** The new style of some characters, or one for each of their font sizes. */
export type StylePatch = CharacterStyle | ((fontSize: number) => CharacterStyle);

/** The styles of a text in which the characters from `start` to `end` have changed. They let go of shared styles that say otherwise. */
export function styleRunsInRange(node: DesignNode, start: number, end: number, patch: StylePatch): StyleRun[] {
  const { text, styleRuns } = node;
  const patchFor = (fontSize: number) => (typeof patch === 'function' ? patch(fontSize) : patch);
  let index = -1;
  let before: CharacterStyle = {};
  const changed = changeStyles(styleRuns, { start: 0, end: text.length, textLength: text.length }, (style) => {
    index++;
    // A line break looks like the character before it in its line, so that this gets no higher than what shows there.
    if (index && text[index] === '\n' && text[index - 1] !== '\n') return before;
    const isChanged = index >= start && index < end;
    const change = isChanged ? patchFor(style.fontSize ?? node.fontSize) : {};
    before = isChanged ? { ...style, ...change, ...releasedStyles(node, style, change) } : style;
    return before;
  });
  return normalizeStyleRuns(node, changed);
}

function releasedStyles(node: DesignNode, style: CharacterStyle, change: CharacterStyle): CharacterStyle {
  const has = (field: 'fillStyleId' | 'textStyleId') => (style[field] ?? node[field]) && !(field in change);
  const isRestyled = Object.keys(change).some((field) => TEXT_STYLE_KEYS.has(field));
  return {
    ...('fills' in change && has('fillStyleId') && { fillStyleId: null }),
    ...(isRestyled && has('textStyleId') && { textStyleId: null }),
  };
}

/** Leaves out what characters have in common with their text, and joins those that are alike. */
function normalizeStyleRuns(node: DesignNode, runs: readonly StyleRun[]): StyleRun[] {
  const base: Readonly<Record<string, unknown>> = baseTextStyle(node);
  const normalized: StyleRun[] = [];
  for (const run of runs) {
    const own = Object.entries(run.style).filter(
      ([field, value]) => !runFields.has(field) || !isDeepEqual(value ?? null, base[field] ?? null),
    );
    if (!own.length) continue;
    const style: CharacterStyle = Object.fromEntries(own);
    const previous = normalized.at(-1);
    if (previous && previous.start + previous.length === run.start && isDeepEqual(previous.style, style)) {
      normalized[normalized.length - 1] = { ...previous, length: previous.length + run.length };
    } else normalized.push({ ...run, style });
  }
  return normalized;
}

const runFields: ReadonlySet<string> = new Set(styleRunFieldKeys);
