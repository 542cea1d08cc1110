/*
 * Measures one plugin command that asks for a large document ten times, against a wait of five
 * seconds. The document is made once, and each run starts the command anew with it.
 */
import { createLayer, createProject } from '#animation/document';
import { type PluginManifest, runPluginCommand } from '#extensions/plugins';
import type { Comparison } from './Comparison';

const empty = createProject('Сцена');
/**
 * Sevenths and thirds mostly have long decimals, which make the text large with fewer points.
 */
const points = Array.from({ length: 19_000 }, (_, k) => ({ x: k / 7, y: k / 3 }));
/**
 * The second layer of the view is this one under another id, and both share one array of points.
 */
const dense = createLayer('path', empty, { points });
/** 2 MB as text. */
const view = { ...empty, layers: [dense, { ...dense, id: 'second' }] };

const plugin: PluginManifest = {
  format: 'frestovane-plugin',
  apiVersion: 1,
  id: 'bench',
  name: 'Bench',
  description: 'Bench',
  author: 'Bench',
  version: '1',
  commands: [{ id: 'go', name: 'Go' }],
  code: 'vux.onCommand(async () => { for (let k = 0; k < 10; k++) await vux.getDocument(); });',
};
/**
 * Only the signal is kept and not its controller, so no run is ever aborted.
 */
const { signal } = new AbortController();

export default [
  {
    what: 'a plugin asks ten times for a project of 2 MB',
    run: () => runPluginCommand(plugin, 'go', { view, selectedLayerId: null, time: 0, signal, notify: console.warn }),
    reference: {
      what: 'the time that a plugin has',
      run: () => new Promise((done) => setTimeout(done, 5000)),
    },
    goal: 0.2,
  },
] satisfies Comparison[];
