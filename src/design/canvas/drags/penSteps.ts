import type { Editor } from '#design/editor';

/** The vertices of the path that the pen draws are steps among the others. */
export function undoLast(editor: Editor): void {
  if (isVertexLast(editor)) takeBackVertex(editor);
  else editor.undoAction();
}

export function redoNext(editor: Editor): void {
  if (canBringBackVertex(editor)) bringBackVertex(editor);
  else editor.redoAction();
}

/** Whether a path is being drawn and nothing else was done since its last vertex. */
export function isVertexLast({ state, undo }: Editor): boolean {
  const { penState } = state;
  return penState !== null && penState.setAfter?.at(-1) === undo.peekUndo();
}

/** The path goes on from the vertex before. */
export function takeBackVertex(editor: Editor): void {
  const { penState, undonePens } = editor.state;
  if (!penState) return;
  const vertices = penState.vertices.slice(0, -1);
  const dragTangent = penState.segments.at(-1)?.tangentStart ?? null;
  const { setAfter = [], segments } = penState;
  const next = { ...penState, vertices, setAfter: setAfter.slice(0, -1), segments: segments.slice(0, -1), dragTangent };
  const undone = { pen: penState, done: editor.undo.peekUndo(), undone: editor.undo.peekRedo() };
  editor.store.setState({ penState: vertices.length ? next : null, undonePens: [...undonePens, undone] });
  editor.requestRender();
}

/** Whether a vertex was undone last, and nothing else was done or undone since. */
export function canBringBackVertex({ state, undo }: Editor): boolean {
  const last = state.undonePens.at(-1);
  return (
    last !== undefined && state.activeTool === 'PEN' && last.done === undo.peekUndo() && last.undone === undo.peekRedo()
  );
}

function bringBackVertex(editor: Editor): void {
  const { undonePens } = editor.state;
  editor.store.setState({ penState: undonePens.at(-1)?.pen ?? null, undonePens: undonePens.slice(0, -1) });
  editor.requestRender();
}
