/*
 * Tests how projects are made, copied, opened and saved as files. Each test drives a studio from
 * `createTestStudio` through its own methods, then reads `studio.state` or the saved files. The
 * first import puts an in-memory IndexedDB into the globals, which the device's real store needs
 * outside a browser. Expected titles and notices are Russian unless a test changes the language.
 */
import 'fake-indexeddb/auto';
import { expect, onTestFinished, test } from 'vitest';
import { type AnimationProject, createProject } from '#animation/document';
import { updatePreferences } from '#platform';
import { anna, createTestStudio } from '../testing/createTestStudio';

/**
 * A valid answer, of which each row below changes at most one field. The spaces around the title
 * let the unchanged row show that it is trimmed.
 */
const choices = { title: ' Кот ', width: 512, height: 512, duration: 3, fps: 60, transparent: true };

/** A studio inside a host shell whose sheets answer at once. */
function inShell(answer: unknown) {
  const { studio } = createTestStudio(anna);
  // A promise of undefined is a sheet that the user closed. The test host's own presenters return
  // plain undefined, which means that there is no sheet at all.
  Object.assign(studio.services.host, { presentNewProject: async () => answer, presentMainMenu: async () => answer });
  return studio;
}

// An undefined title marks an answer that must be refused: no work opens, so
// `openWork?.project.title` is undefined and the notice is set. A blank title is no error and gets
// the default name.
test.each([
  [{}, 'Кот'],
  [{ title: '  ' }, 'Моя анимация'],
  [{ title: 'Ж'.repeat(101) }, undefined],
  [{ width: 15 }, undefined],
  [{ fps: 25 }, undefined],
  [{ transparent: 'yes' }, undefined],
])('the host’s sheet with %o makes the project %s', async (change, title) => {
  const studio = inShell({ ...choices, ...change });
  await studio.projects.startNewProject();
  expect(studio.state.openWork?.project.title).toBe(title);
  expect(studio.state.notice).toBe(title ? '' : 'Некорректные настройки проекта.');
});

test('a sheet that the user closes makes nothing, and without sheets there is a dialog', async () => {
  const studio = inShell(undefined);
  await studio.projects.startNewProject();
  await studio.projects.openMainMenu();
  expect(studio.state).toMatchObject({ openWork: null, notice: '', overlays: {} });
  const browser = createTestStudio().studio;
  await browser.projects.startNewProject();
  await browser.projects.openMainMenu();
  expect(browser.state.overlays).toEqual({ newProject: true, homeMenu: true });
});

test('the dialog of a new project stays until the editor takes its place, and who presses twice gets one project', async () => {
  const { studio } = createTestStudio(anna);
  await studio.projects.startNewProject();
  // `map` starts both calls before either is awaited, so the second comes while the first is still
  // under way. It must add no project, and the first title wins.
  const pressed = ['Кот', 'Кот ещё раз'].map((title) => studio.projects.createProjectFromDialog(createProject(title)));
  expect(studio.state).toMatchObject({ openWork: null, overlays: { newProject: true } });
  await Promise.all(pressed);
  expect(studio.state).toMatchObject({ openWork: { project: { title: 'Кот' } }, overlays: {} });
  expect(studio.state.projects.map(({ title }) => title)).toEqual(['Кот']);
});

test('a card’s copy has a title and ids of its own, the editor’s copy keeps the title', async () => {
  const { studio, device } = createTestStudio(anna);
  await studio.account.refreshAccount();
  const logo = createProject('Logo');
  await device.saveLocalProject(logo, studio.state.account.scope);
  await studio.cards.makeCopy(logo);
  expect(studio.state.openWork?.project.title).toBe('Logo · копия');
  updatePreferences({ language: 'en' });
  // Preferences outlive the test, so the language is put back even when an expectation below
  // fails.
  onTestFinished(() => updatePreferences({ language: 'ru' }));
  await device.saveLocalProject(logo, studio.state.account.scope);
  await studio.cards.makeCopy(logo);
  expect(studio.state.openWork?.project.title).toBe('Logo · copy');
  await studio.editor.onLocalCopy(logo);
  // The id must not even contain the original's, so adding an ending to the old id wouldn't be
  // enough.
  expect(studio.state.openWork?.project).toMatchObject({ title: 'Logo', id: expect.not.stringContaining(logo.id) });
});

test('what nobody can show is saved as a file as it is', async () => {
  const { studio, savedFiles, device } = createTestStudio();
  // Records on a device may be older than all checks.
  const broken = { ...createProject('Лиса'), layers: [{ id: 'star' }] } as unknown as AnimationProject;
  await device.saveLocalProject(broken, 'guest');
  await studio.cards.saveFile(broken);
  // Comparing with `broken` itself shows that the incomplete layer was neither repaired nor
  // dropped on its way into the file.
  expect(JSON.parse(await savedFiles[0].blob.text())).toEqual(broken);
});
