import { partOf, type ValueEdit } from './ValueEdit';

/** The edits of a layer's list, such as its fills. `current` says what it holds at the moment of an edit. */
export function listEdit<Entry>(edit: ValueEdit<readonly Entry[]>, current: () => readonly Entry[]) {
  return {
    add: (entry: Entry) => edit.set([...current(), entry]),
    remove: (index: number) => edit.set(current().toSpliced(index, 1)),
    /** Of one entry, some fields. */
    at: (index: number): ValueEdit<Partial<Entry>> =>
      partOf(edit, (changes) => current().map((entry, k) => (k === index ? { ...entry, ...changes } : entry))),
  };
}
