import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createProject } from '#animation/document';
import { CollaborationPanel } from '../panel/CollaborationPanel';
import { PanelProvider } from '../panel/usePanel';
import { anna, openTestPanel } from '../testing/openTestPanel';

test('an owner who archived the project in another window may delete it, and nothing calls that leaving', async () => {
  const members = [{ user: anna, role: 'viewer' }];
  const { panel, asked, end } = openTestPanel(createProject('Титры'), {
    'GET /members': { members, archived: true },
  });
  onTestFinished(end);
  await render(
    <PanelProvider value={panel}>
      <CollaborationPanel tab="people" selectedCommentId={null} onClose={() => {}} />
    </PanelProvider>,
  );
  await page.getByRole('button', { name: 'Удалить проект навсегда' }).click();
  await expect.element(page.getByText('Удалить архивный проект навсегда?')).toBeVisible();
  await page.getByRole('button', { name: 'Подтвердить' }).click();
  await expect.poll(() => asked).toContain('DELETE /archive');
  expect(asked).not.toContain('POST /leave');
});

test('a member whose composition is gone still has a time, in the frames of the one that is open', async () => {
  const { panel, change, end } = openTestPanel({ ...createProject('Титры'), fps: 60 });
  onTestFinished(end);
  const state = { compositionId: 'gone', timeTick: 90_000_000 };
  change({ participants: [{ connectionId: 'window', user: anna, color: '#d33', state }] });
  await render(
    <PanelProvider value={panel}>
      <CollaborationPanel tab="people" selectedCommentId={null} onClose={() => {}} />
    </PanelProvider>,
  );
  await page.getByRole('button', { name: 'Анна' }).click();
  await expect.element(page.getByText('Композиция · 00:01.500')).toBeVisible();
});
