import type { Browser, Page } from 'playwright';
import { openWeakNetwork } from './openWeakNetwork';

export type Device = Awaited<ReturnType<typeof openDevice>>;

/** A browser with a profile and a network of its own, in which the user is signed in. */
export async function openDevice(browser: Browser, serverAddress: string, name: string, user: string) {
  const network = await openWeakNetwork(serverAddress);
  const context = await browser.newContext({ viewport: { width: 1440, height: 900 } });
  context.setDefaultTimeout(30_000);
  const told: string[] = [];
  await context.exposeFunction('tellWalk', (text: string) => told.push(text));
  await context.addInitScript(reportNotices);
  await context.request.post(`${network.address}/test/sign-in`, { data: { name: user } });
  const page = await context.newPage();
  page.on('pageerror', (failure) => told.push(`Error in the page: ${failure.stack ?? failure}`));
  await page.goto(network.address);

  return {
    name,
    user,
    page,
    network,
    /** All that notices said since the walk looked last. */
    told,
    press: (label: string) => pressIn(page, label),
    /** What the server answers this user. */
    ask: async (path: string) => (await context.request.get(serverAddress + path)).json(),
    /** All rows of a store in which the page keeps its work. */
    records: (database: string, store: string) => page.evaluate(readStore, [database, store]),
    async close() {
      await context.close();
      network.close();
    },
  };
}

function pressIn(page: Page, label: string): Promise<void> {
  return page.getByRole('button', { name: label, exact: true }).first().click();
}

/** Runs in the page: tells of every text that stands where users hear of failures. */
function reportNotices(): void {
  // Plugins run in frames that may do none of this.
  if (window !== window.top) return;
  localStorage.setItem('vux-welcome:v1', 'done');
  const known = new WeakMap<Element, string>();
  const look = () => {
    for (const place of document.querySelectorAll('[role=status], [role=alert]')) {
      const text = place.textContent ?? '';
      // A second notice with the same text has an element of its own.
      const notice = place.firstElementChild ?? place;
      if (known.get(notice) === text) continue;
      known.set(notice, text);
      if (text) (window as unknown as { tellWalk(text: string): void }).tellWalk(text);
    }
  };
  new MutationObserver(look).observe(document, { subtree: true, childList: true, characterData: true });
}

/** Runs in the page. */
function readStore([name, store]: string[]): Promise<unknown[]> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open(name);
    opening.onerror = () => reject(opening.error);
    opening.onsuccess = () => {
      const database = opening.result;
      const reading = database.transaction(store).objectStore(store).getAll();
      reading.onerror = () => reject(reading.error);
      reading.onsuccess = () => {
        database.close();
        resolve(reading.result);
      };
    };
  });
}
