import type { AnimationProject } from '#animation/document';

/** What has no transparency stands on white. */
export function withOpaqueBackground(project: AnimationProject): AnimationProject {
  return { ...project, background: project.background === 'transparent' ? '#ffffff' : project.background };
}
