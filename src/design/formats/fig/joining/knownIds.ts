import type { SceneGraph } from '#design/scene';
import { idKey, type KnownIds } from '../assembly/addNode';
import { originNodeOf } from '../writing/identity/instanceAddresses';
import { designOfFile } from './designsOfFiles';

/** The ids of all layers of the open design, for reading a newer version of its last file with the same ones. Nothing for any other design than that. */
export function knownIdsOf(file: Uint8Array, open: SceneGraph): KnownIds | undefined {
  const known = designOfFile(file);
  if (!known?.changed(open)) return undefined;
  const names = new Map(Array.from(known.recordOwners, ([name, id]) => [id, name]));
  const ids = new Map([['', open.rootId]]);
  for (const { id, parentId } of open.getAllNodes()) {
    const origin = originNodeOf(open, id);
    const [own, copied] = [names.get(id), origin === id ? undefined : names.get(origin ?? '')];
    // A slot that an instance has filled is called both ways.
    if (own !== undefined) ids.set(idKey(own), id);
    if (copied !== undefined) ids.set(idKey(copied, parentId), id);
  }
  return ids;
}
