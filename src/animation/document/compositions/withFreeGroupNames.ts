import { cutName } from '#basics';
import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { withEachLayer } from '../project/projectLayers';
import { groupId, isGroup } from './groupId';

/** The project with other numbers for those of its groups whose names are `taken`, also in the layers that show them under these. */
export function withFreeGroupNames(project: AnimationProject, taken: readonly Composition[] = []): AnimationProject {
  const names = new Set(taken.map(({ name }) => name));
  const renamed = new Map<string, { from: string; id: string; name: string }>();
  for (const composition of project.compositions ?? []) {
    const { id, name: from } = composition;
    const name = isGroup(composition) ? freeName(from, names) : from;
    names.add(name);
    if (name !== from) renamed.set(id, { from, id: groupId(name), name });
  }
  if (!renamed.size) return project;
  const showNew = (layer: Layer): Layer => {
    const group = renamed.get(layer.compositionId ?? '');
    if (!group) return layer;
    return { ...layer, compositionId: group.id, name: layer.name === group.from ? group.name : layer.name };
  };
  const compositions = project.compositions?.map((composition) => {
    const { id, name } = renamed.get(composition.id) ?? composition;
    return { ...composition, id, name };
  });
  return withEachLayer({ ...project, ...(compositions && { compositions }) }, showNew);
}

/** The name, or its beginning with the next number that is free. */
function freeName(name: string, taken: ReadonlySet<string>): string {
  const [, beginning, last = '1'] = /^(.*?)(?: (\d{1,6}))?$/s.exec(name) ?? ['', name];
  let free = name;
  for (let number = Number(last) + 1; taken.has(free); number++) free = `${cutName(beginning, 92)} ${number}`;
  return free;
}
