import type { Layer } from '#animation/document';
import type { Vector } from '#basics';
import { isDrag } from '#platform';
import { keptSelection } from '../../document/keptSelection';
import type { Editor } from '../../Editor';
import { chosenLayers } from '../../layers/chosenLayers';
import type { ScreenPoint } from './CanvasView';
import { createPinch } from './createPinch';
import { layersInFrame } from './layersInFrame';

/** What a pointer does to the view, with what it needs of how things were. */
type ViewGesture = { pointerId: number; start: Vector } & (
  | { kind: 'pan'; pan: Vector }
  | { kind: 'marquee'; chosenBefore: readonly string[]; near: Layer | undefined }
);

/** Moving the view with a pointer, zooming it with two fingers, and the selection frame. */
export function createViewGestures(editor: Editor, offsetOf: (pointer: ScreenPoint) => Vector) {
  const { store } = editor;
  const pinch = createPinch(editor, offsetOf);
  let gesture: ViewGesture | null = null;
  let space: { moved: boolean } | null = null;
  /** As it was before the first pointer went down. */
  let untouched = editor.state;

  function open(event: PointerEvent, begun: ViewGesture): true {
    event.preventDefault();
    editor.playback.stopPlayback();
    gesture = begun;
    return true;
  }

  const isBusyWith = ({ isPrimary }: PointerEvent) => gesture || editor.openEdits.canvas || !isPrimary;

  function beginPan(event: PointerEvent): boolean {
    return (
      event.button < 2 && !isBusyWith(event) && open(event, { ...pointerOf(event), kind: 'pan', pan: editor.state.pan })
    );
  }

  function cancel() {
    if (gesture?.kind === 'pan') store.setState({ pan: gesture.pan });
    if (gesture?.kind === 'marquee') store.setState({ marquee: null });
    gesture = null;
  }

  /** A finger that came a moment before another one, or before a pen, may have chosen something else and begun to drag it. */
  function takeBackPress(): void {
    cancel();
    editor.canvas.cancelCanvasGesture();
    store.setState(({ view }) => ({ tool: untouched.tool, ...keptSelection(view, untouched) }));
  }

  function chooseLayers(before: readonly string[], hits: readonly string[]) {
    const chosen = [...new Set([...before, ...hits])];
    store.setState({
      marquee: null,
      selectedLayerIds: chosen.length > 1 ? chosen : null,
      selectedLayerId: chosen.at(-1) ?? null,
      selectedKeys: [],
      selectedPointIndex: null,
    });
  }

  return {
    isViewGestureOpen: () => gesture !== null || pinch.isOpen(),
    /** While the space bar is held, a drag moves the view. */
    holdSpace(): void {
      space ??= { moved: false };
    },
    /** Whether the space bar was only tapped, without moving the view. */
    releaseSpace(): boolean {
      const isTap = space?.moved === false;
      space = null;
      return isTap;
    },
    /** Begins to move the view when this pointer is meant for that whatever the tool: the middle button, the space bar, or a second finger. */
    beginViewGesture(event: PointerEvent): boolean {
      if (pinch.press(event)) {
        event.preventDefault();
        takeBackPress();
        return true;
      }
      untouched = editor.state;
      const isPan = (event.button === 1 || space !== null) && beginPan(event);
      if (isPan && space) space.moved = true;
      return isPan;
    },
    /** What fingers still have in the hand wasn't meant. */
    takeBackFingers(): void {
      pinch.release();
      if (gesture || editor.openEdits.canvas) takeBackPress();
    },
    beginPan,
    /** Begins a selection frame on the empty canvas. A click without a drag means the layer `near` it. */
    beginMarquee(event: PointerEvent, near?: Layer): boolean {
      if (isBusyWith(event) || event.button !== 0) return false;
      const isAdding = event.shiftKey || event.ctrlKey || event.metaKey;
      const chosen = isAdding ? chosenLayers(editor.state).map(({ id }) => id) : [];
      const point = editor.view.pointAt(event);
      store.setState({ marquee: [point, point] });
      return open(event, { ...pointerOf(event), kind: 'marquee', chosenBefore: chosen, near });
    },
    moveViewGesture(event: PointerEvent): void {
      pinch.move(event);
      if (gesture?.pointerId !== event.pointerId) return;
      const { start } = gesture;
      const { marquee } = editor.state;
      if (gesture.kind === 'pan') {
        const [x, y] = gesture.pan;
        store.setState({ pan: [x + event.clientX - start[0], y + event.clientY - start[1]] });
      } else if (marquee) store.setState({ marquee: [marquee[0], editor.view.pointAt(event)] });
    },
    /** Without an event, or with a lost pointer, the gesture is cancelled: the view goes back, and a frame selects nothing. */
    endViewGesture(event?: PointerEvent): void {
      pinch.release(event?.pointerId);
      if (!gesture || (event && gesture.pointerId !== event.pointerId)) return;
      if (event?.type !== 'pointerup') {
        cancel();
        return;
      }
      const { kind, start } = gesture;
      if (kind === 'marquee') {
        const isClick = !isDrag(event.clientX - start[0], event.clientY - start[1], event.pointerType === 'touch');
        chooseLayers(gesture.chosenBefore, isClick ? [] : layersInFrame(editor.state, editor.view.pointAt(event)));
        if (isClick && gesture.near) editor.layers.selectLayer(gesture.near.id, gesture.chosenBefore.length > 0);
      }
      gesture = null;
    },
  };
}

function pointerOf({ pointerId, clientX, clientY }: PointerEvent): { pointerId: number; start: Vector } {
  return { pointerId, start: [clientX, clientY] };
}
