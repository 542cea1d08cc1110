import { copyFile, mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import SqliteDatabase from 'better-sqlite3';
import { spawnServer } from '../../server/testing/spawnServer';

export type KillableServer = Awaited<ReturnType<typeof startServer>>;

/** The built server with data of its own. It can be killed in the middle of whatever it does, and goes on at the same address with the same data. */
export async function startServer() {
  const dataFolder = await mkdtemp(join(tmpdir(), 'frestovane-walk-'));
  const settings = { FRESTOVANE_DATA: dataFolder, FRESTOVANE_TEST_SWITCHES: '1' };
  const run = (port = '0') => spawnServer('dist/server/main.js', { ...settings, FRESTOVANE_PORT: port });
  let running = run();
  const [databaseFile, backupFile] = ['studio.sqlite', 'backup.sqlite'].map((name) => join(dataFolder, name));

  const server = {
    address: await running.address,
    isRunning: true,
    async kill() {
      if (!server.isRunning) return;
      server.isRunning = false;
      await running.end('SIGKILL');
    },
    async restart() {
      if (server.isRunning) return;
      running = run(new URL(server.address).port);
      await running.address;
      server.isRunning = true;
    },
    /** Puts all data aside, as the studio's owner does. */
    async backUp() {
      const database = new SqliteDatabase(databaseFile, { readonly: true });
      await database.backup(backupFile);
      database.close();
    },
    /** Everything since the last backup is gone. */
    async goBack() {
      await server.kill();
      for (const end of ['-wal', '-shm']) await rm(databaseFile + end, { force: true });
      await copyFile(backupFile, databaseFile);
      await server.restart();
    },
    async end() {
      await server.kill();
      await rm(dataFolder, { recursive: true });
    },
  };
  return server;
}
