/*
 * Turns SVG text into the layers of an import. The markup is parsed, its viewport read and its
 * elements walked; each shown element then becomes paths or a text, with paints, strokes and clips
 * attached. Paths and texts go into separate lists, and each text remembers how many paths came
 * before it, which keeps their order. The paint reader gathers images while paints are read, so
 * its map is complete only after the loop.
 */
import { isDeepEqual, type Matrix } from '#basics';
import {
  DEFAULT_FONT_FAMILY,
  mergeBounds,
  type Paint,
  type Rect,
  type Stroke,
  vectorNetworkBounds,
} from '#design/scene';
import { fontStyleName } from '#design/text';
import { contoursToVectorNetwork, isWithinReach } from '../vectors/pathDataToVectorNetwork';
import { createSvgPaintReader } from './createSvgPaintReader';
import type { PreparedSvgImport, SvgClip, SvgElementRecord, SvgImportPath, SvgImportText } from './PreparedSvgImport';
import { parseSvgMarkup } from './parseSvgMarkup';
import { readSvgTextPieces } from './readSvgTextPieces';
import { readSvgViewport } from './svgViewport';
import { type FoundClip, type ShownElement, walkSvg } from './walkSvg';

export interface SvgReadingOptions {
  /** For "currentColor", and where nothing else is said. */
  readonly defaultColor?: string;
}

/** Reads SVG text; null for what is none, and for what would take too long. */
export function prepareSVGImport(
  text: string,
  { defaultColor = '#000000' }: SvgReadingOptions = {},
): PreparedSvgImport | null {
  const root = parseSvgMarkup(text);
  if (!root) return null;
  const { width, height, sized, viewBox, transform } = readSvgViewport(root);
  const walk = walkSvg(root, transform, viewBox);
  if (!walk) return null;
  const paints = createSvgPaintReader(walk, viewBox, defaultColor);
  const paths: SvgImportPath[] = [];
  const texts: SvgImportText[] = [];
  const boxes: Rect[] = [];
  // Layers under the same found clip share one object, and its shapes are read just once.
  const knownClips = new Map<FoundClip, SvgClip>();
  for (const shown of walk.shown) {
    if (shown.element.tag === 'text') addText(shown);
    else
      for (const path of importPaths(shown)) {
        const bounds = vectorNetworkBounds(path.vectorNetwork);
        // A straight level line has a height of 0: it is kept as a path but doesn't count towards
        // the content's bounds. Texts don't count either.
        if (bounds.width > 0 && bounds.height > 0) boxes.push(bounds);
        paths.push(path);
      }
  }
  const contentBounds = mergeBounds(boxes) ?? { x: 0, y: 0, width: 0, height: 0 };
  const { images } = paints;
  const { omitted } = walk;
  return { width, height, name: root.attrs.id || null, sized, paths, texts, contentBounds, images, omitted };

  function importPaths(shape: ShownElement): SvgImportPath[] {
    const { contours, presentation, transform, elements } = shape;
    const windingRule = presentation['fill-rule'] === 'evenodd' ? 'EVENODD' : 'NONZERO';
    const isFilled = !/^\s*none\s*$/i.test(presentation.fill);
    const vectorNetwork = contoursToVectorNetwork(contours, { windingRule, includeOpenRegions: isFilled, transform });
    if (!vectorNetwork.vertices.length) return [];
    // Measured after the transform, because gradients and pictures are placed as shares of this
    // box.
    const bounds = vectorNetworkBounds(vectorNetwork);
    const [fill, stroke] = [paints.fillOf(shape, bounds), paints.strokeOf(shape, bounds)];
    const place = { ...clipsOf(shape), elements };
    const whole = { vectorNetwork, fills: fill ? [fill] : [], strokes: stroke ? [stroke] : [], ...place };
    // The area of an open line is closed, and its stroke isn't: two layers show both.
    if (!fill || !stroke || contours.every(({ closed }) => closed)) return [whole];
    const line = contoursToVectorNetwork(contours, { windingRule, transform });
    // The filled layer comes before the stroked one, as SVG paints a stroke over its fill.
    return [
      { ...whole, strokes: [] },
      { ...whole, vectorNetwork: line, fills: [] },
    ];
  }

  function clipsOf({ clips }: ShownElement): { clips?: readonly SvgClip[] } {
    return clips.length ? { clips: clips.map(clipOf) } : {};
  }

  function clipOf(found: FoundClip): SvgClip {
    const { id, shapes, fading, isAlphaMask } = found;
    const maskType = isAlphaMask ? 'ALPHA' : 'LUMINANCE';
    // What stands in a fading mask is read like drawn shapes, so it can have paints and clips of
    // its own, and its images join the same map.
    const clip = knownClips.get(found) ?? {
      id,
      shapes,
      ...(fading.length && { fading: { paths: fading.flatMap(importPaths), maskType } }),
    };
    knownClips.set(found, clip);
    return clip;
  }

  function addText(shown: ShownElement): void {
    const { element, presentation, transform, elements } = shown;
    const strokes = textStrokes(shown);
    const fillsOf = (fill: string | null, opacity: number): Paint[] => [
      paints.plainPaint(shown, fill ?? 'currentColor', opacity),
    ];
    const pieces = readSvgTextPieces(element, presentation).map((piece) => ({
      ...piece,
      runs: piece.runs.map((run) => {
        // A run without a fill stays empty only if a stroke shows its letters. Otherwise it gets
        // "currentColor", which is the default colour where the text sets none.
        const isLined = run.fill === null && strokes.length > 0;
        return { ...run, fills: isLined ? [] : fillsOf(run.fill, run.fillOpacity) };
      }),
    }));
    if (!pieces.length || !isWithinReach(...transform)) return;
    const [a, b, c, d, e, f] = transform;
    // Written row by row: a move by 5 and 7, [1, 0, 0, 1, 5, 7], becomes [1, 0, 5, 0, 1, 7, 0, 0,
    // 1].
    const matrix: Matrix = [a, c, e, b, d, f, 0, 0, 1];
    // With three paths read so far, the index is 3: the text comes after those and before the
    // next.
    const text = { pieces, strokes, matrix, pathIndex: paths.length, ...clipsOf(shown), elements };
    const below = texts.at(-1);
    // The stroke moves to the text below instead of adding a second text with the same letters.
    // That text's fills, clips and elements stay as they are.
    if (below && isStrokeOf(text, below)) texts[texts.length - 1] = { ...below, strokes };
    else texts.push(text);
  }

  /** Of one that lies behind the letters only what is around them shows, and of one that they cut out what is in them. */
  function textStrokes(text: ShownElement): Stroke[] {
    // A box without size makes a gradient come out as one plain colour.
    const stroke = paints.strokeOf(text, { x: 0, y: 0, width: 0, height: 0 });
    if (!stroke) return [];
    const isBehind = /^\s*stroke/i.test(text.presentation['paint-order']);
    const align = isCutOutByItself(text) ? 'INSIDE' : isBehind ? 'OUTSIDE' : null;
    // A stroke lies half on each side of the outline, so one side has half the weight: 4 becomes
    // 2. Cutting out wins over lying behind.
    return [align ? { ...stroke, weight: stroke.weight / 2, align } : stroke];
  }
}

/**
 * True only for a single clipping text with the same transform and letters; a second one would cut
 * away more than an inside stroke can show.
 */
function isCutOutByItself(text: ShownElement): boolean {
  const lettersOf = ({ element, presentation, transform }: ShownElement) => [
    transform,
    withoutPaints(readSvgTextPieces(element, presentation)),
  ];
  const [clip, ...others] = text.clippingTexts;
  return clip !== undefined && !others.length && isDeepEqual(lettersOf(clip), lettersOf(text));
}

/** Whether a text is nothing but the stroke within the letters of the one below it. */
function isStrokeOf(text: SvgImportText, below: SvgImportText): boolean {
  // An opacity, blend mode or hidden state of the upper text would be lost in the merge, since
  // only the records of the lower one remain. If that has three, the upper one's are tested from
  // index 2 on.
  const isPlain = ({ opacity, visible, blendMode }: SvgElementRecord) =>
    opacity === 1 && visible && blendMode === 'PASS_THROUGH';
  return (
    text.strokes.some(({ align }) => align === 'INSIDE') &&
    text.pieces.every(({ runs }) => runs.every(({ fill }) => fill === null)) &&
    !below.strokes.length &&
    text.pathIndex === below.pathIndex &&
    text.elements.slice(below.elements.length - 1).every(isPlain) &&
    isDeepEqual([text.matrix, withoutPaints(text.pieces)], [below.matrix, withoutPaints(below.pieces)])
  );
}

/**
 * Gives all runs equal paints, so that a comparison sees only letters and their setting. The empty
 * list also makes runs that have no fills yet comparable with those that do.
 */
function withoutPaints(pieces: readonly { readonly runs: readonly object[] }[]) {
  const unpainted = { fill: null, fillOpacity: 1, fills: [] };
  return pieces.map((piece) => ({ ...piece, runs: piece.runs.map((run) => ({ ...run, ...unpainted })) }));
}

/** The fonts that its texts name, each with the characters that it has to draw. */
export function svgImportFonts({
  texts,
}: Pick<PreparedSvgImport, 'texts'>): { family: string; style: string; characters: string }[] {
  const fonts = new Map<string, { family: string; style: string; characters: string }>();
  for (const { text, fontFamily, fontWeight, italic } of texts.flatMap(({ pieces }) =>
    pieces.flatMap(({ runs }) => runs),
  )) {
    const [family, style] = [fontFamily ?? DEFAULT_FONT_FAMILY, fontStyleName(fontWeight, italic)];
    // Characters are strung together with repeats: "ab" and "bc" in one font give "abbc".
    const characters = (fonts.get(`${family}|${style}`)?.characters ?? '') + text;
    fonts.set(`${family}|${style}`, { family, style, characters });
  }
  return [...fonts.values()];
}
