/*
 * Tests the assistant's sheet in a browser, from the typed request to the answered proposal, with
 * `fetch` replaced so that no server is needed. `ask` opens a nested composition, fills in the
 * form and sends it, and each test supplies the answer. `openProposal` builds on it and waits for
 * a plan that can be accepted. The tests then check what a plan changes, when it lapses, and when
 * a press outside may close the sheet.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { changeLayer } from '../document/Edit';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { EditorProvider } from '../useEditor';
import { EditorSheets } from './EditorSheets';

/** Asks the assistant for a change of the nested composition. */
async function ask(answer: (context: AiContext) => object | Promise<object>) {
  const { editor, stop } = createTestEditor(keyedProject());
  // Registered at once, so the editor is stopped even if a later step fails.
  onTestFinished(stop);
  // With a nested composition open, a plan applied to the outer project by mistake would show.
  editor.document.openComposition('inner');
  editor.screen.openSheet('assistant');
  // Answers every `fetch` while the test runs. The context is read from the body that the panel
  // really sent, so the answer can repeat its ids. A promise as the answer holds the response back
  // until it settles.
  const server = vi
    .spyOn(window, 'fetch')
    .mockImplementation(async (_, request) => Response.json(await answer(JSON.parse(String(request?.body)).context)));
  onTestFinished(() => server.mockRestore());
  await render(
    <EditorProvider value={editor}>
      <EditorSheets />
    </EditorProvider>,
  );
  await page.getByLabelText('Модель').fill('a-model');
  await page.getByLabelText('API-ключ').fill('sk-secret');
  await page.getByLabelText('Запрос AI').fill('Скрой нижний слой');
  await page.getByRole('button', { name: 'Отправить' }).click();
  return editor;
}

type AiContext = Record<'requestId' | 'projectId' | 'compositionId' | 'projectFingerprint', string>;

/**
 * Takes the summary and the operations from the test, and the context later from `ask`, once the
 * request is sent.
 */
const answerWith =
  (summary: string, operations: readonly object[]) =>
  ({ requestId, projectId, compositionId, projectFingerprint }: AiContext) => {
    // Repeats the ids and the fingerprint of the request, which tie the plan to the state of the
    // project that it was made for.
    const answered = { requestId, projectId, compositionId, projectFingerprint };
    return { plan: { ...answered, version: 1, summary, operations } };
  };

/** A proposal that hides the layer "a" of the nested composition. */
async function openProposal() {
  const operation = { op: 'updateLayer', layerId: 'inner-a', changes: { visible: false } };
  const editor = await ask(answerWith('Скрою слой.', [operation]));
  const accept = page.getByRole('button', { name: 'Применить к проекту' });
  // The answer comes asynchronously, so a test may go on only once the button is there and
  // enabled.
  await expect.element(accept).toBeEnabled();
  return { editor, accept };
}

test('an accepted plan changes the composition that it was made for, in one step', async () => {
  const { editor, accept } = await openProposal();
  const { project } = editor.state;
  await accept.click();
  await expect.element(accept).not.toBeInTheDocument();
  expect(editor.state.view.layers.map(({ visible }) => visible)).toEqual([false, true, true]);
  // `toBe` compares the arrays by identity: the outer project's layers weren't even copied, so the
  // change stayed inside the nested composition.
  expect(editor.state.project.layers).toBe(project.layers);
  // A single undo shows the layer again and leaves nothing more to undo, so the whole plan was one
  // step.
  editor.document.undoEdit();
  expect(editor.state.view.layers[0].visible).toBe(true);
  expect(editor.state.canUndo).toBe(false);
});

/**
 * Sends the press to the dialog's parent, which stands for the area around it. Listeners run
 * before `dispatchEvent` returns, so the state can be checked right after.
 */
function pressBeside(): void {
  const press = new PointerEvent('pointerdown', { bubbles: true });
  page.getByRole('dialog').element().parentElement?.dispatchEvent(press);
}

test('a press beside the panel closes it only once its proposal is answered', async () => {
  const { editor, accept } = await openProposal();
  pressBeside();
  expect(editor.state.openSheet).toBe('assistant');
  await page.getByRole('button', { name: 'Отклонить' }).click();
  await expect.element(accept).not.toBeInTheDocument();
  // Right after another press it may be the second of a double one.
  await new Promise((resolve) => setTimeout(resolve, 600));
  pressBeside();
  expect(editor.state.openSheet).toBeNull();
});

test('a press beside the panel doesn’t give up a request', async () => {
  // This promise never settles, which keeps the panel waiting for as long as the test needs.
  const editor = await ask(() => new Promise(() => {}));
  await expect.element(page.getByText('Готовлю изменения…')).toBeVisible();
  pressBeside();
  expect(editor.state.openSheet).toBe('assistant');
});

test('a press beside the panel doesn’t give up a question back', async () => {
  // A plan without operations has nothing to accept; its summary is the question that the panel
  // shows.
  const editor = await ask(answerWith('Какой из них?', []));
  await expect.element(page.getByText('Какой из них?')).toBeVisible();
  pressBeside();
  expect(editor.state.openSheet).toBe('assistant');
});

test('a proposal can’t be accepted any more once the project is another one', async () => {
  const { editor, accept } = await openProposal();
  // The edit moves "inner-b", while the plan is about "inner-a". The proposal lapses all the same,
  // as it is bound to the project and not just to its layer.
  editor.document.edit({ label: 'Изменение слоя', change: changeLayer('inner-b', (layer) => ({ ...layer, x: 9 })) });
  await expect.element(accept).toBeDisabled();
  await expect.element(page.getByText('Проект изменился. Отправьте запрос заново')).toBeVisible();
});

test('a refusal that came after its answer had begun shows like any other', async () => {
  // `Response.json` answers with status 200 here, and the 502 stands only in the body. The panel
  // has to find the refusal there, show its text, and offer the field for the key again.
  await ask(() => ({ refusal: { status: 502, error: 'Ключ отозван.', code: 'ai-connection' } }));
  await expect.element(page.getByRole('alert')).toHaveTextContent('Ключ отозван.');
  await expect.element(page.getByLabelText('API-ключ')).toBeVisible();
});
