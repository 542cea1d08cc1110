/*
 * Measures what sharing a project costs: in a drag, against the same drag in a project that isn't
 * shared, and in the longest pause of a flush. Both sessions open without a connection and get
 * their waiting operations before anything is measured. The drag and the flush have a session
 * each, so the edits of one don't add to the other.
 */
import { canvasPointer, createTestEditor } from '#animation/editor/testing';
import { CollaborationSession } from '#collaboration/session';
import type { Comparison } from './Comparison';
import { fullSizeProject } from './fullSizeProject';
import { longestPause } from './longestPause';

/** Shared projects count a little more for the same. */
const project = fullSizeProject(25);
/**
 * So many edits are made in each session as it opens.
 */
const waitingOperations = 63;

const dragged = createTestEditor(project, { session: await openSession('dragged') }).editor;
const kept = await openSession('kept');
kept.beginAction();

export default [
  {
    what: '50 pointer moves of a drag in a shared project',
    run: dragIn(dragged),
    reference: { what: 'the same drag in a project of one’s own', run: dragIn(createTestEditor(project).editor) },
    goal: 1.3,
  },
  {
    what: 'longest pause: keep a shared project on the device',
    run: () => kept.flush(),
    time(run) {
      // Gives the flush something new to keep; the edit itself is made before the pause is
      // measured.
      moveFirst(kept);
      return longestPause(run);
    },
    reference: { what: 'one JSON.stringify of the project', run: () => JSON.stringify(project) },
    goal: 2,
  },
] satisfies Comparison[];

/** A shared project without a connection, so that operations wait. */
async function openSession(id: string): Promise<CollaborationSession> {
  const room = {
    id,
    revision: 0,
    role: 'owner',
    archived: false,
    members: [],
    project,
    updatedAt: project.updatedAt,
  } as const;
  const session = new CollaborationSession(room, crypto.randomUUID(), location.origin, {
    request: async () => {
      // A browser's fetch rejects with a TypeError when the network fails, so to the session this
      // is a lost connection.
      throw new TypeError('Failed to fetch');
    },
  });
  await session.start();
  for (let k = 0; k < waitingOperations; k++) moveFirst(session);
  await session.flush();
  return session;
}

function moveFirst(session: CollaborationSession): void {
  // Reads the snapshot anew each time, so that an edit builds on those before it.
  const { project } = session.getSnapshot();
  const [first, ...others] = project.layers;
  session.edit(project, { ...project, layers: [{ ...first, x: first.x + 1 }, ...others] });
}

/** Presses a layer and gives what moves it on. */
function dragIn(editor: typeof dragged): () => void {
  const pointer = canvasPointer(editor);
  editor.document.handleEditorPointerDown({ target: null } as unknown as PointerEvent);
  // Takes the layer at index 30, so the project needs at least 31.
  editor.canvas.beginCanvasGesture(pointer.down(0, 0), 'move', editor.state.view.layers[30]);
  let step = 0;
  return () => {
    // One alone takes less than the browser's clock tells.
    for (let count = 0; count < 50; count++) {
      // The step is kept between runs and the pointer is never released, so one drag goes on
      // through all of them. The first run moves from 11 to 60; after 109 the pointer goes back to
      // 10, so no move repeats the last position.
      step = (step + 1) % 100;
      pointer.move(step + 10, 0);
    }
  };
}
