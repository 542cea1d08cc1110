/*
 * Imports small plans into an open editor and looks at the variables, styles and layers that
 * result, and at what undo brings back. The first tests are about modes, aliases and repeated
 * imports. The others change a style that exists already and follow it into texts, instances and
 * parts of texts. Where instances are involved they wait for things to settle before they look,
 * since the layers of an instance get their changes through the component.
 */
import { expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import type { DesignNode, SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { characterStylesInRange } from '#design/text';
import { openRichEditor, settled, testCommands } from '../testing/testCommands';
import type { DesignTokenImportPlan, VariablePlan } from './DesignTokenImport';

/**
 * The values go by the place of the mode: 4 for Light and 8 for Dark. Only the first has an
 * expression.
 */
const room: VariablePlan = {
  name: 'Room',
  type: 'FLOAT',
  values: [
    { kind: 'literal', value: 4 },
    { kind: 'literal', value: 8 },
  ],
  expressions: ['calc(1px * 4)', undefined],
  unit: 'px',
};

/**
 * Two orders are turned round on purpose here: the alias points to a variable that comes after it,
 * and the default mode is the second one.
 */
const plan: DesignTokenImportPlan = {
  collections: [
    {
      target: { kind: 'new', name: 'Brand' },
      modes: [
        { target: { kind: 'new', name: 'Light' } },
        { target: { kind: 'new', name: 'Dark' }, condition: 'print', isDefault: true },
      ],
      modeAttribute: 'data-theme',
      variables: [
        {
          name: 'More room',
          type: 'FLOAT',
          values: [{ kind: 'alias', target: { kind: 'planned', collection: 0, variable: 1 } }],
          expressions: [],
        },
        room,
      ],
    },
  ],
  styles: [
    {
      kind: 'TEXT',
      name: 'Heading',
      fields: { fontSize: 30 },
      bindings: { letterSpacing: { kind: 'planned', collection: 0, variable: 1 } },
    },
  ],
};

testCommands({
  'design tokens come in': ({ editor }) => editor.importDesignTokens(plan) && 1,
});

test('tokens keep what they say of modes, and the same ones again change nothing', () => {
  const { editor } = openRichEditor();
  const { collectionIds, variableIds, styleNodeIds } = editor.importDesignTokens(plan);
  const [collectionId] = collectionIds;
  const collection = editor.getCollection(collectionId);
  // Dark was planned second but is listed first, as the default mode.
  expect(collection).toMatchObject({
    modes: [{ name: 'Dark', condition: 'print' }, { name: 'Light' }],
    modeAttribute: 'data-theme',
  });
  expect(collection?.defaultModeId).toBe(collection?.modes[0].modeId);
  const light = collection?.modes[1].modeId ?? '';
  expect(editor.getVariable(variableIds[0])?.valuesByMode[light]).toEqual({ aliasId: variableIds[1] });
  expect(editor.getVariable(variableIds[1])?.expressions).toEqual({ [light]: { css: 'calc(1px * 4)', resolved: 4 } });

  // Only Light is named, so just the first value of the room, 4, is compared, and the 8 is never
  // read. As everything equals what is there, no second step may appear in the undo stack.
  editor.importDesignTokens({
    collections: [
      {
        target: { kind: 'existing', collectionId },
        modes: [{ target: { kind: 'existing', modeId: light } }],
        variables: [{ ...room, existingId: variableIds[1] }],
      },
    ],
    styles: [{ ...plan.styles[0], existingNodeId: styleNodeIds[0], bindings: {} }],
  });
  expect(editor.undo.undoStack.map(({ label }) => label)).toEqual(['Import design tokens']);
});

test('a changed style reaches the texts that show it, and those of instances through their components', () => {
  const { editor, graph, ids } = openRichEditor();
  const [styleId] = editor.importDesignTokens(plan).styleNodeIds;
  // Layers refer to a style by its source id, not by the id of its node.
  const textStyleId = graph.getNode(styleId)?.source.id ?? '';
  graph.updateNode(ids.title, { textStyleId, fontSize: 30 });
  const style = { ...plan.styles[0], existingNodeId: styleId, fields: { fontSize: 44 }, bindings: {} };
  editor.importDesignTokens({ collections: [], styles: [style] });
  expect(graph.getNode(ids.title)).toMatchObject({ fontSize: 44, textStyleId });
  // Style and text changed in the same step, so one undo takes both back. The link stays, because
  // it was set outside of that step.
  editor.undoAction();
  expect(graph.getNode(ids.title)).toMatchObject({ fontSize: 30, textStyleId });
});

test('a changed style reaches a text of an instance that was given the style itself', async () => {
  const { editor, graph, ids } = openRichEditor();
  const [styleId] = editor.importDesignTokens(plan).styleNodeIds;
  const textStyleId = graph.getNode(styleId)?.source.id ?? '';
  const component = graph.createNode('COMPONENT', ids.pageId, { name: 'Chip' });
  graph.createNode('TEXT', component.id, { name: 'Word', text: 'Buy' });
  const [own, other] = [1, 2].map(() => graph.createInstance(component.id, ids.pageId)?.childIds[0] ?? '');
  // This goes through the editor so that the style counts as the instance's own override;
  // otherwise the text would be left to follow its component.
  editor.updateNodeWithUndo(own, { textStyleId, fontSize: 30 });
  const style = { ...plan.styles[0], existingNodeId: styleId, fields: { fontSize: 44 }, bindings: {} };
  editor.importDesignTokens({ collections: [], styles: [style] });
  await settled();
  expect(graph.getNode(own)).toMatchObject({ fontSize: 44, textStyleId });
  // The text in the other instance was never linked, so it keeps the size it was created with.
  expect(graph.getNode(other)).toMatchObject({ fontSize: 14, textStyleId: null });
});

test('a part of a text follows its style, and one in another style doesn’t follow that of the text, also in the saved file', async () => {
  const { editor, graph, ids } = openRichEditor();
  const styles = ['Small', 'Large'].map((name, k) => ({
    kind: 'TEXT' as const,
    name,
    fields: { fontFamily: 'Inter', fontSize: 10 + 20 * k, fontWeight: 400 },
    bindings: {},
  }));
  const { styleNodeIds } = editor.importDesignTokens({ collections: [], styles });
  const [small, large] = graph.getNodes(styleNodeIds).map(({ source }) => source.id);
  const text = { text: 'One two', fontFamily: 'Inter', fontSize: 10, textStyleId: small };
  // "One" is in the large style at size 30, and the rest of the text in the small one at size 10.
  const parts = [{ start: 0, length: 3, style: { fontSize: 30, textStyleId: large } }];
  const component = graph.createNode('COMPONENT', ids.pageId, { name: 'Chip' });
  graph.createNode('TEXT', component.id, { ...text, name: 'Words', styleRuns: parts });
  const instance = graph.createInstance(component.id, ids.pageId);
  const rewritten = layerNamed(graph, graph.createInstance(component.id, ids.pageId)?.id ?? '', 'Words');
  // With a text of its own, this layer no longer gets its parts from the component, so the import
  // has to restyle them here directly.
  editor.updateNodeWithUndo(rewritten.id, { text: 'Six two' });
  const give = (index: number, fields: Partial<DesignNode>) => {
    const style = { ...styles[index], fields, existingNodeId: styleNodeIds[index] };
    editor.importDesignTokens({ collections: [], styles: [style] });
  };
  const looks = (each: SceneGraph) =>
    [...each.getAllNodes()]
      .filter(({ name }) => name === 'Words')
      .map((node) => characterStylesInRange(node, 2, 4).map(({ fontSize, fontWeight }) => [fontSize, fontWeight]));
  const all = (...look: [number, number][]) => [look, look, look];
  give(1, { fontSize: 40 });
  await settled();
  expect(looks(graph)).toEqual(all([40, 400], [10, 400]));
  // The text around it becomes bold, but the part must stay at 400, which it gets from its own
  // style.
  give(0, { fontWeight: 700, fontSize: 12 });
  await settled();
  expect(looks(graph)).toEqual(all([40, 400], [12, 700]));
  expect(looks(readDesign(await serializeDesign(graph)).graph)).toEqual(looks(graph));
  editor.undoAction();
  editor.undoAction();
  // Two undos take back the two changes of style, not the import that made them. The instance that
  // wasn't rewritten must end without overrides, as the changes came to it through its component.
  expect([looks(graph), instance?.instanceOverrides.descendants.size]).toEqual([all([30, 400], [10, 400]), 0]);
});
