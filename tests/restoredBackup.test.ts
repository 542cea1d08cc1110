/*
 * Plays out what happens to newer work when the server returns to a backup, with a laptop and a
 * phone as two windows inside the test process. The import of the fake IndexedDB comes first, so
 * that the global is there before other modules load. Each case is a line of events, run strictly
 * one after the other; then both devices sync twice, and the layers each one shows are compared
 * with the expected text.
 */
import 'fake-indexeddb/auto';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type AnimationProject, createLayer, createProject } from '#animation/document';
import { createHistory } from './walk/History';
import { openClouds } from './walk/openClouds';
import { openBrowser, openWindow, type StudioWindow } from './walk/openWindow';
import { type KillableServer, startServer } from './walk/startServer';

let server: KillableServer;
beforeAll(async () => {
  server = await startServer();
});
afterAll(() => server.end());

/** Adds a layer to the user's project, which begins with the first one. */
async function draw({ page, rest }: StudioWindow, name: string): Promise<void> {
  const { studio, editor } = page;
  // The first drawing on a device without a project creates one; later drawings open the first
  // project it knows, which may have come from the other device.
  const [project] = studio.state.projects;
  if (project) await studio.cards.open(project);
  else await studio.projects.createProjectFromDialog(createProject('Кот'), studio.state.account);
  const change = (view: AnimationProject) => ({
    ...view,
    layers: [...view.layers, createLayer('star', view, { name })],
  });
  editor()?.document.edit({ label: name, change });
  await editor()?.saving.closeEditor();
  await rest();
}

async function deleteProject({ page, rest }: StudioWindow): Promise<void> {
  const { state, cards } = page.studio;
  // The confirmation takes no project, so the question has to be asked first.
  cards.askToDelete(state.projects[0]);
  await cards.confirmDeletion();
  await rest();
}

/** What a device shows: the layers of its project, and whether there are different versions of it. */
async function shownOn({ page }: StudioWindow): Promise<string> {
  const shown = (await page.records()).map(({ project, conflict }) => [
    ...project.layers.map(({ name }) => name),
    ...(conflict ? ['≠'] : []),
  ]);
  // Joining writes each inner list with commas, which then become spaces: layers a and b with a
  // conflict give `a,b,≠` and then `a b ≠`. No project at all gives the empty text that the last
  // case expects.
  return shown.join(' | ').replaceAll(',', ' ');
}

test.each([
  ['from where it was made', 'laptop a, phone syncs, back up, laptop b, go back, laptop syncs', 'a b', 'a b'],
  ['from an open editor', 'laptop a, back up, laptop b, phone syncs, go back, laptop c', 'a b c', 'a b c'],
  [
    'over what an older copy brought back before',
    'laptop a, phone syncs, laptop b, back up, laptop c, phone syncs, laptop d, go back, phone syncs, laptop syncs',
    'a b c d',
    'a b c d',
  ],
  [
    'and replaces an older copy that the backup lacked, too',
    'laptop a, back up, laptop b, phone syncs, laptop c, go back, laptop syncs, laptop d',
    'a b c d',
    'a b c d',
  ],
  [
    'when a backup comes back twice',
    'laptop a, back up, laptop b, phone syncs, go back, laptop c, go back, laptop syncs',
    'a b c',
    'a b c',
  ],
  ['when its project was new', 'back up, laptop a, phone syncs, laptop b, go back, laptop syncs', 'a b', 'a b'],
  [
    'when its project was new and comes twice',
    'back up, laptop a, phone syncs, laptop b, go back, phone syncs',
    'a b',
    'a b',
  ],
  [
    'unless somebody went on from the backup',
    'laptop a, phone syncs, back up, laptop b, go back, phone x, laptop syncs',
    'a b ≠',
    'a x',
  ],
  [
    'unless an older copy was changed since',
    'laptop a, back up, laptop b, phone syncs, laptop c, go back, laptop syncs, phone leaves, phone x',
    'a b c',
    'a b x ≠',
  ],
  [
    'also when what others made from the backup was deleted',
    'laptop a, phone syncs, back up, laptop b, go back, phone x, phone deletes, laptop syncs',
    'a b',
    'a b',
  ],
  [
    'unless it was deleted since',
    'laptop a, back up, laptop b, phone syncs, go back, laptop syncs, laptop deletes, phone syncs',
    '',
    '',
  ],
])('after a backup came back, newer work goes up again %s', async (_, events, onLaptop, onPhone) => {
  // Takes away the `window` of the case before, so that each case has an event target without old
  // listeners.
  vi.unstubAllGlobals();
  vi.stubGlobal('window', new EventTarget());
  const [cloud] = await openClouds(server, [crypto.randomUUID()]);
  // Both devices talk to the same cloud, but each has a browser and a history of its own.
  const [laptop, phone] = ['laptop', 'phone'].map((name) =>
    openWindow(name, openBrowser(), cloud.server, createHistory()),
  );
  for (const device of [laptop, phone]) await device.rest();
  for (const event of events.split(', ')) {
    const [who, what] = event.split(' ');
    const device = who === 'phone' ? phone : laptop;
    // Whole events are compared first, since `back up` has no device in it: split, it would make
    // the laptop draw a layer named `up`. Whatever is no known word after a device is the name of
    // a layer to draw.
    if (event === 'back up') await server.backUp();
    else if (event === 'go back') await server.goBack();
    else if (what === 'syncs') await device.sync();
    // It asks nobody for newer work.
    else if (what === 'leaves') device.network.isOnline = false;
    else if (what === 'deletes') await deleteProject(device);
    else await draw(device, what);
  }
  // Two rounds, because the phone syncs first: what the laptop sends up in the first round reaches
  // the phone only in the second.
  for (const device of [phone, laptop, phone, laptop]) await device.sync();
  expect([await shownOn(laptop), await shownOn(phone)]).toEqual([onLaptop, onPhone]);
  for (const { page } of [laptop, phone]) page.close();
});
