/*
 * Checks on small scene graphs what `resizedLayers` gives for a typed width or height, and how
 * `placeInFrame` leads a typed place back to a layer's own fields. `resizedLayers` takes the graph
 * and the layers, then the side and its length, and gives pairs of an id and changes. Apart from
 * the ratio test, which reads the first pair, the tests hand the changes to the editor and look at
 * the nodes afterwards, so that its layout, syncing and undo count as well. Where
 * `loadLayoutEngine` is needed, it is awaited before the graph is built.
 */
import { expect, test } from 'vitest';
import { createEditor, createGraphPreview, type Editor } from '#design/editor';
import { type DesignNode, getNodeSpace, SceneGraph } from '#design/scene';
import { stroke } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { placeInFrame } from './placeInFrame';
import { resizedLayers } from './resizedLayers';

test('the layers of an instance follow a typed width, its own or that of its frame, and go on following their component while it is there', async () => {
  await loadLayoutEngine();
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const scale = { horizontalConstraint: 'SCALE' } as const;
  const component = graph.createNode('COMPONENT', pageId, { width: 100, height: 100 });
  const dot = graph.createNode('ELLIPSE', component.id, { x: 10, width: 40, strokes: [stroke(2)], ...scale });
  const frame = graph.createNode('FRAME', pageId, { width: 200, height: 100 });
  const alone = graph.createInstance(component.id, pageId);
  const framed = graph.createInstance(component.id, frame.id, { ...scale });
  const editor = createEditor({ graph });
  // `createInstance` may give null. Nothing is resized then, and the expectations below fail
  // instead of this helper.
  const widen = (node: DesignNode | null, width: number) => {
    for (const [id, changes] of resizedLayers(graph, node ? [node] : [])(['width', width]))
      editor.updateNodeWithUndo(id, changes);
  };
  // Both ways widen by 1.5: the instance itself from 100 to 150, and the frame from 200 to 300
  // with an instance that scales in it. So one expectation serves both: x 10 becomes 15 and width
  // 40 becomes 60, while the stroke keeps its weight of 2.
  widen(alone, 150);
  widen(frame, 300);
  // Fetched once and compared to the end, so later changes have to reach these same node objects.
  const layers = [alone, framed].map((instance) => graph.getChildren(instance?.id ?? '')[0]);
  const isWider = { x: 15, width: 60, strokes: [{ weight: 2 }] };
  expect(layers).toMatchObject([isWider, isWider]);
  // The component's layer gets narrower, and the instances keep their factor: 20 * 1.5 = 30. The
  // stroke arrives as it is.
  editor.updateNodeWithUndo(dot.id, { strokes: [stroke(3)], width: 20 });
  // Instances don't follow within the call. A timer's turn lets the queued work run before the
  // check.
  await new Promise((resolve) => setTimeout(resolve));
  const hasFollowed = { x: 15, width: 30, strokes: [{ weight: 3 }] };
  expect(layers).toMatchObject([hasFollowed, hasFollowed]);
  graph.deleteNode(component.id);
  // With the component gone, the layers scale from what they have now: twice as wide makes x 15
  // into 30 and width 30 into 60.
  widen(alone, 300);
  widen(frame, 600);
  const isStillWider = { x: 30, width: 60, strokes: [{ weight: 3 }] };
  expect(layers).toMatchObject([isStillWider, isStillWider]);
  // Takes back the last update, which came from the frame, so only the framed layer is looked at.
  editor.undoAction();
  expect(layers[1]).toMatchObject(hasFollowed);
});

test.each([
  ['follows its component in height', null, 160],
  ['keeps both sides if it keeps its ratio', { x: 1, y: 1 }, 150],
])('an instance that was made wider, alone or with the frame around it, %s', async (_, targetAspectRatio, height) => {
  await loadLayoutEngine();
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const component = graph.createNode('COMPONENT', pageId, { width: 100, height: 100, targetAspectRatio });
  const frame = graph.createNode('FRAME', pageId, { width: 200, height: 100 });
  const [alone, framed] = [pageId, frame.id].map((id) =>
    graph.createInstance(component.id, id, { horizontalConstraint: 'SCALE' }),
  );
  const editor = createEditor({ graph });
  // The instance alone and the one in the frame both get 150 wide, in a single undo step.
  editor.recordStep('Resize', () => {
    for (const [id, changes] of resizedLayers(graph, graph.getNodes([alone?.id ?? '']))(['width', 150]))
      editor.updateNodeWithUndo(id, changes);
    for (const [id, changes] of resizedLayers(graph, [frame])(['width', 300])) editor.updateNodeWithUndo(id, changes);
  });
  // Only the height changes in the component. An instance without a ratio takes the 160; with 1 to
  // 1 it stays at 150 by 150, as taking the height would break the ratio or the typed width.
  editor.updateNodeWithUndo(component.id, { height: 160 });
  await new Promise((resolve) => setTimeout(resolve));
  expect([alone, framed]).toMatchObject([
    { width: 150, height },
    { width: 150, height },
  ]);
});

test.each([
  ['width', 80],
  ['height', 40],
] as const)('a layer that its layout took out of its ratio comes back to it when its %s is typed', (side, length) => {
  const graph = new SceneGraph();
  // 60 by 50 is not 2 to 1. The typed side decides, not the old ones: a width of 80 gives 80 / 2 =
  // 40 in height, and a height of 40 gives 40 * 2 = 80 in width.
  const fields = { width: 60, height: 50, targetAspectRatio: { x: 2, y: 1 } };
  const frame = graph.createNode('FRAME', graph.getPages()[0].id, fields);
  // Nothing is applied here. The first pair has to hold both sides, also the one that nobody
  // typed.
  const [[, changes]] = resizedLayers(graph, [frame])([side, length]);
  expect(changes).toMatchObject({ width: 80, height: 40 });
});

test.each<[string, Partial<DesignNode>]>([
  ['a turned one', { rotation: 30 }],
  ['a mirrored one', { flipX: true, rotation: 120 }],
  ['one in a turned group', {}],
  [
    'a text whose lines break anew',
    { type: 'TEXT', text: 'One two three four', textAutoResize: 'HEIGHT', rotation: 45 },
  ],
])('the first corner of a layer stays where it is when another width is typed: %s', (_, turn) => {
  const graph = new SceneGraph();
  // The group is turned in every case, so the one named after it needs no fields of its own.
  const group = graph.createNode('GROUP', graph.getPages()[0].id, { x: 50, width: 100, height: 60, rotation: 20 });
  const { type = 'RECTANGLE', ...fields } = turn;
  const box = graph.createNode(type, group.id, { width: 100, height: 60, ...fields });
  const editor = createEditor({ graph });
  // The layer's own origin in world coordinates, so that its turn, its mirroring and the group's
  // 20 degrees all count.
  const corner = () => getNodeSpace(graph).toWorld(box, { x: 0, y: 0 });
  const before = corner();
  // Narrower first, then wider, on the same layer. `before` is measured once, so a shift from the
  // first width would still show after the second.
  for (const width of [30, 300]) {
    for (const [id, changes] of resizedLayers(graph, [box])(['width', width])) editor.updateNodeWithUndo(id, changes);
    expect([corner(), box.width]).toEqual([{ x: expect.closeTo(before.x), y: expect.closeTo(before.y) }, width]);
  }
});

test('a place that is typed for a layer in groups is the one in the frame around them, and stays', () => {
  const graph = new SceneGraph();
  const frame = graph.createNode('FRAME', graph.getPages()[0].id, { x: 1000, width: 500, height: 500 });
  const outer = graph.createNode('GROUP', frame.id, { x: 30, y: 40, width: 100, height: 100 });
  const group = graph.createNode('GROUP', outer.id, { x: 10, width: 100, height: 100 });
  // Two boxes, of which the first is moved; the other shows whether its neighbours stay.
  const [box] = [20, 60].map((x) => graph.createNode('RECTANGLE', group.id, { x, width: 40, height: 40 }));
  const editor = createEditor({ graph });
  editor.fitEnclosingGroups([box.id]);
  // The frame's own 1000 doesn't count, only what lies inside it: 30 + 10 + 20 = 60.
  const { x, y } = placeInFrame(graph, box);
  editor.updateNodeWithUndo(box.id, placeInFrame(graph, box).toOwn({ x: 200 }));
  expect(placeInFrame(graph, box)).toMatchObject({ x: 200, y });
  expect(x).toBe(60);
  // The second box still lies at 30 + 10 + 60 = 100, even though the groups around both may have
  // moved with the first.
  expect(graph.getChildren(group.id).map((each) => placeInFrame(graph, each).x)).toEqual([200, 100]);
});

test.each<[string, (editor: Editor, row: DesignNode, column: DesignNode, pull: (width: number) => void) => void]>([
  [
    'stops to lay out, is pulled and moved into a column',
    (editor, row, column, pull) => {
      editor.setLayoutMode(row.id, 'NONE');
      pull(300);
      editor.recordStep('Move', () => editor.reparentNodes([row.id], column.id));
      editor.updateNodeWithUndo(row.id, { layoutPositioning: 'AUTO', layoutAlignSelf: 'STRETCH' });
    },
  ],
  [
    'stops to lay out, is pulled and begins again',
    (editor, row, _, pull) => {
      editor.setLayoutMode(row.id, 'NONE');
      pull(300);
      editor.setLayoutMode(row.id, 'HORIZONTAL');
    },
  ],
  [
    'gets another padding by a slider',
    (editor, row) => {
      const preview = editor.beginNodePreview();
      for (const paddingLeft of [20, 40]) preview.update(row.id, { paddingLeft });
      preview.commit();
    },
  ],
])('the ground and the badge of a row keep to its edges when it %s', async (_, change) => {
  await loadLayoutEngine();
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const editor = createEditor({ graph });
  const column = graph.createNode('FRAME', pageId, { layoutMode: 'VERTICAL', width: 400 });
  const hug = { primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  const row = graph.createNode('FRAME', pageId, { layoutMode: 'HORIZONTAL', ...hug });
  graph.createNode('RECTANGLE', row.id, { width: 120 });
  const free = { layoutPositioning: 'ABSOLUTE' } as const;
  const ground = graph.createNode('RECTANGLE', row.id, { ...free, horizontalConstraint: 'STRETCH' });
  // Held to the far edge: it ends at 100 now and has to end at 120 once the row hugs its 120 wide
  // rectangle.
  const badge = graph.createNode('ELLIPSE', row.id, { ...free, horizontalConstraint: 'MAX', x: 90, width: 10 });
  editor.runLayoutForNode(row.id);
  const pull = (width: number) =>
    editor.recordStep('Resize', () => {
      for (const [id, changes] of resizedLayers(graph, [row])(['width', width])) editor.updateNodeWithUndo(id, changes);
    });
  const edges = () => [row.width, ground.x + ground.width, badge.x + badge.width];
  expect(edges()).toEqual([120, 120, 120]);
  change(editor, row, column, pull);
  // Compared with the row's width as it came out, since each case leads to another one. What
  // counts is that both right edges meet it.
  expect(edges()).toEqual([row.width, row.width, row.width]);
  // Every step is taken back, whatever number a case has made, and the layers inside have to
  // return along with the row.
  while (editor.undo.canUndo) editor.undoAction();
  expect(edges()).toEqual([120, 120, 120]);
});

test('a badge stays at the edge of its hugging button when the group around that gets narrower, and wide again', async () => {
  await loadLayoutEngine();
  const graph = new SceneGraph();
  const editor = createEditor({ graph });
  const group = graph.createNode('GROUP', graph.getPages()[0].id, { width: 300, height: 100 });
  const hug = { primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  const button = graph.createNode('FRAME', group.id, { layoutMode: 'HORIZONTAL', ...hug });
  graph.createNode('RECTANGLE', button.id, { width: 100 });
  const free = { layoutPositioning: 'ABSOLUTE', horizontalConstraint: 'MAX' } as const;
  const badge = graph.createNode('ELLIPSE', button.id, { ...free, x: 90, width: 10 });
  editor.runLayoutForNode(button.id);
  for (const width of [150, 300]) {
    const preview = createGraphPreview(graph);
    // Asks `resizedLayers` anew on every run, as its changes depend on what the graph holds at
    // that moment.
    const resize = () => {
      for (const [id, changes] of resizedLayers(graph, [group])(['width', width]))
        editor.updateNodeWithUndo(id, changes);
    };
    // Runs once as a preview and once for good. If `revert` left something behind, the second run
    // would start from there and the badge would end up elsewhere.
    preview.run(resize);
    preview.revert();
    editor.recordStep('Resize', resize);
    // The button hugs its 100 wide rectangle whatever the group does, so the badge stays at 100 -
    // 10 = 90.
    expect([button.width, badge.x]).toEqual([100, 90]);
  }
});

test('the letters of a text on a path stay on that when another width is typed, also without their font and in an instance', () => {
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const editor = createEditor({ graph });
  const tangent = { x: 0, y: 0 };
  const segments = [{ start: 0, end: 1, tangentStart: tangent, tangentEnd: tangent }];
  const network = { vertices: [tangent, { x: 1, y: 1 }], segments, regions: [] };
  const component = graph.createNode('COMPONENT', pageId, { width: 300, height: 300 });
  const text = graph.createNode('TEXT', component.id, {
    text: 'a',
    fontFamily: 'Unknown',
    textPathData: { network, normalizedSize: { x: 1, y: 1 } },
    textPathBox: { x: 0, y: 0, width: 100, height: 100 },
    derivedTextGlyphs: [{ commandsBlob: new Uint8Array(), x: 50, y: 50, fontSize: 20 }],
  });
  const [shown] = graph.getChildren(graph.createInstance(component.id, pageId)?.id ?? '');
  // The instance's text goes first, while the one in its component is still as it was made.
  for (const each of [shown, text]) {
    for (const [id, changes] of resizedLayers(graph, [each])(['width', 200])) editor.updateNodeWithUndo(id, changes);
    const { x, y } = each.derivedTextGlyphs?.[0] ?? { x: 0, y: 0 };
    // The box doubles from 100 to 200, and the stored letter goes along from x 50 to 100. Its y
    // stays at 50, since only the width was typed.
    expect([each.textPathBox?.width, Math.round(x), Math.round(y)]).toEqual([200, 100, 50]);
  }
});
