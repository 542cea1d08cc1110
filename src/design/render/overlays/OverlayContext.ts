import type { Canvas, Paint } from 'canvaskit-wasm';
import {
  type Bounds,
  COMPONENT_COLOR,
  type Color,
  DEFAULT_SELECTION_THEME,
  type DesignNode,
  type DesignNodeType,
  getNodeSpace,
  getSlotPropertyId,
  type NodeSpace,
  type Point,
  type SceneGraph,
  SLOT_COLOR,
} from '#design/scene';
import type { TextEditor } from '#design/text';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import type { DrawnState } from '../core/DrawnState';
import type { Viewport } from '../core/renderFrame';
import type { CanvasTexts } from './CanvasTexts';

/** What all that lies over the document is drawn with. Lengths are CSS pixels, whatever the zoom. */
export interface OverlayContext {
  readonly renderer: CanvasRenderer;
  readonly canvas: Canvas;
  readonly graph: SceneGraph;
  readonly state: DrawnState;
  readonly viewport: Viewport;
  readonly space: NodeSpace;
  readonly texts: CanvasTexts;
  /** Absent as long as nobody can type. */
  readonly textEditor?: TextEditor | undefined;
}

export function createOverlayContext(base: Omit<OverlayContext, 'space' | 'texts'>): OverlayContext {
  return { ...base, space: getNodeSpace(base.graph, base.state.rotationPreview), texts: base.renderer.overlayTexts };
}

/** A colour at `alpha` times its own. */
export function fillWith({ renderer }: OverlayContext, { r, g, b, a }: Color, alpha = 1): Paint {
  const { auxFill } = renderer.paints;
  auxFill.setColorComponents(r, g, b, a * alpha);
  return auxFill;
}

/** Lengths are pixels of the page. */
export interface StrokeLook {
  readonly alpha?: number;
  readonly width?: number;
  /** On and off. */
  readonly dash?: readonly [number, number];
  /** How long a pixel is where the line is drawn. */
  readonly pixel?: number;
}

/** How many pixels of the screen a line is wide: whole ones, or its edges would be soft. */
export function linePixels({ devicePixelRatio }: Pick<Viewport, 'devicePixelRatio'>, width: number): number {
  return Math.max(1, Math.round(width * devicePixelRatio));
}

export function strokeWith(
  { renderer, viewport }: OverlayContext,
  { r, g, b, a }: Color,
  { alpha = 1, width = 1, dash, pixel = 1 }: StrokeLook = {},
): Paint {
  const { drawing, paints } = renderer;
  const { auxStroke } = paints;
  auxStroke.setColorComponents(r, g, b, a * alpha);
  auxStroke.setStrokeWidth((linePixels(viewport, width) / viewport.devicePixelRatio) * pixel);
  const dashes = dash ? drawing.PathEffect.MakeDash(dash.map((length) => length * pixel)) : null;
  auxStroke.setPathEffect(dashes);
  dashes?.delete();
  return auxStroke;
}

/** Draws something with soft edges. */
export function drawBlurred(
  { renderer }: OverlayContext,
  sigma: number,
  paint: Paint,
  draw: (paint: Paint) => void,
): void {
  paint.setMaskFilter(renderer.filters.maskBlur(sigma));
  draw(paint);
  paint.setMaskFilter(null);
}

/** Draws in a node's own coordinates. `pixel` is as long there as a pixel on the screen. */
export function inNode(
  { canvas, space, state }: OverlayContext,
  node: DesignNode,
  draw: (pixel: number) => void,
): void {
  canvas.save();
  canvas.concat([...space.screenMatrix(node, state)]);
  draw(1 / state.zoom);
  canvas.restore();
}

export function toScreen({ state }: Pick<OverlayContext, 'state'>, { x, y }: Point): Point {
  return { x: x * state.zoom + state.panX, y: y * state.zoom + state.panY };
}

/** Left, top, right and bottom on the screen. */
export function boundsOnScreen(context: Pick<OverlayContext, 'state'>, { minX, minY, maxX, maxY }: Bounds) {
  const start = toScreen(context, { x: minX, y: minY });
  const end = toScreen(context, { x: maxX, y: maxY });
  return [start.x, start.y, end.x, end.y] as const;
}

export interface OutlineColors {
  readonly color: Color;
  /** Below words, where the colour of lines would be too pale for them. */
  readonly plate?: Color;
  /** The colour of what is written on the plate. */
  readonly foreground: Color;
}

export function selectionColors({ state }: Pick<OverlayContext, 'state'>): OutlineColors {
  return state.selectionTheme ?? DEFAULT_SELECTION_THEME;
}

/** Slots, and components with all that lies in them, have colours of their own. */
export function outlineColors(
  { graph, state }: Pick<OverlayContext, 'graph' | 'state'>,
  node: DesignNode,
): OutlineColors {
  if (getSlotPropertyId(node)) return { color: SLOT_COLOR, foreground: WHITE };
  return isInComponent(graph, node) ? { color: COMPONENT_COLOR, foreground: WHITE } : selectionColors({ state });
}

export function isInComponent(graph: SceneGraph, { id }: DesignNode): boolean {
  const owner = graph.closest(id, (node) => componentTypes.has(node.type) || getSlotPropertyId(node) !== undefined);
  return owner !== undefined && !getSlotPropertyId(owner);
}

export const componentTypes: ReadonlySet<DesignNodeType> = new Set(['COMPONENT', 'COMPONENT_SET', 'INSTANCE']);

export const WHITE: Color = { r: 1, g: 1, b: 1, a: 1 };
