import { askServer } from '#platform';

/** A shared project in which the user takes part. */
export interface SharedProjectInfo {
  id: string;
  title: string;
  /** The id of the project that it was made from, which its owner still has. */
  projectId?: string | null;
}

/** The shared projects that the user can open, the last changed first. */
export async function listSharedProjects(): Promise<SharedProjectInfo[]> {
  const { projects } = await askServer('GET /api/collaboration/projects');
  return projects.filter(({ archived }) => !archived);
}

/** Titles of the shared projects that belong to the user and in which others take part. */
export async function listProjectsWithOthers(): Promise<string[]> {
  const { projects } = await askServer('GET /api/collaboration/projects');
  return projects.filter(({ role, memberCount }) => role === 'owner' && memberCount > 1).map(({ title }) => title);
}
