import { hidesKeyups, isForInputMethod } from '#basics';
import type { Editor, EditorTool } from '#design/editor';
import { getNodeSpace, rectCenter } from '#design/scene';
import { isHeldDelete, isModalOpen, isNoControl, isTextEntryTarget, isUndoKey } from '#platform';
import type { CanvasDrag } from '../drags/CanvasDrag';
import { isVertexLast, takeBackVertex } from '../drags/penSteps';
import { removeSelectedStop } from '../drags/startGradient';
import { finishPath } from '../drags/startPenDrag';
import { toolsInHand } from './toolsInHand';

interface CanvasKeyOptions {
  isEnabled(): boolean;
  dragInHand(): CanvasDrag | null;
  interrupt(): void;
  tell(failure: unknown): void;
  /** Alt, Control, Command or Shift went down or up while nothing is in the hand. */
  holdKeys(event: KeyboardEvent): void;
}

/** Escape gives up what is in the hand, or ends the pen's path. While Space is held, the view moves with the pointer. Delete removes the chosen guide or colour of a gradient. The answer ends all that. */
export function followCanvasKeys(
  editor: Editor,
  { isEnabled, dragInHand, interrupt, tell, holdKeys }: CanvasKeyOptions,
): () => void {
  let toolBefore: EditorTool | null = null;

  function restoreTool(): void {
    if (toolBefore) editor.setTool(toolBefore);
    toolBefore = null;
  }

  function press(event: KeyboardEvent): void {
    if (!isEnabled() || isForInputMethod(event) || event.defaultPrevented || isTextEntryTarget(event.target)) return;
    const drag = dragInHand();
    // Over a dialog, keys are the dialog's.
    if (!drag && isModalOpen()) return;
    if (isHeldDelete(event)) consume(event);
    else if (event.code === 'Escape' && drag) {
      consume(event);
      interrupt();
    } else if ((event.code === 'Escape' || event.key === 'Enter') && editor.state.penState && !isForControl(event)) {
      consume(event);
      finishPath(editor, false);
    } else if (
      event.key === 'Enter' &&
      !event.repeat &&
      !drag &&
      isOnCanvas(event.target) &&
      toolsInHand[editor.state.activeTool].byKey
    ) {
      consume(event);
      try {
        drawByKey(editor);
      } catch (failure) {
        tell(failure);
      }
    } else if (event.code === 'Space') holdSpace(event, drag);
    else if (editor.state.penState && !drag && (isDelete(event) || (isUndoKey(event) && isVertexLast(editor)))) {
      consume(event);
      takeBackVertex(editor);
    } else if (isDelete(event)) {
      if (!drag && ((isOnCanvas(event.target) && removeSelectedStop(editor)) || removeSelectedGuide(editor)))
        consume(event);
    } else if (isModifier(event) && !drag) holdKeys(event);
  }

  function holdSpace(event: KeyboardEvent, drag: CanvasDrag | null): void {
    if (drag) {
      if (drag.holdSpace?.(true)) consume(event);
    } else if (!editor.state.editingTextId && !isForControl(event)) {
      event.preventDefault();
      if (event.repeat) return;
      toolBefore ??= editor.state.activeTool;
      editor.setTool('HAND');
    }
  }

  function release(event: KeyboardEvent): void {
    // Firefox would open its menu, which moves the page and takes the next key.
    if (event.key === 'Alt' && isEnabled()) event.preventDefault();
    if (isModifier(event) && isEnabled() && !dragInHand()) holdKeys(event);
    if (event.code !== 'Space' && !hidesKeyups(event)) return;
    dragInHand()?.holdSpace?.(false);
    restoreTool();
  }

  const listening = new AbortController();
  const options = { signal: listening.signal, capture: true };
  window.addEventListener('keydown', press, options);
  window.addEventListener('keyup', release, options);
  // Only the window's own: the press that moves the view takes the focus from wherever it was.
  window.addEventListener('blur', restoreTool, { signal: listening.signal });
  return () => listening.abort();
}

/** Places what the tool draws in the middle of what is selected, or else of the view. */
function drawByKey(editor: Editor): void {
  const { activeTool, panX, panY, zoom } = editor.state;
  const { byKey } = toolsInHand[activeTool];
  if (byKey === 'none') throw new Error('Пером и карандашом рисуют мышью или пальцем.');
  const [selected] = editor.graph.getNodes(editor.state.selectedIds);
  const { x, y } = selected ? rectCenter(getNodeSpace(editor.graph).bounds(selected)) : editor.viewCenter();
  const screen = { x: x * zoom + panX, y: y * zoom + panY };
  byKey?.(editor, { x, y, screen, shift: false, alt: false, control: false, meta: false, isFinger: false })?.commit();
}

function removeSelectedGuide(editor: Editor): boolean {
  const { selectedIds, editingTextId, guides } = editor.state;
  const { selected } = guides;
  if (!selected || selectedIds.size || editingTextId || !editor.removeGuide(selected.ownerId, selected.guideId))
    return false;
  editor.setSelectedGuide(null);
  return true;
}

function isDelete({ code }: KeyboardEvent): boolean {
  return code === 'Delete' || code === 'Backspace';
}

function isModifier({ key }: KeyboardEvent): boolean {
  return key === 'Alt' || key === 'Control' || key === 'Meta' || key === 'Shift';
}

function consume(event: KeyboardEvent): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** Elsewhere Enter presses buttons, and Tab leads on to the next one. */
export function isOnCanvas(target: EventTarget | null): boolean {
  return target instanceof HTMLCanvasElement || isNoControl(target);
}

/** Space presses buttons, ticks boxes and opens lists. */
function isForControl({ target }: KeyboardEvent): boolean {
  return target instanceof Element && target.closest(pressedBySpace) !== null;
}

const pressedBySpace =
  'button, a, summary, select, input[type="checkbox"], input[type="radio"], [role="button"], [role="menu"]';
