/*
 * Feeds files built in memory to the editor's imports and checks the view, the selection, the
 * notices and undo. Several tests start an import without awaiting it, change the editor at once
 * and await it afterwards. That works because importFiles reads the state and sets `importing`
 * before it first waits, so the change falls between that moment and the commit.
 */
import { expect, test } from 'vitest';
import { createComposition, createLayer, createProject, type Layer } from '#animation/document';
import { parseUiKit } from '#design/host';
import { sampleKit } from '#design/host/testing';
import { createTestSession } from '../collaboration/testing/createTestSession';
import { createTestEditor } from '../testing/createTestEditor';
import { testRooms } from '../testing/testRooms';

// Loading a room can take longer than a test may.
await testRooms.kits();

const project = createProject();
const shape = (changes: Partial<Layer> = {}) => createLayer('rectangle', { ...project, layers: [] }, changes);

/**
 * Spreads the open project, so the file has the same size and duration and brings no notice about
 * a longer animation.
 */
const file = (layers: readonly Layer[], name = 'a.json') => new File([JSON.stringify({ ...project, layers })], name);
const small = () => shape({ width: 20, height: 20 });

test('dropped projects lie one beside another around the point, as one undo step', async () => {
  const { editor } = createTestEditor(project);
  await editor.imports.importFiles([file([small()]), file([small()])], [100, 50]);
  // The first file is centred on the point itself, the second one step of 24 further both ways:
  // 100 + 24 and 50 + 24.
  expect(editor.state.view.layers.map(({ x, y }) => [x, y])).toEqual([
    [100, 50],
    [124, 74],
  ]);
  expect(editor.state.selectedLayerIds).toHaveLength(2);
  // A single undo has to take away both files.
  editor.document.undoEdit();
  expect(editor.state.view.layers).toEqual([]);
});

// Where a row has several files, the first ones are good by themselves, so it also shows that they
// don't stay behind. Three files of 67 layers make 134 after the second and 201 after the third,
// one over the limit.
test.each<[string, () => File[], string]>([
  ['one file that is nothing to see', () => [file([small()]), new File(['-'], 'a.txt')], 'Для сброса в холст'],
  ['an empty project', () => [file([])], 'Файл не содержит объектов.'],
  ['31 files', () => Array(31).fill(file([small()])), 'Добавляйте не больше 30 файлов'],
  ['a file that is too big', () => [new File([new Uint8Array(8_000_001)], 'a.json')], 'Проект слишком большой'],
  [
    'the 201st layer',
    () => Array(3).fill(file(Array.from({ length: 67 }, small))),
    'В проекте может быть до 200 слоёв',
  ],
])('a drop with %s adds nothing', async (_, files, message) => {
  const { editor, notices } = createTestEditor(project);
  await editor.imports.importFiles(files());
  expect(notices).toEqual([expect.stringContaining(message)]);
  expect(editor.state).toMatchObject({ project, importing: false, canUndo: false });
});

test('whoever adds something longer reads that the animation lasts longer now', async () => {
  const { editor, notices } = createTestEditor(project);
  const long = new File([JSON.stringify({ ...project, duration: 4.5, layers: [small()] })], 'a.json');
  await editor.imports.importFiles([long]);
  await editor.imports.importFiles([long]);
  // The first import raises the duration to 4.5 s. The second compares 4.5 with 4.5 and has
  // nothing to tell, hence one notice for two imports.
  expect(notices).toEqual(['Теперь анимация длится 4.5 с, как и добавленное.']);
});

test('a project that changes while files are read is left alone', async () => {
  const { editor, notices } = createTestEditor(project);
  const importing = editor.imports.importFiles([file([small()])]);
  // Without a session the project is compared by content with the one from the start of the
  // import, so a new title is enough to refuse the files.
  editor.document.edit({ label: 'Изменение композиции', change: () => ({ ...editor.state.view, title: 'Другое' }) });
  await importing;
  expect(notices).toEqual(['Проект изменился во время импорта. Повторите добавление.']);
  expect(editor.state.view.layers).toEqual([]);
});

test('an answer of a shared project’s server, which changes nothing, doesn’t end an import', async () => {
  const { editor, notices } = createTestEditor(project);
  const importing = editor.imports.importFiles([file([small()])]);
  // The clone is another object with equal content. A comparison by identity would take it for a
  // change and refuse the import.
  editor.document.takeShared(structuredClone(project));
  await importing;
  expect([notices, editor.state.view.layers.length]).toEqual([[], 1]);
});

test('files come into a shared project while others draw there', async () => {
  const { session, others } = createTestSession(project);
  const { editor, notices } = createTestEditor(project, { session });
  const importing = editor.imports.importFiles([file([small()])]);
  // With a session the comparison is by project id alone, so a foreign layer doesn't stop the
  // commit.
  others.edit((shared) => ({ ...shared, layers: [shape({ name: 'Чужое' })] }));
  await importing;
  expect(notices).toEqual([]);
  // The imported layer is expected before the one that was drawn meanwhile, and the selection must
  // follow it rather than a position.
  const [added, drawn] = editor.state.view.layers;
  expect(drawn.name).toBe('Чужое');
  expect(editor.state.selectedLayerId).toBe(added.id);
});

test('a cancelled import adds and says nothing, and makes room for the next at once', async () => {
  const { editor, notices } = createTestEditor(project);
  const cancelled = editor.imports.importFiles([file([small()])]);
  // Sets `importing` to false at once, which aborts the first import's signal. The next call
  // therefore finds the way free and doesn't wait. When the first one ends later, it must leave
  // the flag alone, or it would cancel its successor.
  editor.imports.cancelImport();
  const next = editor.imports.importFiles([file([small(), small()])]);
  await Promise.all([cancelled, next]);
  expect([notices, editor.state.importing, editor.state.view.layers.length]).toEqual([[], false, 2]);
});

test('files that were read too late don’t bring a closed project back', async () => {
  const { editor, snapshotRef, notices } = createTestEditor(project);
  const importing = editor.imports.importFiles([file([small()])]);
  const next = createProject();
  // Another project in the ref counts as closing this one: the import compares the ref with its
  // own project by identity before it commits.
  snapshotRef.current = next;
  await importing;
  expect(snapshotRef.current).toBe(next);
  // Who has left the project on purpose needs no advice.
  expect(notices).toEqual([]);
});

test.each<[string, (opened: ReturnType<typeof createTestEditor>) => unknown]>([
  ['project', ({ snapshotRef }) => Object.assign(snapshotRef, { current: createProject() })],
  ['composition', ({ editor }) => editor.document.openComposition('inner')],
])('what waits for an import doesn’t come into the next %s', async (_, leave) => {
  // The fixed id lets the second row open this composition by name.
  const opened = createTestEditor({ ...project, compositions: [{ ...createComposition(project, 'A'), id: 'inner' }] });
  const { editor, snapshotRef } = opened;
  const copied = {
    files: [],
    // Answers with the same project whatever type is asked for.
    getData: () => JSON.stringify({ ...project, layers: [small()] }),
  } as unknown as DataTransfer;
  const importing = editor.imports.importFiles([file([small()])]);
  // Both calls come while the first import is running. The waiting importFiles remembers the
  // composition open now, so leaving has to come after this line.
  const waiting = [editor.clipboard.pasteCopied(copied), editor.imports.importFiles([file([small()])])];
  leave(opened);
  // Taken after leaving and before anything is awaited, so a late commit by the running import or
  // by a waiting call would show as another object.
  const { current } = snapshotRef;
  await Promise.all([importing, ...waiting]);
  expect(snapshotRef.current).toBe(current);
});

test('a nested composition’s layers count once', async () => {
  const composition = { ...createComposition(project, 'A'), layers: Array.from({ length: 120 }, small) };
  const { editor, notices } = createTestEditor({ ...project, compositions: [composition] });
  editor.document.openComposition(composition.id);
  await editor.imports.importFiles([file([small()])]);
  // Were the stored composition and its open view both counted, 120 and 121 would make 241, more
  // than the 200 allowed.
  expect([notices, editor.state.view.layers.length]).toEqual([[], 121]);
});

test('components of a UI kit come in as one undo step, the last layer selected', async () => {
  const { editor, notices } = createTestEditor(project);
  const kit = parseUiKit(JSON.stringify(sampleKit()));
  await editor.imports.insertComponents(kit, ['main'], 1);
  const [layer] = editor.state.view.layers;
  expect(editor.state).toMatchObject({ selectedLayerId: layer.id, selectedLayerIds: null, activePanel: 'timeline' });
  expect(layer).toMatchObject({ inPoint: 1, outPoint: project.duration });
  expect(notices.at(-1)).toBe('Добавлено компонентов: 1. Ключи доступны в таймлайне.');
  editor.document.undoEdit();
  expect(editor.state.view.layers).toEqual([]);
  // A time equal to the duration is already too late. The failure reaches the caller as a
  // rejection here, not as a notice.
  await expect(editor.imports.insertComponents(kit, ['main'], project.duration)).rejects.toThrow(
    'Для вставки выберите время до конца композиции.',
  );
});
