import { rm } from 'node:fs/promises';
import { build } from 'vite';
import { afterAll, onTestFinished } from 'vitest';
import { spawnServer } from './spawnServer';

/** The server in a process of its own, which the test may kill and start again with the same data. */
export async function startServer(dataFolder: string, port = '0') {
  const settings = { FRESTOVANE_DATA: dataFolder, FRESTOVANE_PORT: port, FRESTOVANE_TEST_SWITCHES: '1' };
  program ??= buildServer();
  const server = spawnServer(await program, settings);
  const kill = () => server.end('SIGKILL');
  onTestFinished(kill);
  return { address: await server.address, kill };
}

/** Straight from its sources the server takes many times as long to start. */
let program: Promise<string> | undefined;

/** Below `node_modules`, where it finds its packages. */
const folder = `node_modules/.killable-servers/${process.pid}`;

async function buildServer(): Promise<string> {
  const output = { ssr: 'server/main.ts', outDir: `${folder}/server`, copyPublicDir: false };
  await build({ logLevel: 'error', build: output });
  return `${folder}/server/main.js`;
}

afterAll(() => rm(folder, { recursive: true, force: true }));

/** Requests of a signed-in user. */
export async function signIn(address: string, name: string) {
  const headers = { 'Content-Type': 'application/json' };
  const answer = await fetch(`${address}/test/sign-in`, { method: 'POST', headers, body: JSON.stringify({ name }) });
  const { csrfToken, user } = (await answer.json()) as { csrfToken: string; user: { id: string } };
  const [cookie] = answer.headers.getSetCookie()[0].split(';');
  const session = { ...headers, 'X-CSRF-Token': csrfToken, Cookie: cookie };
  const ask = (path: string, request: RequestInit = {}) => fetch(address + path, { ...request, headers: session });
  return Object.assign(ask, { userId: user.id });
}
