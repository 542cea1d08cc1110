import { vi } from 'vitest';
import { type Chance, createChance } from '#platform/testing';
import { createHistory, type History } from './History';
import { type Cloud, openClouds } from './openClouds';
import { openBrowser, openWindow, type StudioWindow } from './openWindow';
import { type KillableServer, startServer } from './startServer';

/** What one user has, on a server that they share with the others. */
export interface World {
  server: KillableServer;
  chance: Chance;
  cloud: Cloud;
  history: History;
  windows: StudioWindow[];
}

/** A server and two users of it: one has a phone and a laptop on which the studio is open in two windows, the other a tablet. */
export async function openWorlds(seed: number): Promise<World[]> {
  const server = await startServer();
  vi.stubGlobal('window', new EventTarget());
  const chance = createChance(seed);
  const [anna, boris] = await openClouds(server, ['Анна', 'Борис']);
  const laptop = openBrowser();
  const worlds = [
    worldOf(anna, { phone: openBrowser(), laptop, 'laptop’s second window': laptop }),
    worldOf(boris, { tablet: openBrowser() }),
  ];
  // From then on each device knows its user, also without a network.
  for (const window of worlds.flatMap(({ windows }) => windows)) await window.rest();
  await server.backUp();
  return worlds;

  function worldOf(cloud: Cloud, browsers: Record<string, ReturnType<typeof openBrowser>>): World {
    const history = createHistory();
    const windows = Object.entries(browsers).map(([name, browser]) => openWindow(name, browser, cloud.server, history));
    return { server, chance, cloud, history, windows };
  }
}
