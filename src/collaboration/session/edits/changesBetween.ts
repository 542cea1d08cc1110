import { type AnimationProject, inStrictForm } from '#animation/document';
import { diffProjects } from '#collaboration/document';

/** What is pasted or imported may bring more along than shared projects take: that stays behind. */
export function changesBetween(previous: AnimationProject, next: AnimationProject): ReturnType<typeof diffProjects> {
  try {
    return diffProjects(previous, next);
  } catch (failure) {
    const strict = inStrictForm(next);
    if (strict === next) throw failure;
    return diffProjects(previous, strict);
  }
}
