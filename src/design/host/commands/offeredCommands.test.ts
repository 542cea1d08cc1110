/*
 * Runs the commands against real editors and scene graphs, to check that what is offered has an
 * effect, that what is refused gives a reason, and that the resulting layers, order and selection
 * are right. Each test builds its own graph and editor, so none depends on another's changes; the
 * renderer and the layout engine are set up once. Nodes are created directly on the graph where a
 * test needs them, and commands act through the editor, whose undo stack shows whether a step was
 * made.
 */
import { beforeAll, expect, test } from 'vitest';
import { createEditor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { type DesignNode, SceneGraph } from '#design/scene';
import { createRichDocument } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import type { DesignShell } from '../shell/createDesignShell';
import { componentCommands } from './componentCommands';
import type { DesignCommand } from './DesignCommand';
import { designCommands } from './designCommands';
import { booleanCommands, shapeCommands } from './shapeCommands';
import { structureCommands } from './structureCommands';

const renderer = await createTestRenderer();
beforeAll(loadLayoutEngine);

/**
 * Takes from the general list only what works on the layers themselves. `flip-.` allows a single
 * character after the hyphen, as in flip-h. Cutting stays out, since it needs a shell and the one
 * passed below is an empty object.
 */
const ofLayers = /^(duplicate|delete|flip-.|bring-.*|send-.*)$/;
const commands = [
  ...structureCommands,
  ...booleanCommands,
  ...shapeCommands,
  ...componentCommands,
  ...designCommands.filter(({ id }) => ofLayers.test(id)),
] as readonly Pick<DesignCommand, 'id' | 'label' | 'isUsable' | 'run'>[];

test.each(commands.filter(({ id }) => id !== 'main-component').map((command) => [command.label, command] as const))(
  '«%s» is offered only where it does something, or says why not',
  (_, { isUsable, run }) => {
    const { graph, ids } = createRichDocument();
    const editor = createEditor({ graph });
    editor.attachCanvasRenderer(renderer);
    // Tries every layer alone and together with its parent's first child. Children a, b and c give
    // [a], [b], [a, b], [c] and [a, c].
    const selections = graph.flattenTree(ids.pageId).flatMap(({ node: { id, parentId } }) => {
      const [first] = graph.getNode(parentId ?? '')?.childIds ?? [];
      return first === id ? [[id]] : [[id], [first, id]];
    });
    // Collects the selections for which a command was offered, threw nothing and left no undo
    // step.
    const idle = selections.filter((selection) => {
      editor.select(selection);
      if (!isUsable?.(editor)) return false;
      // The number is taken before the run, because the stack itself changes.
      const { length } = editor.undo.undoStack;
      try {
        run(editor, {} as DesignShell);
      } catch {
        // A command that throws has said why not, which the test accepts.
        return false;
      }
      if (editor.undo.undoStack.length === length) return true;
      // A command may leave more than one step, so all of them are taken back; the next selection
      // then meets the same document.
      while (editor.undo.undoStack.length > length) editor.undoAction();
      return false;
    });
    // Types and names instead of ids, so that a failure shows which layers were concerned.
    const names = idle.map((selection) => graph.getNodes(selection).map(({ type, name }) => `${type} ${name}`));
    expect(names).toEqual([]);
  },
);

test('what can’t be done with layers of an instance, locked ones or components says why', () => {
  const { graph, ids } = createRichDocument();
  const editor = createEditor({ graph });
  const component = graph.createNode('COMPONENT', ids.pageId);
  for (const x of [0, 50]) graph.createNode('RECTANGLE', component.id, { x });
  const instance = graph.createInstance(component.id, ids.pageId);
  const locked = graph.createNode('RECTANGLE', ids.pageId, { locked: true });
  // Maps each disabled command to its reason. Disabled commands that give none are left out, so
  // the comparisons below cover only those that speak.
  const toldFor = (selected: string) => {
    editor.select([selected]);
    const disabled = designCommands.filter(({ isUsable }) => isUsable?.(editor) === false);
    return Object.fromEntries(
      disabled.flatMap(({ id, obstacle }) => (obstacle?.(editor) ? [[id, obstacle(editor)]] : [])),
    );
  };
  // The instance's own copy of the first rectangle, not the one in the component.
  const [inner] = instance?.childIds ?? [];
  // Inside an instance both these commands and those in `own` are refused. For a locked layer only
  // `own` is, so grouping or reordering it gives no obstacle.
  const place = Object.fromEntries(
    'duplicate group frame-selection autolayout component ungroup bring-forward send-backward bring-front send-back'
      .split(' ')
      .map((id) => [id, 'слой экземпляра']),
  );
  const own = ['cut', 'delete', 'flip-h', 'flip-v'];
  expect(toldFor(inner)).toEqual({ ...place, ...Object.fromEntries(own.map((id) => [id, 'слой экземпляра'])) });
  expect(toldFor(locked.id)).toEqual(Object.fromEntries(own.map((id) => [id, 'слой заблокирован'])));
  const card = graph.createNode('FRAME', ids.pageId);
  graph.createNode('COMPONENT', card.id);
  // The frame may still be moved or deleted. Only turning it into a component is refused, because
  // it already holds one.
  expect(toldFor(card.id)).toEqual({ component: 'компонент не может лежать в другом' });
});

test('instances choose among components that were combined, whatever these are called', () => {
  const { graph, ids } = createRichDocument();
  const editor = createEditor({ graph });
  const [sun, moon] = ['Sun', 'Moon'].map(
    (name, k) => graph.createNode('COMPONENT', ids.pageId, { name, x: 300 * k }).id,
  );
  // Made before the components are combined, so the test also shows that an existing instance gets
  // the choice.
  const instance = graph.createInstance(sun, ids.pageId)?.id ?? '';
  editor.select([sun, moon]);
  componentCommands.find(({ id }) => id === 'combine-variants')?.run(editor);
  // The component's name has become a value of the property, so choosing “Moon” leads to the
  // component of that name.
  expect(editor.switchInstanceVariant(instance, 'Property 1', 'Moon')).toEqual({ kind: 'changed', componentId: moon });
  // One step back for the switch and one for the combining. What was created directly on the graph
  // left no steps, so nothing remains to undo.
  editor.undoAction();
  editor.undoAction();
  expect([graph.getNode(sun)?.parentId, editor.undo.canUndo]).toEqual([ids.pageId, false]);
});

test('a frame lays out what it holds itself, where other layers get a frame that does', () => {
  const { graph, ids } = createRichDocument();
  const editor = createEditor({ graph });
  const frame = graph.createNode('FRAME', ids.pageId, { width: 200, height: 60 });
  // Created right to left on purpose: the order of children differs from what is seen.
  const boxes = [100, 10].map((x) => graph.createNode('RECTANGLE', frame.id, { x, y: 10, width: 40, height: 40 }).id);
  const run = (...selected: string[]) => {
    editor.select(selected);
    structureCommands.find(({ id }) => id === 'autolayout')?.run(editor);
    return [...editor.state.selectedIds];
  };
  expect(run(frame.id)).toEqual([frame.id]);
  // The children now follow their x. The left box ends at 10 + 40 = 50 and the right one starts at
  // 100, which gives the spacing of 50; the width stays 200.
  expect(frame).toMatchObject({ layoutMode: 'HORIZONTAL', itemSpacing: 50, width: 200, childIds: boxes.toReversed() });
  // The frame has its layout by now, so the same command puts a new frame around it.
  const [wrapped] = run(frame.id);
  expect(graph.getChildren(wrapped)).toEqual([frame]);
});

test('sections and sets of components are no shapes: they are neither joined nor made masks', () => {
  const { graph, ids } = createRichDocument();
  const editor = createEditor({ graph });
  const outer = graph.createNode('FRAME', ids.pageId).id;
  for (const type of ['SECTION', 'COMPONENT_SET'] as const) {
    const whole = graph.createNode(type, outer).id;
    const frame = graph.createNode('FRAME', outer).id;
    // Once alone and once beside an ordinary frame, as one unsuitable layer must be enough to
    // withhold the commands.
    for (const selection of [[whole], [whole, frame]]) {
      editor.select(selection);
      const offered = [...booleanCommands, ...shapeCommands].filter(({ isUsable }) => isUsable(editor));
      expect(offered.map(({ label }) => label)).toEqual([]);
    }
  }
});

test('the others are those in the same frame or group, never what holds the chosen ones, and again these', () => {
  const graph = new SceneGraph();
  const editor = createEditor({ graph });
  const add = (type: DesignNode['type'], parentId: string, fields: Partial<DesignNode> = {}) =>
    graph.createNode(type, parentId, fields).id;
  const page = editor.state.currentPageId;
  const [screen, other] = [add('FRAME', page), add('FRAME', page)];
  const [photo, group, title] = [add('RECTANGLE', screen), add('GROUP', screen), add('TEXT', screen)];
  const [dot, ring] = [add('ELLIPSE', group), add('ELLIPSE', group)];
  // A locked and a hidden sibling, which must turn up in none of the results.
  add('RECTANGLE', screen, { locked: true });
  add('RECTANGLE', group, { visible: false });
  const command = designCommands.find(({ id }) => id === 'select-inverse');
  const othersOf = (...ids: string[]) => {
    editor.select(ids);
    command?.run(editor, {} as DesignShell);
    return [...editor.state.selectedIds];
  };
  // In the last case the dot's parent gives the ring and the photo's parent gives the title. The
  // group is passed over because it holds the dot. The order follows that of the chosen layers.
  expect([othersOf(photo), othersOf(group, title), othersOf(dot), othersOf(other), othersOf(dot, photo)]).toEqual([
    [group, title],
    [photo],
    [ring],
    [screen],
    [ring, title],
  ]);
  // The dot's only sibling left is hidden, so there is nothing to switch to.
  editor.deleteNodes([ring]);
  editor.select([dot]);
  expect(command?.isUsable?.(editor)).toBe(false);
});

test('each press on “Create instance” gives another one, beside the component and below the last', () => {
  const editor = createEditor({ graph: new SceneGraph() });
  const { graph, state } = editor;
  const button = graph.createNode('COMPONENT', state.currentPageId, { width: 120, height: 40 }).id;
  const command = componentCommands.find(({ id }) => id === 'create-instance');
  editor.select([button]);
  for (let round = 0; round < 3; round++) command?.run(editor);
  const made = graph.getChildren(state.currentPageId).filter(({ type }) => type === 'INSTANCE');
  // x is the component's width plus 40: 120 + 40 = 160. Each further instance lies one height plus
  // 16 lower: 40 + 16 = 56, then 112.
  expect(made.map(({ x, y }) => [x, y])).toEqual([
    [160, 0],
    [160, 56],
    [160, 112],
  ]);
  // The component stays selected, which is what lets the next press make another instance.
  expect([...editor.state.selectedIds]).toEqual([button]);
  editor.undoAction();
  // Each press is a step of its own: one undo removes the third instance and leaves two steps.
  expect([graph.getNode(made[2].id), editor.undo.undoStack.length]).toEqual([undefined, 2]);
});
