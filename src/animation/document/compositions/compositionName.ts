import { cutName } from '#basics';
import type { AnimationProject, Composition } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { isGroup } from './groupId';

/**
 * What a composition is called. A group bears the name of the layer that shows it, until somebody names its composition, too; of several layers the
 * name with which all the others begin, as those of copies do. Stored is still the name that grouping gave it, by which `isGroup` knows it.
 */
export function compositionName(project: AnimationProject, composition: Composition): string {
  const { id, name } = composition;
  if (!isGroup(composition)) return name;
  const names = listAllLayers(project).flatMap((layer) => (layer.compositionId === id ? layer.name.trim() : []));
  const shortest = names.reduce((one, other) => (other.length < one.length ? other : one), names[0] ?? '');
  return (names.every((each) => each.startsWith(shortest)) && cutName(shortest, 100)) || name;
}

/** The project's library, with each composition under the name that people see. */
export function namedCompositions(project: AnimationProject): readonly Composition[] {
  return (project.compositions ?? []).map((each) => ({ ...each, name: compositionName(project, each) }));
}
