import type { PreservedSvgElement } from '#animation/document';
import type { TextDecoration } from '#design/scene';
import type { SvgTextAnchor, SvgTextPiece, SvgTextRun } from './PreparedSvgImport';
import { leadingNumber, presentationOf, readOpacity, type SvgPresentation } from './SvgPresentation';

type Piece = Omit<SvgTextPiece, 'runs'> & { readonly runs: Run[] };
type Run = Omit<SvgTextRun, 'fills'>;

/** The characters of a text, in pieces that each begin at a point of their own. */
export function readSvgTextPieces(element: PreservedSvgElement, presentation: SvgPresentation): readonly Piece[] {
  const begin = (x: number, y: number, style: SvgPresentation): Piece => ({
    ...{ x, y, anchor: anchorOf(style) },
    isRightToLeft: style.direction.trim() === 'rtl',
    runs: [],
  });
  const at = ({ attrs }: PreservedSvgElement, name: string) => leadingNumber(attrs[name]);
  const pieces = [begin(at(element, 'x') ?? 0, at(element, 'y') ?? 0, presentation)];

  const read = ({ children }: PreservedSvgElement, style: SvgPresentation) => {
    for (const child of children) {
      if (typeof child === 'string') pieces[pieces.length - 1].runs.push(runOf(child, style));
      else if (child.tag === 'tspan') {
        const own = presentationOf(child, style);
        if (['x', 'y', 'dy'].some((name) => name in child.attrs)) {
          const { x, y } = pieces[pieces.length - 1];
          pieces.push(
            begin(at(child, 'x') ?? x + (at(child, 'dx') ?? 0), at(child, 'y') ?? y + (at(child, 'dy') ?? 0), own),
          );
        }
        read(child, own);
      }
    }
  };
  read(element, presentation);
  return pieces.map((piece) => ({ ...piece, runs: withoutSpareSpaces(piece.runs) })).filter(({ runs }) => runs.length);
}

/** A space stands for any number of them, and for none at either end. */
function withoutSpareSpaces(runs: readonly Run[]): Run[] {
  let endsWithSpace = true;
  const kept = runs.map((run) => {
    const text = run.text.replace(/\s+/g, ' ').slice(endsWithSpace && /^\s/.test(run.text) ? 1 : 0);
    if (text) endsWithSpace = text.endsWith(' ');
    return { ...run, text };
  });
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
  const size = leadingNumber(style['font-size']) ?? 0;
  return {
    text,
    fill: style.fill.trim().toLowerCase() === 'none' ? null : style.fill,
    fillOpacity: readOpacity(style['fill-opacity']),
    fontFamily: familyOf(style['font-family']),
    fontSize: size > 0 ? size : 12,
    fontWeight: weightWords.get(style['font-weight']) ?? leadingNumber(style['font-weight']) ?? 400,
    italic: /italic|oblique/i.test(style['font-style']),
    letterSpacing: leadingNumber(style['letter-spacing']) ?? 0,
    textDecoration: decorationOf(style['text-decoration']),
  };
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
  ...['serif', 'sans-serif', 'monospace', 'cursive', 'fantasy', 'system-ui'],
  ...['ui-sans-serif', 'ui-serif', 'ui-monospace'],
]);
