import type { AnimationProject } from '#animation/document';
import { newestFirst } from '#platform';
import type { LocalProjectRecord } from '../../device/LocalProjectRecord';
import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';

/** The list of what the device has, and what the cards say about it. */
export function listRecords(
  records: readonly LocalProjectRecord[],
): Pick<StudioState, 'projects' | 'conflictIds' | 'sharedCopies'> {
  return {
    projects: records.map(({ project }) => project),
    conflictIds: new Set(records.filter(({ conflict }) => conflict).map(({ project }) => project.id)),
    sharedCopies: new Set(records.filter(({ wasShared }) => wasShared).map(({ project }) => project)),
  };
}

/** Shows a project in the list in place of its earlier state. */
export function listProject({ store }: Studio, project: AnimationProject): void {
  store.setState(({ projects }) => ({ projects: [project, ...without(projects, project.id)].sort(newestFirst) }));
}

export function without<Item extends { id: string }>(items: readonly Item[], id: string): Item[] {
  return items.filter((item) => item.id !== id);
}
