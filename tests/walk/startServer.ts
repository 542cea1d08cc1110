import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

export type KillableServer = Awaited<ReturnType<typeof startServer>>;

/** The built server with data of its own. It can be killed in the middle of whatever it does, and goes on at the same address with the same data. */
export async function startServer() {
  const dataFolder = await mkdtemp(join(tmpdir(), 'frestovane-walk-'));
  const settings = { FRESTOVANE_DATA: dataFolder, FRESTOVANE_TEST_SWITCHES: '1' };
  let child = run();

  function run(port = '0') {
    const env = { ...process.env, ...settings, FRESTOVANE_PORT: port };
    return spawn(process.execPath, ['dist/server/main.js'], { env, stdio: ['ignore', 'pipe', 'inherit'] });
  }

  const server = {
    address: await addressOf(child),
    isRunning: true,
    async kill() {
      if (!server.isRunning) return;
      server.isRunning = false;
      child.kill('SIGKILL');
      await once(child, 'exit');
    },
    async restart() {
      if (server.isRunning) return;
      child = run(new URL(server.address).port);
      await addressOf(child);
      server.isRunning = true;
    },
    async end() {
      await server.kill();
      await rm(dataFolder, { recursive: true });
    },
  };
  return server;
}

async function addressOf({ stdout }: ReturnType<typeof spawn>): Promise<string> {
  if (!stdout) throw new Error('The server has no output.');
  const [line] = await once(stdout, 'data');
  return /http:\S+/.exec(String(line))?.[0] ?? '';
}
