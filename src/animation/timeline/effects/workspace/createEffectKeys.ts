import {
  type EffectParameterDefinition,
  getEffectDefinition,
  isReadyMade,
  type Keyframe,
  type Layer,
  type LayerEffect,
  moveEffectKeyframe,
  setEffectKeyframe,
  snapToFrame,
  type Track,
} from '#animation/document';
import { keyNear } from '../../keys/keyNear';
import type { TimelineCore } from '../../panel/TimelineCore';
import { changeEffect, type EditedEffects, editedEffectsOf, withParameterOf } from '../EditedEffects';
import { effectClipboard } from '../effectClipboard';

/** The parameter that the timeline edits, with its keys. */
export interface PickedParameter {
  layer: Layer;
  effect: LayerEffect;
  parameter: EffectParameterDefinition;
  track: Track;
  /** The selected key. */
  keyId: string | undefined;
}

interface EffectKeyDrag {
  edited: EditedEffects;
  /** As it was when the drag began. */
  effect: LayerEffect;
  parameter: string;
  key: Keyframe;
  startX: number;
  lastTime: number;
  isMoved: boolean;
  /** With the key where the hand has it. */
  latest: LayerEffect;
}

const noKeys: Track = [];

/** The effects of the selected layer in the timeline: which parameter shows, and what hands do to its keys. */
export function createEffectKeys(core: TimelineCore) {
  const { store } = core;
  let drag: EffectKeyDrag | null = null;

  const effectsOf = ({ id }: Layer, owner = core.input) =>
    editedEffectsOf(() => core.input.project.layers.find((layer) => layer.id === id), owner.project, owner);

  /**
   * The layer's effects for fields and buttons. They write at the playhead, and what they wrote is the selected key. A style's keys stay as they were
   * chosen.
   */
  function edited(layer: Layer): EditedEffects {
    const { input } = core;
    return effectsOf(layer, {
      ...input,
      onUpdateEffects(id, effects, recordUndo) {
        input.onUpdateEffects?.(id, effects, recordUndo);
        if (recordUndo === false) return;
        const { track, keyId } = picked() ?? {};
        const key = isReadyMade(track) ? keyId : keyNear(track, input.time.now(), input.project.fps)?.id;
        selectKey(key ?? null);
      },
    });
  }

  function picked(): PickedParameter | undefined {
    const { effect: selection } = store.getState();
    const chosen = core.input.selectedKeys.at(-1);
    const layer = core.layer();
    const effect = layer?.effects?.find(({ id }) => id === selection?.effectId);
    if (!layer || !effect) return undefined;
    const parameter = getEffectDefinition(effect.type).parameters.find(({ key }) => key === selection?.parameter);
    if (!parameter) return undefined;
    return {
      layer,
      effect,
      parameter,
      track: effect.tracks[parameter.key] ?? noKeys,
      keyId: chosen?.effectId === effect.id && chosen.parameter === parameter.key ? chosen.id : undefined,
    };
  }

  function selectKey(id: string | null) {
    const { effect } = store.getState();
    core.input.onSelectKeys(effect && id !== null ? [{ ...effect, id }] : []);
  }

  /** Selects a key and brings the playhead to it. */
  function pickKey(key: Keyframe) {
    selectKey(key.id);
    core.input.onTime(key.time);
  }

  /** Whatever else became of the layer meanwhile stays. */
  function putTrack({ edited, parameter }: EffectKeyDrag, source: LayerEffect, recordUndo?: boolean) {
    const { effects, onUpdate } = edited;
    const next = withParameterOf(effects, source, parameter);
    if (next !== effects) onUpdate(next, recordUndo);
  }

  function close(): EffectKeyDrag | null {
    const closed = drag;
    drag = null;
    if (closed) store.setState({ holdTime: null });
    if (closed?.isMoved) putTrack(closed, closed.effect, false);
    return closed;
  }

  const keys = {
    edited,
    picked,
    selectKey,
    pickKey,
    isOpen: () => drag !== null,

    pick(layerId: string, effectId: string, parameter: string) {
      const { effect } = store.getState();
      if (effect?.effectId !== effectId || effect.parameter !== parameter)
        store.setState({ effect: { layerId, effectId, parameter } });
    },

    copyEffect(effect: LayerEffect) {
      effectClipboard.setState([effect], true);
      core.input.onCopyEffects?.([effect]);
    },

    /** The first press on a key selects it. Tells whether a drag begins: that needs a second one. */
    press(key: Keyframe, x: number): boolean {
      const target = picked();
      if (drag || !target) return false;
      const held = core.input.time.now();
      pickKey(key);
      const owner = effectsOf(target.layer);
      if (target.keyId !== key.id || owner.isLocked) return false;
      drag = {
        edited: owner,
        effect: target.effect,
        parameter: target.parameter.key,
        key,
        startX: x,
        lastTime: key.time,
        isMoved: false,
        latest: target.effect,
      };
      store.setState({ holdTime: held });
      return true;
    },

    move(x: number) {
      if (!drag || (!drag.isMoved && Math.abs(x - drag.startX) < 4)) return;
      const { edited: owner, effect, parameter, key, startX } = drag;
      const { fps, duration } = owner;
      const time = snapToFrame(key.time + (x - startX) / core.axis().pixelsPerSecond, fps, duration);
      if (time === drag.lastTime) return;
      drag.isMoved = true;
      drag.lastTime = time;
      drag.latest = moveEffectKeyframe(effect, parameter, key.id, time, fps, duration);
      putTrack(drag, drag.latest, false);
      core.input.onTime(time);
    },

    release() {
      const ended = close();
      if (ended) putTrack(ended, ended.latest);
    },

    cancel() {
      const ended = close();
      if (ended?.isMoved) core.input.onTime(ended.key.time);
    },

    /** Moves a key to the frame nearest to a time, with the playhead. */
    moveTo(key: Keyframe, time: number) {
      const target = picked();
      if (!target) return;
      const owner = effectsOf(target.layer);
      if (owner.isLocked) return;
      const snapped = snapToFrame(time, owner.fps, owner.duration);
      pickKey(key);
      changeEffect(
        owner,
        moveEffectKeyframe(target.effect, target.parameter.key, key.id, snapped, owner.fps, owner.duration),
      );
      core.input.onTime(snapped);
    },

    /** By the arrow keys: the first time the key is only selected. */
    nudge(key: Keyframe, frames: number) {
      if (picked()?.keyId !== key.id) pickKey(key);
      else keys.moveTo(key, key.time + frames / core.input.project.fps);
    },

    /** Gives the playhead's frame a copy of a key. One that is there already keeps its id and its time. */
    paste({ value, easing, bezier }: Keyframe) {
      const target = picked();
      if (!target) return;
      const owner = edited(target.layer);
      if (owner.isLocked) return;
      const { effect, parameter, track } = target;
      const now = snapToFrame(owner.time.now(), owner.fps, owner.duration);
      const time = keyNear(track, now, owner.fps)?.time ?? now;
      changeEffect(owner, setEffectKeyframe(effect, parameter.key, time, value, easing, bezier ?? null));
    },

    /** Removes the selected key, which needn't be the one that has the focus. */
    remove(focused: Keyframe) {
      const { effect } = store.getState();
      if (effect) core.input.onDeleteKeys?.([{ ...effect, id: picked()?.keyId ?? focused.id }]);
    },
  };
  return keys;
}
