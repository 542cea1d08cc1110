import { askServer } from '#platform';

/** A shared project in which the user takes part. */
export interface SharedProjectInfo {
  id: string;
  title: string;
  /** The id of the project that it was made from, which its owner still has. */
  projectId?: string | null;
}

export interface OwnSharedProject extends SharedProjectInfo {
  /** With the owner. */
  memberCount: number;
}

/** The shared projects that the user can open, the last changed first. */
export async function listSharedProjects(): Promise<SharedProjectInfo[]> {
  const { projects } = await askServer('GET /api/collaboration/projects');
  return projects.filter(({ archived }) => !archived);
}

/** The shared projects that belong to the user, also those that are archived. */
export async function listOwnSharedProjects(): Promise<OwnSharedProject[]> {
  const { projects } = await askServer('GET /api/collaboration/projects');
  return projects.filter(({ role }) => role === 'owner');
}
