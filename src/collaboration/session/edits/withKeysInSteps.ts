import { isDeepEqual, isRecord } from '#basics';
import type { CollaborationChange } from '#collaboration/document';

interface Step {
  readonly changes: readonly CollaborationChange[];
}

/** The steps with keys that went along with what they did: each is in the last step about it. Whoever takes that back does so with these. */
export function withKeysInSteps<Any extends Step>(
  steps: readonly Any[],
  keys: readonly CollaborationChange[],
): readonly Any[] {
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
  return isWithin(keyPath, path) || leaders.some((each) => isDeepEqual(path, each));
}

/** A key may have come with its whole effect. */
const isWithin = (keyPath: readonly string[], path: readonly string[]) => path.every((name, k) => name === keyPath[k]);

function withKey<Any extends Step>(step: Any, key: CollaborationChange): Any {
  const known = step.changes.findIndex(({ path }) => isWithin(key.path, path));
  if (known < 0) return { ...step, changes: [...step.changes, key] };
  const change = step.changes[known];
  const after = written(change.after, key.path.slice(change.path.length), key.after);
  return { ...step, changes: step.changes.with(known, { ...change, after }) };
}

function written(value: unknown, [name, ...path]: readonly string[], after: unknown): unknown {
  if (name === undefined) return after;
  const record = isRecord(value) ? value : {};
  return { ...record, [name]: written(record[name], path, after) };
}
