import { listen } from '#platform';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';
import { watchState } from '../watchState';
import { entryIn, type HistoryEntry, isOpenWork } from './HistoryEntry';
import { keepClosed, onceReopenable } from './onceReopenable';
import { type Screen, screenOf, showScreen } from './Screen';
import { stepBack } from './stepBack';
import { turnToNext } from './watchPlace';

/**
 * Gives every screen its place in the browser's history, so that Back and Forward lead from one to the other, with everything saved on the way.
 * Back also closes a dialog, and on phones what lies over the canvas. A host shell has a back key of its own. The result ends that.
 */
export function followHistory(studio: Studio): () => void {
  const { host, surroundings, clock } = studio.services;
  if (host.isNativeShell()) return () => {};
  const { history, events } = surroundings;
  const left = entryIn(history.current());
  const first = firstEntry(studio);
  let here = first;
  let wanted: HistoryEntry | null = null;
  let isOnTheWay = false;
  /** The browser goes back later than it is told to, and until then it would put a new entry in the wrong place. */
  let isReturning = false;

  const endReopening = () => studio.store.setState({ isReopening: false });

  function add(entry: HistoryEntry): void {
    here = entry;
    history.add(here);
  }

  function noteScreen(): void {
    const screen = screenOf(studio.state);
    if (isOnTheWay || isReturning || isSame(screen, here.screen)) return;
    const left = here.screen;
    if (!isClosed(left, studio.state)) add({ position: here.position + 1, screen, before: left });
    else if (isSame(screen, here.before)) {
      // What is closed leads back to where it was opened, and Forward opens it again.
      here = { position: here.position - 1, screen };
      isReturning = true;
      // The entry that the browser still shows is that of what was closed.
      keepClosed(studio, true);
      history.go(-1);
    } else {
      here = { ...here, screen };
      history.replace(here);
    }
  }

  /** The fragment of a link makes an entry of its own, with which the studio shows what it did before. */
  function noteFragment(): void {
    here = { ...here, position: here.position + 1 };
    history.replace(here);
  }

  function follow(there: HistoryEntry): void {
    const steps = there.position - here.position;
    if (isOnTheWay) {
      wanted = there;
      endReopening();
      turnToNext(studio);
    } else if (!steps) {
      here = there;
      noteScreen();
    } else if (steps < 0 && closesSomething()) history.go(-steps);
    else if (!there.screen) leaveStudio(there);
    else if (Math.abs(steps) === 1 && isSame(there.screen, screenOf(studio.state))) {
      // Whoever goes back before a reload has opened their work again only wants to leave that.
      if (here.screen && !studio.state.isReopening) history.go(steps);
      endReopening();
      here = there;
    } else goTo(there);
  }

  /** Where nothing lies before the studio, it stays, and Back goes on closing what lies over its first screen. */
  function leaveStudio(wayOut: HistoryEntry): void {
    here = wayOut;
    history.go(-1);
    clock.after(1000, () => here === wayOut && history.go(1));
  }

  function closesSomething(): boolean {
    return surroundings.closeTopDialog() || (surroundings.isOnPhone() && stepBack(surroundings));
  }

  /** What was open when the page was loaded anew opens again, in its place, unless the user has turned to something else meanwhile. */
  async function reopen(entry: HistoryEntry, screen: Screen): Promise<void> {
    if (here !== first || isOnTheWay) {
      endReopening();
      return;
    }
    // Noted beforehand: the user may go back while it opens, and then the browser shows another entry.
    here = entry;
    history.replace(here);
    isOnTheWay = true;
    await attempt(studio, async () => {
      await showScreen(studio, screen);
      // Its list would show until then.
      if (screen.designId) await studio.rooms.load('designScreens');
    });
    isOnTheWay = false;
    endReopening();
    const next = wanted;
    wanted = null;
    if (!next) noteScreen();
    else if (isSame(next.screen, screenOf(studio.state))) here = next;
    else follow(next);
  }

  async function goTo(there: HistoryEntry): Promise<void> {
    let reached = there;
    let isSaved = false;
    isOnTheWay = true;
    endReopening();
    try {
      // What can't be saved stays open.
      await studio.projects.saveToLeave();
      isSaved = true;
      for (wanted = there; wanted; ) {
        reached = wanted;
        wanted = null;
        if (reached.screen) await showScreen(studio, reached.screen);
      }
    } catch (failure) {
      studio.pages.notifyFailure(failure);
    }
    isOnTheWay = false;
    const steps = reached.position - here.position;
    const hasStayed = isSame(screenOf(studio.state), here.screen) && !isSame(reached.screen, here.screen);
    const isGone = isSaved && hasStayed;
    if (hasStayed && !(isGone && steps < 0)) return history.go(-steps);
    here = reached;
    // What lies before something that is gone by now is still there.
    if (isGone) history.go(-1);
    else noteScreen();
  }

  const endings = [
    watchState(
      studio,
      ({ page, openWork, activeDesignId }) => [page, openWork?.project.id, openWork?.roomId, activeDesignId],
      () => {
        noteScreen();
        return undefined;
      },
    ),
    listen(events, {
      popstate({ state }) {
        if (isReturning) keepClosed(studio, false);
        isReturning = false;
        const there = entryIn(state);
        if (there) follow(there);
        else noteFragment();
      },
    }),
  ];
  const { screen } = left ?? {};
  if (left && isOpenWork(screen)) endings.push(onceReopenable(studio, () => reopen(left, screen), endReopening));
  else endReopening();
  return () => {
    for (const end of endings) end();
  };
}

/** The page begins with its first screen, until what a reload left open is there again. */
function firstEntry({ state, services }: Studio): HistoryEntry {
  const { history } = services.surroundings;
  const screen = screenOf(state);
  const left = entryIn(history.current());
  if (left?.screen) {
    const first = { ...left, screen };
    history.replace(first);
    return first;
  }
  // Without an entry before the first screen, Back would leave the studio in place of closing a dialog.
  history.replace({ position: 0, screen: null });
  const first = { position: 1, screen };
  history.add(first);
  return first;
}

function isSame(a: Screen | null | undefined, b: Screen | null | undefined): boolean {
  if (!a || !b) return a === b;
  if (a.projectId || b.projectId) return a.projectId === b.projectId && a.roomId === b.roomId;
  return a.page === b.page && a.designId === b.designId;
}

/** Whether the user closed what was open, and didn't only turn to something else. */
function isClosed(left: Screen | null, { openWork, page, activeDesignId }: StudioState): boolean {
  if (openWork) return false;
  return left?.projectId !== undefined || (left?.designId !== undefined && page === 'design' && !activeDesignId);
}
