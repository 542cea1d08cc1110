import { createHash } from 'node:crypto';
import { mediaHashOf, mediaReference, pictureLimits, replacePictures } from '#collaboration/document';
import { giveBackDisk } from '../../answers/currentVisit';
import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';
import type { SharedSpace } from '../projects/sharedSpace';
import type { UnusedPictures } from './unusedPictures';

/** What the server knows of a picture. */
export interface PictureCard {
  sha256: string;
  mime: string;
  /** Bytes. */
  size: number;
}

export interface PictureStore {
  find(roomId: string, sha256: string): PictureCard | undefined;
  bytes(roomId: string, sha256: string): Buffer | undefined;
  /** Takes a picture that the user has brought, ahead of the change that shows it. Its parts were counted as they came. */
  add(roomId: string, userId: string, picture: PictureCard, bytes: Buffer): void;
  /** Tells that somebody needs it, so that it stays for at least another day. */
  touch(roomId: string, sha256: string): void;
  /** The document with references in place of its pictures, which are stored, and the hashes of all of them. */
  withReferences<Document>(roomId: string, document: Document): { document: Document; hashes: string[] };
  /** The document with its pictures inside again. */
  withPictures<Document>(roomId: string, document: Document): Document;
  /** Removes what nobody needs any more: neither the project, which has the pictures `hashes`, nor what was kept of it. */
  dropUnused(roomId: string, hashes: string[]): void;
}

const dayMs = 24 * 60 * 60 * 1000;

/** Bytes of pictures that a user may have brought to all projects without showing them; the oldest go first. */
const mostAwaited = 4 * pictureLimits.document;

/** The pictures of shared projects, each once, under the hash of its bytes. */
export function createPictureStore(database: Database, space: SharedSpace, unused: UnusedPictures): PictureStore {
  const find = database.prepare<[string, string], PictureCard>(
    'SELECT sha256, mime, size FROM roomPictures WHERE roomId = ? AND sha256 = ?',
  );
  const read = database.prepare<[string, string], { mime: string; bytes: Buffer }>(
    'SELECT mime, bytes FROM roomPictures WHERE roomId = ? AND sha256 = ?',
  );
  const add = database.prepare(`
    INSERT INTO roomPictures (roomId, sha256, mime, size, usedAt, bytes, awaitedFrom) VALUES (?, ?, ?, ?, ?, ?, ?)
    ON CONFLICT DO UPDATE SET usedAt = excluded.usedAt`);
  const show = database.prepare(
    'UPDATE roomPictures SET usedAt = ?, awaitedFrom = NULL WHERE roomId = ? AND sha256 = ?',
  );
  const dropAwaited = database
    .prepare<[string], number>(`
    DELETE FROM roomPictures WHERE rowid IN (
      SELECT id FROM (
        SELECT rowid AS id, sum(size) OVER (ORDER BY rowid DESC) AS total FROM roomPictures WHERE awaitedFrom = ?)
      WHERE total > ${mostAwaited}) RETURNING size`)
    .pluck();
  const touch = database.prepare('UPDATE roomPictures SET usedAt = ? WHERE roomId = ? AND sha256 = ?');

  /** Whatever wouldn't come back as the very same text stays where it is. */
  function storedReference(roomId: string, text: string): string {
    const known = mediaHashOf(text);
    if (known) {
      show.run(Date.now(), roomId, known);
      return text;
    }
    const data = text.slice(text.indexOf(',') + 1);
    const bytes = Buffer.from(data, 'base64');
    if (!bytes.length || bytes.length > pictureLimits.picture || bytes.toString('base64') !== data) return text;
    const sha256 = createHash('sha256').update(bytes).digest('hex');
    const mime = text.slice('data:'.length, text.indexOf(';'));
    if (find.get(roomId, sha256)) show.run(Date.now(), roomId, sha256);
    else {
      space.check(roomId, bytes.length);
      add.run(roomId, sha256, mime, bytes.length, Date.now(), bytes, null);
    }
    return mediaReference(sha256);
  }

  return {
    find: (roomId, sha256) => find.get(roomId, sha256),
    bytes: (roomId, sha256) => read.get(roomId, sha256)?.bytes,
    add(roomId, userId, { sha256, mime, size }, bytes) {
      space.makeSpace(roomId, size, 0);
      add.run(roomId, sha256, mime, size, Date.now(), bytes, userId);
      for (const dropped of dropAwaited.all(userId)) giveBackDisk(userId, dropped);
    },
    touch: (roomId, sha256) => void touch.run(Date.now(), roomId, sha256),
    withReferences(roomId, document) {
      const references = new Map<string, string>();
      const rewritten = replacePictures(document, (text) => {
        const reference = references.get(text) ?? storedReference(roomId, text);
        references.set(text, reference);
        return reference;
      });
      const hashes = [...references.values()].flatMap((text) => mediaHashOf(text) ?? []);
      return { document: rewritten, hashes };
    },
    withPictures(roomId, document) {
      // The same picture may stand in thousands of places, and must not take its memory in each.
      const texts = new Map<string, string>();
      let size = 0;
      return replacePictures(document, (text) => {
        const hash = mediaHashOf(text);
        if (!hash) return text;
        const known = texts.get(hash);
        if (known) return known;
        const picture = read.get(roomId, hash);
        if (!picture) throw new Refusal(400, 'Изображения ещё нет на сервере. Повторите действие.');
        size += picture.bytes.length;
        if (size > pictureLimits.document) throw new Refusal(413, 'В одном изменении слишком много изображений.');
        const inline = `data:${picture.mime};base64,${picture.bytes.toString('base64')}`;
        texts.set(hash, inline);
        return inline;
      });
    },
    dropUnused: (roomId, hashes) => unused.drop(roomId, hashes, Date.now() - dayMs),
  };
}
