import { snapToFrame } from '#animation/document';
import { clamp } from '#basics';
import { isDrag } from '#platform';
import { isOverviewMode } from '../panel/createModes';
import type { TimelineCore } from '../panel/TimelineCore';
import type { LayerChoice } from '../rows/createLayerChoice';
import { clampScrollSensitivity, scrubTimeByDrag, scrubTimeByWheel, type WheelScrub } from './scrubTime';
import { wheelDeltaPixels } from './wheelDeltaPixels';
import { maxTimelineZoom, zoomTimelineAtPointer } from './zoomAtPointer';

/** A pointer in the track area; `x` and `y` in pixels from its corner. */
interface AreaPointer {
  id: number;
  x: number;
  y: number;
}

interface Scrub extends AreaPointer {
  time: number;
  isTouch: boolean;
  isOnRuler: boolean;
  /** The mouse takes the playhead along the ruler, and a finger by its head; whatever else is dragged are the tracks. */
  movesPlayhead: boolean;
  /** How far right of the playhead a finger holds it. */
  grip: number;
  /** A vertical drag belongs to the rows, which scroll. */
  course: 'undecided' | 'time' | 'rows';
}

/** A finger takes the playhead this far beside it, in pixels. */
const headReach = 22;

/** Moving through time and zooming by hand on the tracks: one pointer drags them, two zoom, the wheel does both. */
export function createScrubbing(core: TimelineCore, choice: LayerChoice) {
  const { store } = core;
  const pointers = new Map<number, AreaPointer>();
  let scrub: Scrub | null = null;
  /** Where the view was before the playhead was taken, which moves in a view that stands still. */
  let heldView: { centerTime: number | null } | null = null;
  let pinch: { distance: number; zoom: number } | null = null;
  let wheelScrub: WheelScrub | null = null;
  let swallowsClick = false;

  const isKeyDragged = () => store.getState().holdTime !== null;

  function seek(time: number) {
    core.dropKeys();
    core.seek(time);
  }

  function distance(): number {
    const [a, b] = pointers.values();
    return Math.max(10, Math.hypot(a.x - b.x, a.y - b.y));
  }

  function capture(id: number) {
    core.area?.setPointerCapture(id);
  }

  function seekPointer(x: number) {
    const { pixelsPerSecond, centerLine } = core.axis();
    seek(core.center() + (x - centerLine) / pixelsPerSecond);
  }

  /** Where the playhead always stands in the middle, the tracks slide below it, and nobody takes it away. */
  function isPlayheadAt(x: number): boolean {
    return isOverviewMode(store.getState().mode) && Math.abs(x - core.xOf(core.input.time.now())) <= headReach;
  }

  function leave(id: number, isLifted: boolean) {
    const pointer = pointers.get(id);
    if (!pointer) return;
    pointers.delete(id);
    choice.cancel();
    if (scrub?.id === id) {
      const { isOnRuler, course } = scrub;
      scrub = null;
      if (isLifted && isOnRuler && course === 'undecided') seekPointer(pointer.x);
    }
    if (heldView) store.setState(heldView);
    heldView = null;
    if (pinch) swallowsClick = true;
    if (!pointers.size) pinch = null;
  }

  return {
    press(pointer: AreaPointer, isTouch: boolean, isOnRuler: boolean) {
      wheelScrub = null;
      if (isTouch && !isKeyDragged()) store.setState({ centerTime: null });
      if (!pointers.size) swallowsClick = false;
      pointers.set(pointer.id, pointer);
      if (pointers.size === 2) {
        pinch = { distance: distance(), zoom: store.getState().zoom };
        scrub = null;
        swallowsClick = true;
        choice.cancel();
        // A key that one of them drags goes back.
        for (const id of pointers.keys()) capture(id);
      } else if (!pinch && !isKeyDragged()) {
        const time = core.input.time.now();
        scrub = {
          ...pointer,
          time,
          isTouch,
          isOnRuler,
          movesPlayhead: isOnRuler && (!isTouch || isPlayheadAt(pointer.x)),
          grip: isTouch ? pointer.x - core.xOf(time) : 0,
          course: 'undecided',
        };
      }
    },

    move(pointer: AreaPointer) {
      if (!pointers.has(pointer.id)) return;
      pointers.set(pointer.id, pointer);
      if (pinch) {
        if (pointers.size < 2) return;
        store.setState({ zoom: clamp((pinch.zoom * distance()) / pinch.distance, 1, maxTimelineZoom) });
        return;
      }
      if (scrub?.id !== pointer.id || scrub.course === 'rows') return;
      const [dx, dy] = [pointer.x - scrub.x, pointer.y - scrub.y];
      if (scrub.course === 'undecided') {
        if (Math.hypot(dx, dy) < 5 || !isDrag(dx, dy, scrub.isTouch)) return;
        scrub.course = Math.abs(dy) > Math.abs(dx) && !scrub.movesPlayhead ? 'rows' : 'time';
        swallowsClick = true;
        if (scrub.course === 'rows') return;
        capture(pointer.id);
        choice.cancel();
        if (scrub.movesPlayhead) {
          heldView = { centerTime: store.getState().centerTime };
          store.setState({ centerTime: core.center() });
        }
      }
      if (scrub.movesPlayhead) seekPointer(pointer.x - scrub.grip);
      else seek(scrubTimeByDrag(scrub.time, dx, core.axis().pixelsPerSecond, core.input.scrollSensitivity));
    },

    lift: (id: number) => leave(id, true),

    /** The browser has taken the pointer away. */
    lose: (id: number) => leave(id, false),

    /** A long press becomes something else than a scrub. Tells whether it can: two fingers zoom. */
    dropScrub(): boolean {
      scrub = null;
      return !pinch;
    },

    /** Whether a click is only the end of a gesture. */
    takesClick(): boolean {
      const isTaken = swallowsClick;
      swallowsClick = false;
      return isTaken;
    },

    /**
     * Ctrl and Cmd zoom at the pointer. Turned sideways, with Shift or over the ruler the wheel moves the view under a mouse,
     * and the time elsewhere. Tells whether it did anything; otherwise the rows may scroll.
     */
    wheel(event: WheelEvent, x: number, isOnRuler: boolean, isMouse: boolean): boolean {
      // A dragged key stays under the hand.
      if (isKeyDragged()) return true;
      if (scrub || pinch) return false;
      const { deltaX, deltaY, deltaMode, ctrlKey, metaKey, shiftKey } = event;
      const axis = core.axis();
      if (ctrlKey || metaKey) {
        const delta = wheelDeltaPixels(deltaY, deltaMode, axis.width);
        store.setState(zoomTimelineAtPointer(axis, core.center(), store.getState().zoom, delta, x));
        return true;
      }
      const isSideways = Math.abs(deltaX) > Math.abs(deltaY);
      if (!isSideways && !shiftKey && !isOnRuler) return false;
      const delta = wheelDeltaPixels(isSideways ? deltaX : deltaY, deltaMode, axis.width);
      const { project, time, scrollSensitivity } = core.input;
      const { pixelsPerSecond, duration } = axis;
      if (!delta) return true;
      if (isMouse) {
        const shift = (delta / pixelsPerSecond) * clampScrollSensitivity(scrollSensitivity);
        store.setState({ centerTime: clamp(core.center() + shift, 0, duration) });
      } else {
        const sensitivity = clampScrollSensitivity(scrollSensitivity);
        const step = { time: time.now(), now: performance.now(), delta, pixelsPerSecond, duration, sensitivity };
        wheelScrub = scrubTimeByWheel(wheelScrub, { ...step, fps: project.fps });
        seek(wheelScrub.snapped);
      }
      return true;
    },

    /** The keyboard on the track area itself. Tells whether the key means something here. */
    pressKey(key: string, hasShift: boolean): boolean {
      const { project, time, onTime } = core.input;
      const frames = hasShift ? 10 : 1;
      const now = snapToFrame(time.now(), project.fps, project.duration);
      const wanted = {
        ArrowLeft: now - frames / project.fps,
        ArrowRight: now + frames / project.fps,
        Home: 0,
        End: project.duration,
      }[key];
      if (wanted === undefined) return false;
      onTime(clamp(wanted, 0, project.duration));
      return true;
    },
  };
}
