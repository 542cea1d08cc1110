/*
 * Fires the events of an outdated page at a started test studio, or opens a project it can't fully
 * read, and checks what becomes of the open work. `page.isOutdated` answers for the server and
 * `clock` for the passing time, so a reload is counted in `page.reloads` and the saved project is
 * read back from the device.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createEffect, createLayer, createProject } from '#animation/document';
import { anna, createTestStudio } from '../testing/createTestStudio';

test.each([
  ['that can’t load a part of itself because of another build on the server', 'vite:preloadError', true, 1],
  ['that can’t load a part of itself because of a bad network', 'vite:preloadError', false, 0],
  ['that was sent what only a newer one can read', 'frestovane-outdated', true, 1],
])('a page %s keeps its work', async (_, event, isOutdated, reloads) => {
  const { studio, page, events, clock } = createTestStudio(anna);
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  const star = createProject('Звезда');
  await studio.projects.openProject(star);
  // Changes the snapshot alone, so the device keeps “Звезда” until something flushes the open
  // work. The title read at the end thus tells whether that happened.
  studio.projects.snapshotRef.current = { ...star, title: 'Комета' };
  page.isOutdated = isOutdated;
  events.dispatchEvent(new Event(event));
  if (isOutdated) await vi.waitFor(() => expect(studio.state.notice).toContain('Студия обновилась'));
  else await new Promise((resolve) => setTimeout(resolve, 20));
  // Passes exactly the reading time, after which the outdated page saves once more and reloads. In
  // the row without an update no such timer was set, so the reloads stay at 0.
  clock.pass(2500);
  await vi.waitFor(() => expect(page.reloads).toBe(reloads));
  const saved = await studio.services.device.readLocalProject(star.id, studio.state.account.scope);
  expect(saved?.project.title).toBe(isOutdated ? 'Комета' : 'Звезда');
});

test('a project with something that the page has no name for asks whether there is a newer page', async () => {
  const { studio, page } = createTestStudio(anna);
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  const project = createProject('Звезда');
  await studio.projects.openProject({ ...project, layers: [createLayer('star', project)] });
  page.isOutdated = true;
  // Spreads a known effect, so that `haze` as its type is the one thing the page can't know.
  const newer = createLayer('star', project, { effects: [{ ...createEffect('blur'), type: 'haze' }] });
  await studio.projects.openProject({ ...project, id: 'newer', layers: [newer] });
  await vi.waitFor(() => expect(studio.state.notice).toContain('Студия обновилась'));
});
