import type { Studio } from './Studio';
import type { StudioState } from './StudioState';

/**
 * Runs `react` now and after each change of a selected value.
 * What it returns is called before the next run and at the end. The result ends the watch.
 */
export function watchState(
  { store }: Pick<Studio, 'store'>,
  select: (state: StudioState) => readonly unknown[],
  react: (state: StudioState) => (() => void) | undefined,
): () => void {
  let seen: readonly unknown[] | undefined;
  let endReaction: ReturnType<typeof react>;
  let isReacting = false;
  const update = () => {
    // A reaction may change the state itself; the loop then runs once more, after it has returned.
    if (isReacting) return;
    isReacting = true;
    try {
      for (let values = select(store.getState()); !sameValues(values, seen); values = select(store.getState())) {
        seen = values;
        endReaction?.();
        endReaction = react(store.getState());
      }
    } finally {
      isReacting = false;
    }
  };
  const endWatch = store.subscribe(update);
  update();
  return () => {
    endWatch();
    endReaction?.();
  };
}

function sameValues(values: readonly unknown[], seen: readonly unknown[] | undefined): boolean {
  return seen !== undefined && values.every((value, k) => Object.is(value, seen[k]));
}
