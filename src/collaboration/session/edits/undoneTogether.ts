import { isDeepEqual } from '#basics';
import type { CollaborationChange } from '#collaboration/document';
import type { CollaborationHistoryEntry } from './SharedEdits';

/** The steps with keys that went along with what they did. Whoever takes a step back does so with these. */
export function undoneTogether(
  steps: readonly CollaborationHistoryEntry[],
  keys: readonly CollaborationChange[],
): readonly CollaborationHistoryEntry[] {
  return keys.reduce((before, key) => {
    const place = before.findLastIndex(({ changes }) => changes.some(({ path }) => isAbout(path, key.path)));
    return place < 0 ? before : before.with(place, withKey(before[place], key));
  }, steps);
}

/** Whether a change is about this key, or about what it goes along with: its property's value without keys, and the ends of its layer. */
function isAbout(path: readonly string[], keyPath: readonly string[]): boolean {
  const [owner, name, layer] = [keyPath.slice(0, -3), keyPath[keyPath.length - 2], keyPath.slice(0, 4)];
  const leaders = [
    [...owner, name],
    [...owner, 'params', name],
    [...layer, 'inPoint'],
    [...layer, 'outPoint'],
  ];
  return [keyPath, ...leaders].some((each) => isDeepEqual(path, each));
}

function withKey(step: CollaborationHistoryEntry, key: CollaborationChange): CollaborationHistoryEntry {
  const known = step.changes.findIndex(({ path }) => isDeepEqual(path, key.path));
  const changes =
    known < 0 ? [...step.changes, key] : step.changes.with(known, { ...step.changes[known], after: key.after });
  return { ...step, changes };
}
