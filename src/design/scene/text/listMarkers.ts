import type { ListType, TextParagraph } from './TextParagraph';
import { getParagraph, splitLines } from './textParagraphs';

/** What stands in front of a list item, and where the item belongs. */
export interface ListMarker {
  /** The line's characters, without its line break. */
  readonly start: number;
  readonly end: number;
  /** The index of the line, also in `groupStart`, the first line of this list with all lists inside it. */
  readonly paragraph: number;
  readonly listType: ListType;
  /** From 1. */
  readonly level: number;
  readonly ordinal: number;
  /** "•", or the ordinal in the way of its level. */
  readonly marker: string;
  readonly startsList: boolean;
  readonly groupStart: number;
}

/** One entry for each list item of a text. */
export function listMarkers(text: string, paragraphs: readonly TextParagraph[]): ListMarker[] {
  if (!paragraphs.some(({ listType }) => listType !== 'NONE')) return [];
  const markers: ListMarker[] = [];
  /** The lists that the line before stands in, the outermost first. Where a level was skipped, there is a gap. */
  let open: ({ listType: ListType; ordinal: number } | undefined)[] = [];
  let groupStart: number | undefined;
  for (const [paragraph, { start, end }] of splitLines(text).entries()) {
    const { listType, indentation } = getParagraph(paragraphs, paragraph);
    if (listType === 'NONE') {
      open = [];
      groupStart = undefined;
      continue;
    }
    const level = Math.max(1, indentation);
    const list = open[level - 1];
    const startsList = list?.listType !== listType;
    const ordinal = startsList ? 1 : (list?.ordinal ?? 0) + 1;
    open = open.slice(0, level);
    open[level - 1] = { listType, ordinal };
    const isInside = open.slice(0, level - 1).some(Boolean);
    if (groupStart === undefined || (startsList && !isInside)) groupStart = paragraph;
    const marker = listType === 'UNORDERED' ? '•' : `${numberings[(level - 1) % numberings.length](ordinal)}.`;
    markers.push({ start, end, paragraph, listType, level, ordinal, marker, startsList, groupStart });
  }
  return markers;
}

/** The digits that the largest number of the outermost lists has. */
export function orderedListWidth(markers: readonly ListMarker[]): number {
  const ordinals = markers.filter(({ listType, level }) => listType === 'ORDERED' && level === 1);
  return ordinals.length ? String(Math.max(...ordinals.map(({ ordinal }) => ordinal))).length : 0;
}

const numberings: readonly ((ordinal: number) => string)[] = [String, letters, romanNumeral];

/** a to z, then aa, ab, … */
function letters(ordinal: number): string {
  const before = Math.floor((ordinal - 1) / 26);
  return (before ? letters(before) : '') + String.fromCharCode(97 + ((ordinal - 1) % 26));
}

function romanNumeral(ordinal: number): string {
  let rest = ordinal;
  return romanValues
    .map(([numeral, value]) => {
      const count = Math.floor(rest / value);
      rest -= count * value;
      return numeral.repeat(count);
    })
    .join('');
}

const romanValues = [
  ['m', 1000],
  ['cm', 900],
  ['d', 500],
  ['cd', 400],
  ['c', 100],
  ['xc', 90],
  ['l', 50],
  ['xl', 40],
  ['x', 10],
  ['ix', 9],
  ['v', 5],
  ['iv', 4],
  ['i', 1],
] as const;
