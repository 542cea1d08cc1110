import { type AnimationProject, createSceneView, evaluateScene, type Layer, type Scene } from '#animation/document';
import { TimeIsUp } from '#basics';
import { failureMessage } from '#platform';
import type { ScreenPoint } from '../view/CanvasView';
import styles from './CanvasArea.module.css';
import { widenLines } from './widenLines';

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
  /** Shows one moment. The browser draws so many pixels for each of the composition's. */
  show(view: AnimationProject, time: number, scale: number): CanvasGaps;
  /** The topmost layer under a pointer that isn't locked. The gaps between letters are a text's, too, and a finger also hits what it only just misses. */
  layerAt(pointer: ScreenPoint, isTouch: boolean): Layer | undefined;
  /** The layer that a mouse only just misses, for where nothing lies below it. */
  layerBeside(pointer: ScreenPoint): Layer | undefined;
  /**
   * The plain colour of what a pointer could draw on; empty for gradients and pictures. That isn't a line: the second stroke of an F begins on the first one,
   * and leaves it.
   */
  colorAt(pointer: ScreenPoint): string;
  /** Has the page keep these layers apart from the others while they move, so that it needn't paint all of them anew. */
  lift(layers: readonly Layer[]): void;
}

/** All ids in the picture begin with `namespace`. Where it `mayHoldPage`, each frame takes as long as it needs. */
export function createCanvasPicture(box: HTMLElement, namespace: string, mayHoldPage: boolean): CanvasPicture {
  const drawing = createSceneView(box, namespace);
  let scene: Scene | undefined;
  let failed: { view: AnimationProject; failure: unknown; nextTry: number } | undefined;

  function draw(view: AnimationProject, time: number, scale: number): void {
    // Nobody waits for it again at each of its frames. Once more it is tried, as the page may only have had much else to do.
    const isKnown = view === failed?.view;
    if (failed && isKnown && performance.now() < failed.nextTry) return;
    failed = undefined;
    try {
      if (view !== scene?.project) scene = evaluateScene(view);
      drawing.show(scene, time, { mayHoldPage, scale });
    } catch (failure) {
      const mayPass = !isKnown && failure instanceof TimeIsUp;
      failed = { view, failure, nextTry: mayPass ? performance.now() + restMs : Number.POSITIVE_INFINITY };
    }
  }

  /** Its place among the layers that show; -1 without one. */
  function placeUnder(x: number, y: number): number {
    const shown = drawing.shownLayers();
    for (const element of document.elementsFromPoint(x, y)) {
      const place = box.contains(element)
        ? shown.findIndex(({ layer, group }) => !layer.locked && group.contains(element))
        : -1;
      if (place >= 0) return place;
    }
    return -1;
  }

  /**
   * The place of what lies within `reach`. A line is thinner than anybody can aim: a finger close by means it, also above a photo. Everything else gives way
   * to what lies right below, but for texts.
   */
  function placeNear(x: number, y: number, reach: number, under = -1): number {
    const isClose = ({ left, right, top, bottom }: DOMRect) =>
      Math.max(left - x, x - right, top - y, y - bottom) <= reach;
    const groups = drawing.shownLayers().map(({ group }) => group);
    const lines = widenLines(
      box,
      groups.filter((group) => isClose(group.getBoundingClientRect())),
    );
    try {
      for (const width of under < 0 && reach > 6 ? [3, 6, reach] : [3, 6]) {
        lines.setReach(width);
        const near = placeUnder(x, y);
        if (near > under) return near;
      }
    } finally {
      lines.end();
    }
    return placeAround(x, y, reach, under, under < 0 ? undefined : isText);
  }

  /** The place of such a layer that lies above `under` somewhere around, else `under`. */
  function placeAround(x: number, y: number, reach: number, under: number, isMeant = (_: Layer) => true): number {
    for (const distance of [reach / 3, (2 * reach) / 3, reach])
      for (const [right, down] of directions) {
        const near = placeUnder(x + distance * right, y + distance * down);
        if (near > under && isMeant(drawing.shownLayers()[near].layer)) return near;
      }
    return under;
  }

  return {
    show(view, time, scale) {
      draw(view, time, scale);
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
      const under = placeUnder(clientX, clientY);
      const place = isTouch
        ? placeNear(clientX, clientY, fingerReach, under)
        : placeAround(clientX, clientY, mouseReach, under, isText);
      return drawing.shownLayers()[place]?.layer;
    },
    layerBeside: ({ clientX, clientY }) => drawing.shownLayers()[placeNear(clientX, clientY, mouseReach)]?.layer,
    colorAt({ clientX, clientY }) {
      const fills = document
        .elementsFromPoint(clientX, clientY)
        .filter((element) => box.contains(element))
        .map((element) => (element instanceof SVGGeometryElement ? getComputedStyle(element).fill : ''));
      return fills.find((fill) => fill !== 'none') ?? '';
    },
  };
}

/** Texts are paths of several contours. */
const isText = ({ subpaths }: Layer) => !!subpaths?.length;

/** So long a picture that took too long isn't tried again. */
export const restMs = 2000;

/** Screen pixels, like the next. */
const fingerReach = 10;
const mouseReach = 6;

/** Eight of them, around a pointer. */
const directions = Array.from({ length: 8 }, (_, k) => [Math.cos((k * Math.PI) / 4), Math.sin((k * Math.PI) / 4)]);
