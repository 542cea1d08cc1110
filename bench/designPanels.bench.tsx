/*
 * Renders the layers and properties panels side by side and times how they follow a new selection.
 * The graph is filled first, then the panels are mounted, then every screen is opened by selecting
 * in it, and only after that do the measured runs switch between two cards. Mounting and selecting
 * go through flushSync, so React has updated the page when they return.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { createEditor, type Editor } from '#design/editor';
import { type DesignShell, LayersPanel, PropertiesPanel } from '#design/host/testing/ui';
import { SceneGraph } from '#design/scene';
import type { Comparison } from './Comparison';
import { displayFrame } from './displayFrame';

const graph = new SceneGraph();
const [page] = graph.getPages();
// 100 frames with 99 rectangles each make 100 × (1 + 99) = 10,000 layers, the number tested below.
for (let k = 0; k < 100; k++) {
  const frame = graph.createNode('FRAME', page.id, { name: `Screen ${k}` });
  for (let n = 0; n < 99; n++) graph.createNode('RECTANGLE', frame.id, { name: `Card ${n}`, x: n * 8 });
}
const editor = createEditor({ graph });
const shell = { act: (command: (of: Editor) => unknown) => command(editor) } as unknown as DesignShell;

const room = document.createElement('div');
room.style.cssText = 'display: grid; grid: 900px / 240px 280px';
document.body.prepend(room);
const panel = { shell, editor, isOpen: true, onClose() {} };
flushSync(() =>
  createRoot(room).render(
    <>
      <LayersPanel {...panel} />
      <PropertiesPanel {...panel} showsVariables={false} onShowVariables={() => {}} />
    </>,
  ),
);
// Each screen is opened by what is selected in it.
const cards = graph.getChildren(page.id).map(({ childIds }) => childIds[0]);
for (const id of cards) {
  select(id);
  await new Promise((done) => setTimeout(done, 90));
}
const list = room.querySelector('li[aria-setsize]');
// If the list has no such item at all, the value is undefined and this fails too.
if (list?.getAttribute('aria-setsize') !== '10000') throw new Error('Not all layers are expanded.');

let step = 0;
export default [
  {
    what: 'refresh the panels of a design with 10,000 expanded layers for another selected one',
    // The index goes 1, 0, 1, 0, so each run selects another card than the run before.
    run: () => select(cards[++step % 2]),
    async time(run) {
      // Panels refresh at once after a pause alone.
      await new Promise((done) => setTimeout(done, 100));
      const begin = performance.now();
      run();
      return performance.now() - begin;
    },
    reference: displayFrame,
    goal: 0.6,
  },
] satisfies Comparison[];

function select(id: string): void {
  flushSync(() => editor.select([id]));
}
