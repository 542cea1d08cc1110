import type { DesignNode } from '../nodes/DesignNode';
import { heightShares, textAlignmentShares } from './placeAtTextSize';
import { resolveTextDirection } from './resolveTextDirection';
import type { TextGlyph } from './TextGlyph';

/** Whether a text that a file has `set` shows the same lines `after` some changes, which leave its words and their style as they are. */
export function breaksAlike(set: DesignNode, after: DesignNode): boolean {
  const lines = linesOf(set);
  const isBroken = lines.some(({ goesOn }) => goesOn);
  const isSpread = isBroken && [set, after].some(({ textAlignHorizontal }) => textAlignHorizontal === 'JUSTIFIED');
  const isCutOff = [set, after].some(({ textTruncation }) => textTruncation === 'ENDING') && !isWhole(set, lines);
  if (isSpread && set.textAlignHorizontal !== after.textAlignHorizontal) return false;
  if (isCutOff && (set.height !== after.height || set.maxLines !== after.maxLines)) return false;
  if (shareOnLeft(set) !== shareOnLeft(after) && !lines.every(({ width }) => width >= 0)) return false;
  const hugsLetters = after.textAutoResize === 'WIDTH_AND_HEIGHT' && !isBroken;
  const room = hugsLetters ? after.maxWidth || Number.POSITIVE_INFINITY : after.width;
  if (Math.abs(room - set.width) < 0.001) return true;
  if (isSpread || isCutOff) return false;
  return room < set.width
    ? lines.every(({ reach }) => reach <= room)
    : lines.every(({ goesOn, reachOfSpaces }, k) => !goesOn || reachOfSpaces + firstPart(set, lines[k + 1]) > room);
}

/** The letters of a text that a file has `set`, where its lines come to stand in the box that it has after the changes. */
export function lettersInBox(set: DesignNode, after: DesignNode): readonly TextGlyph[] {
  const [from, to] = [set, after].map(shareOnLeft);
  const across = to * after.width - from * set.width;
  const down = (after.height - set.height) * heightShares[set.textAlignVertical];
  if (from === to && !across && !down) return set.derivedTextGlyphs ?? [];
  return linesOf(set).flatMap(({ letters, width }) =>
    letters.map((letter) => ({
      ...letter,
      x: letter.x + across + (from === to ? 0 : (from - to) * width),
      y: letter.y + down,
    })),
  );
}

/** How wide the box of a text is at most that goes around the letters of its file, and maybe the spaces at their end; endless where the file doesn't tell. */
export function widthOfLetters(set: DesignNode): number {
  return Math.max(...linesOf(set).map(({ widthOfAll }) => widthOfAll)) || Number.POSITIVE_INFINITY;
}

/** How much of the free room in a line lies left of its letters. Text from right to left is aligned the other way round. */
function shareOnLeft(text: DesignNode): number {
  const share = textAlignmentShares[text.textAlignHorizontal];
  return resolveTextDirection(text) === 'RTL' ? 1 - share : share;
}

interface LetterLine {
  readonly letters: readonly TextGlyph[];
  /** With the spaces at its end only before a line break. Not a number where the file doesn't tell how wide its letters are, or what stands before them. */
  readonly width: number;
  /** With these spaces in any case. */
  readonly widthOfAll: number;
  /** How much room it takes, with its indent, and how much with the spaces at its end, which can stick out. */
  readonly reach: number;
  readonly reachOfSpaces: number;
  /** Whether its paragraph has more lines. */
  readonly goesOn: boolean;
}

function linesOf(node: DesignNode): readonly LetterLine[] {
  const { text, derivedTextGlyphs, textParagraphs, paragraphIndent } = node;
  // How far bullets and indents go is known only where lines begin at the edge of the box.
  const before = paragraphIndent || textParagraphs.length ? Number.NaN : 0;
  const lines = new Map<number, TextGlyph[]>();
  for (const letter of derivedTextGlyphs ?? []) {
    const line = lines.get(letter.y);
    if (line) line.push(letter);
    else lines.set(letter.y, [letter]);
  }
  const all = [...lines.values()];
  return all.map((letters, k) => {
    const isLast = k + 1 === all.length;
    const isEnded = text[(isLast ? text.length : startOf(all[k + 1])) - 1] === '\n';
    const ends = edgesOf(letters);
    const last = Math.max(
      ...letters.map(({ firstCharacter = -1 }) => (text[firstCharacter]?.trim() ? firstCharacter : -1)),
    );
    const [left, right] = edgesOf(letters.filter(({ firstCharacter = -1 }) => firstCharacter <= last));
    const start = shareOnLeft(node) ? left + before : 0;
    const widthOfAll = ends[1] - ends[0] + before;
    return {
      letters,
      width: isEnded ? widthOfAll : right - left + before,
      widthOfAll,
      reach: right - start,
      reachOfSpaces: ends[1] - start,
      goesOn: !isLast && !isEnded,
    };
  });
}

function edgesOf(letters: readonly TextGlyph[]): [left: number, right: number] {
  if (!letters.length) return [0, 0];
  return [
    Math.min(...letters.map(({ x }) => x)),
    Math.max(...letters.map(({ x, advance = Number.NaN }) => x + advance)),
  ];
}

/** The place in the text; not a number where the file doesn't tell. Bullets have none. */
function startOf(letters: readonly TextGlyph[]): number {
  return letters.find(({ firstCharacter }) => firstCharacter !== undefined)?.firstCharacter ?? Number.NaN;
}

/** How wide that is at least which would go to the line before, if there were room: a word, or a letter where words are broken anywhere. */
function firstPart({ text }: DesignNode, { letters }: LetterLine): number {
  const start = startOf(letters);
  const isWord = text[start - 1]?.trim() === '';
  const { length } = (isWord && /^\S[^\s\p{P}\p{Lo}]*/u.exec(text.slice(start))?.[0]) || ' ';
  const [left, right] = edgesOf(
    letters.filter(({ firstCharacter = -1 }) => firstCharacter >= start && firstCharacter < start + length),
  );
  return right - left;
}

/** Whether nothing of the text was cut off, which stands in one line. */
function isWhole({ text }: DesignNode, [line, ...others]: readonly LetterLine[]): boolean {
  return !others.length && text.trimEnd().length - 1 <= (line?.letters.at(-1)?.firstCharacter ?? 0);
}
