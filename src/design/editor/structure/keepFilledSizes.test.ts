/*
 * Checks that layers which got their width from an auto layout keep that width when they leave it,
 * while their height goes on following their content. openCard builds the common scene, and the
 * tests move, copy, wrap or convert its buttons. `rewrite` then resizes the words inside, which
 * shows whether a button still hugs them or was merely left at its old size. Several tests also
 * write the design out and read it again, so the sizing has to survive that as well.
 */
import { beforeAll, expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { SceneGraph, type Size } from '#design/scene';
import { layerNamed, solid } from '#design/scene/testing';
import { computeAllLayouts, loadLayoutEngine } from '#design/text';
import type { Editor } from '../core/createEditor';
import { openEditor, settled } from '../testing/testCommands';

// openCard computes layouts right away, so the engine has to be there before the first test.
beforeAll(loadLayoutEngine);

const hugs = { primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;

/** A card with buttons of all kinds, which fill its width and hug their words: a component, a frame, and instances of that and of another component. */
function openCard() {
  // The card is a column 300 wide. Its buttons stretch across it to 300 and hug words 20 high, so
  // each measures 300 by 20 at the start.
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const card = graph.createNode('FRAME', pageId, { layoutMode: 'VERTICAL', width: 300, height: 200 }).id;
  const fills = { layoutAlignSelf: 'STRETCH' } as const;
  // `fields` follow `hugs` and can replace them, but the direction is set last and is a row for
  // each of these.
  const add = (type: 'COMPONENT' | 'FRAME', parentId: string, fields = {}) => {
    const { id } = graph.createNode(type, parentId, { ...hugs, ...fields, layoutMode: 'HORIZONTAL' });
    graph.createNode('RECTANGLE', id, { name: 'Words', width: 40, height: 20 });
    return id;
  };
  // The second component stays on the page and fills nothing, so it is only as wide as its words,
  // 40. Its instance in the card is 300 wide all the same.
  const [component, frame, other] = [
    add('COMPONENT', card, fills),
    add('FRAME', card, fills),
    add('COMPONENT', pageId, { y: 500 }),
  ];
  const instances = [component, other].map((id) => graph.createInstance(id, card, fills)?.id ?? '');
  const there = graph.createNode('FRAME', pageId, { x: 500, width: 400, height: 300 }).id;
  // Hugs its content in both directions, so there is no given width in it that a button could
  // fill.
  const row = add('FRAME', pageId, { x: 1000 });
  computeAllLayouts(graph, pageId);
  const editor = openEditor(graph);
  const buttons = [component, frame, ...instances];
  editor.select(buttons);
  return { editor, card, there, row, buttons };
}

type Card = ReturnType<typeof openCard>;

/**
 * reparentNodes makes no step of its own, so the move is wrapped in one; without it, undoing would
 * not cover the move as a step.
 */
const move = (place: 'there' | 'row') => (scene: Card) =>
  scene.editor.recordStep('Move', () => void scene.editor.reparentNodes(scene.buttons, scene[place]));

/**
 * The snapshot is taken while the buttons are selected. Only then is the target selected, which is
 * where the paste goes.
 */
const copy = (place: 'there' | 'row') => (scene: Card) => {
  const { editor } = scene;
  const snapshot = editor.copySelected();
  editor.select([scene[place]]);
  if (snapshot) editor.pasteSnapshot(snapshot);
};

/**
 * Wrapping leaves the new container selected, so the buttons are selected again for the checks
 * that follow.
 */
const then =
  (act: (editor: Editor) => unknown) =>
  ({ editor, buttons }: Card) => {
    act(editor);
    editor.select(buttons);
  };

/** The buttons, or their copies, are selected then. */
const ways: Record<string, (scene: Card) => unknown> = {
  'moved into a frame': move('there'),
  'moved into a row that hugs them': move('row'),
  'copied into a frame': copy('there'),
  'copied into a row that hugs them': copy('row'),
  async 'copied into another design'(scene) {
    // Has to be awaited before the editor is replaced, as the copy comes from the old one. Later
    // checks then run in the new design, which has nothing but the pasted buttons.
    const { html } = await scene.editor.prepareCopy();
    scene.editor = openEditor(new SceneGraph());
    scene.editor.pasteFromHTML(html);
  },
  'in an auto layout of their own': then((editor) => editor.wrapInAutoLayout()),
  'in a group': then((editor) => editor.groupSelected()),
  'in a frame of their own': then((editor) => editor.frameSelection()),
  'lying freely in their card': ({ editor, buttons }) => editor.setLayoutPositioning(buttons, 'ABSOLUTE'),
  'without the auto layout': ({ editor, card }) => editor.updateNodeWithUndo(card, { layoutMode: 'NONE' }),
  'in a card that becomes a section': ({ editor, card }) => editor.convertLayerType(card, 'SECTION'),
  'in a card that becomes a group': ({ editor, card }) => editor.convertLayerType(card, 'GROUP'),
};

/** Components get another colour, and all that says something other words. */
async function rewrite({ graph, updateNodeWithUndo }: Editor, words: Size): Promise<void> {
  // Goes over a copied list, as the loop writes to the layers while it runs.
  for (const { id, type, name } of [...graph.getAllNodes()]) {
    // The red part comes from the width, 0.7 for words 70 wide, so calls with different widths
    // also change the colour of the components.
    if (type === 'COMPONENT') updateNodeWithUndo(id, { fills: [solid(words.width / 100, 0, 0)] });
    // Words inside instances are skipped. They have to get their size from their component, which
    // is part of what is tested.
    if (name === 'Words' && !graph.closest(id, (each) => each.type === 'INSTANCE')) updateNodeWithUndo(id, words);
  }
  await settled();
}

test.each(Object.entries(ways))(
  'buttons that filled a card stay as wide, and hug their words in height: %s',
  async (_, go) => {
    const scene = openCard();
    await settled();
    await go(scene);
    await settled();
    // Read only now, because copying into another design puts a new editor into the scene.
    const { editor } = scene;
    const ids = [...editor.state.selectedIds];
    // Fetches the layers anew at each call. The width is 300 in every case; only the height
    // changes with the words.
    const expectHeight = (height: number) =>
      expect(editor.graph.getNodes(ids)).toMatchObject(ids.map(() => ({ width: 300, height })));
    // Guards the checks below, which would pass on an empty selection without comparing anything.
    expect(ids).toHaveLength(4);
    expectHeight(20);
    await rewrite(editor, { width: 70, height: 30 });
    expectHeight(30);
    // Undoes everything, including the move or copy itself, and then redoes it all. The height
    // must come back as 30, the state after the rewrite.
    while (editor.undo.canUndo) editor.undoAction();
    while (editor.undo.canRedo) editor.redoAction();
    await settled();
    expectHeight(30);
    // The names are how the buttons are found again in the design that is read back.
    for (const [k, id] of ids.entries()) editor.graph.updateNode(id, { name: `Button ${k}` });
    // Words 40 high after reopening show that hugging was saved, and not just the last height of
    // 30.
    const opened = openEditor(readDesign(await serializeDesign(editor.graph)).graph);
    await rewrite(opened, { width: 50, height: 40 });
    for (const k of ids.keys())
      expect(layerNamed(opened.graph, opened.graph.rootId, `Button ${k}`)).toMatchObject({ width: 300, height: 40 });
  },
);

test('what filled an instance stays as wide when the auto layout ends in that alone, and fills it again when it is back', async () => {
  const { editor, card, buttons } = openCard();
  const { graph } = editor;
  // The component leaves the card before that becomes a component itself. Three buttons remain,
  // and with the photo there are four children, which is why four widths are expected below.
  editor.recordStep('Move', () => editor.reparentNodes([buttons[0]], editor.state.currentPageId));
  graph.createNode('RECTANGLE', card, { name: 'Photo', height: 50, layoutAlignSelf: 'STRETCH' });
  editor.select([card]);
  editor.createComponentFromSelection();
  const instance = graph.createInstance(card, editor.state.currentPageId, { name: 'Wide' });
  if (!instance) throw new Error('There is no instance.');
  // Widened while the auto layout is still on, so the children fill 400. Switching it off in the
  // instance alone must leave them at that.
  editor.updateNodeWithUndo(instance.id, { width: 400 });
  editor.updateNodeWithUndo(instance.id, { layoutMode: 'NONE' });
  await rewrite(editor, { width: 70, height: 30 });
  const opened = openEditor(readDesign(await serializeDesign(graph)).graph);
  await rewrite(opened, { width: 50, height: 40 });
  const wide = layerNamed(opened.graph, opened.graph.rootId, 'Wide');
  const widths = () => opened.graph.getChildren(wide.id).map(({ width }) => width);
  expect(widths()).toEqual([400, 400, 400, 400]);
  // With the auto layout back, the children follow the new width of 500, so filling was remembered
  // and not replaced by a fixed 400.
  opened.updateNodeWithUndo(wide.id, { layoutMode: 'VERTICAL' });
  opened.updateNodeWithUndo(wide.id, { width: 500 });
  await rewrite(opened, { width: 30, height: 40 });
  expect(widths()).toEqual([500, 500, 500, 500]);
});

test.each(['FIXED', 'HUG'] as const)(
  'a card becomes the same row at once and after its auto layout was off: %s height',
  (primaryAxisSizing) => {
    // Two fresh cards end up as rows, the second after its auto layout was switched off in
    // between.
    const [turned, taken] = [false, true].map((isOff) => {
      const { editor, card } = openCard();
      editor.updateNodeWithUndo(card, { primaryAxisSizing });
      if (isOff) editor.updateNodeWithUndo(card, { layoutMode: 'NONE' });
      editor.arrangeInLine([card], 'HORIZONTAL');
      // The card comes first and its children follow in their order, so sizes are compared
      // position by position.
      return editor.graph.getNodes([card, ...editor.getChildren(card).map(({ id }) => id)]);
    });
    expect(taken).toMatchObject(turned.map(({ width, height }) => ({ width, height })));
  },
);

test('a copy of a component that fills its card fills that, too, and is as wide elsewhere', async () => {
  const { editor, card, there, buttons } = openCard();
  const { graph } = editor;
  const [component] = graph.getNodes(buttons);
  editor.select([component.id]);
  editor.duplicateSelected();
  const [beside] = graph.getNodes(editor.state.selectedIds);
  // This copy goes into a frame without auto layout, where nothing stretches it. It keeps 300 when
  // the card grows to 320, while the copy in the card grows along.
  const elsewhere = editor.recordStep('Duplicate', () => editor.duplicateNode(component, there));
  editor.updateNodeWithUndo(card, { width: 320 });
  await settled();
  expect([component, beside, elsewhere]).toMatchObject([{ width: 320 }, { width: 320 }, { width: 300 }]);
});

test.each<[string, (scene: Card, id: string) => unknown]>([
  ['moved', ({ editor }, id) => editor.reparentNodes([id], editor.state.currentPageId)],
  [
    'cut and pasted',
    ({ editor }, id) => {
      editor.select([id]);
      const snapshot = editor.copySelected();
      editor.deleteSelected();
      editor.select([]);
      // Nothing is selected at this point, so no container is singled out as the target. The paste
      // makes a new layer, whose id is returned.
      if (snapshot) editor.pasteSnapshot(snapshot, { x: 0, y: 900 });
      return [...editor.state.selectedIds][0];
    },
  ],
])('a picture that filled a column keeps its size when it is parked on the page and put into a row: %s', (_, park) => {
  const scene = openCard();
  const { editor, card } = scene;
  const { graph } = editor;
  const row = editor.createShape('FRAME', 0, 1000, 500, 300);
  editor.arrangeInLine([row], 'HORIZONTAL');
  const { id } = graph.createNode('RECTANGLE', card, { height: 45, layoutAlignSelf: 'STRETCH' });
  // Makes the picture 270 wide by stretching. That differs from the card's first 300, so the check
  // can tell the last filled width from an earlier one.
  editor.updateNodeWithUndo(card, { width: 270 });
  const parked = editor.recordStep('Park', () => park(scene, id));
  // Moving answers with a boolean and keeps the id, whereas pasting answers with the id of a new
  // layer.
  const picture = typeof parked === 'string' ? parked : id;
  editor.recordStep('Move', () => editor.reparentNodes([picture], row));
  expect(graph.getNode(picture)).toMatchObject({ parentId: row, width: 270, height: 45 });
});

test('an instance that was told to keep its width does, though its component is just as wide and hugs its words', async () => {
  const { editor, there, buttons } = openCard();
  const { graph } = editor;
  const [component, , inCard, another] = graph.getNodes(buttons);
  // An instance outside any auto layout, as wide as its component: 40.
  const alone = graph.createInstance(another.componentId ?? '', there);
  // The primary axis of a button is its width. The value set here equals what hugging gives at the
  // moment, so only the wider words below tell the two apart: 70 if it still hugged, 40 if it is
  // kept.
  for (const { id } of [inCard, alone ?? component]) editor.updateNodeWithUndo(id, { primaryAxisSizing: 'FIXED' });
  await rewrite(editor, { width: 70, height: 20 });
  expect(alone?.width).toBe(40);
  graph.updateNode(inCard.id, { name: 'Fixed' });
  const opened = readDesign(await serializeDesign(graph)).graph;
  expect(layerNamed(opened, opened.rootId, 'Fixed').primaryAxisSizing).toBe('FIXED');
});

test('a component of a library can be taken along like others, whatever its size came from', async () => {
  const { editor, there, buttons } = openCard();
  const { graph } = editor;
  const [component] = graph.getNodes(buttons);
  const identity = { libraryId: 'kit', assetKey: 'button', revisionId: '1' };
  // Written straight to the graph, which turns the component into a read-only one of a library
  // without a step.
  graph.updateNode(component.id, { librarySource: { identity, sourceNodeId: '1:1', readOnly: true } });
  editor.select([component.id]);
  const other = openEditor(new SceneGraph());
  // Copied while it still fills the card, before the move below. The pasted copy and the moved
  // component must both be 300 wide.
  other.pasteFromHTML((await editor.prepareCopy()).html);
  editor.recordStep('Move', () => editor.reparentNodes([component.id], there));
  await settled();
  expect([component, ...other.getSelectedNodes()]).toMatchObject([{ width: 300 }, { width: 300 }]);
});
