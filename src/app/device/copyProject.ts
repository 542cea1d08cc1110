import { type AnimationProject, copyTitle, duplicateProject } from '#animation/document';
import { translate } from '#platform';

/** A copy that stands beside its project, under a name that says so in the user's language. */
export function copyProject(project: AnimationProject): AnimationProject {
  return duplicateProject(project, copyTitle(project.title, translate('· копия')));
}
