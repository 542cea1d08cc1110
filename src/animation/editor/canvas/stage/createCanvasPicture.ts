import { type AnimationProject, createSceneView, evaluateScene, type Layer, type Scene } from '#animation/document';
import { failureMessage } from '#platform';
import type { ScreenPoint } from '../view/CanvasView';
import styles from './CanvasArea.module.css';

/** What the canvas can't show of a composition. */
export interface CanvasGaps {
  /** Why the composition can't be drawn at all; empty when it can. */
  fault: string;
  /** The names of layers whose effects are left out, since drawing them would hold the page. */
  barred: string;
}

/** The edited composition in an element of the page. */
export interface CanvasPicture {
  /** Shows one moment. */
  show(view: AnimationProject, time: number): CanvasGaps;
  /** The topmost layer under a pointer that isn't locked. A finger also hits what it only just misses. */
  layerAt(pointer: ScreenPoint, isTouch: boolean): Layer | undefined;
  /** Has the page keep these layers apart from the others while they move, so that it needn't paint all of them anew. */
  lift(layers: readonly Layer[]): void;
}

/** All ids in the picture begin with `namespace`. */
export function createCanvasPicture(box: Element, namespace: string): CanvasPicture {
  const drawing = createSceneView(box, namespace);
  let shown: { view: AnimationProject; scene: Scene | null; fault: string } | undefined;

  function prepare(view: AnimationProject) {
    try {
      return { view, scene: evaluateScene(view), fault: '' };
    } catch (failure) {
      return { view, scene: null, fault: failureMessage(failure) };
    }
  }

  function layerUnder(x: number, y: number): Layer | undefined {
    const unlocked = drawing.shownLayers().filter(({ layer }) => !layer.locked);
    for (const element of document.elementsFromPoint(x, y)) {
      const hit = box.contains(element) && unlocked.find(({ group }) => group.contains(element));
      if (hit) return hit.layer;
    }
  }

  return {
    show(view, time) {
      if (view !== shown?.view) shown = prepare(view);
      if (shown.scene) drawing.show(shown.scene, time);
      const barred = Array.from(drawing.barredLayers(), ({ name }) => name);
      return { fault: shown.fault, barred: barred.join(', ') };
    },
    lift(layers) {
      const ids = new Set(layers.map(({ id }) => id));
      for (const { layer, group } of drawing.shownLayers()) group.classList.toggle(styles.lifted, ids.has(layer.id));
    },
    layerAt({ clientX, clientY }, isTouch) {
      const spots = isTouch ? [[0, 0], ...aroundFinger] : [[0, 0]];
      for (const [x, y] of spots) {
        const layer = layerUnder(clientX + x, clientY + y);
        if (layer) return layer;
      }
    },
  };
}

/** Eight spots 10 pixels around the middle of a finger. */
const aroundFinger = Array.from({ length: 8 }, (_, k) => [
  10 * Math.cos((k * Math.PI) / 4),
  10 * Math.sin((k * Math.PI) / 4),
]);
