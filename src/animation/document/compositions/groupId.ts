import { generateId, hashText } from '#basics';
import type { Composition } from '../project/AnimationProject';

/** An id for a composition that grouping makes. `isGroup` knows it by that in every file and copy, until somebody gives it another name. */
export function groupId(name: string): string {
  return markOf(name) + generateId();
}

/** Projects from before groups had a mark know them by their names alone. */
export function isGroup({ id, name }: Pick<Composition, 'id' | 'name'>): boolean {
  return id.startsWith(markOf(name)) || /^(?:Группа|Група|Group) \d+$/.test(name);
}

const markOf = (name: string) => `group-${hashText(name)}-`;
