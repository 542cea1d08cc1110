import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { anna, createTestStudio } from '../testing/createTestStudio';

test.each([
  ['another build on the server', true, 1],
  ['no more than a bad network', false, 0],
])('a page that can’t load a part of itself because of %s', async (_, isOutdated, reloads) => {
  const { studio, page, events, clock } = createTestStudio(anna);
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  const star = createProject('Звезда');
  await studio.projects.openProject(star);
  studio.projects.snapshotRef.current = { ...star, title: 'Комета' };
  page.isOutdated = isOutdated;
  events.dispatchEvent(new Event('vite:preloadError'));
  if (isOutdated) await vi.waitFor(() => expect(studio.state.notice).toContain('Студия обновилась'));
  else await new Promise((resolve) => setTimeout(resolve, 20));
  clock.pass(2500);
  await vi.waitFor(() => expect(page.reloads).toBe(reloads));
  const saved = await studio.services.device.readLocalProject(star.id, studio.state.account.scope);
  expect(saved?.project.title).toBe(isOutdated ? 'Комета' : 'Звезда');
});
