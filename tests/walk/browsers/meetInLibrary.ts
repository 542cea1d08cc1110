/*
 * Brings the devices of one user to the same state and compares it with the server. Each round
 * syncs the devices one after the other, copying what is in conflict, and then lists how the rows
 * kept in each browser differ from the server's answers. Rounds repeat until no device differs or
 * the time is up. Only then are the names on the server collected and searched for the saved
 * words.
 */
import { expect } from 'vitest';
import type { AnimationProject } from '#animation/document';
import { initFigCodec, openFigArchive } from '#design/formats';
import { atHome, goHome, goToDesigns, type LibraryHand } from './libraryActs';
import type { Device } from './openDevice';

/** Brings all devices of one user in step, and fails unless each has what the server has, and all saved words are in there. */
export async function meetInLibrary(hands: readonly LibraryHand[], note: (text: string) => void): Promise<void> {
  let conflicts = 0;
  // All hands belong to one user, so the first one's device and words stand for the others too.
  const [{ device, words }] = hands;
  await expect
    .poll(
      async () => {
        // What a later device sends can leave an earlier one behind. The lists are therefore read
        // after the last sync, and the next round brings the earlier device up to date. Conflicts
        // add up over all rounds.
        for (const hand of hands) conflicts += await syncDevice(hand.device, note);
        return Promise.all(hands.map((hand) => listWorks(hand.device)));
      },
      { timeout: 90_000, interval: 1000, message: 'the devices have what the server has' },
    )
    .toEqual(hands.map(() => 'as the server'));
  if (hands.length < 2) expect(conflicts, 'conflicts of a device with itself').toBe(0);
  const found = await wordsOnServer(device);
  // Checks one direction only: words on the server that nobody counts as saved are no failure.
  expect([...words.saved()].filter((word) => !found.has(word))).toEqual([]);
}

/** As the notice suggests, what went apart becomes a copy, with which the device takes the server’s version. */
async function syncDevice(device: Device, note: (text: string) => void): Promise<number> {
  const { page, press } = device;
  let conflicts = 0;
  await goToDesigns(device);
  const designs = page.getByRole('article').filter({ hasText: conflict });
  for (; await designs.count(); conflicts++) {
    const card = designs.first();
    const name = await card.getByRole('button').first().textContent();
    note(`${device.name}: conflict, copies the design ${name}`);
    const before = await designs.count();
    await card.getByRole('button', { name: 'Копировать дизайн' }).click();
    // The card leaves the filtered list some time after the click. Without this wait the loop
    // could take the same card again, copying and counting it twice. With 2 conflicts before, it
    // goes on once 1 is left.
    await expect.poll(() => designs.count(), { message: `a copy of ${name}` }).toBeLessThan(before);
  }
  await press('Синхронизировать дизайны');
  // Waits until the button can be pressed again before the device leaves the list.
  await page.getByRole('button', { name: 'Синхронизировать дизайны', disabled: false }).waitFor();
  await goHome(device);
  const projects = page.getByRole('article').filter({ hasText: conflict });
  for (; await projects.count(); conflicts++) {
    const menu = projects.first().getByRole('button', { name: /^Действия: / });
    const title = await menu.getAttribute('aria-label');
    note(`${device.name}: conflict, copies the project, ${title}`);
    await menu.click();
    await page.getByRole('menuitem', { name: 'Создать копию' }).click();
    // Making a copy leads into a project, so the device has to come home before the remaining
    // cards are counted.
    await press('Назад к проектам');
    await atHome(device);
  }
  return conflicts;
}

const conflict = '· создайте копию';

/** How the device's works differ from the server's. */
async function listWorks({ ask, records }: Device): Promise<string> {
  const { user } = await ask('/api/session');
  // Rows in the browser's stores carry a scope, and only those whose scope ends with this user's
  // id are compared.
  const isOwn = ({ scope }: { scope: string }) => scope.endsWith(user.id);
  const { projects } = (await ask('/api/projects')) as { projects: { project: AnimationProject }[] };
  const kept = (await records('frestovane-projects', 'projects')) as LocalProject[];
  const { designs } = (await ask('/api/designs')) as { designs: Design[] };
  const drawn = (await records('frestovane-designs', 'summaries')) as LocalDesign[];
  const differences = [
    ...compare(
      projects.map(({ project }) => project),
      kept.filter(isOwn).map(({ project }) => project),
    ),
    ...kept.filter((record) => isOwn(record) && record.dirty).map(({ project }) => `${project.title} waits`),
    // A design of another device comes when it is opened, so an older one may still be there.
    ...drawn
      .filter(isOwn)
      .filter(({ id, dirty, baseVersion }) => {
        // With version 5 on the server, a clean row based on 3 is merely old and passes. One based
        // on 6, a dirty one, or one that the server doesn't list still waits. A row without a base
        // counts as 0.
        const remote = designs.find((design) => design.id === id);
        return dirty || !remote || (baseVersion ?? 0) > remote.version;
      })
      .map(({ title }) => `the design ${title} waits`),
  ];
  return differences.join(', ') || 'as the server';
}

interface LocalProject {
  scope: string;
  project: AnimationProject;
  dirty: boolean;
}

interface Design {
  id: string;
  title: string;
  version: number;
}

interface LocalDesign extends Design {
  scope: string;
  dirty: boolean;
  baseVersion?: number;
}

function compare(remote: readonly AnimationProject[], local: readonly AnimationProject[]): string[] {
  // Projects are compared as JSON text, so even another order of keys makes a difference. A local
  // project that the server lacks finds no text here and is reported as another one too.
  const texts = new Map(remote.map((project) => [project.id, JSON.stringify(project)]));
  const unknown = local.filter((project) => texts.get(project.id) !== JSON.stringify(project));
  const ids = new Set(local.map(({ id }) => id));
  const missing = remote.filter(({ id }) => !ids.has(id));
  return [
    ...unknown.map(({ title }) => `${title} is another one`),
    ...missing.map(({ title }) => `${title} is missing`),
  ];
}

/** What stands in titles and in the names of all layers. Copies have a longer title. */
async function wordsOnServer({ ask }: Device): Promise<ReadonlySet<string>> {
  await initFigCodec();
  const found = new Set<string>();
  // Keeps what stands before the first ' · ', so 'А1 · 2' counts as 'А1'. A layer without a name
  // adds the text 'undefined'.
  const find = (name?: string) => found.add(String(name?.split(' · ')[0]));
  const { projects } = (await ask('/api/projects')) as { projects: { project: AnimationProject }[] };
  for (const { project } of projects) for (const { name } of [{ name: project.title }, ...project.layers]) find(name);
  const { designs } = (await ask('/api/designs')) as { designs: Design[] };
  for (const { id, title } of designs) {
    // The list has no content, so each design is fetched by itself and its archive opened for the
    // names of its nodes.
    const { design } = await ask(`/api/designs/${id}`);
    const { nodeChanges } = openFigArchive(Buffer.from(design.base64, 'base64'));
    for (const name of [title, ...nodeChanges.map(({ name }) => name)]) find(name);
  }
  return found;
}
