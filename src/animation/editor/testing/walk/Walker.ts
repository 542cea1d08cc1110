import {
  type AnimatableProperty,
  animatableProperties,
  type KeyRef,
  type Layer,
  snapToFrame,
} from '#animation/document';
import { propertyRanges } from '#animation/timeline';
import type { Chance } from '#platform/testing';
import type { Editor } from '../../Editor';

/** Somebody who works in an editor by chance. */
export interface Walker {
  editor: Editor;
  chance: Chance;
  /** What lies on the clipboard. */
  clipboard: string;
  /** Ends a drag that is still in the hand, however long ago it began. */
  letGo: (() => void) | null;
}

/** One thing that a user does. */
export type Act = (walker: Walker) => unknown;

export function anyLayer({ editor: { state }, chance }: Walker, fits: (layer: Layer) => boolean = () => true) {
  const layers = state.view.layers.filter(fits);
  return layers.length ? chance.pick(layers) : undefined;
}

/** The selected layer, for what only shows while there is one. */
export function selectedLayer({ editor: { state } }: Walker): Layer | undefined {
  return state.view.layers.find(({ id }) => id === state.selectedLayerId);
}

/** The selected layer, or another when that has no effects. */
export function layerWithEffects(walker: Walker): Layer | undefined {
  const layer = selectedLayer(walker);
  return layer?.effects?.length ? layer : anyLayer(walker, ({ effects }) => Boolean(effects?.length));
}

export function anyProperty({ chance }: Walker): AnimatableProperty {
  return chance.pick(animatableProperties);
}

/** Whatever the property's field and pad take. */
export function anyValue({ chance }: Walker, property: AnimatableProperty): number {
  return chance.wild(...propertyRanges[property]);
}

export function anyKeys(walker: Walker, most = 4): KeyRef[] {
  const { chance } = walker;
  const layers = walker.editor.state.view.layers.filter(({ tracks }) => Object.keys(tracks).length);
  if (!layers.length) return [];
  return Array.from({ length: chance.whole(1, most) }, () => {
    const { id: layerId, tracks } = chance.pick(layers);
    const property = chance.pick(animatableProperties.filter((name) => tracks[name]?.length));
    const { id } = chance.pick(tracks[property] ?? []);
    return { layerId, property, id };
  });
}

/** A time on the timeline, often one that something else has too. */
export function anyTime({ editor: { state }, chance }: Walker): number {
  const { duration, fps } = state.view;
  return chance.is(0.2)
    ? chance.pick([0, duration, state.time])
    : snapToFrame(chance.number(0, duration), fps, duration);
}

export function anyColor({ chance }: Walker): string {
  return `#${chance.whole(0, 0xffffff).toString(16).padStart(6, '0')}`;
}

/** A drag of a few steps that ends well, is cancelled, or stays in the hand while something else happens. */
export function drag(walker: Walker, step: () => unknown, keep: () => unknown, cancel: () => unknown): void {
  const { chance } = walker;
  for (let steps = chance.whole(0, 3); steps > 0; steps--) step();
  if (chance.is(0.7)) keep();
  else if (chance.is(0.5)) cancel();
  else walker.letGo = () => void (chance.is(0.8) ? keep() : cancel());
}
