import { z } from 'zod';
import { type AnimationProject, duplicateProject, hasSlowEffects, parseProjectSchema } from '#animation/document';
import { JsonPieces, jsonList, jsonWith } from '../answers/JsonPieces';
import { unpackText } from '../answers/packedText';
import { Refusal } from '../answers/Refusal';
import { forEveryone, forUsers, type Route } from '../answers/Route';
import type { ProjectShelf } from '../projects/projectShelf';
import { drawnSize } from './drawnSize';
import type { Publication } from './Publication';
import type { Publications } from './publications';
import type { Statistics } from './statistics';

/** Works are projects that their authors show in the feed, for others to copy. */
export function workRoutes(publications: Publications, projects: ProjectShelf, statistics: Statistics): Route[] {
  /** The works, each with its project. */
  function* withProjects(works: Publication<'work'>[]): Generator<JsonPieces> {
    for (const work of works) {
      const project = publications.content(work.id);
      if (project) yield jsonWith(workOf(work), 'project', project);
    }
  }

  function workAnswer(viewerId: string, id: string): JsonPieces {
    const [work] = withProjects([publications.find(viewerId, ['work'], id)]);
    return new JsonPieces(['{"work":', ...work.pieces, '}']);
  }

  return [
    forEveryone('GET /api/community', { query: searchQuery }, ({ viewerId, query: { search } }) => {
      const list = (view: 'all' | 'mine') => publications.list(viewerId, 'work', { view, search, limit: mostWorks });
      const works = new Map([...fittingWorks(list('all')), ...list('mine')].map((work) => [work.id, work]));
      return jsonList('works', withProjects([...works.values()].sort((a, b) => b.number - a.number)));
    }),
    forEveryone('GET /api/feed', { query: feedQuery }, ({ viewerId, query: { cursor, limit, ...filter } }) => {
      const works = publications.list(viewerId, 'work', { ...filter, before: cursor, limit: limit + 1 });
      const items = works.slice(0, limit);
      const last = items.at(-1);
      return { items: items.map(workOf), nextCursor: last && works.length > limit ? String(last.number) : null };
    }),
    forEveryone('GET /api/community/:id', {}, ({ viewerId, id }) => workAnswer(viewerId, id)),
    forUsers('GET /api/saved', {}, ({ user }) =>
      jsonList('works', withProjects(publications.list(user.id, 'work', { view: 'saved', limit: mostWorks }))),
    ),

    forUsers('POST /api/community', { body: newWork }, async ({ user, body: { projectId, title, description } }) => {
      const text = projects.read(user.id, projectId);
      if (!text) throw new Refusal(404, 'Проекта ещё нет в облаке. Сохраните его и повторите.');
      const project = publishableProject({ ...JSON.parse(text), title });
      const { width, height, fps, duration, layers } = project;
      const id = await publications.publish(user.id, {
        kind: 'work',
        sourceId: projectId,
        title,
        description,
        details: { width, height, fps, duration, layerCount: layers.length },
        content: JSON.stringify(project),
      });
      return workAnswer(user.id, id);
    }),
    forUsers('DELETE /api/community/:id', {}, ({ user, id }) => publications.withdraw(user.id, ['work'], id)),
    forUsers('POST /api/community/:id/save', {}, ({ user, id }) => {
      publications.find(user.id, ['work'], id);
      return { saved: publications.toggleSaved(user.id, id) };
    }),
    forUsers('POST /api/community/:id/fork', { body: forkConsent }, async ({ user, id, body }) => {
      const work = publications.find(user.id, ['work'], id);
      const content = publications.content(id);
      const project = duplicateProject(JSON.parse(content ? unpackText(content) : ''), work.title);
      const { version, checksum } = await projects.upload(user.id, project);
      if (body.analyticsConsent) statistics.count(work, 'install', user.id);
      return { project: { id: project.id, project, version, checksum } };
    }),
  ];
}

/** What a community page loads at once: each work comes with its whole project. */
const mostWorks = 60;

/** Bytes that the projects in it may take up; the viewer's own works come in any case. */
const mostBytes = 32_000_000;

/** Leaves out works for which there is no room left: a few huge ones would otherwise crash the page of everybody. The feed has them all. */
function fittingWorks(works: Publication<'work'>[]): Publication<'work'>[] {
  let room = mostBytes;
  return works.filter(({ byteLength }) => {
    const fits = byteLength <= room;
    if (fits) room -= byteLength;
    return fits;
  });
}

function workOf({ id, title, description, author, saved, saves, details }: Publication<'work'>) {
  return { id, title, description, author, ...details, saved, saves };
}

/** Others will open it: nothing gets through that the studio's strict check doesn't know. */
function publishableProject(value: unknown): AnimationProject {
  let project: AnimationProject;
  try {
    project = parseProjectSchema(value);
  } catch {
    throw new Refusal(400, 'В проекте есть данные, которые студия не может показать другим.');
  }
  if (!project.layers.length) throw new Refusal(400, 'Сначала добавьте в проект фигуру или изображение.');
  if (drawnSize(project) > mostDrawn)
    throw new Refusal(400, 'Проект слишком тяжёлый для показа другим. Уберите часть копий вложенных композиций.');
  if (hasSlowEffects(project))
    throw new Refusal(
      400,
      'Эффекты проекта рисуются слишком долго, чтобы показать его другим. Уменьшите их силу или масштаб слоёв либо выключите лишние.',
    );
  return project;
}

/** A small project can unfold into gigabytes, which freeze the page of everybody who sees it. A clip of the largest size may still show eight times. */
const mostDrawn = 64_000_000;

const searchText = z.string().max(200).default('');

const searchQuery = z.object({ search: searchText });

const feedQuery = z.object({
  search: searchText,
  view: z.enum(['all', 'saved']).default('all'),
  cursor: z
    .string()
    .transform((cursor) => {
      if (!/^\d{1,15}$/.test(cursor))
        throw new Refusal(400, 'Указатель ленты устарел. Обновите список.', 'stale-cursor');
      return Number(cursor);
    })
    .default(Number.MAX_SAFE_INTEGER),
  limit: z.coerce.number().int().min(0).max(50).default(6),
});

const newWork = z.object({
  projectId: z.string(),
  title: z.string().trim().min(1, 'Назовите шаблон.').max(100, 'Название может быть не длиннее 100 символов.'),
  description: z.string().trim().max(1000, 'Описание может быть не длиннее 1000 символов.'),
});

const forkConsent = z.object({ analyticsConsent: z.boolean() });
