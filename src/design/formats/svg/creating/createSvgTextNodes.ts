/*
 * Turns one SVG text into text layers, grouped when it has several pieces. Pieces that follow on
 * from one another form a line; its layers are created and measured first, because the anchor can
 * only be applied once the length of the whole line is known. Font sizes take in the scale of the
 * matrix, and the placing takes it out again, so that it isn't applied twice.
 */
import { isDeepEqual, type Matrix, Matrix2D } from '#basics';
import {
  type CharacterStyle,
  DEFAULT_FONT_FAMILY,
  type DesignNode,
  decomposeMatrix,
  type SceneGraph,
  type StyleRun,
} from '#design/scene';
import { estimateTextSize, getTextMeasurer } from '#design/text';
import type { SvgImportText, SvgTextPiece, SvgTextRun } from '../reading/PreparedSvgImport';

/** Makes a text layer for each piece, several of them in a group. Answers the groups that have to be fitted. */
export function createSvgTextNodes(
  graph: SceneGraph,
  parentId: string,
  { pieces, strokes, matrix, elements }: SvgImportText,
  look: Partial<DesignNode>,
): string[] {
  const name = elements.at(-1)?.name;
  if (pieces.length === 1) {
    // One piece needs no group and bears the element's look itself. With several, the group has
    // the look and the lines get only the strokes, so that opacity isn't applied twice.
    createTextLine(graph, parentId, pieces, matrix, { ...look, strokes: [...strokes], ...(name && { name }) });
    return [];
  }
  const { id } = graph.createNode('GROUP', parentId, { name: name ?? 'Group', ...look, x: 0, y: 0 });
  // The indexes at which a line begins. With `isBehind` false, true, false they are 0 and 2, which
  // gives the slices 0 to 2 and 2 to the end. The first piece begins a line whatever it says.
  const starts = [...pieces.keys()].filter((k) => !k || !pieces[k].isBehind);
  for (const [k, start] of starts.entries())
    createTextLine(graph, id, pieces.slice(start, starts[k + 1]), matrix, { strokes: [...strokes] });
  return [id];
}

/** Pieces of which each begins where the one before ends. */
function createTextLine(
  graph: SceneGraph,
  parentId: string,
  pieces: readonly SvgTextPiece[],
  matrix: Matrix,
  look: Partial<DesignNode>,
): void {
  // With a scale of 2, a font size of 10 becomes 20 in the layer, and a measured width of 60
  // counts as 30 in the text's coordinates. The 1 keeps a scale of 0 from being divided by.
  const scale = Math.hypot(matrix[0], matrix[3]) || 1;
  const placed = pieces.map((piece, k) => {
    const node = createTextNode(graph, parentId, piece, scale, look);
    // The first piece's `x` is a position and sets where the line lies; those of later pieces are
    // distances from the piece before.
    return { node, piece, gap: k ? piece.x : 0, size: getTextMeasurer()?.(node) ?? estimateTextSize(node) };
  });
  const [{ x, anchor, isRightToLeft }] = pieces;
  const length = placed.reduce((sum, { gap, size }) => sum + gap + size.width / scale, 0);
  // With `x` 200 and a length of 100, a middle anchor begins at 150. Text to the left that is
  // anchored at its start begins at 100, so that its right end is at 200.
  let left = x - length * (isRightToLeft ? 1 - shares[anchor] : shares[anchor]);
  for (const { node, piece, gap, size } of isRightToLeft ? placed.reverse() : placed) {
    left += gap;
    // SVG places the line on which letters stand, layers their upper edge, which the largest reach.
    const corner = Matrix2D.translated(left, piece.y - Math.max(...piece.runs.map(({ fontSize }) => fontSize)));
    // Read from the right: shrink the enlarged layer to the text's units, move it to its corner,
    // then apply the SVG's matrix.
    const place = Matrix2D.multiply(matrix, corner, Matrix2D.scaled(1 / scale, 1 / scale));
    graph.updateNode(node.id, { ...size, ...decomposeMatrix({ ...node, ...size }, place, Matrix2D.identity()) });
    left += size.width / scale;
  }
}

/**
 * `look` comes after `name`, so an element's name replaces the text as the layer's name. The first
 * run styles the whole layer.
 */
function createTextNode(
  graph: SceneGraph,
  parentId: string,
  { anchor, isRightToLeft, runs }: SvgTextPiece,
  scale: number,
  look: Partial<DesignNode>,
): DesignNode {
  const text = runs.map((run) => run.text).join('');
  return graph.createNode('TEXT', parentId, {
    name: text,
    ...look,
    ...styleOf(runs[0], scale),
    text,
    styleRuns: styleRunsOf(runs, scale),
    textAlignHorizontal: alignments[anchor],
    ...(isRightToLeft && { textDirection: 'RTL' }),
    textAutoResize: 'WIDTH_AND_HEIGHT',
    lineHeight: null,
    width: 0,
  });
}

const alignments = { start: 'LEFT', middle: 'CENTER', end: 'RIGHT' } as const;
/** How much of a text lies left of its place. */
const shares = { start: 0, middle: 0.5, end: 1 } as const;

type RunStyle = Required<
  Pick<
    CharacterStyle,
    'fontFamily' | 'fontSize' | 'fontWeight' | 'italic' | 'letterSpacing' | 'textDecoration' | 'fills'
  >
>;

function styleOf(run: SvgTextRun, scale: number): RunStyle {
  const { fontFamily, fontSize, fontWeight, italic, letterSpacing, textDecoration, fills } = run;
  return {
    fontFamily: fontFamily ?? DEFAULT_FONT_FAMILY,
    fontSize: fontSize * scale,
    fontWeight,
    italic,
    letterSpacing: letterSpacing * scale,
    textDecoration,
    fills,
  };
}

/** What each run has otherwise than the first. */
function styleRunsOf(runs: readonly SvgTextRun[], scale: number): StyleRun[] {
  const base = new Map<string, unknown>(Object.entries(styleOf(runs[0], scale)));
  let start = 0;
  return runs.flatMap((run) => {
    const { length } = run.text;
    // Compared by content, since `fills` is a list. For the runs "ab" and a bold "c", only the
    // second yields an entry, with start 2 and length 1.
    const different = Object.entries(styleOf(run, scale)).filter(
      ([field, value]) => !isDeepEqual(value, base.get(field)),
    );
    start += length;
    return different.length ? [{ start: start - length, length, style: Object.fromEntries(different) }] : [];
  });
}
