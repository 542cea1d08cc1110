import type { Shader } from 'canvaskit-wasm';
import type { DesignNode, Paint, SceneGraph } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { SceneChanges } from '../core/SceneChanges';

/** A picture of another node's fills, repeated over this one; null where there is none to show. The caller frees it. */
export function makePatternShader(context: DrawContext, paint: Paint, node: DesignNode): Shader | null {
  const { renderer, graph } = context;
  const { drawing, patternSources } = renderer;
  const source = findPatternSource(graph, paint.sourceNodeId);
  // What shows itself, also by way of others, would never end.
  if (!source || source.id === node.id || !(source.width > 0 && source.height > 0) || patternSources.has(source.id)) {
    return null;
  }
  if (context.pictures) SceneChanges.of(graph).notePattern(source.id, node.id);
  const { width, height, scale, places } = patternTileLayout(paint, source);
  const recorder = new drawing.PictureRecorder();
  patternSources.add(source.id);
  try {
    const canvas = recorder.beginRecording([0, 0, width, height]);
    for (const [x, y] of places) {
      canvas.save();
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      renderer.drawNodeFills({ ...context, canvas }, source);
      canvas.restore();
    }
    const picture = recorder.finishRecordingAsPicture();
    const { TileMode, FilterMode } = drawing;
    const shader = picture.makeShader(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear);
    picture.delete();
    return shader;
  } finally {
    patternSources.delete(source.id);
    recorder.delete();
  }
}

/** A file names the source by the id that it has there. */
function findPatternSource(graph: SceneGraph, id: string | undefined): DesignNode | undefined {
  if (!id) return undefined;
  const node = graph.getNode(id);
  if (node) return node;
  for (const each of graph.getAllNodes()) if (each.source.id === id) return each;
  return undefined;
}

/** The cell that repeats, and where copies lie in it. Those that reach over an edge come in again at the opposite one. */
function patternTileLayout(paint: Paint, source: DesignNode) {
  const scale = paint.scale && paint.scale > 0 ? paint.scale : 1;
  const { x: spacingX = 0, y: spacingY = 0 } = paint.patternSpacing ?? {};
  const [tileWidth, tileHeight] = [source.width * scale, source.height * scale];
  const [stepX, stepY] = [tileWidth * (1 + spacingX), tileHeight * (1 + spacingY)];
  const left = shift(paint.horizontalAlignment, stepX - tileWidth);
  const top = shift(paint.verticalAlignment, stepY - tileHeight);
  const type = paint.patternTileType ?? 'RECTANGULAR';
  // Every second row is moved by half a step, or every second column.
  const width = type === 'VERTICAL_HEXAGONAL' ? 2 * stepX : stepX;
  const height = type === 'HORIZONTAL_HEXAGONAL' ? 2 * stepY : stepY;
  const copies = [[left, top]];
  if (type === 'HORIZONTAL_HEXAGONAL') copies.push([left + stepX / 2, top + stepY]);
  if (type === 'VERTICAL_HEXAGONAL') copies.push([left + stepX, top + stepY / 2]);
  const places = copies.flatMap(([x, y]) =>
    [x - width, x, x + width].flatMap((eachX) => [y - height, y, y + height].map((eachY) => [eachX, eachY] as const)),
  );
  const isSeen = ([x, y]: readonly [number, number]) =>
    x < width && y < height && x + tileWidth > 0 && y + tileHeight > 0;
  return { width, height, scale, places: places.filter(isSeen) };
}

function shift(alignment: Paint['horizontalAlignment'], spacing: number): number {
  return alignment === 'CENTER' ? -spacing / 2 : alignment === 'END' ? -spacing : 0;
}
