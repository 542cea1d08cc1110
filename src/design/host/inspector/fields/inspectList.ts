import type { DesignNode, NodeChanges } from '#design/scene';
import type { InspectedLayers } from '../InspectedLayers';
import { partOf, type ValueEdit } from './ValueEdit';

/** Some fields of an entry, or how they follow from it. */
export type EntryChange<Entry> = Partial<Entry> | ((entry: Entry) => Partial<Entry>);

export type ListChange<Entry> = (list: readonly Entry[]) => readonly Entry[];

interface ListOptions<Entry> {
  /** Texts can have several, for some of their letters each. */
  listsOf(node: DesignNode): readonly (readonly Entry[])[];
  changesFor(node: DesignNode, change: ListChange<Entry>): NodeChanges;
  /** Whether two entries at the same place can be changed as one. */
  isAlike(a: Entry, b: Entry): boolean;
}

/** The lists that the selected layers have of something, such as their fills, as if they were one. */
export function inspectList<Entry>(layers: InspectedLayers, { listsOf, changesFor, isAlike }: ListOptions<Entry>) {
  const [first, ...others] = layers.nodes.flatMap(listsOf);
  const isOne = others.every(
    (list) => list.length === first.length && list.every((each, k) => isAlike(first[k], each)),
  );
  const edit = layers.editEach(changesFor);
  return {
    /** What stands at each place, in all layers; null where the lists are too different to be shown as one. */
    entries: isOne ? first.map((_, k) => [first, ...others].map((list) => list[k])) : null,
    /** Takes the place of lists that are too different. */
    add: (entry: Entry) => edit.set((list) => (isOne ? [...list, entry] : [entry])),
    remove: (index: number) => edit.set((list) => list.toSpliced(index, 1)),
    at: (index: number): ValueEdit<EntryChange<Entry>> =>
      partOf(
        edit,
        (change) => (list) =>
          list.map((entry, k) =>
            k === index ? { ...entry, ...(change instanceof Function ? change(entry) : change) } : entry,
          ),
      ),
  };
}
