/*
 * Holds the passes that merge, split or shift segments after punctuation has been attached to the
 * words before it. Each pass takes the whole list in text order and returns a new one, so they can
 * be chained. Most compare a segment with the last one in the result, which may itself be the
 * product of earlier joins. Segment starts are kept in step with every change, since they point
 * into the whole text.
 */
import { joined } from './attachPieces';
import {
  carriedPunctuationStart,
  containsCJK,
  containsDigit,
  endsWithJoinPunctuation,
  endsWithNumericAffix,
  isNumeric,
  startsWithDigit,
  sticksToNext,
} from './characterTests';
import type { TextSegment } from './TextSegment';

/** Brackets, quotes and signs go with the word after them. */
export function joinOpeningPunctuation(segments: readonly TextSegment[]): TextSegment[] {
  const result: TextSegment[] = [];
  // Walking from the end lets a sign see what follows it already joined: in '(-5' the hyphen first
  // joins the 5, then the bracket joins '-5'.
  for (const segment of segments.toReversed()) {
    const next = result.at(-1);
    const isTaken =
      isText(segment) &&
      !segment.isWordLike &&
      isText(next) &&
      (sticksToNext(segment.text) || (segment.text === '-' && startsWithDigit(next.text)));
    // Kind and word-likeness come from the following segment, while the start moves back to the
    // sign.
    if (isTaken) result[result.length - 1] = { ...next, text: segment.text + next.text, start: segment.start };
    else result.push(segment);
  }
  return result.reverse();
}

/** Unbreakable spaces tie what stands around them together. */
export function joinGlue(segments: readonly TextSegment[]): TextSegment[] {
  const result: TextSegment[] = [];
  for (const segment of segments) {
    const previous = result.at(-1);
    // Glue after a text becomes part of that text, so the last condition looks for it at the
    // text's end. For '10', glue, 'km' the first join gives a text ending in glue, which then
    // takes 'km'.
    const isTied =
      (isText(previous) && segment.kind === 'glue') ||
      (previous?.kind === 'glue' && (segment.kind === 'glue' || isText(segment))) ||
      (isText(previous) && isText(segment) && endsWithGlue(previous.text));
    // Glue with nothing before it turns into text once a text follows; glue next to glue stays
    // glue.
    if (isTied)
      result[result.length - 1] = { ...joined(previous, segment), kind: isText(previous) ? 'text' : segment.kind };
    else result.push(segment);
  }
  return result;
}

/** An address stays whole, or breaks once, after its question mark. */
export function joinAddresses(segments: readonly TextSegment[]): TextSegment[] {
  const result: TextSegment[] = [];
  for (let index = 0; index < segments.length; ) {
    const first = segments[index];
    if (!isText(first) || !beginsAddress(first.text, segments[index + 1])) {
      result.push(first);
      index++;
      continue;
    }
    let end = index + 1;
    // Stops before white space, or just after the segment that holds the question mark, which
    // therefore stays in the first half.
    while (
      end < segments.length &&
      !endsAddress(segments[end]) &&
      !(end > index + 1 && segments[end - 1].text.includes('?'))
    )
      end++;
    const address = joinRange(segments, index, end);
    result.push(address);
    index = end;
    // Without a query the address is complete, and the loop goes on at its end.
    if (!isQueried(address.text)) continue;
    while (end < segments.length && !endsAddress(segments[end])) end++;
    if (end > index) result.push({ ...joinRange(segments, index, end), kind: 'text', isWordLike: true });
    index = end;
  }
  return result;
}

/** Times, sums and the like stay whole; dates break after each hyphen. */
export function joinNumbers(segments: readonly TextSegment[]): TextSegment[] {
  const result: TextSegment[] = [];
  for (const segment of segments) {
    const previous = result.at(-1);
    if (
      isText(previous) &&
      isText(segment) &&
      isNumeric(previous.text) &&
      containsDigit(previous.text) &&
      isNumeric(segment.text)
    )
      result[result.length - 1] = { ...joined(previous, segment), isWordLike: true };
    else result.push(segment);
  }
  // Dates are first joined like any other number and only then cut, so that '2024-01-02' ends as
  // '2024-', '01-' and '02'.
  return result.flatMap(splitAtHyphens);
}

/** Words with a comma or dot and no space between them. */
export function joinPunctuatedWords(segments: readonly TextSegment[]): TextSegment[] {
  const result: TextSegment[] = [];
  let last = '';
  for (const segment of segments) {
    const previous = result.at(-1);
    // Signs such as percent count as well as commas and dots, so '10%' and 'off' without a space
    // become '10%off'. CJK text is left out on both sides, as it may break there.
    const isJoined =
      isText(previous) &&
      !containsCJK(previous.text) &&
      endsWithJoinPunctuation(last) &&
      (previous.isWordLike || endsWithNumericAffix(previous.text)) &&
      isText(segment) &&
      segment.isWordLike &&
      !containsCJK(segment.text);
    if (isJoined) result[result.length - 1] = joined(previous, segment);
    else result.push(segment);
    last = segment.text;
  }
  return result;
}

/** An opening bracket at the end of a Chinese or Japanese segment moves to what it opens. */
export function carryOpeningPunctuation(segments: readonly TextSegment[]): TextSegment[] {
  // The loop writes into this copy, so the list passed in stays as it was.
  const result = [...segments];
  for (let index = 1; index < result.length; index++) {
    const [first, second] = [result[index - 1], result[index]];
    if (!isText(first) || !isText(second) || !containsCJK(first.text) || !containsCJK(second.text)) continue;
    // A straight quote attached to the character before it moves on: '好"' and '世' become '好' and
    // '"世'. A segment of nothing but opening punctuation is not cut, so none is left empty.
    const cut = carriedPunctuationStart(first.text);
    const carried = first.text.slice(cut);
    result[index - 1] = { ...first, text: first.text.slice(0, cut) };
    result[index] = { ...second, text: carried + second.text, start: second.start - carried.length };
  }
  return result;
}

function isText(segment: TextSegment | undefined): segment is TextSegment {
  return segment?.kind === 'text';
}

function endsWithGlue(text: string): boolean {
  return /[\u00A0\u202F\u2060\uFEFF]$/.test(text);
}

function beginsAddress(text: string, next: TextSegment | undefined): boolean {
  // A scheme counts only if '//' is the next segment, so a plain word with a colon, like 'note:',
  // begins no address.
  return text.startsWith('www.') || (/^[a-z][a-z\d+.-]*:$/i.test(text) && next?.text === '//');
}

function endsAddress({ kind }: TextSegment): boolean {
  return kind === 'space' || kind === 'preserved-space' || kind === 'zero-width-break' || kind === 'hard-break';
}

function isQueried(text: string): boolean {
  return text.includes('?') && (text.includes('://') || text.startsWith('www.'));
}

function joinRange(segments: readonly TextSegment[], from: number, to: number): TextSegment {
  const [first, ...rest] = segments.slice(from, to);
  if (!rest.length) return first;
  return {
    text: [first, ...rest].map(({ text }) => text).join(''),
    kind: 'text',
    isWordLike: true,
    start: first.start,
  };
}

function splitAtHyphens(segment: TextSegment): TextSegment[] {
  const parts = segment.text.split('-');
  // Each part needs a digit, so '-5' and '5-', which have an empty part, stay whole.
  const isDate = isText(segment) && parts.length > 1 && parts.every((part) => isNumeric(part) && containsDigit(part));
  if (!isDate) return [segment];
  let { start } = segment;
  return parts.map((part, index) => {
    const text = index < parts.length - 1 ? `${part}-` : part;
    start += text.length;
    return { text, kind: 'text', isWordLike: true, start: start - text.length };
  });
}
