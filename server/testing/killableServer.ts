import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { onTestFinished } from 'vitest';

/** The server in a process of its own, which the test may kill and start again with the same data. */
export async function startServer(
  dataFolder: string,
  port = '0',
): Promise<{ process: ChildProcess; address: string; kill(): Promise<void> }> {
  const settings = { FRESTOVANE_DATA: dataFolder, FRESTOVANE_PORT: port, FRESTOVANE_TEST_SWITCHES: '1' };
  const child = spawn(process.execPath, ['server/testing/runServer.js'], {
    env: { ...process.env, ...settings },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  onTestFinished(() => void child.kill('SIGKILL'));
  const [line] = await once(child.stdout, 'data');
  return {
    process: child,
    address: /http:\S+/.exec(String(line))?.[0] ?? '',
    async kill() {
      child.kill('SIGKILL');
      await once(child, 'exit');
    },
  };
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
