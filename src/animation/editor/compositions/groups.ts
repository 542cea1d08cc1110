import { type AnimationProject, type Composition, withRoomForComposition } from '#animation/document';
import { translate } from '#platform';

/** What a new group is called. */
export function groupName(number: number): string {
  return translate('Группа {v0}', { v0: number });
}

/** Whether grouping made it, in whatever language, and nobody has given it a name since. */
function isGroup({ name }: Composition): boolean {
  return /^(?:Группа|Група|Group) \d+$/.test(name);
}

/** The project without the groups that nothing shows any more, when those keep another composition out. */
export function withoutLeftGroups(project: AnimationProject, editedId: string | null): AnimationProject {
  return withRoomForComposition(project, isGroup, editedId);
}
