import { askServer } from '#platform';

/** Titles of the shared projects that belong to the user and in which others take part. */
export async function listProjectsWithOthers(): Promise<string[]> {
  const { projects } = await askServer('GET /api/collaboration/projects');
  return projects.filter(({ role, memberCount }) => role === 'owner' && memberCount > 1).map(({ title }) => title);
}
