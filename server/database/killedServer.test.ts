/*
 * Kills a real server in the middle of uploads, round after round, and compares what it has after
 * a restart with what its answers had confirmed. `confirmed` goes from round to round: uploads
 * raise it, and the next start checks it and takes over what it finds.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { createProject } from '#animation/document';
import { signIn, startServer } from '../testing/killableServer';

test('every version that a killed server had confirmed is there after the restart', { timeout: 120_000 }, async () => {
  const dataFolder = await mkdtemp(join(tmpdir(), 'frestovane-killed-'));
  onTestFinished(() => rm(dataFolder, { recursive: true }));
  const projects = Array.from({ length: 6 }, (_, number) => createProject(`Проект ${number}`));
  const confirmed = new Map(projects.map(({ id }) => [id, 0]));

  for (let round = 0; round < 3; round++) {
    const server = await startServer(dataFolder);
    const ask = await signIn(server.address, 'Анна');
    const { projects: stored } = (await (await ask('/api/projects')).json()) as { projects: Stored[] };
    // With 7 confirmed, 7 or 8 may be stored: a project has one upload under way at a time, so it
    // can be ahead by one and never behind.
    for (const [id, version] of confirmed) {
      const found = stored.find((entry) => entry.id === id);
      // The last upload may have been written without its answer getting out.
      expect([version, version + 1]).toContain(found?.version ?? 0);
      if (found) expect(found.project.title).toBe(titleOf(found.version));
      confirmed.set(id, found?.version ?? 0);
    }

    let answers = 0;
    const uploads = projects.map(async (project) => {
      // Ends by a rejection once the server is gone, which `allSettled` below accepts.
      for (;;) {
        const version = confirmed.get(project.id) ?? 0;
        // A project that isn't stored yet is sent without a version: spreading 0 adds nothing.
        const body = { project: { ...project, title: titleOf(version + 1) }, ...(version && { version }) };
        const answer = await ask(`/api/projects/${project.id}`, { method: 'PUT', body: JSON.stringify(body) });
        confirmed.set(project.id, ((await answer.json()) as { project: Stored }).project.version);
        // The others' uploads are under way.
        if (++answers === 30 + 10 * round) server.kill();
      }
    });
    await Promise.allSettled(uploads);
  }
  expect(Math.min(...confirmed.values())).toBeGreaterThan(3);
});

interface Stored {
  id: string;
  version: number;
  project: { title: string };
}

/** Long enough to fill many pages of the file. */
function titleOf(version: number): string {
  // The number repeats throughout, so a title mixed from two versions would equal neither.
  return `${version} `.repeat(20_000);
}
