import { damaged, type Found, noteReading, readEach, readRecord, type StoreFailureTexts } from '#platform';
import type { ProjectDatabase } from './connectProjectDatabase';
import type { LocalProjectRecord } from './LocalProjectRecord';

type Open = () => Promise<ProjectDatabase>;

/** One record; none where that is lost. Fails where it only can't be read now. */
export async function readProject(open: Open, key: string): Promise<LocalProjectRecord | undefined> {
  return recordIn(key, await readRecord(open, 'projects', readingFailures, key));
}

/** Hands over the records under `keys` one by one, and the keys of those that can't be read. */
export function readProjects(
  open: Open,
  keys: readonly string[],
  take: (record: LocalProjectRecord, key: string) => void,
  takeDamaged: (key: string, isLost: boolean) => void = () => {},
): Promise<void> {
  return readEach(open, 'projects', readingFailures, keys, (found, key) => {
    const isLost = noteReading(key, found === damaged);
    if (found === damaged) takeDamaged(key, isLost);
    else if (found) take(found, key);
  });
}

/** What counts as the record under a key. */
export function recordIn(key: string, found: Found<LocalProjectRecord>): LocalProjectRecord | undefined {
  const isLost = noteReading(key, found === damaged);
  if (found !== damaged) return found;
  if (!isLost) throw new DamagedRecord();
  return undefined;
}

/** Nothing takes the place of such a record, which may hold edits that are nowhere else. */
export class DamagedRecord extends Error {
  constructor() {
    super('Этот проект сейчас не читается на устройстве. Загрузите страницу заново.');
  }
}

export const readingFailures: StoreFailureTexts = { failed: 'Не удалось прочитать проекты на устройстве.' };
