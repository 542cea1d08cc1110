/*
 * Copies layers of small made designs and pastes them within the same design, into other ones and
 * out of opened files. A copy yields a snapshot, which is pasted directly as between tabs, and
 * HTML, which stands for the way through the system clipboard; many tests take both ways and
 * expect the same. A paste leaves its layers selected, and that is how the tests find them.
 * Changes to components reach their instances later, so tests wait for them to settle before they
 * compare, and several also save and read the design to see that the links last.
 */
import { deflateSync } from 'fflate';
import { expect, test, vi } from 'vitest';
import { bytesToBase64 } from '#basics';
import { decodeFigClipboard, serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { type DesignNode, getNodeSpace, SceneGraph } from '#design/scene';
import { graphFaults, layerNamed, solid } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import type { Editor } from '../core/createEditor';
import { openEditor, openRichEditor, settled, stateOf, testCommands } from '../testing/testCommands';
import { lostParts } from '../testing/walk/lostParts';

// Awaited at the top of the module, so the tests below are registered only once the fonts are
// there.
loadTestFonts(await loadDrawingLibrary());

/**
 * Replaces the selection with the given layers and leaves it so. A test that pastes with something
 * else chosen, or with nothing, has to say so afterwards. Throwing on an empty copy spares the
 * callers a check for null.
 */
async function copy({ editor }: ReturnType<typeof openRichEditor>, ...ids: string[]) {
  editor.select(ids);
  const { html, plainText, snapshot } = await editor.prepareCopy();
  if (!snapshot) throw new Error('Nothing was copied.');
  return { html, plainText, snapshot };
}

testCommands({
  'paste into the same design': async (scene) => {
    const { snapshot } = await copy(scene, scene.ids.group, scene.ids.row);
    scene.editor.deleteSelected();
    scene.editor.pasteSnapshot(snapshot);
    // One deletion and one paste, so two changes.
    return 2;
  },
  'paste components that were cut': async (scene) => {
    const { snapshot } = await copy(scene, scene.ids.variants, scene.ids.icon, scene.ids.other);
    scene.editor.deleteSelected();
    scene.editor.pasteSnapshot(snapshot);
    // The first paste brings the components back under their old ids. By the second one these ids
    // are taken, so it has to make something new.
    scene.editor.pasteSnapshot(snapshot);
    return 3;
  },
  'paste from another design': async (scene) => {
    const other = openRichEditor();
    const { snapshot } = await copy(other, other.ids.list, other.ids.group);
    scene.editor.pasteSnapshot(snapshot, { x: 500, y: 500 });
  },
  'paste in the place of what is selected': async (scene) => {
    const { snapshot } = await copy(scene, scene.ids.group);
    // Two layers with different parents are chosen, and a single pasted one takes their place.
    scene.editor.select([scene.ids.row, scene.ids.line]);
    scene.editor.pasteSnapshot(snapshot, undefined, { replaceSelection: true });
  },
  'paste from another program': async (scene) => {
    const other = openRichEditor();
    const { html } = await copy(other, other.ids.list);
    scene.editor.pasteFromHTML(html);
  },
});

test('a layer comes back into its frame, right on top of the one that was copied', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const { snapshot, plainText } = await copy(scene, ids.star);
  // With nothing chosen, the frame to return to can only come from the copy itself.
  editor.clearSelection();
  editor.pasteSnapshot(snapshot);
  const [id] = editor.state.selectedIds;
  const { x, y, rotation, parentId } = graph.getNode(ids.star) ?? {};
  expect(plainText).toBe('Star');
  expect(graph.getNode(id)).toMatchObject({ parentId, x: expect.closeTo(x ?? 0), y: expect.closeTo(y ?? 0), rotation });
});

test('other programs get the words of copied texts', async () => {
  const scene = openRichEditor();
  const { id } = scene.graph.createNode('TEXT', scene.ids.pageId, { name: 'Title', text: 'All the\nwords' });
  // The text of two lines gives two entries and the star, which has no words, gives its name.
  // Sorting leaves the order of the copied layers out of the check; capitals come before small
  // letters.
  expect((await copy(scene, id, scene.ids.star)).plainText.split('\n').sort()).toEqual(['All the', 'Star', 'words']);
});

// Cuts the whole set, one variant of it, or the section, so the lost component is either the
// copied layer itself or lies within it. Ids, names and followed components inside an instance
// elsewhere are noted before the cut and have to be the same after the paste.
test.each(['variants', 'plain', 'section'] as const)('a component that was cut is the same again: %s', async (name) => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  // One variant now shows the other, so cutting the set takes away a component together with an
  // instance of it.
  graph.createInstance(ids.bold, ids.plain, { name: 'Inner' });
  await settled();
  const shown = () => graph.flattenTree(ids.button).map(({ node }) => [node.id, node.name, node.componentId]);
  const before = shown();
  const { snapshot } = await copy(scene, ids[name]);
  editor.deleteSelected();
  await settled();
  editor.pasteSnapshot(snapshot);
  expect([...editor.state.selectedIds]).toEqual([ids[name]]);
  // Changed only after the paste: the instance says the new word only if it really follows the
  // component that came back, and not merely looks like it.
  graph.updateNode(layerNamed(graph, ids.plain, 'Label').id, { text: 'Buy' });
  await settled();
  const { graph: saved } = readDesign(await serializeDesign(graph));
  const button = layerNamed(saved, layerNamed(saved, saved.rootId, 'List').id, 'Style=Plain');
  expect([button.type, layerNamed(saved, button.id, 'Label').text]).toEqual(['INSTANCE', 'Buy']);
  expect(shown()).toEqual(before);
  // The ids are in use again, so the same snapshot now gives a layer with an id of its own.
  editor.pasteSnapshot(snapshot);
  expect(editor.state.selectedIds.has(ids[name])).toBe(false);
  expect(graphFaults(graph)).toEqual([]);
});

test('instances in an instance keep their places and filled slots when its component is cut and pasted', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  // Both parts have the same name, so they can be told apart by the component they show but not by
  // what they are called.
  for (const shown of [ids.icon, ids.plain]) graph.createInstance(shown, card, { name: 'Part' });
  const instance = editor.createInstanceFromComponent(card, 300, 0) ?? '';
  const parts = () => graph.getChildren(instance).map(({ id, componentId }) => [id, componentId]);
  const before = parts();
  // A new name and a layer put into a slot are changes of the instance alone. They are what would
  // be lost if its parts were built anew from the pasted component.
  editor.renameNode(before[0][0] ?? '', 'Mine');
  const inSlot = editor.addInstanceToSlot(layerNamed(graph, instance, 'Slot').id, ids.icon) ?? '';
  // The second round cuts the component that the first one pasted, so whatever ties the instance
  // to it has to survive being restored as well.
  for (const _time of ['once', 'again']) {
    const { snapshot } = await copy(scene, card);
    editor.deleteSelected();
    await settled();
    editor.pasteSnapshot(snapshot);
    await settled();
    expect([parts(), layerNamed(graph, instance, 'Slot').childIds.includes(inSlot)]).toEqual([before, true]);
  }
});

// Builds a chain: the chip holds two icons, the card holds the chip, and an instance shows the
// card. In that instance the first icon is exchanged for the bell and the words of the bell are
// changed, so one change rests on another two levels below the component that is cut.
test('what was exchanged two levels down in an instance stays, with its words, when the component is cut and pasted', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const [chip, card, bell] = ['Chip', 'Card', 'Bell'].map(
    (name) => graph.createNode('COMPONENT', ids.pageId, { name }).id,
  );
  graph.createNode('TEXT', bell, { name: 'Words', text: 'One' });
  for (const name of ['First', 'Second']) graph.createInstance(ids.icon, chip, { name });
  graph.createInstance(chip, card);
  const instance = editor.createInstanceFromComponent(card, 300, 0) ?? '';
  graph.swapInstanceComponent(layerNamed(graph, instance, 'First').id, bell);
  editor.updateNodeWithUndo(layerNamed(graph, instance, 'Words').id, { text: 'Mine' });
  const layers = () => graph.flattenTree(instance).map(({ node }) => [node.id, node.name, node.text]);
  const before = layers();
  const { snapshot } = await copy(scene, card);
  editor.deleteSelected();
  await settled();
  editor.pasteSnapshot(snapshot);
  await settled();
  expect(layers()).toEqual(before);
  const saved = readDesign(await serializeDesign(graph)).graph;
  // Exactly one layer in the file may say this. More would mean that the change had also been
  // written to a component or to another instance.
  expect([...saved.getAllNodes()].filter(({ text }) => text === 'Mine')).toHaveLength(1);
});

test('a component that was copied is pasted as an instance of it', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  // Pastes with nothing, the component itself and another layer chosen. The component is still
  // there under its id, so it can't be brought back, and each time an instance of it is made.
  for (const selected of [[], [ids.icon], [ids.group]]) {
    const { snapshot } = await copy(scene, ids.icon);
    editor.select(selected);
    editor.pasteSnapshot(snapshot);
    expect(editor.getSelectedNodes()).toMatchObject([{ type: 'INSTANCE', componentId: ids.icon }]);
  }
  expect(graphFaults(graph)).toEqual([]);
});

// Within a copied section a single component turns into an instance of the original, while a set
// of variants is copied as a set. Duplicating and pasting have to agree on this.
test('a copied frame shows the components that it holds', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const { snapshot } = await copy(scene, ids.section);
  for (const more of [() => editor.duplicateSelected(), () => editor.pasteSnapshot(snapshot)]) {
    editor.select([ids.section]);
    more();
    const [{ id }] = editor.getSelectedNodes();
    const icon = layerNamed(graph, id, 'Icon');
    expect(icon).toMatchObject({ type: 'INSTANCE', componentId: ids.icon, y: 300 });
    expect(layerNamed(graph, id, 'Button').type).toBe('COMPONENT_SET');
    // The instance takes the place in the order that the component had, so what covers what stays
    // the same.
    expect(graph.getNode(id)?.childIds.indexOf(icon.id)).toBe(graph.getNode(ids.section)?.childIds.indexOf(ids.icon));
  }
  expect(graphFaults(graph)).toEqual([]);
});

test('a cut component is pasted as a copy where it would come to show itself', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const { snapshot } = await copy(scene, ids.plain);
  editor.deleteSelected();
  // The cut variant shows the icon. Moving an instance of that variant into the icon closes a
  // circle as soon as the variant is back under its old id. Its own icon is removed first, or the
  // move itself would already make one.
  graph.deleteNode(layerNamed(graph, ids.other, 'Icon').id);
  graph.reparentNode(ids.other, ids.icon);
  editor.pasteSnapshot(snapshot);
  await settled();
  // The variant was put back, the circle was found and it was deleted again, so its old id is
  // free. What got pasted is a component of the same name with another id.
  expect([graph.getNode(ids.plain), graphFaults(graph)]).toEqual([undefined, []]);
  expect(editor.getSelectedNodes()).toMatchObject([{ type: 'COMPONENT', name: 'Style=Plain' }]);
});

// The snapshot still holds the icon with its old shape. The design has changed the icon since, and
// the pasted layer has to show what is there now.
test('a pasted instance shows its component as that is now', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const { snapshot } = await copy(scene, ids.bold);
  graph.deleteNode(ids.shape);
  graph.createNode('ELLIPSE', ids.icon, { name: 'Dot' });
  editor.select([ids.variants]);
  editor.pasteSnapshot(snapshot);
  const icon = layerNamed(graph, [...editor.state.selectedIds][0], 'Icon');
  expect(graph.getChildren(icon.id).map(({ name }) => name)).toEqual(['Dot']);
});

test('an instance that fills its frame is as large where it is pasted beside all frames', async () => {
  const scene = openRichEditor();
  const { editor, ids } = scene;
  const id = editor.createInstanceFromComponent(ids.icon, 0, 0, ids.list) ?? '';
  // Stretching gives the instance the width of its column. On a page there is nothing to stretch
  // to, so that width has to come along with the copy.
  editor.updateNodeWithUndo(id, { layoutAlignSelf: 'STRETCH' });
  const { width } = editor.getNode(id) ?? {};
  const { html, snapshot } = await copy(scene, id);
  const others = [openEditor(new SceneGraph()), openEditor(new SceneGraph())];
  editor.pasteSnapshot(snapshot, { x: -2000, y: -2000 });
  others[0].pasteSnapshot(snapshot);
  others[1].pasteFromHTML(html);
  await settled();
  const pasted = [editor, ...others].flatMap((each) => each.getSelectedNodes());
  // Makes sure that the column really changed the width. Otherwise an instance that fell back to
  // the size of its component would pass as well.
  expect(width).not.toBe(editor.getNode(ids.icon)?.width);
  expect(pasted.map((node) => node.width)).toEqual([width, width, width]);
});

// Each entry makes a copy in its own way and gives back the editor that holds it, so that one
// check serves copies in the same and in another design.
test.each<[string, (scene: ReturnType<typeof openRichEditor>, id: string) => Editor | Promise<Editor>]>([
  [
    'duplicated',
    ({ editor }, id) => {
      editor.select([id]);
      editor.duplicateSelected();
      return editor;
    },
  ],
  [
    'pasted beside it, after its component was moved',
    async (scene, id) => {
      const { snapshot } = await copy(scene, id);
      // Touches the component that an instance in the frame follows. The update this sets off must
      // not lay the copy out anew.
      scene.editor.updateNodeWithUndo(scene.ids.icon, { x: 900 });
      scene.editor.clearSelection();
      scene.editor.pasteSnapshot(snapshot);
      return scene.editor;
    },
  ],
  [
    'pasted in another design',
    async (scene, id) => {
      const other = openEditor(new SceneGraph());
      other.pasteFromHTML((await copy(scene, id)).html);
      return other;
    },
  ],
])(
  'layers that a file has elsewhere than auto layout would put them stay there in a copy that is %s',
  async (_, make) => {
    const scene = openRichEditor();
    const { graph, ids, editor } = scene;
    // Written as imported state, so the boxes stay as given although both frames have auto layout.
    // The column at 7, 3 and the rectangle at 5, 2 lie where a layout without padding would not
    // put them.
    const frame = graph.applyImportedStateDuring(() => {
      const size = { width: 100, height: 50 };
      const row = graph.createNode('FRAME', editor.state.currentPageId, { layoutMode: 'HORIZONTAL', ...size });
      const column = graph.createNode('FRAME', row.id, { layoutMode: 'VERTICAL', x: 7, y: 3, width: 20, height: 20 });
      graph.createNode('RECTANGLE', column.id, { x: 5, y: 2, width: 10, height: 10 });
      graph.createInstance(ids.icon, row.id, { x: 40, y: 1, width: 33, height: 21 });
      return row;
    });
    // Covers the layers within the frame but not the frame itself, whose copy may lie elsewhere.
    const boxesIn = (design: SceneGraph, id: string) =>
      design.flattenTree(id).map(({ node: { x, y, width, height } }) => [x, y, width, height]);
    const boxes = boxesIn(graph, frame.id);
    const place = await make(scene, frame.id);
    await settled();
    const [pasted] = place.state.selectedIds;
    expect(pasted).not.toBe(frame.id);
    expect(boxesIn(place.graph, pasted)).toEqual(boxes);
  },
);

// The row says nothing of its own about direction and takes it from the frame it is pasted into.
// Its box of 10 then lies at the right end of the 100, at 90.
test('what is pasted into a frame that is read from the right is laid out so, also when it is copied out of that again', async () => {
  const scene = openRichEditor();
  const { editor, graph } = scene;
  const page = editor.state.currentPageId;
  const row = graph.createNode('FRAME', page, { layoutMode: 'HORIZONTAL', width: 100, height: 50 });
  graph.createNode('RECTANGLE', row.id, { width: 10, height: 10 });
  const { html } = await copy(scene, row.id);
  const arabic = graph.createNode('FRAME', page, { layoutDirection: 'RTL', width: 300, height: 300 });
  editor.select([arabic.id]);
  editor.pasteFromHTML(html);
  const [inside] = editor.getSelectedNodes();
  const other = openEditor(new SceneGraph());
  other.pasteFromHTML((await copy(scene, inside.id)).html);
  const [outside] = other.getSelectedNodes();
  // Widening makes the row lay itself out again in a design where nothing around it reads from the
  // right. The box goes to 80 - 10 = 70 only if the direction came along with the copy.
  other.updateNodeWithUndo(outside.id, { width: 80 });
  expect(graph.parentOf(inside)).toBe(arabic);
  expect([graph.getChildren(inside.id)[0].x, other.graph.getChildren(outside.id)[0].x]).toEqual([90, 70]);
});

test('a layer in an instance isn’t replaced, and nothing is pasted elsewhere instead', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const { snapshot } = await copy(scene, ids.star);
  // Any instance that has layers will do, as its layers belong to its component and can't be
  // exchanged for others.
  const instance = [...graph.getAllNodes()].find(({ type, childIds }) => type === 'INSTANCE' && childIds.length);
  editor.select([instance?.childIds[0] ?? '']);
  const count = graph.nodes.size;
  expect(() => editor.pasteSnapshot(snapshot, undefined, { replaceSelection: true })).toThrow('ничего нельзя заменить');
  // Counted after the error, so a layer that was added before the refusal would show up here.
  expect(graph.nodes.size).toBe(count);
});

test('what replaces layers lies where they were, in the place of the first', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const { snapshot, html } = await copy(scene, ids.row);
  const add = (x: number) => graph.createNode('RECTANGLE', ids.section, { x, y: 30, width: 10, height: 10 }).id;
  // The locked layer lies furthest to the left and between the other two in the order. It must
  // neither be removed nor count for the place, so the result begins at 50 and not at 20.
  const [first, locked, second] = [add(50), add(20), add(80)];
  graph.updateNode(locked, { locked: true });
  const pastings = [
    () => editor.pasteSnapshot(snapshot, { x: 0, y: 0 }, { replaceSelection: true }),
    () => editor.pasteFromHTML(html, undefined, { replaceSelection: true }),
  ];
  for (const paste of pastings) {
    // Read anew in each round, as the paste before was undone and the first layer is back.
    const index = graph.getNode(ids.section)?.childIds.indexOf(first);
    editor.select([first, locked, second]);
    paste();
    const [id] = editor.state.selectedIds;
    expect(graph.getNode(id)).toMatchObject({ name: 'Row', parentId: ids.section, x: 50, y: 30 });
    expect(graph.getNode(ids.section)?.childIds.indexOf(id)).toBe(index);
    expect([first, locked, second].map((each) => graph.getNode(each) !== undefined)).toEqual([false, true, false]);
    editor.undoAction();
  }
});

// The variant's text and icon differ from those of the bold one by their words and by the
// component shown. Pasted beside them, they have to keep both differences and not be taken for the
// layers that are already there.
test('a text and an icon from one variant are the same in another one, also in the saved file', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const [label, icon] = ['Label', 'Icon'].map((name) => layerNamed(graph, ids.plain, name).id);
  graph.updateNode(label, { text: 'Buy' });
  graph.swapInstanceComponent(icon, graph.createNode('COMPONENT', ids.pageId, { name: 'Dot' }).id);
  const { snapshot } = await copy(scene, label, icon);
  editor.select([ids.bold]);
  editor.pasteSnapshot(snapshot);
  const saved = readDesign(await serializeDesign(graph)).graph;
  const layers = saved.getChildren(layerNamed(saved, saved.rootId, 'Style=Bold').id);
  // A text is told by its words and an instance by its component; layers with neither drop out.
  // The variant's own two come first, then the pasted two.
  const said = layers.map(({ id, text }) => text || saved.getMainComponent(id)?.name).filter(Boolean);
  expect(said).toEqual(['OK', 'Icon', 'Buy', 'Dot']);
});

// Three ways of getting layers with the same override key into one component: duplicating, pasting
// the same layer twice and detaching two instances of one icon. Changes in an instance find their
// layer by such keys, so equal ones would make the changes of two layers fall together once saved.
test.each<[string, (editor: Editor, component: DesignNode, icon: DesignNode) => unknown]>([
  [
    'duplicated',
    (editor, { childIds }) => {
      editor.select(childIds);
      editor.duplicateSelected();
    },
  ],
  [
    'pasted twice from another design',
    async (editor, { id }) => {
      const other = openRichEditor();
      other.graph.updateNode(other.ids.line, { overrideKey: '90:2' });
      const { html } = await copy(other, other.ids.line);
      for (const _time of [1, 2]) {
        editor.select([id]);
        editor.pasteFromHTML(html);
      }
    },
  ],
  [
    'let go of two instances',
    (editor, { id }, icon) => {
      const instances = [1, 2].map(() => editor.createInstanceFromComponent(icon.id, 0, 0, id) ?? '');
      // Each detached icon leaves a shape of its own in the component, and both come from the one
      // shape that has a key.
      for (const each of instances) {
        editor.select([each]);
        editor.detachInstance();
      }
    },
  ],
])('instances keep what they change in each of the layers that were %s, also in the saved file', async (_, add) => {
  const { graph: design, ids } = openRichEditor();
  const { id } = design.createNode('COMPONENT', ids.pageId, { name: 'Component', width: 500, height: 500 });
  // So do the libraries of other programs name their layers.
  design.createNode('RECTANGLE', id, { overrideKey: '90:1' });
  design.updateNode(ids.shape, { overrideKey: '90:3' });
  // Saved and read once before layers are added, so the component is one that came from a file,
  // keys included.
  const { graph } = readDesign(await serializeDesign(design));
  const editor = openEditor(graph);
  const component = layerNamed(graph, graph.rootId, 'Component');
  await add(editor, component, layerNamed(graph, graph.rootId, 'Icon'));
  const instance = editor.createInstanceFromComponent(component.id) ?? '';
  editor.renameNode(instance, 'Changed');
  const layers = graph.flattenTree(instance);
  // Gives each layer another opacity, 0.125, 0.25, 0.375 and so on, so that swapped or shared
  // changes can be seen. Eighths are exact in binary and can be compared without a tolerance.
  for (const [k, { node }] of layers.entries()) editor.updateNodeWithUndo(node.id, { opacity: (k + 1) / 8 });
  const { graph: saved } = readDesign(await serializeDesign(graph));
  const kept = saved.flattenTree(layerNamed(saved, saved.rootId, 'Changed').id);
  expect(kept.map(({ node }) => node.opacity)).toEqual(layers.map((_each, k) => (k + 1) / 8));
});

test('what is out of view comes into it', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const { snapshot } = await copy(scene, ids.line);
  editor.clearSelection();
  editor.store.setState({ panX: -5000, panY: 0 });
  editor.pasteSnapshot(snapshot);
  const node = graph.getNode([...editor.state.selectedIds][0]);
  const { x, width } = node ? getNodeSpace(graph).bounds(node) : { x: 0, width: 0 };
  // Shifted by -5000, a view 800 wide shows 5000 to 5800, with its middle at 5400. The tolerance
  // of half a pixel leaves room for rounding the place to whole numbers.
  expect(x + width / 2).toBeCloseTo(5400, 0);
  // Between two pixels it would be blurred.
  expect([node?.x, node?.y].map(Number.isInteger)).toEqual([true, true]);
});

test('what is pasted into a frame out of view stays in the frame, and the view comes to it', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const { snapshot, html } = await copy(scene, ids.line);
  const { id } = graph.createNode('FRAME', editor.state.currentPageId, { x: 9000, width: 800, height: 600 });
  for (const paste of [() => editor.pasteSnapshot(snapshot), () => editor.pasteFromHTML(html)]) {
    editor.select([id]);
    editor.store.setState({ panX: 0, panY: 0 });
    paste();
    const [{ parentId, x, width }] = editor.getSelectedNodes();
    // The place within the frame is checked first: the whole line has to lie in its width of 800
    // and may not be moved out to where the user was looking.
    expect([parentId, x >= 0 && x + width <= 800]).toEqual([id, true]);
    const { panX, zoom } = editor.state;
    // The frame begins at 9000 on the page, so the line's place within it is added before zoom and
    // shift turn the sum into a place on the screen.
    const left = (9000 + x) * zoom + panX;
    expect([left >= 0, left < 800]).toEqual([true, true]);
  }
});

test('a copied section lies beside its original', () => {
  const { editor, graph, ids } = openRichEditor();
  const { id } = graph.createNode('SECTION', ids.pageId, { x: 9000, width: 300, height: 200 });
  editor.select([id]);
  editor.duplicateSelected();
  // The section ends at 9300, and a gap of 40 brings the copy to 9340.
  expect(editor.getSelectedNodes()).toMatchObject([{ type: 'SECTION', parentId: ids.pageId, x: 9340, y: 0 }]);
});

test('duplicated screens lie beside all of them, as they lay, and layers within others on their originals', () => {
  const editor = openEditor(new SceneGraph());
  const { graph, state } = editor;
  const add = (type: 'FRAME' | 'TEXT' | 'ELLIPSE', x: number, parentId = state.currentPageId) =>
    graph.createNode(type, parentId, { x, width: 300, height: 600 }).id;
  const [first, second, other] = [0, 400, 800].map((x) => add('FRAME', x));
  const places = () => editor.getSelectedNodes().map(({ x, parentId }) => [x, parentId]);
  editor.select([first, second, add('TEXT', 50), add('FRAME', 7, other), add('ELLIPSE', 9, other)]);
  editor.duplicateSelected();
  const page = state.currentPageId;
  // Beside the first two screens there would be room from 740, but the third lies there up to
  // 1100, so the copies begin at 1140. The second and the title keep their distances of 400 and
  // 50, while the layers in the third screen are copied onto their originals. A set is compared
  // because the order doesn't matter.
  expect(new Set(places())).toEqual(
    new Set([
      [1140, page],
      [1540, page],
      [1190, page],
      [7, other],
      [9, other],
    ]),
  );
  editor.undoAction();
  // Nothing is left to undo, so duplicating all five layers was one step. The layers themselves
  // were made right in the graph and add no step.
  expect(editor.undo.canUndo).toBe(false);
  editor.select([add('TEXT', 60), add('ELLIPSE', 70)]);
  editor.duplicateSelected();
  // Without a screen among them, layers of the page are copied onto their originals.
  expect(places().map(([x]) => x)).toEqual([60, 70]);
});

test.each(['nothing', 'another layer', 'the screens'])(
  'copied screens come beside their originals, as they lay, when %s is chosen',
  async (chosen) => {
    const editor = openEditor(new SceneGraph());
    const { graph } = editor;
    const page = editor.state.currentPageId;
    const screens = [0, 400].map((x) => editor.createShape('FRAME', x, x / 10, 300, 600));
    const title = editor.createShape('TEXT', 0, -40, 100, 20);
    const other = editor.createShape('ELLIPSE', 0, 900, 50, 50);
    editor.select([...screens, title]);
    const { snapshot } = await editor.prepareCopy();
    if (!snapshot) throw new Error('Nothing was copied.');
    // Pastes twice. When the screens are to be chosen, the selection is left alone, so the second
    // paste starts from the copies of the first one.
    for (let round = 0; round < 2; round++) {
      if (chosen !== 'the screens') editor.select(chosen === 'nothing' ? [] : [other]);
      editor.pasteSnapshot(snapshot);
    }
    const places = (type: DesignNode['type']) =>
      graph.getChildren(page).flatMap((node) => (node.type === type ? [[node.x, node.y]] : []));
    // The two screens reach from 0 to 700, and a gap of 40 makes each paste begin 740 further on.
    // The difference of 40 in height between them stays, and the title above moves along at -40.
    expect(places('FRAME').sort(([one], [next]) => one - next)).toEqual(
      [0, 740, 1480].flatMap((x) => [
        [x, 0],
        [x + 400, 40],
      ]),
    );
    expect(places('TEXT')).toEqual([0, 740, 1480].map((x) => [x, -40]));
  },
);

test('screens from another window keep their arrangement, and don’t cover those that came before', async () => {
  const [source, target] = [openEditor(new SceneGraph()), openEditor(new SceneGraph())];
  source.select([0, 400].map((x) => source.createShape('FRAME', x, x / 10, 300, 600)));
  const { html } = await source.prepareCopy();
  // The first two pastes find nothing chosen, and the third finds the screens of the second one
  // chosen. All three have to find free room beside what is there.
  for (const forgets of [true, true, false]) {
    if (forgets) target.clearSelection();
    target.pasteFromHTML(html);
  }
  const places = target.graph.getChildren(target.state.currentPageId).map(({ x, y }) => [x, y]);
  // The HTML says nothing certain about where the first paste lands in an empty design, so places
  // are compared from the leftmost screen.
  const [[left, top]] = places.sort(([one], [next]) => one - next);
  expect(places.map(([x, y]) => [x - left, y - top])).toEqual(
    [0, 740, 1480].flatMap((x) => [
      [x, 0],
      [x + 400, 40],
    ]),
  );
});

test('the view comes to the copy of a screen, which lies beside it', () => {
  const { editor, graph } = openRichEditor();
  const { id } = graph.createNode('FRAME', editor.state.currentPageId, { x: 9000, width: 700, height: 500 });
  editor.select([id]);
  editor.store.setState({ panX: -8950, panY: 50, zoom: 1 });
  editor.duplicateSelected();
  const [{ x, width }] = editor.getSelectedNodes();
  const { panX, zoom } = editor.state;
  // At 700 wide the copy just fits into a view of 800, so both of its edges have to be in view and
  // not only its beginning.
  expect([x * zoom + panX >= 0, (x + width) * zoom + panX <= 800]).toEqual([true, true]);
});

// The copy is taken before the design is saved and opened again, so the clipboard speaks of the
// design as it was, while the paste goes into the one that was read from the file.
test.each(['by the system', 'by the studio'])(
  'a copy lies beside its original after the design was opened anew: %s',
  async (way) => {
    const scene = openRichEditor();
    const { id } = scene.graph.createNode('FRAME', scene.ids.pageId, {
      name: 'Screen',
      x: 9000,
      width: 375,
      height: 500,
    });
    const { html, snapshot } = await copy(scene, id);
    const { graph } = readDesign(await serializeDesign(scene.graph));
    const editor = openEditor(graph);
    // Found by its name, as the test doesn't count on ids being the same after reading.
    const original = layerNamed(graph, graph.rootId, 'Screen');
    editor.select([original.id]);
    if (way === 'by the system') editor.pasteFromHTML(html);
    else editor.pasteSnapshot(snapshot);
    const [pasted] = editor.getSelectedNodes();
    expect(pasted).toMatchObject({ name: 'Screen', parentId: original.parentId, x: 9000 + 375 + 40, y: original.y });
  },
);

test.each(['in the same tab', 'by the system'])(
  'a frame that is copied and pasted again and again lies beside the ones before, and comes into another that is selected: %s',
  async (way) => {
    const scene = openRichEditor();
    const { editor, graph, otherPageId } = scene;
    await editor.switchPage(otherPageId);
    // The screen takes up 0 to 200 and the other one 500 to 700, which leaves a space between them
    // where only one copy fits.
    const [screen, other] = [0, 500].map((x) => graph.createNode('FRAME', otherPageId, { x, width: 200, height: 90 }));
    const card = graph.createNode('FRAME', screen.id, { x: 10, width: 50, height: 50 });
    // The first copy begins at 200 + 40 = 240 and ends at 440. The next would begin at 480 and run
    // into the other screen, so it comes after that at 740, and the third at 980. The card lies in
    // a frame, and its copies stay at 10 on top of it.
    for (const [{ id, parentId }, places] of [
      [screen, [240, 740, 980]],
      [card, [10, 10, 10]],
    ] as const) {
      const { snapshot, html } = await copy(scene, id);
      const paste = () => {
        if (way === 'in the same tab') editor.pasteSnapshot(snapshot);
        else editor.pasteFromHTML(html);
        return editor.getSelectedNodes()[0];
      };
      // Without the source only the copies are known.
      if (way === 'by the system') editor.select(parentId === otherPageId ? [] : [parentId ?? '']);
      const made = [paste(), paste(), paste()];
      expect(made.map((each) => each.parentId)).toEqual([parentId, parentId, parentId]);
      // The way through the system is checked for the parent only, not for the exact place.
      if (way === 'in the same tab') expect(made.map(({ x }) => x)).toEqual(places);
      // Choosing another frame has to win over the place beside the original, even after several
      // pastes went there.
      editor.select([other.id]);
      expect(paste().parentId).toBe(other.id);
    }
  },
);

test('a column on another page grows with what is pasted into it', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids, otherPageId } = scene;
  const { snapshot } = await copy(scene, ids.row);
  const sizing = { layoutMode: 'VERTICAL', primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  const column = graph.createNode('FRAME', otherPageId, sizing);
  editor.select([column.id]);
  editor.pasteSnapshot(snapshot);
  // The column hugs its content in both directions, so it takes the size of the pasted row. It
  // lies on a page that isn't the current one, and is laid out all the same.
  expect([column.width, column.height]).toEqual([200, 30]);
});

test('what is pasted at a point belongs to the frame there, or to the page beside all frames', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const { snapshot, html } = await copy(scene, ids.star);
  const pageId = editor.state.currentPageId;
  const frame = graph.createNode('FRAME', pageId, { x: 9000, width: 800, height: 600 });
  // The first point lies within the frame, which reaches from 9000 to 9800. The second is left of
  // it, where only the page is.
  for (const [x, parentId] of [
    [9400, frame.id],
    [8500, pageId],
  ] as const) {
    for (const paste of ['pasteSnapshot', 'pasteFromHTML'] as const) {
      // The original is chosen before each paste, to show that a given point counts for more than
      // the selection.
      editor.select([ids.star]);
      if (paste === 'pasteSnapshot') editor.pasteSnapshot(snapshot, { x, y: 300 });
      else editor.pasteFromHTML(html, { x, y: 300 });
      expect(editor.getSelectedNodes().map((node) => node.parentId)).toEqual([parentId]);
    }
  }
});

test('what another program copied is seen in the chosen frame, wherever it lay there', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  // Moved far from the origin, so that a place taken over from there would lie way outside the
  // frame.
  graph.updateNode(ids.row, { x: 4000, y: -300 });
  const { html } = await copy(scene, ids.row);
  const { id } = graph.createNode('FRAME', editor.state.currentPageId, { x: 9000, width: 800, height: 600 });
  editor.select([id]);
  editor.pasteFromHTML(html);
  const [{ parentId, x, y, width, height }] = editor.getSelectedNodes();
  // The middle of the row is the middle of the frame, half of 800 by 600.
  expect([parentId, x + width / 2, y + height / 2]).toEqual([id, 400, 300]);
});

// Each entry gives the layout that the copied button came from, the one it goes into, and the
// sizes expected of the box already there and of the button. The receiving frame measures 400 by
// 240, and its own box grows along the layout.
test.each<[string, DesignNode['layoutMode'], DesignNode['layoutMode'], (readonly [number, number])[]]>([
  [
    'fills another one, beside what did so',
    'HORIZONTAL',
    'HORIZONTAL',
    [
      [200, 30],
      [200, 40],
    ],
  ],
  [
    'fills the width of a column',
    'HORIZONTAL',
    'VERTICAL',
    [
      [100, 200],
      [400, 40],
    ],
  ],
  [
    'has its size in a row if it lay freely',
    'NONE',
    'HORIZONTAL',
    [
      [120, 30],
      [280, 40],
    ],
  ],
])('what filled a row %s, in the same tab as in another', async (_, from, to, sizes) => {
  const openFrame = (layoutMode: DesignNode['layoutMode'], width: number, button: Partial<DesignNode>) => {
    const editor = openEditor(new SceneGraph());
    const { graph, state } = editor;
    const { id } = graph.createNode('FRAME', state.currentPageId, { layoutMode, width, height: 240 });
    // Both the copied button and the box in the receiving frame grow, so after the paste they may
    // have to share the room.
    return { editor, id, button: graph.createNode('FRAME', id, { ...button, layoutGrow: 1 }) };
  };
  const row = { layoutMode: 'HORIZONTAL', primaryAxisSizing: 'HUG' } as const;
  const source = openFrame(from, 280, { ...row, width: 280, height: 40 });
  source.editor.select([source.button.id]);
  const { snapshot, html } = await source.editor.prepareCopy();
  const pasted = ['in the same tab', 'in another'].map((where) => {
    const { editor, id } = openFrame(to, 400, { width: 100, height: 30 });
    editor.select([id]);
    if (where === 'in another') editor.pasteFromHTML(html);
    else if (snapshot) editor.pasteSnapshot(snapshot);
    return editor.getChildren(id);
  });
  // In a row the two share 400 as 200 each. In a column the button fills the width of 400 at its
  // height of 40 and leaves 240 - 40 = 200 to the box. From a frame without layout it keeps its
  // 280, so the box gets 120.
  expect(pasted[1]).toMatchObject(sizes.map(([width, height]) => ({ width, height })));
  const sizing = ({ width, height, layoutGrow, primaryAxisSizing }: DesignNode) => [
    width,
    height,
    layoutGrow,
    primaryAxisSizing,
  ];
  // The way through the snapshot has to give the same, not only in size but also in how the layers
  // are set to grow and hug.
  expect(pasted[1].map(sizing)).toEqual(pasted[0].map(sizing));
});

test('pictures of areas and outlines reach another window', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  // Two pictures with different bytes, one for the area and one for the outline, so that a copy
  // which looks for pictures in fills alone would miss the second.
  const hashes = [1, 2].map((byte) => editor.storeImage(new Uint8Array([byte])));
  const [fill, line] = hashes.map((imageHash) => ({ ...solid(0, 0, 0), type: 'IMAGE', imageHash }) as const);
  graph.updateNode(ids.row, { fills: [fill], strokes: [{ ...line, weight: 4, align: 'INSIDE' }] });
  const { html, snapshot } = await copy(scene, ids.row);
  const others = [openRichEditor().editor, openRichEditor().editor];
  others[0].pasteFromHTML(html);
  others[1].pasteSnapshot(snapshot);
  for (const { graph: pasted } of others)
    expect(hashes.map((hash) => pasted.images.get(hash))).toEqual([new Uint8Array([1]), new Uint8Array([2])]);
});

test('layers show the same mode in another window, and a page keeps the one that it chose there in the saved file', async () => {
  const scene = openRichEditor();
  const { editor, ids, variables } = scene;
  // The gap is 12 in the default mode and 20 in the dark one, so the spacing of the list tells
  // which mode is shown.
  editor.updateVariableValue(variables.gap, variables.dark, 20);
  editor.setActiveMode(variables.theme, variables.dark);
  const { html, snapshot } = await copy(scene, ids.list);
  const others = [1, 2].map(() => openEditor(new SceneGraph()));
  others[0].pasteFromHTML(html);
  others[1].pasteSnapshot(snapshot);
  for (const { graph, getCollections, setActiveMode, updateNodeWithUndo } of others) {
    const [{ id, defaultModeId, modes }] = getCollections();
    const [page] = graph.getPages();
    const gap = () => graph.getChildren(page.id)[0].itemSpacing;
    const shown = [gap()];
    // Shows that the variable came with both of its values: the other window can go back to the
    // default mode and get 12.
    setActiveMode(id, defaultModeId);
    shown.push(gap());
    updateNodeWithUndo(page.id, { variableModes: { [id]: modes[1].modeId } });
    const saved = readDesign(await serializeDesign(graph)).graph;
    // In order: as pasted, in the default mode, after the page chose the dark mode for itself, and
    // the same from the file.
    expect([...shown, gap(), layerNamed(saved, saved.rootId, 'List').itemSpacing]).toEqual([20, 12, 20, 20]);
    // The page refers to the collection by id, so in the file that id has to be the one that the
    // collection has there.
    expect(Object.keys(saved.getPages()[0].variableModes)).toEqual([...saved.variableCollections.keys()]);
  }
});

// Both editors open the same file, so their components match. In the second and third case one
// layer here is changed before the paste, once in the variant itself and once in the icon that the
// variant shows.
test.each([
  ['as long as these are as they were', undefined],
  ['but not once one has changed', ['Style=Plain', 'Label']],
  ['but not once one within them has changed', ['Icon', 'Shape']],
])('what comes from another version of a design follows the components that both have, %s', async (_, changed) => {
  const file = await serializeDesign(openRichEditor().graph);
  const [here, there] = [file, file].map((bytes) => openEditor(readDesign(bytes).graph));
  const { graph } = here;
  const componentNamed = (name: string) =>
    [...graph.getAllNodes()].find((node) => node.type === 'COMPONENT' && node.name === name)?.id ?? '';
  if (changed) graph.updateNode(layerNamed(graph, componentNamed(changed[0]), changed[1]).id, { opacity: 0.5 });
  here.clearSelection();
  await settled();
  // Taken after the change and once updates have settled, so undoing the paste has to lead back to
  // exactly this.
  const before = stateOf(graph);
  there.select([layerNamed(there.graph, there.graph.rootId, 'List').id]);
  here.pasteFromHTML((await there.prepareCopy()).html);
  expect(graphFaults(graph)).toEqual([]);
  const pasted = layerNamed(graph, [...here.state.selectedIds][0], 'Style=Plain');
  expect(pasted.componentId === componentNamed('Style=Plain')).toBe(!changed);
  // Nothing came that nobody sees.
  expect(graph.getPages(true).some(({ name }) => name === 'Clipboard dependencies')).toBe(Boolean(changed));
  await settled();
  here.undoAction();
  expect(stateOf(graph)).toEqual(before);
});

test.each(['in another window', 'in another tab'])(
  'what is pasted twice from one design %s follows the same variables and styles, as long as these are as they were',
  async (where) => {
    const scene = openRichEditor();
    const { graph: source, editor, ids } = scene;
    const style = source.createNode('RECTANGLE', source.getPages()[0].id, { name: 'Red', fills: [solid(1, 0, 0)] });
    // Makes the rectangle a shared fill style with a key, the way one from a file looks. The list
    // then refers to it by the id of its source and not by that of the layer.
    source.restoreNodeProperties(
      style.id,
      {
        sharedStyleType: 'FILL',
        internalOnly: true,
        source: { ...style.source, id: '9:1', fig: { ...style.source.fig, rawNodeFields: { key: 'red' } } },
      },
      [],
    );
    source.updateNode(ids.list, { fills: style.fills, fillStyleId: '9:1' });
    const other = openEditor(new SceneGraph());
    const { graph } = other;
    const paste = async () => {
      const { html, snapshot } = await copy(scene, ids.list);
      if (where.endsWith('window')) other.pasteFromHTML(html);
      else other.pasteSnapshot(snapshot);
      const [id] = other.state.selectedIds;
      const list = graph.getNode(id);
      return [list?.boundVariables.itemSpacing, list?.fillStyleId];
    };
    const first = await paste();
    // The ids in the other design can't be foreseen. That there are some is enough here, and the
    // next paste is compared with them.
    expect(first).toEqual([expect.any(String), expect.any(String)]);
    expect(await paste()).toEqual(first);
    expect(graphFaults(graph)).toEqual([]);
    const counts = [graph.variableCollections.size, graph.variables.size];
    other.undoAction();
    // The second paste added no variables, so undoing it may not take away those that the first
    // list still uses.
    expect([graph.variableCollections.size, graph.variables.size]).toEqual(counts);
    // What says something else by now is another one, also in the saved file.
    const gap = source.getNode(ids.list)?.boundVariables.itemSpacing ?? '';
    // Changed in every mode, so the variable says something else whichever one is shown.
    for (const modeId of Object.keys(source.variables.get(gap)?.valuesByMode ?? {}))
      editor.updateVariableValue(gap, modeId, 77);
    source.updateNode(style.id, { fills: [solid(0, 0, 1)] });
    const [third, thirdStyle] = await paste();
    expect([third === first[0], thirdStyle === first[1]]).toEqual([false, false]);
    const saved = readDesign(await serializeDesign(graph)).graph;
    const lists = [...saved.getAllNodes()].filter(({ name }) => name === 'List');
    const fillOf = ({ fillStyleId }: DesignNode) =>
      [...saved.getAllNodes()].find(({ source }) => source.id === fillStyleId)?.fills[0].color.b;
    // The second list was undone, which leaves the first with a gap of 12 and a red fill, whose
    // blue is 0, and the third with 77 and a blue of 1. Neither may have taken over the values of
    // the other.
    expect(lists.map((list) => [list.itemSpacing, fillOf(list)])).toEqual([
      [12, 0],
      [77, 1],
    ]);
  },
);

// The screen shows the card and the card shows the icon. In these orders a component arrives
// before, between or after what uses it, so some components are first needed by a pasted layer and
// only later pasted for themselves.
test.each([
  ['Screen', 'Card', 'Icon'],
  ['Icon', 'Screen', 'Card'],
  ['Card', 'Icon', 'Screen'],
])('what is pasted as %s, %s, %s follows the visible components', async (...order) => {
  const made = new SceneGraph();
  const pageId = made.getPages()[0].id;
  const icon = made.createNode('COMPONENT', pageId, { name: 'Icon' });
  made.createNode('RECTANGLE', icon.id, { name: 'Dot', width: 10, height: 10 });
  const card = made.createNode('COMPONENT', pageId, { name: 'Card', x: 300 });
  made.createInstance(icon.id, card.id);
  const screen = made.createNode('FRAME', pageId, { name: 'Screen', x: 600 });
  made.createInstance(card.id, screen.id);
  const source = openEditor(readDesign(await serializeDesign(made)).graph);
  const other = openEditor(new SceneGraph());
  for (const name of order) {
    source.select([layerNamed(source.graph, source.graph.getPages()[0].id, name).id]);
    other.clearSelection();
    other.pasteFromHTML((await source.prepareCopy()).html);
    await settled();
  }
  const { graph } = other;
  const components = [...graph.getAllNodes()].filter(({ type }) => type === 'COMPONENT');
  // One of each: a component that came along unseen and is then pasted itself may not end up there
  // twice.
  expect(components.map(({ name }) => name).toSorted()).toEqual(['Card', 'Icon']);
  const shown = components.find(({ name }) => name === 'Icon');
  other.updateNodeWithUndo(shown?.childIds[0] ?? '', { opacity: 0.5 });
  await settled();
  const dots = [...graph.getAllNodes()].filter(({ name }) => name === 'Dot');
  // The dot in the icon, the one in the card and the one in the card on the screen. All three
  // change only if both links lead to the visible icon and not to another copy of it.
  expect(dots.map(({ opacity }) => opacity)).toEqual([0.5, 0.5, 0.5]);
  expect(graphFaults(graph)).toEqual([]);
  // Each paste can be taken back in turn, and in the end the page is as empty as at the start.
  while (other.undo.canUndo) other.undoAction();
  expect(graph.getChildren(graph.getPages()[0].id)).toEqual([]);
});

test.each([null, 'left-in-its-library'])(
  'a text keeps the letters of its file in another window (style: %s)',
  async (textStyleId) => {
    const scene = openRichEditor();
    const derivedTextGlyphs = [{ commandsBlob: Uint8Array.of(0), x: 0, y: 9, fontSize: 10, firstCharacter: 0 }];
    // The run names a text style, in the second case one that isn't in this design. Clearing such
    // a name during the paste must not cost the text its stored letters.
    const styleRuns = [{ start: 0, length: 1, style: { fontWeight: 700, textStyleId } }];
    const fields = { text: 'a', fontFamily: 'Nowhere', width: 9, height: 9, styleRuns, derivedTextGlyphs };
    const { snapshot } = await copy(scene, scene.graph.createNode('TEXT', scene.ids.pageId, fields).id);
    const other = openRichEditor().editor;
    other.pasteSnapshot(snapshot);
    expect(other.getSelectedNodes()).toMatchObject([{ text: 'a', derivedTextGlyphs }]);
  },
);

test('layers look the same in another window where their variable took its value from a removed one', async () => {
  const scene = openRichEditor();
  const { editor, ids, variables } = scene;
  // With a value of 7 in the dark mode only, the default mode still depends on the variable that
  // is removed next.
  editor.updateVariableValue(variables.wideGap, variables.dark, 7);
  editor.removeVariable(variables.gap);
  const { html, snapshot } = await copy(scene, ids.list);
  const others = [1, 2].map(() => openEditor(new SceneGraph()));
  others[0].pasteFromHTML(html);
  others[1].pasteSnapshot(snapshot);
  for (const { graph, refreshVariables } of others) {
    // Works the values out anew, which would show if the list had merely kept its old number while
    // its variable had lost the value.
    refreshVariables({ variables: graph.variables.keys() });
    const saved = readDesign(await serializeDesign(graph)).graph;
    const gaps = [graph, saved].map((design) => layerNamed(design, design.rootId, 'List').itemSpacing);
    expect(gaps).toEqual([12, 12]);
  }
});

// The copy is made while the set is still there. In the last case the set is deleted before the
// paste, so its other variants can come only from the copy.
test.each(['in another window', 'in another tab', 'after its set was deleted'])(
  'a pasted instance can show the other variants %s',
  async (where) => {
    const scene = openRichEditor();
    const { html, snapshot } = await copy(scene, scene.ids.button);
    const isSame = where.startsWith('after');
    const { editor, graph } = isSame ? scene : openRichEditor();
    if (isSame) {
      editor.select([scene.ids.variants]);
      editor.deleteSelected();
    }
    if (where.endsWith('window')) editor.pasteFromHTML(html);
    else editor.pasteSnapshot(snapshot);
    const [id] = editor.state.selectedIds;
    editor.switchInstanceVariant(id, 'Style', 'Bold');
    // The weight of 700 belongs to the label of the bold variant, so the switch changed the layers
    // and not just the name of the component.
    expect([graph.getMainComponent(id)?.name, layerNamed(graph, id, 'Label').fontWeight]).toEqual(['Style=Bold', 700]);
    expect(graphFaults(graph)).toEqual([]);
    // In other designs it lies on a page that nobody sees.
    if (!isSame) await expect(editor.goToMainComponent()).rejects.toThrow('нет в этом дизайне');
  },
);

// The opacity is changed in the button, yet what is copied is the icon inside it. The change is
// held by the outer instance and has to pass to the copy, which has no such holder.
test('an instance that is copied out of another one keeps what was changed in it, also in an opened design', async () => {
  const { editor, graph: created, ids } = openRichEditor();
  editor.updateNodeWithUndo(layerNamed(created, ids.button, 'Shape').id, { opacity: 0.5 });
  const { graph } = readDesign(await serializeDesign(created));
  const [opened, other] = [openEditor(graph), openRichEditor().editor];
  opened.select([layerNamed(graph, layerNamed(graph, graph.rootId, 'List').id, 'Icon').id]);
  const { html, snapshot } = await opened.prepareCopy();
  if (snapshot) opened.pasteSnapshot(snapshot, { x: 900, y: 900 });
  other.pasteFromHTML(html);
  for (const each of [opened, other]) {
    const [id] = each.state.selectedIds;
    const component = each.graph.getMainComponent(id);
    // Brings the copies up to date with their component. A change that was copied only as a look,
    // and not as one of the instance itself, would be overwritten here.
    each.graph.syncInstances(component?.id ?? '');
    expect([component?.type, layerNamed(each.graph, id, 'Shape').opacity]).toEqual(['COMPONENT', 0.5]);
  }
});

test('an instance that is copied out of another one says the same in the saved file, whatever was typed into its model', async () => {
  const { editor, graph: created, ids } = openRichEditor();
  let model = ids.plain;
  // Each new component holds an instance of the one before, so the button ends up in the row, the
  // row in the card and the card in the screen.
  for (const name of ['Row', 'Card', 'Screen']) {
    const holder = created.createNode('COMPONENT', ids.pageId, { name }).id;
    created.createInstance(model, holder);
    model = holder;
  }
  type(editor, 'Screen', 'Buy');
  const { graph } = readDesign(await serializeDesign(created));
  const opened = openEditor(graph);
  // The card is what the screen follows, and it now has other words. The row copied out of the
  // screen has to keep those of the screen.
  type(opened, 'Card', 'Sell');
  opened.select([layerNamed(graph, layerNamed(graph, graph.rootId, 'Screen').id, 'Row').id]);
  const { snapshot } = await opened.prepareCopy();
  if (snapshot) opened.pasteSnapshot(snapshot, { x: 900, y: 900 });
  const [copyId] = opened.state.selectedIds;
  opened.updateNodeWithUndo(copyId, { name: 'Copy' });
  const { graph: saved } = readDesign(await serializeDesign(graph));
  expect([graph, saved].map((each) => labelOf(each, 'Copy').text)).toEqual(['Buy', 'Buy']);
});

function labelOf(graph: SceneGraph, name: string): DesignNode {
  return layerNamed(graph, layerNamed(graph, graph.rootId, name).id, 'Label');
}

/**
 * Goes through the text editor and not through the graph, so the words are recorded as a user's
 * typing would be. Selecting all first makes the new text replace the old one.
 */
function type({ graph, textEditing }: Editor, name: string, text: string): void {
  textEditing.startTextEditing(labelOf(graph, name).id);
  textEditing.textEditor.selectAll();
  textEditing.input.insertText(text);
  textEditing.commitTextEdit();
}

test('a text that an instance gave a variable goes on following that as a copy, also in the saved file', async () => {
  const scene = openRichEditor();
  const { editor, graph, ids, variables } = scene;
  const { id: label } = layerNamed(graph, ids.other, 'Label');
  // Bound in the instance alone; the component's label follows no variable through this.
  editor.bindVariable(label, 'text', variables.label);
  const { snapshot } = await copy(scene, label);
  // Pastes once into a set of variants and once into a section, and the binding has to last in
  // both.
  for (const parent of [ids.variants, ids.section]) {
    editor.select([parent]);
    if (snapshot) editor.pasteSnapshot(snapshot);
  }
  const boundIn = (each: SceneGraph) =>
    ['Button', 'Section'].map((name) => {
      const children = each.getChildren(layerNamed(each, each.rootId, name).id);
      return Object.keys(children.find(({ type }) => type === 'TEXT')?.boundVariables ?? {});
    });
  expect(boundIn(readDesign(await serializeDesign(graph)).graph)).toEqual([['text'], ['text']]);
});

// The outer component holds an instance of the inner one, which holds the button. Opacity and slot
// content are changed within the outer component, and the copy is taken from an instance of that.
// The changes belong to neither the copied instance nor its own component, so they have to be
// gathered from the component around it.
test.each(['Inner', 'Style=Plain'])(
  'a copy out of an instance keeps what its component changed in it: %s',
  async (name) => {
    const scene = openRichEditor();
    const { graph: created, ids } = scene;
    const { snapshot: row } = await copy(scene, ids.row);
    const add = (component: string) => created.createNode('COMPONENT', ids.pageId, { name: component }).id;
    const [inner, outer] = [add('Inner'), add('Outer')];
    created.createInstance(ids.plain, inner);
    const nested = created.createInstance(inner, outer)?.id ?? '';
    scene.editor.select([layerNamed(created, nested, 'Slot').id]);
    scene.editor.pasteSnapshot(row);
    scene.editor.updateNodeWithUndo(layerNamed(created, nested, 'Label').id, { opacity: 0.5 });
    created.createInstance(outer, ids.pageId, { name: 'Shown' });
    const { graph } = readDesign(await serializeDesign(created));
    const editor = openEditor(graph);
    editor.select([layerNamed(graph, layerNamed(graph, graph.rootId, 'Shown').id, name).id]);
    const { html, snapshot } = await editor.prepareCopy();
    const others = [openRichEditor().editor, openRichEditor().editor];
    if (snapshot) for (const each of [others[0], editor]) each.pasteSnapshot(snapshot);
    others[1].pasteFromHTML(html);
    await settled();
    for (const each of [...others, editor]) {
      const [id] = each.state.selectedIds;
      // Brings the copy in line with its own component, which knows nothing of the changes. They
      // stay only if the copy holds them itself.
      each.graph.syncInstance(id);
      const slot = each.graph.getChildren(layerNamed(each.graph, id, 'Slot').id).map((layer) => layer.name);
      // The filler comes from the component's slot and the row from what was pasted into it, in
      // this order.
      expect([layerNamed(each.graph, id, 'Label').opacity, ...slot]).toEqual([0.5, 'Filler', 'Row']);
    }
  },
);

test('layers from within components and instances reach another window', async () => {
  const scene = openRichEditor();
  const { graph, ids } = scene;
  // Three layers of different kinds at once: a text from within an instance, an instance itself
  // and a shape from within a component. None of them comes with its parent.
  const { html, snapshot } = await copy(scene, layerNamed(graph, ids.button, 'Label').id, ids.other, ids.shape);
  for (const paste of ['pasteFromHTML', 'pasteSnapshot'] as const) {
    const { editor } = openRichEditor();
    if (paste === 'pasteSnapshot') editor.pasteSnapshot(snapshot);
    else editor.pasteFromHTML(html);
    const pasted = editor.graph.getNodes(editor.state.selectedIds).map(({ name, type }) => [name, type]);
    expect(pasted).toEqual([
      ['Label', 'TEXT'],
      ['Style=Plain', 'INSTANCE'],
      ['Shape', 'VECTOR'],
    ]);
  }
});

test('an instance of a deleted component can be pasted in another window, also from within another instance', async () => {
  const scene = openRichEditor();
  const { graph, ids } = scene;
  // The icon in the other instance now shows the bold variant. Once both variants are deleted, one
  // copied instance lies directly in the design and the other within an instance, and neither has
  // a component there.
  graph.swapInstanceComponent(layerNamed(graph, ids.other, 'Icon').id, ids.bold);
  graph.deleteNode(ids.bold);
  graph.deleteNode(ids.plain);
  const { html, snapshot } = await copy(scene, ids.button, layerNamed(graph, ids.other, 'Style=Bold').id);
  const { editor } = openRichEditor();
  for (const paste of [() => editor.pasteSnapshot(snapshot), () => editor.pasteFromHTML(html)]) {
    paste();
    const pasted = [...editor.state.selectedIds].map((id) => editor.graph.getNode(id));
    // Both are still instances and still have their three layers, so their components came from
    // what the instances show.
    expect(pasted.map((node) => [node?.type, node?.childIds.length])).toEqual(Array(2).fill(['INSTANCE', 3]));
    expect(graphFaults(editor.graph)).toEqual([]);
  }
});

// Each entry breaks something that the copied layers refer to, after a slot was filled and before
// the copy is made.
test.each<[string, (scene: ReturnType<typeof openRichEditor>) => void]>([
  [
    'components that offer a deleted one',
    ({ graph, ids }) => {
      graph.deleteNode(ids.icon);
    },
  ],
  [
    'instances of a deleted component that held nothing',
    ({ graph, ids }) => {
      graph.deleteNode(ids.shape);
      graph.deleteNode(ids.icon);
    },
  ],
  [
    'what lies in a slot whose property was left behind',
    ({ graph, ids }) => {
      graph.updateNode(ids.plain, { componentPropertyDefinitions: [] });
    },
  ],
])('other windows get %s', async (_, change) => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  // Put into the slot of the button first, so that a user's own content hangs on the parts that
  // are broken afterwards.
  const { snapshot: row } = await copy(scene, ids.row);
  editor.select([layerNamed(graph, ids.button, 'Slot').id]);
  editor.pasteSnapshot(row);
  editor.refreshVariables({ variables: graph.variables.keys() });
  change(scene);
  await settled();
  const { html, snapshot } = await copy(scene, ids.list, ids.variants);
  // Pasting has to add what is lacking in the receiving design and leave the snapshot alone, as
  // the same one can be pasted again.
  const before = stateOf(snapshot.graph);
  const others = [openEditor(new SceneGraph()), openEditor(new SceneGraph())];
  others[0].pasteSnapshot(snapshot);
  others[1].pasteFromHTML(html);
  await settled();
  // It may be pasted again, and anywhere.
  expect(stateOf(snapshot.graph)).toEqual(before);
  for (const other of others) {
    expect([...graphFaults(other.graph), ...lostParts(snapshot.graph, other.graph)]).toEqual([]);
    const slot = layerNamed(other.graph, layerNamed(other.graph, other.graph.rootId, 'List').id, 'Slot');
    // The row in the slot is the user's own and has to arrive even where its property or the
    // offered component is gone.
    expect(other.graph.getChildren(slot.id).map(({ name }) => name)).toContain('Row');
  }
});

test('a variant of a set within another set is copied once beside an instance of the outer one', async () => {
  const scene = openRichEditor();
  const { graph, ids } = scene;
  const set = graph.createNode('COMPONENT_SET', ids.variants);
  // The copied instance brings along its whole set, and with it the inner set and this component.
  // The component was also chosen for itself, so it is reached in two ways and may still come only
  // once.
  const { html, snapshot } = await copy(scene, ids.button, graph.createNode('COMPONENT', set.id, { name: 'Deep' }).id);
  for (const paste of ['pasteFromHTML', 'pasteSnapshot'] as const) {
    const { editor } = openRichEditor();
    if (paste === 'pasteSnapshot') editor.pasteSnapshot(snapshot);
    else editor.pasteFromHTML(html);
    expect(editor.getSelectedNodes().map(({ name }) => name)).toEqual(['Style=Plain', 'Deep']);
  }
});

test('a layer that came to lie deep within another selected one is copied once, with that', async () => {
  const { editor, graph, ids } = openRichEditor();
  const frame = graph.createNode('FRAME', ids.section);
  editor.select([ids.line, ids.section]);
  // The line goes two levels down into the section, and the selection is left as it was, so it
  // names both a layer and one that holds it.
  editor.reparentNodes([ids.line], frame.id);
  const { html, snapshot } = await editor.prepareCopy();
  const other = openEditor(new SceneGraph());
  if (snapshot) other.pasteSnapshot(snapshot);
  other.clearSelection();
  other.pasteFromHTML(html);
  const names = other.graph.getChildren(other.state.currentPageId).map(({ name }) => name);
  // One section from each of the two pastes, and no line beside them on the page.
  expect([names, graphFaults(other.graph)]).toEqual([['Section', 'Section'], []]);
  editor.duplicateSelected();
  // Duplicating follows the same rule: a second line in the original frame would mean that it had
  // been copied for itself as well.
  expect(graph.getChildren(frame.id)).toHaveLength(1);
});

test('pictures that another program kept to itself are counted', async () => {
  const other = openRichEditor();
  // A fill that names a picture whose bytes the design doesn't have, so the copy can't contain
  // them.
  const fill = { ...solid(0, 0, 0), type: 'IMAGE', imageHash: 'ab'.repeat(20), imageScaleMode: 'FILL' } as const;
  other.graph.updateNode(other.ids.row, { fills: [fill] });
  const { html } = await copy(other, other.ids.row);
  const { editor } = openRichEditor();
  const count = vi.fn();
  editor.onEditorEvent('clipboard:images-missing', count);
  editor.pasteFromHTML(html);
  // Told once for the whole paste, with the one picture both wanted and missing, and with no
  // attempt made to fetch it.
  expect(count).toHaveBeenCalledExactlyOnceWith({ total: 1, missing: 1, fetchAttempted: false });
});

test('a copied selection, read as a design file, is what was copied', async () => {
  const scene = openRichEditor();
  const { html } = await copy(scene, scene.ids.list, scene.ids.group);
  const read = decodeFigClipboard(html);
  if (!read) throw new Error('Nothing was read.');
  const names = read.rootIds.map((id) => read.graph.getNode(id)?.name);
  // The layers read stand in the order in which they were copied, and their links are complete
  // without the rest of the design.
  expect([names, graphFaults(read.graph)]).toEqual([['List', 'Group'], []]);
  const [, group] = read.rootIds;
  const button = layerNamed(read.graph, group, 'Style=Plain');
  expect([button.type, read.graph.getMainComponent(button.id)?.name]).toEqual(['INSTANCE', 'Style=Plain']);
  // Size and mirroring are stored in another form in a design file, so they show whether the layer
  // was read back as it was.
  expect(layerNamed(read.graph, group, 'Star')).toMatchObject({ width: 60, flipX: true });
});

test('layers of related editors are pasted in the place that they had, and malformed ones are not', async () => {
  const { editor, graph } = openRichEditor();
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const frame = graph.createNode('FRAME', editor.state.currentPageId, { x: 100, y: 50, width: 300, height: 300 });
  const hash = 'ab'.repeat(20);
  const image = { ...solid(0, 0, 0), type: 'IMAGE', imageHash: hash, imageScaleMode: 'FILL' };
  // Mixes good fields with bad ones. Without a y the card lies at 0, and a visibility that is no
  // boolean and a source that is a number give way to defaults without spoiling the layer. The
  // bytes of the geometry have numbered keys, as a byte array gets when it is turned into JSON.
  const card = {
    id: 'a:1',
    type: 'FRAME',
    name: 'Card',
    parentId: frame.id,
    x: 20,
    width: 80,
    height: 40,
    fills: [image],
    visible: 'yes',
    source: 5,
    fillGeometry: [{ windingRule: 'NONZERO', commandsBlob: { 0: 1, 1: 255 } }],
    children: [{ id: 'a:2', type: 'TEXT', text: 'Hello', x: 4, y: 4, width: 60, height: 20 }],
  };
  // Packs the layers as such an editor does: JSON with its format name, optionally compressed,
  // then Base64 between two markers in an HTML comment. One entry among the pictures is a number
  // and has to be passed over.
  const paste = (nodes: unknown[], pack = (bytes: Uint8Array) => bytes) => {
    const text = JSON.stringify({ format: 'quirefield/v1', nodes, images: { [hash]: 'AQID', other: 4 } });
    const packed = bytesToBase64(pack(new TextEncoder().encode(text)));
    return editor.pasteFromHTML(`<b><!--(quirefield)${packed}(/quirefield)--></b>`);
  };
  // Plain bytes and compressed ones both have to be understood.
  for (const pack of [undefined, deflateSync]) {
    editor.clearSelection();
    expect(paste([card], pack)).toBe(true);
    const [pasted] = editor.getSelectedNodes();
    expect(pasted).toMatchObject({ name: 'Card', parentId: frame.id, x: 20, y: 0, visible: true });
    expect(graph.getChildren(pasted.id)).toMatchObject([{ text: 'Hello', x: 4 }]);
    expect(graph.images.get(pasted.fills[0].imageHash ?? '')).toEqual(new Uint8Array([1, 2, 3]));
  }
  const imageTransform = { m00: 0.5, m01: 0, m02: 0.25, m10: 0, m11: 0.5, m12: 0 };
  // The crop of the other format is called a stretch here, and its transform is kept, in the
  // design as in the saved file.
  expect(paste([{ ...card, fills: [{ ...image, imageScaleMode: 'CROP', imageTransform }] }])).toBe(true);
  editor.renameNode(editor.getSelectedNodes()[0].id, 'Cropped');
  for (const design of [graph, readDesign(await serializeDesign(graph)).graph])
    expect(layerNamed(design, design.rootId, 'Cropped').fills).toMatchObject([
      { imageScaleMode: 'STRETCH', imageTransform },
    ]);
  // Checked before the broken data follows, as the bad fields above are put right silently.
  expect(warn).not.toHaveBeenCalled();
  expect(paste([{ id: 'a', type: 'STICKY' }])).toBe(false);
  expect(paste([{ ...card, fills: [5] }])).toBe(false);
  expect(paste([{ ...card, fills: [{ ...image, imageScaleMode: 'SQUEEZED' }] }])).toBe(false);
  // A layer of an unknown type is refused before it is read, while a fill that is no object or has
  // an unknown scale mode fails during reading, hence two different messages.
  expect(warn.mock.calls.map(([text]) => text)).toEqual([
    'Ignoring malformed Quirefield clipboard data:',
    'Failed to parse Quirefield clipboard data:',
    'Failed to parse Quirefield clipboard data:',
  ]);
  warn.mockRestore();
});

test('HTML of other programs holds no design, and a broken one says so', () => {
  const { editor } = openRichEditor();
  // Without the part that holds the design, this counts as ordinary HTML.
  expect(editor.pasteFromHTML('<b>(figmeta)e30=(/figmeta)</b>')).toBe(false);
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const about = btoa(JSON.stringify({ fileKey: 'other', pasteID: 1, dataType: 'scene' }));
  expect(editor.pasteFromHTML(`(figmeta)${about}(/figmeta)(figma)AAAA(/figma)`)).toBe(false);
  warn.mockRestore();
  // Here the part about the design isn't Base64 at all, and that is thrown to the caller instead
  // of being answered with false.
  expect(() => editor.pasteFromHTML('(figmeta)!(/figmeta)(figma)AAAA(/figma)')).toThrow('Invalid Base64 string');
});

test('an instance of an opened design still chooses for the property of its set in the file of another design', async () => {
  const { editor, graph, ids } = openRichEditor();
  // The property belongs to the set, not to the variant, while the label that it fills lies in the
  // variant. The copy has to bring the set for the choice to mean anything.
  const id = editor.createComponentProperty(ids.variants, 'Words', 'TEXT', 'Buy') ?? '';
  editor.bindComponentProperty(layerNamed(graph, ids.plain, 'Label').id, 'TEXT', id);
  editor.renameNode(ids.other, 'Shown');
  editor.setInstanceComponentProperty(ids.other, id, 'Later');
  await settled();
  const opened = readDesign(await serializeDesign(graph)).graph;
  const source = openEditor(opened);
  source.select([layerNamed(opened, opened.rootId, 'Shown').id]);
  const { snapshot } = await source.prepareCopy();
  if (!snapshot) throw new Error('Nothing was copied.');
  const target = new SceneGraph();
  openEditor(target).pasteSnapshot(snapshot);
  const saved = readDesign(await serializeDesign(target)).graph;
  const set = [...saved.getAllNodes()].find(({ type }) => type === 'COMPONENT_SET');
  // Looked up by name in the saved set, so the check holds whatever id the property has after two
  // files and a paste. The instance's choice must refer to that very id.
  const words = set?.componentPropertyDefinitions.find(({ name }) => name === 'Words')?.id ?? '';
  expect(layerNamed(saved, saved.rootId, 'Shown').componentPropertyAssignments).toMatchObject({ [words]: 'Later' });
});

test('what another window pastes of an opened design still follows the properties of its component', async () => {
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  const component = graph.createNode('COMPONENT', pageId, { name: 'Button' });
  const { id: labelId } = graph.createNode('TEXT', component.id, { name: 'Label', text: 'Buy' });
  const editor = openEditor(graph);
  editor.exposeComponentProperty(labelId, 'TEXT', 'Words');
  editor.renameNode(editor.createInstanceFromComponent(component.id, 0, 100) ?? '', 'Shown');
  const opened = readDesign(await serializeDesign(graph)).graph;
  const source = openEditor(opened);
  source.select([layerNamed(opened, opened.rootId, 'Shown').id]);
  const snapshot = source.copySelected();
  if (!snapshot) throw new Error('Nothing was copied.');
  const target = new SceneGraph();
  const other = openEditor(target);
  // Copies and encodes in two separate calls, where the other tests do both at once.
  other.pasteFromHTML((await source.encodeCopy(snapshot)).html);
  const { id } = layerNamed(target, target.rootId, 'Shown');
  const [words] = other.getInstanceComponentPropertyDefinitions(id);
  other.setInstanceComponentProperty(id, words.id, 'Take away');
  // Setting the property changes the label only if the property, the label's link to it and the
  // instance's component all arrived together.
  expect(layerNamed(target, id, 'Label').text).toBe('Take away');
});
