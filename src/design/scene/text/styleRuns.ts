import { isDeepEqual } from '#basics';
import type { CharacterStyle, StyleRun } from './StyleRun';
import type { TextDecoration } from './TextStyle';

/** Makes room for new characters, which take the style of the run that they land inside. */
export function insertIntoStyleRuns(runs: readonly StyleRun[], offset: number, length: number): StyleRun[] {
  return runs.map((run) => {
    if (run.start >= offset) return { ...run, start: run.start + length };
    return run.start + run.length > offset ? { ...run, length: run.length + length } : run;
  });
}

/** The same for characters that look like the one at `letter`, which lies beside them. */
export function insertAlike(runs: readonly StyleRun[], offset: number, length: number, letter: number): StyleRun[] {
  return runs.map((run) => {
    if (run.start <= letter && letter < run.start + run.length) return { ...run, length: run.length + length };
    return run.start >= offset ? { ...run, start: run.start + length } : run;
  });
}

/** Follows characters that others take the place of. The new ones look like the first of those; where there are none, they are only inserted. */
export function replaceInStyleRuns(
  runs: readonly StyleRun[],
  start: number,
  replaced: number,
  inserted: number,
): StyleRun[] {
  const grown = replaced ? insertAlike(runs, start, inserted, start) : insertIntoStyleRuns(runs, start, inserted);
  return removeFromStyleRuns(grown, start + inserted, replaced);
}

/** Follows the removal of characters. */
export function removeFromStyleRuns(runs: readonly StyleRun[], start: number, length: number): StyleRun[] {
  /** Where a place in the text lies without them. */
  const moved = (offset: number) => (offset <= start ? offset : Math.max(start, offset - length));
  return runs
    .map((run) => {
      const runEnd = run.start + run.length;
      if (runEnd <= start) return run;
      return { ...run, start: moved(run.start), length: moved(runEnd) - moved(run.start) };
    })
    .filter((run) => run.length > 0);
}

/** Makes the characters bold, or regular when all are bold. `nodeWeight` counts where no run says another. */
export function toggleBoldRuns(
  runs: readonly StyleRun[],
  start: number,
  end: number,
  nodeWeight: number,
  textLength: number,
): { runs: StyleRun[]; newWeight: number } {
  const isBold = ({ fontWeight = nodeWeight }: CharacterStyle) => fontWeight >= bold;
  const toggled = toggleStyle(runs, { start, end, textLength }, isBold, { fontWeight: bold }, { fontWeight: regular });
  return { runs: toggled.runs, newWeight: toggled.isOn ? bold : regular };
}

const bold = 700;
const regular = 400;

export function toggleItalicRuns(
  runs: readonly StyleRun[],
  start: number,
  end: number,
  nodeItalic: boolean,
  textLength: number,
): { runs: StyleRun[]; newItalic: boolean } {
  const isItalic = ({ italic = nodeItalic }: CharacterStyle) => italic;
  const toggled = toggleStyle(runs, { start, end, textLength }, isItalic, { italic: true }, { italic: false });
  return { runs: toggled.runs, newItalic: toggled.isOn };
}

export function toggleDecorationRuns(
  runs: readonly StyleRun[],
  start: number,
  end: number,
  decoration: TextDecoration,
  nodeDecoration: TextDecoration,
  textLength: number,
): { runs: StyleRun[]; newDeco: TextDecoration } {
  const isDecorated = ({ textDecoration = nodeDecoration }: CharacterStyle) => textDecoration === decoration;
  const toggled = toggleStyle(
    runs,
    { start, end, textLength },
    isDecorated,
    { textDecoration: decoration },
    { textDecoration: 'NONE' },
  );
  return { runs: toggled.runs, newDeco: toggled.isOn ? decoration : 'NONE' };
}

interface TextRange {
  readonly start: number;
  readonly end: number;
  readonly textLength: number;
}

/** Gives the `on` style to all characters of the range or, when all have it, takes it from them. */
function toggleStyle(
  runs: readonly StyleRun[],
  range: TextRange,
  isOn: (style: CharacterStyle) => boolean,
  on: CharacterStyle,
  off: CharacterStyle,
): { runs: StyleRun[]; isOn: boolean } {
  const turnsOn = !characterStyles(runs, range.textLength).slice(range.start, range.end).every(isOn);
  const changed = changeStyles(runs, range, (style) => {
    if (turnsOn) return { ...style, ...on };
    const rest = Object.fromEntries(Object.entries(style).filter(([field]) => !(field in on)));
    // Where the whole text is so, only a style of their own makes characters different.
    return isOn(noStyle) ? { ...rest, ...off } : rest;
  });
  return { runs: changed, isOn: turnsOn };
}

/** Changes the style of each character in the range and joins those that are alike. */
export function changeStyles(
  runs: readonly StyleRun[],
  { start, end, textLength }: TextRange,
  change: (style: CharacterStyle) => CharacterStyle,
): StyleRun[] {
  return styleRunsOf(
    characterStyles(runs, textLength).map((style, index) => (index >= start && index < end ? change(style) : style)),
  );
}

/** Neighbours that are alike become one, within which letters can be typed. */
export function joinStyleRuns(runs: readonly StyleRun[], textLength: number): StyleRun[] {
  return styleRunsOf(characterStyles(runs, textLength));
}

/** The own style of each character; empty where it has none. */
export function characterStyles(runs: readonly StyleRun[], textLength: number): CharacterStyle[] {
  const styles = Array<CharacterStyle>(textLength).fill(noStyle);
  for (const { start, length, style } of runs) {
    for (let index = Math.max(0, start); index < Math.min(start + length, textLength); index++) {
      styles[index] = styles[index] === noStyle ? style : { ...styles[index], ...style };
    }
  }
  return styles;
}

const noStyle: CharacterStyle = {};

function styleRunsOf(styles: readonly CharacterStyle[]): StyleRun[] {
  const runs: StyleRun[] = [];
  let start = 0;
  for (let end = 1; end <= styles.length; end++) {
    if (end < styles.length && isDeepEqual(styles[end], styles[start])) continue;
    if (Object.keys(styles[start]).length) runs.push({ start, length: end - start, style: { ...styles[start] } });
    start = end;
  }
  return runs;
}
