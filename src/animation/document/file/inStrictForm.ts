import { cutName } from '#basics';
import { projectSchema } from './projectSchema';

/**
 * The project as the strict check takes it, and itself when there is nothing to leave out. Files may bring fields that projects don't know,
 * perhaps of a later version, and names of any length. They stay with the user, and go no further.
 */
export function inStrictForm<Project>(project: Project): Project {
  const faults = projectSchema.safeParse(project).error?.issues ?? [];
  if (!faults.length) return project;
  const strict = structuredClone(project);
  for (const { path, ...fault } of faults) {
    if (fault.code === 'unrecognized_keys') {
      const record = valueAt(strict, path);
      for (const field of fault.keys) Reflect.deleteProperty(record, field);
    }
    const field = path.at(-1);
    if (field !== 'name' && field !== 'title') continue;
    const named = valueAt(strict, path.slice(0, -1));
    const name: unknown = Reflect.get(named, field);
    if (typeof name === 'string') Reflect.set(named, field, cutName(name, 100) || 'Untitled');
  }
  return strict;
}

function valueAt(project: unknown, path: readonly PropertyKey[]): object {
  return path.reduce<object>((value, step) => Reflect.get(value, step), Object(project));
}
