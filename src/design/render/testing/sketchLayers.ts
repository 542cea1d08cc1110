import type { CanvasKit } from 'canvaskit-wasm';
import { type DesignNode, type DesignNodeType, SceneGraph } from '#design/scene';
import { drawPixels, type Pixels } from '#platform/drawing/testing';
import { CanvasRenderer } from '../core/CanvasRenderer';

/** A layer of a little design, with what it holds. */
export interface TestLayer extends Partial<Omit<DesignNode, 'type'>> {
  readonly type?: DesignNodeType;
  readonly children?: readonly TestLayer[];
}

/** A new document with the layers on its page. */
export function createDesign(layers: readonly TestLayer[]): SceneGraph {
  let count = 0;
  const graph = new SceneGraph(() => `${++count}`);
  const add = (parentId: string, each: readonly TestLayer[]) => {
    for (const { type = 'RECTANGLE', children = [], ...fields } of each) {
      add(graph.createNode(type, parentId, fields).id, children);
    }
  };
  add(graph.getPages()[0].id, layers);
  return graph;
}

export function drawDesign(drawing: CanvasKit, graph: SceneGraph, width: number, height: number): Pixels {
  const surface = drawing.MakeSurface(1, 1);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  try {
    return drawPixels(drawing, width, height, (canvas) =>
      renderer.renderSceneToCanvas(canvas, graph, graph.getPages()[0].id),
    );
  } finally {
    renderer.destroy();
  }
}

/**
 * The picture of the layers as letters, one for the middle of every ten pixels: "R" is red, "r" is red that one can see through, "." is
 * nothing. So a test shows what it expects.
 */
export function sketchLayers(drawing: CanvasKit, layers: readonly TestLayer[], columns = 6, rows = 6): string {
  return sketch(drawDesign(drawing, createDesign(layers), columns * 10, rows * 10));
}

export function sketch(pixels: Pixels): string {
  const rows = Array.from({ length: pixels.height / 10 }, (_, row) =>
    Array.from({ length: pixels.width / 10 }, (_, column) => letterOf(pixels.at(column * 10 + 5, row * 10 + 5))).join(
      '',
    ),
  );
  return rows.join('\n');
}

function letterOf(color: string): string {
  const [r, g, b, a] = [0, 2, 4, 6].map((start) => Number.parseInt(color.slice(start, start + 2), 16));
  if (a < 32) return '.';
  const distance = ([, red, green, blue]: (typeof letters)[number]) =>
    Math.abs(r - red) + Math.abs(g - green) + Math.abs(b - blue);
  const [letter] = letters.reduce((best, each) => (distance(each) < distance(best) ? each : best));
  return a > 223 ? letter : letter.toLowerCase();
}

const letters = [
  ['R', 255, 0, 0],
  ['G', 0, 255, 0],
  ['B', 0, 0, 255],
  ['Y', 255, 255, 0],
  ['P', 255, 0, 255],
  ['C', 0, 255, 255],
  ['W', 255, 255, 255],
  ['K', 0, 0, 0],
  ['D', 128, 128, 128],
] as const;
