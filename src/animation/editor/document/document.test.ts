/*
 * Checks how edits, undo, the selection and the open composition work together, on whole editors
 * made from a small keyed project. Most cases make an edit through the document or another part of
 * the editor, step back and forward, and compare the state in the store. Some of them run both
 * alone and in a shared session, where the outcome has to be the same. Changes by others come in
 * as a saved project or through the other side of a test session.
 */
import { describe, expect, test, vi } from 'vitest';
import {
  type AnimationProject,
  createComposition,
  createLayer,
  insertCompositionInstance,
  type Layer,
  propertyValueAt,
  type Track,
} from '#animation/document';
import { createTestSession } from '../collaboration/testing/createTestSession';
import { createAndOpenComposition } from '../compositions/createAndOpenComposition';
import type { Editor } from '../Editor';
import { chosenLayers } from '../layers/chosenLayers';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { checkEditor } from '../testing/walk/checkEditor';
import { changeLayer, theseLayers } from './Edit';
import { boundedUndoPush } from './undo/boundedUndoPush';
import type { UndoStep } from './undo/UndoStep';

/**
 * Sets a fixed place instead of adding to the old one, so that the place alone tells which step
 * the editor is at.
 */
const moveTo = ({ document }: Editor, x: number) =>
  document.edit({ label: 'Изменение слоя', change: changeLayer('b', (layer) => ({ ...layer, x })) });
const placeOf = ({ state }: Editor) => state.view.layers[1].x;

describe('undo', () => {
  test('goes back 80 steps and forward again', () => {
    const { editor } = createTestEditor(keyedProject());
    // The 81 edits start from the original place and from 1 to 80. Only 80 steps are kept, so the
    // oldest is dropped and undo ends at 1, not at the original place.
    for (let x = 1; x <= 81; x++) moveTo(editor, x);
    while (editor.state.canUndo) editor.document.undoEdit();
    expect(placeOf(editor)).toBe(1);
    while (editor.state.canRedo) editor.document.redoEdit();
    expect(placeOf(editor)).toBe(81);
  });

  test('forgets what was undone at the next edit, but not at a refused one', () => {
    // The refused edit below points a layer to a composition that the project lacks. It fails the
    // check before anything is shown or recorded, so the undone step can still be done again.
    const { editor, notices } = createTestEditor(keyedProject());
    moveTo(editor, 1);
    editor.document.undoEdit();
    const { project } = editor.state;
    expect(
      editor.document.edit({
        label: 'Изменение слоя',
        change: changeLayer('b', (layer) => ({ ...layer, compositionId: 'gone' })),
      }),
    ).toBe(false);
    expect(editor.state).toMatchObject({ project, canRedo: true, canUndo: false });
    expect(notices).toEqual(['Слой ссылается на отсутствующую композицию.']);
    // An accepted edit starts a new line of steps, which drops the undone one.
    moveTo(editor, 2);
    expect(editor.state.canRedo).toBe(false);
  });

  test('goes on after others have changed the project, back and forward, and keeps what they have made', async () => {
    const { editor, snapshotRef } = createTestEditor(keyedProject());
    const [, { x: start }] = editor.state.view.layers;
    /** As it comes from the device, all anew. */
    const takeFromOthers = async (change: Partial<Layer>, isOver = false) => {
      const { project } = editor.state;
      const others = {
        ...project,
        layers: project.layers.map((layer) => (layer.id === 'c' ? { ...layer, ...change } : layer)),
      };
      // The clone shares no object with the project in the editor, so older steps can be matched
      // to it only by content.
      const saved = structuredClone(others);
      editor.document.takeSaved(saved);
      // The same object is expected, not just an equal one: keys that are already in order leave
      // the project as it is.
      expect(snapshotRef.current).toBe(saved);
      // Retried until it holds, as the undo state may settle only after `takeSaved` has returned.
      await vi.waitFor(() => expect(editor.state.canUndo).toBe(!isOver));
    };
    editor.store.setState({ selectedLayerId: 'b' });
    for (const x of [1, 2, 3, 4]) moveTo(editor, x);
    await takeFromOthers({ name: 'Их' });
    expect(editor.state.selectedLayerId).toBe('b');
    moveTo(editor, 5);
    // Five steps are done by now, and two of them are taken back: from 5 to 4 and then to 3.
    editor.document.undoEdit();
    editor.document.undoEdit();
    expect(placeOf(editor)).toBe(3);
    await takeFromOthers({ y: 77 });
    const places: number[] = [];
    // Six calls each way are more than there are steps. From 3, undo reaches the start after three
    // calls and stays there; redo reaches 5 after five calls and stays there.
    for (const direction of ['undoEdit', 'redoEdit'] as const)
      for (let k = 0; k < 6; k++) {
        editor.document[direction]();
        places.push(placeOf(editor));
      }
    expect(places).toEqual([2, 1, start, start, start, start, 1, 2, 3, 4, 5, 5]);
    // The steps were recorded in part before the others renamed this layer and moved it, yet going
    // through them takes back neither change.
    expect(editor.state.view.layers[2]).toMatchObject({ name: 'Их', y: 77 });
  });

  test('ends where others have changed the same', async () => {
    const { editor } = createTestEditor(keyedProject());
    for (const x of [1, 2]) moveTo(editor, x);
    editor.layers.addShapeLayer('star');
    const { project } = editor.state;
    // The others move the same layer that the first two steps moved, but leave the star alone.
    const theirs = {
      ...project,
      layers: project.layers.map((layer) => (layer.id === 'b' ? { ...layer, x: 50 } : layer)),
    };
    editor.document.takeSaved(structuredClone(theirs));
    await vi.waitFor(() => expect(editor.state.canUndo).toBe(true));
    // The star's step still fits and is undone, which leaves three layers. The step before it
    // would move the layer that now stands at 50, so undo ends here.
    editor.document.undoEdit();
    expect(editor.state.view.layers).toHaveLength(3);
    expect(editor.state).toMatchObject({ canUndo: false, canRedo: true });
    editor.document.undoEdit();
    expect(placeOf(editor)).toBe(50);
  });

  test('keeps what was chosen, as redo does, but for what it takes away', () => {
    const { editor } = createTestEditor(keyedProject());
    // A key of another layer than the one that moves, so the step itself gives no reason to change
    // this choice.
    const selectedKeys = [{ layerId: 'a', property: 'x', id: 'last' }] as const;
    moveTo(editor, 1);
    editor.store.setState({ selectedKeys, selectedLayerIds: ['a', 'b'], selectedLayerId: 'b' });
    editor.document.undoEdit();
    editor.document.redoEdit();
    expect(editor.state).toMatchObject({ selectedKeys, selectedLayerIds: ['a', 'b'], selectedLayerId: 'b' });

    editor.layers.duplicateSelectedLayer();
    const [copy] = editor.state.selectedLayerIds ?? [];
    // Mixes a layer that was there before with one that the undo takes away, the copy being the
    // selected one. After the undo, only "a" is left and becomes the selected layer.
    editor.store.setState({ selectedLayerIds: ['a', copy], selectedLayerId: copy });
    editor.document.undoEdit();
    expect(editor.state).toMatchObject({ selectedLayerIds: ['a'], selectedLayerId: 'a' });
    editor.document.redoEdit();
    editor.layers.deleteSelectedLayers();
    expect(editor.state).toMatchObject({ selectedLayerIds: null, selectedLayerId: null });
  });

  test('keeps as many steps as fit into memory, where what versions share counts once', () => {
    const big = (): Layer => {
      const image = { source: 'A'.repeat(1000), width: 1, height: 1 };
      return createLayer('rectangle', keyedProject(), { image });
    };
    const shared = [big()];
    // Each version is a project object of its own; `layers` decides whether the versions have
    // their heavy part in common.
    const versions = (layers: () => Layer[]) =>
      Array.from({ length: 10 }, (): AnimationProject => ({ ...keyedProject(), compositions: [], layers: layers() }));
    const keep = (steps: AnimationProject[], limit: number) =>
      steps.reduce<readonly UndoStep[]>((stack, step) => boundedUndoPush(stack, step, limit), []);
    expect(
      keep(
        versions(() => [{ ...shared[0], x: 1 }]),
        15_000,
      ),
    ).toHaveLength(10);
    const copies = versions(() => [big()]);
    // Here each version has its own image. Three fit into 10,000 and a fourth doesn't, so ten of
    // them would go far beyond the 15,000 that were enough above.
    expect(keep(copies, 10_000)).toEqual(copies.slice(-3));
    // The newest step stays even if it is larger than the limit, so the last edit can be undone.
    expect(keep(copies, 1)).toEqual(copies.slice(-1));
  });
});

describe('a step back or forward opens what it changes', () => {
  /** The main composition shows "inner" from its first second on, and "other" shows nothing. */
  const nestedProject = (): AnimationProject => {
    // The instance goes into the main composition and begins at second 1. The main one thus shows
    // "inner" at 1.5, but not yet at 0.5.
    const project = insertCompositionInstance(keyedProject(), 'inner', null, 1);
    return { ...project, compositions: [...(project.compositions ?? []), createOther(project)] };
  };
  // The fixed id lets the table below name this composition.
  const createOther = (project: AnimationProject) => ({ ...createComposition(project, 'Другая'), id: 'other' });
  const moveIn = (id: string | null) => (editor: Editor) => {
    editor.document.openComposition(id);
    // Layers are listed from the bottom up, so the first one is the lowest.
    const [{ id: lowest }] = editor.state.view.layers;
    const change = changeLayer(lowest, (layer) => ({ ...layer, y: layer.y + 5 }));
    editor.document.edit({ label: 'Изменение слоя', change });
  };
  const groupIn = (id: string | null) => (editor: Editor) => {
    editor.document.openComposition(id);
    editor.store.setState({ selectedLayerIds: editor.state.view.layers.slice(0, 2).map((layer) => layer.id) });
    editor.layers.groupSelectedLayers();
  };
  const create = (editor: Editor) => createAndOpenComposition(editor, 'Новая');
  const newest = ({ state }: Editor) => state.project.compositions?.at(-1)?.id ?? null;

  // Each row gives the name, the edit, where the editor stands before each step and at what time,
  // and then the composition that should be open after undo and after redo. "new" means the one
  // that the edit itself has made, whose id isn't known beforehand.
  test.each<
    [string, (editor: Editor) => void, (editor: Editor) => string | null, number, string | null, string | null]
  >([
    ['from within a composition', moveIn(null), () => 'other', 0, null, null],
    ['from beside it', moveIn('inner'), () => 'other', 0, 'inner', 'inner'],
    ['unless it shows here', moveIn('inner'), () => null, 1.5, null, null],
    ['where it shows at another time', moveIn('inner'), () => null, 0.5, 'inner', 'inner'],
    ['when it also makes a composition', groupIn(null), () => 'other', 0, null, null],
    ['where a group shows as its layers did', groupIn('inner'), () => null, 1.5, 'inner', 'inner'],
    ['when it takes away the open one', groupIn('inner'), newest, 0, 'inner', 'inner'],
    ['that it brings back', create, () => 'other', 0, 'other', 'new'],
  ])('%s', (_, act, place, time, undone, redone) => {
    for (const isShared of [false, true]) {
      const project = nestedProject();
      const { editor } = createTestEditor(project, isShared ? createTestSession(project) : {});
      act(editor);
      // Noted before the undo, which may take this composition away.
      const made = newest(editor);
      for (const [step, expected] of [
        ['undoEdit', undone],
        ['redoEdit', redone],
      ] as const) {
        // The place is worked out anew for each step. Once undo has removed the composition of a
        // group, for example, `newest` gives "other", and redo starts from there.
        editor.document.openComposition(place(editor));
        // Opening a composition sets the time to 0, so the playhead can only be placed afterwards.
        editor.playback.seekTime(time);
        editor.document[step]();
        expect(editor.state.compositionId).toBe(expected === 'new' ? made : expected);
      }
    }
  });

  test('and nothing that others have changed in the same moment', () => {
    const project = nestedProject();
    const { session, others } = createTestSession(project);
    const { editor } = createTestEditor(project, { session });
    moveIn(null)(editor);
    // Leaves a change of values begun but not ended, so that the edit of the others falls into it.
    editor.values.adjustLayerValues('b', {}, 'start');
    // Changes only layers inside compositions; those of the main one, where the step to undo was
    // made, stay as they are.
    others.edit(({ compositions = [], ...shared }) => ({
      ...shared,
      compositions: compositions.map((each) => ({ ...each, layers: each.layers.map((layer) => ({ ...layer, y: 7 })) })),
    }));
    editor.document.undoEdit();
    // The main composition stays open although layers of "inner" have changed too, since that
    // wasn't the work of the undone step. The next check makes sure that the others' change did
    // arrive.
    expect(editor.state.compositionId).toBe(null);
    expect(editor.state.project.compositions?.[0].layers[0].y).toBe(7);
  });
});

describe('the selection', () => {
  test('loses what an undo takes away and keeps the rest', () => {
    const { editor } = createTestEditor(keyedProject());
    editor.keys.toggleKeyAtPlayhead('b', 'y');
    const [added] = editor.state.selectedKeys;
    const old = { layerId: 'a', property: 'x', id: 'last' } as const;
    editor.layers.addShapeLayer('star');
    editor.store.setState({ selectedKeys: [old, added] });
    // Shows a view without the star and the added key directly. No remembered selection comes with
    // it, so the result rests only on dropping what the view no longer has.
    editor.document.showView({ ...keyedProject(), id: editor.state.project.id });
    expect(editor.state).toMatchObject({ selectedLayerId: null, selectedKeys: [old] });
  });

  test.each<[string, (editor: Editor) => void]>([
    ['were deleted', ({ layers }) => layers.deleteSelectedLayers()],
    ['were copied', ({ layers }) => layers.duplicateSelectedLayer()],
    ['were cut in two', ({ layers }) => layers.splitSelectedLayer()],
    ['were grouped', ({ layers }) => layers.groupSelectedLayers()],
  ])('is the one of before again once layers that %s are as they were', (_, act) => {
    const { editor } = createTestEditor(keyedProject());
    const chosen = () => chosenLayers(editor.state).map(({ id }) => id);
    editor.store.setState({ ...theseLayers(['a', 'b']), time: 1 });
    act(editor);
    // Makes sure that the action has changed the selection; otherwise the checks after undo would
    // prove nothing.
    expect(chosen()).not.toEqual(['a', 'b']);
    // The second round undoes a step that was redone, so redo has to keep the earlier selection
    // along with it.
    for (const _ of ['once', 'and again']) {
      editor.document.undoEdit();
      expect(chosen()).toEqual(['a', 'b']);
      editor.document.redoEdit();
    }
  });

  test.each(['alone', 'with others'])(
    '%s, has a deleted key, point or layer again once that is back, so that Delete takes no more',
    (company) => {
      const project = keyedProject();
      const { editor } = createTestEditor(project, company === 'alone' ? {} : createTestSession(project));
      const selectedKeys = [{ layerId: 'a', property: 'x', id: 'last' }] as const;
      editor.store.setState({ selectedLayerId: 'a', selectedKeys });
      editor.keys.deleteKeys(selectedKeys);
      expect(editor.state.selectedKeys).toEqual([]);
      editor.document.undoEdit();
      // The key has to be selected again, not just its layer, or the next Delete would take the
      // whole layer.
      expect(editor.state).toMatchObject({ selectedLayerId: 'a', selectedKeys });

      editor.canvas.editLayerPoints();
      // Set on its own once points are being edited, because the editor drops a selected point
      // when the layer changes or the tool is "select".
      editor.store.setState({ selectedPointIndex: 1 });
      editor.canvas.deleteSelectedPoint();
      expect(editor.state.selectedPointIndex).toBe(null);
      editor.document.undoEdit();
      expect(editor.state.selectedPointIndex).toBe(1);

      editor.store.setState(theseLayers(['a', 'b']));
      editor.layers.deleteSelectedLayers();
      for (const _ of ['once', 'and again']) {
        editor.document.undoEdit();
        expect(chosenLayers(editor.state).map(({ id }) => id)).toEqual(['a', 'b']);
        editor.document.redoEdit();
        // Redo deletes the layers again, and nothing else may take their place in the selection.
        expect(chosenLayers(editor.state)).toEqual([]);
      }
    },
  );

  test('doesn’t take a point of one path over to the next', () => {
    const { editor } = createTestEditor(keyedProject());
    editor.store.setState({ selectedLayerId: 'a' });
    editor.canvas.editLayerPoints();
    editor.store.setState({ selectedPointIndex: 2 });
    // The new path has three points as well, so index 2 would be valid in it. Checking the range
    // alone wouldn't notice that the point belongs to the old path.
    editor.store.setState({ penPoints: [0, 50, 90].map((x) => ({ x, y: x * x })) });
    editor.canvas.finishPenPath();
    // The tool is "nodes", so it is the change of layer that clears the point, not the tool.
    expect(editor.state).toMatchObject({ tool: 'nodes', selectedPointIndex: null });
  });
});

describe('compositions', () => {
  test('the way leads into them and back', () => {
    const { editor } = createTestEditor(keyedProject());
    editor.document.openComposition('inner');
    expect(editor.state).toMatchObject({ compositionPath: [null, 'inner'], selectedLayerId: 'inner-c', time: 0 });
    // An unknown id is turned down before anything is closed or reset, so "inner" stays open.
    editor.document.openComposition('missing');
    expect(editor.state.compositionId).toBe('inner');
    editor.document.openComposition(null, true);
    expect(editor.state).toMatchObject({ compositionPath: [null], selectedLayerId: null });
    // For the main composition the view is the project itself, not a copy.
    expect(editor.state.view).toBe(editor.state.project);
  });

  test('one that an undo takes away gives way to the main one', () => {
    const { compositions, ...project } = keyedProject();
    const { editor } = createTestEditor(project);
    // Adds the compositions in a step of its own, so that undoing it removes the one that is open
    // by then.
    editor.document.edit({
      label: 'Изменение композиции',
      change: () => ({ ...editor.state.view, compositions: compositions ?? [] }),
    });
    editor.document.openComposition('inner');
    editor.document.undoEdit();
    expect(editor.state).toMatchObject({ compositionId: null, compositionPath: [null] });
    expect(editor.state.view).toBe(editor.state.project);
  });

  test('the way leaves out one that an undo takes away', () => {
    const { editor } = createTestEditor(keyedProject());
    createAndOpenComposition(editor, 'Новая');
    // The way is now the main composition, the new one and "inner". Undo removes the middle one,
    // and the way closes up around it.
    editor.document.openComposition('inner');
    editor.document.undoEdit();
    expect(editor.state).toMatchObject({ compositionId: 'inner', compositionPath: [null, 'inner'] });
  });

  test('an edit inside one leaves everything else as it was', () => {
    const { editor } = createTestEditor(keyedProject());
    const before = editor.state.project;
    editor.document.openComposition('inner');
    editor.document.edit({ label: 'Изменение слоя', change: changeLayer('inner-b', (layer) => ({ ...layer, x: 5 })) });
    const { project } = editor.state;
    // Identity matters here: undo counts what versions share only once, so copying untouched
    // layers would use up its memory sooner.
    expect(project.layers).toBe(before.layers);
    expect(project.compositions?.[0].layers[0]).toBe(before.compositions?.[0].layers[0]);
    expect(project.compositions?.[0].layers[1].x).toBe(5);
  });
});

test('two edits in one event build on each other, whoever listens in between', () => {
  const { editor } = createTestEditor(keyedProject());
  let seen = 0;
  // In the main composition both are one object, so a listener that was called between two halves
  // of a change would see them differ.
  editor.store.subscribe(({ project, view }) => {
    expect(view).toBe(project);
    seen++;
  });
  moveTo(editor, 5);
  // Reads the `x` that the first edit has just set: 5 + 1 gives 6. Built on an older view, it
  // would give another `y` and undo the move.
  editor.document.edit({
    label: 'Изменение слоя',
    change: changeLayer('b', (layer) => ({ ...layer, y: layer.x + 1 })),
  });
  expect(editor.state.view.layers[1]).toMatchObject({ x: 5, y: 6 });
  expect(seen).toBeGreaterThan(1);
});

test('a project is put right where an edit, or an older studio, has left keys that its file can’t have', () => {
  const broken = (view: AnimationProject): AnimationProject => {
    // All three keys have the same id. Their values lie on one line, 100 for each second, which
    // makes the value between them easy to check.
    const x: Track = [0, 1, 5].map((time) => ({ id: 'a', time, value: 100 * time, easing: 'linear' }));
    return { ...view, layers: view.layers.map((layer) => ({ ...layer, tracks: { x } })) };
  };
  const faults: Error[] = [];
  const { editor } = createTestEditor(broken(keyedProject()), { tellFault: (fault) => faults.push(fault) });
  checkEditor(editor);
  // Projects that are opened or taken over are put right silently, as no edit is to blame for
  // them.
  expect(faults).toHaveLength(0);
  editor.document.takeSaved(broken(editor.state.project));
  checkEditor(editor);
  // The edit is accepted with its keys put right, and only this one is reported as a fault.
  expect(editor.document.edit({ label: 'Время слоя', change: broken })).toBe(true);
  checkEditor(editor);
  expect(faults).toHaveLength(1);
  // Between 100 at second 1 and 500 at second 5, the value at 2.5 is 100 + 400 × 1.5 / 4 = 250, so
  // the repair has kept the course of the movement.
  expect(propertyValueAt(editor.state.view.layers[0], 'x', 2.5)).toBeCloseTo(250);
});
