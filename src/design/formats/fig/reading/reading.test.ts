/*
 * Checks the converters on small records made by hand: paints, auto layout, size limits, guides,
 * vector networks, strokes and shared styles. Many expectations name only the fields that matter
 * to their case. For vectors, networkBlob builds the bytes and vectorOf puts them into a record,
 * so that decoding, scaling and winding rules are tested together through readGeometry.
 */
import { expect, test } from 'vitest';
import type * as Fig from '../schema/FigRecords';
import { convertGuides } from './convertGuides';
import { convertStackLayout, readSizeLimits } from './convertStackLayout';
import { readGeometry } from './readGeometry';
import { convertFigPaint } from './readPaints';
import { readStrokeSettings } from './readStrokeSettings';
import { resolveSharedStyles } from './resolveSharedStyles';

const black = { r: 0, g: 0, b: 0, a: 1 };
const transform = { m00: 1, m01: 0, m02: 10, m10: 0, m11: 1, m12: 20 };

// An expected value of undefined means that the property must be missing altogether.
test.each<[string, Fig.Paint, object]>([
  ['that says nothing', { type: 'SOLID' }, { color: black, opacity: 1, visible: true, blendMode: 'NORMAL' }],
  ['with a gradient without stops', { type: 'GRADIENT_LINEAR', transform }, { gradientTransform: undefined }],
  [
    'with a picture',
    { type: 'IMAGE', image: { hash: Uint8Array.of(0xab, 1) } },
    { imageHash: 'ab01', imageScaleMode: 'FILL' },
  ],
  ['with zeros', { type: 'NOISE', scale: 0, density: 0 }, { scale: undefined, density: 0 }],
])('a paint %s', (_, paint, expected) => {
  // toMatchObject can't ask for a missing key, so the undefined ones are taken out here and
  // checked in the loop below.
  expect({ ...convertFigPaint(paint) }).toMatchObject(
    Object.fromEntries(Object.entries(expected).filter(([, value]) => value !== undefined)),
  );
  for (const [field, value] of Object.entries(expected))
    if (value === undefined) expect(convertFigPaint(paint)).not.toHaveProperty(field);
});

const solid: Fig.Paint = { type: 'SOLID' };

// In the mirrored case x runs leftwards from 210 over a width of 200, so the left edge lies at 210
// - 200 = 10, the same box as in the case before it.
test.each<[string, Fig.NodeChange, object]>([
  ['a row', { stackMode: 'HORIZONTAL' }, { primaryAxisSizing: 'HUG', counterAxisSizing: 'FIXED' }],
  ['a grid', { stackMode: 'GRID' }, { layoutMode: 'NONE', primaryAxisSizing: 'FIXED' }],
  [
    'one padding for all, but for a side',
    { stackPadding: 8, stackPaddingRight: 16 },
    { paddingTop: 8, paddingBottom: 8, paddingLeft: 8, paddingRight: 16 },
  ],
  ['old names', { stackJustify: 'SPACE_EVENLY' } as Fig.NodeChange, { primaryAxisAlign: 'SPACE_BETWEEN' }],
  [
    'a box that hugs visible content',
    { stackMode: 'VERTICAL', fillPaints: [solid], transform, size: { x: 200, y: 50 } },
    { derivedLayout: { x: 10, y: 20, width: 200, height: 50 } },
  ],
  [
    'a mirrored box, whose corner lies at its other end',
    {
      stackMode: 'VERTICAL',
      fillPaints: [solid],
      size: { x: 200, y: 50 },
      transform: { ...transform, m00: -1, m02: 210 },
    },
    { derivedLayout: { x: 10, y: 20, width: 200, height: 50 } },
  ],
])('auto layout: %s', (_, record, expected) => {
  expect(convertStackLayout(record)).toMatchObject(expected);
});

test('a box that nobody sees comes from its children alone', () => {
  const record: Fig.NodeChange = { stackMode: 'VERTICAL', fillPaints: [{ ...solid, visible: false }] };
  // The key itself must be absent: a derivedLayout of undefined would fail here, too.
  expect(convertStackLayout(record)).not.toHaveProperty('derivedLayout');
});

test('sizes have limits only where the file says some', () => {
  // Zero is read in two ways: as a minimum it is no limit and becomes null, as a maximum it is a
  // limit and stays 0.
  const limits = readSizeLimits({ minSize: { value: { x: 0, y: 30 } }, maxSize: { value: { x: 0, y: 0 } } });
  expect(limits).toEqual({ minWidth: null, minHeight: 30, maxWidth: 0, maxHeight: 0, targetAspectRatio: null });
});

test('guides without a place are left out, and the others keep theirs', () => {
  const guides = [
    { axis: 'X', offset: 10, guid: { sessionID: 1, localID: 2 } },
    { axis: 'Y', offset: Number.NaN },
    { axis: 'Y', offset: 5 },
  ];
  // The 2 in "guide:2" is the place in the file's list, with the guide that was left out still
  // counted.
  expect(convertGuides(guides)).toEqual([
    { id: 'fig-guide:1:2', axis: 'x', position: 10, figGuid: { sessionID: 1, localID: 2 } },
    { id: 'guide:2', axis: 'y', position: 5 },
  ]);
  // What is no list at all gives no guides instead of an error.
  expect(convertGuides({})).toEqual([]);
});

/** The bytes of a vector network: whole numbers as they are, texts as 32-bit floats. */
function networkBlob(...values: (number | string)[]): Uint8Array {
  // Each value takes four bytes, lowest first, as decodeVectorNetworkBlob reads them. A '1' is
  // thus a coordinate, and a bare 1 a count, an index or a style.
  const view = new DataView(new ArrayBuffer(values.length * 4));
  for (const [k, value] of values.entries())
    if (typeof value === 'number') view.setUint32(k * 4, value, true);
    else view.setFloat32(k * 4, Number(value), true);
  return new Uint8Array(view.buffer);
}

/**
 * Style number, x and y of two vertices: style 7 at (1, 1), and style 0 at (3, 2).
 */
const vertices = [7, '1', '1', 0, '3', '2'];
/**
 * Style 0, then start vertex 0 with its tangent (1, 1), then end vertex 1 with its tangent (0, 0).
 */
const segment = [0, 0, '1', '1', 1, '0', '0'];
/**
 * The three counts come first. The region at the end has the rule 2, whose lowest bit is 0 and so
 * reads as EVENODD, and one loop of one segment, number 0.
 */
const line = networkBlob(2, 1, 1, ...vertices, ...segment, 2, 1, 1, 0);

function vectorOf(blob: Uint8Array, change: Fig.NodeChange = {}) {
  // Only style 7 is listed, so the vertex with style 0 gets the defaults. A table that isn't empty
  // also keeps readVectorNetwork from reusing an earlier result.
  const styleOverrideTable: Fig.NodeChange[] = [{ styleID: 7, strokeJoin: 'ROUND', cornerRadius: 4 }];
  const vectorData = { vectorNetworkBlob: 0, normalizedSize: { x: 10, y: 10 }, styleOverrideTable };
  // A size of 20 by 5 over a normalized 10 by 10 doubles x and halves y: the vertex (3, 2) ends up
  // at (6, 1).
  const record: Fig.NodeChange = { vectorData, size: { x: 20, y: 5 }, fillGeometry: [{ commandsBlob: 1 }], ...change };
  // Blob 1 needs its one byte, as readGeometryPaths drops paths whose commands are empty.
  return readGeometry(record, [blob, Uint8Array.of(0)]);
}

test('a vector’s network is read at its node’s size, with the styles of its vertices', () => {
  const { vectorNetwork, fillGeometry } = vectorOf(line);
  expect(vectorNetwork).toEqual({
    vertices: [
      { x: 2, y: 0.5, handleMirroring: 'NONE', strokeJoin: 'ROUND', cornerRadius: 4 },
      { x: 6, y: 1, handleMirroring: 'NONE' },
    ],
    segments: [{ start: 0, end: 1, tangentStart: { x: 2, y: 0.5 }, tangentEnd: { x: 0, y: 0 } }],
    regions: [{ windingRule: 'EVENODD', loops: [[0]] }],
  });
  // The path names no rule and would be NONZERO; with one region for one path, the region's rule
  // replaces it.
  expect(fillGeometry).toEqual([{ windingRule: 'EVENODD', commandsBlob: Uint8Array.of(0) }]);
  // This record has no join of its own, so ROUND can only come from the first vertex.
  expect(readStrokeSettings({ strokeWeight: 3, strokePaints: [solid] }, vectorNetwork)).toMatchObject({
    strokeJoin: 'ROUND',
    strokes: [{ weight: 3, align: 'CENTER', join: 'ROUND' }],
  });
});

// Forty bytes hold ten of the line's twenty values, so reading fails right after the segment's
// style. The huge count fails at its first vertex, since nothing follows the header. The last two
// cases name index 2 of two vertices and index 1 of one segment.
test.each([
  ['ends too early', line.subarray(0, 40)],
  ['claims four billion vertices', networkBlob(0xffffffff, 0, 0)],
  ['names a vertex that isn’t there', networkBlob(2, 1, 0, ...vertices, 0, 0, '0', '0', 2, '0', '0')],
  ['names a segment that isn’t there', networkBlob(2, 1, 1, ...vertices, ...segment, 1, 1, 1, 1)],
])('a network that %s is none, and the outline stays', (_, blob) => {
  const { vectorNetwork, fillGeometry } = vectorOf(blob);
  expect(vectorNetwork).toBeNull();
  expect(fillGeometry).toHaveLength(1);
});

test('shared styles say what a layer looks like, in whichever way it names them', () => {
  const red: Fig.Paint[] = [{ type: 'SOLID', color: { ...black, r: 1 } }];
  const records: Record<string, Fig.NodeChange> = {
    '1:1': { styleType: 'FILL', fillPaints: red },
    '1:2': { styleType: 'EFFECT', effects: [] },
    '1:3': { type: 'TEXT', styleType: 'TEXT', fontSize: 20 },
  };
  // The fill names an effect style, which is refused, so the layer's own paint stays. For the
  // stroke "red@9" isn't in the index, and the key "red" alone leads to 1:1.
  const record: Fig.NodeChange = {
    styleIdForFill: { guid: { sessionID: 1, localID: 2 } },
    styleIdForStrokeFill: { assetRef: { key: 'red', version: '9' } },
    styleIdForText: { guid: { sessionID: 1, localID: 3 } },
    fillPaints: [solid],
    textDecoration: 'UNDERLINE',
    fontSize: 12,
  };
  resolveSharedStyles((guid) => records[guid], record, new Map([['red', '1:1']]));
  expect(record).toMatchObject({ fillPaints: [solid], strokePaints: red, fontSize: 20 });
  // The text style has no decoration, which takes away the layer's underline.
  expect(record).not.toHaveProperty('textDecoration');
});
