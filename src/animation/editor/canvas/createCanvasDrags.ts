import { type AnyKeyRef, isReadyMade, type Layer, trackOfKey } from '#animation/document';
import { keyNear } from '#animation/timeline';
import { isDrag, pointerWay } from '#platform';
import { isSessionClosed, takeSessionProject } from '../collaboration/sessionState';
import type { Editor } from '../Editor';
import { chosenLayers } from '../layers/chosenLayers';
import { findEditableLayer } from '../layers/findLayer';
import { layerToDrag } from '../layers/layerToDrag';
import type { CanvasGesture, CanvasMode } from './CanvasGesture';
import { dragStep } from './drags/dragStep';
import { layerDrags } from './drags/layerDrags';
import { handleAt } from './handleAt';
import { noGuides } from './snapping/SnapTarget';
import { startGesture } from './startGesture';
import { canvasTools } from './tools/canvasTools';

/** What a pointer drags on the canvas, from the press to the undo step. */
export function createCanvasDrags(editor: Editor) {
  const { store, openEdits } = editor;

  function beginCanvasGesture(
    event: PointerEvent,
    mode: CanvasMode,
    layer: Layer | null = null,
    index = mode === 'scale' ? 3 : 0,
  ): void {
    if (!canBeginGesture(event)) return;
    event.preventDefault();
    if (layer?.locked) return;
    editor.playback.stopPlayback();
    const gesture = startGesture(editor, event, mode, layer, index);
    openEdits.canvas = gesture;
    if (gesture.snap) store.setState({ snapGuides: noGuides });
  }

  /** Whether this pointer may begin anything on the canvas. The hand that holds the phone may touch it before a finger draws. */
  function canBeginGesture(event: PointerEvent): boolean {
    const { drawing } = canvasTools[editor.state.tool];
    const isFirst = event.isPrimary || event.pointerType !== 'touch' || drawing !== undefined;
    return isFirst && event.button === 0 && !isSessionClosed(editor) && !editor.state.isReadOnly && !openEdits.canvas;
  }

  function updateCanvasGesture(event: PointerEvent): void {
    const gesture = openEdits.canvas;
    if (gesture?.pointerId !== event.pointerId) return;
    const { mode, layer } = gesture;
    const tool = canvasTools[editor.state.tool];
    if (mode === 'draw') {
      if (!tool.drawsAtOnce && !isDragged(gesture, event)) return;
      openEdits.canvas = { ...gesture, moved: true };
      tool.move?.(editor, pointerWay(event).map(editor.view.newPointAt), gesture.start, event);
    } else if (!layer) return;
    else if (!findEditableLayer(editor, layer.id) || isSessionClosed(editor)) {
      // Others have removed or locked the layer meanwhile.
      forgetCanvasGesture();
      takeSessionProject(editor);
    } else if (isDragged(gesture, event)) {
      const changed = layerDrags[mode](dragStep(editor, gesture, layer, editor.view.pointAt(event), event));
      openEdits.canvas = { ...gesture, moved: true, changed: changed.length > 0 };
      showLayers(gesture, changed);
    }
  }

  function showLayers({ view }: CanvasGesture, changed: readonly Layer[]): void {
    const layers = view.layers.map((layer) => changed.find(({ id }) => id === layer.id) ?? layer);
    editor.document.showView(changed.length ? { ...view, layers } : view);
  }

  function finishCanvasGesture(event: PointerEvent): void {
    if (openEdits.canvas?.moved && openEdits.canvas.layer) updateCanvasGesture(event);
    const gesture = openEdits.canvas;
    forgetCanvasGesture();
    if (gesture?.mode === 'draw')
      canvasTools[editor.state.tool].end?.(editor, editor.view.newPointAt(event), gesture.start);
    if (gesture?.tapped && !gesture.moved) editor.layers.selectLayer(gesture.tapped.id);
    if (gesture?.tapped === null && !gesture.moved)
      store.setState({ selectedLayerId: null, selectedLayerIds: null, selectedKeys: [] });
    if (!gesture?.changed) return;
    const chosen = draggedKeys(gesture);
    editor.document.edit({
      label: 'Изменение слоя',
      change: (view) => view,
      undoTo: gesture.view,
      ...(chosen.length && { selection: { selectedKeys: chosen } }),
    });
  }

  /** Ends the open drag and puts back what it changed. What was drawn before it stays. */
  function cancelCanvasGesture(): void {
    const gesture = openEdits.canvas;
    if (!gesture) return;
    forgetCanvasGesture();
    if (gesture.mode === 'draw') store.setState({ penPoints: gesture.penPoints });
    if (!gesture.layer) return;
    if (isSessionClosed(editor)) takeSessionProject(editor);
    else restoreLayers(gesture);
  }

  /** Ends the open drag and leaves everything as it is now. */
  function forgetCanvasGesture(): void {
    openEdits.canvas = null;
    if (editor.state.snapGuides) store.setState({ snapGuides: null });
  }

  function restoreLayers({ movingLayers }: CanvasGesture): void {
    const { view } = editor.state;
    const layers = view.layers.map((layer) => {
      const before = movingLayers.find(({ id }) => id === layer.id) ?? layer;
      return before.locked === layer.locked ? before : { ...before, locked: layer.locked };
    });
    if (layers.some((layer, k) => layer !== view.layers[k])) editor.document.showView({ ...view, layers });
  }

  /** A pointer that lifts without a drag means this layer, or none, whatever the drag would have moved. */
  function chooseOnTap(tapped: Layer | null | undefined): void {
    const [chosen, ...others] = chosenLayers(editor.state);
    const isChosen = tapped === chosen && !others.length;
    if (openEdits.canvas && tapped !== undefined && !isChosen) openEdits.canvas = { ...openEdits.canvas, tapped };
  }

  return {
    canBeginGesture,
    chooseOnTap,
    beginCanvasGesture,
    updateCanvasGesture,
    cancelCanvasGesture,
    forgetCanvasGesture,

    /** Begins to drag the handle under the pointer, if there is one. A finger that only taps it means the layer there. */
    pressHandle(event: PointerEvent, layerUnder?: () => Layer | undefined): boolean {
      const { state } = editor;
      const handle = handleAt(editor, event);
      const layer = layerToDrag(state);
      if (!handle || !layer || event.button !== 0) return false;
      if (handle.mode === 'node') store.setState({ selectedPointIndex: handle.index });
      beginCanvasGesture(event, handle.mode, layer, handle.index);
      if (event.pointerType === 'touch') chooseOnTap(layerUnder?.());
      return true;
    },

    /** A lifted pointer makes the drag one undo step; a lost one cancels it. */
    endCanvasGesture(event: PointerEvent): void {
      if (openEdits.canvas?.pointerId !== event.pointerId) return;
      if (event.type === 'pointerup') finishCanvasGesture(event);
      else cancelCanvasGesture();
    },
  };
}

/** The keys of ready motions that were chosen for the drag. They stay so, or the next one would be for all of the motion. */
function draggedKeys({ movingLayers, selectedKeys, initialTime, view }: CanvasGesture): AnyKeyRef[] {
  return selectedKeys.filter((ref) => {
    const layer = movingLayers.find(({ id }) => id === ref.layerId);
    const track = layer && trackOfKey(layer, ref);
    return isReadyMade(track) && keyNear(track, initialTime, view.fps)?.id === ref.id;
  });
}

/** A click must not shake anything. */
function isDragged(
  { moved, pressed: [x, y] }: CanvasGesture,
  { clientX, clientY, pointerType }: PointerEvent,
): boolean {
  return moved || isDrag(clientX - x, clientY - y, pointerType === 'touch');
}
