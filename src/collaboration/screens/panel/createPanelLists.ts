import { failureMessage, listen } from '#platform';
import { isConnected } from '../people/collaborationLabels';
import type { CollaborationHistoryRecord } from './CollaborationRecords';
import type { PanelParts } from './PanelServices';
import type { PanelTab, ProjectPanelState } from './ProjectPanelState';

const restMs = 450;
/** In a class, somebody does something all the time. */
const leastBetweenMs = 3000;
const commentsEveryMs = 15_000;
const mostHistory = 1000;

/** The server's lists beside the project, which follow whatever the others do. */
export function createPanelLists({ session, services, store, ask }: PanelParts) {
  const { clock } = services;
  /** Rises whenever what the lists are for has changed; answers to earlier questions are dropped. */
  let generation = 0;
  /** What the server calls the comments that are shown. */
  let commentsState: string | undefined;
  let isRunning = false;
  let isAskedAgain = false;
  let cancelRest: (() => void) | undefined;
  let refreshedAt = Number.NEGATIVE_INFINITY;
  /** Something has happened while nobody saw the page. */
  let isAwaited = false;
  let cancelRound = () => {};
  /** In a conflict the server is told nothing more, but still tells what there is. */
  const isOnline = () => {
    const { status, isLockedOut } = session.getSnapshot();
    return isConnected(status) || (status === 'conflict' && !isLockedOut);
  };

  async function refresh(): Promise<void> {
    isAskedAgain = true;
    if (isRunning) return;
    isRunning = true;
    while (isAskedAgain) {
      isAskedAgain = false;
      const current = generation;
      const take = (change: Partial<ProjectPanelState>) => {
        if (current !== generation) throw outdated;
        store.setState(change);
      };
      try {
        await loadLists(take);
      } catch (failure) {
        // Beside a closed panel it would be the reason of a conflict, and long out of date.
        if (current === generation && store.getState().tab) store.setState({ warning: failureMessage(failure) });
      }
    }
    isRunning = false;
  }

  async function loadLists(take: (change: Partial<ProjectPanelState>) => void): Promise<void> {
    const answer = await ask('GET /comments', { query: { known: commentsState } });
    const { comments = store.getState().comments } = answer;
    take({ comments });
    commentsState = answer.state;
    services.onComments(comments);
    const { members, archived } = await ask('GET /members');
    take({});
    const own = members.find(({ user }) => user.id === session.userId);
    if (own) session.updateMembership({ id: session.getSnapshot().room.id, role: own.role, archived, members });
    const { tab } = store.getState();
    if (!tab) return;
    take(await tabLists[tab](own?.role === 'owner'));
    take({ warning: '' });
  }

  const tabLists: Record<PanelTab, (isOwner: boolean) => Promise<Partial<ProjectPanelState>>> = {
    async people(isOwner) {
      if (!isOwner) return {};
      const before = store.getState().invites;
      const { invites } = await ask('GET /invites');
      const shown = store.getState().invites;
      const urls = new Map(shown.map(({ id, url }) => [id, url]));
      // The server tells their links only once, and the list may be older than they are.
      const madeSince = shown.filter(
        (invite) => !before.some(({ id }) => id === invite.id) && !invites.some(({ id }) => id === invite.id),
      );
      // It leaves out those that are over by its clock. This device's may be wrong.
      const listed = invites.filter(({ revoked }) => !revoked);
      return {
        invites: [
          ...madeSince,
          ...listed.map((invite) => {
            const url = urls.get(invite.id);
            return url ? { ...invite, url } : invite;
          }),
        ],
      };
    },
    comments: async () => ({}),
    async history() {
      const latest = await ask('GET /history');
      const { checkpoints } = await ask('GET /checkpoints');
      return { ...withLatest(store.getState(), latest), isHistoryKnown: true, checkpoints };
    },
    variants: () => ask('GET /variants'),
  };

  /** Begins anew: another tab is open, or the server can be reached again. */
  function beginAnew(): void {
    generation += 1;
    endRest();
    cancelRound();
    if (!isOnline()) return;
    refresh();
    if (store.getState().tab === 'comments') askForCommentsAgain();
  }

  function askForCommentsAgain(): void {
    cancelRound = clock.after(commentsEveryMs, () => {
      if (isOnline()) refreshSoon();
      askForCommentsAgain();
    });
  }

  /** Whatever happens until then comes along, and doesn't put it off. A hidden page waits until somebody sees it. */
  function refreshSoon(): void {
    isAwaited = !services.isVisible();
    if (isAwaited) return;
    cancelRest ??= clock.after(Math.max(restMs, refreshedAt + leastBetweenMs - clock.now()), () => {
      cancelRest = undefined;
      refreshedAt = clock.now();
      refresh();
    });
  }

  /** What the user has done here shows without that wait. */
  function showOwnDeed(): void {
    endRest();
    refreshedAt = Number.NEGATIVE_INFINITY;
    session.onMetadata();
  }

  function endRest(): void {
    cancelRest?.();
    cancelRest = undefined;
  }

  return {
    /** The result ends all of it. */
    start(): () => void {
      session.onMetadata = refreshSoon;
      let wasOnline = isOnline();
      const endings = [
        store.subscribe(({ tab }, before) => {
          if (tab !== before.tab) beginAnew();
        }),
        session.subscribe(() => {
          if (wasOnline === isOnline()) return;
          wasOnline = isOnline();
          beginAnew();
        }),
        listen(services.events, { visibilitychange: () => isAwaited && refreshSoon() }),
      ];
      beginAnew();
      return () => {
        generation += 1;
        for (const end of [...endings, endRest, cancelRound]) end();
        session.onMetadata = () => {};
      };
    },
    showOwnDeed,
    /** Adds what was done before the oldest operation in the list. */
    async loadHistory(before?: number, author?: string): Promise<void> {
      const { history, hasMore } = await ask('GET /history', { query: { before, author: author || undefined } });
      const known = before === undefined ? [] : store.getState().history;
      store.setState({ history: joinHistory(known, history), historyHasMore: hasMore });
    },
  };
}

interface HistoryPage {
  readonly history: readonly CollaborationHistoryRecord[];
  readonly hasMore: boolean;
}

type LoadedHistory = Pick<ProjectPanelState, 'history' | 'historyHasMore'>;

/** Older operations stay in the list, unless the latest no longer reach them: a list with a gap would tell less than a short one. */
function withLatest({ history: known, historyHasMore }: LoadedHistory, latest: HistoryPage): LoadedHistory {
  const oldest = latest.history.at(-1);
  const reachesKnown = oldest !== undefined && known.some(({ revision }) => revision >= oldest.revision);
  if (!latest.hasMore || !reachesKnown) return { history: latest.history, historyHasMore: latest.hasMore };
  const history = joinHistory(known, latest.history);
  const isLonger = history.at(-1) !== oldest;
  return { history, historyHasMore: isLonger ? historyHasMore : latest.hasMore };
}

/** Each operation once, as it was told last. */
function joinHistory(
  known: readonly CollaborationHistoryRecord[],
  told: readonly CollaborationHistoryRecord[],
): readonly CollaborationHistoryRecord[] {
  const byId = new Map([...known, ...told].map((record) => [record.id, record]));
  return [...byId.values()].sort((a, b) => b.revision - a.revision).slice(0, mostHistory);
}

/** Ends the loading of lists that nobody waits for any more. */
const outdated = new Error('Outdated');
