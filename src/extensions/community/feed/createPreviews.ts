import { createStore, type StoreApi } from 'zustand/vanilla';
import type { AnimationProject } from '#animation/document';
import { getCommunityWork } from '#cloud';
import { failureMessage, isGone } from '#platform';

export interface PreviewState {
  /** The card in the middle of attention, the only one that plays. */
  activeId: string | null;
  /** The projects of the last few cards that were active, the newest last. */
  projects: ReadonlyMap<string, AnimationProject>;
  isLoading: boolean;
  /** Why the active card has no preview. */
  error: string;
  isPaused: boolean;
}

export type Previews = ReturnType<typeof createPreviews>;

/** Chooses the card of the feed that plays, and loads its project when the user stays with it. `onGone` hears of works that nobody can see any more. */
export function createPreviews(firstId: string | null, isStill: () => boolean, onGone: (id: string) => void) {
  const store: StoreApi<PreviewState> = createStore(() => ({
    activeId: firstId,
    projects: new Map(),
    isLoading: false,
    error: '',
    isPaused: isStill(),
  }));
  let giveUp = () => {};

  /** Loads the active card's project unless it is there. */
  function load(): void {
    giveUp();
    const { activeId: id, projects } = store.getState();
    const isMissing = id !== null && !projects.has(id);
    store.setState({ isLoading: isMissing, error: '' });
    if (!isMissing) return;
    const request = new AbortController();
    const timer = setTimeout(async () => {
      let hasGone = false;
      const change = await getCommunityWork(id, request.signal).then(
        ({ work }) => ({ projects: newest([...store.getState().projects, [id, work.project]]) }),
        (failure) => {
          hasGone = isGone(failure);
          return { error: failureMessage(failure) };
        },
      );
      if (request.signal.aborted) return;
      store.setState({ isLoading: false, ...change });
      if (hasGone) onGone(id);
    }, passingByMs);
    giveUp = () => {
      clearTimeout(timer);
      request.abort();
    };
  }

  function activate(activeId: string | null, isPaused: boolean): void {
    const isOther = activeId !== store.getState().activeId;
    store.setState({ activeId, isPaused });
    if (isOther) load();
  }

  return {
    store,
    load,
    stop: () => giveUp(),

    clear(): void {
      store.setState({ projects: new Map() });
      activate(null, isStill());
    },

    /** Takes how much of each card can be seen now, 0 to 1. The one that shows most becomes active. */
    see(shares: ReadonlyMap<string, number>): void {
      const [id, share] = [...shares].reduce((most, card) => (card[1] > most[1] ? card : most), ['', leastShare]);
      if (share > leastShare && id !== store.getState().activeId) activate(id, isStill());
    },

    /** Stops the card if it plays; otherwise it becomes active and plays, whatever the device asks for. */
    toggle: (id: string) => activate(id, isPlaying(store.getState(), id)),
  };
}

/** Whether a card plays, as long as nothing covers the feed. */
export function isPlaying({ activeId, projects, isPaused }: PreviewState, id: string): boolean {
  return id === activeId && projects.has(id) && !isPaused;
}

/** Cards that the user only passes aren't loaded. */
const passingByMs = 250;

const leastShare = 0.15;

const mostProjects = 3;

function newest(projects: [string, AnimationProject][]): PreviewState['projects'] {
  return new Map(projects.slice(-mostProjects));
}
