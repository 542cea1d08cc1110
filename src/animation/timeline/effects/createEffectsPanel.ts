import { createStore } from 'zustand/vanilla';
import {
  createEffect,
  type EffectLook,
  keyframeBudget,
  type LayerEffect,
  placeEffectPreset,
  presetFitsBudget,
  presetFrameRange,
  scaleEffectPresetParams,
} from '#animation/document';
import { derivedStore } from '#platform';
import type { TimeSource } from '../panel/TimeSource';
import { sideScale } from '../properties/sideScale';
import { changeEffect, editedEffectsOf } from './EditedEffects';
import type { EffectsPanelOperations, EffectsPanelOwner, ShownInEffectsPanel } from './EffectsPanelOwner';
import { effectClipboard } from './effectClipboard';

export type EffectsPanelModel = ReturnType<typeof createEffectsPanel>;

/** Everything of the owner at this moment. */
export type EffectsPanelInput = ShownInEffectsPanel & EffectsPanelOperations & { time: TimeSource };

interface EffectsPanelState {
  tab: 'visual' | 'motion' | 'stack';
  query: string;
  /** An id of the tab's categories; "all" for everything. */
  category: string;
  /** The effect that is edited; the first one when the layer doesn't have it. */
  effectId: string | undefined;
  /** How strong the motions are. */
  strength: number;
  cycles: number;
}

/** What the effects panel does with the effects of one layer; there is one for each. */
export function createEffectsPanel({ shown: ownerShows, time, ...operations }: EffectsPanelOwner) {
  const opened = ownerShows.getState();
  const { effects = [] } = opened.layer ?? {};
  const first = effects.find(({ id }) => id === opened.addedEffectId) ?? effects[0];
  /** As it was last, when another layer has just been selected. */
  let latest = opened;
  const shown = derivedStore([ownerShows], () => {
    const now = ownerShows.getState();
    if (now.layer?.id === opened.layer?.id) latest = now;
    return latest;
  });
  const input = (): EffectsPanelInput => ({ ...operations, ...shown.getState(), time });
  const store = createStore<EffectsPanelState>(() => ({
    tab: opened.offersMotions ? 'motion' : first ? 'stack' : 'visual',
    ...everything,
    effectId: first?.id,
    strength: 1,
    cycles: 1,
  }));

  const panel = {
    store,
    shown,
    input,

    /** The layer's effects for whoever edits them. */
    edited() {
      const now = input();
      return editedEffectsOf(() => shown.getState().layer, now.view, now);
    },

    budget() {
      const { project, layer } = shown.getState();
      return keyframeBudget(project, layer);
    },

    showTab(tab: EffectsPanelState['tab']) {
      store.setState({ tab, ...everything });
    },

    addEffect(type: string) {
      const { layer } = shown.getState();
      if (!layer || panel.edited().isLocked || panel.budget().effects < 1) return;
      const effect = createEffect(type);
      if (!operations.onAddEffects(layer.id, [effect])) return;
      store.setState({ tab: 'stack', effectId: effect.id });
      operations.onApplied(effect.id);
    },

    /** The frames over which a look would move. */
    lookFrames() {
      const { layer, view } = shown.getState();
      return presetFrameRange(layer ?? { inPoint: 0, outPoint: view.duration }, view.fps);
    },

    addLook(look: EffectLook) {
      const { layer, view } = shown.getState();
      const frames = panel.lookFrames();
      if (
        !layer ||
        panel.edited().isLocked ||
        frames.first > frames.last ||
        !presetFitsBudget(look, frames, panel.budget())
      )
        return;
      const middle = frames.middle / frames.fps;
      const sideOf = (side: 'width' | 'height') => layer[side] * sideScale(layer, side, middle, view);
      const added = scaleEffectPresetParams(look, frames, { width: sideOf('width'), height: sideOf('height') });
      const moving = added.find(({ tracks }) => Object.keys(tracks).length) ?? added[0];
      if (!operations.onAddEffects(layer.id, added)) return;
      operations.onShowAt(middle);
      panel.showTab('stack');
      store.setState({ effectId: moving.id });
      operations.onApplied(moving.id);
    },

    changeEffect: (changed: LayerEffect) => changeEffect(panel.edited(), changed),

    /** All parameters as the catalogue has them, without keys. */
    resetEffect(effect: LayerEffect) {
      panel.changeEffect({ ...effect, params: createEffect(effect.type).params, tracks: {} });
    },

    /** Puts copies of effects at a place in the stack. */
    placeEffects(copied: readonly LayerEffect[], place: number) {
      const { effects, isLocked, duration, onUpdate } = panel.edited();
      if (isLocked || !copied.length) return;
      try {
        const placed = placeEffectPreset([...copied], duration, panel.budget());
        onUpdate(effects.toSpliced(place, 0, ...placed));
        store.setState({ tab: 'stack', effectId: placed[0].id });
      } catch (failure) {
        operations.onFailure(failure);
      }
    },

    copyEffects(effects = panel.edited().effects) {
      if (!effects.length) return;
      effectClipboard.setState(effects, true);
      operations.onCopyEffects(effects);
    },

    pasteEffects() {
      panel.placeEffects(effectClipboard.getState(), panel.edited().effects.length);
    },
  };
  return panel;
}

const everything = { query: '', category: 'all' } satisfies Partial<EffectsPanelState>;
