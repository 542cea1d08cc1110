/*
 * Defines the plugins that ship with the studio as ordinary manifests. The `?raw` imports bring in
 * their scripts as text, so importing this module doesn't run them; the text becomes the
 * manifest's `code`.
 */
import type { PluginManifest } from '../PluginManifest';
import radialTools from './scripts/radialTools.js?raw';
import staggerKeys from './scripts/staggerKeys.js?raw';

/**
 * `as const` keeps the literal types: widened to string and number, these two fields wouldn't fit
 * `PluginManifest`.
 */
const own = { format: 'frestovane-plugin', apiVersion: 1 } as const;

/** Ordinary plugins, which use what everybody’s can use. Their texts are translated when shown. */
export const builtInPlugins: readonly PluginManifest[] = [
  {
    ...own,
    id: 'vux-radial-tools',
    name: 'Radial Tools',
    description:
      'Новая команда редактора: создать восемь копий выбранного слоя по окружности. Каждый слой остаётся редактируемым.',
    author: 'Frestovane',
    version: '1.0.0',
    commands: [{ id: 'radial', name: 'Расположить по окружности' }],
    code: radialTools,
  },
  {
    ...own,
    id: 'vux-stagger-tools',
    name: 'Stagger Keys',
    description: 'Новая команда редактора: сдвинуть ключи каждого следующего слоя на три кадра, создавая каскад.',
    author: 'Frestovane',
    version: '1.0.0',
    commands: [{ id: 'stagger', name: 'Каскад ключей · 3 кадра' }],
    code: staggerKeys,
  },
];
