/*
 * Turns a `text` element and its nested `tspan` elements into pieces, each with a point to begin
 * at and runs of one style. The tree is read depth first: strings go to whichever piece is last in
 * the list, and a `tspan` with an `x`, `y` or `dy` adds a piece that takes what it lacks from the
 * one before. The order of reading is therefore the order of the text. Spaces are joined when all
 * runs are known, since one space may span several runs.
 */
import type { TextDecoration } from '#design/scene';
import type { PreservedSvgElement } from '#svg';
import type { SvgTextAnchor, SvgTextPiece, SvgTextRun } from './PreparedSvgImport';
import { leadingNumber, presentationOf, readOpacity, type SvgPresentation } from './SvgPresentation';

type Piece = Omit<SvgTextPiece, 'runs'> & { readonly runs: Run[] };
type Run = Omit<SvgTextRun, 'fills'>;

/** The characters of a text, in pieces that each begin at a point of their own. */
export function readSvgTextPieces(element: PreservedSvgElement, presentation: SvgPresentation): readonly Piece[] {
  const begin = ({ attrs }: PreservedSvgElement, style: SvgPresentation, before?: Piece): Piece => {
    const at = (name: string) => lengthOf(attrs[name], fontSizeOf(style));
    // Without an `x` of its own, a piece follows the one before: `x` is then just an offset from
    // that one's end, and `isBehind` says so. If nothing but spaces came before, there is no end
    // to follow, so the earlier `x` and `isBehind` are taken over instead.
    const goesOn = before !== undefined && at('x') === undefined;
    const isAtStart = before?.runs.every(({ text }) => !text.trim());
    return {
      x: (at('x') ?? (isAtStart ? before?.x : 0) ?? 0) + (at('dx') ?? 0),
      y: (at('y') ?? before?.y ?? 0) + (at('dy') ?? 0),
      isBehind: goesOn && (!isAtStart || before.isBehind),
      anchor: anchorOf(style),
      isRightToLeft: style.direction.trim() === 'rtl',
      runs: [],
    };
  };
  const pieces = [begin(element, presentation)];

  const read = ({ children }: PreservedSvgElement, style: SvgPresentation) => {
    for (const child of children) {
      if (typeof child === 'string') pieces[pieces.length - 1].runs.push(runOf(child, style));
      else if (child.tag === 'tspan') {
        const own = presentationOf(child, style);
        // Text after the closing tag still goes to the piece begun here, because nothing returns
        // to the earlier one.
        if (['x', 'y', 'dy'].some((name) => name in child.attrs))
          pieces.push(begin(child, own, pieces[pieces.length - 1]));
        read(child, own);
      }
    }
  };
  read(element, presentation);
  return pieces.map((piece) => ({ ...piece, runs: withoutSpareSpaces(piece.runs) })).filter(({ runs }) => runs.length);
}

/** A space stands for any number of them, and for none at either end. */
function withoutSpareSpaces(runs: readonly Run[]): Run[] {
  // Beginning with true drops the spaces at the front. "  Hello ", "world", "  " become "Hello ",
  // "world", " ", and the last is then taken off.
  let endsWithSpace = true;
  const kept = runs.map((run) => {
    const text = run.text.replace(/\s+/g, ' ').slice(endsWithSpace && /^\s/.test(run.text) ? 1 : 0);
    if (text) endsWithSpace = text.endsWith(' ');
    return { ...run, text };
  });
  // Looking at one last run is enough: a blank run is kept solely after a run that ends in a
  // letter.
  const shown = kept.filter(({ text }) => text);
  const last = shown.pop();
  const text = last?.text.trimEnd();
  return last && text ? [...shown, { ...last, text }] : shown;
}

function anchorOf(style: SvgPresentation): SvgTextAnchor {
  const anchor = style['text-anchor'].trim();
  return anchor === 'middle' || anchor === 'end' ? anchor : 'start';
}

function runOf(text: string, style: SvgPresentation): Run {
  return {
    text,
    fill: style.fill.trim().toLowerCase() === 'none' ? null : style.fill,
    fillOpacity: readOpacity(style['fill-opacity']),
    fontFamily: familyOf(style['font-family']),
    fontSize: fontSizeOf(style),
    fontWeight: weightWords.get(style['font-weight']) ?? leadingNumber(style['font-weight']) ?? 400,
    italic: /italic|oblique/i.test(style['font-style']),
    letterSpacing: lengthOf(style['letter-spacing'], fontSizeOf(style)) ?? 0,
    textDecoration: decorationOf(style['text-decoration']),
  };
}

function fontSizeOf(style: SvgPresentation): number {
  // An "em" counts 16 here; a size that is zero, negative or unreadable becomes 12.
  const size = lengthOf(style['font-size'], 16) ?? 0;
  return size > 0 ? size : 12;
}

/** `em` is what a length in "em" counts. */
function lengthOf(text: string | undefined, em: number): number | undefined {
  // "1.5em" with an `em` of 10 gives 15, and "rem" counts the same.
  const number = leadingNumber(text);
  return number !== undefined && /[\d.]r?em\s*$/i.test(text ?? '') ? number * em : number;
}

const weightWords: ReadonlyMap<string, number> = new Map([
  ['bold', 700],
  ['bolder', 700],
  ['lighter', 300],
]);

function decorationOf(text: string): TextDecoration {
  if (text.includes('underline')) return 'UNDERLINE';
  return text.includes('line-through') ? 'STRIKETHROUGH' : 'NONE';
}

/** The first family that is a font, and not only a kind of fonts. */
function familyOf(list: string): string | null {
  const names = list.split(',').map((name) => name.trim().replace(/^(["'])(.*)\1$/, '$2'));
  return names.find((name) => name && !genericFamilies.has(name.toLowerCase())) ?? null;
}

const genericFamilies: ReadonlySet<string> = new Set([
  'serif',
  'sans-serif',
  'monospace',
  'cursive',
  'fantasy',
  'system-ui',
  'ui-sans-serif',
  'ui-serif',
  'ui-monospace',
]);
