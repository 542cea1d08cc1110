import { jsonFileText } from '../files/jsonFileText';
import { saveBlob } from './saveBlob';

/** Saves a record as a file that people can read and change. */
export function saveJson(record: object, fileName: string): Promise<unknown> {
  return saveBlob(new Blob([jsonFileText(record)], { type: 'application/json' }), fileName);
}
