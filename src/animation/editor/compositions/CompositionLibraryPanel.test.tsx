/*
 * Renders the library panel in a browser around a test editor and checks when a library at its
 * limit accepts a new composition. Both tests fill the project up to projectLimits.compositions,
 * act through the buttons and then read the editor's state. The editor is stopped at the end of
 * each.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createComposition, createCompositionInstanceLayer, projectLimits } from '#animation/document';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { EditorProvider } from '../useEditor';
import { CompositionLibraryPanel } from './CompositionLibraryPanel';

test('a full library has room again once a composition that nothing shows is deleted, also the edited one', async () => {
  const empty = keyedProject();
  // Plain ids replace the created ones so that the test can name them: index 4 has id "4" and the
  // name "Имя 5".
  const compositions = Array.from({ length: projectLimits.compositions }, (_, k) => ({
    ...createComposition(empty, `Имя ${k + 1}`),
    id: `${k}`,
  }));
  // The only layer shows the first composition, which is why "Имя 1" must have no delete button
  // below.
  const project = { ...empty, compositions, layers: [createCompositionInstanceLayer(empty, compositions[0])] };
  const { editor, stop } = createTestEditor(project);
  editor.document.openComposition('4');
  await render(
    <EditorProvider value={editor}>
      <CompositionLibraryPanel />
    </EditorProvider>,
  );
  const create = page.getByRole('button', { name: 'Создать и открыть' });
  await expect.element(create).toBeDisabled();
  expect(page.getByRole('button', { name: 'Удалить композицию Имя 1', exact: true }).elements()).toEqual([]);
  await page.getByRole('button', { name: 'Удалить композицию Имя 5', exact: true }).click();
  await expect.element(create).toBeEnabled();
  // Deleting the composition being edited leads back to the main one, whose id is null.
  expect(editor.state.compositionId).toBeNull();
  expect(editor.state.project.compositions?.map(({ id }) => id)).not.toContain('4');
  // One undo must bring back the whole list, in its old order.
  editor.document.undoEdit();
  expect(editor.state.project.compositions).toEqual(compositions);
  stop();
});

test('groups that nothing shows make room for a new composition in a full library', async () => {
  const empty = keyedProject();
  const compositions = Array.from({ length: projectLimits.compositions }, (_, k) =>
    createComposition(empty, `Группа ${k + 1}`),
  );
  const { editor, stop } = createTestEditor({ ...empty, compositions });
  await render(
    <EditorProvider value={editor}>
      <CompositionLibraryPanel />
    </EditorProvider>,
  );
  await page.getByRole('textbox', { name: 'Название новой композиции' }).fill('Титры');
  // The click needs an enabled button, although the project already holds as many compositions as
  // the limit allows.
  await page.getByRole('button', { name: 'Создать и открыть' }).click();
  expect(editor.state.view.title).toBe('Титры');
  stop();
});
