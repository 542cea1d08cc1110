import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright';
import { spawnServer } from '../server/testing/spawnServer';

export interface PageOptions {
  phone?: boolean;
  /** Runs before the page's own scripts. */
  script?: string;
}

export interface Studio {
  address: string;
  /** A page in a browser profile of its own, with the studio open. */
  openPage(options?: PageOptions): Promise<Page>;
  /** The server dies at once, whatever it is doing. */
  killServer(): Promise<void>;
  /** It goes on at its address, with the same data. */
  restartServer(): Promise<void>;
  close(): Promise<void>;
}

/** Starts the built studio on a free port, with a data folder and settings of its own, and a browser to look at it. */
export async function openStudio(
  settings: NodeJS.ProcessEnv = {},
  browserSettings: readonly string[] = [],
): Promise<Studio> {
  const dataFolder = await mkdtemp(join(tmpdir(), 'frestovane-'));
  const run = (port = '0') =>
    spawnServer('dist/server/main.js', { FRESTOVANE_DATA: dataFolder, ...settings, FRESTOVANE_PORT: port });
  let server = run();
  const address = await server.address;
  const { CHROMIUM } = process.env;
  const browser = await chromium.launch({
    args: [...browserSettings],
    ...(CHROMIUM && { executablePath: CHROMIUM }),
  });

  return {
    address,
    async openPage({ phone = false, script = '' } = {}) {
      const context = await browser.newContext(
        phone
          ? { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, deviceScaleFactor: 2 }
          : { viewport: { width: 1440, height: 900 } },
      );
      // With every journey on its way at once, a step takes several times as long as alone.
      context.setDefaultTimeout(30_000);
      await context.addInitScript(script);
      const page = await context.newPage();
      await page.goto(address);
      return page;
    },
    killServer: () => server.end('SIGKILL'),
    async restartServer() {
      server = run(new URL(address).port);
      await server.address;
    },
    async close() {
      await browser.close();
      await server.end('SIGTERM');
      await rm(dataFolder, { recursive: true });
    },
  };
}
