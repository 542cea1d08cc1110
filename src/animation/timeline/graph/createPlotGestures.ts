import { isDrag } from '#platform';
import { snapToFrameIndex } from '../curves/snapToFrameIndex';
import { wheelDeltaPixels } from '../ruler/wheelDeltaPixels';
import type { TrackEdits } from './createTrackEdits';
import type { GraphCore } from './GraphCore';
import { type GraphWindow, panGraphWindow, zoomGraphWindow } from './GraphWindow';

/** A place in pixels from the plot's upper left corner, and the plot's size. */
export interface PlotPlace {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface PlotPointer extends PlotPlace {
  id: number;
  isTouch: boolean;
}

/**
 * What pointers and the wheel do on a graph: drag a point or the ground, tap, zoom.
 * One of them goes on at a time, and only a second finger takes over from another.
 */
export function createPlotGestures(graph: GraphCore, edits: TrackEdits) {
  const { store } = graph;
  const fingers = new Map<number, PlotPointer>();
  let gesture: Gesture | null = null;
  const show = (window: GraphWindow | null) => store.setState({ window });
  const isBusy = () => gesture !== null || store.getState().edit !== null;

  function dragPoint(press: PlotPointer): Gesture {
    return {
      pointerId: press.id,
      move: onceMoved(press, edits.dragPoint),
      end: (isLifted) => edits.close(isLifted),
    };
  }

  /** Moves the graph by its ground. A press that doesn't move clears the selection and brings the playhead there. */
  function dragGround(press: PlotPointer): Gesture {
    const before = store.getState().window;
    const { window, limits } = graph.scene();
    let isMoved = false;
    return {
      pointerId: press.id,
      move: onceMoved(press, (across, down) => {
        isMoved = true;
        show(panGraphWindow(window, across, down, limits));
      }),
      end(isLifted) {
        if (!isLifted) show(before);
        else if (!isMoved) {
          const { duration, fps, onSelect, onTime } = graph.input;
          const time = window.start + (press.x / press.width) * (window.end - window.start);
          onSelect(null);
          onTime(snapToFrameIndex(time, duration, fps));
        }
      },
    };
  }

  /** Two fingers zoom about the place between them and take it along. */
  function pinch(): Gesture {
    const before = store.getState().window;
    const { window, limits } = graph.scene();
    const [first, second] = fingers.keys();
    const start = spanBetween(fingers.get(first), fingers.get(second));
    return {
      move() {
        const now = spanBetween(fingers.get(first), fingers.get(second));
        if (!start || !now) return;
        const zoomed = zoomGraphWindow(window, now.distance / start.distance, start.across, start.down, limits);
        show(panGraphWindow(zoomed, now.across - start.across, now.down - start.down, limits));
      },
      end(isLifted) {
        if (!isLifted) show(before);
      },
    };
  }

  function end(isLifted: boolean) {
    const ended = gesture;
    gesture = null;
    ended?.end(isLifted);
  }

  function leave(id: number, isLifted: boolean) {
    const wasDown = fingers.delete(id);
    const isOver =
      gesture?.pointerId === undefined ? wasDown && (!isLifted || !fingers.size) : gesture.pointerId === id;
    if (isOver) end(isLifted);
  }

  return {
    /** A press on the ground, or on the point of a key. */
    press(pointer: PlotPointer, keyId?: string) {
      if (pointer.isTouch) fingers.set(pointer.id, pointer);
      if (fingers.size === 2) {
        edits.close(false);
        gesture = pinch();
      } else if (isBusy()) return;
      else if (keyId === undefined) gesture = dragGround(pointer);
      // The first press selects a point, only the next one drags it.
      else if (!edits.selectPoint(keyId) && edits.takePoint(keyId)) gesture = dragPoint(pointer);
    },

    move(pointer: PlotPointer) {
      if (fingers.has(pointer.id)) fingers.set(pointer.id, pointer);
      if (gesture?.pointerId === undefined || gesture.pointerId === pointer.id) gesture?.move(pointer);
    },

    lift: (id: number) => leave(id, true),

    /** The browser has taken the pointer away. */
    lose: (id: number) => leave(id, false),

    /** Cancels what goes on. Tells whether there was anything. */
    drop(): boolean {
      const wasActive = gesture !== null;
      fingers.clear();
      end(false);
      return wasActive;
    },

    /** The wheel moves the graph, Shift turns it sideways, Ctrl and Cmd zoom at the pointer. */
    wheel({ x, y, width, height }: PlotPlace, { deltaX, deltaY, deltaMode, shiftKey, ctrlKey, metaKey }: WheelEvent) {
      if (isBusy()) return;
      const { window, limits } = graph.scene();
      const [dx, dy] = [wheelDeltaPixels(deltaX, deltaMode, width), wheelDeltaPixels(deltaY, deltaMode, height)];
      if (ctrlKey || metaKey) show(zoomGraphWindow(window, Math.exp(-dy * 0.008), x / width, y / height, limits));
      else if (shiftKey) show(panGraphWindow(window, -(dx + dy) / width, 0, limits));
      else show(panGraphWindow(window, -dx / width, -dy / height, limits));
    },

    /** Zooms about the middle. */
    zoom(factor: number) {
      if (isBusy()) return;
      const { window, limits } = graph.scene();
      show(zoomGraphWindow(window, factor, 0.5, 0.5, limits));
    },

    /** Shows the whole track again. */
    fit() {
      if (!isBusy()) show(null);
    },
  };
}

interface Gesture {
  /** The one pointer that it follows; two fingers when absent. */
  pointerId?: number;
  move(pointer: PlotPointer): void;
  end(isLifted: boolean): void;
}

/** Calls `react` with the way since the press, as parts of the plot's size, from the moment at which the pointer is clearly dragged. */
function onceMoved(press: PlotPointer, react: (across: number, down: number) => void) {
  let isDragged = false;
  return ({ x, y }: PlotPointer) => {
    const [dx, dy] = [x - press.x, y - press.y];
    isDragged ||= Math.hypot(dx, dy) > 5 && isDrag(dx, dy, press.isTouch);
    if (isDragged) react(dx / press.width, dy / press.height);
  };
}

/** The place between two fingers, as parts of the plot's size, and their distance in pixels. */
function spanBetween(a: PlotPointer | undefined, b: PlotPointer | undefined) {
  if (!a || !b) return undefined;
  return {
    distance: Math.max(10, Math.hypot(a.x - b.x, a.y - b.y)),
    across: (a.x + b.x) / 2 / a.width,
    down: (a.y + b.y) / 2 / a.height,
  };
}
