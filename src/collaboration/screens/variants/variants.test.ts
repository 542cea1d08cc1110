/*
 * Runs the variant actions and the variant editor's save against a test panel with prepared
 * answers, then looks at its store and the requests it recorded. Previews are checked for what
 * they take from the saved layer, edits for what may be saved and what is refused.
 */
import { expect, test } from 'vitest';
import { type AnimationProject, createLayer, createProject, type Layer } from '#animation/document';
import type { VariantScope } from '#collaboration/document';
import type { OpenedVariant } from '../panel/CollaborationRecords';
import { anna, openTestPanel } from '../testing/openTestPanel';

const key = (value: number) => [{ id: 'k', time: 0, value, easing: 'linear' as const }];
const layer: Layer = {
  ...createLayer('ellipse', createProject('Кот')),
  id: 'l',
  x: 5,
  tracks: { x: key(5), y: key(6) },
};
/**
 * The second layer differs only in its id. It shows that a preview leaves other layers alone, and
 * makes one layer too many in a refused edit.
 */
const project: AnimationProject = { ...createProject('Кот'), layers: [layer, { ...layer, id: 'other' }] };

function variantOf(scope: Partial<VariantScope>, savedLayer: Layer): OpenedVariant {
  const record = { id: 'v', name: 'Запасной', author: anna, createdAt: '', version: 4 };
  return { ...record, scope: { layerId: 'l', ...scope }, savedLayer };
}

async function edit(scope: Partial<VariantScope>, change: (project: AnimationProject) => AnimationProject) {
  const { panel, asked } = openTestPanel(project, { 'GET /variants/v': variantOf(scope, layer) });
  await panel.run({ type: 'variant.edit', id: 'v' });
  const opened = panel.store.getState().variantEditor;
  if (!opened) throw new Error('The variant didn’t open.');
  await panel.variantEditing.save(change(opened.project));
  // A successful save clears the editor, so `error` is undefined; a refused one leaves it open
  // with the message.
  return { error: panel.store.getState().variantEditor?.error, sent: asked.find((line) => line.startsWith('PUT')) };
}

/**
 * The new `updatedAt` doesn't get an edit refused, since `editedLayer` doesn't compare that field.
 */
const withLayer = (changes: Partial<Layer>) => (edited: AnimationProject) => ({
  ...edited,
  updatedAt: 'later',
  layers: edited.layers.map((each) => ({ ...each, ...changes })),
});

test('a preview of one property takes its value and keys alone, also when it has no keys', async () => {
  const savedLayer: Layer = { ...layer, x: 9, y: 9, tracks: { y: key(9) } };
  const { panel, session } = openTestPanel(project, { 'GET /variants/v': variantOf({ property: 'x' }, savedLayer) });
  await panel.run({ type: 'variant.preview', id: 'v' });
  // `x` becomes 9 and loses its keys, because the saved layer has none for it, while `y` and its
  // key 6 stay as in the project.
  expect(panel.store.getState().preview?.project.layers).toEqual([
    { ...layer, x: 9, tracks: { y: key(6) } },
    project.layers[1],
  ]);
  expect(session.getSnapshot().project).toBe(project);
});

test('an edited variant is saved over the version that was opened', async () => {
  const { error, sent } = await edit({}, withLayer({ x: 7 }));
  expect(error).toBeUndefined();
  expect(sent).toContain('"expectedVersion":4');
  expect(sent).toContain('"x":7');
});

test('a variant is edited with all of its time, though its film has become shorter', async () => {
  const { panel } = openTestPanel({ ...project, duration: 1 }, { 'GET /variants/v': variantOf({}, layer) });
  await panel.run({ type: 'variant.edit', id: 'v' });
  // The composition lasts only 1, so the larger of that and the layer's own time wins, which is
  // its `outPoint`.
  expect(panel.store.getState().variantEditor?.project).toMatchObject({ duration: layer.outPoint, layers: [layer] });
});

// Each case fails another check: two layers in place of one, a `width` other than the opened one,
// and a changed `y` in a variant of `x`. They throw before the request, so no PUT is recorded.
test.each([
  [
    'another layer',
    {},
    (edited: AnimationProject) => ({ ...edited, layers: project.layers }),
    'редактируйте выбранный слой',
  ],
  ['another size', {}, (edited: AnimationProject) => ({ ...edited, width: 1 }), 'редактируйте выбранный слой'],
  ['another property', { property: 'x' as const }, withLayer({ y: 1 }), 'сохраняется только свойство'],
])('a variant with %s stays open with the reason', async (_, scope, change, reason) => {
  const { error, sent } = await edit(scope, change);
  expect(error).toContain(reason);
  expect(sent).toBeUndefined();
});

test('a variant of a property takes its new value and keys', async () => {
  // `x` and its key both go from 5 to 1. `editedLayer` compares the layers with the saved `x` put
  // into both, so this difference drops out.
  expect((await edit({ property: 'x' }, withLayer({ x: 1, tracks: { y: key(6), x: key(1) } }))).error).toBeUndefined();
});
