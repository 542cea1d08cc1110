import type { Canvas } from 'canvaskit-wasm';
import { Matrix2D } from '#basics';
import type { SvgPicture } from '#design/formats';
import {
  type Bounds,
  boundsOfPoints,
  boundsToRect,
  type DesignNode,
  type Effect,
  getWorldMatrix,
  growBounds,
  intersectBounds,
  nodeVisualBounds,
  type Rect,
  rectCorners,
  type SceneGraph,
  unionBoundsPair,
} from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import type { TextScene } from '../core/DrawContext';
import { drawnBounds, drawnMargin } from '../core/SceneDamage';
import { rasterizeScene } from '../export/rasterizeScene';
import { drawNodeContent } from '../nodes/drawNodeContent';
import { layersInFront } from '../nodes/layersInFront';
import { renderNode } from '../nodes/renderNode';
import { clipNodeShape } from '../shapes/NodeShape';
import { emojiAmongLetters } from '../text/emojiPictures';
import { showsStoredLetters } from '../text/isSetAlike';
import { placeText } from '../text/placeText';
import { textInk } from '../text/textInk';
import { hasWholeTextOutline } from '../text/textOutline';

export interface PictureSettings {
  /** Pixels. */
  readonly longestSide?: number;
  readonly format?: 'PNG' | 'WEBP';
}

/**
 * Draws what a node itself shows as a picture, with the blurred ground that shines through it; nothing for one that SVG can draw. It is good
 * for as long as the document stays the same.
 */
export function createPictures(
  renderer: CanvasRenderer,
  graph: SceneGraph,
  { longestSide = Number.POSITIVE_INFINITY, format = 'PNG' }: PictureSettings,
): (node: DesignNode) => SvgPicture | undefined {
  const groundOf = createGround(renderer, graph);
  return (node) => {
    // Where nothing lies below, glass is like any other layer.
    const isSeen = ({ type, radius }: Effect) => {
      const box = { minX: 0, minY: 0, maxX: node.width, maxY: node.height };
      // From further away, a blur brings nothing that one could see.
      const reach = Math.max(0, 1.3 * radius - drawnMargin);
      return type !== 'BACKGROUND_BLUR' || groundOf(node, boundsToRect(growBounds(box, reach))) !== undefined;
    };
    const effects = node.effects.filter((effect) => effect.visible && canvasOnly.has(effect.type) && isSeen(effect));
    const paints = [...node.fills, ...node.strokes].filter(({ visible, type }) => visible && canvasOnly.has(type));
    if (!effects.length && !paints.length && !isTextWithPictures({ renderer, graph }, node)) return undefined;
    const isGlass = effects.some(({ type }) => type === 'BACKGROUND_BLUR');
    // Through glass one sees its own shadow.
    const isDrawn = ({ visible, type }: Effect) =>
      visible && (canvasOnly.has(type) || (isGlass && type === 'DROP_SHADOW'));
    const shown: DesignNode = { ...node, effects: node.effects.filter(isDrawn), opacity: 1 };
    const alone = { ...shown, effects, rotation: 0, flipX: false, flipY: false };
    const around = nodeVisualBounds(alone, () => ({ x: 0, y: 0 }));
    const { minX, minY, maxX, maxY } = node.type === 'TEXT' ? withLines({ renderer, graph }, node, around) : around;
    const [x, y] = [Math.floor(minX), Math.floor(minY)];
    const [width, height] = [Math.ceil(maxX) - x, Math.ceil(maxY) - y];
    const pixels = width * height;
    if (!pixels || pixels > mostPixels) return undefined;
    const scale = Math.min(pixels > manyPixels ? 1 : 2, longestSide / Math.max(width, height));
    const size = { width: Math.ceil(width * scale), height: Math.ceil(height * scale) };
    // At 100 nothing is lost. Less takes the colour from thin lines, of which large pictures have few.
    const quality = format === 'WEBP' && size.width * size.height > fewPixels ? 95 : 100;
    const file = rasterizeScene(renderer, { ...size, format, quality }, (canvas) => {
      canvas.scale(scale, scale);
      canvas.translate(-x, -y);
      if (isGlass) groundOf(node, { x, y, width, height })?.(canvas);
      drawNodeContent({ renderer, canvas, graph, options: {} }, shown);
      if (!isGlass) return;
      // Beside the shape, strokes and shadows lie on nothing.
      clipNodeShape(renderer, canvas, node, true);
      canvas.clear(renderer.drawing.TRANSPARENT);
      drawNodeContent({ renderer, canvas, graph, options: {} }, { ...shown, effects: [] });
    });
    return file ? { x, y, width, height, file } : undefined;
  };
}

/** Whether a node has paints or effects that no SVG can show. */
export function isBeyondSvg({ effects, fills, strokes }: DesignNode): boolean {
  return [...effects, ...fills, ...strokes].some(({ visible, type }) => visible && beyondSvg.has(type));
}

const beyondSvg: ReadonlySet<string> = new Set(['PATTERN', 'BACKGROUND_BLUR', 'NOISE']);

/** The same with those for which an SVG needs hundreds of shapes. */
const canvasOnly: ReadonlySet<string> = new Set([...beyondSvg, 'GRADIENT_ANGULAR', 'GRADIENT_DIAMOND']);

/** Emoji have no outline, and not all can be pictures of their own. A text without its fonts isn't one: nothing can draw that here. */
function isTextWithPictures(scene: TextScene, node: DesignNode): boolean {
  const isWhole = node.type !== 'TEXT' || hasWholeTextOutline(scene, node);
  return !isWhole && placeText(scene, node) !== null && !emojiAmongLetters(scene, node).length;
}

/** Lines stick out of a box that is too small for them, and so do letters of a file and on a path. */
function withLines(scene: TextScene, node: DesignNode, bounds: Bounds): Bounds {
  if (showsStoredLetters(scene, node)) return unionBoundsPair(bounds, textInk(scene, node)) ?? bounds;
  const text = placeText(scene, node);
  const lines = text?.layout.getLineMetrics().map(({ left, width, baseline, height }) => {
    const y = baseline + text.top;
    return { minX: left, minY: y - height, maxX: left + width, maxY: y + height / 2 };
  });
  return (lines ?? []).reduce((all, line) => unionBoundsPair(all, line) ?? all, bounds);
}

const fewPixels = 100_000;
const manyPixels = 500_000;
/** More than any animation can show. */
const mostPixels = 4096 ** 2;

/** Draws all of the page that lies below a node, in the node's own coordinates, as far as it shows in the box; nothing where none does. */
function createGround(renderer: CanvasRenderer, graph: SceneGraph) {
  const known = new Map<string, Bounds | null>();
  const boundsOf = (id: string) => {
    const node = graph.getNode(id);
    const bounds = known.get(id) ?? (node ? drawnBounds(graph, node) : null);
    known.set(id, bounds);
    return bounds;
  };
  return (node: DesignNode, box: Rect): ((canvas: Canvas) => void) | undefined => {
    const toPage = getWorldMatrix(node, graph);
    const toNode = Matrix2D.invert(toPage);
    const page = graph.getNode(graph.pageOf(node.id) ?? '');
    const shown = boundsOfPoints(rectCorners(box).map((corner) => Matrix2D.mapPoint(toPage, corner)));
    if (!toNode || !page || !shown) return undefined;
    const hiddenIds = layersInFront(graph, node.id).add(node.id);
    const isOutside = (id: string) => {
      const bounds = boundsOf(id);
      return !bounds || !intersectBounds(bounds, shown);
    };
    const ids = page.childIds.filter((id) => !hiddenIds.has(id) && !isOutside(id));
    if (!ids.length) return undefined;
    return (canvas) => {
      canvas.save();
      canvas.concat([...toNode]);
      for (const id of ids) renderNode({ renderer, canvas, graph, options: { hiddenIds }, isOutside }, id);
      canvas.restore();
    };
  };
}
