/*
 * Lists, reads, publishes, saves and withdraws UI kits, with the shared publications doing the
 * storing. What is published goes through parsing, a check of how long its components take to
 * draw, and the cleaning of its design's photos, before kit and design are stored together as one
 * JSON text. Reading unpacks that text again and answers with the kit or with the design's bytes.
 * The lists need none of it, since the count of components and the design's size and hash are kept
 * as details.
 */
import { z } from 'zod';
import { paintTooMuchTogether } from '#animation/document';
import { base64ToBytes } from '#basics';
import { checkFigFile, withPlainPictures } from '#design/formats';
import {
  isFigFileName,
  maxCloudDesignBytes,
  parseUiKit,
  type UiKit,
  type UiKitDesignFile,
  uiKitLimits,
} from '#design/host';
import { inPieces } from '../answers/currentVisit';
import { unpackText } from '../answers/packedText';
import { Refusal } from '../answers/Refusal';
import { forEveryone, forUsers } from '../answers/Route';
import { readOrRefuse } from '../answers/readOrRefuse';
import { typedLine, typedText } from '../answers/typedText';
import type { Publication } from '../community/Publication';
import { listQuery, type Publications, pageSize, savedSchema } from '../community/publications';
import { refuseSlowProject } from '../community/refuseSlowProject';
import { designDetails, type KitContent } from './KitContent';

/** UI kits that authors share, some with the design that they come from. */
export function kitRoutes(publications: Publications) {
  // The content is read by id alone, without regard to the viewer. So find has to come first,
  // although its result isn't used: it is the one step that gets the viewer and the kind.
  function readContent(viewerId: string, id: string): KitContent {
    publications.find(viewerId, kinds, id);
    const content = publications.content(id);
    if (!content) throw new Refusal(404, 'Публикация не найдена.');
    return JSON.parse(unpackText(content));
  }

  return [
    forEveryone('GET /api/kits', { query: listQuery }, async ({ viewerId, query }) => {
      // Asks for one kit more than a page holds. If it comes, there is another page, and slice
      // leaves it out of the answer.
      const found = await inPieces(publications.listKits(viewerId, { ...query, limit: pageSize + 1 }));
      return { kits: found.slice(0, pageSize).map(kitOf), hasMore: found.length > pageSize };
    }),
    forEveryone('GET /api/kits/:id', {}, ({ viewerId, id }) => ({ kit: readContent(viewerId, id).kit })),
    forEveryone('GET /api/kits/:id/design', {}, ({ viewerId, id }) => {
      const { design } = readContent(viewerId, id);
      if (!design) throw new Refusal(404, 'У этого набора нет файла дизайна.');
      return Buffer.from(design, 'base64');
    }),
    forUsers('POST /api/kits', { body: newKit, isLarge: true }, async ({ user, body }) => {
      const id = await publications.publish(user.id, async () => {
        // The body's kit is unknown to the schema, so this is where its form is checked.
        // Everything after it uses the parsed kit and not what was sent.
        const kit = readOrRefuse(() => parseUiKit(JSON.stringify(body.kit)));
        await inPieces(refuseSlowKit(kit));
        const { id: sourceId, name, description } = kit.metadata;
        const design = body.design && readDesign(body.design);
        // Without a design the field is left out altogether, here and in the details.
        const content: KitContent = { kit, ...(design && { design: design.base64 }) };
        return {
          kind: 'kit',
          sourceId,
          title: typedLine.parse(name),
          description: typedText.parse(description),
          details: {
            componentCount: kit.components.length,
            ...(design && { design: design.file }),
          },
          content: JSON.stringify(content),
        };
      });
      // Read again after publishing, because the new state may have to wait: then this is still
      // the earlier one, and "correction" tells of the other.
      const published = publications.find(user.id, kinds, id);
      return { publication: { ...kitOf(published), correction: published.correction } };
    }),
    forUsers('POST /api/kits/:id/save', { body: savedSchema }, ({ user, id, body }) => {
      publications.find(user.id, kinds, id);
      return { saved: publications.save(user.id, id, body.saved) };
    }),
    forUsers('DELETE /api/kits/:id', {}, ({ user, id }) => publications.withdraw(user.id, kinds, id)),
  ];
}

/** Its components play on the pages of others as works do, and many at a time. */
function* refuseSlowKit({ components }: UiKit): Generator<void, void> {
  const projects = components.map(({ project }) => project);
  for (const project of projects) {
    yield* refuseSlowProject(project);
    // A place to pause after each project, so that inPieces can divide the work on a kit with many
    // components.
    yield;
  }
  // Each project may pass alone and the kit still be too slow, so they are measured together as
  // well, by how many are shown side by side.
  if (paintTooMuchTogether(projects, uiKitLimits.sideBySide))
    throw new Refusal(
      400,
      'Компоненты набора вместе рисуются слишком долго, чтобы показать их другим. Уменьшите широкие линии или разделите набор.',
    );
}

const kinds: 'kit'[] = ['kit'];

/**
 * The details are spread into the answer, so whatever publishing puts there shows in the lists.
 */
function kitOf({ id, title: name, description, author, status, saved, saves, details }: Publication<'kit'>) {
  return { id, metadata: { name, description }, author, status, saved, saves, ...details };
}

/** A design as others get it, and what lists say of its file. */
function readDesign(sent: NonNullable<z.infer<typeof newKit>['design']>): { base64: string; file: UiKitDesignFile } {
  const given = Buffer.from(sent.base64, 'base64');
  // Must come before the pictures are touched, so that a broken file is refused instead of being
  // worked on.
  readOrRefuse(() => checkFigFile(given));
  const bytes = Buffer.from(withPlainPictures(given));
  // The schema has measured only the file that was sent. Packed anew, it can be larger, so the
  // limit is checked again. Size and hash are also taken from these bytes, as they are the ones
  // that others get.
  if (bytes.length > maxCloudDesignBytes) throw new Refusal(400, attachFigFile);
  return { base64: bytes.toString('base64'), file: { filename: sent.filename, ...designDetails(bytes) } };
}

const attachFigFile = 'Прикрепите файл .fig размером до 6 МиБ.';

const newKit = z.object({
  kit: z.unknown(),
  design: z
    .object({
      filename: z.string().refine(isFigFileName, attachFigFile),
      base64: z.string().refine((text) => base64ToBytes(text, maxCloudDesignBytes), attachFigFile),
    })
    .optional(),
});
