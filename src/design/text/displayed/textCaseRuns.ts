/*
 * Cuts a text into parts of one case each, in order and without gaps. Stretches outside the style
 * runs take the node's own case, and neighbours in the same case become one part.
 */
import type { DesignNode, TextCase } from '#design/scene';

/** A part of a text that is shown in one case. */
export interface TextCaseRun {
  readonly start: number;
  readonly end: number;
  readonly textCase: TextCase;
}

export function textCaseRuns({ text, textCase, styleRuns }: DesignNode): TextCaseRun[] {
  const runs: TextCaseRun[] = [];
  const add = (start: number, end: number, runCase: TextCase) => {
    if (end <= start) return;
    const previous = runs.at(-1);
    if (previous?.textCase === runCase) runs[runs.length - 1] = { ...previous, end };
    else runs.push({ start, end, textCase: runCase });
  };
  let cursor = 0;
  for (const { start, length, style } of styleRuns.toSorted((one, other) => one.start - other.start)) {
    // Where style runs overlap, the earlier one wins: after 0 to 5, a run over 3 to 8 adds only 5
    // to 8.
    const from = Math.max(start, cursor);
    const to = Math.min(start + length, text.length);
    add(cursor, Math.min(from, text.length), textCase);
    add(from, to, style.textCase ?? textCase);
    cursor = Math.max(cursor, to);
  }
  add(cursor, text.length, textCase);
  return runs;
}
