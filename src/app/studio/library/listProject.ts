import type { AnimationProject } from '#animation/document';
import { newestFirst } from '#platform';
import type { Studio } from '../Studio';

/** Shows a project in the list in place of its earlier state. */
export function listProject({ store }: Studio, project: AnimationProject): void {
  store.setState(({ projects }) => ({ projects: [project, ...without(projects, project.id)].sort(newestFirst) }));
}

export function without<Item extends { id: string }>(items: readonly Item[], id: string): Item[] {
  return items.filter((item) => item.id !== id);
}
