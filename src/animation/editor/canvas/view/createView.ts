import { propertyRanges } from '#animation/timeline';
import { boxAround, clamp, type Vector } from '#basics';
import type { Editor } from '../../Editor';
import { chosenLayers } from '../../layers/chosenLayers';
import { shownBounds } from '../../layers/shownBounds';
import { applyWheelToView } from './applyWheelToView';
import type { ScreenPoint } from './CanvasView';
import { createViewGestures } from './createViewGestures';
import { fitBoundsInView, wholeScale } from './fitBoundsInView';
import { screenScale } from './screenScale';
import { stepViewZoom } from './zoomTo';

/** Composition units. From one such point to another it is no farther than a project can hold. */
const farthest = propertyRanges.x[1] / 2;

export type View = ReturnType<typeof createView>;

/** How the canvas is looked at: zoom, pan and the selection frame. */
export function createView(editor: Editor) {
  const { store } = editor;
  let corner: Vector = [0, 0];

  /** The pointer's distance from the middle of the canvas area. */
  function offsetOf({ clientX, clientY }: ScreenPoint): Vector {
    const { width, height } = editor.state.stageSize;
    return [clientX - corner[0] - width / 2, clientY - corner[1] - height / 2];
  }

  /** Where a pointer is in the edited composition. */
  function pointAt(pointer: ScreenPoint): Vector {
    const { view, pan } = editor.state;
    const scale = screenScale(editor.state);
    const [x, y] = offsetOf(pointer);
    return [(x - pan[0]) / scale + view.width / 2, (y - pan[1]) / scale + view.height / 2];
  }

  // What is looked at stays in the middle when the area or the composition gets another size.
  store.subscribe((state, before) => {
    const growth = wholeScale(state.view, state.stageSize) / wholeScale(before.view, before.stageSize);
    if (growth !== 1) store.setState({ pan: [state.pan[0] * growth, state.pan[1] * growth] });
  });

  const gestures = createViewGestures(editor, offsetOf);
  const isBusy = () => editor.document.isGestureOpen() || gestures.isViewGestureOpen();

  return {
    ...gestures,
    /** Tells where on the screen the canvas area lies. */
    placeStage({ left, top, width, height }: Pick<DOMRect, 'left' | 'top' | 'width' | 'height'>): void {
      corner = [left, top];
      const { stageSize } = editor.state;
      if (width === stageSize.width && height === stageSize.height) return;
      store.setState({ stageSize: { width: Math.max(1, width), height: Math.max(1, height) } });
    },
    pointAt,
    /** The same for something new, which stays within what a project can hold. */
    newPointAt(pointer: ScreenPoint): Vector {
      const [x, y] = pointAt(pointer);
      return [clamp(x, -farthest, farthest), clamp(y, -farthest, farthest)];
    },
    /** Leaves the pan as it is. */
    setZoom: (zoom: number) => store.setState({ zoom }),
    stepZoom(step: 'in' | 'out' | 'reset'): void {
      if (!isBusy()) store.setState(stepViewZoom(editor.state, step));
    },
    fitView(target: 'composition' | 'selection' | 'layers'): void {
      const { view, stageSize, time } = editor.state;
      const whole = { minX: 0, minY: 0, maxX: view.width, maxY: view.height };
      const layers = target === 'selection' ? chosenLayers(editor.state) : view.layers.filter(({ visible }) => visible);
      const boxes = target === 'composition' ? [whole] : layers.map((layer) => shownBounds(layer, time, view));
      if (boxes.length) store.setState(fitBoundsInView(boxAround(boxes), view, stageSize));
    },
    toggleSnapToGuides: () => store.setState(({ snapToGuides }) => ({ snapToGuides: !snapToGuides })),
    toggleSnapToPixels: () => store.setState(({ snapToPixels }) => ({ snapToPixels: !snapToPixels })),
    wheel(event: WheelEvent): void {
      event.preventDefault();
      if (isBusy()) return;
      const { zoom, pan, stageSize } = editor.state;
      store.setState(applyWheelToView({ zoom, pan }, event, offsetOf(event), stageSize.height));
    },
  };
}
