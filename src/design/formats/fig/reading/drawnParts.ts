import { joinBytes, type Matrix, Matrix2D } from '#basics';
import { GeometryBlobWriter, type GeometryPath, type TextGlyph, transformGeometryBlob } from '#design/scene';
import { guidToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import { readGeometryPaths } from './readGeometry';
import { convertFigPaints } from './readPaints';
import { laidOutText } from './text/laidOutText';
import { outlinedGlyphs } from './text/readDerivedGlyphs';

/** Whether a record is made of shapes and texts that have no records of their own, as notes, connectors and shapes with text are. */
export function isDrawnInParts({ derivedImmutableFrameData }: Fig.NodeChange): boolean {
  return Boolean(derivedImmutableFrameData?.overrides?.length);
}

/** One outline with all that such a record shows. The lowest shape has the layer's own fills, the others bring theirs. */
export function readDrawnParts(record: Fig.NodeChange, blobs: readonly Uint8Array[]) {
  const [ground, ...others] = partsOf(record).flatMap((part) => shapesOf(part, blobs));
  return {
    fills: convertFigPaints(ground?.paints),
    fillGeometry: ground
      ? [ground.path, ...others.map(({ paints, path }) => ({ ...path, fills: convertFigPaints(paints) }))]
      : [],
  };
}

/** From the lowest to the uppermost. The file says apart how a part looks, and what its own program has drawn of it. */
function partsOf({ derivedImmutableFrameData, nodeGenerationData }: Fig.NodeChange): readonly Fig.NodeChange[] {
  const keyOf = ({ guidPath }: Fig.NodeChange) => guidPath?.guids?.map(guidToString).join('/');
  const looks = new Map(nodeGenerationData?.overrides?.map((look) => [keyOf(look), look]));
  const drawn = derivedImmutableFrameData?.overrides ?? [];
  return drawn
    .map((part) => {
      const look = looks.get(keyOf(part));
      return { ...look, ...part, ...(part.textData && { textData: { ...look?.textData, ...part.textData } }) };
    })
    .filter(({ visible = true }) => visible);
}

interface DrawnShape {
  readonly paints: readonly Fig.Paint[];
  readonly path: GeometryPath;
}

function shapesOf(part: Fig.NodeChange, blobs: readonly Uint8Array[]): readonly DrawnShape[] {
  const { fillPaints = [], strokePaints = [], fillGeometry, strokeGeometry, opacity = 1, transform } = part;
  const shapes: readonly DrawnShape[] = [
    ...readGeometryPaths(fillGeometry, blobs).map((path) => ({ paints: fillPaints, path })),
    ...readGeometryPaths(strokeGeometry, blobs).map((path) => ({ paints: strokePaints, path })),
    ...lettersOf(part, blobs),
  ];
  const { m00, m01, m02, m10, m11, m12 } = transform ?? { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };
  return shapes
    .filter(({ paints }) => paints.length > 0)
    .map(({ paints, path }) => ({
      paints: paints.map((paint) => ({ ...paint, opacity: (paint.opacity ?? 1) * opacity })),
      path: { ...path, commandsBlob: transformed(path.commandsBlob, [m00, m01, m02, m10, m11, m12, 0, 0, 1]) },
    }));
}

/** The letters of each colour as one outline, with the lines under and through them. */
function lettersOf(part: Fig.NodeChange, blobs: readonly Uint8Array[]): readonly DrawnShape[] {
  const { textData = {}, fillPaints = [] } = part;
  const layout = laidOutText(part);
  if (!layout) return [];
  const { characterStyleIDs = [], styleOverrideTable = [] } = textData;
  const paintsOf = (style: number | undefined) =>
    (style && styleOverrideTable.find(({ styleID }) => styleID === style)?.fillPaints) || fillPaints;
  const outlines = new Map<readonly Fig.Paint[], Uint8Array[]>();
  const add = (style: number | undefined, outline: Uint8Array) => {
    const paints = paintsOf(style);
    outlines.set(paints, [...(outlines.get(paints) ?? []), outline]);
  };
  for (const glyph of outlinedGlyphs(layout, blobs, textData))
    add(characterStyleIDs[glyph.firstCharacter ?? -1], transformed(glyph.commandsBlob, placeOf(glyph)));
  for (const { rects = [], styleID } of layout.decorations ?? []) for (const rect of rects) add(styleID, boxOf(rect));
  return [...outlines].map(([paints, each]) => ({
    paints,
    path: { windingRule: 'NONZERO', commandsBlob: joinBytes(each) },
  }));
}

/** Outlines of letters are one unit high, with y upwards. */
function placeOf({ x, y, fontSize = 0, rotation = 0 }: TextGlyph): Matrix {
  return Matrix2D.multiply(
    Matrix2D.translated(x, y),
    Matrix2D.rotated(-rotation),
    Matrix2D.scaled(fontSize, -fontSize),
  );
}

function boxOf({ x, y, w, h }: Fig.Rect): Uint8Array {
  const path = new GeometryBlobWriter();
  path.moveTo(x, y);
  path.lineTo(x + w, y);
  path.lineTo(x + w, y + h);
  path.lineTo(x, y + h);
  path.close();
  return path.toBlob();
}

function transformed(outline: Uint8Array, [a, b, tx, c, d, ty]: Matrix): Uint8Array {
  return transformGeometryBlob(outline, a, b, c, d, tx, ty);
}
