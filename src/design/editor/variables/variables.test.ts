/*
 * Checks that layers follow the variables they are bound to, through changes of value, mode,
 * place, component and undo, and tries some other editor commands on the same kind of scene.
 * Commands go into a table for `testCommands`, and the tests after it each open a scene of their
 * own with `openRichEditor`, so none depends on another. The usual path is to change something
 * through the editor and then read the graph, whose layers must have followed. Where the saved
 * file matters, the graph goes through `serializeDesign` and `readDesign`, and layers are found
 * again by name. In the default mode `gap` is 12, which explains that number throughout.
 */
import { expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import type { SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import type { Editor } from '../core/createEditor';
import { type CommandScene, openEditor, openRichEditor, settled, testCommands } from '../testing/testCommands';

// Where an entry returns 5, that equals the number of editor calls it makes, so the two belong
// together when a call is added or taken away.
testCommands({
  'collections come and go': ({ editor, variables }) => {
    editor.addCollection({
      id: 'new',
      name: 'New',
      modes: [{ modeId: 'm', name: 'M' }],
      defaultModeId: 'm',
      variableIds: [],
    });
    editor.renameCollection('new', 'Newer');
    editor.setModeAttribute('new', 'data-theme');
    editor.setModeCondition('new', 'm', ' print ');
    // Takes the collection that came with the scene, not the empty `new`, so that there are
    // variables in it which have to go too.
    editor.removeCollection(variables.theme);
    return 5;
  },
  'variables come and go, with what follows them': ({ editor, variables }) => {
    editor.renameVariable(variables.gap, 'Room');
    editor.duplicateVariable(variables.gap, 'More room');
    // The order names a single variable although `gap` is in the same collection, so the command
    // has to cope with a partial list.
    editor.setVariableOrder(variables.theme, [variables.label]);
    editor.updateVariableToken(variables.gap, { unit: 'px', scopes: ['GAP'] });
    editor.removeVariable(variables.ink);
    return 5;
  },
  'values reach the layers': ({ editor, variables }) => {
    // Both calls pass the same last argument, as the moves of one drag would, and the entry
    // returns no count of its own.
    editor.updateVariableValue(variables.gap, variables.dark, 20, 'drag');
    editor.updateVariableValue(variables.gap, variables.dark, 40, 'drag');
  },
  'modes come and go': ({ editor, variables: { theme, dark } }) => {
    const copy = editor.duplicateMode(theme, dark) ?? '';
    editor.renameMode(theme, copy, 'Night');
    editor.addMode(theme);
    // `dark` becomes the default just before it is removed, so the removal has to deal with a
    // collection that loses its default mode. The copy and the added mode are still there.
    editor.setDefaultMode(theme, dark);
    editor.removeMode(theme, dark);
    return 5;
  },
  'guides on a page and in a frame': ({ editor, ids }) => {
    // One id follows the guide from the page into the frame: `moveGuide` and `transferGuide` both
    // look for it by what `addGuide` returned.
    const guide = editor.addGuide(ids.pageId, 'x', 10) ?? '';
    editor.moveGuide(ids.pageId, guide, 20);
    editor.transferGuide(ids.pageId, ids.list, guide, 5);
    // Adding and removing are two calls here, which together with the three above make 5.
    editor.removeGuide(ids.list, editor.addGuide(ids.list, 'y', 7) ?? '');
    return 5;
  },
  'a frame takes in what it covers': ({ editor, graph, ids }) =>
    editor.recordStep('Draw', () => {
      // The frame is made directly in the graph, so `recordStep` has to enclose both this and the
      // adoption. It covers 0 to 200 across and 400 to 600 down, and of the scene's layers just
      // the line ends up in it.
      const frame = graph.createNode('FRAME', ids.pageId, { x: 0, y: 400, width: 200, height: 200 });
      editor.adoptCoveredLayers(frame.id);
      expect(frame.childIds).toEqual([ids.line]);
    }),
});

// The mode is switched after the renaming. If that switch were a step of its own, the one undo
// would take it back and the default mode would be active again.
test('what is looked at stays when a step is taken back', () => {
  const { editor, graph, ids, variables } = openRichEditor();
  editor.updateNodeWithUndo(ids.list, { name: 'Shelf' });
  editor.setActiveMode(variables.theme, variables.dark);
  editor.undoAction();
  expect(graph.getActiveModeId(variables.theme)).toBe(variables.dark);
});

test('a saved design goes on in the mode in which it was left, though its file shows the default one', async () => {
  const { editor, graph, variables } = openRichEditor();
  editor.updateVariableValue(variables.gap, variables.dark, 40);
  const spacings: number[] = [];
  // Reads the spacing twice for each save: as the file shows it, and after `resumeModes` has
  // brought back the mode in which the design was left.
  const save = async (from: SceneGraph) => {
    const { graph: saved } = readDesign(await serializeDesign(from));
    const gap = () => spacings.push(layerNamed(saved, saved.rootId, 'List').itemSpacing);
    gap();
    const next = openEditor(saved);
    next.resumeModes();
    gap();
    return next;
  };
  editor.setActiveMode(variables.theme, variables.dark);
  const next = await save(graph);
  const [{ id, defaultModeId }] = next.getCollections();
  next.setActiveMode(id, defaultModeId);
  await save(next.graph);
  // Saved in the dark mode, the file shows 12 and goes on with 40. Saved again after a switch to
  // the default mode, it shows 12 and stays at 12, so the earlier dark mode isn't remembered.
  expect(spacings).toEqual([12, 40, 12, 12]);
});

test('what lies in a frame whose width follows a variable keeps to its edges, in every mode and in the saved file', async () => {
  const { editor, graph, variables } = openRichEditor();
  // The variable gets 300 to begin with, the same width as the frame, so binding it doesn't move
  // the children before the test starts.
  const width = graph.createVariable('Width', 'FLOAT', variables.theme, 300).id;
  const screen = editor.createShape('FRAME', 2000, 0, 300, 100);
  editor.renameNode(screen, 'Screen');
  editor.bindVariable(screen, 'width', width);
  // All three begin at the same place, 280 from the left and 10 from the right edge, so that any
  // later difference comes from the constraint alone.
  for (const [name, horizontalConstraint] of Object.entries({ Left: 'MIN', Right: 'MAX', Wide: 'STRETCH' } as const))
    graph.createNode('RECTANGLE', screen, { name, x: 280, width: 10, horizontalConstraint });
  const boxes = (each: SceneGraph) =>
    each.getChildren(layerNamed(each, each.rootId, 'Screen').id).map((layer) => [layer.name, layer.x, layer.width]);
  const narrow = [
    ['Left', 280, 10],
    ['Right', 280, 10],
    ['Wide', 280, 10],
  ];
  // In a frame of 400 `Left` stays at 280, `Right` keeps its distance of 10 and so moves to 400 -
  // 10 - 10 = 380, and `Wide` keeps both distances and grows by 100 to 110.
  const wide = [
    ['Left', 280, 10],
    ['Right', 380, 10],
    ['Wide', 280, 110],
  ];
  editor.updateVariableValue(width, variables.dark, 400);
  // The value of a mode that isn't active may change without any layer moving.
  expect(boxes(graph)).toEqual(narrow);
  editor.setActiveMode(variables.theme, variables.dark);
  expect(boxes(graph)).toEqual(wide);
  // The dark mode is still active when this is saved, yet the file holds the boxes of the default
  // mode. The children must therefore be laid out anew for the file, not just the frame.
  expect(boxes(readDesign(await serializeDesign(graph)).graph)).toEqual(narrow);
  // Going back must give the exact boxes from the start, so resizing to and fro may not add up to
  // a shift.
  editor.setActiveMode(variables.theme, graph.variableCollections.get(variables.theme)?.defaultModeId ?? '');
  expect(boxes(graph)).toEqual(narrow);
});

test('layers keep their look in every mode when the variable goes from which theirs took its values, also in the saved file', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const { theme, dark, gap, ink } = variables;
  // `link` has no colour of its own but refers to `ink`. Once `ink` is gone, it can keep its look
  // only if it takes over the colours that `ink` had, one for each mode.
  const link = graph.createVariable('Link', 'COLOR', theme, { aliasId: ink });
  editor.updateVariableValue(ink, dark, { r: 1, g: 1, b: 0, a: 1 });
  editor.updateVariableValue(gap, dark, 40);
  editor.bindVariable(ids.row, 'fills/0/color', link.id);
  // Walks through the modes and notes the spacing of the list and the colour of the row in each.
  // Collection and layers are looked up afresh, so this works for a reopened design as well. It
  // leaves the last mode active.
  const looks = (each: Editor) =>
    each.getCollections()[0].modes.map(({ modeId }) => {
      each.setActiveMode(each.getCollections()[0].id, modeId);
      const [list, row] = ['List', 'Row'].map((name) => layerNamed(each.graph, each.graph.rootId, name));
      return [list.itemSpacing, each.graph.resolveColorVariableForNode(row.id, row.boundVariables['fills/0/color'])];
    });
  const before = looks(editor);
  // Serializes when it is called, not here, so the file is written after the removals.
  const opened = async () => openEditor(readDesign(await serializeDesign(graph)).graph);
  editor.removeVariable(ink);
  editor.removeVariable(gap);
  expect([looks(editor), looks(await opened())]).toEqual([before, before]);
  // Two removals need two undos. Afterwards `link` must refer to `ink` again and not keep the
  // colour that it was given in the meantime; the looks alone wouldn't show the difference.
  editor.undoAction();
  editor.undoAction();
  expect([looks(editor), editor.getVariable(link.id)?.valuesByMode[dark]]).toEqual([before, { aliasId: ink }]);
});

test('a value keeps its CSS as long as it is a number', () => {
  const { editor, variables } = openRichEditor();
  const { gap, dark } = variables;
  // `css` is the text as written and `resolved` the number that it stands for. The two may part:
  // after the update to 5 the text still says 3 pixels while `resolved` is 5.
  const expressions = { [dark]: { css: 'calc(1px * 3)', resolved: 3 } };
  editor.updateVariableToken(gap, { expressions });
  editor.updateVariableValue(gap, dark, 5);
  expect(editor.getVariable(gap)?.expressions).toEqual({ [dark]: { css: 'calc(1px * 3)', resolved: 5 } });
  // A reference to another variable isn't a number, so the expression goes, and as it was the only
  // one, the whole property goes with it.
  editor.updateVariableValue(gap, dark, { aliasId: editor.duplicateVariable(gap, 'Other gap') ?? '' });
  expect(editor.getVariable(gap)).not.toHaveProperty('expressions');
});

test('a layer follows the copy of a published variable, also in the saved file', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  // Gives the original a key and a version, as a published variable has. If its copy shared that
  // key, the file could no longer tell by it which of the two the layer follows, hence the check
  // by name.
  Object.assign(graph.variables.get(variables.gap) ?? {}, { key: 'gap', version: '1:2' });
  const copy = editor.duplicateVariable(variables.gap, 'More room') ?? '';
  editor.bindVariable(ids.line, 'width', copy);
  const { graph: saved } = readDesign(await serializeDesign(graph));
  const { boundVariables } = layerNamed(saved, saved.rootId, 'Line');
  expect(saved.variables.get(boundVariables.width)?.name).toBe('More room');
});

test('a text in a linked style has the size of the mode in which it lies, also in an instance', () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const { theme, dark, gap } = variables;
  // The size comes from `gap`, while the 12 in the style's own fields is merely what `gap` has in
  // the default mode.
  const bindings = { fontSize: { kind: 'variable', variableId: gap } } as const;
  const style = { kind: 'TEXT', name: 'Body', fields: { fontSize: 12 }, bindings } as const;
  const { styleNodeIds } = editor.importDesignTokens({ collections: [], styles: [style] });
  // A text refers to the style by its `source.id`, not by the id of the node that represents the
  // style.
  const textStyleId = editor.getNode(styleNodeIds[0])?.source.id ?? null;
  const component = graph.createNode('COMPONENT', ids.pageId, { width: 100, height: 100 }).id;
  const text = graph.createNode('TEXT', component, { text: 'Hi', fontSize: 12, textStyleId }).id;
  const frame = editor.createShape('FRAME', 2000, 0, 300, 300);
  const instance = graph.createInstance(component, frame)?.id ?? '';
  // The first size is that of the text in the component on the page, the second that of its
  // counterpart in the instance.
  const sizes = () => [editor.getNode(text), ...graph.getChildren(instance)].map((each) => each?.fontSize);
  editor.updateVariableValue(gap, dark, 40);
  // The frame sets its own mode for the collection, which goes before the active one for all that
  // lies in it.
  editor.updateNodeWithUndo(frame, { variableModes: { [theme]: dark } });
  expect(sizes()).toEqual([12, 40]);
  // The active mode is still the default one here, so 20 reaches the component, while the instance
  // in the dark frame keeps 40. Once dark is active everywhere, both have 40.
  editor.updateVariableValue(gap, graph.getActiveModeId(theme), 20);
  expect(sizes()).toEqual([20, 40]);
  editor.setActiveMode(theme, dark);
  expect(sizes()).toEqual([40, 40]);
});

test('a variable takes no value of another type, nor its own', () => {
  const { editor, variables } = openRichEditor();
  const { label, gap, wideGap, ink, dark } = variables;
  // `label` holds a text, so it refuses a number, a reference to a number variable and a reference
  // to a variable that doesn't exist.
  for (const value of [7, { aliasId: gap }, { aliasId: 'gone' }]) editor.updateVariableValue(label, dark, value);
  for (const aliasId of [ink, gap, wideGap]) editor.updateVariableValue(gap, dark, { aliasId });
  // The value of `gap` isn't read. That it refused a colour and itself shows in `canUndo`: a
  // refused value leaves no step behind.
  expect([editor.getVariable(label)?.valuesByMode[dark], editor.undo.canUndo]).toEqual(['Hi', false]);
});

test('colours look the same in another space, and transparent ones stay so', () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const color = { r: 1, g: 0, b: 0, a: 0.5 };
  // The transparency is spread over two places, the alpha of the colour and the opacity of the
  // fill, 0.5 each.
  graph.updateNode(ids.row, { fills: [{ type: 'SOLID', color, opacity: 0.5, visible: true }], fillStyleId: 'red' });
  editor.setDocumentColorSpace('display-p3', 'convert');
  const row = graph.getNode(ids.row);
  expect(row?.fillStyleId).toBe('red');
  // Both end up in the opacity, 0.5 * 0.5 = 0.25, and the alpha becomes 1. The red needs less than
  // full red in the wider space, and a little green, to look as before.
  expect(row?.fills[0]).toMatchObject({
    opacity: 0.25,
    color: { a: 1, r: expect.closeTo(0.917, 2), g: expect.closeTo(0.2, 1) },
  });
  expect(graph.resolveColorVariable(variables.ink)?.b).toBeCloseTo(0.96, 1);
});

test('a guide that comes from the copy of a frame stays apart from the same one there', () => {
  const { editor, graph, ids } = openRichEditor();
  const guide = editor.addGuide(ids.list, 'x', 10) ?? '';
  editor.select([ids.list]);
  editor.duplicateSelected();
  const [copy] = editor.state.selectedIds;
  // The copied guide is addressed by the id of the original, so the list now has to hold two
  // guides that came with the same id.
  editor.transferGuide(copy, ids.list, guide, 20);
  editor.removeGuide(ids.list, guide);
  // Removing by that id takes just the one that was brought to 20, and the guide at 10 remains.
  expect(graph.getNode(ids.list)?.guides).toMatchObject([{ position: 10 }]);
});

test('whoever begins to type in a text by its key replaces it, or goes on at its end', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.select([ids.title]);
  editor.enterSelectedLayers();
  // The whole text is selected, so typing replaces it, while a key that moves to the end of the
  // selection lets one go on there.
  expect(editor.textEditing.textEditor.getRange()).toEqual([0, graph.getNode(ids.title)?.text.length]);
});

test('keys walk through the layers', () => {
  const { editor, graph, ids } = openRichEditor();
  const names = () => [...editor.state.selectedIds].map((id) => graph.getNode(id)?.name);
  // The steps run in this order on one selection, so each starts from what the one before it left.
  // Only the fourth sets the selection outright.
  const walk = [
    () => editor.selectAdjacentSibling(1),
    () => editor.selectAdjacentSibling(-1),
    () => editor.selectParentLayers(),
    () => editor.select([ids.group]),
    () => editor.enterSelectedLayers(),
    () => editor.selectParentLayers(),
    () => editor.zoomToNextFrame(),
  ].map((step) => {
    step();
    return names().join(' ');
  });
  // `Section` stays selected when its parent is asked for. Entering the group selects several
  // layers, whose names are joined by spaces, and going up from them gives the group once.
  expect(walk).toEqual(['List', 'Section', 'Section', 'Group', 'Star Vector Style=Plain', 'Group', 'List']);
});

// Three ways to a new parent. The first needs `recordStep` around it, so that the single undo in
// the test takes back the move together with the new width.
test.each<[string, (scene: CommandScene) => unknown]>([
  [
    'dragged into a frame',
    ({ editor, ids }) => editor.recordStep('Move', () => editor.reparentNodes([ids.line], ids.section)),
  ],
  ['moved to a page', ({ editor, otherPageId }) => editor.moveToPage(otherPageId)],
  [
    'pasted into a frame',
    async ({ editor, ids }) => {
      const { snapshot } = await editor.prepareCopy();
      editor.select([ids.section]);
      if (snapshot) editor.pasteSnapshot(snapshot);
    },
  ],
])('a layer that is %s takes the values that its variables have in the mode of that', async (_, move) => {
  const scene = openRichEditor();
  const { editor, graph, ids, variables, otherPageId } = scene;
  editor.updateVariableValue(variables.gap, variables.dark, 70);
  // Sets the dark mode for the other page only. That the section also gives 70 depends on the
  // scene that `openRichEditor` builds.
  editor.updateNodeWithUndo(otherPageId, { variableModes: { [variables.theme]: variables.dark } });
  editor.bindVariable(ids.line, 'width', variables.gap);
  editor.select([ids.line]);
  await move(scene);
  // Pasting selects a new layer, which is then the one to look at. If nothing is selected after
  // the move, it is the line itself.
  const [moved = ids.line] = editor.state.selectedIds;
  expect(graph.getNode(moved)?.width).toBe(70);
  editor.undoAction();
  expect(graph.getNode(ids.line)?.width).toBe(12);
});

test('a text follows either a property or a variable, the last one that it was given, also in the saved file', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const [source, chosen] = [ids.plain, ids.other].map((id) => layerNamed(graph, id, 'Label'));
  // Waits for the editor to settle before it writes the graph, then gives for both labels the
  // text, the bound fields and the property fields.
  const saved = async () => {
    await settled();
    const { graph: opened } = readDesign(await serializeDesign(graph));
    return ['Button', 'Group'].map((holder) => {
      const label = layerNamed(opened, layerNamed(opened, opened.rootId, holder).id, 'Label');
      return [
        label.text,
        Object.keys(label.boundVariables),
        label.componentPropertyReferences.map(({ field }) => field),
      ];
    });
  };
  editor.setInstanceComponentProperty(ids.other, 'label', 'Buy');
  editor.bindVariable(source.id, 'text', variables.label);
  // Binding the source to the variable removes its reference to the property, in the instance too.
  // The instance still says `Buy`, since those words were given to it in particular.
  expect(await saved()).toEqual([
    ['Hi', ['text'], []],
    ['Buy', ['text'], []],
  ]);
  // Now the other way round: the property takes the place of the variable. In the instance a
  // binding comes first and `Sell` after it, so the property wins there as well.
  editor.bindComponentProperty(source.id, 'TEXT', 'label');
  await settled();
  editor.bindVariable(chosen.id, 'text', variables.label);
  editor.setInstanceComponentProperty(ids.other, 'label', 'Sell');
  expect(await saved()).toEqual([
    ['OK', [], ['TEXT']],
    ['Sell', [], ['TEXT']],
  ]);
});

test('a text in an instance says what it was given last, also in copies of that instance', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const labelIn = (id: string | null) => layerNamed(graph, id ?? '', 'Label');
  editor.setInstanceComponentProperty(ids.other, 'label', 'Buy');
  editor.bindVariable(labelIn(ids.other).id, 'text', variables.label);
  editor.updateNodeWithUndo(labelIn(ids.plain).id, { fontSize: 20 });
  await settled();
  // The variable came after `Buy`, so its `Hi` counts. The larger font from the other label
  // arrives without touching the text.
  expect(labelIn(ids.other)).toMatchObject({ text: 'Hi', fontSize: 20 });

  editor.bindVariable(labelIn(ids.plain).id, 'text', variables.label);
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  // The words are typed into an instance nested in the card, over a label whose text follows a
  // variable.
  editor.updateNodeWithUndo(labelIn(editor.createInstanceFromComponent(ids.plain, 0, 0, card)).id, { text: 'Typed' });
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId);
  // A refresh writes the variable's value to the layers bound to it. The typed words must
  // withstand that even two instances away from the label that has the binding.
  editor.refreshVariables({ variables: [variables.label] });
  expect(labelIn(shown).text).toBe('Typed');
});

test('a frame has the width of its variable again once it no longer hugs what it holds', () => {
  const { editor, graph, ids, variables } = openRichEditor();
  editor.updateNodeWithUndo(ids.list, { counterAxisSizing: 'HUG' });
  editor.bindVariable(ids.list, 'width', variables.gap);
  // While the frame hugs its content, the binding exists but doesn't set the width. It takes
  // effect as soon as the sizing is `FIXED`.
  expect(graph.getNode(ids.list)?.width).toBeGreaterThan(50);
  editor.updateNodeWithUndo(ids.list, { counterAxisSizing: 'FIXED' });
  expect(graph.getNode(ids.list)?.width).toBe(12);
});

test('a layer that a variable hides in an instance is hidden when the design is opened again', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const hidden = graph.createVariable('Shown', 'BOOLEAN', variables.theme, false).id;
  editor.bindVariable(layerNamed(graph, ids.other, 'Icon').id, 'visible', hidden);
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const holders = ['Group', 'Button'].map((name) => layerNamed(opened, opened.rootId, name).id);
  // Only the instance in the group is hidden. The button from which it comes stays visible, and no
  // mode has to be resumed for that.
  expect(holders.map((id) => layerNamed(opened, id, 'Icon').visible)).toEqual([false, true]);
});

test.each<[string, (scene: CommandScene, id: string) => void]>([
  ['edited', ({ editor }, id) => editor.updateNodeWithUndo(id, { text: 'Much longer than before' })],
  [
    'typed',
    ({ editor: { textEditing } }, id) => {
      textEditing.startTextEditing(id);
      textEditing.input.insertText('Much longer than before');
      textEditing.commitTextEdit();
    },
  ],
  ['chosen', ({ editor, ids }) => editor.setInstanceComponentProperty(ids.other, 'label', 'Much longer than before')],
  ['those of a variable', ({ editor, variables }, id) => editor.bindVariable(id, 'text', variables.label)],
])('a text has the width of its variable also when its words are %s', async (_, change) => {
  const scene = openRichEditor();
  const { editor, graph, ids, variables } = scene;
  const label = layerNamed(graph, ids.other, 'Label');
  // Set to fit its words and aligned right, the text would otherwise change its width, and its
  // left edge with it.
  editor.updateNodeWithUndo(label.id, { textAutoResize: 'WIDTH_AND_HEIGHT', textAlignHorizontal: 'RIGHT' });
  editor.bindVariable(label.id, 'width', variables.gap);
  // Copied before the change, because `label` itself is read again afterwards and must show the
  // new state.
  const { x, text } = label;
  change(scene, label.id);
  await settled();
  // The last entry makes sure that the words did change; without it an edit that did nothing would
  // pass.
  expect([label.x, label.width, label.text === text]).toEqual([x, 12, false]);
});
