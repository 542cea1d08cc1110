/*
 * Checks shape conversion through the conversion of a whole composition, so that the layers and
 * the issues are seen as an import would give them. `draw` wraps the shapes in one layer and
 * returns what is drawn with the issue codes. Cases that must look the same expect no codes, and
 * those that can't be matched expect no project and a certain code.
 */
import { expect, test } from 'vitest';
import type { AepShapeItem } from '../../project/AepProjectData';
import { aepComposition, aepLayer, aepProject, aepProperty, aepShape } from '../../testing/aepModel';
import { convertAepComposition } from '../convertAepComposition';

const red = aepShape('fill', { 'Fill Color': [1, 0, 0, 1] });
const stroke = aepShape('stroke', { 'Stroke Color': [0, 0, 1, 1], 'Stroke Width': [4] });
const box = aepShape('rectangle', { 'Rect Size': [100, 50] });
const ball = aepShape('ellipse', { 'Ellipse Size': [100, 50] });

/**
 * Keys of `transform` are match names without their prefix, and all of them land inside the
 * transform group, the opacity included.
 */
function group(children: AepShapeItem[], transform: Record<string, number[]> = {}): AepShapeItem {
  const values = Object.entries(transform).map(([name, value]) => aepProperty(`ADBE Vector ${name}`, value));
  const properties = [aepProperty('ADBE Vector Transform Group', [], { children: values })];
  return aepShape('group', {}, { children, properties });
}

function draw(...shapes: AepShapeItem[]) {
  const { project, issues } = convertAepComposition(aepProject(aepComposition([aepLayer({ shapes })])), 1);
  // This code has nothing to do with shapes, and leaving it out lets the tests compare with an
  // empty list.
  const codes = issues.map(({ code }) => code).filter((code) => code !== 'composition-background');
  // Several drawings lie in a composition of their own, a single one directly in the project, so
  // the first place is looked at before the second.
  return { drawn: project?.compositions?.[0].layers ?? project?.layers, codes, project };
}

test('a rectangle and its fill become a path', () => {
  const { drawn } = draw(group([box, red]));
  // The rectangle is centred on the origin, so a size of 100 × 50 reaches from -50 to 50 and from
  // -25 to 25.
  const corners = [
    [-50, -25],
    [50, -25],
    [50, 25],
    [-50, 25],
  ];
  expect(drawn).toMatchObject([
    { kind: 'path', fill: '#ff0000', stroke: 'none', closed: true, points: corners.map(([x, y]) => ({ x, y })) },
  ]);
});

// Shapes are listed from top to bottom, the expected layers from bottom to top. A stroke above its
// fill shares one layer with it, while the opposite order needs two. A stroke of 4 inside a group
// scaled to 200 percent becomes 8, but around a scaled group it stays 4.
test.each<[string, AepShapeItem[], object[]]>([
  ['a stroke above the fill', [box, stroke, red], [{ fill: '#ff0000', stroke: '#0000ff' }]],
  ['a fill above the stroke', [box, red, stroke], [{ stroke: '#0000ff' }, { fill: '#ff0000', stroke: 'none' }]],
  ['one fill of two shapes', [box, ball, red], [{ fill: '#ff0000', subpaths: [{ closed: true }] }]],
  ['a fill around a group', [group([box]), red], [{ fill: '#ff0000' }]],
  ['a half-transparent fill', [box, aepShape('fill', { 'Fill Opacity': [50] })], [{ fill: '#ff000080' }]],
  ['a stroke inside a scaled group', [group([box, stroke], { Scale: [200, 200] })], [{ strokeWidth: 8 }]],
  ['a stroke around a scaled group', [group([box], { Scale: [200, 100] }), stroke], [{ strokeWidth: 4 }]],
  ['a faded group', [group([box, red], { 'Group Opacity': [50] })], [{ fill: '#ff000080' }]],
])('%s looks as in After Effects', (_, shapes, expected) => {
  const { drawn, codes } = draw(...shapes);
  expect(codes).toEqual([]);
  expect(drawn).toMatchObject(expected);
});

test('several shapes keep moving as one layer, which has room for all of them', () => {
  const { project } = draw(group([box, red]), group([ball, stroke], { Position: [100, 0] }));
  const [library] = project?.compositions ?? [];
  // The box reaches from -50 to 50 and the ball from 50 to 150, so together they are 200 × 50. A
  // margin of 17 on each side, from the stroke of 4, makes 234 × 84.
  expect(library).toMatchObject({ width: 234, height: 84, background: 'transparent' });
  expect(project?.layers).toMatchObject([{ compositionId: library.id, width: 234, height: 84, x: 256, y: 256 }]);
});

// A hidden part gives an issue but doesn't forbid the import: the fill is still drawn, just
// without the stroke.
test('a part that is switched off is left out, and that is said', () => {
  const { drawn, codes } = draw(box, { ...stroke, enabled: false }, red);
  expect(codes).toEqual(['shape-hidden']);
  expect(drawn).toMatchObject([{ stroke: 'none' }]);
});

/**
 * Has a key and no value of its own, so the size can be read only as an animation.
 */
const keyedSize = aepProperty('ADBE Vector Rect Size', [], {
  keys: [
    {
      time: 0,
      value: [1, 1],
      inInterpolation: 'linear',
      outInterpolation: 'linear',
      roving: false,
      inEase: [],
      outEase: [],
    },
  ],
});

// The second case has its paint above the shape, where it covers nothing. In the uneven scaling,
// the stroke would be wider in one direction than in the other, and a single stroke width can't
// say that.
test.each<[string, AepShapeItem[]]>([
  ['multiple-paints', [box, red, red]],
  ['missing-paint', [red, box]],
  ['shape-operator', [box, aepShape('unknown'), red]],
  ['nonuniform-stroke', [group([box, stroke], { Scale: [200, 100] })]],
  ['vector-group-style', [group([box, stroke, red], { 'Group Opacity': [50] })]],
  ['paint-mode', [box, aepShape('fill', { 'Blend Mode': [3] })]],
  ['color-range', [box, aepShape('fill', { 'Fill Color': [2, 0, 0, 1] })]],
  ['shape-animation', [aepShape('rectangle', {}, { properties: [keyedSize] }), red]],
  ['empty-path', [aepShape('path'), red]],
])('shapes that can’t come over exactly forbid the import: %s', (code, shapes) => {
  const { drawn, codes } = draw(...shapes);
  expect(drawn).toBeUndefined();
  // Other codes may come along with the expected one, so only its presence is checked.
  expect(codes).toContain(code);
});
