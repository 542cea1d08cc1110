/*
 * Answers requests to list, read, publish, withdraw and save plugins and add-on packs, with
 * `publications` as the store behind all of them. On publishing, the sent package goes through its
 * parser, and what the parser returns is stored, together with the few fields that lists show.
 * Plugins also get an age policy tied to a digest of their content and creators, and it is carried
 * over only while that digest stays the same. Every answer about a publication passes through
 * `packageOf`, which gives it its outward form.
 */
import { createHash } from 'node:crypto';
import { z } from 'zod';
import { parseAddonPack } from '#extensions/addons';
import { parsePluginManifest } from '#extensions/plugins';
import { telegramName } from '../accounts/profileRoutes';
import { jsonWith } from '../answers/JsonPieces';
import { Refusal } from '../answers/Refusal';
import { forEveryone, forUsers } from '../answers/Route';
import { readOrRefuse } from '../answers/readOrRefuse';
import { isSeen, typedLine, typedText } from '../answers/typedText';
import type { AgePolicy, PackageDetails, Publication } from '../community/Publication';
import { listQuery, type Publications, pageSize, savedSchema } from '../community/publications';

type PackageKind = 'extension' | 'addon';

/** Plugins and add-on packs that authors share. */
export function packageRoutes(publications: Publications) {
  /** What was said of the package when the author published it before. */
  function earlierDetails(authorId: string, kind: PackageKind, sourceId: string): Partial<PackageDetails> {
    // The author, the kind and the package's own id together identify an earlier publication. A
    // first publication has none, and the empty object lets callers read its fields as undefined.
    const id = publications.idOfSource(authorId, kind, sourceId);
    return id ? publications.find(authorId, [kind], id).details : {};
  }

  return [
    forEveryone('GET /api/packages', { query: packagesQuery }, ({ viewerId, query: { kind, ...filter } }) => {
      // Asks for one more than a page shows, to learn whether anything follows without counting.
      // With pages of 24, 25 found means 24 are sent and `hasMore` is true; 24 found means this
      // was the last page.
      const found = publications.list(viewerId, kind, { ...filter, limit: pageSize + 1 });
      return { packages: found.slice(0, pageSize).map(packageOf), hasMore: found.length > pageSize };
    }),
    forEveryone('GET /api/packages/:id', { query: ageQuery }, ({ viewerId, id, query: { age } }) => {
      // Comes first because it decides whether this viewer may see the publication; the content
      // below is fetched by id alone.
      const publication = publications.find(viewerId, packageKinds, id);
      const { agePolicy = null } = publication.details;
      // Packs have no policy and pass, and so does a request that names no age. With a minimum of
      // 18, age 16 is refused and 18 is let through.
      if (agePolicy && age !== undefined && age < agePolicy.minimumAge)
        throw new Refusal(403, 'Ваша возрастная группа не допускает запуск этого плагина.');
      // This is the JSON text stored at publishing. It joins the answer as `package` beside the
      // other fields.
      const content = publications.content(id);
      return content && jsonWith({ publication: packageOf(publication), agePolicy }, 'package', content);
    }),
    forEveryone('GET /api/plugins/:id', { query: ownedQuery }, ({ viewerId, id, query: { owned } }) => {
      // What a guest doesn't find isn't published.
      if (!owned) publications.find('', ['extension'], id);
      // With `owned` this is the only lookup, so an author reaches a plugin that still waits for
      // review. Without it the plugin has already passed the guest's lookup above.
      const publication = publications.find(viewerId, ['extension'], id);
      return { plugin: { ...publication.details.agePolicy, publication: packageOf(publication) } };
    }),
    forUsers(
      'POST /api/packages',
      { body: newPackage, isLarge: true },
      async ({ user, body: { kind, package: sent, ...body } }) => {
        // A refusal thrown while the package is read leaves this callback before it returns
        // anything to store.
        const id = await publications.publish(user.id, () => {
          const { card, content } = readPackage(kind, sent);
          const { id: sourceId, name, description, version } = card;
          // Must be read before the new details are returned, since creators and age policy both
          // build on it. An absent `creators` keeps the earlier names, while an empty list is an
          // answer of its own and removes them.
          const earlier = earlierDetails(user.id, kind, sourceId);
          // Creators whom the author doesn't mention this time stay named.
          const creators = body.creators ?? earlier.creators ?? [];
          // For a pack this is `false`, and spreading `false` below adds no field, so a pack's
          // details hold no `agePolicy`.
          const agePolicy = kind === 'extension' && { agePolicy: agePolicyOf(content, creators, earlier.agePolicy) };
          return {
            kind,
            sourceId,
            title: name,
            description,
            details: { version, creators, ...agePolicy },
            content: JSON.stringify(content),
          };
        });
        // Read back from the store, so the answer shows the status and counts that the publication
        // has now.
        return { publication: packageOf(publications.find(user.id, packageKinds, id)) };
      },
    ),
    forUsers('DELETE /api/packages/:id', {}, ({ user, id }) => publications.withdraw(user.id, packageKinds, id)),
    forUsers('POST /api/packages/:id/save', { body: savedSchema }, ({ user, id, body }) => {
      // Throws for a publication that this user can't find, before anything is saved.
      publications.find(user.id, packageKinds, id);
      const saved = publications.save(user.id, id, body.saved);
      // Looked up again, because the number of saves found before the change is out of date by
      // now.
      return { saved, saves: publications.find(user.id, packageKinds, id).saves };
    }),
  ];
}

const packageKinds: PackageKind[] = ['extension', 'addon'];

/**
 * Turns a stored publication into what clients get: `title` becomes `name`, the entries of
 * `details` move up to the top level, and three internal fields are left out. Other fields pass
 * through, so a new field of `Publication` reaches clients unless it is taken out here.
 */
function packageOf(listed: Publication<PackageKind>) {
  const { title: name, details, number, byteLength, mayWithdraw, ...publication } = listed;
  return { ...publication, name, ...details };
}

/** A package as every device will read it, with what lists show of it. */
function readPackage(kind: PackageKind, sent: unknown) {
  // The parsers take text, as they would from a file, so the body that was already parsed is
  // written out again.
  const text = JSON.stringify(sent);
  const content = readOrRefuse(() => (kind === 'addon' ? parseAddonPack(text) : parsePluginManifest(text)));
  // A pack keeps its name, description and version under `metadata`, a plugin at its top level.
  // The presence of that key decides where to look.
  const card = cardSchema.safeParse('metadata' in content ? content.metadata : content);
  if (!card.success) throw new Refusal(400, 'Не удалось прочитать пакет. Проверьте его название, описание и версию.');
  return { content, card: card.data };
}

/** What a reviewer said of the very same package holds. The digest is of the text that devices make of it, with its fields in their own order. */
function agePolicyOf(content: unknown, creators: string[], earlier: AgePolicy | undefined): AgePolicy {
  // Devices compute the same digest, so neither the keys nor their order may change here alone.
  // The creators are part of it: naming another one gives a new digest even when the package is
  // unchanged.
  const text = JSON.stringify({ kind: 'extension', package: content, creators });
  const sha256 = createHash('sha256').update(text).digest('hex');
  // Say a reviewer lowered the age to 12. Publishing the identical package keeps 12; a new version
  // has another digest and starts at 18, unclassified, again.
  return earlier?.sha256 === sha256 ? earlier : { minimumAge: 18, classified: false, sha256 };
}

const label = z.string().refine(isSeen);

/** What lists show of a package. */
const cardSchema = z.object({
  id: z.string(),
  name: label.pipe(typedLine),
  description: label.pipe(typedText),
  version: label,
});

const kind = z.enum(['extension', 'addon']);

/**
 * `package` is left unchecked here because its form depends on `kind`; `readPackage` checks it.
 * `creators` is optional so that leaving it out can be told from an empty list.
 */
const newPackage = z.object({ kind, package: z.unknown(), creators: z.array(telegramName).max(8).optional() });

const packagesQuery = listQuery.extend({ kind });

/**
 * Only `owned=1` is accepted; another value fails the check and isn't taken as a no.
 */
const ownedQuery = z.object({ owned: z.literal('1').optional() });

/**
 * Values in an address are text, so `16` has to become a number before it can be compared with the
 * minimum age.
 */
const ageQuery = z.object({ age: z.coerce.number().optional() });
