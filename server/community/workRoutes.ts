import { z } from 'zod';
import {
  type AnimationProject,
  duplicateProject,
  inStrictForm,
  listAllLayers,
  parseProjectSchema,
  validatePreservedSvg,
} from '#animation/document';
import { generateId } from '#basics';
import { inPieces } from '../answers/currentVisit';
import { type JsonPieces, jsonField, jsonList, jsonWith } from '../answers/JsonPieces';
import { type PackedJson, unpack } from '../answers/packedText';
import { changeAroundPictures } from '../answers/picturesIn';
import { Refusal } from '../answers/Refusal';
import { forEveryone, forUsers } from '../answers/Route';
import { isSeen, typedLine, typedText } from '../answers/typedText';
import type { ProjectShelf } from '../projects/projectShelf';
import { itemId } from '../sync/versionedItems';
import type { Publication } from './Publication';
import { type ListFilter, type Publications, savedSchema } from './publications';
import { refuseSlowProject } from './refuseSlowProject';
import type { Statistics } from './statistics';

/** Works are projects that their authors show in the feed, for others to copy. */
export function workRoutes(
  publications: Publications,
  projects: ProjectShelf,
  sharedProjectFor: (userId: string, roomId: string) => AnimationProject | undefined,
  statistics: Statistics,
) {
  /** The works, each with its project. */
  function* withProjects(
    works: Publication<'work'>[],
  ): Generator<JsonPieces<ReturnType<typeof workOf> & { project: AnimationProject }>> {
    for (const work of works) {
      const project: PackedJson<AnimationProject> | undefined = publications.content(work.id);
      if (project) yield jsonWith(workOf(work), 'project', project);
    }
  }

  function workAnswer(viewerId: string, id: string) {
    const [work] = withProjects([publications.find(viewerId, ['work'], id)]);
    return jsonField('work', work);
  }

  /** The viewer's own or saved works that follow, as many as a page takes at once. */
  function worksPart(viewerId: string, filter: Pick<ListFilter, 'view' | 'search' | 'before'>) {
    const works = publications.list(viewerId, 'work', { ...filter, limit: partLength + 1 });
    const part = leadingWorks(works.slice(0, partLength));
    const nextCursor = part.length < works.length ? String(part.at(-1)?.number) : null;
    return jsonList('works', withProjects(part), { nextCursor });
  }

  /** The same of everybody's works. What is published meanwhile changes nothing about those that follow. */
  function everybodysPart(viewerId: string, search: string, { before, skipped }: z.infer<typeof searchCursor>) {
    const found = publications.list(viewerId, 'work', { view: 'all', search, before, limit: mostRecentWorks + 1 });
    const recent = found.slice(0, mostRecentWorks);
    const part = leadingWorks(inTurn(recent).slice(skipped, skipped + mostWorks));
    const end = skipped + part.length;
    const more: { nextCursor?: string } = {};
    if (end < recent.length) more.nextCursor = `${recent[0].number + 1}-${end}`;
    else if (recent.length < found.length) more.nextCursor = String(recent.at(-1)?.number);
    return jsonList('works', withProjects(part.sort((a, b) => b.number - a.number)), more);
  }

  return [
    forEveryone('GET /api/community', { query: searchQuery }, ({ viewerId, query: { view, search, cursor } }) =>
      view === 'mine'
        ? worksPart(viewerId, { view, search, before: cursor.before })
        : everybodysPart(viewerId, search, cursor),
    ),
    forEveryone('GET /api/feed', { query: feedQuery }, ({ viewerId, query: { cursor, limit, ...filter } }) => {
      const works = publications.list(viewerId, 'work', { ...filter, before: cursor, limit: limit + 1 });
      const items = works.slice(0, limit);
      const last = items.at(-1);
      return { items: items.map(workOf), nextCursor: last && works.length > limit ? String(last.number) : null };
    }),
    forEveryone('GET /api/community/:id', {}, ({ viewerId, id }) => workAnswer(viewerId, id)),
    forUsers('GET /api/saved', { query: savedQuery }, ({ user, query: { cursor } }) =>
      worksPart(user.id, { view: 'saved', before: cursor }),
    ),

    forUsers('POST /api/community', { body: newWork }, async ({ user, body: { projectId, title, description } }) => {
      const id = await publications.publish(user.id, async () => {
        const text = projects.read(user.id, projectId);
        const source = text ? JSON.parse(text) : sharedProjectFor(user.id, projectId);
        if (!source) throw new Refusal(404, 'Проекта ещё нет в облаке. Сохраните его и повторите.');
        const project = publishableProject({ ...source, title });
        await inPieces(refuseSlowProject(project));
        const { width, height, fps, duration, layers } = project;
        return {
          kind: 'work',
          sourceId: projectId,
          title,
          description,
          details: { width, height, fps, duration, layerCount: layers.length },
          content: JSON.stringify(project),
        };
      });
      return workAnswer(user.id, id);
    }),
    // Publishing that project again takes this work's place, also for those who saved it.
    forUsers('GET /api/community/published/:id', {}, ({ user, id: projectId }) => {
      const id = publications.idOfSource(user.id, 'work', projectId);
      if (!id) return { title: null };
      const { title, description } = publications.find(user.id, ['work'], id);
      return { title, description };
    }),
    forUsers('DELETE /api/community/:id', {}, ({ user, id }) => publications.withdraw(user.id, ['work'], id)),
    forUsers('POST /api/community/:id/save', { body: savedSchema }, ({ user, id, body }) => {
      publications.find(user.id, ['work'], id);
      return { saved: publications.save(user.id, id, body.saved) };
    }),
    forUsers('POST /api/community/:id/fork', { body: newCopy }, async ({ user, id, body }) => {
      const work = publications.find(user.id, ['work'], id);
      const content = publications.content(id);
      const copyId = body.id ?? generateId();
      const copy = changeAroundPictures(content ? unpack(content) : Buffer.alloc(0), (text) =>
        JSON.stringify({ ...duplicateProject(JSON.parse(text), work.title), id: copyId }),
      );
      await projects.upload(user.id, copyId, copy).catch((failure) => {
        // The same request comes again when its answer was lost.
        if (!projects.entry(user.id, copyId)) throw failure;
      });
      if (body.analyticsConsent) statistics.count(work, 'install', user.id);
      const entry = projects.entry(user.id, copyId);
      return entry && jsonField('project', entry);
    }),
  ];
}

/** How many works a part of everybody's has at most: each comes with its whole project. */
const mostWorks = 60;

/** So many of the newest are put in their order together. */
const mostRecentWorks = 600;

/** Own and saved works come in parts of this length. */
const partLength = 24;

/** Bytes that the projects of one answer may take up, so that a phone has it in a few seconds. Only a single work may be larger. */
const mostBytes = 4_000_000;

/** The first works for which there is room, and at least one. */
function leadingWorks(works: Publication<'work'>[]): Publication<'work'>[] {
  let bytes = 0;
  const end = works.findIndex(({ byteLength }, k) => {
    bytes += byteLength;
    return k > 0 && bytes > mostBytes;
  });
  return end < 0 ? works : works.slice(0, end);
}

/**
 * The works in the order in which a page gets them, the newest first among equals. Each author's newest come before their others, so that
 * nobody pushes all others away; and of as many as a part may have, the smallest come first, so that nobody waits for a few huge ones.
 */
function inTurn(works: Publication<'work'>[]): Publication<'work'>[] {
  const counts = new Map<string, number>();
  const turns = works.map((work) => {
    const place = counts.get(work.author.id) ?? 0;
    counts.set(work.author.id, place + 1);
    return { work, place };
  });
  return turns
    .sort((a, b) => a.place - b.place)
    .map(({ work }, k) => ({ work, part: Math.floor(k / mostWorks) }))
    .sort((a, b) => a.part - b.part || a.work.byteLength - b.work.byteLength)
    .map(({ work }) => work);
}

function workOf(work: Publication<'work'>) {
  const { id, title, description, author, status, correction, saved, saves, mayWithdraw, details } = work;
  return { id, title, description, author, status, correction, ...details, saved, saves, mayWithdraw };
}

/** Others will open it: what their studio may not know stays behind, and what is wrong isn't published. */
function publishableProject(value: unknown): AnimationProject {
  let project: AnimationProject;
  try {
    // The full check goes on to find everything that is wrong; here the first artwork that takes too long ends it.
    for (const { svg } of listAllLayers(value as AnimationProject)) if (svg) validatePreservedSvg(svg);
    project = parseProjectSchema(inStrictForm(value));
  } catch {
    throw new Refusal(400, 'В проекте есть данные, которые студия не может показать другим.');
  }
  if (!project.layers.length) throw new Refusal(400, 'Сначала добавьте в проект фигуру или изображение.');
  return project;
}

const searchText = z.string().max(200).default('');

const staleCursor = () => new Refusal(400, 'Указатель ленты устарел. Обновите список.', 'stale-cursor');

const cursor = z
  .string()
  .transform((text) => {
    if (!/^\d{1,15}$/.test(text)) throw staleCursor();
    return Number(text);
  })
  .default(Number.MAX_SAFE_INTEGER);

/** Only works below a number follow, and of these not those that have come already: "NUMBER" or "NUMBER-SKIPPED". */
const searchCursor = z
  .string()
  .transform((text) => {
    const [, before, skipped = 0] = /^(\d{1,15})(?:-(\d{1,3}))?$/.exec(text) ?? [];
    if (!before) throw staleCursor();
    return { before: Number(before), skipped: Number(skipped) };
  })
  .default({ before: Number.MAX_SAFE_INTEGER, skipped: 0 });

const searchQuery = z.object({
  search: searchText,
  view: z.enum(['all', 'mine']).default('all'),
  cursor: searchCursor,
});

const savedQuery = z.object({ cursor });

const feedQuery = z.object({
  search: searchText,
  view: z.enum(['all', 'saved']).default('all'),
  cursor,
  limit: z.coerce.number().int().min(0).max(50).default(6),
});

const newWork = z.object({
  projectId: z.string(),
  title: typedLine
    .refine(isSeen, 'Назовите шаблон.')
    .pipe(z.string().max(100, 'Название может быть не длиннее 100 символов.')),
  description: typedText.pipe(z.string().max(1000, 'Описание может быть не длиннее 1000 символов.')),
});

/** Pages choose the copy's id, so that a request that comes twice makes one copy. */
const newCopy = z.object({ analyticsConsent: z.boolean(), id: itemId.optional() });
