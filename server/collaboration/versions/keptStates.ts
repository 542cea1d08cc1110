import {
  type AnimationProject,
  compositionAsProject,
  type Layer,
  storeCompositionView,
  timeOfLayers,
} from '#animation/document';
import { type VariantScope, variantHome, variantInPlace } from '#collaboration/document';
import { type PackedJson, unpackText } from '../../answers/packedText';
import type { Database } from '../../database/openDatabase';
import type { PictureStore } from '../pictures/pictureStore';

/** What a member has kept of a shared project under names of their own, each as a whole project: checkpoints, and variants in their places. */
export type KeptStates = (roomId: string, userId: string, project: AnimationProject) => Iterable<KeptState>;

interface KeptState {
  id: string;
  name: string;
  project: AnimationProject;
}

export function createKeptStates(database: Database, pictures: PictureStore): KeptStates {
  const listOwn = (source: string) =>
    database
      .prepare<[string, string], string>(`SELECT id FROM ${source} AND roomId = ? AND authorId = ? ORDER BY rowid`)
      .pluck();
  const listCheckpoints = listOwn('roomCheckpoints WHERE isAutomatic = 0');
  const listVariants = listOwn('roomVariants WHERE true');
  const readCheckpoint = database.prepare<[string], { name: string; project: PackedJson<AnimationProject> }>(
    'SELECT name, project FROM roomCheckpoints WHERE id = ?',
  );
  const readVariant = database.prepare<[string], { name: string; scope: string; savedLayer: PackedJson<Layer> }>(
    'SELECT name, scope, savedLayer FROM roomVariants WHERE id = ?',
  );

  // One by one, since each may be large.
  return function* (roomId, userId, project) {
    const unpacked = <Document>(packed: PackedJson<Document>): Document =>
      pictures.withPictures(roomId, JSON.parse(unpackText(packed)));
    for (const id of listCheckpoints.all(roomId, userId)) {
      const found = readCheckpoint.get(id);
      if (found) yield { id, name: found.name, project: unpacked(found.project) };
    }
    for (const id of listVariants.all(roomId, userId)) {
      const found = readVariant.get(id);
      if (found)
        yield {
          id,
          name: found.name,
          project: withVariant(project, JSON.parse(found.scope), unpacked(found.savedLayer)),
        };
    }
  };
}

/** The project with the variant in its place, and time enough for it there. One whose layer was deleted meanwhile has none, and stands alone. */
function withVariant(project: AnimationProject, scope: VariantScope, saved: Layer): AnimationProject {
  const home = variantHome(project, scope);
  const view = compositionAsProject(project, home);
  const longer = { ...view, duration: Math.max(view.duration, timeOfLayers([saved])) };
  return variantInPlace(storeCompositionView(project, longer, home), scope, saved) ?? { ...longer, layers: [saved] };
}
