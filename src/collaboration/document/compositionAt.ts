import { type AnimationProject, compositionAsProject } from '#animation/document';

/** A composition in the shape of a project, if it still exists; without an id the main one. */
export function compositionAt(project: AnimationProject, id: string | null | undefined): AnimationProject | undefined {
  const exists = !id || project.compositions?.some((composition) => composition.id === id);
  return exists ? compositionAsProject(project, id || null) : undefined;
}
