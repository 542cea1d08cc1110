/*
 * Runs the comments tab in a browser against a test panel whose server answers are given per
 * request. The tests cover what is easily lost when the list or a form renders again: the keyboard
 * focus, text typed while a request is under way, and the place of the caret.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createProject } from '#animation/document';
import { CollaborationPanel } from '../panel/CollaborationPanel';
import { PanelProvider } from '../panel/usePanel';
import { anna, openTestPanel } from '../testing/openTestPanel';

test('whoever resolves a comment by keyboard goes on at the next one', async () => {
  const comment = { author: anna, createdAt: '2026-01-01T00:00:00Z', anchor: { timeTick: 0 }, replies: [] };
  // Stands for the server's memory: the PUT sets it, and the next GET reports the first comment as
  // resolved, upon which the tab no longer shows its text.
  let resolved = false;
  const { panel, clock, end } = openTestPanel(createProject('Титры'), {
    'GET /comments': () => ({
      comments: [
        { ...comment, id: 'a', text: 'Быстрее', resolved },
        { ...comment, id: 'b', text: 'Выше', resolved: false },
      ],
    }),
    'PUT /comments/a': () => {
      resolved = true;
    },
  });
  onTestFinished(end);
  await render(
    <PanelProvider value={panel}>
      <CollaborationPanel tab="comments" selectedCommentId={null} onClose={() => {}} />
    </PanelProvider>,
  );
  const buttons = page.getByRole('button', { name: 'Отметить решённым' });
  await expect.element(buttons.first()).toBeVisible();
  await userEvent.keyboard('{Tab}');
  // Both buttons are taken before the key is pressed. The last check compares elements by
  // identity, so the second card must also keep its button through the new list and not get a
  // fresh one.
  const [first, next] = buttons.elements() as HTMLElement[];
  first.focus();
  await userEvent.keyboard('{Enter}');
  await expect
    .poll(() => {
      // The panel goes by the test's clock, so each poll moves it on by a second; otherwise
      // whatever waits for that clock would never come.
      clock.pass(1000);
      return page.getByText('Быстрее').elements().length;
    })
    .toBe(0);
  await expect.poll(() => document.activeElement).toBe(next);
});

test('what is typed while a comment is being sent stays', async () => {
  // Does nothing until the POST comes in and puts its resolve here. The request then stays open
  // until the test calls it, which leaves time to type.
  let arrive = () => {};
  const { panel, end } = openTestPanel(createProject('Титры'), {
    'GET /comments': () => ({ comments: [] }),
    'POST /comments': () =>
      new Promise<void>((resolve) => {
        arrive = resolve;
      }),
  });
  onTestFinished(end);
  await render(
    <PanelProvider value={panel}>
      <CollaborationPanel tab="comments" selectedCommentId={null} onClose={() => {}} />
    </PanelProvider>,
  );
  const field = page.getByLabelText('Комментарий к текущему моменту');
  await field.fill('Быстрее');
  await page.getByRole('button', { name: 'Добавить комментарий' }).click();
  await userEvent.click(field);
  // End moves the caret behind the sent text, since the click may have put it anywhere in the
  // field.
  await userEvent.keyboard('{End} и выше');
  arrive();
  // Only what was added is left, without the space that parted it from the sent text.
  await expect.element(field).toHaveValue('и выше');
});

test('whoever presses “Reply” types at once, behind what was typed before', async () => {
  const comment = { id: 'a', text: 'Быстрее', author: anna, createdAt: '2026-01-01T00:00:00Z', resolved: false };
  const { panel, end } = openTestPanel(createProject('Титры'), {
    'GET /comments': { comments: [{ ...comment, anchor: { timeTick: 0 }, replies: [] }] },
  });
  onTestFinished(end);
  await render(
    <PanelProvider value={panel}>
      <CollaborationPanel tab="comments" selectedCommentId={null} onClose={() => {}} />
    </PanelProvider>,
  );
  const reply = page.getByRole('button', { name: 'Ответить' });
  // The first click opens the form, the second finds it open with text in it. The button keeps its
  // name both times, because nothing is sent and the comment stays without replies.
  for (const typed of ['Да и', ' ещё выше']) {
    await reply.click();
    await userEvent.keyboard(typed);
  }
  // Typed at the front, the second part would give " ещё вышеДа и", so this value proves both the
  // focus and the caret's place.
  await expect.element(page.getByLabelText('Ответить')).toHaveValue('Да и ещё выше');
});
