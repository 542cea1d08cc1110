import { type AnimationProject, type Composition, isGroup, withRoomForComposition } from '#animation/document';
import { translate } from '#platform';

/** What a new group is called. */
export function groupName(number: number): string {
  return translate('Группа {v0}', { v0: number });
}

/** Whether grouping made it and nobody has given it a name since. Projects from before groups had a mark know them by their names alone. */
function isUnnamedGroup(composition: Composition): boolean {
  return isGroup(composition) || /^(?:Группа|Група|Group) \d+$/.test(composition.name);
}

/** The project without the groups that nothing shows any more, when those keep another composition out. */
export function withoutLeftGroups(project: AnimationProject, editedId: string | null): AnimationProject {
  return withRoomForComposition(project, isUnnamedGroup, editedId);
}
