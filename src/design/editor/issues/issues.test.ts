/*
 * Checks that `applyLintFixes` mends only what is still wrong, counts just those fixes and makes
 * one step of them all.
 */
import { expect, test } from 'vitest';
import { layerNamed, solid } from '#design/scene/testing';
import { openRichEditor, testCommands } from '../testing/testCommands';

testCommands({
  'issues are mended': ({ editor, ids }) =>
    editor.applyLintFixes([
      { nodeId: ids.group, fix: { kind: 'convert-to-frame' } },
      { nodeId: ids.row, fix: { kind: 'set', changes: { opacity: 0.5 } } },
    ]) - 1,
});

test('only what still is an issue is mended, and parts of components stay', () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const ink = graph.resolveColorVariableForNode(ids.row, variables.ink);
  // Only the second fill has the variable's colour, so binding the first one is refused.
  graph.updateNode(ids.row, { fills: [solid(1, 0, 0), { ...solid(0, 0, 0), ...(ink && { color: ink }) }] });
  const part = layerNamed(graph, ids.plain, 'Slot').id;
  // Only hidden layers may be deleted: the list stays visible and is kept, while the part is
  // hidden but belongs to a component.
  for (const id of [part, ids.group, ids.star]) graph.updateNode(id, { visible: false });
  const bind = (index: number) =>
    ({ kind: 'bind-variable', path: `fills/${index}/color`, variableId: variables.ink }) as const;
  const remove = { kind: 'delete' } as const;
  const taken = editor.applyLintFixes([
    { nodeId: ids.row, fix: bind(0) },
    { nodeId: ids.row, fix: bind(1) },
    { nodeId: ids.row, fix: { kind: 'set', changes: { name: 'Row' } } },
    { nodeId: 'gone', fix: remove },
    ...[part, ids.group, ids.star, ids.list].map((nodeId) => ({ nodeId, fix: remove })),
  ]);
  // The three are the second fill, the group and the star. The row is called "Row" already, so
  // that fix has nothing to do.
  expect([taken, graph.getNode(ids.row)?.boundVariables]).toEqual([3, { 'fills/1/color': variables.ink }]);
  expect([part, ids.group, ids.star, ids.list].filter((id) => graph.getNode(id))).toEqual([part, ids.list]);
  expect(editor.undo.undoStack).toHaveLength(1);
});
