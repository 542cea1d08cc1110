import type { Layer } from '#animation/document';
import { fitForDrawing, isWalking, keepPage, translate } from '#platform';
import type { Editor } from '../../Editor';
import { handleAt } from '../handleAt';
import { canvasTools } from '../tools/canvasTools';
import { selectionFrameOf } from '../transform/selectionFrame';
import type { CanvasPicture } from './createCanvasPicture';
import { handleCursor } from './handleCursor';

/** Hands all that pointers do in the canvas area to the editor. The result ends that. */
export function listenToCanvas(area: HTMLElement, editor: Editor, picture: CanvasPicture): () => void {
  const listening = new AbortController();
  function on<Type extends keyof HTMLElementEventMap>(type: Type, react: (event: HTMLElementEventMap[Type]) => void) {
    area.addEventListener(type, react, { signal: listening.signal, passive: false });
  }

  function press(event: PointerEvent) {
    const isOnControl = isControl(event);
    // First, so that a number which is still being typed elsewhere becomes an edit of its own.
    if (!isOnControl) {
      area.focus({ preventScroll: true, focusVisible: false });
      // Ctrl+A selects the page's words while the editor opens.
      getSelection()?.removeAllRanges();
    }
    editor.view.placeStage(area.getBoundingClientRect());
    if (!editor.view.beginViewGesture(event) && !isOnControl)
      editor.canvas.press(event, () => picture.layerAt(event, event.pointerType === 'touch'), {
        layerBeside: () => (event.pointerType === 'touch' ? undefined : picture.layerBeside(event)),
        colorUnder: () => picture.colorAt(event),
      });
    if (!event.defaultPrevented) return;
    // Whoever began to drag something gets the pointer wherever it goes, also out of the window.
    area.setPointerCapture(event.pointerId);
    picture.lift(layersToLift(editor));
  }

  function move(event: PointerEvent) {
    editor.view.moveViewGesture(event);
    editor.canvas.updateCanvasGesture(event);
    if (event.pointerType === 'mouse' && !event.buttons) showCursor(area, editor, event);
  }

  function end(event: PointerEvent) {
    editor.view.endViewGesture(event);
    editor.canvas.endCanvasGesture(event);
    picture.lift(layersToLift(editor));
  }

  on('pointerdown', press);
  on('pointermove', move);
  on('pointerup', end);
  on('pointercancel', end);
  on('lostpointercapture', end);
  on('wheel', (event) => {
    editor.view.placeStage(area.getBoundingClientRect());
    editor.view.wheel(event);
  });
  // Browsers would also show the focus after a click, from the first key on, and whenever the palette gives it back.
  on('focusin', () => area.toggleAttribute('data-by-key', isWalking()));
  on('dblclick', (event) => {
    const layer = isControl(event) ? undefined : picture.layerAt(event, false);
    if (layer) canvasTools[editor.state.tool].pressTwice?.(editor, layer);
  });
  const endings = [
    fitForDrawing(area, {
      takeBack: editor.view.takeBackFingers,
      isDrawing: () => editor.openEdits.canvas?.mode === 'draw',
    }),
    keepPage(area),
  ];
  return () => {
    for (const end of endings) end();
    listening.abort();
  };
}

/** A layer that grows would look coarse when it is kept apart. */
function layersToLift({ openEdits: { canvas } }: Editor): readonly Layer[] {
  return canvas && canvas.mode !== 'scale' && canvas.mode !== 'side' ? canvas.movingLayers : [];
}

/** Buttons that lie on the canvas keep their presses. */
function isControl({ target }: Event): boolean {
  return target instanceof Element && target.closest('button') !== null;
}

function showCursor(area: HTMLElement, editor: Editor, event: PointerEvent): void {
  const handle = handleAt(editor, event);
  const frame = handle && selectionFrameOf(editor.state);
  area.style.cursor = handle ? handleCursor(handle, frame) : '';
  area.title = handle?.mode === 'side' ? translate('Изменить размер за сторону') : '';
}
