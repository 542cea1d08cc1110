import { forbiddenKeyNames, isPlainRecord } from '../checks/plainRecords';
import { sharedLimits } from '../checks/sharedLimits';
import { isPicture } from './pictureReferences';

/**
 * A copy of the document in which every picture, inline or as a reference, is what `replace` gives for it.
 * What holds none stays the very same object.
 */
export function replacePictures<Document>(document: Document, replace: (text: string) => string): Document {
  let values = 0;

  function replaced(value: unknown, depth: number): unknown {
    values++;
    if (values > mostValues || depth > deepest) throw new Error('Shared media document exceeds traversal limits');
    if (Array.isArray(value)) return replacedList(value, depth);
    return isPlainRecord(value) ? replacedRecord(value, depth) : value;
  }

  function replacedList(list: readonly unknown[], depth: number): readonly unknown[] {
    let copy: unknown[] | undefined;
    for (let k = 0; k < list.length; k++) {
      const changed = replaced(list[k], depth + 1);
      if (changed === list[k]) continue;
      copy ??= [...list];
      copy[k] = changed;
    }
    return copy ?? list;
  }

  function replacedRecord(record: Readonly<Record<string, unknown>>, depth: number): unknown {
    let copy: Record<string, unknown> | undefined;
    for (const key of Object.keys(record)) {
      if (forbiddenKeyNames.has(key)) throw new Error('Unsafe media document key');
      const value = record[key];
      const changed = isPicture(key, value) ? replace(value) : replaced(value, depth + 1);
      if (changed === value) continue;
      copy ??= { ...record };
      copy[key] = changed;
    }
    return copy ?? record;
  }

  return replaced(document, 0) as Document; // only texts became other texts
}

/** As much as a step may bring, or a project could be made that never opens again. */
const { values: mostValues, levels: deepest } = sharedLimits.operation;
