import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { createProject } from '#animation/document';
import { createTestStudio } from '../../studio/testing/createTestStudio';
import { StudioProvider, useStudio } from '../../studio/useStudio';
import { OpenProject } from './OpenProject';

const project = createProject('Кот');

function BrokenEditor(): never {
  throw new Error('Слой без ключей');
}

function Screen() {
  const work = useStudio((state) => state.openWork);
  return work ? <OpenProject work={work} /> : <p>Страницы</p>;
}

test('a fault in the editor leads back to the pages', async () => {
  const { studio } = createTestStudio(null, { rooms: { editor: async () => ({ AnimationEditor: BrokenEditor }) } });
  await studio.projects.openProject(project);
  const screen = await render(<Screen />, {
    wrapper: ({ children }) => <StudioProvider value={studio}>{children}</StudioProvider>,
  });
  await screen.getByRole('button', { name: 'К проектам' }).click();
  await expect.element(screen.getByText('Страницы')).toBeVisible();
});
