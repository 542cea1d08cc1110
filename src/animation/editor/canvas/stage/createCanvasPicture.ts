import { type AnimationProject, createSceneView, evaluateScene, type Layer, type Scene } from '#animation/document';
import { TimeIsUp } from '#basics';
import { failureMessage } from '#platform';
import type { ScreenPoint } from '../view/CanvasView';
import styles from './CanvasArea.module.css';

/** What the canvas can't show of a composition. */
export interface CanvasGaps {
  /** Why the composition can't be drawn at all; empty when it can. */
  fault: string;
  /** It only takes so long that it would hold the page, and is drawn when the user wants that. */
  isSlow: boolean;
  /** It is drawn once more after `restMs`. */
  isTriedAgain: boolean;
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

/** All ids in the picture begin with `namespace`. Where it `mayHoldPage`, each frame takes as long as it needs. */
export function createCanvasPicture(box: Element, namespace: string, mayHoldPage: boolean): CanvasPicture {
  const drawing = createSceneView(box, namespace);
  let scene: Scene | undefined;
  let failed: { view: AnimationProject; failure: unknown; nextTry: number } | undefined;

  function draw(view: AnimationProject, time: number): void {
    // Nobody waits for it again at each of its frames. Once more it is tried, as the page may only have had much else to do.
    const isKnown = view === failed?.view;
    if (failed && isKnown && performance.now() < failed.nextTry) return;
    failed = undefined;
    try {
      if (view !== scene?.project) scene = evaluateScene(view);
      drawing.show(scene, time, mayHoldPage);
    } catch (failure) {
      const mayPass = !isKnown && failure instanceof TimeIsUp;
      failed = { view, failure, nextTry: mayPass ? performance.now() + restMs : Number.POSITIVE_INFINITY };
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
      draw(view, time);
      const barred = Array.from(drawing.barredLayers(), ({ name }) => name);
      return {
        fault: failed ? failureMessage(failed.failure) : '',
        isSlow: failed?.failure instanceof TimeIsUp,
        isTriedAgain: Number.isFinite(failed?.nextTry),
        barred: barred.join(', '),
      };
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

/** So long a picture that took too long isn't tried again. */
export const restMs = 2000;

/** Eight spots 10 pixels around the middle of a finger. */
const aroundFinger = Array.from({ length: 8 }, (_, k) => [
  10 * Math.cos((k * Math.PI) / 4),
  10 * Math.sin((k * Math.PI) / 4),
]);
