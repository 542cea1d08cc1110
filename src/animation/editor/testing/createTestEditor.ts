import { type AnimatableProperty, type AnimationProject, createProject } from '#animation/document';
import { createTestClock } from '#platform/testing';
import { createEditor } from '../createEditor';
import type { EditorServices } from '../EditorServices';
import { testRooms } from './testRooms';
import { endTimelineOf } from './walk/timelineOf';

const frameMs = 1000 / 60;

/** A running editor around which the test holds everything in its hand: the clock, the window's events and what the host is told. */
export function createTestEditor(
  project: AnimationProject = createProject(),
  { session, soleProperty, ...changes }: Partial<EditorServices> & { soleProperty?: AnimatableProperty } = {},
) {
  const clock = createTestClock();
  const events = new EventTarget();
  const page = { isVisible: true, isOnPhone: false };
  const notices: string[] = [];
  /** What the editor had to put right after a step. */
  const mended: string[] = [];
  const saved: AnimationProject[] = [];
  const flushed: AnimationProject[] = [];
  const snapshotRef: EditorServices['snapshotRef'] = { current: null };
  const editor = createEditor(
    {
      clock: { ...clock, nextFrame: (step) => clock.after(frameMs, () => step(clock.now())) },
      events,
      isVisible: () => page.isVisible,
      endsHiddenPages: () => page.isOnPhone,
      tellFault(fault) {
        mended.push(fault.message);
        // Whatever a test asks for, it fails by this.
        if (import.meta.env.MODE === 'test') void Promise.reject(fault);
      },
      chooseFiles() {},
      snapshotRef,
      user: null,
      rooms: testRooms,
      notify: (text) => text && notices.push(text),
      onSave: async (saving) => void saved.push(saving),
      onFlushLocal: async (saving) => void flushed.push(saving),
      onClose() {},
      onMakeCollaborative() {},
      onLocalCopy() {},
      onPublish() {},
      onImport() {},
      onImportFigma() {},
      ...changes,
    },
    project,
    soleProperty !== undefined,
    soleProperty,
  );
  const endings = [editor.start(), ...(session ? [editor.joinSession(session)] : [])];
  const stop = () => {
    endTimelineOf(editor);
    for (const end of endings) end();
  };
  return { editor, clock, events, page, notices, mended, saved, flushed, snapshotRef, stop };
}
