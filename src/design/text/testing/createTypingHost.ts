/*
 * Builds a host for typing from a real scene graph and undo manager, with the rest reduced to
 * plain state, `onChange` or nothing. An edit runs between `beginStep` and either `commit`, which
 * hands the recorded change to the undo manager, or `cancel`, which puts the graph back.
 */
import { recordGraphChange, restoreGraphChange, SceneGraph, UndoManager } from '#design/scene';
import type { TextEditingHost } from '../editing/TextEditingHost';
import type { TextPreparation } from '../prepared/TextPreparation';

/** As much of a design editor as typing needs. `onChange` hears when another text is edited, and of all that happens to it. */
export function createTypingHost(texts: TextPreparation | null, onChange: () => void = () => {}) {
  const graph = new SceneGraph();
  const undo = new UndoManager();
  const state = { editingTextId: null as string | null, panX: 0, panY: 0, zoom: 1 };

  const beginStep: TextEditingHost['beginStep'] = () => {
    undo.settle();
    const finish = recordGraphChange(graph);
    return {
      cancel: () => restoreGraphChange(graph, finish(), 'before'),
      commit(label) {
        // The work is already done at this point, so the change is only recorded. Undo and redo
        // restore the two sides of this one change.
        const change = finish();
        undo.push({
          label,
          forward: () => restoreGraphChange(graph, change, 'after'),
          inverse: () => restoreGraphChange(graph, change, 'before'),
        });
      },
    };
  };

  return {
    graph,
    undo,
    state,
    texts,
    beginStep,
    undoAction: () => undo.undo(),
    redoAction: () => undo.redo(),
    recordStep(label, work) {
      // The step has to begin before `work` runs, or its changes to the graph would not be part of
      // the record.
      const step = beginStep();
      const result = work();
      step.commit(label);
      return result;
    },
    dropText: (id) => graph.deleteNode(id),
    setEditingTextId(id) {
      state.editingTextId = id;
      onChange();
    },
    requestRender: onChange,
    requestRepaint: () => {},
    textSelectionChanged: onChange,
    typingRefused: () => {},
  } satisfies TextEditingHost;
}
