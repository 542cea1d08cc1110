/*
 * Keeps a whole session in memory: the current snapshot, the stacks of steps, and the project from
 * which the open action started. The user's edits, undo and redo pass through `withDifference`,
 * which lays changed layer fields over the current project, while edits of others replace the
 * project and are announced by `onProject`. Every new snapshot is made by the inner `change`,
 * which then calls the subscribers.
 */
import { type AnimationProject, type Layer, listAllLayers } from '#animation/document';
import { sameJson } from '#basics';
import type { EditorSession, SessionSnapshot, SharedPlace } from '../EditorSession';

/** The session of a shared project that lives in the test alone. `others` is what the other participants do. */
export function createTestSession(project: AnimationProject) {
  const listeners = new Set<() => void>();
  let snapshot: SessionSnapshot = {
    room: { id: 'room', role: 'editor' },
    project,
    status: 'synced',
    participants: [],
    canUndo: false,
    canRedo: false,
    following: null,
    followPaused: false,
  };
  /** The project before and after each step. */
  const steps: Record<'undo' | 'redo', [before: AnimationProject, after: AnimationProject][]> = { undo: [], redo: [] };
  /** The project as it was when the open action began. */
  let action: AnimationProject | null = null;
  const presences: SharedPlace[] = [];

  function change({
    role = snapshot.room.role,
    ...changes
  }: Partial<SessionSnapshot> & Partial<Pick<SessionSnapshot['room'], 'role'>>): void {
    // A new object each time, so snapshots handed out earlier stay as they were. `canUndo` and
    // `canRedo` come last because they follow from the stacks, whatever the caller passes.
    snapshot = {
      ...snapshot,
      room: { ...snapshot.room, role },
      ...changes,
      canUndo: steps.undo.length > 0,
      canRedo: steps.redo.length > 0,
    };
    for (const listener of listeners) listener();
  }

  function refuseClosed(): void {
    if (snapshot.room.role === 'viewer') throw new Error('Этот проект открыт только для просмотра.');
    if (snapshot.status === 'conflict') throw new Error('Сначала сохраните локальную копию или согласуйте конфликт.');
  }

  const go = (direction: 'undo' | 'redo') => {
    refuseClosed();
    // Edits of a still open action become a step first, so undo takes back those. Recording them
    // also empties the redo stack, and a redo then finds nothing to do.
    session.endAction();
    const step = steps[direction].pop();
    if (!step) return;
    steps[direction === 'undo' ? 'redo' : 'undo'].push(step);
    // The pair is stored in its original order on either stack and only read backwards for undo. A
    // step from x 0 to x 10 is applied as 10 to 0 by undo and as 0 to 10 by redo.
    const [from, to] = direction === 'undo' ? step.toReversed() : step;
    change({ project: withDifference(snapshot.project, from, to) });
    session.onProject(snapshot.project);
  };

  const session: EditorSession = {
    userId: 'anna',
    // These two do nothing until `joinSession` puts its own handlers in their place.
    onProject() {},
    onFollow() {},
    async start() {},
    getSnapshot: () => snapshot,
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    edit(before, after) {
      refuseClosed();
      // Has to be read before `beginAction`, which opens one in any case. An edit outside an
      // action thus becomes a step of its own, while one inside leaves the ending to whoever began
      // it.
      const isOwnAction = action === null;
      session.beginAction();
      change({ project: withDifference(snapshot.project, before, after) });
      if (isOwnAction) session.endAction();
      return snapshot.project;
    },
    get isActionOpen() {
      return action !== null;
    },
    beginAction() {
      refuseClosed();
      // An action that is already open keeps its starting point, so beginning twice does not split
      // the step.
      action ??= snapshot.project;
    },
    endAction() {
      // Compares by identity: an action without edits still has the very same project and leaves
      // no step. In a conflict nothing is recorded either.
      if (action && action !== snapshot.project && snapshot.status !== 'conflict') {
        steps.undo.push([action, snapshot.project]);
        // Only the redo list is replaced by a new one. The undo list is changed in place, because
        // `undoSteps` hands out that same array and has to show later steps.
        steps.redo = [];
      }
      action = null;
      change({});
    },
    undo: () => go('undo'),
    redo: () => go('redo'),
    manualInteraction: () => change({ followPaused: snapshot.following !== null }),
    updatePresence: (presence) => presences.push(presence),
  };

  const others = {
    // Skips the steps and the check of rights, so undo never counts this as the user's own. The
    // editor learns of it by `onProject`, whereas `edit` of the session returns the project to its
    // caller.
    edit(edit: (project: AnimationProject) => AnimationProject): void {
      change({ project: edit(snapshot.project) });
      session.onProject(snapshot.project);
    },
    change,
  };
  return { session, others, presences, undoSteps: steps.undo };
}

/** The shared project with the fields of layers that differ between two versions of it, and what others have drawn since; everything else is taken from the newer one. */
function withDifference(shared: AnimationProject, before: AnimationProject, after: AnimationProject): AnimationProject {
  if (before === after) return shared;
  // Layers are matched by id across all compositions, not by their position.
  const [old, theirs] = [before, shared].map((each) => new Map(listAllLayers(each).map((layer) => [layer.id, layer])));
  const merge = (layer: Layer): Layer => {
    const known = old.get(layer.id);
    // Only fields that differ from the older version count as changed. With x going from 0 to 10
    // while others have set y to 7, the result has x 10 and y 7.
    const changes = Object.entries(layer).filter(([field, value]) => !sameJson(known?.[field as keyof Layer], value));
    return { ...(theirs.get(layer.id) ?? layer), ...Object.fromEntries(changes) };
  };
  const compositions = after.compositions?.map((each) => ({ ...each, layers: each.layers.map(merge) }));
  // Layers that the older version did not know were added by others in the meantime. Taking the
  // list of `after` alone would lose them, so they go at its end.
  const drawnSince = shared.layers.filter(({ id }) => !old.has(id));
  return { ...after, layers: [...after.layers.map(merge), ...drawnSince], ...(compositions && { compositions }) };
}
