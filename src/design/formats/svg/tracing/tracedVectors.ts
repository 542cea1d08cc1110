import { Matrix2D } from '#basics';
import { type DesignNode, type Rect, type SceneGraph, transformVectorNetwork } from '#design/scene';
import type { PreparedSvgImport } from '../reading/PreparedSvgImport';
import { createVectorFromNetwork } from '../vectors/createVectorFromNetwork';
import { vectorPaintProperties } from '../vectors/svgStrokes';

/** Where the frame goes that takes an image's place, and how far its content moves in it. */
export interface TracedPlacement extends Rect {
  readonly offsetX: number;
  readonly offsetY: number;
}

/** Around what was traced, where that is smaller than the upright image. */
export function vectorContentPlacement(node: DesignNode, content: Rect): TracedPlacement {
  const { x, y, width, height, rotation } = node;
  const isSmaller = content.x > 0 || content.y > 0 || content.width < width - 0.5 || content.height < height - 0.5;
  if (rotation !== 0 || !(content.width > 0 && content.height > 0) || !isSmaller)
    return { x, y, width, height, offsetX: 0, offsetY: 0 };
  return { ...content, x: x + content.x, y: y + content.y, offsetX: content.x, offsetY: content.y };
}

export function createTracedVectors(
  graph: SceneGraph,
  parentId: string,
  { paths }: Pick<PreparedSvgImport, 'paths'>,
  { offsetX, offsetY }: Pick<TracedPlacement, 'offsetX' | 'offsetY'>,
): void {
  paths.forEach((path, k) => {
    const network = transformVectorNetwork(Matrix2D.translated(-offsetX, -offsetY), path.vectorNetwork);
    createVectorFromNetwork(graph, parentId, network, { name: `path ${k + 1}`, ...vectorPaintProperties(path) });
  });
}
