import { z } from 'zod';
import type { AnimationProject } from '#animation/document';
import { askThrough } from '#platform';
import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';
import { newestCopies } from './newestCopies';
import { designFile, projectFile, type WorkFile } from './WorkFile';

/** One of the user's works, wherever it lies. */
export interface OwnWork {
  /** Absent while only the cloud knows it. */
  title?: string | undefined;
  /** Gives nothing when the work was deleted meanwhile. */
  read(): Promise<WorkFile | undefined>;
}

/** Everything that the user has made: animations, designs, and shared projects of their own. Without the cloud it is what this device has. */
export async function listOwnWorks(
  studio: Studio,
  context: AccountContext,
): Promise<{ works: OwnWork[]; isCloudMissing: boolean }> {
  let isCloudMissing = false;
  const askCloud: AskCloud = async (question) => {
    if (!context.user) return [];
    try {
      const answer = await question(context.user.id);
      // What has just been sent from here would pass for something newer.
      await studio.library.waitForUploads();
      return answer;
    } catch (failure) {
      console.warn('The backup has what is on this device:', failure);
      isCloudMissing = true;
      return [];
    }
  };
  const works = await Promise.all([animations, designs, sharedProjects].map((list) => list(studio, context, askCloud)));
  return { works: works.flat(), isCloudMissing };
}

/** Gives nothing where the cloud can't be reached, or nobody is signed in. */
type AskCloud = <Listed>(question: (userId: string) => Promise<Listed[]>) => Promise<Listed[]>;

async function animations({ services }: Studio, { scope }: AccountContext, askCloud: AskCloud): Promise<OwnWork[]> {
  const { device, server } = services;
  const listed = await askCloud(async (userId) => {
    const { projects } = projectList.parse(await server.listCloudProjects(userId, {}));
    return projects.map((project) => ({ ...project, userId }));
  });
  const summaries = await device.listProjectSummaries(scope);
  const newest = newestCopies(summaries, listed);
  // What is damaged here comes from the cloud where it can, and is missing otherwise.
  const damaged = device.damagedProjects(scope).filter(({ id }) => !listed.some((project) => project.id === id));
  return [
    ...[...newest.here, ...damaged.map(({ id }) => ({ id, title: undefined }))].map(({ id, title }) => ({
      title,
      async read() {
        const record = await device.readLocalProject(id, scope);
        return record && projectFile(record.project);
      },
    })),
    ...newest.cloud.map(({ id, project, userId }) => ({
      title: summaries.find((known) => known.id === id)?.title,
      read: async () =>
        projectFile(project ?? projectAnswer.parse(await server.getCloudProject(id, userId)).project.project),
    })),
  ];
}

async function designs({ rooms }: Studio, { scope }: AccountContext, askCloud: AskCloud): Promise<OwnWork[]> {
  const library = await rooms.load('designLibrary');
  const listed = await askCloud(async (userId) => {
    const { designs } = await library.fetchDesignList(undefined, userId);
    return designs.map((design) => ({ ...design, userId }));
  });
  const newest = newestCopies(await library.listDesigns(scope), listed);
  return [
    ...newest.here.map(({ id, title }) => ({
      title,
      async read() {
        const record = await library.getDesign(id, scope);
        return record && designFile(record.document);
      },
    })),
    ...newest.cloud.map(({ id, title, userId }) => ({
      title,
      read: async () => designFile((await library.downloadDesign(id, undefined, userId)).document),
    })),
  ];
}

async function sharedProjects(studio: Studio, { origin }: AccountContext, askCloud: AskCloud): Promise<OwnWork[]> {
  const { server } = studio.services;
  const listed = await askCloud(async (userId) =>
    (await server.listOwnSharedProjects()).map((project) => ({ ...project, userId })),
  );
  return listed.map(({ id: roomId, title, userId }) => ({
    title,
    async read() {
      const { downloadSharedMedia } = await studio.rooms.load('collaboration');
      const { room } = await askThrough(server.fetchApi)('GET /api/collaboration/projects/:roomId', { roomId });
      const media = { roomId, cacheScope: `${origin}:${userId}`, request: server.fetchApi };
      return projectFile(await downloadSharedMedia(room.project, media));
    },
  }));
}

const project = z.custom<AnimationProject>((value) => Array.isArray(Object(value).layers));

/** Older servers send the projects themselves with their list. */
const projectList = z.object({
  projects: z.array(z.object({ id: z.string(), version: z.int(), project: project.optional() })),
});

const projectAnswer = z.object({ project: z.object({ project }) });
