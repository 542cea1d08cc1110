import { onTestFinished } from 'vitest';
import { spawnServer } from './spawnServer';

/** The server in a process of its own, which the test may kill and start again with the same data. */
export async function startServer(dataFolder: string, port = '0') {
  const settings = { FRESTOVANE_DATA: dataFolder, FRESTOVANE_PORT: port, FRESTOVANE_TEST_SWITCHES: '1' };
  const server = spawnServer('server/testing/runServer.js', settings);
  const kill = () => server.end('SIGKILL');
  onTestFinished(kill);
  return { address: await server.address, kill };
}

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
