import { type AnimationProject, copyTitle, duplicateProject } from '#animation/document';
import { translate } from '#platform';

/** A copy that stands beside its project, under a name that says so in the user's language. */
export function copyProject(project: AnimationProject): AnimationProject {
  return duplicateProject(project, copyTitle(project.title, translate('· копия')));
}

/** A copy of a shared project, which is the user's own. It has the same name as long as no other project of theirs has it. */
export function ownCopyOf(shared: AnimationProject, ownTitles: readonly string[]): AnimationProject {
  let { title } = shared;
  for (let count = 1; ownTitles.includes(title); count++)
    title = copyTitle(shared.title, [translate('· копия'), ...(count > 1 ? [count] : [])].join(' '));
  return duplicateProject(shared, title);
}
