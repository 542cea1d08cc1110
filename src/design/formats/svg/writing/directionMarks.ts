import { type DesignNode, resolveTextDirection } from '#design/scene';
import type { TextLine } from './SvgExportContext';

export interface LineMarks {
  readonly before: string;
  readonly behind: string;
}

/**
 * Signs without a shape that keep commas and the like where the canvas has them, for each line of a text with letters of both directions. Some
 * programs order all lines of an SVG's text as if they were one, and others each as if it were alone; with these both come to the same.
 */
export function directionMarks(node: DesignNode, lines: readonly TextLine[]): readonly LineMarks[] {
  const { text } = node;
  const own = resolveTextDirection(node);
  const isMixed = text.match(/\p{L}/gu)?.some((letter) => directionOf(letter) !== own);
  if (!isMixed) return lines.map(() => ({ before: '', behind: '' }));
  // What stands between two lines of a paragraph runs as the letters on both sides do, if these agree.
  const between = lines.map(({ end }, k) => {
    const start = lines[k + 1]?.start;
    if (start === undefined || text.slice(end, start).includes('\n')) return '';
    const last = text
      .slice(text.lastIndexOf('\n', end - 1) + 1, end)
      .match(/\p{L}/gu)
      ?.at(-1);
    const [next] = /^[^\n]*?[\p{L}\p{N}]/u.exec(text.slice(start)) ?? [];
    if (!last || !next || directionOf(last) === own) return '';
    // Numbers go on in the direction of the letters before them.
    return /\p{N}$/u.test(next) || directionOf(next) !== own ? marks[directionOf(last)] : '';
  });
  return lines.map((_, k) => ({ before: between[k - 1] ?? '', behind: between[k] + marks[own] }));
}

const directionOf = (text: string) => resolveTextDirection({ text, textDirection: 'AUTO' });

const marks = { LTR: '\u200e', RTL: '\u200f' } as const;
