import { saveBlob } from './saveBlob';

/** Saves a record as a file that people can read and change. */
export function saveJson(record: object, fileName: string): Promise<unknown> {
  return saveBlob(new Blob([JSON.stringify(record, null, 2)], { type: 'application/json' }), fileName);
}
