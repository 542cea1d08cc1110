import { z } from 'zod';
import { unreadableRequest } from '../answers/answerErrors';
import { jsonList } from '../answers/jsonList';
import { Refusal } from '../answers/Refusal';
import { forUsers, type Route } from '../answers/Route';
import { baseVersion, deleteQuery, itemId } from '../sync/versionedItems';
import type { ProjectShelf, StoredProject } from './projectShelf';

export function projectRoutes(projects: ProjectShelf): Route[] {
  return [
    forUsers('GET /api/projects', {}, ({ user }) => jsonList('projects', projects.all(user.id))),
    forUsers('PUT /api/projects/:id', { body: uploadSchema }, ({ user, id, body: { project, version } }) => {
      if (project.id !== id) throw new Refusal(400, unreadableRequest);
      return { project: { id, version: projects.upload(user.id, project, version) } };
    }),
    forUsers('DELETE /api/projects/:id', { query: deleteQuery }, ({ user, id, query }) =>
      projects.remove(user.id, id, query.version),
    ),
  ];
}

const projectForm = z.object({ id: itemId, title: z.string(), updatedAt: z.string(), layers: z.array(z.unknown()) });

const uploadSchema = z.object({
  // The project itself passes through, not a copy: devices compare its text, in which the order of the fields counts.
  project: z.custom<StoredProject>((value) => projectForm.safeParse(value).success),
  version: baseVersion,
});
