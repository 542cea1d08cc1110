import type { Surface } from 'canvaskit-wasm';
import { createEditorState, type EditorState } from '#design/editor';
import { CanvasRenderer, renderFrame } from '#design/render';
import { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { fontManager } from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import type { Comparison } from './Comparison';
import { canvasScene } from './canvasScene';

const drawing = await loadDrawingLibrary();
const viewport = { width: 1440, height: 900, devicePixelRatio: 1 };
const canvas = Object.assign(document.createElement('canvas'), viewport);
document.body.append(canvas);
const surface = drawing.MakeWebGLCanvasSurface(canvas);
const software = drawing.MakeSurface(viewport.width, viewport.height);
if (!surface || !software) throw new Error('No surface.');
const renderer = new CanvasRenderer(drawing, surface);
// As the studio serves them.
fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
await fontManager.loadFont('Inter', 'Regular');
const { graph, pageId, boards } = await canvasScene();
const empty = new SceneGraph();
const emptyState = createEditorState(empty.getPages()[0].id);
const state: EditorState = { ...createEditorState(pageId), zoom: 0.1 };
const [first] = graph.getChildren(boards[5].id);
let step = 0;

/** Draws 1,000 small shapes. */
const drawShapes = (opacity: number) => {
  const scene = new SceneGraph();
  const [page] = scene.getPages();
  for (let k = 0; k < 1000; k++) {
    const place = { x: (k % 40) * 36, y: Math.floor(k / 40) * 36, width: 20, height: 20 };
    scene.createNode('RECTANGLE', page.id, { ...place, opacity, fills: [solid(1, 0, 0)] });
  }
  return () => {
    renderer.renderSceneToCanvas(surface.getCanvas(), scene, page.id);
    surface.flush();
  };
};

/** A step of zooming over 100 groups, with all that the graphics have to do. */
const zoomOverGroups = (opacity: number, target: Surface) => {
  const groups = new SceneGraph();
  const [page] = groups.getPages();
  for (let k = 0; k < 100; k++) {
    const place = { x: (k % 10) * 140, y: Math.floor(k / 10) * 90, width: 120, height: 60 };
    const { id } = groups.createNode('GROUP', page.id, { ...place, opacity });
    groups.createNode('RECTANGLE', id, { width: 120, height: 60, cornerRadius: 8, fills: [solid(0.2, 0.4, 1)] });
    groups.createNode('ELLIPSE', id, { x: 10, y: 10, width: 40, height: 40, fills: [solid(1, 1, 1)] });
  }
  const groupRenderer = new CanvasRenderer(drawing, target);
  const groupState = createEditorState(page.id);
  return () => {
    renderFrame(groupRenderer, { ...groupState, zoom: 0.9 + (++step % 100) / 500 }, groups, viewport);
    target.getCanvas().readPixels(0, 0, { ...target.imageInfo(), width: 1, height: 1 });
  };
};

/** Only what the page itself has to do. Yet it waits for the graphics, whose work would otherwise pile up for minutes where there is no card. */
const time = async (run: () => unknown): Promise<number> => {
  const start = performance.now();
  run();
  const duration = performance.now() - start;
  surface.getCanvas().readPixels(0, 0, { ...surface.imageInfo(), width: 1, height: 1 });
  return duration;
};

const emptyRenderer = new CanvasRenderer(drawing, surface);
const reference = {
  what: '100 frames of an empty page',
  run: () => {
    for (let k = 0; k < 100; k++) renderFrame(emptyRenderer, emptyState, empty, viewport);
  },
};
const draw = (changes: Partial<EditorState> = {}) => renderFrame(renderer, { ...state, ...changes }, graph, viewport);
const tiled = Object.assign(new CanvasRenderer(drawing, surface), { layer: 'scene', isTiled: true } as const);
const drawTiles = (changes: Partial<EditorState> = {}) => renderFrame(tiled, { ...state, ...changes }, graph, viewport);
const paint = () => graph.updateNode(first.id, { fills: [solid(++step % 2, 0, 0)] });
const pan = { phase: 'pan', generation: 1, lastInputAt: 0 } as const;

const comparisons: Comparison[] = [
  { what: 'pan over 10,000 layers of a design', run: () => draw({ panX: ++step % 100 }), reference, goal: 8 },
  { what: 'zoom into them', run: () => draw({ zoom: 0.1 + (++step % 100) / 50 }), reference, goal: 8 },
  {
    what: 'show one that was edited',
    run: () => {
      paint();
      draw();
    },
    reference,
    goal: 10,
  },
  {
    what: 'drag a board',
    run: () => {
      graph.updateNodePositionPreview(boards[7].id, ++step % 500, 0);
      draw();
    },
    reference,
    goal: 10,
  },
  {
    what: 'pan over them on a canvas with tiles',
    run: () => drawTiles({ panX: ++step % 100, navigation: pan }),
    reference: { what: 'on an ordinary one', run: () => draw({ panX: ++step % 100 }) },
    goal: 1.5,
  },
  {
    what: 'show an edit there',
    run: () => {
      paint();
      drawTiles();
    },
    reference: {
      what: 'on an ordinary one',
      run: () => {
        paint();
        draw();
      },
    },
    goal: 1.5,
  },
  {
    what: 'draw 1,000 faint shapes',
    run: drawShapes(0.9),
    reference: { what: 'the same shapes, solid', run: drawShapes(1) },
    goal: 20,
  },
  {
    what: 'zoom over 100 half-transparent groups',
    run: zoomOverGroups(0.6, surface),
    reference: { what: 'the same groups, solid', run: zoomOverGroups(1, surface) },
    goal: 3,
    reason:
      'each group is painted apart before it is laid over the rest, and the page mostly waits for the graphics to do so',
  },
  {
    what: 'zoom over them without a graphics card',
    run: zoomOverGroups(0.6, software),
    reference: { what: 'the same groups, solid', run: zoomOverGroups(1, software) },
    goal: 3,
  },
];

export default comparisons.map((comparison) => ({
  ...comparison,
  time,
  reference: { ...comparison.reference, time },
}));
