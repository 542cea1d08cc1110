import { followPointers, followWheel } from '#design/canvas';
import { createEditor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { type DesignNode, SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import type { Comparison } from './Comparison';

await loadLayoutEngine();
const renderer = await createTestRenderer();
const square = { width: 20, height: 20, fills: [solid(0.5, 0.5, 0.5)] };

const siblings = createBoard(10_000, (graph, pageId, k) =>
  graph.createNode('RECTANGLE', pageId, { x: 100 + (k % 100) * 30, y: 100 + Math.floor(k / 100) * 30, ...square }),
);
const dragged = siblings.graph.createNode('RECTANGLE', siblings.pageId, { ...square, width: 60, height: 60 });
const move = startDrag(siblings, dragged, { x: 30, y: 30 });

const frames = createBoard(1, (graph, pageId) =>
  graph.createNode('FRAME', pageId, { width: 800, height: 800, fills: [solid(1, 1, 1)] }),
);
const [frame] = frames.layers;
for (let k = 0; k < 100; k++) {
  const card = frames.graph.createNode('FRAME', frame.id, { ...square, x: k * 8, horizontalConstraint: 'SCALE' });
  for (let n = 0; n < 9; n++)
    frames.graph.createNode('RECTANGLE', card.id, { ...square, x: n * 2, horizontalConstraint: 'STRETCH' });
}
const inFrame = frames.graph.flattenTree(frame.id).map(({ node }) => node);
const resize = startDrag(frames, frame, { x: 800, y: 800 });

const turned = createBoard(0);
followWheel(turned.canvas, turned.editor);

export default [
  {
    what: 'move a layer among 10,000 others, at a step of the drag',
    run: move,
    reference: { what: 'structuredClone of their boxes', run: () => structuredClone(siblings.boxes) },
    goal: 1,
  },
  {
    what: 'resize a frame of 1,000 layers, at a step of the drag',
    run: resize,
    reference: { what: 'structuredClone of these layers', run: () => structuredClone(inFrame) },
    goal: 1,
  },
  {
    what: 'zoom by 100 turns of the wheel that come at once',
    run: () => turnWheel(100),
    reference: { what: 'by one', run: () => turnWheel(1) },
    goal: 1.5,
  },
] satisfies Comparison[];

function createBoard(count: number, create?: (graph: SceneGraph, pageId: string, k: number) => DesignNode) {
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const layers = Array.from({ length: count }, (_, k) => create?.(graph, pageId, k)).filter(
    (node) => node !== undefined,
  );
  const canvas = document.body.appendChild(document.createElement('canvas'));
  Object.assign(canvas.style, { position: 'fixed', inset: 0, width: '1000px', height: '900px' });
  // Pointers that no hand moves can't be captured.
  canvas.setPointerCapture = () => {};
  const editor = createEditor({ graph });
  editor.attachCanvasRenderer(renderer);
  const boxes = layers.map(({ x, y, width, height }) => ({ x, y, width, height }));
  return { graph, pageId, layers, boxes, canvas, editor };
}

/** Takes hold of the layer at a point. Each call of the answer moves it a little. */
function startDrag(
  { canvas, editor }: ReturnType<typeof createBoard>,
  { id }: DesignNode,
  from: { x: number; y: number },
) {
  followPointers(canvas, editor, { isEnabled: () => true, tell: console.error, openField: () => {} });
  editor.select([id]);
  const send = (type: string, x: number, y: number) =>
    canvas.dispatchEvent(new PointerEvent(type, { clientX: x, clientY: y, pointerId: 1, pointerType: 'mouse' }));
  send('pointerdown', from.x, from.y);
  let step = 0;
  return () => send('pointermove', from.x + 20 + (++step % 50), from.y + 20 + (step % 30));
}

async function turnWheel(count: number): Promise<void> {
  for (let k = 0; k < count; k++)
    turned.canvas.dispatchEvent(new WheelEvent('wheel', { deltaY: k % 2 ? 4 : -4, ctrlKey: true, cancelable: true }));
  await new Promise(requestAnimationFrame);
}
