/*
 * Checks what comes out when two edited versions of one saved design are joined into one file. A
 * test describes each device's work as an edit, and `joined` applies both to graphs of their own
 * read from the same bytes, saves them, lets `figEditsOnTop` join the files and reads the result
 * back. The first edit is the own one, which stands on top; where the outcome should not depend on
 * that, a test runs both orders. A small design made once at the top is shared as bytes, so tests
 * prepare their own start from a fresh reading and cannot disturb each other.
 */
import { expect, test } from 'vitest';
import {
  claimSlotContent,
  type DesignNode,
  getSlotEditContext,
  layersBelow,
  markInstanceOverrides,
  type NodeChanges,
  newPropertyId,
  SceneGraph,
} from '#design/scene';
import { createRichDocument, graphFaults, layerNamed, solid } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { createChance } from '#platform/testing';
import { computeGroupFit } from '../../svg/groups/computeGroupFit';
import { createRandomDesign } from '../../testing/createRandomDesign';
import { designDifferences } from '../../testing/designDifferences';
import { formatVariantName } from '../components/variantNames';
import { readDesign } from '../import/readDesign';
import { serializeDesign } from '../saving/serializeDesign';
import { figEditsOnTop } from './figEditsOnTop';
import { layOutJoined } from './layOutJoined';

/**
 * The result is ignored, so an edit may be a bare expression such as a call that returns the layer
 * it made. Nothing waits for it either: an edit has to be done when it returns, since the graph is
 * saved right after.
 */
type Edit = (graph: SceneGraph) => unknown;

/** What two devices have saved, each from the same file. */
async function joined(base: Uint8Array, own: Edit, other: Edit) {
  // Each edit gets a graph of its own from the same bytes, so neither can see what the other one
  // does. They meet for the first time in the join.
  const files = [own, other].map(async (edit) => {
    const { graph } = readDesign(base);
    edit(graph);
    return serializeDesign(graph);
  });
  // `Promise.all` keeps the order of the edits whichever save ends first, so `own` comes out as
  // `edited` and `other` as `newer`. Swapping these would turn round who wins where both have set
  // the same field.
  const [edited, newer] = await Promise.all(files);
  const { bytes, frames } = figEditsOnTop(base, edited, newer);
  const { graph } = readDesign(bytes);
  // Every join that succeeds has to give a sound graph. This catches broken links between layers
  // even in tests that look at just one or two fields afterwards.
  expect(graphFaults(graph)).toEqual([]);
  return { graph, frames };
}

/**
 * Follows the names of a path from the root, searching each one below the layer found before. A
 * step may skip levels: `Box` alone finds the layer in `Row` on the page. Where a name occurs
 * twice, a longer path tells which is meant, as with `Card/Back` and `Shown/Back`.
 */
const find = (graph: SceneGraph, path: string) =>
  path.split('/').reduce((layer, name) => layerNamed(graph, layer.id, name), graph.getNode(graph.rootId) as DesignNode);
/**
 * For layers inside instances: besides setting the fields it records their names as overrides, so
 * that they count as the instance's own and not as something that came from the component. `set`
 * leaves that out.
 */
const change = (graph: SceneGraph, layer: DesignNode, changes: NodeChanges) => {
  graph.updateNode(layer.id, changes);
  markInstanceOverrides(graph, layer.id, Object.keys(changes));
};
/**
 * Writes the fields and nothing else. It marks no overrides and fits no group, so a test that
 * needs either has to use `change` or `moveWithin`, or do that step itself.
 */
const set =
  (name: string, changes: NodeChanges): Edit =>
  (graph) =>
    graph.updateNode(find(graph, name).id, changes);
/**
 * Changes a layer of the instance `Shown`, not of the component `Card`. The search starts at the
 * instance because both have a `Back` and a `Front`.
 */
const inCard =
  (name: string, changes: NodeChanges): Edit =>
  (graph) =>
    change(graph, layerNamed(graph, find(graph, 'Shown').id, name), changes);
/**
 * Adds to `Row` unless told otherwise. That frame has auto layout, so two such edits also give a
 * frame whose layers have yet to be arranged together.
 */
const add =
  (name: string, into = 'Row'): Edit =>
  (graph) =>
    graph.createNode('ELLIPSE', find(graph, into).id, { name });
const copy =
  (name: string): Edit =>
  (graph) => {
    // Everything but the identity and the place in the tree is taken over, and that includes
    // `source`. The copy therefore claims the same record in the file as the `Box`, and when both
    // devices do this, three layers claim it.
    const { id: _id, childIds: _childIds, parentId, ...fields } = find(graph, 'Box');
    graph.createNode('RECTANGLE', parentId ?? '', { ...fields, name });
  };

/**
 * Only the parent changes here. A test that cares where the layer lies in its new parent sets the
 * position in a further step.
 */
const move =
  (name: string, into: string): Edit =>
  (each) =>
    each.reparentNode(find(each, name).id, find(each, into).id);
const remove =
  (name: string): Edit =>
  (each) =>
    each.deleteNode(find(each, name).id);

/** Like the editor does it: nothing moves. */
const group =
  (...names: string[]): Edit =>
  (each) => {
    const layers = names.map((name) => find(each, name));
    // The group is made without a place or size. It goes to the parent of the first layer named,
    // so the layers given are expected to lie beside each other.
    const made = each.createNode('GROUP', layers[0].parentId ?? '', { name: 'Group' });
    for (const { id } of layers) each.reparentNode(id, made.id);
    // The box of a group follows from what lies in it, so it can be fitted only after all layers
    // have come in. For `One` and `Two` it then starts at 100, 100, and the layers keep their
    // absolute places.
    computeGroupFit(each, [made.id]);
  };
/**
 * Moves a layer as a user would, with the groups brought up to date. The fit gets the identifier
 * of what was moved, which may be a layer in a group, a group itself or a layer with no group
 * around it.
 */
const moveWithin =
  (name: string, dx: number): Edit =>
  (each) => {
    const { id, x } = find(each, name);
    each.updateNode(id, { x: x + dx });
    computeGroupFit(each, [id]);
  };
const ungroup: Edit = (each) => {
  const made = find(each, 'Group');
  // The places are worked out before anything is moved, as plain numbers. With the group at 100,
  // 100 and `Two` at 100, 100 within it, `Two` goes to 200, 200 on the page. The plain sum holds
  // for a group that is not turned, and these edits start from such a one.
  const layers = each.getChildren(made.id).map(({ id, x, y }) => ({ id, x: made.x + x, y: made.y + y }));
  for (const { id, ...place } of layers) {
    each.reparentNode(id, made.parentId ?? '');
    each.updateNode(id, place);
  }
  // Comes last, once the group is empty. Deleted earlier, it would take its layers along.
  each.deleteNode(made.id);
};
/**
 * Gives absolute positions, so that places can be compared even when a layer has another parent on
 * each side.
 */
const placesOf = (each: SceneGraph, ...names: string[]) =>
  names.map((name) => {
    const { x, y } = each.getAbsolutePosition(find(each, name).id);
    return [x, y];
  });

/**
 * The design that most tests start from. It is built while the module loads and is not edited
 * after it was saved; tests work on what they read from its bytes. Its objects serve just for
 * identifiers later, as `size.id` does.
 */
const graph = new SceneGraph();
const [page] = graph.getPages();
const card = graph.createNode('COMPONENT', page.id, { name: 'Card' });
for (const name of ['Back', 'Front']) graph.createNode('RECTANGLE', card.id, { name });
// The instance is made after both layers of the component, so it has a `Back` and a `Front` from
// the start. Tests that put something into a component later call `syncInstancesTogether` where
// the instances must have it before the file is saved.
graph.createInstance(card.id, page.id, { name: 'Shown' });
const row = graph.createNode('FRAME', page.id, { name: 'Row', layoutMode: 'HORIZONTAL' });
graph.createNode('RECTANGLE', row.id, { name: 'Box', width: 10 });
// Three squares of 50 on a diagonal, with x equal to y, that do not touch. A box around `One` and
// `Two` runs from 100 to 250, and a wrong shift shows at once in the numbers.
for (const [name, x] of [
  ['One', 100],
  ['Two', 200],
  ['Three', 300],
] as const)
  graph.createNode('RECTANGLE', page.id, { name, x, y: x, width: 50, height: 50 });
const theme = graph.createCollection('Theme');
/**
 * The 1 is what later tests expect wherever no device has given `Size` another value, for instance
 * in a mode that was just added.
 */
const size = graph.createVariable('Size', 'FLOAT', theme.id, 1);
/**
 * Both this file and the next one hold the same design. Joins start from `saved`, except in the
 * test about the hidden page, which needs the bytes of the first save.
 */
const base = await serializeDesign(graph);
// As devices have it after the first save.
const saved = await serializeDesign(readDesign(base).graph);

// The columns are the title, the own edit, the other edit and the fields expected at each path.
// Three rules show here. Different fields both survive, and for the same field the own value wins,
// so x is 1 and not 2. A deletion gives way to work the other device did on the deleted layer or
// in it: removing `Row` while `Box` moves leaves both. A change within an instance likewise keeps
// the component's layer, which itself stays at opacity 1.
test.each<[string, Edit, Edit, Record<string, Partial<DesignNode>>]>([
  [
    'another field',
    set('Box', { opacity: 0.5, x: 1 }),
    set('Box', { x: 2, width: 70 }),
    { Box: { opacity: 0.5, x: 1, width: 70 } },
  ],
  ['a new layer in the same frame', add('Own'), add('Other'), { Own: {}, Other: {}, Box: {} }],
  ['a copy that got the same identifier', copy('Own'), copy('Other'), { Own: {}, Other: {}, Box: {} }],
  ['the end of what it lies in', set('Box', { x: 3 }), remove('Row'), { Row: {}, Box: { x: 3 } }],
  ['a change of what it deletes', remove('Box'), set('Box', { opacity: 0.5 }), { 'Row/Box': { opacity: 0.5 } }],
  ['a move across while it goes down', moveWithin('One', 7), set('One', { y: 9 }), { One: { x: 107, y: 9 } }],
  ['turning what it moves', moveWithin('One', 7), set('One', { rotation: 90 }), { One: { x: 107, rotation: 90 } }],
  [
    'turning what it makes wider',
    set('One', { width: 90 }),
    set('One', { rotation: 90 }),
    { One: { width: 90, rotation: 90 } },
  ],
  [
    'mirroring what it turns',
    set('One', { rotation: 30 }),
    set('One', { flipX: true }),
    { One: { rotation: expect.closeTo(30) } },
  ],
  [
    'turning what it mirrors',
    set('One', { flipX: true }),
    set('One', { rotation: 30 }),
    { One: { rotation: expect.closeTo(30) } },
  ],
  ['a move of what it adds to', add('Own', 'Card'), set('Card', { x: 40 }), { 'Card/Own': { x: 0 }, Card: { x: 40 } }],
  ['a move of what it deletes from', remove('Card/Back'), set('Card', { x: 40 }), { Card: { x: 40 } }],
  ['a change of the frame that it deletes', remove('Row'), set('Row', { opacity: 0.5 }), { 'Row/Box': {} }],
  ['work beside others in what it deletes', remove('Card'), set('Card/Back', { opacity: 0.5 }), { 'Card/Front': {} }],
  ['a new layer in what it deletes', remove('Row'), add('Other'), { 'Row/Other': {} }],
  ['a move into what it deletes', remove('Row'), move('Card', 'Row'), { 'Row/Card/Back': {} }],
  [
    'a change in an instance of what it deletes',
    remove('Card/Back'),
    inCard('Back', { opacity: 0.5 }),
    { 'Card/Back': { opacity: 1 }, 'Shown/Back': { opacity: 0.5 } },
  ],
  [
    'the end of what it changes in an instance',
    inCard('Back', { opacity: 0.5 }),
    remove('Card/Back'),
    { 'Card/Back': { opacity: 1 }, 'Shown/Back': { opacity: 0.5 } },
  ],
  [
    'the lock and the mask of its component',
    (each) => each.createInstance(find(each, 'Card').id, find(each, 'Page 1').id, { name: 'New' }),
    set('Card', { locked: true, isMask: true, horizontalConstraint: 'STRETCH' }),
    { Card: { locked: true }, New: { locked: false, isMask: false, horizontalConstraint: 'MIN' } },
  ],
  [
    'another layer in the same instance',
    inCard('Back', { opacity: 0.5 }),
    inCard('Front', { opacity: 0.25 }),
    { 'Shown/Back': { opacity: 0.5 }, 'Shown/Front': { opacity: 0.25 } },
  ],
])('an edit that began before %s had come stands on top of that', async (_, own, other, expected) => {
  // The own edit is passed first and the order is not swapped here, since several rows expect
  // something that depends on who is on top.
  const { graph: both } = await joined(saved, own, other);
  // Fields that are not named are not compared. An empty object thus asks for nothing but the
  // layer being there.
  for (const [name, fields] of Object.entries(expected)) expect(find(both, name)).toMatchObject(fields);
});

// The optional last column prepares the design before it is saved, so both devices start with that
// group. Returning an array in the second row is just a way to run two edits in one expression.
test.each<[string, Edit, Edit, Edit?]>([
  ['were grouped at one device and moved at the other', group('One', 'Two'), moveWithin('One', 30)],
  ['both have grouped', group('One', 'Two'), (each) => [group('Two', 'Three')(each), moveWithin('Two', 5)(each)]],
  ['lie in a group in which both have moved some', moveWithin('One', -20), moveWithin('Two', 30), group('One', 'Two')],
  ['lie in a group that one has moved', moveWithin('Group', 40), moveWithin('Two', 30), group('One', 'Two')],
  ['one has moved in their group, and the other one out of it', moveWithin('Group', 40), ungroup, group('One', 'Two')],
])('layers that %s lie where both have put them', async (_, own, other, prepare = () => {}) => {
  const { graph: start } = readDesign(saved);
  prepare(start);
  const file = await serializeDesign(start);
  const places = (each: SceneGraph) => placesOf(each, 'One', 'Two', 'Three').flat();
  // Three readings of the same file: untouched, with the own edit alone and with the other edit
  // alone. They give the places from which the expected sum is made.
  const [from, here, there] = [[], [own], [other]].map((edits: Edit[]) => {
    const { graph: each } = readDesign(file);
    for (const edit of edits) edit(each);
    return places(each);
  });
  // Both shifts add up. With the group moved by 40 and `Two` moved by 30 in it, `Two` goes from
  // 200 to 240 here and 230 there, so 240 + 230 - 200 = 270 is expected. `One` was moved by the
  // group alone and gets 140 + 100 - 100 = 140.
  const expected = from.map((place, k) => here[k] + there[k] - place);
  // A sum does not depend on the order, so the result has to be the same whichever device is on
  // top.
  for (const sides of [
    [own, other],
    [other, own],
  ]) {
    const { graph: both } = await joined(file, sides[0], sides[1]);
    // Compared in whole units, so that small fractions from fitting and saving do not matter.
    expect(places(both).map((place) => Math.round(place))).toEqual(expected.map((place) => Math.round(place)));
  }
});

test.each<[string, Edit]>([
  ['moved', moveWithin('Group', 40)],
  ['turned', set('Group', { rotation: 30 })],
])('a group that one device has %s goes there with all that comes into it or out of it elsewhere', async (_, place) => {
  const { graph: start } = readDesign(saved);
  group('One', 'Two')(start);
  const file = await serializeDesign(start);
  // The new layer reaches 10 beyond the left edge of the group. The fit must therefore change the
  // group's own box, while the other device changes the place of that same group.
  const addLeft: Edit = (each) => {
    each.createNode('ELLIPSE', find(each, 'Group').id, { name: 'New', x: -10, y: 10, width: 20, height: 20 });
    computeGroupFit(each, [find(each, 'Group').id]);
  };
  // What is expected comes from doing both on one graph. The group is placed first, so `New` goes
  // in by the coordinates of the moved or turned group and has to come out there after the join
  // too.
  const { graph: expected } = readDesign(file);
  place(expected);
  addLeft(expected);
  // `expected` still has its group, but it serves for the ungrouped case as well: just the
  // absolute places of `One` and `Two` are compared, and these have to follow the move or the turn
  // although the group is dissolved on the other side.
  for (const [edit, names] of [
    [addLeft, ['One', 'Two', 'New']],
    [ungroup, ['One', 'Two']],
  ] as const)
    for (const sides of [
      [edit, place],
      [place, edit],
    ]) {
      const { graph: both } = await joined(file, sides[0], sides[1]);
      const places = placesOf(expected, ...names).flat();
      // Turning by 30 degrees gives fractions, so places need to agree closely and not to the last
      // digit.
      expect(placesOf(both, ...names).flat()).toEqual(places.map((each) => expect.closeTo(each)));
    }
});

test.each<[string, Edit, (both: SceneGraph) => DesignNode]>([
  ['a frame', move('One', 'Row'), (both) => find(both, 'Row/One')],
  ['another page', move('One', 'Page 2'), (both) => find(both, 'Page 2/One')],
])('a layer that is put into %s while it comes into a group lies there', async (_, own, found) => {
  const { graph: start } = readDesign(saved);
  // The page is added before the file is saved. It is thus known to both devices, and moving a
  // layer to it is the one change under test.
  start.addPage('Page 2');
  const file = await serializeDesign(start);
  for (const edits of [
    [own, group('One', 'Two')],
    [group('One', 'Two'), own],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    // Compares the full list of layers with that name, so it also fails if `One` is there twice,
    // once in its new home and once in the group.
    expect([...both.getAllNodes()].filter(({ name }) => name === 'One')).toEqual([found(both)]);
    // The group stays for the layer that is left, and losing `One` must not shift `Two`.
    expect(placesOf(both, 'Group/Two')).toEqual([[200, 200]]);
  }
});

/**
 * Puts layers into a new frame without moving them on the page. The frame gets the x of the first
 * layer, which is then taken off each x: `One` and `Two` go from 100 and 200 to 0 and 100 in a
 * frame at 100. Only x is converted.
 */
const wrap =
  (name: string, ...names: string[]): Edit =>
  (each) => {
    const layers = names.map((layer) => find(each, layer));
    const { id } = each.createNode('FRAME', layers[0].parentId ?? '', { name, x: layers[0].x, fills: [] });
    for (const layer of layers) {
      each.reparentNode(layer.id, id);
      each.updateNode(layer.id, { x: layer.x - layers[0].x });
    }
  };

// Of two new frames the own one gets the layers. Against a group the frame wins in either order,
// which the last two pairs check.
test('layers that both devices put into a new frame leave no empty one behind', async () => {
  for (const edits of [
    [wrap('Own', 'One', 'Two'), wrap('Other', 'One', 'Two')],
    [wrap('Own', 'One', 'Two'), group('One', 'Two')],
    [group('One', 'Two'), wrap('Own', 'One', 'Two')],
  ]) {
    const { graph: both } = await joined(saved, edits[0], edits[1]);
    const names = both.getChildren(find(both, 'Page 1').id).map(({ name }) => name);
    expect(names.filter((name) => /Own|Other|Group/.test(name))).toEqual(['Own']);
    // Exactly two children means both layers arrived and no emptied frame or group was left inside
    // this one, where the check on the page's children would not see it.
    expect(both.getChildren(find(both, 'Own').id)).toHaveLength(2);
  }
});

// One device dissolves the group and the other one moves it into a frame. Its layers take the
// place of the group in that frame, below `Three`, and keep their absolute positions in both
// orders.
test('what one device takes out of a group comes into the frame that another one has put around that', async () => {
  const { graph: start } = readDesign(saved);
  group('One', 'Two')(start);
  const file = await serializeDesign(start);
  for (const edits of [
    [ungroup, wrap('Frame', 'Group', 'Three')],
    [wrap('Frame', 'Group', 'Three'), ungroup],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    const { id } = find(both, 'Page 1/Frame');
    expect(both.getChildren(id).map(({ name }) => name)).toEqual(['One', 'Two', 'Three']);
    expect(placesOf(both, 'One', 'Two', 'Three')).toEqual(placesOf(start, 'One', 'Two', 'Three'));
  }
});

test('a layer lies in its new frame as it was put there, though auto layout has moved it on another device', async () => {
  // Does by hand what auto layout would do: `First` is 40 wide, so `Box` goes to x 40. The edits
  // work on a plain graph in which nothing is arranged by itself.
  const addBefore: Edit = (each) => {
    each.createNode('RECTANGLE', find(each, 'Row').id, { name: 'First', width: 40 });
    set('Box', { x: 40 })(each);
  };
  for (const edits of [
    [addBefore, wrap('Frame', 'Box')],
    [wrap('Frame', 'Box'), addBefore],
  ]) {
    const { graph: both, frames } = await joined(saved, edits[0], edits[1]);
    // The frame was made around `Box` when that lay at x 0. The 40 from the other device is a
    // place in `Row` and would be wrong inside the new frame.
    expect(find(both, 'Row/Frame/Box').x).toBe(0);
    // Frames to be laid out are named by `source.id`, their identifier in the file, and not by the
    // identifier of the layer in the graph.
    expect(frames).toContain(find(both, 'Row').source.id);
  }
});

test('what both devices move to other frames or pages lies where the own one has put it', async () => {
  const { graph: start } = readDesign(saved);
  group('One', 'Two')(start);
  start.addPage('Page 2');
  const file = await serializeDesign(start);
  // The other device moves the group to another parent and also shifts it by 70. That shift
  // belongs to the place in `Card`, so it must not be added once the own move to `Page 2` has won.
  const moveAway: Edit = (each) => {
    const { x } = find(each, 'Group');
    move('Group', 'Card')(each);
    set('Group', { x: x - 70 })(each);
  };
  const { graph: both } = await joined(file, move('Group', 'Page 2'), moveAway);
  expect(placesOf(both, 'Page 2/Group/One')).toEqual([[100, 100]]);
});

test('a group is gone once it was deleted, though somebody has taken a layer out of it meanwhile', async () => {
  const { graph: start } = readDesign(saved);
  group('One', 'Two')(start);
  const file = await serializeDesign(start);
  const deleteTwo: Edit = (each) => {
    remove('Group/Two')(each);
    // With `Two` gone the group has to shrink around `One`. This changes the group on that device,
    // yet such a fit is no reason to keep a group that the other device deletes.
    computeGroupFit(each, [find(each, 'Group').id]);
  };
  for (const edits of [
    [remove('Group'), deleteTwo],
    [deleteTwo, remove('Group')],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    // `One` goes as well, though the device that took out `Two` still had it. Deleting the group
    // meant everything in it.
    expect([...both.getAllNodes()].filter(({ name }) => /^(Group|One|Two)$/.test(name))).toEqual([]);
  }
  // When the group is just moved, it survives with what is left: `One` follows from 100 to 140,
  // and `Two` stays deleted.
  const { graph: moved } = await joined(file, deleteTwo, set('Group', { x: 140 }));
  expect(placesOf(moved, 'Group/One')).toEqual([[140, 100]]);
});

test('variables keep their values in all modes, wherever these were made or named', async () => {
  const { graph: start } = readDesign(saved);
  const [{ id, modes }] = start.variableCollections.values();
  const dark = start.createMode(id, 'Dark') ?? '';
  const file = await serializeDesign(start);
  // Adds the variable again under its own identifier with one value replaced. The values of the
  // other modes are copied along, as they would be lost otherwise.
  const setValue = (each: SceneGraph, modeId: string, value: number) => {
    const [variable] = each.variables.values();
    each.addVariable({ ...variable, valuesByMode: { ...variable.valuesByMode, [modeId]: value } });
  };
  const { graph: both } = await joined(
    file,
    (each) => {
      each.renameMode(id, dark, 'Night');
      setValue(each, dark, 2);
    },
    (each) => {
      // `Wide` is made before this device changes any value, so it starts out from `Size` being 1.
      // Giving the first mode a 3 afterwards must not reach it.
      each.createMode(id, 'Wide');
      each.setDefaultMode(id, dark);
      setValue(each, modes[0].modeId, 3);
    },
  );
  const [collection] = both.variableCollections.values();
  // The default mode comes first in the list. Choosing `Dark` on one device therefore puts it
  // ahead of `Mode 1`, with the name `Night` that it got on the other one.
  expect(collection).toMatchObject({
    defaultModeId: dark,
    modes: [{ name: 'Night' }, { name: 'Mode 1' }, { name: 'Wide' }],
  });
  expect(collection.modes.map(({ modeId }) => both.resolveVariable(size.id, modeId))).toEqual([2, 3, 1]);
});

test('a mode that one device deletes and another one renames keeps the values of all variables, and the layers in it', async () => {
  const { graph: start } = readDesign(saved);
  const [{ id }] = start.variableCollections.values();
  const gap = start.createVariable('Gap', 'FLOAT', id, 5);
  const dark = start.createMode(id, 'Dark') ?? '';
  const setIn = (each: SceneGraph, modeId: string, name: string, value: number) => {
    const variable = [...each.variables.values()].find((known) => known.name === name);
    if (variable) each.addVariable({ ...variable, valuesByMode: { ...variable.valuesByMode, [modeId]: value } });
  };
  setIn(start, dark, 'Gap', 7);
  start.updateNode(find(start, 'Row').id, { variableModes: { [id]: dark } });
  const file = await serializeDesign(start);
  // Works on variables after the mode is gone, so neither the 6 for `Gap` nor the new variable
  // says anything about the deleted mode. The join has to fill that in.
  const removeMode: Edit = (each) => {
    each.removeMode(id, dark);
    setIn(each, each.getActiveModeId(id), 'Gap', 6);
    each.createVariable('New', 'FLOAT', id, 8);
  };
  const renameMode: Edit = (each) => {
    each.renameMode(id, dark, 'Night');
    setIn(each, dark, 'Size', 2);
  };
  for (const edits of [
    [removeMode, renameMode],
    [renameMode, removeMode],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    const valuesOf = (name: string) => {
      const variable = [...both.variables.values()].find((each) => each.name === name);
      return [...both.variableCollections.values()][0].modes.map(({ modeId }) => variable?.valuesByMode[modeId]);
    };
    // The rename brings the mode back with all that belongs to it. `Gap` has its new 6 and in the
    // old mode its former 7, while `New` never had a value for that mode and gets its 8 there too.
    expect(['Size', 'Gap', 'New'].map(valuesOf)).toEqual([
      [1, 2],
      [6, 7],
      [8, 8],
    ]);
    expect(find(both, 'Row').variableModes).toEqual({ [id]: dark });
    expect(both.variables.has(gap.id)).toBe(true);
  }
});

/**
 * These edits take the first collection or variable they find. That fits the prepared designs,
 * which have one collection and in which `Size` was made first.
 */
const removeCollection: Edit = (each) => each.removeCollection([...each.variableCollections.keys()][0]);
/**
 * Adding a collection under an identifier that is already known replaces it, so this is a rename.
 */
const renameCollection: Edit = (each) => {
  const [collection] = each.variableCollections.values();
  each.addCollection({ ...collection, name: 'Sizes' });
};
const addVariable: Edit = (each) => each.createVariable('New', 'FLOAT', [...each.variableCollections.keys()][0], 5);
const removeVariable: Edit = (each) => each.removeVariable([...each.variables.keys()][0]);
const renameVariable: Edit = (each) => {
  const [variable] = each.variables.values();
  each.addVariable({ ...variable, name: 'Large' });
};

test.each<[string, Edit, Edit]>([
  ['a collection that one device deletes while another one renames it', removeCollection, renameCollection],
  ['a collection that one device deletes while another one adds to it', removeCollection, addVariable],
  ['a variable that one device deletes while another one renames it', removeVariable, renameVariable],
])('layers follow %s', async (_, removeIt, changeIt) => {
  const { graph: start } = readDesign(saved);
  const [{ id }] = start.variableCollections.values();
  const dark = start.createMode(id, 'Dark') ?? '';
  start.updateNode(find(start, 'Row').id, { variableModes: { [id]: dark } });
  // The binding below names its target as `fills/0/color`, so the layer needs a first fill before
  // it can be made.
  start.updateNode(find(start, 'Two').id, { fills: [{ ...solid(1, 0, 0), blendMode: 'NORMAL' }] });
  const [variable] = start.variables.keys();
  const hue = start.createVariable('Hue', 'COLOR', id, { r: 1, g: 0, b: 0, a: 1 });
  start.bindVariable(find(start, 'One').id, 'opacity', variable);
  start.bindVariable(find(start, 'Two').id, 'fills/0/color', hue.id);
  const file = await serializeDesign(start);
  // The deleting device also moves `One`. Its version of that layer thus has a new x but no
  // binding any more, and the join must take the first without the second.
  const removeAndMove: Edit = (each) => {
    removeIt(each);
    set('One', { x: 130 })(each);
  };
  for (const edits of [
    [removeAndMove, changeIt],
    [changeIt, removeAndMove],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    const nameOf = (each: string) => both.variables.get(each)?.name;
    // The row must name the surviving collection and no other. Comparing with the full list of
    // keys also fails if a second copy of the collection was made.
    expect(Object.keys(find(both, 'Row').variableModes)).toEqual([...both.variableCollections.keys()]);
    expect(find(both, 'One')).toMatchObject({ x: 130, boundVariables: { opacity: expect.any(String) } });
    // Either name will do, as one row of the table renames the variable to `Large` and the others
    // leave it as `Size`.
    expect(nameOf(find(both, 'One').boundVariables.opacity)).toMatch(/Size|Large/);
    expect(nameOf(find(both, 'Two').boundVariables['fills/0/color'])).toBe('Hue');
  }
});

// Here the layer that used the variable has let go of it, so nothing speaks for keeping `Hue`, and
// its deletion holds in both orders.
test('a layer has the paint that one device gives it while another one deletes the variable of its colour', async () => {
  const { graph: start } = readDesign(saved);
  const [{ id }] = start.variableCollections.values();
  const hue = start.createVariable('Hue', 'COLOR', id, { r: 1, g: 0, b: 0, a: 1 });
  start.updateNode(find(start, 'Two').id, { fills: [{ ...solid(1, 0, 0), blendMode: 'NORMAL' }] });
  start.bindVariable(find(start, 'Two').id, 'fills/0/color', hue.id);
  const file = await serializeDesign(start);
  const removeHue: Edit = (each) =>
    each.removeVariable([...each.variables.values()].find(({ name }) => name === 'Hue')?.id ?? '');
  const paint: Edit = (each) => {
    const two = find(each, 'Two');
    // The binding is taken off before the new fill is set, since the blue is meant as a colour of
    // its own and not as a value of the variable.
    each.unbindVariable(two.id, 'fills/0/color');
    each.updateNode(two.id, { fills: [solid(0, 0, 1)] });
  };
  for (const edits of [
    [removeHue, paint],
    [paint, removeHue],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    expect(find(both, 'Two').fills).toMatchObject([{ color: { r: 0, g: 0, b: 1 } }]);
    expect([...both.variables.values()].map(({ name }) => name)).not.toContain('Hue');
  }
});

test('a layer in an instance follows no variable that another device has deleted meanwhile', async () => {
  const bind: Edit = (each) => {
    const { id } = layerNamed(each, find(each, 'Shown').id, 'Back');
    each.bindVariable(id, 'width', [...each.variables.keys()][0]);
    // The whole set of bindings is marked as an override, which makes the new one belong to the
    // instance and not to the component.
    markInstanceOverrides(each, id, ['boundVariables']);
  };
  for (const edits of [
    [bind, removeVariable],
    [removeVariable, bind],
  ]) {
    const { graph: both } = await joined(saved, edits[0], edits[1]);
    // Binding a layer to a variable is not a change of that variable. Unlike a rename it does not
    // bring the variable back, so the binding has to go instead.
    expect([...both.variables.values()]).toEqual([]);
    expect(find(both, 'Shown/Back').boundVariables).toEqual({});
  }
});

test('a copy of a layer keeps what a variable gave it that another device has deleted meanwhile', async () => {
  const { graph: start } = readDesign(saved);
  const [size] = start.variables.keys();
  start.bindVariable(find(start, 'Box').id, 'width', size);
  const file = await serializeDesign(start);
  const copyBox: Edit = (each) => each.cloneTree(find(each, 'Box').id, find(each, 'Row').id, { name: 'Copy' });
  for (const edits of [
    [copyBox, removeVariable],
    [removeVariable, copyBox],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    expect([...both.variables.values()]).toEqual([]);
    // The 1 is the value of `Size`. Both layers keep it as a plain width once the variable is
    // gone, and do not fall back to the 10 that `Box` was made with. The copy has to lose its
    // binding too, though the deleting device never knew it.
    for (const name of ['Box', 'Copy']) expect(find(both, name)).toMatchObject({ width: 1, boundVariables: {} });
  }
});

test('a deleted collection stays away, though nothing else lay on the hidden page of its file', async () => {
  const removeAll: Edit = (each) => {
    for (const id of each.variableCollections.keys()) each.removeCollection(id);
    // The argument makes `getPages` give internal pages too. Deleting these as well leaves nothing
    // on that device that would still mention the collection.
    for (const { id, internalOnly } of each.getPages(true)) if (internalOnly) each.deleteNode(id);
  };
  for (const edits of [
    [removeAll, set('One', { x: 130 })],
    [set('One', { x: 130 }), removeAll],
  ]) {
    // As it was first saved, without what its next save says of that page.
    const { graph: both } = await joined(base, edits[0], edits[1]);
    expect([...both.variableCollections.values()]).toEqual([]);
  }
});

// Choosing a mode is a change of the layer and not of the collection. The opacity set in the same
// step has to survive, while the choice goes with the collection it points to.
test('a collection is gone once it was deleted, though a layer has chosen one of its modes meanwhile', async () => {
  const chooseMode: Edit = (each) => {
    const [{ id, defaultModeId }] = each.variableCollections.values();
    each.updateNode(find(each, 'Row').id, { opacity: 0.5, variableModes: { [id]: defaultModeId } });
  };
  for (const edits of [
    [removeCollection, chooseMode],
    [chooseMode, removeCollection],
  ]) {
    const { graph: both } = await joined(saved, edits[0], edits[1]);
    expect([...both.variableCollections.values()]).toEqual([]);
    expect(find(both, 'Row')).toMatchObject({ opacity: 0.5, variableModes: {} });
  }
});

// The new mode is a change of the collection, so it stays, but it is not taken as work on the
// variable and does not bring that back.
test('a variable is gone once it was deleted, though its collection got another mode meanwhile', async () => {
  const addMode: Edit = (each) => each.createMode([...each.variableCollections.keys()][0], 'Dark');
  for (const edits of [
    [removeVariable, addMode],
    [addMode, removeVariable],
  ]) {
    const { graph: both } = await joined(saved, edits[0], edits[1]);
    expect([...both.variables.values()]).toEqual([]);
    expect([...both.variableCollections.values()]).toMatchObject([{ modes: [{}, { name: 'Dark' }] }]);
  }
});

test('variants have a value for each property of their set, wherever these and those were made', async () => {
  const { graph: start } = readDesign(saved);
  const set = start.createNode('COMPONENT_SET', start.getPages()[0].id, { name: 'Set' });
  const addProperty =
    (name: string, defaultValue: string): Edit =>
    (each) => {
      const { id, componentPropertyDefinitions } = find(each, 'Set');
      // The identifier follows from the length of the name: `Style` gives 1:905 and `Size` gives
      // 1:904. So the two differ, and an edit that is run again uses the same one.
      const added = {
        id: `1:${900 + name.length}`,
        name,
        type: 'VARIANT',
        defaultValue,
        variantOptions: [defaultValue],
      };
      each.updateNode(id, { componentPropertyDefinitions: [...componentPropertyDefinitions, added as never] });
      // Reaches the variants that this device knows. One that the other device adds meanwhile gets
      // no value here, and the join has to supply it.
      for (const variant of each.getChildren(id)) setValues(each, variant, { [name]: defaultValue });
    };
  // Keeps values and name in step: the new values go over the old ones, and the name of the
  // variant is made anew from all of them. Setting one without the other would leave a variant
  // whose name says something else.
  const setValues = (each: SceneGraph, { id, componentPropertyValues }: DesignNode, values: Record<string, string>) => {
    const all = { ...componentPropertyValues, ...values };
    each.updateNode(id, { componentPropertyValues: all, name: formatVariantName(all) });
  };
  const addVariant =
    (Style: string): Edit =>
    (each) =>
      setValues(each, each.createNode('COMPONENT', find(each, 'Set').id, { componentPropertyValues: {} }), { Style });
  addVariant('Plain')(start);
  start.updateNode(set.id, { name: 'Set' });
  // Saved while the variant already has a value for `Style` but the set does not define such a
  // property. The last part of the test starts from this file.
  const bare = await serializeDesign(start);
  addProperty('Style', 'Plain')(start);
  const file = await serializeDesign(start);
  // Within this test `change` and `set` are not the helpers of the same names above: the one is
  // the edit that renames a variant and adds `Bold`, the other is the component set.
  const change: Edit = (each) => {
    setValues(each, find(each, 'Set/Style=Plain'), { Style: 'Thin' });
    addVariant('Bold')(each);
  };
  for (const edits of [
    [change, addProperty('Size', 'L')],
    [addProperty('Size', 'L'), change],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    // `Bold` was made on a device that knows no `Size`, and still it gets the default `L`. The
    // renamed variant keeps `Thin` and gets the same addition in its name.
    expect(both.getChildren(find(both, 'Set').id)).toMatchObject(
      ['Thin', 'Bold'].map((Style) => ({
        name: `Style=${Style}, Size=L`,
        componentPropertyValues: { Style, Size: 'L' },
      })),
    );
  }
  // The first property names the variants.
  for (const edits of [
    [addVariant('Bold'), addProperty('Size', 'L')],
    [addProperty('Size', 'L'), addVariant('Bold')],
  ]) {
    const { graph: both } = await joined(bare, edits[0], edits[1]);
    expect(both.getChildren(find(both, 'Set').id).at(-1)).toMatchObject({
      name: 'Size=L',
      componentPropertyValues: { Size: 'L' },
    });
  }
});

test('a property that a page has made is called the same in each of its files', async () => {
  const { graph: page } = readDesign(saved);
  const [first, second] = ['First', 'Second'].map((name) => {
    return { id: newPropertyId(), name, type: 'TEXT', defaultValue: 'Hi' } as const;
  });
  // Saves the same page again with other definitions and tells what these are called once the file
  // is read. Working on one graph throughout is the point: the names have to be stable from save
  // to save.
  const idsWith = async (...componentPropertyDefinitions: readonly (typeof first)[]) => {
    page.updateNode(find(page, 'Card').id, { componentPropertyDefinitions });
    const { graph: opened } = readDesign(await serializeDesign(page));
    return find(opened, 'Card').componentPropertyDefinitions.map(({ id }) => id);
  };
  const [, id] = await idsWith(first, second);
  // The second property now stands first and alone, but has to keep the name it had as the second
  // of two. A name made from its position would change.
  expect(await idsWith(second)).toEqual([id]);
});

test('a new layer lies where it was made, though another device has moved one that lay beside it', async () => {
  const toFront: Edit = (each) => {
    const { id, parentId } = find(each, 'Card');
    // The page has six layers, so 9 lies beyond the end and puts the card on top of all.
    each.reorderChild(id, parentId ?? '', 9);
  };
  const addBelowThree: Edit = (each) => {
    const { parentId } = find(each, 'Three');
    const made = each.createNode('ELLIPSE', parentId ?? '', { name: 'New' });
    // The new layer starts at index 6, at the end. Index 5 is that of `Three`, so it comes right
    // below this one.
    each.reorderChild(made.id, parentId ?? '', 5);
  };
  for (const edits of [
    [toFront, addBelowThree],
    [addBelowThree, toFront],
  ]) {
    const { graph: both } = await joined(saved, edits[0], edits[1]);
    const names = both.getChildren(both.getPages()[0].id).map(({ name }) => name);
    // The new layer stays between `Two` and `Three`, although its index goes from 5 to 4 because
    // the card has left the start of the list. What counts is its neighbours, not the number.
    expect(names).toEqual(['Shown', 'Row', 'One', 'Two', 'New', 'Three', 'Card']);
  }
});

test('what one device sends behind all others stays there, though another device adds a layer on top', async () => {
  const { graph: start } = readDesign(saved);
  for (const name of ['Low', 'High']) add(name)(start);
  // `Box` is taken out so that `Low` and `High` are the only layers, and index 0 means below both
  // of them.
  remove('Row/Box')(start);
  const file = await serializeDesign(start);
  const toBack: Edit = (each) => each.reorderChild(find(each, 'High').id, find(each, 'Row').id, 0);
  for (const edits of [
    [toBack, add('New')],
    [add('New'), toBack],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    // Both wishes hold at once: `High` is at the very bottom and `New` at the very top, with `Low`
    // between them.
    expect(both.getChildren(find(both, 'Row').id).map(({ name }) => name)).toEqual(['High', 'Low', 'New']);
  }
});

// Only `Two` is sent to the back, and the group made of `One` and `Two` elsewhere goes there as a
// whole. The order given to a layer passes on to the group that takes its place.
test('a group lies behind all others once another device has sent its layers there', async () => {
  const toBack: Edit = (each) => {
    const { id, parentId } = find(each, 'Two');
    each.reorderChild(id, parentId ?? '', 0);
  };
  for (const edits of [
    [toBack, group('One', 'Two')],
    [group('One', 'Two'), toBack],
  ]) {
    const { graph: both } = await joined(saved, edits[0], edits[1]);
    expect(both.getChildren(both.getPages()[0].id)[0].name).toBe('Group');
  }
});

test('layers lie above each other as one device has ordered them, though another one takes them elsewhere', async () => {
  const putAt =
    (name: string, index: number): Edit =>
    (each) =>
      each.reorderChild(find(each, name).id, find(each, name).parentId ?? '', index);
  const { graph: start } = readDesign(saved);
  start.createNode('FRAME', start.getPages()[0].id, { name: 'Board' });
  for (const name of ['Low', 'Middle', 'High']) add(name, 'Board')(start);
  const file = await serializeDesign(start);
  wrap('Frame', 'Board/Middle', 'Board/High')(start);
  // The same design in two stages: `file` has three layers directly on the board, and here two of
  // them already lie in a frame. The table below uses one to put layers into a frame and the other
  // to take them out.
  const framed = await serializeDesign(start);
  const unframe: Edit = (each) => {
    // `High` goes first because both are put at index 1. `Middle` then takes that index and pushes
    // `High` up, which gives `Low`, `Middle`, `High` again.
    for (const name of ['High', 'Middle']) {
      move(`Board/Frame/${name}`, 'Board')(each);
      putAt(`Board/${name}`, 1)(each);
    }
    remove('Board/Frame')(each);
  };
  // In the first row `Low` is sent to the top while all three go into a frame, so the new order
  // has to hold within it. In the second row the frame goes below `Low` while it is dissolved, so
  // its two layers must come out below `Low`.
  for (const [from, order, take, names] of [
    [file, putAt('Board/Low', 3), wrap('Frame', 'Board/Low', 'Board/Middle', 'Board/High'), ['Middle', 'High', 'Low']],
    [framed, putAt('Board/Frame', 0), unframe, ['Middle', 'High', 'Low']],
  ] as const)
    for (const edits of [
      [order, take],
      [take, order],
    ]) {
      const { graph: both } = await joined(from, edits[0], edits[1]);
      // Looks into the frame if the joined board has one, and otherwise at the board itself, since
      // one row ends with a frame and the other without.
      const { id } =
        both.getChildren(find(both, 'Board').id).find(({ name }) => name === 'Frame') ?? find(both, 'Board');
      expect(both.getChildren(id).map(({ name }) => name)).toEqual(names);
    }
});

test('variants that both devices add to a set below all others lie below each other', async () => {
  const { graph: start } = readDesign(saved);
  const { id } = start.createNode('COMPONENT_SET', start.getPages()[0].id, { name: 'Set', width: 100, height: 60 });
  const addVariant =
    (name: string, y: number): Edit =>
    (each) => {
      each.createNode('COMPONENT', find(each, 'Set').id, { name, x: 10, y, width: 80, height: 40 });
      // Leaves 10 below a variant that is 40 high. Added at 60, it makes the set 110 high on
      // either device.
      each.updateNode(find(each, 'Set').id, { height: y + 50 });
    };
  start.createNode('COMPONENT', id, { name: 'Old', x: 10, y: 10, width: 80, height: 40 });
  const file = await serializeDesign(start);
  const { graph: both } = await joined(file, addVariant('Own', 60), addVariant('Other', 60));
  // Both variants were put at 60, so one has to make way. The other device's stays there, the own
  // one moves down by 50, its height and the gap of 10, to 110, and the set grows by the same 50
  // from 110 to 160.
  expect(find(both, 'Set').height).toBe(160);
  expect(['Old', 'Other', 'Own'].map((name) => find(both, `Set/${name}`).y)).toEqual([10, 60, 110]);
});

test('a component to which both devices add a variant comes into one set with both, and these are told apart', async () => {
  // Each device runs this for itself, so it makes a set and a property of its own around the same
  // `Card`. The join has to see that the two sets mean the same thing.
  const addVariant: Edit = (each) => {
    const { id, parentId } = find(each, 'Card');
    const property = { id: newPropertyId(), name: 'Kind', type: 'VARIANT', defaultValue: 'Default' } as const;
    const set = each.createNode('COMPONENT_SET', parentId ?? '', {
      name: 'Set',
      height: 260,
      componentPropertyDefinitions: [{ ...property, variantOptions: ['Default', 'Variant2'] }],
    });
    each.reparentNode(id, set.id);
    for (const [variant, Kind, y] of [
      [id, 'Default', 20],
      [each.createNode('COMPONENT', set.id).id, 'Variant2', 140],
    ] as const)
      each.updateNode(variant, { name: `Kind=${Kind}`, componentPropertyValues: { Kind }, y, height: 100 });
  };
  const { graph: both } = await joined(saved, addVariant, addVariant);
  const sets = [...both.getAllNodes()].filter(({ type }) => type === 'COMPONENT_SET');
  // One set and one property are left. It is 380 high, as the third variant needs its 100 and a
  // gap of 20 on top of the 260 that both had.
  expect(sets).toMatchObject([{ height: 380, componentPropertyDefinitions: [{ name: 'Kind' }] }]);
  // `Card` exists once, as it is the same component on both sides. The second `Variant2` gets the
  // next free number and goes 120 further down, from 140 to 260.
  expect(both.getChildren(sets[0].id)).toMatchObject([
    { name: 'Kind=Default', y: 20 },
    { name: 'Kind=Variant2', y: 140 },
    { name: 'Kind=Variant3', y: 260 },
  ]);
});

test('variants that both devices add to a set whose names alone told them apart are told apart', async () => {
  const { graph: start } = readDesign(saved);
  const { id } = start.createNode('COMPONENT_SET', start.getPages()[0].id, { name: 'Set' });
  // Just the variant speaks of `Kind` here; the set has no definition of it. Both devices add that
  // definition along with their variant, and one of them has to be enough.
  start.createNode('COMPONENT', id, { name: 'Kind=Plain', componentPropertyValues: { Kind: 'Plain' } });
  const addVariant: Edit = (each) => {
    const { id } = find(each, 'Set');
    const property = { id: newPropertyId(), name: 'Kind', type: 'VARIANT', defaultValue: 'Plain' } as const;
    each.updateNode(id, {
      componentPropertyDefinitions: [{ ...property, variantOptions: ['Plain', 'Variant2'] }],
    });
    each.createNode('COMPONENT', id, { name: 'Kind=Variant2', componentPropertyValues: { Kind: 'Variant2' } });
  };
  const { graph: both } = await joined(await serializeDesign(start), addVariant, addVariant);
  expect(find(both, 'Set').componentPropertyDefinitions).toHaveLength(1);
  const names = both.getChildren(find(both, 'Set').id).map(({ name }) => name);
  expect(names).toEqual(['Kind=Plain', 'Kind=Variant2', 'Kind=Variant3']);
});

test('what both devices group the same way is one group', async () => {
  const { graph: both } = await joined(saved, group('One', 'Two'), group('One', 'Two'));
  // The two groups hold the same layers, so making both would leave one of them empty or nest
  // them. The places show that the layers were not shifted twice.
  expect([...both.getAllNodes()].filter(({ type }) => type === 'GROUP')).toHaveLength(1);
  expect(placesOf(both, 'Group/One', 'Group/Two').flat()).toEqual([100, 100, 200, 200]);
});

/**
 * Gives no name, and the new instance goes by that of its component. This is why it is looked up
 * as `Row/Card` below.
 */
const showCard: Edit = (each) => each.createInstance(find(each, 'Card').id, find(each, 'Row').id);

test.each<[string, Edit, string, Partial<DesignNode>]>([
  ['makes', showCard, 'Row/Card', { type: 'INSTANCE' }],
  ['changes', inCard('Back', { opacity: 0.5 }), 'Shown/Back', { opacity: 0.5 }],
  ['moves', set('Shown', { x: 70 }), 'Shown', { x: 70 }],
])('an instance that one device %s while another one deletes its component is there without that', async (...row) => {
  const [, edit, name, fields] = row;
  for (const edits of [
    [edit, remove('Card')],
    [remove('Card'), edit],
  ]) {
    const { graph: both } = await joined(saved, edits[0], edits[1]);
    // The path starts at the page, so that an instance is found which really lies there.
    expect(find(both, `Page 1/${name}`)).toMatchObject(fields);
    // `Shown` keeps its layers even in the rows that never touched them, although the component
    // they came from was deleted.
    expect(layerNamed(both, find(both, 'Shown').id, 'Front')).toBeDefined();
    expect(both.getChildren(both.getPages()[0].id).map(({ type }) => type)).not.toContain('COMPONENT');
  }
});

// Adding to the component is work on the component itself, so here it stays on the page. Making or
// changing an instance, as in the test above, does not have that effect.
test('a component that one device deletes while another one adds to it is there, and its instances show that', async () => {
  for (const edits of [
    [remove('Card'), add('New', 'Card')],
    [add('New', 'Card'), remove('Card')],
  ]) {
    const { graph: both } = await joined(saved, edits[0], edits[1]);
    expect(find(both, 'Page 1/Card').type).toBe('COMPONENT');
    // A layer in an instance names the layer in the component that it stands for. The new one
    // needs this link, or later changes in the component would not find it.
    expect(find(both, 'Page 1/Shown/New').componentId).toBe(find(both, 'Page 1/Card/New').id);
  }
});

// The second row goes one level deeper: `Inner` is an instance within the component `List`, and
// `Lists` is an instance of that. Detaching `Inner` changes what the layers in `Lists` stand for.
test.each([
  ['', 'Page 1/Shown'],
  [' of a component', 'Page 1/List/Inner'],
])(
  'what one device changes in an instance%s is in the frame that another one has made of that',
  async (_, detached) => {
    const { graph: start } = readDesign(saved);
    const list = start.createNode('COMPONENT', start.getPages()[0].id, { name: 'List' });
    start.createInstance(find(start, 'Card').id, list.id, { name: 'Inner' });
    start.createInstance(list.id, start.getPages()[0].id, { name: 'Lists' });
    const file = await serializeDesign(start);
    const detach: Edit = (each) => each.detachInstance(find(each, detached).id);
    const edit: Edit = (each) => {
      inCard('Back', { opacity: 0.5 })(each);
      change(each, find(each, 'Lists/Front'), { opacity: 0.25 });
    };
    for (const edits of [
      [detach, edit],
      [edit, detach],
    ]) {
      const { graph: both } = await joined(file, edits[0], edits[1]);
      expect(find(both, detached).type).toBe('FRAME');
      // The last value is a check the other way: nobody changed `Lists/Back`, so it has to stay at
      // 1 and must not pick up the 0.5 of the layer with the same name in `Shown`.
      expect(['Shown/Back', 'Lists/Front', 'Lists/Back'].map((name) => find(both, name).opacity)).toEqual([
        0.5, 0.25, 1,
      ]);
    }
  },
);

test('an instance that shows another component in one has the size of that after a change elsewhere', async () => {
  const { graph: start } = readDesign(saved);
  const [{ id: pageId }] = start.getPages();
  // `Dot` becomes 20 and `Star` 80 on each side, so a size that was left over from the former
  // component is easy to tell.
  const [dot, star] = ['Dot', 'Star'].map((name, k) =>
    start.createNode('COMPONENT', pageId, { name, width: 20 + 60 * k, height: 20 + 60 * k }),
  );
  start.createInstance(dot.id, find(start, 'Card').id, { name: 'Inner' });
  // `Shown` was made when the card had no `Inner`. Without this step the instance would have none,
  // and the swap below would find nothing to swap.
  start.syncInstancesTogether([find(start, 'Card').id]);
  const file = await serializeDesign(start);
  const swap: Edit = (each) => {
    const inner = layerNamed(each, find(each, 'Shown').id, 'Inner');
    each.swapInstanceComponent(inner.id, find(each, 'Star').id, { keepName: true });
  };
  // The third and fourth pair change the same instance on both devices, while the first two leave
  // it alone on the other side.
  for (const edits of [
    [swap, add('Other')],
    [add('Other'), swap],
    [swap, inCard('Front', { opacity: 0.5 })],
    [inCard('Front', { opacity: 0.5 }), swap],
  ]) {
    const { graph: both, frames } = await joined(file, edits[0], edits[1]);
    layOutJoined(both, frames);
    expect(layerNamed(both, find(both, 'Shown').id, 'Inner')).toMatchObject({ width: star.width, height: star.height });
  }
});

test.each<[string, Edit]>([
  ['another size', set('Card', { width: 150, height: 90 })],
  ['auto layout', set('Card', { layoutMode: 'HORIZONTAL' })],
  ['a layer more', add('Other', 'Card')],
  ['a longer text', set('Card/Label', { text: 'Much longer than before', width: 300 })],
])('an instance is gone once it was deleted, though its component got %s elsewhere', async (_, edit) => {
  const { graph: start } = readDesign(saved);
  start.createNode('TEXT', find(start, 'Card').id, { name: 'Label', text: 'Go' });
  start.syncInstancesTogether([find(start, 'Card').id]);
  // The instance gets a text of its own, so there is an override in it when it is deleted. Neither
  // that nor the change of the component may bring it back.
  change(start, layerNamed(start, find(start, 'Shown').id, 'Label'), { text: 'Stay', width: 30 });
  const file = await serializeDesign(start);
  // The sync writes the change of the component into `Shown` as well. On this device the instance
  // thus differs from the common file, but merely because it follows its component, which does not
  // count against the deletion.
  const changeAll: Edit = (each) => {
    edit(each);
    each.syncInstancesTogether([find(each, 'Card').id]);
  };
  for (const edits of [
    [changeAll, remove('Shown')],
    [remove('Shown'), changeAll],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    expect([...both.getAllNodes()].map(({ name }) => name)).not.toContain('Shown');
  }
});

test('what was changed in an instance within another one outlasts the component of that', async () => {
  const { graph: start } = readDesign(saved);
  const dot = start.createNode('COMPONENT', start.getPages()[0].id, { name: 'Dot' });
  start.createNode('RECTANGLE', dot.id, { name: 'Core' });
  const home = find(start, 'Card').id;
  start.createInstance(dot.id, home, { name: 'Inner' });
  // The card overrides its nested instance too. So three opacities compete for the same layer: its
  // default in `Dot`, this 0.25 from the card and the 0.5 set in `Shown`, which has to win even
  // without the card.
  change(start, find(start, 'Card/Inner/Core'), { opacity: 0.25 });
  start.syncInstancesTogether([home]);
  const file = await serializeDesign(start);
  for (const edits of [
    [inCard('Core', { opacity: 0.5 }), remove('Card')],
    [remove('Card'), inCard('Core', { opacity: 0.5 })],
  ]) {
    const { graph: both } = await joined(file, edits[0], edits[1]);
    expect(find(both, 'Page 1/Shown/Core')).toMatchObject({ opacity: 0.5 });
  }
});

/**
 * Swaps the instance itself or, if a layer is named, one within it. The sync afterwards takes a
 * swap made in `Bar` to the instances of `Bar`. Keeping the name lets the tests find the layer
 * again.
 */
const swapIn =
  (instance: string, layer?: string): Edit =>
  (each) => {
    const { id } = find(each, instance);
    each.swapInstanceComponent(layer ? layerNamed(each, id, layer).id : id, find(each, 'Bold').id, { keepName: true });
    each.syncInstancesTogether([find(each, 'Bar').id]);
  };
/**
 * Changes three kinds of layers: a text, a frame within another frame and the content of a nested
 * instance. Each has to find its counterpart in the other component.
 */
const editButton =
  (instance: string): Edit =>
  (each) => {
    const { id } = find(each, instance);
    change(each, layerNamed(each, id, 'Go'), { text: 'Stay' });
    change(each, layerNamed(each, id, 'Slot'), { opacity: 0.5, width: 70 });
    change(each, layerNamed(each, id, 'Core'), { opacity: 0.25 });
  };

test.each<[string, Edit, string, Edit?]>([
  ['it', swapIn('Alone'), 'Alone'],
  ['an instance in it', swapIn('Shown', 'Button'), 'Shown'],
  ['an instance in its component', swapIn('Bar/Button'), 'Shown'],
  [
    'an instance in the component of a new one',
    swapIn('Bar/Button'),
    'New',
    (each) => each.createInstance(find(each, 'Bar').id, find(each, 'Page 1').id, { name: 'New' }),
  ],
])('what was changed in an instance stays though %s shows another component elsewhere', async (...row) => {
  const [, swap, name, make = () => {}] = row;
  const start = new SceneGraph();
  const [{ id: pageId }] = start.getPages();
  const icon = start.createNode('COMPONENT', pageId, { name: 'Icon' });
  start.createNode('RECTANGLE', icon.id, { name: 'Core' });
  // Both components are built alike, but their texts are called `Go` and `Buy`. The change of a
  // text therefore has to go over by what the layer is and where it lies, as the names do not
  // match.
  for (const [variant, label] of [
    ['Plain', 'Go'],
    ['Bold', 'Buy'],
  ]) {
    const { id } = start.createNode('COMPONENT', pageId, { name: variant });
    start.createNode('TEXT', id, { name: label, text: label });
    start.createInstance(icon.id, id);
    start.createNode('FRAME', start.createNode('FRAME', id, { name: 'Foot' }).id, { name: 'Slot', width: 20 });
  }
  const plain = find(start, 'Plain').id;
  const bar = start.createNode('COMPONENT', pageId, { name: 'Bar' });
  start.createInstance(plain, bar.id, { name: 'Button' });
  start.createInstance(plain, pageId, { name: 'Alone' });
  start.createInstance(bar.id, pageId, { name: 'Shown' });
  const edit: Edit = (each) => {
    // Runs on the editing device alone. The instance `New` of the last row is thus unknown where
    // the swap is made.
    make(each);
    editButton(name)(each);
  };
  const file = await serializeDesign(start);
  for (const edits of [
    [swap, edit],
    [edit, swap],
  ]) {
    const { graph: both, frames } = await joined(file, edits[0], edits[1]);
    layOutJoined(both, frames);
    const { id } = find(both, name);
    // The layer is looked up by the name it has in `Bold`, which proves the swap came through, and
    // has the text that was typed while it still showed `Plain`.
    expect(layerNamed(both, id, 'Buy')).toMatchObject({ text: 'Stay' });
    expect(layerNamed(both, id, 'Slot')).toMatchObject({ opacity: 0.5, width: 70 });
    expect(layerNamed(both, id, 'Core')).toMatchObject({ opacity: 0.25 });
  }
});

test('a line that one device turns and another one mirrors stays in its place', async () => {
  const file = await serializeDesign(readDesign(await serializeDesign(createRichDocument().graph)).graph);
  const { x, y } = find(readDesign(file).graph, 'Page 1/Line');
  const line =
    (changes: Partial<DesignNode>): Edit =>
    (each) =>
      change(each, find(each, 'Page 1/Line'), changes);
  // Turning and mirroring each change how the place of the line is written down. Taking one from
  // either side without working out the place anew would move it.
  const { graph } = await joined(file, line({ rotation: 100 }), line({ flipX: true }));
  const lies = { x: expect.closeTo(x), y: expect.closeTo(y), rotation: expect.closeTo(100), flipX: true };
  expect(find(graph, 'Page 1/Line')).toMatchObject(lies);
});

test('frames that were moved into each other stay two versions', async () => {
  // Each move is fine alone, but together `Card` would lie in `Row` and `Row` in `Card`, with
  // neither on the page. `joined` is asynchronous, so the failure arrives as a rejection.
  await expect(joined(saved, move('Card', 'Row'), move('Row', 'Card'))).rejects.toThrow();
});

test('frames in which both have changed something have yet to be laid out', async () => {
  const { frames } = await joined(saved, add('Own'), add('Other'));
  const { graph: known } = readDesign(saved);
  // Both additions went into the row, and neither device has arranged it with both layers. The
  // last check shows the contrast: a change elsewhere leaves the list empty.
  expect(frames).toEqual([find(known, 'Row').source.id]);
  expect((await joined(saved, add('Own'), set('Row', { itemSpacing: 20 }))).frames).toEqual(frames);
  expect((await joined(saved, add('Own'), set('Card', { x: 9 }))).frames).toEqual([]);
});

test('a text has yet to be measured once one device has changed its words and the other one its letters', async () => {
  const { graph: start } = readDesign(saved);
  start.createNode('TEXT', find(start, 'Page 1').id, { name: 'Text', text: 'Go', width: 20 });
  const file = await serializeDesign(start);
  const { graph: both, frames } = await joined(
    file,
    set('Text', { text: 'Go on', width: 40 }),
    set('Text', { fontSize: 30, width: 50 }),
  );
  expect(find(both, 'Text')).toMatchObject({ text: 'Go on', fontSize: 30 });
  // The list can name texts as well as frames. Neither 40 nor 50 is the width of the longer words
  // in the larger letters, so it has to be measured anew.
  expect(frames).toEqual([find(both, 'Text').source.id]);
});

test('a frame is laid out as its variable says, though another device has given that its value', async () => {
  await loadLayoutEngine();
  const setGap = (each: SceneGraph, modeId: string, value: number) => {
    const [variable] = each.variables.values();
    each.addVariable({ ...variable, valuesByMode: { ...variable.valuesByMode, [modeId]: value } });
  };
  const modesOf = (each: SceneGraph) => [...each.variableCollections.values()][0];
  const addList: Edit = (each) => {
    const list = each.createNode('FRAME', find(each, 'Page 1').id, { name: 'List', layoutMode: 'HORIZONTAL' });
    each.createNode('RECTANGLE', list.id, { name: 'First', width: 10 });
    // 11 is the width of `First` plus the gap of 1 that `Size` gives at the start. Layout results
    // are written by hand here, as a device would have saved them.
    each.createNode('RECTANGLE', list.id, { name: 'Second', x: 11, width: 10 });
    each.bindVariable(list.id, 'itemSpacing', [...each.variables.keys()][0]);
  };
  const { graph: start } = readDesign(saved);
  addList(start);
  const dark = start.createMode(modesOf(start).id, 'Dark') ?? '';
  setGap(start, dark, 30);
  const file = await serializeDesign(start);
  // Each of these two edits saves what its own device would show: a gap of 20 puts `Second` at 30,
  // a gap of 30 puts it at 40.
  const widen: Edit = (each) => {
    setGap(each, modesOf(each).defaultModeId, 20);
    each.updateNode(find(each, 'List').id, { itemSpacing: 20 });
    each.updateNode(find(each, 'List/Second').id, { x: 30 });
  };
  const darken: Edit = (each) => {
    each.addCollection({ ...modesOf(each), defaultModeId: dark });
    each.updateNode(find(each, 'List').id, { itemSpacing: 30 });
    each.updateNode(find(each, 'List/Second').id, { x: 40 });
  };
  // Goes on with the same graph after `file` was saved. Now both modes say 30, so switching the
  // default changes nothing that can be seen, and a layout is needed just because the other device
  // changes the value.
  setGap(start, modesOf(start).defaultModeId, 30);
  start.updateNode(find(start, 'List').id, { itemSpacing: 30 });
  start.updateNode(find(start, 'List/Second').id, { x: 40 });
  const alike = await serializeDesign(start);
  const chooseDark: Edit = (each) => each.addCollection({ ...modesOf(each), defaultModeId: dark });
  // The first row adds a list made for a gap of 1 where that becomes 20: 10 + 20 = 30. In the
  // second one the default goes to the dark mode, whose 30 wins over the new 20: 40. In the third
  // one that mode gets 44 elsewhere: 10 + 44 = 54.
  for (const [from, one, another, x] of [
    [saved, (each: SceneGraph) => setGap(each, modesOf(each).defaultModeId, 20), addList, 30],
    [file, widen, darken, 40],
    [alike, (each: SceneGraph) => setGap(each, dark, 44), chooseDark, 54],
  ] as const)
    for (const [own, other] of [
      [one, another],
      [another, one],
    ]) {
      const { graph: both, frames } = await joined(from, own, other);
      layOutJoined(both, frames);
      expect(find(both, 'List/Second').x).toBe(x);
    }
});

test('what one device puts into the slot of an instance lies there as another one arranges the slot in its component', async () => {
  await loadLayoutEngine();
  const made = readDesign(await serializeDesign(createRichDocument().graph)).graph;
  const file = await serializeDesign(made);
  const arrange: Edit = (each) => {
    each.updateNode(find(each, 'Page 1/Section/Button/Style=Plain/Slot').id, { layoutMode: 'HORIZONTAL' });
    // Takes the new layout of the slot to the instances, so this device also changes the very slot
    // into which the other one puts a layer.
    each.syncInstancesTogether([find(each, 'Page 1/Section/Button/Style=Plain').id]);
  };
  for (const edits of [
    [fillSlot, arrange],
    [arrange, fillSlot],
  ]) {
    const { graph: both, frames } = await joined(file, edits[0], edits[1]);
    layOutJoined(both, frames);
    const { x, y } = layerNamed(both, both.rootId, 'New');
    // `New` was made at 300, 200. Lying right after `Filler` at the top shows that the layout of
    // the component now rules the slot in the instance.
    expect([x, y]).toEqual([layerNamed(both, both.rootId, 'Filler').width, 0]);
  }
});

test('what one device puts into the slot of an instance that another one changes or removes stays two versions', async () => {
  const file = await serializeDesign(readDesign(await serializeDesign(createRichDocument().graph)).graph);
  const paint: Edit = (each) =>
    each.updateNode(layerNamed(each, find(each, 'Page 1/Group/Style=Plain').id, 'Filler').id, {
      fills: [solid(0, 1, 0)],
    });
  const removeSlot: Edit = (each) => {
    const component = find(each, 'Page 1/Section/Button/Style=Plain');
    each.deleteNode(layerNamed(each, component.id, 'Slot').id);
    each.syncInstancesTogether([component.id]);
  };
  // Painting `Filler` touches content that the other device has claimed for the instance, and
  // removing the slot takes away the place it lies in. Neither has one right answer, so the join
  // refuses in both orders.
  for (const edit of [paint, removeSlot]) {
    await expect(joined(file, edit, fillSlot)).rejects.toThrow();
    await expect(joined(file, fillSlot, edit)).rejects.toThrow();
  }
});

test('what is added to the slot of an instance stays as another device opens and saves the design', async () => {
  const { graph: open } = readDesign(await serializeDesign(createRichDocument().graph));
  const component = find(open, 'Page 1/Section/Button/Style=Plain');
  for (const name of ['One', 'Two']) {
    open.createInstance(component.id, open.getPages()[0].id, { name });
    putIntoSlot(open, name, 'Known');
  }
  const file = await serializeDesign(open);
  const { graph: elsewhere } = readDesign(file);
  const newer = await serializeDesign(elsewhere);
  // Goes on with the graph that wrote `file` and does not read it again, as a device does that has
  // the design open. `joined` starts from a fresh reading on both sides, so it is not used here.
  putIntoSlot(open, 'One', 'New');
  const edited = await serializeDesign(open);
  const { graph: both } = readDesign(figEditsOnTop(file, edited, newer).bytes);
  expect(both.getChildren(find(both, 'One/Slot').id).map(({ name }) => name)).toEqual(['Filler', 'Known', 'New']);

  // Older pages give what lies in a slot another name.
  const { id, source } = find(elsewhere, 'One/Slot');
  // Without its identifier the slot is saved under a new one. The join can then no longer tell
  // that it is the same slot, and has to refuse rather than guess.
  elsewhere.updateNode(id, { source: { ...source, id: null } });
  const renamed = await serializeDesign(elsewhere);
  expect(() => figEditsOnTop(file, edited, renamed)).toThrow();
});

/**
 * Defined below the tests that use it. That works because they read it when they run, after the
 * whole module has been loaded.
 */
const fillSlot: Edit = (each) => putIntoSlot(each, 'Page 1/Group/Style=Plain', 'New');

function putIntoSlot(each: SceneGraph, instance: string, name: string): void {
  const place = getSlotEditContext(each, find(each, `${instance}/Slot`).id);
  // If the layer cannot be edited as a slot, nothing is added. A test would then notice by the
  // missing layer.
  if (place.kind !== 'slot') return;
  // Has to come before the new layer: it makes the content of the slot the instance's own, and
  // `place.frame` is where the layer then goes.
  claimSlotContent(each, place);
  each.createNode('RECTANGLE', place.frame.id, { name, x: 300, y: 200 });
}

/** Each finds the same layer in every copy of a design. */
const edits: readonly ((graph: SceneGraph, layer: DesignNode, name: string) => unknown)[] = [
  (each, layer, name) => change(each, layer, { name }),
  (each, layer) => change(each, layer, { fills: [{ ...solid(0, 1, 0), blendMode: 'NORMAL' }] }),
  (each, layer) => change(each, layer, { x: layer.x + 30 }),
  (each, layer) => each.deleteNode(layer.id),
  (each, layer, name) => each.createNode('RECTANGLE', layer.parentId ?? '', { name }),
];

test.each([12, 17, 21, 33, 34, 40])(
  'two edits among components within each other come out as one after the other (design %i)',
  async (seed) => {
    // The same seed gives the same design and the same choices in each run, so a design that fails
    // can be looked at again by its number.
    const chance = createChance(seed);
    const file = await serializeDesign(createRandomDesign(seed));
    const layersOf = (each: SceneGraph) => layersBelow(each, each.getPages()[0].id);
    const place = () => chance.whole(0, layersOf(readDesign(file).graph).length - 1);
    const [own, other] = ['Own', 'Other'].map((name): Edit => {
      // Chosen once, outside the edit that is returned. Each edit runs twice, on `expected` and in
      // `joined`, and has to do the same thing both times.
      const [edit, at] = [chance.pick(edits), place()];
      return (each) => {
        // The index is looked up in a fresh reading of the file and not in the graph at hand,
        // where the first edit may have added or removed layers. The identifier then leads to the
        // same layer there, if it still exists.
        const layer = layersOf(readDesign(file).graph)[at];
        const known = each.getNode(layer.id);
        if (known) edit(each, known, name);
        const components = [...each.getAllNodes()].filter(({ type }) => type === 'COMPONENT').map(({ id }) => id);
        // One round may carry a change just one level further when components lie within each
        // other. As many rounds as there are components are enough for the longest chain of them.
        for (const _ of components) each.syncInstancesTogether(components);
      };
    });
    const { graph: expected } = readDesign(file);
    // The other edit comes first and the own one second, which is the order that the join has to
    // imitate.
    other(expected);
    own(expected);
    const { graph: both } = await joined(file, own, other);
    // Saved and read once more, so that both designs have been through a file and differences that
    // come from saving alone do not show up.
    const inFiles = readDesign(await serializeDesign(expected)).graph;
    expect(designDifferences(inFiles, both).filter((each) => !each.includes(': derived'))).toEqual([]);
  },
);
