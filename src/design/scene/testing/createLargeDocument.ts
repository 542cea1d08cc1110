/*
 * Fills a scene graph with repeated content until it holds at least the number of nodes asked for.
 * Variables come first, then an icon and two button variants that use them, since the boards
 * consist of instances of those variants. The ids of the main parts are returned with the graph,
 * so that callers can reach them without a search.
 */
import { SceneGraph } from '../document/SceneGraph';
import { createSlotProperty } from '../slots/slotProperties';
import { solid, triangle } from './createRichDocument';

/** A document of `size` layers and somewhat more: buttons in two variants on boards, and frames 64 deep in places. */
export function createLargeDocument(size: number) {
  let count = 0;
  // Ids come from a counter that starts anew with each call, not from chance.
  const graph = new SceneGraph(() => `1:${++count}`);
  const pageId = graph.getPages()[0].id;
  const add = (...args: Parameters<SceneGraph['createNode']>) => graph.createNode(...args).id;
  const theme = graph.createCollection('Theme').id;
  const dark = graph.createMode(theme, 'Dark') ?? '';
  const gap = graph.createVariable('Gap', 'FLOAT', theme, 8).id;
  const ink = graph.createVariable('Ink', 'COLOR', theme).id;

  const icon = add('COMPONENT', pageId, { name: 'Icon', width: 16, height: 16 });
  add('VECTOR', icon, { name: 'Shape', width: 16, height: 16, vectorNetwork: triangle, fills: [solid(0, 0, 0)] });
  const set = add('COMPONENT_SET', pageId, { name: 'Button' });
  const variants = ['Plain', 'Bold'].map((name, k) => {
    const variant = add('COMPONENT', set, { name, width: 120, height: 40, fills: [solid(k, 0.5, 1)] });
    add('TEXT', variant, { name: 'Label', text: 'OK', fontWeight: 400 + 300 * k });
    graph.createInstance(icon, variant, { name: 'Icon' });
    const slot = add('FRAME', variant, { name: 'Slot', y: 20, width: 100, height: 20 });
    createSlotProperty(graph, slot, `slot ${k}`);
    for (let dot = 0; dot < 14; dot++) add('ELLIPSE', slot, { name: `Dot ${dot}`, x: 6 * dot, width: 4, height: 4 });
    graph.bindVariable(slot, 'itemSpacing', gap);
    graph.bindVariable(variant, 'fills/0/color', ink);
    return variant;
  });

  const instances: string[] = [];
  // The size is checked only before a board, so the last one is completed and the total can go
  // beyond `size`.
  while (graph.nodes.size < size) {
    // With 50 instances on each board this is the index of the next one: 100 instances give 2, and
    // x 2000.
    const boards = instances.length / 50;
    let parent = add('FRAME', pageId, {
      name: 'Board',
      x: 1000 * boards,
      width: 900,
      height: 900,
      fills: [solid(1, 1, 1)],
    });
    if (boards % 2) graph.updateNode(parent, { variableModes: { [theme]: dark } });
    // On every fifth board, the first included, `parent` ends up as the innermost of 59 nested
    // frames, and the instances go in there.
    for (let depth = 0; boards % 5 === 0 && depth < 59; depth++)
      parent = add('FRAME', parent, { x: 1, y: 1, width: 800, height: 800 });
    for (let k = 0; k < 50; k++) {
      // Variants alternate in rows of six: k = 7 is a bold one at x 130, y 50.
      const instance = graph.createInstance(variants[k % 2], parent, { x: 130 * (k % 6), y: 50 * Math.floor(k / 6) });
      if (instance) instances.push(instance.id);
    }
  }
  return { graph, pageId, icon, variants, instances, variables: { theme, dark, gap, ink } };
}
