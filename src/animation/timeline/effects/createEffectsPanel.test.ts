/*
 * Checks the panel's model without rendering anything. Each test opens a panel over a made-up
 * owner, calls operations on it and looks at what reached the mocks and the panel's store. The
 * owner's layer never changes, so every operation starts from the effects the panel was opened
 * with. The clipboard is the one thing that panels share.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { createStore } from 'zustand/vanilla';
import {
  type AnimationProject,
  createComposition,
  createEffect,
  createLayer,
  createProject,
  EffectCatalog,
  type Layer,
  type LayerEffect,
  setEffectKeyframe,
} from '#animation/document';
import { lookPresets } from '../looks/lookPresets';
import { findEffects, findLooks } from './catalogue/findInCatalogue';
import { createEffectsPanel } from './createEffectsPanel';
import { moveEffect } from './EditedEffects';
import { effectClipboard } from './effectClipboard';

const blur = createEffect('blur');
/**
 * One key at 2 seconds: it fits into the 3 seconds of the empty project, but not into a
 * composition of 1 second.
 */
const glow = setEffectKeyframe(createEffect('glow'), 'radius', 2, 10);
const empty = { ...createProject(), duration: 3 };

// The clipboard belongs to the module and would carry effects from one test into the next. The
// second argument replaces the state; merging would turn the array into a plain object.
beforeEach(() => effectClipboard.setState([], true));

function openPanel(
  effects: readonly LayerEffect[],
  changes: Partial<Layer> = {},
  view: AnimationProject = empty,
  addedEffectId?: string,
) {
  // The changes come last, so a test can override anything set here, the end of the layer too.
  const layer = createLayer('star', view, { effects, outPoint: view.duration, ...changes });
  const project = { ...view, layers: [layer] };
  const onUpdateEffects = vi.fn<(layerId: string, effects: readonly LayerEffect[]) => void>();
  const onFailure = vi.fn<(failure: unknown) => void>();
  const on = {
    onUpdateEffects,
    onFailure,
    onApplied: vi.fn(),
    onTime() {},
    onShowAt: vi.fn(),
    onPlay() {},
    onSelectLayer() {},
  };
  // An update is only recorded and doesn't come back into this store.
  const owner = {
    shown: createStore(() => ({
      layer,
      view: project,
      project,
      playing: false,
      readOnly: false,
      layerCount: 1,
      offersMotions: false,
      selectedKeys: [],
      addedEffectId,
    })),
    time: { now: () => 0, subscribe: () => () => {} },
    // Reports the whole new list to the same mock as an update, so tests read additions and
    // changes in one place. It returns true because the panel opens an added effect only after
    // that.
    onAddEffects(layerId: string, added: readonly LayerEffect[]) {
      onUpdateEffects(layerId, [...effects, ...added]);
      return true;
    },
    onCopyEffects() {},
    onMotion() {},
    onRecipe() {},
    onAddons() {},
  };
  // The types in their order after the last update, as "glow blur"; undefined when there was none.
  const types = () => onUpdateEffects.mock.lastCall?.[1].map(({ type }) => type).join(' ');
  return { panel: createEffectsPanel({ ...owner, ...on }), types, ...on };
}

test('the effect that was added elsewhere is the one to be edited', () => {
  expect(openPanel([blur, glow], {}, empty, glow.id).panel.store.getState()).toMatchObject({ effectId: glow.id });
  expect(openPanel([blur, glow]).panel.store.getState()).toMatchObject({ tab: 'stack', effectId: blur.id });
});

test('an effect is added last and opened', () => {
  const { panel, types, onUpdateEffects, onApplied } = openPanel([glow]);
  panel.addEffect('blur');
  expect(types()).toBe('glow blur');
  // The second effect of the last update is the added one, since glow was there first.
  expect(onApplied).toHaveBeenCalledWith(onUpdateEffects.mock.lastCall?.[1][1].id);
  expect(panel.store.getState().tab).toBe('stack');
});

// Each of the three operations has a guard of its own, so all are tried. Twelve effects use up the
// budget.
test.each<[string, LayerEffect[], Partial<Layer>]>([
  ['full', Array(12).fill(blur), {}],
  ['locked', [blur], { locked: true }],
])('a layer that is %s takes no effects', (_, effects, changes) => {
  const { panel, onUpdateEffects } = openPanel(effects, changes);
  panel.addEffect('glow');
  panel.addLook(lookPresets[0]);
  panel.duplicateEffect(glow);
  expect(onUpdateEffects).not.toHaveBeenCalled();
});

test('copied effects go to another layer with ids of their own', () => {
  // This panel serves only to fill the clipboard, which the next one then reads.
  openPanel([blur, glow]).panel.copyEffects();
  const { panel, types, onUpdateEffects } = openPanel([createEffect('hue')]);
  panel.pasteEffects();
  expect(types()).toBe('hue blur glow');
  expect(onUpdateEffects.mock.lastCall?.[1].map(({ id }) => id)).not.toContain(glow.id);
});

// Blur alone would fit, but the copies are placed all together or not at all. The error is caught
// and handed to onFailure.
test('effects whose keys don’t fit into a shorter composition are refused', () => {
  openPanel([blur, glow]).panel.copyEffects();
  const { panel, onUpdateEffects, onFailure } = openPanel([], {}, { ...empty, duration: 1 });
  panel.pasteEffects();
  expect(onUpdateEffects).not.toHaveBeenCalled();
  expect(String(onFailure.mock.lastCall?.[0])).toContain('Ключи эффекта выходят за конец композиции.');
});

test('resetting takes values and keys but leaves the effect switched off', () => {
  // Differs from a new glow in three ways: it is off, its radius is changed and it has a key. Only
  // the first may survive.
  const off = { ...glow, enabled: false, params: { ...glow.params, radius: 1 } };
  const { panel, onUpdateEffects } = openPanel([off]);
  panel.resetEffect(off);
  const { params } = createEffect('glow');
  expect(onUpdateEffects.mock.lastCall?.[1]).toEqual([{ ...off, params, tracks: {} }]);
});

test('effects change places, but not beyond the ends', () => {
  const { panel, types, onUpdateEffects } = openPanel([blur, glow]);
  // Glow is already last and blur first, so neither move may cause an update, not even one with
  // the same order.
  moveEffect(panel.edited(), glow, 1);
  moveEffect(panel.edited(), blur, -1);
  expect(onUpdateEffects).not.toHaveBeenCalled();
  moveEffect(panel.edited(), blur, 1);
  expect(types()).toBe('glow blur');
});

const title = createLayer('star', empty, { inPoint: 1, outPoint: 2 });
/**
 * Its only layer shows from 1 to 2 seconds, and so the group has something to show just then.
 */
const scene = { ...createComposition(empty, 'Группа'), background: 'transparent', layers: [title] };

// Start, middle and end of the keys: a layer from 1 to 3 has its middle at 2, a group that shows
// from 1 to 2 at 1.5.
test.each<[string, Partial<Layer>, number[]]>([
  ['the layer’s time', { inPoint: 1 }, [1, 2, 3]],
  ['the time at which a group shows something', { compositionId: scene.id }, [1, 1.5, 2]],
])('a look moves over %s and opens what moves', (_, changes, times) => {
  const { panel, onUpdateEffects, onApplied, onShowAt } = openPanel([], changes, { ...empty, compositions: [scene] });
  panel.addLook(lookPresets[0]);
  // The first look has an effect without keys ahead of one with keys. The panel has to open the
  // second, and show the moment in its middle.
  const [outline, moving] = onUpdateEffects.mock.lastCall?.[1] ?? [];
  expect(outline.tracks).toEqual({});
  expect(moving.tracks.radius.map(({ time }) => time)).toEqual(times);
  expect(onApplied).toHaveBeenCalledWith(moving.id);
  expect(onShowAt).toHaveBeenCalledWith(times[1]);
});

test('a look is as strong on several lines of text as on a single one', () => {
  // A triangle 60 wide and 30 high: the y of its points is y, y + 30 and y again.
  const lineAt = (y: number) => ({ points: [0, 30, 60].map((x) => ({ x, y: y + (x % 60) })), closed: true });
  const radiusOn = (...[first, ...subpaths]: ReturnType<typeof lineAt>[]) => {
    const height = 30 + 40 * subpaths.length;
    const { panel, onUpdateEffects } = openPanel([], { kind: 'path', width: 60, height, ...first, subpaths });
    panel.addLook(lookPresets[0]);
    return onUpdateEffects.mock.lastCall?.[1][1].params.radius;
  };
  expect(radiusOn(lineAt(0), lineAt(40), lineAt(80))).toBe(radiusOn(lineAt(0)));
});

// The numbers are the effects and the looks expected. An empty search in "all" gives no looks, and
// case and outer spaces don't count.
test.each([
  ['', 'all', EffectCatalog.length, 0],
  ['neon', 'all', 1, 1],
  ['', 'looks', 0, lookPresets.length],
  [' GAUSSIAN ', 'all', 2, 0],
])('searching for "%s" in "%s"', (query, category, effects, looks) => {
  expect(findEffects({ query, category })).toHaveLength(effects);
  expect(findLooks({ query, category })).toHaveLength(looks);
});
