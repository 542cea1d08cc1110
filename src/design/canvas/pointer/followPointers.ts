import type { Editor } from '#design/editor';
import type { Point } from '#design/scene';
import { fitForDrawing, isDrag, keepPage, pointerWay } from '#platform';
import type { CanvasDrag, CanvasPointer } from '../drags/CanvasDrag';
import { rulerAt, startGuide } from '../drags/startGuide';
import { finishPath } from '../drags/startPenDrag';
import { editTextAt, startTextSelection } from '../drags/startTextSelection';
import type { OpenField } from '../fields/CanvasField';
import { addsToSelection } from '../hits/selectionHits';
import { createEdgeScroll } from './createEdgeScroll';
import { createHold } from './createHold';
import { createHover } from './createHover';
import { createPinch } from './createPinch';
import { doubleClick } from './doubleClick';
import { followCanvasKeys } from './followCanvasKeys';
import { toolsInHand } from './toolsInHand';

interface PointerOptions {
  isEnabled(): boolean;
  /** Tells people why something couldn't be done. */
  tell(failure: unknown): void;
  readonly openField: OpenField;
}

/**
 * Lets the mouse, a pen or a finger work on the design with the tool of the moment. Two fingers move the view. At most one thing is in the
 * hand, and whatever interrupts it leaves everything as it was. The answer ends all that.
 */
export function followPointers(
  canvas: HTMLElement,
  editor: Editor,
  { isEnabled, tell, openField }: PointerOptions,
): () => void {
  const pinch = createPinch(editor);
  const hover = createHover(canvas, editor);
  const hold = createHold();
  const edges = createEdgeScroll(canvas, editor);
  const clicks = createClickCounter();
  let drag: CanvasDrag | null = null;
  /** Whose drag it is. Others are ignored. */
  let holder: number | null = null;
  let start: CanvasPointer | null = null;
  let last: CanvasPointer | null = null;
  let endEdit: (() => void) | null = null;
  /** The press has become a drag. */
  let hasMoved = false;
  /** A finger beside the text that is being typed: a second one may follow, and then both only move the view. */
  let isWaiting = false;
  /** Before the first press of a click or double click, and before the last press. */
  let selectedBefore: ReadonlySet<string> = new Set();
  let selectedAtPress: ReadonlySet<string> = new Set();

  function pointerOf(event: PointerEvent | MouseEvent): CanvasPointer {
    const { left, top } = canvas.getBoundingClientRect();
    const screen = { x: event.clientX - left, y: event.clientY - top };
    const { shiftKey: shift, altKey: alt, ctrlKey: control, metaKey: meta } = event;
    const isFinger = 'pointerType' in event && event.pointerType === 'touch';
    return { ...editor.screenToCanvas(screen.x, screen.y), screen, shift, alt, control, meta, isFinger };
  }

  function begin(next: CanvasDrag | null): void {
    drag = next;
    edges.end();
    endEdit?.();
    endEdit = drag ? editor.beginInteractiveEdit() : null;
    editor.setMeasurementMode('off');
    editor.setTransforming(drag?.transforms ?? false);
    hover.showCursor(drag?.cursor ?? null);
  }

  function end(how: 'commit' | 'cancel'): void {
    const ended = drag;
    drag = null;
    try {
      ended?.[how]();
    } finally {
      begin(null);
    }
  }

  /** After typing, browsers would put a ring around the whole board. */
  const takeFocus = () => canvas.focus({ preventScroll: true, focusVisible: false });

  function press(event: PointerEvent): void {
    if (!isEnabled() || event.button > 1) return;
    const pointer = pointerOf(event);
    hold.end();
    canvas.setPointerCapture(event.pointerId);
    if (pointer.isFinger && pinch.press(event.pointerId, pointer.screen)) {
      takeBackPress();
      return;
    }
    if (drag) return;
    // Whoever types goes on typing: the keyboard of a phone might not come back.
    const isTyping = document.activeElement?.matches('[data-canvas-text-input]');
    if (!isTyping) {
      takeFocus();
      // Words of the page that are still selected would be dragged in place of what is drawn.
      getSelection()?.removeAllRanges();
    }
    editor.setHoveredNode(null);
    editor.setSelectedGuide(null);
    clicks.press(event.timeStamp, pointer);
    selectedAtPress = editor.state.selectedIds;
    if (clicks.count === 1) selectedBefore = selectedAtPress;
    start = last = pointer;
    holder = event.pointerId;
    hasMoved = false;
    isWaiting = false;
    begin(startDrag(event.button === 1, pointer, pointer.isFinger));
    if (isTyping && !editor.state.editingTextId) takeFocus();
    const { activeTool, editingTextId } = editor.state;
    if (pointer.isFinger && activeTool === 'SELECT' && !editingTextId) hold.begin(event);
  }

  /** The finger moves or leaves alone, so it meant what lies there. */
  function endWaiting(): void {
    if (!isWaiting || !start) return;
    isWaiting = false;
    begin(startDrag(false, start));
    if (!editor.state.editingTextId) takeFocus();
  }

  /** What a finger began isn't meant: it only came a moment before another one, or before a pen. */
  function takeBackPress(): void {
    end('cancel');
    if (start && editor.state.selectedIds !== selectedAtPress) editor.select([...selectedAtPress]);
    start = null;
  }

  function startDrag(isMiddle: boolean, pointer: CanvasPointer, mayWait = false): CanvasDrag | null {
    const { activeTool, editingTextId, play } = editor.state;
    const tool = toolsInHand[isMiddle ? 'HAND' : activeTool];
    if (tool.movesView) return tool.press(editor, pointer);
    if (play) return null;
    const ruler = rulerAt(editor, pointer);
    if (ruler) return startGuide(editor, ruler, pointer);
    if (editingTextId) {
      const selecting = startTextSelection(editor, pointer, clicks.count);
      if (selecting) return selecting;
      isWaiting = mayWait;
      if (isWaiting) return null;
      // What the design has no room for stays in hand, where it can be made shorter.
      if (!editor.textEditing.finishText()) return null;
      const other = editor.hitTestAtPoint(pointer.x, pointer.y, true);
      if (other?.type === 'TEXT') {
        editTextAt(editor, other.id, pointer);
        return null;
      }
    }
    return tool.press(editor, pointer);
  }

  function move(event: PointerEvent): void {
    const pointer = pointerOf(event);
    if (pinch.move(event.pointerId, pointer.screen) || isOther(event)) return;
    if (start && !hasMoved && hasLeft(start.screen, pointer)) {
      hasMoved = true;
      hold.end();
      endWaiting();
    }
    last = pointer;
    if (drag) {
      if (!hasMoved && !drag.movesAtOnce) return;
      for (const place of drag.isLine ? pointerWay(event) : [event]) drag.move(pointerOf(place));
      if (drag?.scrolls && hasMoved && start) edges.follow(pointer.screen, start.screen);
    } else if (isEnabled() && !pointer.isFinger) hover.follow(pointer);
  }

  /** Wheel and keys move the view below the pointer, and what is in the hand stays there. */
  function followView(): void {
    if (drag && last && hasMoved) drag.move({ ...last, ...editor.screenToCanvas(last.screen.x, last.screen.y) });
    else if (!drag && isEnabled()) hover.moveView();
  }

  function release(event: PointerEvent): void {
    hold.end();
    if (pinch.release(event.pointerId) || isOther(event)) return;
    if (!drag && !start) return;
    const pointer = pointerOf(event);
    const isClick = start !== null && !hasMoved && event.button === 0;
    endWaiting();
    start = null;
    end('commit');
    const { activeTool, play } = editor.state;
    if (isClick && clicks.count % 2 === 0 && activeTool === 'SELECT' && !play)
      doubleClick(editor, pointer, { selectedBefore, openField });
    if (pointer.isFinger) hover.lift(pointer);
    else hover.follow(pointer);
  }

  function lose(event: PointerEvent): void {
    if (pinch.release(event.pointerId) || !isOther(event)) interrupt();
  }

  /** Whether something is in the hand, but not of this pointer. */
  function isOther({ pointerId }: PointerEvent): boolean {
    return (drag !== null || start !== null) && pointerId !== holder;
  }

  function interrupt(): void {
    start = null;
    hold.end();
    pinch.end();
    if (drag) end('cancel');
  }

  /** What is held down meanwhile is let go of unheard. */
  function leaveWindow(): void {
    interrupt();
    editor.setMeasurementMode('off');
  }

  const keys = followCanvasKeys(editor, {
    isEnabled,
    dragInHand: () => drag,
    interrupt,
    tell,
    holdKeys: hover.holdKeys,
  });
  const listening = new AbortController();
  const { signal } = listening;
  const listen = <Name extends keyof HTMLElementEventMap>(
    name: Name,
    react: (event: HTMLElementEventMap[Name]) => void,
  ) => {
    const reactOrGiveUp = (event: HTMLElementEventMap[Name]) => {
      try {
        react(event);
      } catch (failure) {
        interrupt();
        tell(failure);
      }
    };
    canvas.addEventListener(name, reactOrGiveUp, { signal });
  };
  listen('pointerdown', press);
  listen('pointermove', move);
  listen('pointerup', release);
  listen('pointercancel', lose);
  listen('contextmenu', () => {
    // A finger or Ctrl has opened it with a press that meant nothing else.
    if (start && !addsToSelection(editor, start)) takeBackPress();
    interrupt();
  });
  // Whoever saves or closes the design takes the focus first.
  listen('blur', () => {
    if (drag) interrupt();
  });
  listen('pointerleave', ({ pointerType }) => {
    if (pointerType !== 'touch') hover.leave();
  });
  window.addEventListener('blur', leaveWindow, { signal });
  const endings = [
    keys,
    keepPage(canvas),
    fitForDrawing(canvas, {
      takeBack() {
        takeBackPress();
        interrupt();
      },
      isDrawing: () => drag?.draws === true,
    }),
    editor.onEditorEvent('viewport:changed', followView),
    editor.onEditorEvent('tool:changed', interruptUnlessOwn),
    editor.onEditorEvent('graph:replaced', interrupt),
    editor.onEditorEvent('page:changed', interrupt),
  ];

  /** A drag that ends changes the tool by itself. */
  function interruptUnlessOwn(): void {
    if (drag) interrupt();
    endPath();
    hover.showCursor(null);
  }

  /** Another tool leaves the pen's path as it is. */
  function endPath(): void {
    const { activeTool, penState } = editor.state;
    if (!penState || activeTool === 'PEN' || toolsInHand[activeTool].movesView) return;
    finishPath(editor, false);
    editor.setTool(activeTool);
  }
  hover.showCursor(null);

  return () => {
    interrupt();
    listening.abort();
    for (const each of endings) each();
  };
}

function hasLeft({ x, y }: Point, { screen, isFinger }: CanvasPointer): boolean {
  return isDrag(screen.x - x, screen.y - y, isFinger);
}

/** Counts presses that follow each other quickly at one place. */
function createClickCounter() {
  let last = { time: Number.NEGATIVE_INFINITY, place: { x: 0, y: 0 } };
  let count = 0;
  return {
    get count() {
      return count;
    },
    press(time: number, { screen: place, isFinger }: CanvasPointer): void {
      const reach = isFinger ? 24 : 5;
      const isNear = Math.abs(place.x - last.place.x) < reach && Math.abs(place.y - last.place.y) < reach;
      count = time - last.time < 500 && isNear ? count + 1 : 1;
      last = { time, place };
    },
  };
}
