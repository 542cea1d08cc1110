import { vi } from 'vitest';
import { browserServices } from '#app';
import { createChance, fetchWithCookies } from '#platform/testing';
import { createHistory } from './History';
import { openBrowser, openWindow } from './openWindow';
import { startServer } from './startServer';

export type World = Awaited<ReturnType<typeof openWorld>>;

/** A server and one user of it, with a phone and a laptop on which the studio is open in two windows. */
export async function openWorld(seed: number) {
  const server = await startServer();
  const send = fetchWithCookies();
  vi.stubGlobal('fetch', (path: string, request?: RequestInit) => send(server.address + path, request));
  vi.stubGlobal('window', new EventTarget());
  const headers = { 'Content-Type': 'application/json' };
  await fetch('/test/sign-in', { method: 'POST', headers, body: '{"name":"Анна"}' });

  const cloud = browserServices({}).server;
  const history = createHistory();
  const [phone, laptop] = [openBrowser(), openBrowser()];
  const windows = [
    openWindow('phone', phone, cloud, history),
    openWindow('laptop', laptop, cloud, history),
    openWindow('laptop’s second window', laptop, cloud, history),
  ];
  // From then on each device knows its user, also without a network.
  for (const window of windows) await window.rest();
  return { server, cloud, history, windows, chance: createChance(seed) };
}
