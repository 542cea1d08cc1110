/*
 * Gathers the project ids of records with a conflict; without any, the set is empty.
 */
import type { LocalProjectRecord } from '../../device/LocalProjectRecord';

export function conflictIdsOf(records: readonly LocalProjectRecord[]): ReadonlySet<string> {
  return new Set(records.filter(({ conflict }) => conflict).map(({ project }) => project.id));
}
