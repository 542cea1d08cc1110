import { z } from 'zod';
import { unreadableRequest } from '../answers/answerErrors';
import { jsonField, jsonList } from '../answers/JsonPieces';
import { Refusal } from '../answers/Refusal';
import { forUsers } from '../answers/Route';
import { baseVersion, deleteQuery, itemId } from '../sync/versionedItems';
import type { ProjectShelf, StoredProject } from './projectShelf';
import { restorePictures } from './restorePictures';

export function projectRoutes(projects: ProjectShelf) {
  async function upload(userId: string, id: string, json: string | Buffer, base: UploadBase) {
    const uploaded = await projects.upload(userId, id, json, base.version, base.checksum, base.lostVersions);
    const { version, checksum: newChecksum, ...revisions } = uploaded;
    return { project: { id, version, checksum: newChecksum }, ...revisions };
  }

  async function uploadWithPictures(userId: string, id: string, project: StoredProject, base: UploadBase) {
    const restored = restorePictures(project, projects.readBase(userId, id, base.version));
    return 'lacking' in restored ? restored : upload(userId, id, restored, base);
  }

  return [
    forUsers('GET /api/projects', {}, ({ user }) => jsonList('projects', projects.all(user.id))),
    forUsers(
      'POST /api/projects/list',
      { body: knownVersions, bodySize: knownVersionsSize },
      ({ user, body: { versions, unsent, withoutContent } }) => {
        const unknown = projects.unknown(user.id, versions);
        return withoutContent
          ? { unknown, projects: projects.list(user.id) }
          : jsonList('projects', projects.all(user.id, versions, unsent), { unknown });
      },
    ),
    // Whoever misses a project in the list asks whether it was deleted. It may also have come since.
    forUsers(
      'POST /api/projects/unknown',
      { body: knownStates, bodySize: knownVersionsSize },
      ({ user, body: { states } }) => ({
        unknown: projects.unknownStates(user.id, states),
        present: Object.keys(states).filter((id) => projects.kindOf(user.id, id)),
      }),
    ),
    forUsers('GET /api/projects/:id', { query: knownCopy }, ({ user, id, query: { known, unsent } }) => {
      const project = projects.entry(user.id, id, known, unsent);
      if (!project) throw new Refusal(404, 'Проекта больше нет в облаке.');
      return jsonField('project', project);
    }),
    forUsers('PUT /api/projects/:id', { body: uploadSchema, isLarge: true }, ({ user, id, body }) => {
      const project = 'project' in body ? body.project : body.projectWithReferences;
      if (project.id !== id) throw new Refusal(400, unreadableRequest);
      return 'project' in body
        ? upload(user.id, id, JSON.stringify(project), body)
        : uploadWithPictures(user.id, id, project, body);
    }),
    forUsers(
      'DELETE /api/projects/:id',
      { query: deleteQuery.extend({ checksum: z.string().optional() }) },
      ({ user, id, query }) => projects.remove(user.id, id, query.version, query.checksum),
    ),
  ];
}

const projectForm = z.object({ id: itemId, title: z.string(), updatedAt: z.string(), layers: z.array(z.unknown()) });

/** What a device has already, as versions by the projects' ids: many more than an address could carry. */
const knownVersions = z.object({
  versions: z.record(z.string(), z.int()),
  unsent: z.record(z.string(), z.string()).optional(),
  /** Whoever asks one by one for what they lack wants none here. Earlier pages don't, and get it. */
  withoutContent: z.boolean().optional(),
});

const knownStates = z.object({ states: z.record(z.string(), z.object({ version: z.int(), checksum: z.string() })) });

/** What the device has of one project: the version that it comes from, and the checksum of what it holds now. */
const knownCopy = z.object({ known: z.coerce.number().int().optional(), unsent: z.string().optional() });

/** Bytes: some 20,000 projects. Each is looked up, and everybody waits meanwhile. */
const knownVersionsSize = 1024 * 1024;

// The project itself passes through, not a copy: devices compare its text, in which the order of the fields counts.
const sentProject = z.custom<StoredProject>((value) => projectForm.safeParse(value).success);

const uploadBase = z.object({
  version: baseVersion,
  checksum: z.string().optional(),
  /** Those between that version and this one which the device had from here before the data came back from a backup. */
  lostVersions: z.array(z.string().max(100)).optional(),
});

const wholeUpload = uploadBase.extend({ project: sentProject });

type UploadBase = z.infer<typeof uploadBase>;

/** References stand in place of the pictures that the version has from which this one was made. */
const shortUpload = uploadBase.extend({ projectWithReferences: sentProject });

const uploadSchema = z.union([wholeUpload, shortUpload]);
