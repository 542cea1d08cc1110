import type { ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { diffProjects } from '#collaboration/document';
import { sharedStar, withLayer } from '#collaboration/document/testing';
import { spawnServer } from '../../server/testing/spawnServer';
import type { Call } from './attackOnCall';
import { attacks } from './attacks';
import { createVisitors, type Visitors } from './visitors';

/** How long each attack goes on, and the quiet before it with which it is compared. */
const attackMs = 12_000;
const quietMs = 3000;

/**
 * What one visitor can do to all others. Each attack runs against the built server on this machine, with new data. It prints how many times
 * longer a stranger waits for an answer, a member for their edit and somebody for their work to be saved than without it, in the median and at
 * worst, and what the server takes of memory and disk at most. `word` picks the attacks that have it in their names.
 */
export async function runAttacks(program: string, attacker: ChildProcess, word: string): Promise<void> {
  const call = async (words: Call) => {
    attacker.send(words);
    const [failure] = await once(attacker, 'message');
    if (failure) throw new Error(failure);
  };
  printRow(['', 'answer', 'worst', 'edit', 'worst', 'save', 'worst', 'memory', 'disk']);
  for (const { what, measuredAt } of attacks.filter(({ what }) => what.includes(word))) {
    const server = await startServer(program);
    await call({ prepare: what, address: server.address });
    const visitors = createVisitors(server.address);
    const watches = [
      watchAnswers(visitors, measuredAt),
      await watchEdits(visitors, measuredAt),
      await watchSaves(visitors, measuredAt),
    ];
    const measure = (ms: number) => Promise.all(watches.map((watch) => watch(performance.now() + ms)));
    const usual = await measure(quietMs);
    const diskBefore = server.disk();

    let mostMemory = 0;
    const memory = setInterval(() => {
      mostMemory = Math.max(mostMemory, server.memory());
    }, 100);
    const [meanwhile] = await Promise.all([measure(attackMs), call({ attackMs })]);
    clearInterval(memory);
    printRow([
      what,
      ...meanwhile.flatMap((times, k) => [
        `× ${(median(times) / median(usual[k])).toFixed(1)}`,
        `${Math.max(...times).toFixed(0)} ms`,
      ]),
      `${mostMemory.toFixed(0)} MB`,
      `+ ${(server.disk() - diskBefore).toFixed(0)} MB`,
    ]);
    await server.end('SIGKILL');
  }
}

async function startServer(program: string) {
  const dataFolder = mkdtempSync(join(tmpdir(), 'frestovane-attacked-'));
  const settings = { FRESTOVANE_DATA: dataFolder, FRESTOVANE_PORT: '0', FRESTOVANE_TEST_SWITCHES: '1' };
  const { pid, address, end } = spawnServer(program, settings);
  process.once('exit', () => {
    end('SIGKILL');
    rmSync(dataFolder, { recursive: true, force: true });
  });
  const sizeOf = (name: string) => statSync(join(dataFolder, name)).size / 1024 ** 2;
  return {
    address: await address,
    end,
    /** Megabytes. */
    memory: () => Number(/VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${pid}/status`, 'utf8'))?.[1]) / 1024,
    disk: () => readdirSync(dataFolder).reduce((sum, name) => sum + sizeOf(name), 0),
  };
}

/** Does something ten times a second until the time has come, and gives how long it took each time, also what never ended. */
type Watch = (end: number) => Promise<number[]>;

const createWatch =
  (act: () => Promise<unknown>): Watch =>
  async (end) => {
    const times: number[] = [];
    while (performance.now() < end) {
      const start = performance.now();
      await Promise.race([act(), wait(end - start)]);
      times.push(performance.now() - start);
      await wait(100);
    }
    return times;
  };

function watchAnswers({ visitor }: Visitors, address = '192.0.2.1'): Watch {
  const { ask } = visitor(address);
  return createWatch(() => ask('GET /api/config'));
}

/** Somebody who works on a little shared project from another address. */
async function watchEdits({ signIn, share, join }: Visitors, address = '192.0.2.2'): Promise<Watch> {
  const member = await signIn('member', address);
  const project = sharedStar();
  let isDone = () => {};
  const { say } = await join(member, await share(member, project), ({ type }) => {
    if (type === 'operation') isDone();
  });
  let revision = 0;
  return createWatch(() => {
    const before = revision ? withLayer(project, 'star', { x: revision }) : project;
    const changes = diffProjects(before, withLayer(project, 'star', { x: revision + 1 }));
    const operation = { id: `edit-${revision}`, baseRevision: revision++, changes, label: 'Позиция X' };
    return new Promise<void>((resolve) => {
      isDone = resolve;
      say({ type: 'operation', operation });
    });
  });
}

/** Somebody who saves one new project of 100 KB after another, and each once more with little to send. One that is refused never ends. */
async function watchSaves({ signIn }: Visitors, address = '192.0.2.3'): Promise<Watch> {
  const { ask } = await signIn('saver', address);
  const project = { ...sharedStar(), notes: ' '.repeat(100_000) };
  let count = 0;
  return createWatch(async () => {
    const id = `new${count++}`;
    const first = await ask(`PUT /api/projects/${id}`, { project: { ...project, id } });
    const changed = { ...sharedStar(), id };
    const second = await ask(`PUT /api/projects/${id}`, { projectWithReferences: changed, version: 1 });
    if (first.status !== 200 || second.status !== 200) await new Promise(() => {});
  });
}

const median = (values: number[]) => [...values].sort((a, b) => a - b)[values.length >> 1];

function printRow([what, ...figures]: string[]): void {
  console.log(`${what.padEnd(76)}${figures.map((figure) => figure.padStart(10)).join('')}`);
}
