import type { AnimationProject } from '#animation/document';
import { newestFirst } from '#platform';
import { type LocalProjectSummary, summaryOf } from '../../device/projectSummaries';
import { stateName } from '../../device/stateName';
import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';

/** The list of what the device has, and what the cards say about it. */
export function listSummaries(projects: LocalProjectSummary[]): Pick<StudioState, 'projects' | 'conflictIds'> {
  return { projects, conflictIds: new Set(projects.filter(({ conflict }) => conflict).map(({ id }) => id)) };
}

/** Shows a project in the list in place of its earlier state. */
export function listProject({ store }: Studio, project: AnimationProject): void {
  store.setState(({ projects }) => ({
    projects: [listedSummary(projects, project), ...without(projects, project.id)].sort(newestFirst),
  }));
}

/** What the list says about a project that was just opened or saved. */
export function listedSummary(
  projects: readonly LocalProjectSummary[],
  project: AnimationProject,
): LocalProjectSummary {
  const listed = projects.find(({ id }) => id === project.id);
  // Every edit has a time of its own.
  if (listed?.updatedAt === project.updatedAt && listed.title === project.title) return listed;
  return { ...listed, ...summaryOf({ project, state: stateName(project), dirty: true }) };
}

export function without<Item extends { id: string }>(items: readonly Item[], id: string): Item[] {
  return items.filter((item) => item.id !== id);
}
