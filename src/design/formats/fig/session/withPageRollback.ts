import { recordGraphChange, restoreGraphChange } from '#design/scene';
import type { ReaderState } from '../assembly/ReaderState';

/** Leaves the design and what is known about it as they were when `load` fails, and nobody hears of it. */
export function withPageRollback(state: ReaderState, load: () => void): void {
  const { graph, nextImportedId, sources, components, savedSizeNodes } = state;
  const before = {
    nextImportedId,
    sources: new Map(sources),
    components: new Map(components),
    savedSizeNodes: new Set(savedSizeNodes),
  };
  const changeOf = recordGraphChange(graph);
  graph.withBufferedEvents(() => {
    try {
      load();
    } catch (failure) {
      restoreGraphChange(graph, changeOf(), 'before');
      Object.assign(state, before);
      throw failure;
    }
  });
  changeOf();
}
