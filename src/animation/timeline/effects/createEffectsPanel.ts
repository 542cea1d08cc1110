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
  shownTime,
} from '#animation/document';
import { derivedStore } from '#platform';
import type { TimeSource } from '../panel/TimeSource';
import { changeEffect, editedEffectsOf } from './EditedEffects';
import type { EffectsPanelOperations, EffectsPanelOwner, ShownInEffectsPanel } from './EffectsPanelOwner';
import { effectClipboard } from './effectClipboard';
import { sizeForLook } from './sizeForLook';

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

  /** Copies effects for the layer, if it has room for all of them, and shows the first one once they are in their place. */
  function place(copied: readonly LayerEffect[], put: (copies: readonly LayerEffect[], layerId: string) => void): void {
    const { layer } = shown.getState();
    const { isLocked, duration } = panel.edited();
    if (!layer || isLocked || !copied.length) return;
    try {
      const copies = placeEffectPreset(copied, duration, panel.budget());
      put(copies, layer.id);
      store.setState({ tab: 'stack', effectId: copies[0].id });
    } catch (failure) {
      operations.onFailure(failure);
    }
  }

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
      const shownLayer = layer && { ...layer, ...shownTime(layer, view) };
      return presetFrameRange(shownLayer ?? { inPoint: 0, outPoint: view.duration }, view.fps);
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
      const added = scaleEffectPresetParams(look, frames, sizeForLook(layer, middle, view));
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

    /** Puts a copy of an effect behind it. */
    duplicateEffect(effect: LayerEffect) {
      const { effects, onUpdate } = panel.edited();
      place([effect], (copies) => onUpdate(effects.toSpliced(effects.indexOf(effect) + 1, 0, ...copies)));
    },

    copyEffects(effects = panel.edited().effects) {
      if (!effects.length) return;
      effectClipboard.setState(effects, true);
      operations.onCopyEffects(effects);
    },

    pasteEffects() {
      place(effectClipboard.getState(), (copies, layerId) => operations.onAddEffects(layerId, copies));
    },
  };
  return panel;
}

const everything = { query: '', category: 'all' } satisfies Partial<EffectsPanelState>;
