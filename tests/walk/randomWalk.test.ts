import 'fake-indexeddb/auto';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { AnimationProject } from '#animation/document';
import type { Editor } from '#animation/editor';
import { checkEditor, createChance, keyedProject, takeStep, type Walker } from '#animation/editor/testing';
import { browserServices } from '#app';
import { fetchWithCookies } from '#app/testing';
import { createHistory } from './History';
import { type Device, openDevice } from './openDevice';
import { type KillableServer, startServer } from './startServer';

const seed = Number(process.env.WALK_SEED ?? Math.floor(Math.random() * 1e6));
const steps = Number(process.env.WALK_STEPS ?? 400);

let server: KillableServer;

beforeAll(async () => {
  server = await startServer();
  const send = fetchWithCookies();
  vi.stubGlobal('fetch', (path: string, request?: RequestInit) => send(server.address + path, request));
  vi.stubGlobal('window', new EventTarget());
  const headers = { 'Content-Type': 'application/json' };
  await fetch('/test/sign-in', { method: 'POST', headers, body: '{"name":"Анна"}' });
});

afterAll(() => server.end());

test(
  'whatever happens to two devices and their server, nothing that was saved is lost',
  async () => {
    const chance = createChance(seed);
    const history = createHistory();
    const cloud = browserServices({}).server;
    const devices = ['phone', 'laptop'].map((name) => openDevice(name, cloud, history));
    // From then on each device knows its user, also without a network.
    for (const device of devices) await device.rest();
    const walkers = new WeakMap<Editor, Walker>();
    const log: string[] = [];
    const count = { changes: 0, conflicts: 0, kills: 0, reloads: 0 };

    const acts: Record<string, (device: Device) => unknown> = {
      'open a project'({ page }) {
        const { projects, account } = page.studio.state;
        if (projects.length && chance.is(0.85)) page.studio.cards.open(chance.pick(projects));
        else page.studio.projects.createProjectFromDialog({ ...keyedProject(), id: crypto.randomUUID() }, account);
      },
      'close the project': ({ page }) => page.editor()?.saving.closeEditor(),
      save: ({ page }) => page.editor()?.saving.saveNow(),
      async 'delete a project'(device) {
        const { projects } = device.page.studio.state;
        if (projects.length > 2) await deleteProject(device, chance.pick(projects));
      },
      /** As the notice about it suggests. */
      async 'keep a conflict as a copy'(device) {
        const { studio } = device.page;
        const project = studio.state.projects.find(({ id }) => studio.state.conflictIds.has(id));
        if (!project) return;
        await studio.cards.makeCopy(project);
        const copy = studio.state.openWork?.project;
        if (!copy || copy.id === project.id) return;
        history.record(copy, project);
        await device.page.editor()?.saving.closeEditor();
        await deleteProject(device, project);
      },
      async reload(device) {
        await device.reload();
        count.reloads++;
      },
      'lose the network'(device) {
        device.network.isOnline = false;
      },
      'find the network': goOnline,
      'lose an answer'(device) {
        device.network.losesNextAnswer = true;
      },
      async 'kill the server'() {
        if (server.isRunning) count.kills++;
        await server.kill();
      },
      'restart the server': () => server.restart(),
    };

    async function deleteProject({ page: { studio } }: Device, project: AnimationProject): Promise<void> {
      history.forget(project);
      studio.cards.askToDelete(project);
      await studio.cards.confirmDeletion();
      studio.pages.closeOverlay('deleteTarget');
    }

    function edit(editor: Editor): string {
      const before = editor.state.project;
      const walker = walkers.get(editor) ?? { editor, chance, clipboard: '', letGo: null };
      walkers.set(editor, walker);
      const name = takeStep(walker);
      if (editor.state.project !== before) count.changes++;
      return name;
    }

    async function step(): Promise<void> {
      const device = chance.pick(devices);
      const editor = device.page.editor();
      if (editor && chance.is(0.85)) log.push(`${device.name}: ${edit(editor)}`);
      else {
        const name = !editor && chance.is(0.5) ? 'open a project' : chance.pick(Object.keys(acts));
        log.push(`${device.name}: ${name}`);
        await acts[name](device);
      }
      device.page.clock.pass(chance.pick([0, 50, 700, 2000]));
      await wait(chance.pick([0, 0, 1, 5]));
      const open = device.page.editor();
      if (open) checkEditor(open);
    }

    /** Lets both devices find each other again and looks for what they had saved. */
    async function compare(): Promise<void> {
      await server.restart();
      for (const device of [...devices, ...devices]) {
        device.network.losesNextAnswer = false;
        goOnline(device);
        await device.rest();
        await device.page.editor()?.saving.closeEditor();
        const { studio } = device.page;
        await studio.account.refreshAccount();
        await device.rest();
        await studio.library.forceSync(studio.state.account);
        await device.rest();
      }
      const answer = await cloud.listCloudProjects('');
      const { projects: inCloud } = answer as { projects: { id: string; project: AnimationProject }[] };
      const onDevices = await Promise.all(devices.map(({ page }) => page.records()));
      const all = [...onDevices.flat(), ...inCloud].map(({ project }) => project);
      expect(history.missingIn(all), 'versions that are gone').toEqual([]);

      const cloudProjects = new Map(inCloud.map(({ id, project }) => [id, JSON.stringify(project)]));
      for (const [k, records] of onDevices.entries()) {
        const { conflictIds } = devices[k].page.studio.state;
        const conflicts = records.filter(({ conflict }) => conflict);
        count.conflicts += conflicts.length;
        expect([...conflictIds].sort(), 'conflicts that are told').toEqual(
          conflicts.map(({ project }) => project.id).sort(),
        );
        const others = records.filter(({ conflict }) => !conflict);
        for (const { project } of others)
          expect(cloudProjects.get(project.id), 'the cloud’s version').toBe(JSON.stringify(project));
        expect(records.map(({ project }) => project.id)).toEqual(expect.arrayContaining([...cloudProjects.keys()]));
      }
    }

    try {
      for (let k = 1; k <= steps; k++) {
        await step();
        if (k % 80 === 0 || k === steps) await compare();
      }
    } catch (failure) {
      throw new Error(`WALK_SEED=${seed}, step ${log.length}, after ${log.slice(-12).join(', ')}`, { cause: failure });
    }
    console.log(`WALK_SEED=${seed}, ${steps} steps:`, count);
    expect(count.changes).toBeGreaterThan(steps / 5);
  },
  60_000 + steps * 200,
);

function goOnline({ network, page }: Device): void {
  network.isOnline = true;
  page.clock.pass(2000);
}
