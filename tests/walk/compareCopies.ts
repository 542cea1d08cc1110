import { expect } from 'vitest';
import type { AnimationProject } from '#animation/document';
import type { World } from './openWorlds';

/** Fails when nothing is left of something that was saved. Gives the copies that there are. */
export async function findCopies(world: World) {
  let copies = await readCopies(world);
  if (copies.missing.length) {
    // What is on its way from one place to another just now is read in neither.
    for (const window of world.windows) await window.rest();
    copies = await readCopies(world, copies.saved);
  }
  expect(copies.missing, 'versions of which nothing is left').toEqual([]);
  return copies;
}

async function readCopies({ windows, cloud, history }: World, saved = history.confirmed()) {
  const inWindows = await Promise.all(windows.map(({ page }) => page.records()));
  const { projects } = (await cloud.server.listCloudProjects('')) as { projects: { project: AnimationProject }[] };
  const all = [...inWindows.flat(), ...projects].map(({ project }) => project);
  return { saved, missing: history.missing(saved, all), inWindows, inCloud: textsById(projects) };
}

/** Fails unless all windows that were just synced have what the server has, but for the conflicts that they tell of. Gives their number. */
export async function compareCopies(world: World): Promise<number> {
  const { inWindows, inCloud } = await findCopies(world);
  let conflicts = 0;
  for (const [k, { name, page }] of world.windows.entries()) {
    const { conflictIds } = page.studio.state;
    const inConflict = inWindows[k].filter(({ conflict }) => conflict).map(({ project }) => project.id);
    expect([...conflictIds].sort(), `conflicts that the ${name} shows`).toEqual(inConflict.sort());
    const own = textsById(inWindows[k]);
    for (const id of new Set([...own.keys(), ...inCloud.keys()]))
      if (!conflictIds.has(id)) expect(own.get(id), `${id} on the ${name}`).toBe(inCloud.get(id));
    conflicts += inConflict.length;
  }
  return conflicts;
}

function textsById(copies: readonly { project: AnimationProject }[]): ReadonlyMap<string, string> {
  return new Map(copies.map(({ project }) => [project.id, JSON.stringify(project)]));
}
