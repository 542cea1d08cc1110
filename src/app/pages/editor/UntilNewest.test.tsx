/*
 * Checks how the wrapper holds an editor back while the store names its project as coming, and
 * lets it go afterwards. The editor is a mere button here, which is enough to test focus, access
 * and visibility.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createProject } from '#animation/document';
import { CommandPalette } from '#platform/ui';
import { createTestStudio } from '../../studio/testing/createTestStudio';
import { StudioProvider } from '../../studio/useStudio';
import { UntilNewest } from './UntilNewest';

test('whoever opens a project sees it at once, can’t edit it before the cloud has answered, and is then where they were', async () => {
  const { studio } = createTestStudio();
  const project = createProject('Кот');
  const keys: string[] = [];
  // Listens on the window, where a key arrives last. A key that is held back on its way is never
  // noted.
  const note = ({ key }: KeyboardEvent) => keys.push(key);
  addEventListener('keydown', note);
  const editor = <button type="button">Фигуры</button>;
  await render(<UntilNewest project={project}>{editor}</UntilNewest>, {
    wrapper: ({ children }) => <StudioProvider value={studio}>{children}</StudioProvider>,
  });
  const shapes = page.getByRole('button', { name: 'Фигуры' });
  (shapes.element() as HTMLElement).focus();
  // From here the project counts as still awaited. The heading must show it, yet the button may no
  // longer be found by its role.
  studio.store.setState({ comingProjectId: project.id });
  await expect.element(page.getByRole('heading', { name: 'Кот' })).toBeVisible();
  expect(shapes.elements()).toEqual([]);
  // Sent to the body and not to the button, since shortcuts pressed anywhere on the page must be
  // stopped as well.
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'v', bubbles: true }));
  studio.store.setState({ comingProjectId: null });
  // Focus must return to the element that had it before the wait, without the user doing anything.
  await expect.element(shapes).toHaveFocus();
  removeEventListener('keydown', note);
  expect(keys).toEqual([]);
});

test('the editor can be seen behind a palette', async () => {
  const { studio } = createTestStudio();
  await render(
    <UntilNewest project={createProject('Кот')}>
      <button type="button">Фигуры</button>
      <CommandPalette open commands={[]} onClose={() => {}} />
    </UntilNewest>,
    { wrapper: ({ children }) => <StudioProvider value={studio}>{children}</StudioProvider> },
  );
  const shapes = page.getByText('Фигуры').element();
  // An open palette makes what is behind it inert, but it must stay visible. So the wrapper may
  // not treat every inert editor as one to be hidden.
  expect(shapes.closest('[inert]')).not.toBeNull();
  expect(shapes.checkVisibility({ visibilityProperty: true })).toBe(true);
});
