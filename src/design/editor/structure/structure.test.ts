/*
 * Tries out the commands that group, frame, mask, lay out, join, flatten, reorder, rename and move
 * layers, mostly on a sample design opened in an editor. A table of commands comes first, then
 * single tests that look at places, sizes, paints, undo steps and drawn pixels. Many of them add
 * plain boxes to the graph, select these, run a command and read the same nodes again, so node
 * objects are expected to stay valid over a change. Where a test awaits `settled`, it does so
 * between a change and the reading of its results, and that order has to stay.
 */
import { expect, test, vi } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import {
  type Constraint,
  type DesignNode,
  getGradientParameters,
  getSizingMode,
  type SceneGraph,
  type Stroke,
} from '#design/scene';
import { layerNamed, packPath, solid } from '#design/scene/testing';
import { drawPixels } from '#platform/drawing/testing';
import type { Editor } from '../core/createEditor';
import { createTestRenderer } from '../testing/createTestRenderer';
import { type CommandScene, openEditor, openRichEditor, settled, stateOf, testCommands } from '../testing/testCommands';

/** Three boxes on the page, each a little further on. */
function addBoxes({ graph, ids }: CommandScene, changes: Partial<DesignNode> = {}): string[] {
  // Their left edges are at 0, 50 and 100, and with a width of 80 neighbours overlap by 30. Two of
  // them span 130 and three span 180, which is where these numbers in later tests come from. Given
  // changes are spread last and win over the defaults.
  return [0, 1, 2].map(
    (k) => graph.createNode('RECTANGLE', ids.pageId, { x: k * 50, width: 80, height: 80, ...changes }).id,
  );
}

/**
 * It lies wholly outside, so it makes a shape 4 larger on each side without covering its fill.
 */
const blueLine: Stroke = { ...solid(0, 0, 1), weight: 4, align: 'OUTSIDE' };
/**
 * Four sides with weights of their own that happen to be equal. Together with a stroke of another
 * weight, this shows whether the sides or the stroke are taken.
 */
const evenBorder = {
  independentStrokeWeights: true,
  borderTopWeight: 4,
  borderRightWeight: 4,
  borderBottomWeight: 4,
  borderLeftWeight: 4,
};

const select = (scene: CommandScene, ...ids: string[]) => scene.editor.select(ids);

// An entry gets a scene and does one thing to it through the editor, since the graph alone would
// bypass the commands under test. Where an entry makes several changes in a row, it returns how
// many they are.
testCommands({
  group: (scene) => {
    select(scene, scene.ids.line, scene.ids.group);
    scene.editor.groupSelected();
  },
  'frame a selection': (scene) => {
    select(scene, scene.ids.list);
    scene.editor.frameSelection();
  },
  'make a component of layers': (scene) => {
    select(scene, scene.ids.vector);
    scene.editor.wrapSelectionInContainer('COMPONENT');
  },
  'lay out frames in a row': ({ editor, ids }) => editor.arrangeInLine([ids.variants, ids.list], 'HORIZONTAL'),
  ungroup: (scene) => {
    select(scene, scene.ids.group);
    scene.editor.ungroupSelected();
  },
  'cut layers out by the lowest of them': (scene) => {
    select(scene, scene.ids.line, scene.ids.group);
    scene.editor.useAsMask();
    // Once the mask is made, the group around both layers is what is selected, and its first child
    // is the lowest layer. That one has to be the mask, whichever id was selected first.
    const [mask, other] = scene.graph.getChildren([...scene.editor.state.selectedIds][0]);
    expect([mask.isMask, other.isMask]).toEqual([true, false]);
  },
  'show a mask again': (scene) => {
    select(scene, scene.ids.star);
    scene.editor.useAsMask();
    expect(scene.editor.hasMaskSelected()).toBe(true);
    // The mask is changed between being made and being shown again, so taking the mask away has to
    // cope with a layer that isn't as it was. With this edit there are three changes, as the
    // returned 3 says.
    scene.editor.updateNodeWithUndo(scene.ids.star, { opacity: 0.5 });
    scene.editor.removeMask();
    return 3;
  },
  'take a frame away': (scene) => {
    select(scene, scene.ids.list, scene.ids.row);
    scene.editor.unframeSelection();
  },
  'cut shapes out of shapes': (scene) => {
    select(scene, scene.ids.star, scene.ids.vector);
    scene.editor.booleanOperationSelected('SUBTRACT');
  },
  flatten: (scene) => {
    select(scene, scene.ids.star, scene.ids.vector);
    scene.editor.flattenSelected();
  },
  'outline strokes': (scene) => {
    select(scene, scene.ids.vector);
    scene.editor.outlineStrokeSelected();
  },
  'move to another page': (scene) => {
    select(scene, scene.ids.row, scene.ids.star);
    scene.editor.moveToPage(scene.otherPageId);
  },
  rename: ({ editor, ids }) => editor.renameNode(ids.list, ' Shelf '),
  'rename many': (scene) => {
    select(scene, scene.ids.list, scene.ids.line);
    // The counter starts from 1 where no start is given, and two letters mean two digits, so the
    // names end in 01 and 02.
    scene.editor.renameSelected({ replacement: 'Layer $nn' });
  },
  'fit groups': ({ editor, graph, ids }) =>
    editor.recordStep('Move', () => {
      // The layer in the union is moved in the graph itself, which is why the groups around it are
      // fitted by a call of their own. Both happen within one recorded step and are undone
      // together.
      const [{ id }] = graph.getChildren(ids.union);
      graph.updateNode(id, { x: 300 });
      editor.fitEnclosingGroups([id]);
    }),
  'to the front': (scene) => {
    select(scene, scene.ids.list, scene.ids.star);
    scene.editor.bringToFront();
  },
  'to the back': (scene) => {
    select(scene, scene.ids.line);
    scene.editor.sendToBack();
  },
  'one forward': (scene) => {
    select(scene, scene.ids.title);
    scene.editor.bringForward();
  },
  'one back': (scene) => {
    select(scene, scene.ids.row);
    scene.editor.sendBackward();
  },
  'reorder children': ({ editor, graph, ids }) =>
    editor.setChildOrder(
      ids.pageId,
      graph
        .getChildren(ids.pageId)
        .map(({ id }) => id)
        .reverse(),
    ),
  'put a layer into another frame': ({ editor, ids }) => editor.reorderChildWithUndo(ids.star, ids.list, 1),
  'put a layer into a row': ({ editor, ids }) => editor.reorderInAutoLayout(ids.line, ids.list, 0),
  hide: ({ editor, ids }) => editor.toggleNodeVisibility(ids.star),
  'hide a layer of an instance': ({ editor, graph, ids }) =>
    editor.toggleNodeVisibility(layerNamed(graph, ids.other, 'Label').id),
  lock: ({ editor, ids }) => editor.toggleNodeLock(ids.star),
  'hide and lock a selection': (scene) => {
    select(scene, scene.ids.list, scene.ids.line);
    scene.editor.toggleVisibility();
    scene.editor.toggleLock();
    // Hiding and locking are two commands, and so two changes to be undone.
    return 2;
  },
  'draw a shape': ({ editor, ids }) => editor.createShape('ELLIPSE', 10, 20, 30, 40, ids.group) && 1,
  'a frame of a preset': ({ editor }) => editor.createFrameFromPreset({ name: 'Phone', width: 390, height: 844 }) && 1,
  'resize a frame to a preset': ({ editor, ids }) => editor.resizeFrameToPreset(ids.list, { width: 390, height: 844 }),
});

// Two ways to lose the auto layout: the button leaves the row, or the row goes and the button
// stays. Both have to end with a button of the same size, though different things change: its
// parent in one case, the frame around it in the other.
test.each<[string, (editor: Editor, row: DesignNode, button: DesignNode) => unknown]>([
  ['is dragged out of it', ({ reparentNodes }, { parentId }, { id }) => reparentNodes([id], parentId ?? '')],
  ['stays without it', ({ unframeSelection }) => unframeSelection()],
])('a button that fills a row or a grid is as large as before once it %s', async (_, leave) => {
  // What fills which side depends on the direction. In a row, growing fills the width and
  // stretching the height, and in a column it is the other way round. With all three modes,
  // neither side can be forgotten.
  for (const layoutMode of ['HORIZONTAL', 'VERTICAL', 'GRID'] as const) {
    const { editor, graph, ids } = openRichEditor();
    const row = graph.createNode('FRAME', ids.pageId, { width: 300, height: 100, layoutMode });
    // By itself the button is as large as its content, a box of 20 by 20. Without being fixed on
    // the way out, it would shrink to that as soon as nothing is left for it to fill.
    const hugs = { layoutMode: 'HORIZONTAL', primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
    const button = graph.createNode('FRAME', row.id, { ...hugs, layoutGrow: 1, layoutAlignSelf: 'STRETCH' });
    graph.createNode('RECTANGLE', button.id, { width: 20, height: 20 });
    editor.updateNodeWithUndo(row.id, { primaryAxisSizing: 'FIXED', counterAxisSizing: 'FIXED', itemSpacing: 1 });
    await settled();
    // This has to hold before the button leaves, or the last check would say nothing about sizes
    // that were filled.
    expect(button).toMatchObject({ width: 300, height: 100 });
    editor.select([row.id]);
    editor.recordStep('Leave', () => leave(editor, row, button));
    await settled();
    expect(button).toMatchObject({ width: 300, height: 100 });
  }
});

test('what an instance shows follows its edges when the frame around it gets the size of a device', () => {
  const { editor, graph, ids } = openRichEditor();
  const { id } = layerNamed(graph, ids.plain, 'Icon');
  // The icon is tied to the right edge in the component, and the instance follows that rule at its
  // own width.
  graph.updateNode(id, { horizontalConstraint: 'MAX' });
  const frame = editor.createShape('FRAME', 2000, 0, 200, 200);
  const shown = graph.createInstance(ids.plain, frame, { horizontalConstraint: 'SCALE' })?.id ?? '';
  // The frame goes from 200 to 160, a fifth less. The instance scales with it and comes to a width
  // of 80, and its icon has to move left with the right edge instead of staying where the
  // component has it.
  editor.resizeFrameToPreset(frame, { width: 160, height: 200 });
  expect([graph.getNode(shown)?.width, layerNamed(graph, shown, 'Icon').x]).toEqual([80, 50]);
});

// Each row gives the component as many parts as it names constraints. Parts with different
// constraints matter, because the new frame has only one constraint in each direction and still
// has to leave the parts of the instance where they were.
test.each<readonly Constraint[]>([['SCALE'], ['MIN', 'MAX'], ['STRETCH', 'MIN', 'CENTER']])(
  'what instances show at another size stays as it is when it gets a frame around it: %s %s %s',
  async (...kinds) => {
    const { editor, graph, ids } = openRichEditor();
    const component = graph.createNode('COMPONENT', ids.pageId, { width: 100, height: 100 }).id;
    // The parts start at 10, 30 and 50 and are 15 wide, so they don't touch and can be told apart
    // by their boxes.
    const parts = kinds.map((horizontalConstraint, k) => {
      const fields = { x: 10 + 20 * k, y: 20, width: 15, height: 30, horizontalConstraint } as const;
      return graph.createNode('RECTANGLE', component, { ...fields, verticalConstraint: 'MAX' }).id;
    });
    const instance = graph.createInstance(component, ids.pageId)?.id ?? '';
    // The instance is twice as wide and half as high again as its component, so the constraints
    // have something to do in both directions.
    editor.updateNodeWithUndo(instance, { width: 200, height: 150 });
    const boxes = () => {
      // Only the rectangles are compared, since the frame that comes around them turns up in the
      // instance as well. Their bounds are absolute, because places within a parent change with
      // the new frame even when nothing moves on the canvas.
      const shown = graph.flattenTree(instance).filter(({ node }) => node.type === 'RECTANGLE');
      return shown.map(({ node }) => graph.getAbsoluteBounds(node.id));
    };
    const before = boxes();
    editor.select(parts);
    editor.frameSelection();
    await settled();
    expect(before).toHaveLength(kinds.length);
    // Makes sure that the other size had an effect at all. A part tied to the bottom goes from 20
    // to 70 when the height grows from 100 to 150, so it can't still lie as in the component.
    expect(before[0]).not.toMatchObject({ width: 15, y: 20 });
    expect(boxes()).toEqual(before);
  },
);

// Both frames are called the same, so a match by name alone could take the inner one for the outer
// one that has gone. The check is for the very same node object, not for one that looks like it.
test('a layer in an instance stays itself when its component has only its namesake around it taken away', async () => {
  const { editor, graph, ids } = openRichEditor();
  const { id: outer } = graph.createNode('FRAME', ids.plain, { name: 'Part', x: 10, y: 10 });
  graph.createNode('FRAME', outer, { name: 'Part', x: 30, y: 30 });
  await settled();
  // A search by name finds the outer frame while that is there, so the inner one has to be reached
  // as its child.
  const [inner] = graph.getChildren(layerNamed(graph, ids.other, 'Part').id);
  editor.select([outer]);
  editor.unframeSelection();
  await settled();
  expect(layerNamed(graph, ids.other, 'Part')).toBe(inner);
  // The places of both frames add up once the outer one is gone: 10 and 30 make 40 in either
  // direction.
  expect([inner.x, inner.y]).toEqual([40, 40]);
});

// The property is bound to the group, which disappears. Its layers have to take over the link, or
// the switch in the instance would have nothing left to act on. A layer that was hidden by itself
// must not take it, for it would then appear with the others.
test('out of a group that a property shows, its layers follow that in instances, but for hidden ones', async () => {
  const { editor, graph, ids } = openRichEditor();
  const { id } = graph.createNode('GROUP', ids.plain, { name: 'Badge' });
  graph.createNode('RECTANGLE', id, { name: 'Ground' });
  graph.createNode('RECTANGLE', id, { name: 'Draft', visible: false });
  // The link belongs to the group in the component, while the value is set on the instance later
  // on.
  const property = editor.exposeComponentProperty(id, 'VISIBLE', 'Badge') ?? '';
  await settled();
  const show = (value: boolean) => editor.setInstanceComponentProperty(ids.other, property, String(value));
  const shown = () => ['Ground', 'Draft'].map((name) => layerNamed(graph, ids.other, name).visible);
  show(true);
  editor.select([id]);
  editor.unframeSelection();
  await settled();
  // The draft is still hidden while the property says to show, because it was so before the group
  // went.
  expect(shown()).toEqual([true, false]);
  show(false);
  expect(shown()).toEqual([false, false]);
  // Switched off and on again, the layers must come back as they were, with the draft still out of
  // sight.
  show(true);
  expect(shown()).toEqual([true, false]);
});

test('the layers of a group in a row return to their places there', () => {
  const { editor, graph, ids } = openRichEditor();
  const { id } = graph.createNode('FRAME', ids.pageId, { layoutMode: 'HORIZONTAL', itemSpacing: 7 });
  const size = { width: 10, height: 20 };
  const boxes = [0, 1, 2, 3].map(() => graph.createNode('RECTANGLE', id, size).id);
  editor.updateNodeWithUndo(id, { itemSpacing: 5 });
  const before = stateOf(graph);
  // The two in the middle are taken, so layers remain on either side. Put back at the beginning or
  // the end of the row, they would be in the wrong order, and the state would differ.
  editor.select(boxes.slice(1, 3));
  editor.groupSelected();
  // Four boxes have become two and a group, which shows that something did change before it is
  // taken back.
  expect(graph.getChildren(id)).toHaveLength(3);
  editor.unframeSelection();
  expect(stateOf(graph)).toEqual(before);
});

test('a group is as large as its mask, and as all that it holds again without it', () => {
  const scene = openRichEditor();
  const { editor, graph } = scene;
  const boxes = addBoxes(scene);
  editor.select(boxes);
  editor.groupSelected();
  const [id] = editor.state.selectedIds;
  // The box at the left is the lowest in the group and reaches from 0 to 80. As a mask it cuts the
  // others to its own area, and the group shrinks to that width. Without it, all three count
  // again, from 0 to 180.
  editor.select([boxes[0]]);
  editor.useAsMask();
  expect(graph.getNode(id)?.width).toBe(80);
  editor.removeMask();
  expect(graph.getNode(id)?.width).toBe(180);
});

// Either the group around the mask is dissolved or the mask alone is dragged into a frame. In both
// cases it loses the layers that it cut, and as a mask it would go on to cut whatever lies over it
// in its new place.
test.each<[string, (editor: Editor, maskId: string, frameId: string) => unknown]>([
  ['when its group goes', (editor) => editor.unframeSelection()],
  ['that leaves alone', (editor, maskId, frameId) => editor.reparentNodes([maskId], frameId)],
])('a mask %s hides nothing that comes to lie over it', (_, free) => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const [maskId, photoId] = addBoxes(scene);
  const frameId = graph.createNode('FRAME', ids.pageId).id;
  // The photo is named first, yet the mask lies lower and is the one that cuts. The order of
  // selecting doesn't decide it.
  editor.select([photoId, maskId]);
  editor.useAsMask();
  // Both ways are wrapped in one recorded step, so a single undo has to bring back the mask and
  // its visibility at once.
  editor.recordStep('Free', () => void free(editor, maskId, frameId));
  expect(graph.getNode(maskId)).toMatchObject({ isMask: false, visible: false });
  editor.undoAction();
  expect(graph.getNode(maskId)).toMatchObject({ isMask: true, visible: true });
});

test('a mask that is pasted elsewhere without what it cuts is a shape like others', () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const boxes = addBoxes(scene).slice(0, 2);
  const frameId = graph.createNode('FRAME', ids.pageId, { width: 200, height: 200 }).id;
  editor.select(boxes);
  editor.useAsMask();
  // Making the mask selected something else, so the mask has to be picked again. Copied without
  // the photo, it comes to the frame with nothing to cut.
  editor.select([boxes[0]]);
  const copy = editor.copySelected();
  editor.select([frameId]);
  if (copy) editor.pasteSnapshot(copy);
  // The list has to match in length as well: one layer, and it can be seen. Unlike a mask that is
  // moved away alone, the pasted copy isn't hidden.
  expect(graph.getChildren(frameId)).toMatchObject([{ isMask: false, visible: true }]);
});

// The way back can only work if the place where the mask came from is remembered while it is away.
// Its group has to be still there as well, which the photo in it takes care of.
test('a mask that is moved away from what it cuts, and back, cuts it again', () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const [maskId, photoId] = addBoxes(scene);
  editor.select([photoId, maskId]);
  editor.useAsMask();
  const groupId = graph.getNode(maskId)?.parentId ?? '';
  // At the bottom of the page, a layer that still was a mask would have everything above it to
  // cut.
  editor.reorderChildWithUndo(maskId, ids.pageId, 0);
  expect(graph.getNode(maskId)).toMatchObject({ isMask: false, visible: false });
  editor.reorderChildWithUndo(maskId, groupId, 0);
  expect(graph.getNode(maskId)).toMatchObject({ isMask: true, visible: true });
  // A hidden mask stays hidden on the same way.
  editor.toggleNodeVisibility(maskId);
  for (const parentId of [ids.pageId, groupId]) editor.reorderChildWithUndo(maskId, parentId, 0);
  expect(graph.getNode(maskId)).toMatchObject({ isMask: true, visible: false });
});

test('a mask that is moved or pasted with its photo and layers of other frames cuts only the photo', () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const [mask, photo, button] = addBoxes(scene);
  const newFrame = () => graph.createNode('FRAME', ids.pageId, { width: 300, height: 300 }).id;
  // The button gets a frame of its own, so the three selected layers come from two parents. It was
  // never cut by the mask, and putting it with the others mustn't change that.
  editor.reparentNodes([button], newFrame());
  graph.updateNode(mask, { isMask: true });
  editor.select([mask, photo, button]);
  const copy = editor.copySelected();
  // The same three layers go into two empty frames, one by moving and one by pasting, and have to
  // end up alike.
  const [moved, pasted] = [newFrame(), newFrame()];
  editor.reparentNodes([mask, photo, button], moved);
  editor.select([pasted]);
  if (copy) editor.pasteSnapshot(copy);
  for (const id of [moved, pasted]) {
    // For every layer in the frame, this lists whether the layers in it are masks. The first must
    // be a group with the mask below the photo, and the second is the button, which holds nothing.
    const shown = graph.getChildren(id).map(({ childIds }) => graph.getNodes(childIds).map(({ isMask }) => isMask));
    expect(shown).toEqual([[true, false], []]);
  }
});

// Each way brings the pair to another place and answers with the id of that place, so the checks
// below can be the same for all of them. Some work on the given layers, others on the selection.
test.each<[string, (scene: CommandScene, layers: readonly string[]) => Promise<string>]>([
  [
    'moved into a row',
    async ({ editor, graph, ids }, layers) => {
      const { id } = graph.createNode('FRAME', ids.pageId, { width: 300, height: 100, layoutMode: 'HORIZONTAL' });
      // In a row, two loose layers would be set side by side. In a group the photo keeps its
      // overlap with the mask, 50 to the right of its left edge.
      editor.recordStep('Move', () => void editor.reparentNodes(layers, id));
      return id;
    },
  ],
  [
    'pasted on another page',
    async ({ editor, otherPageId }) => {
      const copy = editor.copySelected();
      await editor.switchPage(otherPageId);
      if (copy) editor.pasteSnapshot(copy);
      return otherPageId;
    },
  ],
  [
    'pasted from another window',
    async ({ editor, graph, ids }) => {
      // Only the HTML of the copy is passed on, as another window knows nothing of this graph.
      // Whatever marks the mask and its photo has to be contained in it.
      const { html } = await editor.prepareCopy();
      const { id } = graph.createNode('FRAME', ids.pageId, { width: 300, height: 300 });
      editor.select([id]);
      editor.pasteFromHTML(html);
      return id;
    },
  ],
])('a mask that is %s with its photo goes on to cut that, and nothing else', async (_, bring) => {
  const scene = openRichEditor();
  const { editor, graph } = scene;
  const layers = addBoxes(scene).slice(0, 2);
  graph.updateNode(layers[0], { isMask: true });
  editor.select(layers);
  // All that comes besides the one group ends up in `others`, which has to be empty. Otherwise, a
  // loose layer could lie over the mask unnoticed.
  const [group, ...others] = graph.getChildren(await bring(scene, layers));
  expect([group.type, others]).toEqual(['GROUP', []]);
  expect(graph.getChildren(group.id)).toMatchObject([
    { isMask: true, x: 0 },
    { isMask: false, x: 50 },
  ]);
});

test.each<[string, (editor: Editor) => void]>([
  ['duplicated', (editor) => editor.duplicateSelected()],
  [
    'pasted',
    (editor) => {
      const copy = editor.copySelected();
      if (copy) editor.pasteSnapshot(copy);
    },
  ],
])('a mask that is %s with its photo cuts nothing else that the first one cuts', (_, copy) => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  // The third box lies over the mask and the photo on the same page, and so is cut by the first
  // mask as well.
  const [mask, photo, title] = addBoxes(scene);
  graph.updateNode(mask, { isMask: true });
  editor.select([mask, photo]);
  copy(editor);
  // The two new layers have to lie above the title. If they came right over the photo, the copied
  // mask would cut the title, which the copy has nothing to do with.
  expect(graph.getNode(ids.pageId)?.childIds.slice(-5)).toEqual([mask, photo, title, ...editor.state.selectedIds]);
});

test('layers that are moved or pasted together lie over each other as before, whatever was selected first', () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const frameId = graph.createNode('FRAME', ids.pageId).id;
  const [mask, photo] = addBoxes(scene);
  graph.updateNode(mask, { isMask: true, name: 'Mask' });
  // The photo comes first in the selection, though it lies over the mask. If that order were kept,
  // the mask would end up on top and leave the photo uncut. The copy is taken before the move, so
  // both ways start from the same layers.
  editor.select([photo, mask]);
  const copy = editor.copySelected();
  editor.reparentNodes([photo, mask], frameId);
  editor.select([frameId]);
  if (copy) editor.pasteSnapshot(copy);
  // Each mask in a group, where it cuts nothing that comes to lie over it.
  const masks = graph.getChildren(frameId).map(({ id }) => graph.getChildren(id).map(({ isMask }) => isMask));
  // One pair has been moved and the other pasted, and each has its mask at the bottom.
  expect(masks).toEqual([
    [true, false],
    [true, false],
  ]);
});

test('a group takes the place of the layer in front', () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const boxes = addBoxes(scene);
  const between = graph.createNode('LINE', ids.pageId).id;
  // The line goes to the index of the second box, which moves that one up. From the bottom, the
  // order is now first box, line, second box, third box.
  graph.insertChildAt(between, ids.pageId, graph.getNode(ids.pageId)?.childIds.indexOf(boxes[1]) ?? 0);
  editor.select([boxes[0], boxes[1]]);
  const group = editor.groupSelected() ?? '';
  // The group takes the place of the second box, the upper of the two. Put at the place of the
  // first, it would lie below the line, which had been below the second box.
  expect(graph.getNode(ids.pageId)?.childIds.slice(-3)).toEqual([between, group, boxes[2]]);
  expect(graph.getNode(group)).toMatchObject({ x: 0, width: 130, name: 'Group 1', fills: [] });
});

test('a frame that begins to lay out what it holds looks as before', () => {
  const { editor, graph, ids } = openRichEditor();
  const frame = graph.createNode('FRAME', ids.pageId, { width: 200, height: 300 }).id;
  // The boxes are created out of order. From the top they lie at 20, 75 and 130, and with a height
  // of 35 there are 20 between one and the next. This is the spacing that the layout has to find.
  const places = [130, 20, 75].map((y) => ({ x: 15, y }));
  const boxes = places.map((place) => graph.createNode('RECTANGLE', frame, { ...place, width: 100, height: 35 }).id);
  const shown = () => graph.getNodes(boxes).map(({ x, y }) => ({ x, y }));
  editor.arrangeInLine([frame], 'VERTICAL');
  // The places are read in the order of creation, so each box is compared with its own place, even
  // if the layout sorts the layers. The frame mustn't shrink to its content either.
  expect([shown(), graph.getNode(frame)]).toMatchObject([places, { width: 200, height: 300, itemSpacing: 20 }]);
  // Turned into a row, the frame keeps the spacing it had as a column and the margin at the left.
  editor.arrangeInLine([frame], 'HORIZONTAL');
  expect(graph.getNode(frame)).toMatchObject({ layoutMode: 'HORIZONTAL', itemSpacing: 20, paddingLeft: 15 });
});

// What is the main direction in a column runs across in a row, so the same settings would mean
// something else there. The three ways reach that point by turning the frame, by moving the button
// and by pasting it.
test.each<[string, (editor: Editor, column: string, button: string) => unknown]>([
  ['whose column becomes one', (editor, column) => editor.arrangeInLine([column], 'HORIZONTAL')],
  [
    'in which it is dropped',
    (editor, column, button) => {
      const { id } = editor.graph.createNode('FRAME', editor.state.currentPageId, { layoutMode: 'HORIZONTAL' });
      editor.reorderChildWithUndo(button, id, 0);
      // Makes sure that the button has left. If the drop were refused, its sizing would be
      // unchanged and the test would pass for nothing.
      expect(editor.getNode(column)?.childIds).toEqual([]);
    },
  ],
  [
    'into which it is pasted',
    async (editor, _, button) => {
      const { id } = editor.graph.createNode('FRAME', editor.state.currentPageId, { layoutMode: 'HORIZONTAL' });
      editor.select([button]);
      const { snapshot } = await editor.prepareCopy();
      editor.select([id]);
      if (snapshot) editor.pasteSnapshot(snapshot);
      expect(editor.getSelectedNodes()).toMatchObject([{ parentId: id }]);
    },
  ],
])('a button that fills the width and hugs its text in height does so in a row, too, %s', async (_, turn) => {
  const { editor, graph, ids } = openRichEditor();
  // In a column the primary axis is the height, so this frame is fixed in width and hugs its
  // content in height.
  const fixed = { width: 300, height: 200, primaryAxisSizing: 'HUG', counterAxisSizing: 'FIXED' } as const;
  const column = graph.createNode('FRAME', ids.pageId, { layoutMode: 'VERTICAL', ...fixed });
  const hugging = { layoutMode: 'HORIZONTAL', primaryAxisSizing: 'FIXED', counterAxisSizing: 'HUG' } as const;
  const button = graph.createNode('FRAME', column.id, { ...hugging, layoutAlignSelf: 'STRETCH' });
  const modes = (...nodes: DesignNode[]) =>
    nodes.map((node) => sizingAxes.map((axis) => getSizingMode(graph, node, axis)).join(' '));
  // Read as width, then height. It has to be true at the start, so that the same words after the
  // turn mean that something was kept.
  expect(modes(column, button)).toEqual(['FIXED HUG', 'FILL HUG']);
  await turn(editor, column.id, button.id);
  // After pasting, the selection is the new button, and that is the one to look at. Where nothing
  // is selected, the first button is taken.
  const [pasted = button] = editor.getSelectedNodes();
  // The column that is turned has to swap its own two settings as well, to remain fixed in width
  // and hugging in height.
  expect([modes(column, pasted), column.width]).toEqual([['FIXED HUG', 'FILL HUG'], 300]);
});

// The box already there takes 100, and the two gaps take 15 each. Of a row of 200, 70 are left,
// which makes 35 for each newcomer. In a row of 100 nothing is left, so they stop filling it and
// stay 80 wide instead of vanishing.
test.each([
  [200, [35, 35, 100]],
  [100, [80, 80, 100]],
])('what filled a column fills a row that is %s wide only if there is room for all that comes', (width, widths) => {
  const { editor, graph, ids } = openRichEditor();
  const size = { width: 80, height: 20 };
  const column = graph.createNode('FRAME', ids.pageId, { ...size, layoutMode: 'VERTICAL' });
  const row = graph.createNode('FRAME', ids.pageId, { width, height: 20, layoutMode: 'HORIZONTAL', itemSpacing: 15 });
  const inColumn = [0, 1].map(() => graph.createNode('RECTANGLE', column.id, { ...size, layoutAlignSelf: 'STRETCH' }));
  const there = graph.createNode('RECTANGLE', row.id, { width: 100, height: 20 });
  const layers = [...inColumn, there];
  editor.select(inColumn.map(({ id }) => id));
  // Copied while the boxes still fill the column, so the paste starts from the same sizing as the
  // move.
  const snapshot = editor.copySelected();
  editor.recordStep(
    'Move',
    () =>
      void editor.reparentNodes(
        inColumn.map(({ id }) => id),
        row.id,
      ),
  );
  expect(layers.map((layer) => layer.width)).toEqual(widths);
  // With the move undone, the row holds its first box alone again, and the pasted pair meets the
  // same room as the moved one.
  editor.undoAction();
  editor.select([row.id]);
  if (snapshot) editor.pasteSnapshot(snapshot);
  const pasted = graph.getChildren(row.id).filter((layer) => layer !== there);
  expect([...pasted, there].map((layer) => layer.width)).toEqual(widths);
});

/**
 * A test above uses this already. That works because test bodies run after the whole module has
 * been read.
 */
const sizingAxes = ['HORIZONTAL', 'VERTICAL'] as const;

// A group or a union takes its size from its layers, so it can't have a size that it lays them out
// in. Both commands have to leave it alone, without leaving an empty undo step behind.
test.each(['Group', 'Union'])('what is as large as its layers never lays them out: %s', (name) => {
  const { editor, graph } = openRichEditor();
  const { id } = layerNamed(graph, graph.rootId, name);
  editor.arrangeInLine([id], 'HORIZONTAL');
  editor.setLayoutMode(id, 'VERTICAL');
  expect([graph.getNode(id)?.layoutMode, editor.undo.canUndo]).toEqual(['NONE', false]);
});

// The attempt to make a set of the two variants is part of the check: the undo list is still empty
// at the end, after that and after the three attempts to wrap them.
test('nothing comes around the variants of a set', () => {
  const { editor, ids } = openRichEditor();
  editor.select([ids.plain, ids.bold]);
  editor.createComponentSetFromComponents();
  const made = [editor.groupSelected(), editor.frameSelection(), editor.wrapInAutoLayout()];
  expect([made, editor.undo.canUndo]).toEqual([[null, null, null], false]);
});

test.each([
  ['a row', { x: 1, y: 0 }, 'HORIZONTAL'],
  ['a column', { x: 0, y: 1 }, 'VERTICAL'],
])('an auto layout keeps the order and the distances of %s', (_, way, layoutMode) => {
  const { editor, graph, ids } = openRichEditor();
  // The one in the middle is smaller and lies in the middle of the others.
  const boxes = [140, 0, 65].map((place, k) => {
    const [size, beside] = k === 2 ? [50, 5] : [60, 0];
    // One formula serves both directions: `way` says which of the two numbers becomes x and which
    // becomes y.
    const [x, y] = [way.x * place + way.y * beside, way.y * place + way.x * beside];
    return graph.createNode('RECTANGLE', ids.pageId, { x, y, width: size, height: size }).id;
  });
  editor.select(boxes);
  const frame = graph.getNode(editor.wrapInAutoLayout() ?? '');
  // Along the line, the boxes cover 0 to 60, 65 to 115 and 140 to 200. The gaps of 5 and 25
  // average 15, and with that spacing the whole is 200 long as before. The order follows the
  // places, not the selection.
  expect(frame).toMatchObject({ layoutMode, itemSpacing: 15, childIds: [boxes[1], boxes[2], boxes[0]] });
  expect(frame).toMatchObject(way.x ? { width: 200, height: 60 } : { width: 60, height: 200 });
});

// The tops follow from the heights 30, 17 and 26. In the middle, the second box starts at half of
// 13 and the third at half of 4, and at the bottom they start at 13 and 4.
test.each([
  ['top', [0, 0, 0], 'MIN'],
  ['middle', [0, 6.5, 2], 'CENTER'],
  ['bottom', [0, 13, 4], 'MAX'],
])('layers that line up at their %s stay where they are in an auto layout', (_, tops, counterAxisAlign) => {
  const { editor, graph, ids } = openRichEditor();
  // Steps of 30.5 with a width of 20 leave gaps of 10.5. The half must survive, since a rounded
  // spacing would shift the boxes.
  const boxes = [30, 17, 26].map((height, k) => ({ x: 30.5 * k, y: tops[k], width: 20, height }));
  // Once the layers come in a frame that lays them out already, and once in a plain frame. Laying
  // out in a row has to work from both and give the same result.
  for (const wrap of [editor.wrapInAutoLayout, () => editor.frameSelection() ?? '']) {
    const layers = boxes.map((box) => graph.createNode('RECTANGLE', ids.pageId, box).id);
    editor.select(layers);
    const frame = wrap() ?? '';
    editor.arrangeInLine([frame], 'HORIZONTAL');
    expect(graph.getNode(frame)).toMatchObject({ counterAxisAlign, itemSpacing: 10.5 });
    expect(layers.map((id) => graph.getAbsolutePosition(id))).toEqual(boxes.map(({ x, y }) => ({ x, y })));
  }
});

test('tabs that were copied on the spot and laid out in a row keep their width once they fill it', () => {
  const { editor, graph, ids } = openRichEditor();
  const bar = graph.createNode('FRAME', ids.pageId, { width: 390, height: 70 }).id;
  // All four tabs lie on the same spot, as copies do that nobody has moved yet, so there are no
  // distances to take a spacing from.
  const tabs = [1, 2, 3, 4].map(() => graph.createNode('FRAME', bar, { x: 30, y: 10, width: 40, height: 50 }).id);
  editor.arrangeInLine([bar], 'HORIZONTAL');
  // Four tabs of 40 after a margin of 30 end at 190, which leaves 200 of 390 at the right. The
  // room between the margins is then just 160, and tabs that fill it get 40 each, as they had.
  expect(graph.getNode(bar)).toMatchObject({ width: 390, paddingLeft: 30, paddingRight: 200 });
  for (const id of tabs) editor.updateNodeWithUndo(id, { layoutGrow: 1 });
  expect(graph.getNodes(tabs).map(({ width }) => width)).toEqual([40, 40, 40, 40]);
});

test('a card keeps its margin when a row in it becomes a column that is longer than the card', () => {
  const { editor, graph, ids } = openRichEditor();
  const card = graph.createNode('FRAME', ids.pageId, { width: 220, height: 100 }).id;
  // The boxes leave a margin of 20 on all sides of the card and a gap of 20 between them.
  for (const x of [20, 120]) graph.createNode('RECTANGLE', card, { x, y: 20, width: 80, height: 60 });
  // One under the other, the boxes alone need 120, more than the height of 100. A bottom margin
  // worked out from the room that is left would be negative, so it has to come from where the
  // boxes lay before.
  editor.arrangeInLine([card], 'VERTICAL');
  expect(graph.getNode(card)).toMatchObject({ paddingTop: 20, paddingRight: 20, paddingBottom: 20, paddingLeft: 20 });
});

test('layers that were moved without an auto layout stay there in the next one, whatever is hidden beside them', () => {
  const { editor, graph, ids } = openRichEditor();
  const layers = [30, 16].map((height, k) => {
    // Heights of 30 and 16 around the same line at 10, so that the first layout lines them up by
    // their middles.
    return graph.createNode('RECTANGLE', ids.pageId, { x: 30 * k, y: 10 - height / 2, width: 20, height }).id;
  });
  editor.select(layers);
  const frame = editor.wrapInAutoLayout() ?? '';
  expect(graph.getNode(frame)?.counterAxisAlign).toBe('CENTER');
  editor.updateNodeWithUndo(frame, { layoutMode: 'NONE', width: 90, height: 90 });
  // Both now have their tops at 40. The next layout has to go by this and not by the alignment
  // that the frame has kept from the first one.
  for (const [k, id] of layers.entries()) editor.updateNodeWithUndo(id, { x: 10 + 30 * k, y: 40 });
  // As large as the frame and at its corner, this layer would make the margins vanish if it
  // counted, but nobody can see it.
  graph.createNode('RECTANGLE', frame, { width: 90, height: 90, visible: false });
  const places = () => layers.map((id) => graph.getNode(id)).map((layer) => [layer?.x, layer?.y]);
  const before = places();
  editor.arrangeInLine([frame], 'HORIZONTAL');
  expect(places()).toEqual(before);
});

test.each([
  ['one layer', 1],
  ['layers under each other', 2],
])('%s that filled a column and hugged its text in height goes on to be as large in a new auto layout', (_, count) => {
  const { editor, graph, ids } = openRichEditor();
  const { id } = graph.createNode('FRAME', ids.pageId, { width: 300, height: 200, layoutMode: 'VERTICAL' });
  // The bars hug their content in height, while their width comes from the column that they fill.
  const bar = { width: 300, height: 40, layoutMode: 'HORIZONTAL', counterAxisSizing: 'HUG' } as const;
  const bars = Array.from({ length: count }, (_each, k) =>
    graph.createNode('FRAME', id, { ...bar, y: 40 * k, layoutAlignSelf: 'STRETCH' }),
  );
  // The content is just 20 wide, so a bar that falls back to it would be easy to notice next to
  // 300.
  for (const { id: barId } of bars) graph.createNode('RECTANGLE', barId, { width: 20, height: 40 });
  editor.select(bars.map((each) => each.id));
  // The new frame has to be given the width itself. Layers that fill a frame which in turn hugs
  // them would leave both without a size to go by.
  expect(graph.getNode(editor.wrapInAutoLayout() ?? '')?.width).toBe(300);
  expect(bars).toMatchObject(bars.map(() => ({ width: 300, height: 40, counterAxisSizing: 'HUG' })));
});

// The second way puts a plain frame around the layers first, so the ground is recognised among the
// layers of a frame as well as in a selection.
test.each<[string, (editor: Editor) => string | null]>([
  ['as they are', (editor) => editor.wrapInAutoLayout()],
  [
    'in a frame',
    (editor) => {
      const id = editor.frameSelection() ?? '';
      editor.arrangeInLine([id], 'HORIZONTAL');
      return id;
    },
  ],
])('the words of a drawn button stay on its shape in an auto layout, and it grows with them: %s', (_, lay) => {
  const { editor, graph, ids } = openRichEditor();
  const add = (x: number, y: number, width: number, height: number) =>
    graph.createNode('RECTANGLE', ids.pageId, { x, y, width, height });
  // The hidden box begins further left and higher than the words. If it counted, the margins
  // around the words would be too small.
  const [shape, words, hidden] = [add(10, 10, 200, 60), add(50, 30, 90, 20), add(20, 12, 20, 20)];
  graph.updateNode(hidden.id, { visible: false });
  editor.select([words.id, shape.id, hidden.id]);
  const frame = graph.getNode(lay(editor) ?? '');
  // The frame takes the size of the shape, and the words lie 40 and 20 from its corner. The shape
  // stays beneath them instead of being set beside them.
  expect([frame, shape, words]).toMatchObject([
    { x: 10, y: 10, width: 200, height: 60, layoutMode: 'HORIZONTAL' },
    { x: 0, y: 0, width: 200, height: 60 },
    { x: 40, y: 20, width: 90, height: 20 },
  ]);
  editor.updateNodeWithUndo(frame?.id ?? '', { primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' });
  editor.updateNodeWithUndo(words.id, { width: 120 });
  // The words grew by 30, from 90 to 120, and the margins of 40 and 70 stay. The frame comes to
  // 230, and the shape has to follow, though it isn't what the frame hugs.
  expect([frame?.width, shape.width]).toEqual([230, 230]);
  editor.unframeSelection();
  // Under the words the shape took no part in the row. Left like this on the page, it would ignore
  // the next auto layout that it comes into.
  expect(shape).toMatchObject({ parentId: ids.pageId, layoutPositioning: 'AUTO' });
});

test('an icon at the end of a text with a wide box comes to stand beside that in an auto layout', () => {
  const { editor, graph, ids } = openRichEditor();
  const text = graph.createNode('TEXT', ids.pageId, { text: 'Search', width: 300, height: 20, textAutoResize: 'NONE' });
  // The icon reaches from 280 to 296, inside the box of the text but far behind its one word.
  const icon = graph.createNode('RECTANGLE', ids.pageId, { x: 280, y: 2, width: 16, height: 16 });
  editor.select([text.id, icon.id]);
  editor.wrapInAutoLayout();
  // Judged by the boxes, the icon would lie on the text like words on a button and keep its place
  // there. It has to come into the row instead, right after the 300 of the text.
  expect([text, icon]).toMatchObject([{ width: 300 }, { x: 300, layoutPositioning: 'AUTO' }]);
});

// Both pairs have exactly the same boxes, so size and place can't tell them apart and the type has
// to: a text belongs on the shape, while a second rectangle is taken for a copy that is still to
// be moved.
test('a text as large as its button stays on it in an auto layout, and a copy of a shape comes to lie beside that', () => {
  const { editor, graph, ids } = openRichEditor();
  const over = (['TEXT', 'RECTANGLE'] as const).map((type) => {
    const box = { width: 200, height: 70, textAutoResize: 'NONE' } as const;
    const [shape, other] = (['RECTANGLE', type] as const).map((each) => graph.createNode(each, ids.pageId, box));
    editor.select([shape.id, other.id]);
    editor.wrapInAutoLayout();
    return shape.x === other.x && shape.y === other.y;
  });
  expect(over).toEqual([true, false]);
});

test('texts under each other become a column, however wide they are', () => {
  const { editor, graph, ids } = openRichEditor();
  const lines = [0, 30].map((y) => graph.createNode('RECTANGLE', ids.pageId, { y, width: 180, height: 17 }).id);
  editor.select(lines);
  expect(graph.getNode(editor.wrapInAutoLayout() ?? '')).toMatchObject({ layoutMode: 'VERTICAL', itemSpacing: 13 });
});

test('a column closes up around a group that grows or goes, and the group around the column with it', () => {
  const { editor, graph, ids } = openRichEditor();
  const add = (type: DesignNode['type'], parentId: string, fields: Partial<DesignNode> = {}) =>
    graph.createNode(type, parentId, { width: 10, height: 10, ...fields });
  const outer = add('GROUP', ids.pageId);
  const column = add('FRAME', outer.id, {
    layoutMode: 'VERTICAL',
    primaryAxisSizing: 'HUG',
    counterAxisSizing: 'HUG',
  });
  // The shape has a group of its own in the column, so its growth has to pass through that group,
  // the column and the outer group, from the inside out.
  const shape = add('RECTANGLE', add('GROUP', column.id).id);
  const last = add('RECTANGLE', column.id);
  editor.updateNodeWithUndo(shape.id, { height: 50 });
  // The group is now 50 high, the last box starts below it, and both groups and the column have
  // followed: 50 and 10 make 60.
  expect([column.height, last.y, outer.height]).toEqual([60, 50, 60]);
  // The inner group has nothing left and goes with its shape, so the last box moves up to 0. Undo
  // has to bring the group back as well as the sizes.
  editor.deleteNodes([shape.id]);
  expect([column.height, last.y, outer.height]).toEqual([10, 0, 10]);
  editor.undoAction();
  expect([column.height, last.y, outer.height]).toEqual([60, 50, 60]);
});

test('a group stays as large as what it holds, and goes with the last of it', () => {
  const scene = openRichEditor();
  const { editor, graph } = scene;
  const boxes = addBoxes(scene);
  editor.select(boxes);
  const group = graph.getNode(editor.groupSelected() ?? '');
  const sizes = [
    () => editor.updateNodeWithUndo(boxes[2], { width: 100 }),
    () => editor.rotateNodes([boxes[2]], 90),
    () => editor.updateNodeWithUndo(boxes[2], { visible: false }),
    () => editor.updateNodeWithUndo(boxes[2], { visible: true }),
    () => editor.deleteNodes([boxes[2]]),
    () => {
      editor.select([boxes[0]]);
      editor.nudgeSelected(-20, 0);
      editor.flushNudge();
    },
  ].map((change) => {
    change();
    // Turning leaves tiny fractions in the numbers, so they are rounded before they are compared.
    return [group?.x, group?.width, group?.height].map((value) => Math.round(value ?? 0));
  });
  // Widened to 100, the third box reaches 200. Turned around its middle at 150, it covers 110 to
  // 190 and is 100 high. Hidden or deleted, it leaves the other two with 130. Moving the first one
  // by 20 to the left then makes 150 from -20 on.
  expect(sizes).toEqual([
    [0, 200, 80],
    [0, 190, 100],
    [0, 130, 80],
    [0, 190, 100],
    [0, 130, 80],
    [-20, 150, 80],
  ]);
  editor.deleteNodes(boxes.slice(0, 2));
  expect(graph.getNode(group?.id ?? '')).toBeUndefined();
});

// Moved singly, b would pass c and then c would pass b again, and nothing would have changed. With
// one layer on either side, a step forward and the way to the front end alike.
test.each([
  ['bringForward', 'adbc'],
  ['sendBackward', 'bcad'],
  ['bringToFront', 'adbc'],
  ['sendToBack', 'bcad'],
] as const)('%s moves neighbours as one', (command, expected) => {
  const { editor, graph, ids } = openRichEditor();
  const frame = graph.createNode('FRAME', ids.pageId).id;
  const boxes = [...'abcd'].map((name) => graph.createNode('RECTANGLE', frame, { name }).id);
  editor.select(boxes.slice(1, 3));
  editor[command]();
  expect(
    graph
      .getChildren(frame)
      .map(({ name }) => name)
      .join(''),
  ).toBe(expected);
});

// The boxes are square, so turning them by 90 leaves their bounds as they are, but the outline has
// to come out without a turn of its own. What both cover, from 50 to 80, is left out, and the rest
// makes two loops.
test('a turned shape and a hole in one are the same picture as one outline', () => {
  const scene = openRichEditor();
  const [outer, inner] = addBoxes(scene, { rotation: 90 });
  scene.editor.select([outer, inner]);
  scene.editor.booleanOperationSelected('EXCLUDE');
  const flat = scene.graph.getNode(scene.editor.flattenSelected() ?? '');
  expect(flat).toMatchObject({ type: 'VECTOR', x: 0, width: 130, height: 80, rotation: 0 });
  expect(flat?.vectorNetwork?.regions[0].loops).toHaveLength(2);
});

test('joined circles have no more points than somebody can move', () => {
  const { editor, graph, ids } = openRichEditor();
  const circle = { width: 40, height: 40, fills: [solid(1, 0, 0)] };
  editor.select([0, 30].map((x) => graph.createNode('ELLIPSE', ids.pageId, { ...circle, x }).id));
  editor.booleanOperationSelected('UNION');
  const flat = graph.getNode(editor.flattenSelected() ?? '');
  expect(flat?.width).toBe(70);
  // Circles that are cut into many short lines would have the right width, too. The limit makes
  // sure that the outline is still made of a few curves.
  expect(flat?.vectorNetwork?.vertices.length).toBeLessThan(12);
});

test.each([
  ['as one outline', (editor: Editor) => editor.flattenSelected()],
  ['joined', (editor: Editor) => editor.booleanOperationSelected('UNION')],
])('an icon in a box that shows nothing can be seen when both are %s', (_, join) => {
  const { editor, graph, ids } = openRichEditor();
  // The second box has no paint, is larger and lies over the first. It must neither add its area
  // nor pass on its missing paint: the result is 20 wide and red.
  const layers = [
    { width: 20, height: 20, fills: [solid(1, 0, 0)] },
    { width: 60, height: 60 },
  ];
  editor.select(layers.map((fields) => graph.createNode('RECTANGLE', ids.pageId, fields).id));
  expect(graph.getNode(join(editor) ?? '')).toMatchObject({ width: 20, fills: [{ color: { r: 1 } }] });
});

// Here a layer without paint does count, unlike in a union, since it says which part is left. The
// boxes reach from 0 to 30 and from 20 to 50, so 10 remain from 20 on, in the colour of whichever
// box has one.
test.each([0, 1])('two shapes leave what both cover, also where layer %i shows nothing', (unseen) => {
  const { editor, graph, ids } = openRichEditor();
  const boxes = [0, 20].map((x, k) => ({ x, width: 30, height: 30, fills: k === unseen ? [] : [solid(1, 0, 0)] }));
  editor.select(boxes.map((fields) => graph.createNode('RECTANGLE', ids.pageId, fields).id));
  editor.booleanOperationSelected('INTERSECT');
  expect(graph.getNode(editor.flattenSelected() ?? '')).toMatchObject({
    x: 20,
    width: 10,
    fills: [{ color: { r: 1 } }],
  });
});

test('icons that are joined count without the boxes in them that show nothing', () => {
  const { editor, graph, ids } = openRichEditor();
  const icons = [0, 100].map((x) => {
    const icon = graph.createNode('FRAME', ids.pageId, { x, width: 60, height: 60, fills: [] }).id;
    graph.createNode('RECTANGLE', icon, { width: 60, height: 60, fills: [] });
    graph.createNode('RECTANGLE', icon, { x: 20, y: 20, width: 20, height: 20, fills: [solid(1, 0, 0)] });
    return icon;
  });
  editor.select(icons);
  const joined = graph.getNode(editor.booleanOperationSelected('UNION') ?? '');
  // The drawings lie from 20 to 40 and from 120 to 140, which makes 120 by 20. Counting the frames
  // and the boxes in them would give 160 by 60.
  expect(joined).toMatchObject({ x: 20, y: 20, width: 120, height: 20 });
});

test('one outline has all areas of a shape, also those whose line ends before it closes', () => {
  const { editor, graph, ids } = openRichEditor();
  const area = (y: number) =>
    [
      [1, 0, y],
      [2, 40, y],
      [2, 40, y + 10],
      [2, 0, y + 10],
    ] as const;
  // Two areas of 40 by 10 in a single path, with room between them. Both have to come back as
  // loops, the open one included.
  const commandsBlob = packPath(...area(0), [0], ...area(30));
  const shape = {
    width: 40,
    height: 40,
    fills: [solid(1, 0, 0)],
    fillGeometry: [{ windingRule: 'EVENODD', commandsBlob }],
  } as const;
  editor.select([graph.createNode('VECTOR', ids.pageId, shape).id]);
  expect(graph.getNode(editor.flattenSelected() ?? '')?.vectorNetwork?.regions[0].loops).toHaveLength(2);
});

// The outline isn't turned itself, whereas the shape was turned by 90. An offset of 10 along the
// shape's own x therefore has to become 10 along y, or the shadow would jump to another side.
test('one outline is as transparent as its shape was and cuts out the same layers, and its shadow falls to the same side', () => {
  const { editor, graph, ids } = openRichEditor();
  const shadow = { type: 'DROP_SHADOW', color: solid(0, 0, 0).color, radius: 4, spread: 0, visible: true } as const;
  const look = { opacity: 0.4, blendMode: 'MULTIPLY', horizontalConstraint: 'MAX', isMask: true } as const;
  const effects = [{ ...shadow, offset: { x: 10, y: 0 } }];
  const shape = { ...look, effects, width: 40, height: 40, rotation: 90, fills: [solid(1, 0, 0)] };
  editor.select([graph.createNode('RECTANGLE', ids.pageId, shape).id]);
  expect(graph.getNode(editor.flattenSelected() ?? '')).toMatchObject({
    ...look,
    effects: [{ ...shadow, offset: { x: expect.closeTo(0), y: expect.closeTo(10) } }],
  });
});

test('a shape made of lines has their colour', () => {
  const { editor, graph, ids } = openRichEditor();
  const colorOf = (id: string | null) => graph.getNode(id ?? '')?.fills[0]?.color;
  const { color } = solid(1, 0, 0);
  const stroke = { ...solid(1, 0, 0), weight: 4, align: 'CENTER' } as const;
  // The boxes get strokes and no fills, so the colour of the new shape can only come from their
  // lines.
  const boxes = [0, 10].map((x) => graph.createNode('RECTANGLE', ids.pageId, { x, strokes: [stroke] }).id);
  editor.select(boxes);
  expect(colorOf(editor.booleanOperationSelected('UNION'))).toEqual(color);
  // This works on the joined shape, which is selected by now, so the colour has to survive two
  // steps in a row.
  expect(colorOf(editor.flattenSelected())).toEqual(color);
  graph.updateNode(ids.row, { strokes: [stroke] });
  editor.select([ids.row]);
  expect(colorOf(editor.outlineStrokeSelected())).toEqual(color);
});

test.each<[string, 1 | 2, Partial<DesignNode>]>([
  ['one shape', 1, {}],
  ['shapes with the same strokes', 2, {}],
  ['a turned shape', 1, { rotation: 30 }],
  ['a box whose even border has a weight of its own', 1, { ...evenBorder, strokes: [{ ...blueLine, weight: 1 }] }],
])('as one outline, what is filled and stroked looks as before: %s', async (_, count, fields) => {
  const { editor, graph, otherPageId } = openRichEditor();
  const renderer = await createTestRenderer();
  const picture = () =>
    drawPixels(renderer.drawing, 100, 80, (canvas) => renderer.renderSceneToCanvas(canvas, graph, otherPageId));
  const box = { x: 20, y: 20, width: 30, height: 40, fills: [solid(1, 0, 0)], strokes: [blueLine], ...fields };
  // The boxes cover 20 to 50 and 60 to 90. With 4 of line around them, they end at 54 and begin at
  // 56, so they don't touch and the picture isn't blurred by an overlap.
  const boxes = [box, { ...box, x: 60 }].slice(0, count);
  editor.select(boxes.map((each) => graph.createNode('RECTANGLE', otherPageId, each).id));
  const before = picture();
  editor.flattenSelected();
  const after = picture();
  // Counts single bytes that are off by more than 32 of 255, so slightly different smoothing at
  // the edges passes, but a missing line or fill doesn't.
  expect(after.bytes.filter((byte, k) => Math.abs(byte - before.bytes[k]) > 32)).toHaveLength(0);
});

test('shapes of which only some are stroked become one outline of all that they covered', () => {
  const { editor, graph, ids } = openRichEditor();
  const box = { width: 40, height: 40, fills: [solid(1, 0, 0)] };
  editor.select(
    [{}, { strokes: [blueLine] }].map((fields) => graph.createNode('RECTANGLE', ids.pageId, { ...box, ...fields }).id),
  );
  // One outline can't have a line around just a part of it, so the line becomes part of the area.
  // It adds 4 on either side of the stroked box: from -4 on, 48 wide, with no stroke left.
  expect(graph.getNode(editor.flattenSelected() ?? '')).toMatchObject({ x: -4, width: 48, strokes: [] });
});

/**
 * Ways to make one layer of several. Each answers with the id of the new layer, so the tests below
 * can treat a container and a drawn shape alike.
 */
const wraps = [
  ['a group', (editor: Editor) => editor.groupSelected()],
  ['a frame', (editor: Editor) => editor.frameSelection()],
  ['a row', (editor: Editor) => editor.wrapInAutoLayout()],
  ['a component', (editor: Editor) => editor.wrapSelectionInContainer('COMPONENT')],
  ['one shape', (editor: Editor) => editor.booleanOperationSelected('UNION')],
  ['one outline', (editor: Editor) => editor.flattenSelected()],
] as const;

test.each(wraps)('a layer that says itself where it lies across a row stays there as %s', (_, wrap) => {
  const { editor, graph, ids } = openRichEditor();
  const { id } = graph.createNode('FRAME', ids.pageId, { width: 200, height: 100, layoutMode: 'HORIZONTAL' });
  // The icons are centred by their own setting: 20 high in a row of 100, they lie at 40. What
  // comes around them has to take that over, or the row would place it by its own alignment.
  const icon = { y: 40, width: 20, height: 20, fills: [solid(1, 0, 0)], layoutAlignSelf: 'CENTER' } as const;
  editor.select([0, 20].map((x) => graph.createNode('RECTANGLE', id, { ...icon, x }).id));
  expect(graph.getNode(wrap(editor) ?? '')).toMatchObject({ x: 0, y: 40, width: 40, height: 20 });
});

test.each(wraps)(
  'layers that ignore the auto layout stay in their places as %s, and the others in theirs',
  (_, wrap) => {
    const { editor, graph, ids } = openRichEditor();
    // The list hugs its layers, so anything that slips into its flow would change its size and be
    // noticed in the bounds.
    editor.updateNodeWithUndo(ids.list, { primaryAxisSizing: 'HUG' });
    const badges = [120, 150].map((x) => {
      const { id } = graph.createNode('RECTANGLE', ids.list, {
        x,
        y: 5,
        width: 20,
        height: 20,
        fills: [solid(1, 0, 0)],
      });
      editor.updateNodeWithUndo(id, { layoutPositioning: 'ABSOLUTE' });
      return id;
    });
    const boundsOf = (id: string) => graph.getAbsoluteBounds(id);
    // The list itself is compared along with its layers, as it could grow without moving them.
    const flow = () => [ids.list, ids.title, ids.row, ids.button].map(boundsOf);
    const before = flow();
    editor.select(badges);
    const wrapped = wrap(editor) ?? '';
    // The badges cover 120 to 170 in the list, so they are 50 wide together. In absolute numbers
    // that is 220 and 55, as the list begins at 100 and 50.
    expect(boundsOf(wrapped)).toEqual({ x: 220, y: 55, width: 50, height: 20 });
    expect(flow()).toEqual(before);
    // Only a group can be taken apart by the next command, so the other ways end here. Once
    // ungrouped, the badges must still ignore the flow and lie where they did.
    if (graph.getNode(wrapped)?.type !== 'GROUP') return;
    const places = badges.map(boundsOf);
    editor.ungroupSelected();
    expect([badges.map(boundsOf), flow()]).toEqual([places, before]);
  },
);

test.each([
  ['joined', 'fills', (editor: Editor) => editor.booleanOperationSelected('UNION')],
  ['as one outline', 'fills', (editor: Editor) => editor.flattenSelected()],
  ['as the outlines of their lines', 'strokes', (editor: Editor) => editor.outlineStrokeSelected()],
] as const)('shapes go on following the variable of their colour when they are %s', (_, list, join) => {
  const { editor, graph, ids, variables } = openRichEditor();
  const grey = { ...solid(0.5, 0.5, 0.5), weight: 4, align: 'CENTER' } as const;
  const boxes = [0, 10].map((x) => graph.createNode('RECTANGLE', ids.pageId, { x, [list]: [grey] }).id);
  // The paint itself is grey, and only the variable makes it another colour. A shape that took
  // over the grey would have lost the link.
  for (const id of boxes) editor.bindVariable(id, `${list}/0/color`, variables.ink);
  editor.select(boxes);
  // The binding is found under the fills in all three cases, also where it was on a stroke,
  // because lines that become an area are painted with its fill.
  expect(graph.getNode(join(editor) ?? '')).toMatchObject({
    fills: [{ color: { r: 0, g: 0, b: 1 }, opacity: 0.5 }],
    boundVariables: { 'fills/0/color': variables.ink },
  });
});

test.each([
  ['as one outline', (editor: Editor) => editor.flattenSelected()],
  ['joined', (editor: Editor) => editor.booleanOperationSelected('UNION')],
] as const)('the gradient of a turned shape runs as before when it is %s', (_, join) => {
  const { editor, graph, ids } = openRichEditor();
  const gradient = {
    ...solid(0, 0, 0),
    type: 'GRADIENT_LINEAR',
    gradientStops: [0, 1].map((position) => ({ position, color: { r: position, g: 0, b: 0, a: 1 } })),
    gradientTransform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 },
  } as const;
  // Both boxes lie on the same spot, so the new shape covers the same area as either of them. The
  // middle of the gradient therefore has to remain in the middle of the box.
  const box = { width: 100, height: 50, rotation: 90, fills: [gradient] };
  const boxes = ['A', 'B'].map((name) => graph.createNode('RECTANGLE', ids.pageId, { ...box, name }).id);
  editor.select(boxes);
  const [fill] = graph.getNode(join(editor) ?? '')?.fills ?? [];
  // It ran from left to right, and runs downwards since the shape was turned.
  expect(fill && getGradientParameters(fill).angle).toBeCloseTo(90);
  // The angle alone would also be right for a gradient that was pushed aside, hence the look at
  // its centre.
  expect(fill && getGradientParameters(fill)).toMatchObject({
    centerX: expect.closeTo(0.5),
    centerY: expect.closeTo(0.5),
  });
});

test('names count up and down', () => {
  const scene = openRichEditor();
  const boxes = addBoxes(scene, { name: 'Box' });
  scene.editor.select(boxes);
  const names = (replacement: string, match?: string) => [
    ...scene.editor.previewRenameSelected({ replacement, ...(match && { match }) }).names.values(),
  ];
  // Three boxes count down from 3, filled up to two digits. With a match, only the "o" in "Box"
  // gives way to the number. A replacement of blanks leaves no name, so the type provides one, and
  // an open bracket is reported instead of thrown.
  expect(names('Icon $NN')).toEqual(['Icon 03', 'Icon 02', 'Icon 01']);
  expect(names('$n', 'o')).toEqual(['B1x', 'B2x', 'B3x']);
  expect(names('  ')).toEqual(['Rectangle', 'Rectangle', 'Rectangle']);
  expect(scene.editor.previewRenameSelected({ match: '(', replacement: '' }).error).toBe('invalid-pattern');
});

test('nothing is put into itself, into the fixed part of an instance or beside the pages', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.reorderChildWithUndo(ids.list, graph.rootId, 1);
  // The answer is true here although nothing moves, and the same goes for a list that is to go
  // into its own row. For the label in the instance it is false.
  expect(editor.reparentNodes([ids.list, ids.pageId], graph.rootId)).toBe(true);
  expect(editor.reparentNodes([ids.list], ids.row)).toBe(true);
  expect(editor.reparentNodes([ids.star], layerNamed(graph, ids.other, 'Label').id)).toBe(false);
  editor.reorderChildWithUndo(ids.star, ids.other, 0);
  // Drawing a shape there throws, whereas the other commands in this test quietly leave things as
  // they are.
  expect(() => editor.createShape('RECTANGLE', 0, 0, 1, 1, ids.other)).toThrow('locked part of an instance');
  // Read after all of the attempts: the list is still on its page, and none of them has left an
  // undo step.
  expect([graph.getNode(ids.list)?.parentId, editor.undo.canUndo]).toEqual([ids.pageId, false]);
});

// While layers are dragged, many places may be asked about in a row. The check is therefore made
// once for the layers and then called with one place after another.
test('what layers hold is looked through once, however many places they might go to', () => {
  const { editor, graph, ids } = openRichEditor();
  const frameIds = Array.from({ length: 50 }, () => {
    const component = graph.createNode('COMPONENT', ids.pageId);
    return graph.createNode('FRAME', component.id).id;
  });
  const moved = graph.createNode('FRAME', ids.pageId);
  for (let k = 0; k < 50; k++) graph.createNode('RECTANGLE', moved.id);
  const [own] = graph.getChildren(moved.id);
  const looks = vi.spyOn(graph, 'getChildren');
  const takesBoth = editor.createPlaceCheck([moved.id, ids.star]);
  // A layer can go neither into itself nor into something it holds, while the frames in the
  // components take both layers.
  expect([moved.id, own.id, ...frameIds].map(takesBoth)).toEqual([false, false, ...frameIds.map(() => true)]);
  // The moved frame and its 50 boxes, looked through anew for each of 52 places, would come to
  // more than 2600 calls. The limit leaves room for other looks, but not for that.
  expect(looks.mock.calls.length).toBeLessThan(500);
});

test('a layer that leaves a turned group of an opened design is turned in the saved file as it is then', async () => {
  const reopened = async (graph: SceneGraph) => readDesign(await serializeDesign(graph)).graph;
  // The design is saved and opened before the test begins, so its layers come from a file, with
  // whatever they keep from there.
  const graph = await reopened(openRichEditor().graph);
  const [star, list] = ['Star', 'List'].map((name) => layerNamed(graph, graph.rootId, name));
  // Layout gives it the place there that it had in the group.
  openEditor(graph).reorderInAutoLayout(star.id, list.id, 0);
  const saved = await reopened(graph);
  // Within the turned group, the star got its turn from around it, and outside it has to have that
  // itself. The opened copy is compared as well, since the file could still hold the rotation from
  // before the move.
  expect([star.rotation, layerNamed(saved, saved.rootId, 'Star').rotation]).toEqual([
    expect.closeTo(-30, 3),
    expect.closeTo(-30, 3),
  ]);
});
