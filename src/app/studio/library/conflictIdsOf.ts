import type { LocalProjectRecord } from '../../projects/LocalProjectRecord';

export function conflictIdsOf(records: readonly LocalProjectRecord[]): ReadonlySet<string> {
  return new Set(records.filter(({ conflict }) => conflict).map(({ project }) => project.id));
}
