import { type AnimationProject, isKnownThroughout, rememberContent } from '#animation/document';
import type { SnapshotRef } from '#animation/editor/ui';
import { fire, untilLetGo } from '#platform';
import { stateName } from '../../device/stateName';
import { leaveIfOutdated } from '../pages/followUpdates';
import type { Studio } from '../Studio';
import type { OpenWork } from '../StudioState';
import { createDeviceCopy, type DeviceCopy } from './createDeviceCopy';

/** What the editor shows, and the one way to show something else, in which no edit is lost. */
export function createOpenWork(studio: Studio) {
  const snapshotRef: SnapshotRef = { current: null };
  let saved: AnimationProject | null = null;
  /** The device's copy of the open project; a shared one has none. */
  let deviceCopy: DeviceCopy | null = null;
  /** Gave way to another window's state or to a copy. An editor that closes may still come with them. */
  const replaced = new WeakSet<AnimationProject>();
  /** Somebody waits for everything to be saved, so what is in the user's hand is as good as done. */
  let flushes = 0;

  /** Saves the open design and the open project, with every edit that comes in meanwhile. */
  async function flushOpenWork(): Promise<void> {
    commitPendingEdits();
    flushes++;
    try {
      await studio.state.designFlush?.();
      for (;;) {
        const project = snapshotRef.current;
        if (!project) return;
        await studio.library.saveProjectLocally(project);
        saved = project;
        if (snapshotRef.current === project) return;
      }
    } finally {
      flushes--;
    }
  }

  /** Whichever way the user goes on from here, the open editor has nothing in the hand after this. */
  function finishWork(): void {
    commitPendingEdits();
    fire(studio.services.surroundings.events, 'frestovane-leave');
  }

  /** Saves all that is open, so that it can be left. */
  async function saveToLeave(): Promise<void> {
    finishWork();
    do {
      await flushOpenWork();
      finishWork();
    } while (snapshotRef.current !== null && snapshotRef.current !== saved);
  }

  /** For a page that ends and can't wait: the next page saves the open project. */
  function keepUnsavedWork(): void {
    finishWork();
    const { openWork } = studio.state;
    if (!openWork || !deviceCopy || !snapshotRef.current) return;
    studio.services.device
      .keepUnsavedProject(snapshotRef.current, openWork.context.scope, deviceCopy.ownStates())
      .catch((failure) => console.warn('The last edit was not kept:', failure));
  }

  /** Saves and closes what is open; `next` then tells, in the same step, what the editor shows, which may be what is open. */
  async function replaceOpenWork(next: () => OpenWork | null): Promise<void> {
    for (;;) {
      await saveToLeave();
      const session = studio.state.openWork?.session;
      if (!session) break;
      // A closing session takes no more edits, so the editor goes first.
      show(null);
      await session.close();
    }
    show(next());
  }

  /** Has the open editor and its panels write what is still in the user's hand into `snapshotRef`; with `leavesFields` also what is being typed. */
  function commitPendingEdits(leavesFields = false): void {
    fire(studio.services.surroundings.events, 'brindlarc-flush-request', leavesFields ? { leavesFields } : undefined);
  }

  /** Whether the user has something in the hand, and nothing waits for it to be saved. */
  function isHeld(): boolean {
    return flushes === 0 && !fire(studio.services.surroundings.events, 'frestovane-takeover');
  }

  function show(openWork: OpenWork | null): void {
    if (openWork === studio.state.openWork) return;
    // Its card shows it from the first frame on.
    if (deviceCopy && snapshotRef.current) rememberContent(snapshotRef.current);
    snapshotRef.current = openWork?.project ?? null;
    deviceCopy = openWork && !openWork.session ? copyOf(openWork) : null;
    studio.store.setState({ openWork });
    // It may come from a newer page, which knows how to show it.
    if (openWork && !isKnownThroughout(openWork.project)) void leaveIfOutdated(studio.services);
  }

  function copyOf(openWork: OpenWork): DeviceCopy {
    const isShown = () => studio.state.openWork === openWork;
    return createDeviceCopy(studio, openWork, {
      isHeld: () => isShown() && isHeld(),
      settle(leavesFields) {
        if (!isShown()) return null;
        commitPendingEdits(leavesFields);
        return snapshotRef.current;
      },
      replace(project) {
        if (snapshotRef.current) replaced.add(snapshotRef.current);
        show({ ...openWork, project });
      },
    });
  }

  /** Saves an edit of the open project on the device. False when that had changed elsewhere, and the edit went on top of it or into a copy. */
  async function saveOpenProject(project: AnimationProject): Promise<boolean> {
    return !deviceCopy || (!replaced.has(project) && deviceCopy.save(project));
  }

  return {
    snapshotRef,
    flushOpenWork,
    saveToLeave,
    keepUnsavedWork,
    replaceOpenWork,
    saveOpenProject,
    /** Saves the open project on the device as soon as the user has let go of what they drag or type. */
    async saveAtRest(): Promise<void> {
      await untilLetGo(isHeld);
      commitPendingEdits();
      if (snapshotRef.current) await saveOpenProject(snapshotRef.current);
    },
    /** Goes on with what another window has made of the open project. `announced` names the state that the device is said to hold. */
    async followDevice(announced?: string): Promise<void> {
      if (!studio.state.openWork || !deviceCopy) return;
      if (!announced || !deviceCopy.ownStates().map(stateName).includes(announced)) await deviceCopy.follow();
    },
    /** Returns to the pages from what is saved. */
    leaveSaved: () => show(null),
    /** Saves what is open and returns to the pages. `inSameStep` runs before anything else can be opened. */
    closeProject: (inSameStep?: () => void) =>
      replaceOpenWork(() => {
        inSameStep?.();
        return null;
      }),
  };
}
