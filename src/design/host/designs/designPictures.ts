import type { DBSchema } from 'idb';
import { connectDatabase } from '#platform';
import { designRecordKey } from './designRecordKey';

interface PictureSchema extends DBSchema {
  pictures: { key: string; value: Uint8Array };
}

type PictureSource = '' | 'cloud';

/** What a design looks like, as a PNG for lists: on this device, or as the cloud had it last. Lists do without one that can’t be read. */
export async function getDesignPicture(
  id: string,
  scope: string,
  from: PictureSource = '',
): Promise<Uint8Array | undefined> {
  try {
    return await (await openPictures()).get('pictures', designRecordKey(scope, id) + from);
  } catch (failure) {
    console.warn('The picture of a design was not read:', failure);
    return undefined;
  }
}

/** Keeps the picture of a design, or none. It can be made again, so nobody needs to hear that there was no room for it. The cloud's goes with any other. */
export async function keepDesignPicture(
  id: string,
  scope: string,
  picture?: Uint8Array,
  from: PictureSource = '',
): Promise<void> {
  const key = designRecordKey(scope, id);
  try {
    const { store, done } = (await openPictures()).transaction('pictures', 'readwrite');
    if (!from) store.delete(IDBKeyRange.bound(key, `${key}cloud`));
    if (picture) store.put(picture, key + from);
    await done;
  } catch (failure) {
    console.warn('The picture of a design was not kept:', failure);
  }
}

/** Saves a new design with its picture, which lists look for as soon as they hear of the design. A design that finds no room leaves none. */
export async function saveWithPicture<Result>(
  id: string,
  scope: string,
  picture: Uint8Array | undefined,
  save: () => Promise<Result>,
): Promise<Result> {
  await keepDesignPicture(id, scope, picture);
  try {
    return await save();
  } catch (failure) {
    await keepDesignPicture(id, scope);
    throw failure;
  }
}

const openPictures = connectDatabase<PictureSchema>('frestovane-design-pictures', 1, (database) => {
  database.createObjectStore('pictures');
});
