import {
  type AnyKeyRef,
  type Keyframe,
  type KeyRef,
  type Layer,
  resolveKeyRefs,
  sameKeyRef,
  snapKeyframeTime,
  snapToFrame,
} from '#animation/document';
import { clamp } from '#basics';
import type { TimelineModes } from '../panel/createModes';
import type { TimelineCore } from '../panel/TimelineCore';
import { meantKeys } from './meantKeys';

export type KeyDrags = ReturnType<typeof createKeyDrag>;

/** A press on the diamond of a key. */
export interface KeyPress {
  ref: KeyRef;
  key: Keyframe;
  x: number;
  altKey: boolean;
  shiftKey: boolean;
  /** Ctrl or Cmd. */
  hasCommand: boolean;
  /** Gives the diamond the focus, which ends typing elsewhere and brings the playhead to the key. */
  focus(): void;
}

interface KeyDrag {
  /** The pressed key, and its layer as it was then. */
  ref: KeyRef;
  layer: Layer | undefined;
  /** The keys that move. */
  batch: readonly AnyKeyRef[];
  /** To which it can't snap: the keys that move, and those on whose frames it finds no room. */
  unreachable: readonly AnyKeyRef[];
  startX: number;
  /** Where the playhead stood before the press. It follows the key, which would snap to itself. */
  playhead: number;
  originalTime: number;
  /** Where it may go until one of the keys that move along meets an end of the composition. */
  earliest: number;
  latest: number;
  lastTime: number;
  isMoved: boolean;
  /** Copies move and the keys stay. */
  isCopy: boolean;
}

/** Selecting and dragging keys by their diamonds. The owner moves the keys; every step says how far they are from where they began. */
export function createKeyDrag(core: TimelineCore, modes: TimelineModes) {
  let drag: KeyDrag | null = null;

  function layerOf({ layerId }: KeyRef): Layer | undefined {
    return core.input.project.layers.find(({ id }) => id === layerId);
  }

  /** Whether the key can be changed now. */
  function isEditable(ref: KeyRef): boolean {
    return !core.input.readOnly && !layerOf(ref)?.locked;
  }

  /** What an action on this key is for: all selected keys when it is one of them, else the key alone. */
  function batchOf(ref: KeyRef): readonly AnyKeyRef[] {
    const { selectedKeys } = core.input;
    return selectedKeys.some((other) => sameKeyRef(other, ref)) ? selectedKeys : [ref];
  }

  const movedWith = (ref: KeyRef) => meantKeys(batchOf(ref), core.input.project, core.input.keyframeMode);

  function neighboursOf(ref: KeyRef): KeyRef[] {
    const track = layerOf(ref)?.tracks[ref.property] ?? [];
    return track.map(({ id }) => ({ ...ref, id }));
  }

  function toggleSelected(ref: KeyRef) {
    const { selectedKeys, onSelectKeys } = core.input;
    const others = selectedKeys.filter((other) => !sameKeyRef(other, ref));
    const chosen = others.length < selectedKeys.length ? others : [...selectedKeys, ref];
    const layerId = chosen.at(-1)?.layerId;
    // The keys of the layer that was selected before stay in sight, too.
    modes.expand(chosen.map((key) => key.layerId));
    if (layerId) modes.select(layerId);
    onSelectKeys(chosen);
  }

  /** The frame nearest to a time. */
  function onFrame(time: number): number {
    const { fps, duration } = core.input.project;
    return snapToFrame(time, fps, duration);
  }

  function send({ batch, originalTime, lastTime, isCopy }: KeyDrag, isFinal: boolean) {
    core.input.onMoveKeys(batch, lastTime - onFrame(originalTime), isFinal, isCopy);
  }

  /** Moves one key to the frame nearest to a time, with the playhead. Both stay where they are when that frame is taken. */
  function moveTo(ref: KeyRef, key: Keyframe, time: number) {
    const { onSelectKeys, onMoveKeys, onTime } = core.input;
    const before = layerOf(ref);
    onSelectKeys([ref]);
    onMoveKeys(movedWith(ref), onFrame(time) - onFrame(key.time), true, false);
    onTime(layerOf(ref) === before ? key.time : onFrame(time));
  }

  function close(): KeyDrag | null {
    const closed = drag;
    drag = null;
    if (closed) core.store.setState({ holdTime: null, snapGuide: null });
    return closed;
  }

  return {
    batchOf,
    moveTo,
    isOpen: () => drag !== null,

    /** Selects the key or does what the held keys of the keyboard ask for. Tells whether a drag begins. */
    press({ ref, key, x, altKey, shiftKey, hasCommand, focus }: KeyPress): boolean {
      if (drag) return false;
      const { onToggleKeyHold, onToggleKeyEasyEase } = core.input;
      const timeBefore = core.input.time.now();
      focus();
      if (hasCommand && (altKey || !shiftKey) && isEditable(ref)) {
        if (altKey) onToggleKeyHold?.([ref]);
        else onToggleKeyEasyEase?.(ref);
        return false;
      }
      if (shiftKey) {
        toggleSelected(ref);
        return false;
      }
      // Several selected keys move together, if this becomes a drag.
      if (isEditable(ref) && batchOf(ref).length > 1) core.input.onTime(key.time);
      else modes.goToKey(ref, key);
      if (!isEditable(ref)) return false;
      // Only now: selecting a layer ends all open drags.
      const batch = movedWith(ref);
      const { project } = core.input;
      const times = resolveKeyRefs(project, batch).map((moved) => moved.key.time);
      drag = {
        ref,
        layer: layerOf(ref),
        batch,
        unreachable: [...batch, ...neighboursOf(ref)],
        startX: x,
        playhead: timeBefore,
        originalTime: key.time,
        earliest: key.time - Math.min(...times),
        latest: key.time + project.duration - Math.max(...times),
        lastTime: key.time,
        isMoved: false,
        isCopy: altKey,
      };
      core.store.setState({ holdTime: timeBefore });
      return true;
    },

    /** With Shift the key snaps to other keys, the playhead and the ends. */
    move(x: number, isSnapping: boolean) {
      if (!drag || (!drag.isMoved && Math.abs(x - drag.startX) < 4)) return;
      const { project, onTime } = core.input;
      const { pixelsPerSecond } = core.axis();
      const wanted = onFrame(drag.originalTime + (x - drag.startX) / pixelsPerSecond);
      const snapped = isSnapping
        ? snapKeyframeTime(wanted, drag.playhead, project, drag.unreachable, 8 / Math.max(1, pixelsPerSecond))
        : { time: wanted };
      core.store.setState({ snapGuide: snapped.snappedTo ?? null });
      const next = clamp(snapped.time, drag.earliest, drag.latest);
      if (next === drag.lastTime) return;
      drag.isMoved = true;
      drag.lastTime = next;
      send(drag, false);
      onTime(next);
    },

    release() {
      const ended = close();
      if (!ended) return;
      if (!ended.isMoved) {
        // Somebody else may have deleted it meanwhile.
        const isThere = neighboursOf(ended.ref).some((other) => sameKeyRef(other, ended.ref));
        if (isThere) modes.goToKey(ended.ref, { time: ended.originalTime });
        return;
      }
      send(ended, true);
      // There was no room for the keys.
      if (layerOf(ended.ref) === ended.layer) core.input.onTime(ended.originalTime);
    },

    /** Ends a press that isn't a drag yet. Tells whether the key is free for something else. */
    letGo(): boolean {
      if (drag?.isMoved) return false;
      close();
      return true;
    },

    /** Puts the keys and the playhead back. Tells whether there was a drag. */
    cancel(): boolean {
      const ended = close();
      if (ended?.isMoved) {
        core.input.onCancelMoveKeys();
        core.input.onTime(ended.originalTime);
      }
      return ended !== null;
    },

    /** By the arrow keys. */
    nudge(ref: KeyRef, key: Keyframe, frames: number) {
      const { project, selectedKeys, onMoveKeys } = core.input;
      if (!selectedKeys.some((other) => sameKeyRef(other, ref))) modes.goToKey(ref, key);
      else if (!isEditable(ref)) return;
      else if (selectedKeys.length > 1) onMoveKeys(movedWith(ref), frames / project.fps, true, false);
      else moveTo(ref, key, key.time + frames / project.fps);
    },

    /** The focus stays on the diamond that was pressed last, also when others are selected since: those are meant. */
    remove(focused: KeyRef) {
      const { selectedKeys, onDeleteKeys } = core.input;
      onDeleteKeys?.(selectedKeys.length ? selectedKeys : [focused]);
    },
  };
}
