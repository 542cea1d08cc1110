/*
 * Checks what convertNodeChange makes of single, mostly sparse records: the layer's type and
 * defaults, its placement, the height of lines, the properties of variant sets and what stays in
 * the source. The tests pass a list of blobs where a record names outlines or images by number,
 * and an empty one elsewhere. Most expectations name just the fields that a case is about, so
 * other fields may change without failing them.
 */
import { expect, test } from 'vitest';
import { GeometryBlobWriter, getLocalMatrix } from '#design/scene';
import { guid } from '../../testing/createFigRecords';
import type * as Fig from '../schema/FigRecords';
import { convertNodeChange } from './convertNodeChange';

/**
 * A quarter turn about the origin: a point (x, y) goes to (-y, x), so a box of 20 by 10 covers -10
 * to 0 across and 0 to 20 down.
 */
const turned = { m00: 0, m01: -1, m02: 0, m10: 1, m11: 0, m12: 0 };
/**
 * Here x becomes 10 - x, so a box 20 wide reaches from 10 back to -10. That is the x expected of
 * the mirrored layer below.
 */
const mirrored = { m00: -1, m01: 0, m02: 10, m10: 0, m11: 1, m12: 0 };
const size = { x: 20, y: 10 };

// Rows without a type become rectangles, yet their other fields are still read. Values out of
// range are clamped, as the count of 100 to 60 and the scale of 5000 to 1024, while the GIF export
// is dropped.
test.each<[string, Fig.NodeChange, object]>([
  ['nothing', {}, { nodeType: 'RECTANGLE', name: 'RECTANGLE', x: 0, y: 0, width: 100, height: 100, componentId: null }],
  ['a group', { type: 'FRAME', resizeToFit: true }, { nodeType: 'GROUP' }],
  ['a frame with a layout', { type: 'FRAME', resizeToFit: true, stackMode: 'HORIZONTAL' }, { nodeType: 'FRAME' }],
  ['a set', { type: 'FRAME', componentPropDefs: [{ type: 'VARIANT' }] }, { nodeType: 'COMPONENT_SET' }],
  ['a polygon', { type: 'REGULAR_POLYGON', count: 100 }, { nodeType: 'POLYGON', pointCount: 60 }],
  ['what the studio lacks', { type: 'STICKY' }, { nodeType: 'RECTANGLE' }],
  ['a mirrored layer', { size, transform: mirrored }, { x: -10, y: 0, rotation: 0, flipX: true }],
  ['an outline as a mask', { mask: true, maskType: 'OUTLINE' }, { isMask: true, maskType: 'VECTOR' }],
  ['a clipping frame', { frameMaskDisabled: false }, { clipsContent: true }],
  [
    'rows that wrap with one gap for both ways',
    { stackMode: 'HORIZONTAL', stackSpacing: 24, stackCounterSpacing: Number.NaN },
    { itemSpacing: 24, counterAxisSpacing: 24 },
  ],
  ['a text without characters', { type: 'TEXT', fontSize: 20 }, { fontSize: 20, text: '' }],
  ['no style', { styleIdForFill: { guid: { sessionID: 0xffffffff, localID: 0xffffffff } } }, { fillStyleId: null }],
  [
    'exports',
    {
      exportSettings: [{ imageType: 'GIF' }, { imageType: 'PNG', constraint: { type: 'CONTENT_SCALE', value: 5000 } }],
    },
    { exportSettings: [{ scale: 1024, format: 'png' }] },
  ],
])('%s is read', (_, record, expected) => {
  const { nodeType, node } = convertNodeChange(record, []);
  expect({ ...node, nodeType }).toMatchObject(expected);
});

test.each<Fig.NodeType>(['RECTANGLE', 'LINE'])('a turned %s lies where the file has it', (type) => {
  const { node } = convertNodeChange({ type, size, transform: turned }, []);
  const matrix = getLocalMatrix(node);
  // Rounding takes away the traces of sine and cosine. Adding 0 turns -0 into 0, which toEqual
  // would tell apart.
  expect(matrix.map((value) => Math.round(value * 1e6) / 1e6 + 0)).toEqual([0, -1, 0, 1, 0, 0, 0, 0, 1]);
});

test.each([
  ['flat, as lines of other programs are', 0, 0],
  ['slanted, as it was drawn here', 10, 10],
])('a line whose box has a height is %s', (_, end, height) => {
  // The stroke's area is a band 2 high along the line. With `end` 0 it is 2 high, no more than the
  // stroke's weight, so the line is flat and loses its box's height. With `end` 10 it reaches from
  // -2 to 10, 12 high, and the height of 10 stays.
  const outline = new GeometryBlobWriter();
  outline.moveTo(0, -2);
  for (const [x, y] of [
    [20, end - 2],
    [20, end],
    [0, 0],
  ])
    outline.lineTo(x, y);
  const strokes: Fig.NodeChange = {
    strokePaints: [{ type: 'SOLID' }],
    strokeWeight: 2,
    strokeGeometry: [{ commandsBlob: 0 }],
  };
  const { node } = convertNodeChange({ type: 'LINE', size, ...strokes }, [outline.toBlob()]);
  expect([node.width, node.height]).toEqual([20, height]);
});

test.each<[string, Fig.ComponentPropDef[]]>([
  ['', []],
  [' beside its own', [{ id: guid(6), name: 'Label', type: 'TEXT' }]],
])('a set of an old file gets the properties that its variants are called by%s', (_, componentPropDefs) => {
  const stateGroupPropertyValueOrders = [{ property: 'Size', values: ['Large', 'Small'] }];
  // `isStateGroup` alone makes this frame a set, as no definition here is of type VARIANT.
  const set = { guid: guid(5), type: 'FRAME', isStateGroup: true, stateGroupPropertyValueOrders } as const;
  const [size, ...others] =
    convertNodeChange({ ...set, componentPropDefs }, []).node.componentPropertyDefinitions ?? [];
  expect(size).toMatchObject({ name: 'Size', type: 'VARIANT', variantOptions: ['Large', 'Small'] });
  expect(others).toHaveLength(componentPropDefs.length);
  const valuesOf = (type: Fig.NodeType) =>
    convertNodeChange({ type, name: 'Size=Large' }, []).node.componentPropertyValues;
  // The same name gives values to a SYMBOL and none to a text, since only variants are read by
  // their names.
  expect([valuesOf('SYMBOL'), valuesOf('TEXT')]).toEqual([{ Size: 'Large' }, {}]);
});

test('what the studio doesn’t model is kept, with blobs in place of their numbers', () => {
  const blobs = [Uint8Array.of(1), Uint8Array.of(2)];
  const image = { hash: Uint8Array.of(9), dataBlob: 1 };
  // Blob 0 exists and is put in place of its number. There is no blob 7, so that number stays as
  // it is.
  const record: Fig.NodeChange = {
    guid: guid(5),
    fillGeometry: [{ commandsBlob: 0 }, { commandsBlob: 7 }],
    fillPaints: [{ type: 'IMAGE', image }],
    stackMode: 'VERTICAL',
  };
  const { source } = convertNodeChange(record, blobs).node;
  expect(source).toMatchObject({
    id: '1:5',
    fig: {
      rawNodeFields: {
        fillGeometry: [{ commandsBlob: { __quireFieldFigmaBlob: blobs[0] } }, { commandsBlob: 7 }],
        fillPaints: [{ image: { hash: image.hash } }],
      },
    },
  });
  expect(JSON.stringify(source)).not.toContain('dataBlob');
  // An occurrence keeps neither the record's id nor its raw fields, but its layout is still there.
  expect(convertNodeChange(record, blobs, 'occurrence').node.source).toMatchObject({
    id: null,
    fig: { rawNodeFields: {}, layout: { stackMode: 'VERTICAL' } },
  });
});
