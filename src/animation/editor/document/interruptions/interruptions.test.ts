/*
 * Begins each kind of edit on a test editor, interrupts it or lets it finish, and compares the
 * project's content with what it was before. An entry of `openEdits` starts an edit, shows a first
 * change and returns the function that completes it; an entry of `interruptions` is one event or
 * call that must end it. `begin` joins the two, and the tests run both in the main composition and
 * in 'inner'.
 */
import { describe, expect, test } from 'vitest';
import type { KeyRef, Layer } from '#animation/document';
import type { Editor } from '../../Editor';
import { canvasPointer } from '../../testing/canvasPointer';
import { createTestEditor } from '../../testing/createTestEditor';
import { keyedProject } from '../../testing/keyedProject';

type TestEditor = ReturnType<typeof createTestEditor>;

/** Every kind of edit that can be in the user's hand: begun and shown, then let go. */
const openEdits: Record<string, (editor: Editor, layer: Layer, key: KeyRef) => () => void> = {
  'a drag on the canvas'(editor, layer) {
    const pointer = canvasPointer(editor);
    editor.canvas.beginCanvasGesture(pointer.down(0, 0), 'move', layer);
    pointer.move(40, 30);
    return () => pointer.end(40, 30);
  },
  'a drag of keys'({ keys }, _, key) {
    // The last argument tells a drag still under way from its end: false here, true in the
    // function returned, over the same distance.
    keys.moveKeys([key], 0.5, false);
    return () => keys.moveKeys([key], 0.5, true);
  },
  'an edit in the graph'({ graph }, layer) {
    // The track returned at the start is the base for the edit: both later phases pass it without
    // its first key, so the change is a key taken away.
    const track = graph.applyGraphTrackChange(layer.id, 'x', [], 'start') ?? [];
    graph.applyGraphTrackChange(layer.id, 'x', track.slice(1), 'update', 1);
    return () => graph.applyGraphTrackChange(layer.id, 'x', track.slice(1), 'commit', 1);
  },
  'a fill preview'({ values }, { id }) {
    values.previewFillChange(id, { id: 'edit', phase: 'start' });
    values.previewFillChange(id, { id: 'edit', phase: 'update', patch: { fill: '#ff0000' } });
    return () => values.previewFillChange(id, { id: 'edit', phase: 'commit' });
  },
  'the value pad'({ values }, { id }) {
    values.adjustLayerValues(id, {}, 'start');
    values.adjustLayerValues(id, { rotation: 45 }, 'update');
    return () => void values.adjustLayerValues(id, { rotation: 45 }, 'commit');
  },
};

/**
 * Opening the composition null counts as an interruption even where null is already the open one,
 * because openComposition ends the gestures before it sets any state.
 */
const interruptions: Record<string, (test: TestEditor) => unknown> = {
  undo: ({ editor }) => editor.document.undoEdit(),
  redo: ({ editor }) => editor.document.redoEdit(),
  'another window': ({ events }) => events.dispatchEvent(new Event('blur')),
  'the host that saves': ({ events }) => events.dispatchEvent(new Event('brindlarc-flush-request')),
  'a control of the host shell': ({ events }) => events.dispatchEvent(new Event('brindlarc-native-control-activate')),
  'a hidden page'({ page, events }) {
    // The page has to be hidden before the event goes out, so that a listener finds the new state.
    page.isVisible = false;
    events.dispatchEvent(new Event('visibilitychange'));
  },
  'a pointer elsewhere': ({ editor }) =>
    editor.document.handleEditorPointerDown({ target: { closest: () => null } } as unknown as PointerEvent),
  'another composition': ({ editor }) => editor.document.openComposition(null),
  closing: ({ editor }) => editor.saving.closeEditor(),
};

describe.each([null, 'inner'])('in composition %s', (compositionId) => {
  function begin(kind: string) {
    const test = createTestEditor(keyedProject());
    const { editor } = test;
    editor.document.openComposition(compositionId);
    const before = editor.state.project;
    const [layer] = editor.state.view.layers;
    const finish = openEdits[kind](editor, layer, { layerId: layer.id, property: 'x', id: 'last' });
    // Without this and the next expectation, an edit that never began would pass the tests of
    // interruption, as there would be nothing to put back.
    expect(editor.document.isGestureOpen()).toBe(true);
    expect(layersOf(editor)).not.toEqual(contentOf(before));
    return { ...test, before, finish };
  }

  // Five kinds of edit times nine interruptions make 45 cases for each composition.
  const cases = Object.keys(openEdits).flatMap((kind) => Object.keys(interruptions).map((name) => [kind, name]));
  test.each(cases)('%s leaves nothing behind after %s', (kind, name) => {
    const { before, ...test } = begin(kind);
    interruptions[name](test);
    const { editor, snapshotRef } = test;
    expect(layersOf(editor)).toEqual(contentOf(before));
    expect(editor.document.isGestureOpen()).toBe(false);
    // Undo in the middle of an edit takes back just that edit: it leaves no step to redo, and
    // neither do the others.
    expect(editor.state).toMatchObject({ canUndo: false, canRedo: false });
    expect(snapshotRef.current).toBe(editor.state.project);
  });

  test.each(['a drag on the canvas', 'an edit in the graph', 'a fill preview', 'the value pad'])(
    '%s that was interrupted takes no late step',
    (kind) => {
      const { editor, before, finish } = begin(kind);
      editor.document.endEditorGestures();
      // The pointer or panel may still report the end of an edit that is already closed; this must
      // neither change the layers nor add an undo step.
      finish();
      expect(layersOf(editor)).toEqual(contentOf(before));
      expect(editor.state.canUndo).toBe(false);
    },
  );

  test.each(Object.keys(openEdits))('%s is one undo step', (kind) => {
    const { editor, before, finish } = begin(kind);
    finish();
    const after = layersOf(editor);
    expect(after).not.toEqual(contentOf(before));
    editor.document.undoEdit();
    expect(layersOf(editor)).toEqual(contentOf(before));
    expect(editor.state.canUndo).toBe(false);
    editor.document.redoEdit();
    expect(layersOf(editor)).toEqual(after);
  });
});

/**
 * Compares just layers and compositions, so a field such as `updatedAt` can't make equal content
 * differ.
 */
const contentOf = ({ layers, compositions }: Editor['state']['project']) => ({ layers, compositions });
const layersOf = (editor: Editor) => contentOf(editor.state.project);
