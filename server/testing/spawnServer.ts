import { spawn } from 'node:child_process';

/** Runs the server in a process of its own, which can be ended in the middle of whatever it does. */
export function spawnServer(program: string, settings: NodeJS.ProcessEnv) {
  const server = spawn(process.execPath, [program], {
    env: { ...process.env, ...settings },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const ended = new Promise((resolve) => server.once('exit', resolve));
  return {
    pid: server.pid,
    /** Known once the server is open. */
    address: new Promise<string>((resolve, reject) => {
      server.stdout.on('data', (text) => {
        const found = /http:\S+/.exec(String(text));
        if (found) resolve(found[0]);
      });
      server.once('exit', (code) => reject(new Error(`The server ended with code ${code} before it was open.`)));
    }),
    async end(signal: NodeJS.Signals): Promise<void> {
      server.kill(signal);
      await ended;
    },
  };
}
