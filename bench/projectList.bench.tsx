/*
 * Compares a save followed by a listing among 2,000 projects with the same among 20.
 */
import { createProject } from '#animation/document';
import { listProjectSummaries, saveLocalProject } from '#app';
import type { Comparison } from './Comparison';

export default [
  {
    what: 'list 2,000 projects after one was saved',
    run: await listAfterSave(2000),
    reference: { what: 'the same with 20', run: await listAfterSave(20) },
  },
] satisfies Comparison[];

async function listAfterSave(projectCount: number) {
  // A scope for each count keeps the 20 from being listed among the 2,000.
  const scope = `bench-list-${projectCount}`;
  const projects = Array.from({ length: projectCount }, (_, k) => createProject(`Проект ${k}`));
  for (const project of projects) await saveLocalProject(project, scope);
  let edits = 0;
  return async () => {
    // The number in the title grows, so no save repeats the one before.
    await saveLocalProject({ ...projects[0], title: `Правка ${edits++}` }, scope);
    await listProjectSummaries(scope);
  };
}
