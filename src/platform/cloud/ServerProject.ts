import type { AnimationProject } from '#animation/document';

/** A project as the server lists it. */
export interface ServerProject {
  id: string;
  project: AnimationProject;
  version: number;
}
