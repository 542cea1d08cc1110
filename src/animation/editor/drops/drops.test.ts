/*
 * Checks how rows are reordered, how layers are shifted, and how dropped files get into an open
 * project. The first two are tried as plain functions, the rest through a test editor whose
 * notices are collected. The common thread is all or nothing: a drop either arrives whole as one
 * undo step, or leaves a message and the project as it was.
 */
import { expect, test } from 'vitest';
import { createComposition, createLayer, createProject, type Layer } from '#animation/document';
import { createTestEditor } from '../testing/createTestEditor';
import { moveLayerRelative } from './moveLayerRelative';
import { offsetLayers } from './offsetLayers';

const project = createProject();
const shape = (changes: Partial<Layer> = {}) => createLayer('rectangle', { ...project, layers: [] }, changes);

/** From bottom to top; `b` is locked. */
const stack = ['a', 'b', 'c', 'd'].map((id) => shape({ id, locked: id === 'b' }));

// The panel shows the top layer first while the array starts at the bottom, so "above" means later
// in the array: `a` above `d` gives `bcda`. The last four cases must change nothing.
test.each([
  ['above the top row', 'a', 'd', true, 'bcda'],
  ['below the bottom row', 'd', 'a', false, 'dabc'],
  ['above a locked row', 'd', 'b', true, 'abdc'],
  ['onto itself', 'c', 'c', true, 'abcd'],
  ['when it is locked', 'b', 'd', true, 'abcd'],
  ['where it is already', 'd', 'c', true, 'abcd'],
  ['beside a layer that is gone', 'a', 'x', true, 'abcd'],
])('a row dropped %s', (_, dragged, target, before, expected) => {
  const moved = moveLayerRelative(stack, dragged, target, before);
  expect(moved.map(({ id }) => id).join('')).toBe(expected);
  // `createDrops` compares references to decide whether there is anything to commit, so an equal
  // copy would not do.
  expect(moved === stack).toBe(expected === 'abcd');
});

test('layers move with the keys of their position, and never out of what a file can hold', () => {
  const x = [{ id: 'k', time: 0, value: 10, easing: 'linear' as const }];
  // The shift applies to the resting value and to each key: 10 + 16 is 26, and y becomes 21. For
  // x, 99,990 + 16 would be 100,006, so it stops at the limit of 100,000.
  const [moved] = offsetLayers([shape({ x: 99_990, y: 5, tracks: { x } })], [16, 16]);
  expect(moved).toMatchObject({ x: 100_000, y: 21, tracks: { x: [{ value: 26 }] } });
});

const file = (layers: Layer[], name = 'a.json') => new File([JSON.stringify({ ...project, layers })], name);
const small = () => shape({ width: 20, height: 20 });

test('dropped projects lie one beside another around the point, as one undo step', async () => {
  const { editor } = createTestEditor(project);
  await editor.drops.importDroppedFiles([file([small()]), file([small()])], [100, 50]);
  // The first layer lands on the point itself, the second 24 units further on both axes, more than
  // their size of 20, so they don't overlap.
  expect(editor.state.view.layers.map(({ x, y }) => [x, y])).toEqual([
    [100, 50],
    [124, 74],
  ]);
  expect(editor.state.selectedLayerIds).toHaveLength(2);
  // A single undo has to remove the layers of both files.
  editor.document.undoEdit();
  expect(editor.state.view.layers).toEqual([]);
});

// The first case pairs a good file with a bad one, to show that the good one isn't added alone.
// The others go just past a limit: 31 files of 30, one byte over 8,000,000, and 3 × 67 = 201
// layers of 200.
test.each<[string, () => File[], string]>([
  ['one file that is nothing to see', () => [file([small()]), new File([''], 'a.txt')], 'Для сброса в холст'],
  ['an empty project', () => [file([])], 'Файл не содержит объектов.'],
  ['31 files', () => Array(31).fill(file([small()])), 'Добавляйте не больше 30 файлов'],
  ['a file that is too big', () => [new File([new Uint8Array(8_000_001)], 'a.json')], 'Файл больше 8 МБ.'],
  [
    'the 201st layer',
    () => Array(3).fill(file(Array.from({ length: 67 }, small))),
    'В проекте может быть до 200 слоёв',
  ],
])('a drop with %s adds nothing', async (_, files, message) => {
  const { editor, notices } = createTestEditor(project);
  await editor.drops.importDroppedFiles(files());
  expect(notices).toEqual([expect.stringContaining(message)]);
  expect(editor.state).toMatchObject({ project, importing: false, canUndo: false });
});

test('a project that changes while files are read is left alone', async () => {
  const { editor, notices } = createTestEditor(project);
  // Not awaited yet, so that the edit below falls between the start of the import and its end.
  const importing = editor.drops.importDroppedFiles([file([small()])]);
  editor.document.commitEdit({ ...editor.state.view, title: 'Другое' });
  await importing;
  expect(notices).toEqual(['Проект изменился во время импорта. Повторите добавление.']);
  expect(editor.state.view.layers).toEqual([]);
});

test('a nested composition’s layers count once', async () => {
  // The open composition is also part of the whole project. Counted in both places, its 120 layers
  // would make 240 and the drop would be refused.
  const composition = { ...createComposition(project, 'A'), layers: Array.from({ length: 120 }, small) };
  const { editor, notices } = createTestEditor({ ...project, compositions: [composition] });
  editor.document.openComposition(composition.id);
  await editor.drops.importDroppedFiles([file([small()])]);
  expect([notices, editor.state.view.layers.length]).toEqual([[], 121]);
});
