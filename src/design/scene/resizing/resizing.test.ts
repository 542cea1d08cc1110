/*
 * Checks how layers follow a parent that changes its size, and how the lengths, bindings and
 * sizing modes of a node change. The resizing tests build a small graph, take snapshots, call
 * `resizeChildrenByConstraints` and compare the changes that come back. Those changes reach the
 * graph when a test writes them with `updateNode`. Tests that resize several times write after
 * each step and take new snapshots before the next, because a step starts from the layers as they
 * lie then.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '../document/SceneGraph';
import type { Constraint, DesignNode } from '../nodes/DesignNode';
import { createRichDocument, stroke, triangle } from '../testing/createRichDocument';
import { readPath } from '../testing/packedPaths';
import { constrainAxis, constrainAxisExact } from './constrainAxis';
import { getSnapshotChildren } from './geometrySnapshot';
import { resizeChildrenByConstraints } from './resizeChildrenByConstraints';
import { resizeWithConstraints } from './resizeWithConstraints';
import { scaleBindingScales, scaleNodeFields } from './scaleNodeFields';
import { scaleNodeGeometry } from './scaleNodeGeometry';
import { getSizingMode, possibleSizingModes, resizeSizingChange, sizingModeChange } from './sizingModes';

// The child begins at 10 and is 20 long; the last two pairs are its place and size from
// `constrainAxis` and from `constrainAxisExact`. With MAX, 50 more in the parent move it from 10
// to 60. With CENTER, 99 more move it by 49.5, of which the second function keeps 49. With STRETCH
// from 100 to 50, the margins 10 and 70 leave less than nothing, and the two answer differently: 1
// and 30. With SCALE, 33.3359375 is 4267/128, the nearest step of 1/128 to 100/3. A parent of size
// 0 gives no factor, so the child stays.
test.each<[Constraint, [number, number], [number, number], [number, number]]>([
  ['MIN', [100, 150], [10, 20], [10, 20]],
  ['MAX', [100, 150], [60, 20], [60, 20]],
  ['CENTER', [100, 150], [35, 20], [35, 20]],
  ['CENTER', [101, 200], [59.5, 20], [59, 20]],
  ['STRETCH', [100, 150], [10, 70], [10, 70]],
  ['STRETCH', [100, 50], [10, 1], [10, 30]],
  ['SCALE', [100, 150], [15, 30], [15, 30]],
  ['SCALE', [30, 100], [100 / 3, 200 / 3], [33.3359375, 200 / 3]],
  ['SCALE', [0, 100], [10, 20], [10, 20]],
])('a child with the constraint %s follows its parent from %j', (constraint, [from, to], rough, exact) => {
  // Spreading the values relies on both functions returning the place before the size.
  const extents = [constrainAxis, constrainAxisExact].map((constrain) =>
    Object.values(constrain(10, 20, from, to, constraint)),
  );
  expect(extents.flat()).toEqual([...rough, ...exact].map((value) => expect.closeTo(value, 9)));
});

// The parent gets twice as wide and keeps its height. SCALE makes the child 80 wide, and the ratio
// of 2 then asks for a height of 80 / 2 = 40 instead of 20.
test('the side that stays follows the other where proportions are locked', () => {
  const resize = (horizontal: Constraint, vertical: Constraint) =>
    resizeWithConstraints(
      { x: 0, y: 10, width: 40, height: 20 },
      { width: 100, height: 100 },
      { width: 200, height: 100 },
      horizontal,
      vertical,
      2,
    );
  // The vertical constraint decides where the 20 extra pixels go: MIN holds the top at 10, CENTER
  // holds the middle at 20, and MAX holds the bottom at 30.
  expect(resize('SCALE', 'MIN')).toEqual({ x: 0, y: 10, width: 80, height: 40 });
  expect(resize('SCALE', 'CENTER')).toEqual({ x: 0, y: 0, width: 80, height: 40 });
  expect(resize('SCALE', 'MAX')).toEqual({ x: 0, y: -10, width: 80, height: 40 });
  // Where both axes change size by themselves, the ratio has no say: the height stays 20, although
  // 80 to 20 isn't 2 to 1.
  expect(resize('SCALE', 'SCALE')).toEqual({ x: 0, y: 10, width: 80, height: 20 });
});

test('what lies in a resized container follows, with all that it draws', () => {
  const { graph, ids } = createRichDocument();
  graph.updateNode(ids.star, { horizontalConstraint: 'MAX' });
  const snapshots = getSnapshotChildren(graph, ids.group) ?? new Map();
  // A function, so that the same snapshots can be run again after the graph has changed. Type,
  // layout mode and constraints are read anew at each call.
  const resized = () =>
    resizeChildrenByConstraints(graph, ids.group, { width: 100, height: 100 }, { width: 200, height: 100 }, snapshots);
  // A group scales everything, whatever its constraints.
  expect(resized().get(ids.star)).toEqual({ x: 0, y: 0, width: 120, height: 60 });
  const vector = resized().get(ids.vector);
  expect(vector).toMatchObject({ x: 40, width: 80, height: 40 });
  // Stretching leaves the weight of strokes alone, so the changes don't mention them.
  expect(vector).not.toHaveProperty('strokes');
  // The point moves with the width, from 40 to 80, while the corner keeps its radius of 5.
  expect(vector?.vectorNetwork?.vertices[1]).toEqual({ x: 80, y: 0, cornerRadius: 5 });
  expect(readPath(vector?.fillGeometry?.[0].commandsBlob ?? new Uint8Array())[1]).toEqual([2, 80, 0]);

  // In a frame, the MAX that the star has had since the start counts: it moves by the 100 that the
  // frame gains and keeps its 60 pixels.
  graph.updateNode(ids.group, { type: 'FRAME' });
  expect(resized().get(ids.star)).toEqual({ x: 100, y: 0, width: 60, height: 60 });
  // Now the star lies in the flow of an auto layout, which places it, so there is no entry for it.
  graph.updateNode(ids.group, { layoutMode: 'HORIZONTAL' });
  expect(resized().has(ids.star)).toBe(false);
  // Where there is nothing to resize, the answer is null and not an empty map, which is why the
  // tests fall back on a new one.
  expect(getSnapshotChildren(graph, ids.row)).toBeNull();
  // An old width of 0 gives no factor to stretch by. The answer is no change rather than endless
  // coordinates, even for a node that has a vector network.
  expect(scaleNodeGeometry(createText(), 0, 10, 10, 10)).toEqual({});
});

// With a height of 0, `geometryAtSize` leaves the work to `outlineAtSize`, which takes 1 to 1 for
// the flat side and stretches along the other, here from 60 to 120.
test('a flat vector gets longer with its group, and no thicker', () => {
  const { graph, ids } = createRichDocument();
  const vectorNetwork = { ...triangle, vertices: triangle.vertices.map((vertex) => ({ ...vertex, y: 0 })) };
  const { id } = graph.createNode('VECTOR', ids.group, { width: 60, height: 0, vectorNetwork, strokes: [stroke(2)] });
  const snapshots = getSnapshotChildren(graph, ids.group) ?? new Map();
  const [before, after] = [100, 200].map((width) => ({ width, height: 100 }));
  const flat = resizeChildrenByConstraints(graph, ids.group, before, after, snapshots).get(id);
  expect(flat).toMatchObject({
    width: 120,
    vectorNetwork: { vertices: triangle.vertices.map(({ x }) => ({ x: 2 * x })) },
  });
  expect(flat).not.toHaveProperty('strokes');
});

// The group lies at 10 in a frame that grows from 100 to 200. SCALE takes it to 20, MAX to 110 and
// MIN leaves it at 10. Layers that disagree count as MIN, and a shared MIN leaves the choice to
// the group's own constraint, so the last row stays at 10 because the group says MIN as well.
test.each<[string, Constraint, Constraint[], number]>([
  ['as all layers in it do, whatever it says itself', 'MAX', ['SCALE', 'SCALE'], 20],
  ['as it says itself when they say nothing', 'MAX', ['MIN', 'MIN'], 110],
  ['not at all when its layers disagree', 'MIN', ['SCALE', 'MAX'], 10],
])('a group follows its frame %s', (_, horizontalConstraint, layers, x) => {
  const graph = new SceneGraph();
  const size = { width: 100, height: 100 };
  const frame = graph.createNode('FRAME', graph.getPages()[0].id, size);
  const group = graph.createNode('GROUP', frame.id, { x: 10, width: 20, height: 20, horizontalConstraint });
  for (const horizontalConstraint of layers) graph.createNode('ELLIPSE', group.id, { horizontalConstraint });
  const snapshots = getSnapshotChildren(graph, frame.id) ?? new Map();
  const resized = resizeChildrenByConstraints(graph, frame.id, size, { width: 200, height: 100 }, snapshots);
  expect(resized.get(group.id)).toMatchObject({ x });
});

// The line is 50 long and covers 40 by 30. Scaled to 120 by 30, its diagonal gives the new length,
// about 123.7, and a flatter angle of about 14 degrees. The bar turns around its middle at 20, 90,
// so it covers -30 to 70 across. STRETCH keeps those margins and makes that -30 to 270, which is a
// height of 300 for the bar itself.
test.each<[string, Partial<DesignNode> & { type: DesignNode['type'] }, Constraint, Partial<DesignNode>]>([
  [
    'a slanted line keeps its ends in the corners of its room',
    { type: 'LINE', width: 50, height: 0, rotation: (Math.atan2(30, 40) * 180) / Math.PI },
    'SCALE',
    { x: 0, y: 0, width: Math.hypot(120, 30), height: 0, rotation: (Math.atan2(30, 120) * 180) / Math.PI },
  ],
  [
    'a bar on its side gets longer where it lies across',
    { type: 'RECTANGLE', x: 10, y: 40, width: 20, height: 100, rotation: -90 },
    'STRETCH',
    { x: 110, y: -60, width: 20, height: 300, rotation: -90 },
  ],
])('%s when its frame gets three times as wide', (_, { type, ...fields }, horizontalConstraint, after) => {
  const graph = new SceneGraph();
  const size = { width: 100, height: 100 };
  const frame = graph.createNode('FRAME', graph.getPages()[0].id, size);
  const { id } = graph.createNode(type, frame.id, { ...fields, horizontalConstraint });
  const snapshots = getSnapshotChildren(graph, frame.id) ?? new Map();
  const resized = resizeChildrenByConstraints(graph, frame.id, size, { width: 300, height: 100 }, snapshots);
  // Within 0.05, as the sines and cosines of the turn leave small remainders.
  const numbers = Object.entries(after).map(([field, value]) => [field, expect.closeTo(Number(value), 1)]);
  expect(resized.get(id)).toMatchObject(Object.fromEntries(numbers));
});

// The widths are gone through one after another, and the places are those after the last. In the
// group, half the width halves the places, also that of 5. In the middle row, four steps of one
// pixel have to add up to a shift of 2, which works because `followParent` goes on from the first
// place, at a width of 100, and not from the step before. In the last row, 100.5 must leave
// nothing behind once the frame is back at 100.
test.each<[string, DesignNode['type'], Constraint, readonly number[], readonly number[]]>([
  ['bars in a group keep even gaps', 'GROUP', 'MIN', [50], [0, 5, 10, 15]],
  [
    'what lies in the middle of a frame stays there, pixel by pixel',
    'FRAME',
    'CENTER',
    [101, 102, 103, 104],
    [2, 12, 22, 32],
  ],
  ['places between pixels stay between them', 'FRAME', 'MAX', [130, 100.5, 100], [0, 10, 20, 30]],
])('%s', (_, type, horizontalConstraint, widths, places) => {
  const graph = new SceneGraph();
  const frame = graph.createNode(type, graph.getPages()[0].id, { width: 100, height: 10 });
  const bars = [0, 10, 20, 30].map((x) =>
    graph.createNode('RECTANGLE', frame.id, { x, width: 5, horizontalConstraint }),
  );
  for (const width of widths) {
    // `frame` is the live node, so its old width has to be read before the loop below writes the
    // new one.
    const { width: before, height } = frame;
    const snapshots = getSnapshotChildren(graph, frame.id) ?? new Map();
    const size = { width, height };
    const resized = resizeChildrenByConstraints(graph, frame.id, { width: before, height }, size, snapshots);
    for (const [id, changes] of [[frame.id, size] as const, ...resized]) graph.updateNode(id, changes);
  }
  expect(bars.map(({ x }) => x)).toEqual(places);
});

// The width of the line stays, so the rows differ in which point of it is held. At 31 its middle
// is 1 beside that of the card, and at 81 it still is. Behind a margin of 10 it begins at 20,
// since the margin doubles with the card. Aligned right, it ended 10 before the edge and then ends
// 20 before it. The last two rows share their place and width across; the one at a `y` of 17, near
// the middle of the height of 50, is centered, with 58 + 42 = 100.
test.each<[string, Partial<DesignNode>, number]>([
  ['a little beside the middle gets no further from it', { x: 31, width: 40 }, 81],
  ['goes on beginning behind its margin', { x: 10, width: 40 }, 20],
  ['goes on ending at its right edge', { x: 50, width: 40, textAlignHorizontal: 'RIGHT' }, 140],
  ['that is as long as the card is wide goes on beginning there', { x: 0, width: 100 }, 0],
  ['that the card was made to fit goes on beginning behind its margin', { x: 8, width: 84 }, 16],
  ['that fits the button around it stays in the middle', { x: 8, y: 17, width: 84 }, 58],
])('on a card that gets twice as wide, a line %s', (_, line, x) => {
  const graph = new SceneGraph();
  const card = graph.createNode('GROUP', graph.getPages()[0].id, { width: 100, height: 50 });
  const { id } = graph.createNode('TEXT', card.id, { textAutoResize: 'WIDTH_AND_HEIGHT', height: 10, ...line });
  const snapshots = getSnapshotChildren(graph, card.id) ?? new Map();
  const resized = resizeChildrenByConstraints(graph, card.id, card, { width: 200, height: 50 }, snapshots);
  expect(resized.get(id)).toMatchObject({ x, width: line.width, height: 10 });
});

// At a width of 70, the panel's margins of 20.5 and 76.5 leave no room between them, and scaled
// sizes get rounded. Going back from such boxes would lose the old ones, so the return to 200
// relies on the first places that `followParent` remembers.
test.each<[string, Constraint]>([
  ['what is tied to both edges, for which there was no room', 'STRETCH'],
  ['what is scaled and lies on whole pixels', 'SCALE'],
])('a frame that was made small and large again has everything as before: %s', (_, horizontalConstraint) => {
  const graph = new SceneGraph();
  const card = graph.createNode('FRAME', graph.getPages()[0].id, { width: 200, height: 40 });
  const panel = graph.createNode('FRAME', card.id, { x: 20.5, width: 103, height: 40, horizontalConstraint });
  const label = graph.createNode('TEXT', panel.id, { x: 31, width: 33, height: 20, horizontalConstraint });
  const resize = (width: number) => {
    const [old, size] = [card.width, width].map((each) => ({ width: each, height: 40 }));
    const snapshots = getSnapshotChildren(graph, card.id) ?? new Map();
    const resized = resizeChildrenByConstraints(graph, card.id, old, size, snapshots);
    for (const [id, changes] of [[card.id, size] as const, ...resized]) graph.updateNode(id, changes);
  };
  // The new height of the label must survive, while its place and width still come back: the two
  // axes are compared with the remembered place separately.
  resize(70);
  // Its lines break anew.
  graph.updateNode(label.id, { height: 60 });
  for (const width of [3, 200]) resize(width);
  expect([panel, label]).toMatchObject([
    { x: 20.5, width: 103 },
    { x: 31, width: 33, height: 60 },
  ]);
  // Moved by hand, the panel no longer lies where its first place leads, so the next step starts
  // from an `x` of 1 in a width of 3. Twice the width scales that to 2, while STRETCH keeps the
  // margin of 1.
  resize(3);
  graph.updateNode(panel.id, { x: 1 });
  resize(6);
  // Whoever moved it meanwhile wants it there.
  expect(panel.x).toBe(horizontalConstraint === 'SCALE' ? 2 : 1);
});

// The frame grows, but the card in it doesn't. For the text, the old and new parent are then
// equally large, and its half pixels come back unrounded.
test('what lies in a layer that keeps its size stays where it is, also between pixels', () => {
  const graph = new SceneGraph();
  const size = { width: 100, height: 100 };
  const frame = graph.createNode('FRAME', graph.getPages()[0].id, size);
  const card = graph.createNode('FRAME', frame.id, size);
  const { id } = graph.createNode('TEXT', card.id, { x: 39.5, width: 21, height: 16.5 });
  const snapshots = getSnapshotChildren(graph, frame.id) ?? new Map();
  const resized = resizeChildrenByConstraints(graph, frame.id, size, { width: 200, height: 100 }, snapshots);
  expect(resized.get(id)).toMatchObject({ x: 39.5, width: 21, height: 16.5 });
});

// The size doubles and the weight stays 2, so an outline made for the old size no longer fits. It
// is dropped where a vector network is there to draw it from, and kept where there is none.
test.each([
  ['whose file had an outline of them is drawn anew', triangle, 0],
  ['of which there is nothing else goes on with that outline', null, 1],
])('strokes stay as thick in another size, and a vector %s', (_, vectorNetwork, outlines) => {
  const { graph, ids } = createRichDocument();
  const strokeGeometry = [{ commandsBlob: new Uint8Array(), windingRule: 'NONZERO' }] as const;
  const fields = { strokes: [stroke(2)], strokeStyleId: 'ink', vectorNetwork, strokeGeometry };
  const vector = graph.createNode('VECTOR', ids.pageId, fields);
  graph.updateNode(vector.id, scaleNodeGeometry(vector, 10, 10, 20, 20));
  expect(vector).toMatchObject({ strokes: [{ weight: 2 }], strokeStyleId: 'ink' });
  expect(vector.strokeGeometry).toHaveLength(outlines);
});

// The last argument says whether the place is scaled too; with false, `x` is missing from the
// result. Shares of a grid (`FR`) and an unset line height are no lengths and stay as they are.
test('scaling takes every length of a node along, and nothing else', () => {
  const node = createText();
  const scaled = scaleNodeFields(node, 2, true);
  // Doubling and halving are exact for these numbers, so the way back can be compared with
  // `toEqual` and needs no tolerance.
  const back = scaleNodeFields(Object.assign({}, node, scaled), 0.5, true);
  expect(scaled).toMatchObject({
    x: 20,
    fontSize: 28,
    lineHeight: null,
    maxWidth: 200,
    dashPattern: [2, 4],
    styleRuns: [{ start: 0, length: 1, style: { fontSize: 40 } }],
    gridTemplateColumns: [
      { sizing: 'FIXED', value: 200 },
      { sizing: 'FR', value: 1 },
    ],
    strokes: [{ weight: 4, dashPattern: [8, 4] }],
    derivedTextGlyphs: [{ x: 2, y: 4, advance: 18 }],
  });
  // Characters without a line height of their own still follow their text.
  expect(scaled.styleRuns?.[0].style).toEqual({ fontSize: 40 });
  expect(scaled.vectorNetwork?.vertices[1]).toEqual({ x: 80, y: 0, cornerRadius: 10 });
  expect({ ...node, ...back }).toEqual(node);
  expect(scaleNodeFields(node, 2, false)).not.toHaveProperty('x');
  // What has no letters has nothing to say of their size.
  expect(scaleNodeFields({ ...node, type: 'FRAME' }, 2, true)).not.toHaveProperty('fontSize');
});

// The second pass reads what the first one wrote, so the factors multiply: 2 * 2 = 4. Opacity is
// bound as well, but gets no factor.
test('bound numbers grow with their node, but for opacity and rotation', () => {
  const { graph, ids } = createRichDocument();
  const instance = graph.createNode('INSTANCE', ids.pageId, { boundVariables: { width: 'a', opacity: 'b' } });
  for (const _ of ['twice', 'again']) graph.updateNode(instance.id, scaleBindingScales(instance, 2));
  expect(instance.variableBindingScales).toEqual({ width: 4 });
  expect(instance.variableAssignmentScales).toMatchObject({ width: 4, fontSize: 4 });
  expect(instance.variableAssignmentScales).not.toHaveProperty('opacity');
});

// The pair holds the horizontal mode and then the vertical one; the last column is what has to
// change so that a width given by hand lasts. A growing child must stop growing, and one that its
// parent stretches needs an alignment of its own. A text that hugs goes over to `HEIGHT`, so that
// its height still follows its lines. HUG without a layout mode counts as FIXED, and so does a
// text outside auto layout.
test.each<[string, Partial<DesignNode>, Partial<DesignNode>, [string, string], object]>([
  ['a plain frame', {}, { primaryAxisSizing: 'HUG' }, ['FIXED', 'FIXED'], {}],
  ['a hugging frame', {}, { layoutMode: 'VERTICAL', primaryAxisSizing: 'HUG' }, ['FIXED', 'HUG'], {}],
  ['a growing child', { layoutMode: 'HORIZONTAL' }, { layoutGrow: 1 }, ['FILL', 'FIXED'], { layoutGrow: 0 }],
  [
    'a stretched child',
    { layoutMode: 'VERTICAL', counterAxisAlign: 'STRETCH' },
    {},
    ['FILL', 'FIXED'],
    { layoutAlignSelf: 'MIN' },
  ],
  ['a child of a grid', { layoutMode: 'GRID', counterAxisAlign: 'STRETCH' }, {}, ['FIXED', 'FIXED'], {}],
  [
    'an absolute child',
    { layoutMode: 'HORIZONTAL' },
    { layoutGrow: 1, layoutPositioning: 'ABSOLUTE' },
    ['FIXED', 'FIXED'],
    {},
  ],
  [
    'a text in a list',
    { layoutMode: 'VERTICAL' },
    { type: 'TEXT', textAutoResize: 'WIDTH_AND_HEIGHT' },
    ['HUG', 'HUG'],
    { textAutoResize: 'HEIGHT' },
  ],
  ['a text on its own', {}, { type: 'TEXT', textAutoResize: 'WIDTH_AND_HEIGHT' }, ['FIXED', 'FIXED'], {}],
])('%s has its sizing modes, and keeps a width given by hand', (_, parentFields, fields, modes, change) => {
  const graph = new SceneGraph();
  const parent = graph.createNode('FRAME', graph.getPages()[0].id, parentFields);
  // Rows for a text bring their own `type` in `fields`, which has to win over the one given here.
  const node = graph.createNode('FRAME', parent.id, fields);
  expect([getSizingMode(graph, node, 'HORIZONTAL'), getSizingMode(graph, node, 'VERTICAL')]).toEqual(modes);
  expect(resizeSizingChange(graph, node, 'HORIZONTAL')).toEqual(change);
});

// One node goes through its modes forwards and then backwards, on both axes, so that a mode is
// also reached from the one after it. What an earlier change left on the node must not keep the
// next from taking hold.
test.each<[string, Partial<DesignNode>]>([
  ['a rectangle', { type: 'RECTANGLE' }],
  ['a text', { type: 'TEXT' }],
  ['a column', { layoutMode: 'VERTICAL' }],
  ['a row', { layoutMode: 'HORIZONTAL' }],
])('%s in a row or a column takes every size that it is given', (_, fields) => {
  const graph = new SceneGraph();
  for (const layoutMode of ['HORIZONTAL', 'VERTICAL'] as const) {
    const parent = graph.createNode('FRAME', graph.getPages()[0].id, { layoutMode, counterAxisAlign: 'STRETCH' });
    const node = graph.createNode('FRAME', parent.id, fields);
    for (const mode of [...possibleSizingModes(node), ...possibleSizingModes(node).toReversed()])
      for (const axis of ['HORIZONTAL', 'VERTICAL'] as const) {
        graph.updateNode(node.id, sizingModeChange(graph, node, axis, mode));
        expect(getSizingMode(graph, node, axis), `${axis} in ${layoutMode}`).toBe(mode);
      }
  }
});

/**
 * One node with many kinds of lengths, also some that a text has no use for, such as grid columns
 * and a vector network. It sets no font size, so the 28 expected after doubling comes from a
 * default of 14.
 */
function createText(): DesignNode {
  const graph = new SceneGraph();
  return graph.createNode('TEXT', graph.getPages()[0].id, {
    x: 10,
    maxWidth: 100,
    lineHeight: null,
    dashPattern: [1, 2],
    styleRuns: [{ start: 0, length: 1, style: { fontSize: 20 } }],
    gridTemplateColumns: [
      { sizing: 'FIXED', value: 100 },
      { sizing: 'FR', value: 1 },
    ],
    strokes: [stroke(2)],
    vectorNetwork: triangle,
    derivedTextGlyphs: [{ commandsBlob: new Uint8Array([0]), x: 1, y: 2, advance: 9 }],
  });
}
