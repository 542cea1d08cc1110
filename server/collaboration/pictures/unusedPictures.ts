import { mediaReferencesIn } from '#collaboration/document';
import { unpackText } from '../../answers/packedText';
import type { Database } from '../../database/openDatabase';

export interface UnusedPictures {
  /** Removes what neither the project shows, which has the pictures `hashes`, nor anything that was kept of it, and what nobody has used since `before`. */
  drop(roomId: string, hashes: readonly string[], before: number): void;
  /** The pictures that the project has as it lies on the disk. Looking takes a while. */
  shown(roomId: string): readonly string[];
}

export function createUnusedPictures(database: Database): UnusedPictures {
  const drop = database.prepare<[object]>(`
    DELETE FROM roomPictures WHERE roomId = @roomId AND usedAt < @before
      AND sha256 NOT IN (SELECT value FROM json_each(@hashes))
      AND sha256 NOT IN (SELECT value FROM roomCheckpoints, json_each(pictures) WHERE roomId = @roomId)
      AND sha256 NOT IN (SELECT value FROM roomVariants, json_each(pictures) WHERE roomId = @roomId)`);
  const readSnapshot = database.prepare<[string], Buffer>('SELECT project FROM roomSnapshots WHERE roomId = ?').pluck();
  const readChanges = database
    .prepare<[string], string>('SELECT changes FROM roomOperations WHERE roomId = ? AND changes IS NOT NULL')
    .pluck();

  return {
    drop: (roomId, hashes, before) => void drop.run({ roomId, before, hashes: JSON.stringify(hashes) }),
    shown(roomId) {
      const snapshot = readSnapshot.get(roomId);
      const texts = [...(snapshot ? [unpackText(snapshot)] : []), ...readChanges.all(roomId)];
      return [...new Set(texts.flatMap(mediaReferencesIn))];
    },
  };
}
