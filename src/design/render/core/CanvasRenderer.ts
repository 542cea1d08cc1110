import type {
  BlendMode,
  Canvas,
  CanvasKit,
  ColorFilter,
  ImageFilter,
  Paint,
  Path,
  SkPicture,
  Surface,
} from 'canvaskit-wasm';
import type { DesignNode, GeometryBlob, Point, Rect, SceneGraph } from '#design/scene';
import { TextPreparation } from '#design/text';
import type { DrawingObject } from '#platform/drawing';
import { renderMaskGroups } from '../nodes/renderMaskGroups';
import { drawPlacedNode, renderChildren, renderMask, renderNode } from '../nodes/renderNode';
import { CanvasTexts } from '../overlays/CanvasTexts';
import { NodeFlashes } from '../overlays/feedback/NodeFlashes';
import { hitTestIssueMarker, type PlacedIssueMarker } from '../overlays/issues/placeIssueMarkers';
import { hitTestLabel } from '../overlays/labels/drawLabels';
import type { OverlayContext } from '../overlays/OverlayContext';
import { drawNodeFills } from '../paints/drawNodeFills';
import { ImagePreviews, type ShownImage } from '../paints/ImagePreviews';
import { RenderProfiler } from '../profiler/RenderProfiler';
import { sharedFontProvider } from '../text/sharedFontProvider';
import { SceneLayer } from '../tiles/SceneLayer';
import { createSharedPaints, type SharedPaints } from './createSharedPaints';
import type { DrawContext } from './DrawContext';
import { DrawingFilters } from './DrawingFilters';
import { FrameCache } from './FrameCache';
import { LiveImages, type LiveSource } from './LiveImages';
import type { RenderOptions } from './RenderOptions';
import { RetainedScene } from './RetainedScene';
import { RuntimeShaders } from './RuntimeShaders';
import { recordPicture } from './recordPicture';
import { SceneDamage } from './SceneDamage';
import { ScenePictures } from './ScenePictures';

export type CanvasLayer = 'full' | 'scene' | 'overlays';

/** How a layer lies on what is below it. What is absent changes nothing. */
export interface LayerLook {
  readonly opacity?: number;
  readonly blendMode?: BlendMode;
  readonly imageFilter?: ImageFilter | null;
  readonly colorFilter?: ColorFilter;
  /** Left, top, right and bottom of what has no end of its own, such as a paint that a clip holds. All else is measured. */
  readonly bounds?: ArrayLike<number>;
}

/** Draws design documents on one surface. It never changes them. */
export class CanvasRenderer {
  readonly drawing: CanvasKit;
  surface: Surface;
  readonly paints: SharedPaints;
  readonly filters: DrawingFilters;
  readonly shaders: RuntimeShaders;
  /** Turns what is drawn into its brightness as alpha. */
  readonly luminance: ColorFilter;
  readonly pictures: ScenePictures;
  readonly scene: RetainedScene;
  /** For a canvas that shows the document alone. */
  readonly sceneLayer: SceneLayer;
  /** What the canvas shows: the document, what lies over it, or both. */
  layer: CanvasLayer = 'full';
  /** Draws the document of a "scene" canvas in tiles. */
  isTiled = false;
  /** The text that was being typed in the last frame. */
  typedId: string | null = null;
  readonly damage = new SceneDamage();
  readonly texts: TextPreparation;
  readonly profiler: RenderProfiler;
  /** What the editor writes over the document. */
  readonly overlayTexts: CanvasTexts;
  /** By node. */
  readonly vectorPathCache = pathCache();
  readonly vectorStrokePathCache = pathCache();
  readonly fillGeometryCache = pathCache();
  readonly strokeGeometryCache = pathCache();
  readonly booleanPathCache = pathCache();
  /** By node and look of the stroke. */
  readonly vectorStrokeOutlineCache = pathCache();
  readonly textPathCache = pathCache();
  readonly derivedGlyphPathCache = new FrameCache<GeometryBlob, Path>({ maxWeight: 16_384, release });
  /** By hash; null for what can't be decoded. */
  readonly imageCache = new FrameCache<string, ShownImage | null>({
    maxWeight: 256 * 1024 * 1024,
    weight: (shown, bytes) => {
      // Only see-through images are kept as pixels, and smaller copies.
      const info = shown?.image.getImageInfo();
      if (info?.alphaType === this.drawing.AlphaType.Premul) return 4 * info.width * info.height;
      return bytes instanceof Uint8Array ? bytes.length : 1;
    },
    release: (shown) => shown?.image.delete(),
  });
  /** Pixels: a graphics card draws nothing of longer ones. */
  longestImage: number;
  readonly imagePreviews: ImagePreviews;
  /** Shown in place of those above while the design is played. */
  readonly liveImages: LiveImages;
  /** For patterns, which are fills themselves. */
  readonly drawNodeFills = drawNodeFills;
  /** The sources of the patterns that are being drawn, one inside the other. */
  readonly patternSources = new Set<string>();
  #isDestroyed = false;
  /** What the last frame drew over the document. */
  shownOverlays: OverlayContext | undefined;
  /** The badges of found faults in the last frame. */
  issueMarkers: readonly PlacedIssueMarker[] = [];
  /** What lies over the canvas, in its CSS pixels; badges at the edge keep clear of it. */
  getOverlayObstacles: () => readonly Rect[] = () => [];
  readonly flashes = new NodeFlashes(() => this.requestFrame?.());
  /** For what shows otherwise than before without any change of the design, such as a text whose font has come. */
  requestFrame: (() => void) | undefined;

  /** `gl` is what the surface draws with, if that is a graphics card. */
  constructor(drawing: CanvasKit, surface: Surface, gl: WebGL2RenderingContext | null = null) {
    this.profiler = new RenderProfiler(gl);
    this.longestImage = gl?.getParameter(gl.MAX_TEXTURE_SIZE) ?? Number.POSITIVE_INFINITY;
    this.drawing = drawing;
    this.surface = surface;
    this.paints = createSharedPaints(drawing);
    this.filters = new DrawingFilters(drawing);
    this.shaders = new RuntimeShaders(drawing);
    this.luminance = drawing.ColorFilter.MakeLuma();
    this.pictures = new ScenePictures(drawing);
    this.scene = new RetainedScene(drawing);
    this.sceneLayer = new SceneLayer(drawing);
    this.liveImages = new LiveImages(drawing);
    const fontProvider = sharedFontProvider(drawing);
    this.overlayTexts = new CanvasTexts(drawing, fontProvider);
    this.texts = new TextPreparation({ drawing, fontProvider }, (_, nodeIds) => this.#redraw(nodeIds));
    this.imagePreviews = new ImagePreviews(drawing, (nodeIds) => this.#redraw(nodeIds));
  }

  /** Draws as one picture, which then gets the look. It is only as large as what is drawn: hundreds that fill the canvas take seconds. */
  withLayer(canvas: Canvas, look: LayerLook, draw: (inside: Canvas) => void): void {
    const picture = recordPicture(this.drawing, draw, look.bounds);
    const paint = new this.drawing.Paint();
    if (look.opacity !== undefined) paint.setAlphaf(look.opacity);
    if (look.blendMode) paint.setBlendMode(look.blendMode);
    if (look.imageFilter) paint.setImageFilter(look.imageFilter);
    if (look.colorFilter) paint.setColorFilter(look.colorFilter);
    // While a picture is recorded, the layer of what is thinner than a unit would be rounded to nothing.
    const [left, top, right, bottom] = picture.cullRect();
    canvas.saveLayer(paint, [left - 1, top - 1, right + 1, bottom + 1]);
    canvas.drawPicture(picture);
    canvas.restore();
    paint.delete();
    picture.delete();
  }

  /** Takes away what lies outside the picture of all that was drawn into the layer. */
  maskLayer(canvas: Canvas, picture: SkPicture): void {
    const masking = new this.drawing.Paint();
    masking.setBlendMode(this.drawing.BlendMode.DstIn);
    // It covers the whole layer, so that all goes which lies beside the picture.
    canvas.saveLayer(masking);
    canvas.drawPicture(picture);
    canvas.restore();
    masking.delete();
  }

  /** Draws every child of a node, a page for instance, without anything of the editor. */
  renderSceneToCanvas(
    canvas: Canvas,
    graph: SceneGraph,
    nodeId: string,
    options: Pick<RenderOptions, 'hiddenIds'> = {},
  ): void {
    const node = graph.getNode(nodeId);
    if (node) renderChildren({ renderer: this, canvas, graph, options }, node);
    this.endFrame();
  }

  /** Draws single nodes where they lie on their page, without what is around them. */
  renderNodesToCanvas(canvas: Canvas, graph: SceneGraph, nodeIds: readonly string[]): void {
    const context: DrawContext = { renderer: this, canvas, graph, options: {} };
    const drawPlaced = (inside: Canvas, id: string, draw: () => void) => {
      const node = graph.getNode(id);
      inside.save();
      inside.concat([...graph.parentWorldMatrix(node && graph.parentOf(node))]);
      draw();
      inside.restore();
    };
    const nodes = graph.getNodes(nodeIds);
    // Masks that were chosen alone are shapes like any other.
    if (nodes.every(({ isMask }) => isMask)) {
      for (const mask of nodes) drawPlaced(canvas, mask.id, () => drawPlacedNode(context, mask));
    } else {
      renderMaskGroups(context, nodeIds, {
        drawChild: (inside, id) => drawPlaced(inside.canvas, id, () => renderNode(inside, id)),
        drawMask: (inside, mask) => drawPlaced(inside.canvas, mask.id, () => renderMask(inside, mask)),
      });
    }
    this.endFrame();
  }

  /** After the canvas has got another size. All that was worked out still holds. */
  replaceSurface(surface: Surface): void {
    this.scene.clear();
    this.sceneLayer.clear();
    this.surface.dispose();
    this.surface = surface;
  }

  /** The node whose name, as the last frame shows it, lies under a point of the canvas. */
  hitTestLabel(point: Point): DesignNode | null {
    return this.shownOverlays ? hitTestLabel(this.shownOverlays, point) : null;
  }

  /** The badge of found faults under a point of the screen. */
  hitTestIssueMarker(point: Point): PlacedIssueMarker | null {
    return hitTestIssueMarker(this.issueMarkers, point);
  }

  /** For what arrives later than the layers that show it, such as images. */
  invalidateAllPictures(): void {
    this.pictures.clear();
  }

  /** Shows the source in place of an image, in the given nodes; without one, the image itself again. Whether the source shows. */
  setLiveImage(hash: string, source: LiveSource | null, nodeIds: Iterable<string>): boolean {
    if (this.#isDestroyed) return false;
    this.pictures.forget([...nodeIds]);
    return this.liveImages.set(this.surface, hash, source);
  }

  /** Texts wait for their fonts and images for their smaller copies. They show as soon as these have come or are given up. */
  #redraw(nodeIds: readonly string[]): void {
    if (this.#isDestroyed) return;
    this.pictures.forget(nodeIds);
    this.requestFrame?.();
  }

  endFrame(): void {
    for (const cache of this.#caches()) cache.endFrame();
  }

  get isDestroyed(): boolean {
    return this.#isDestroyed;
  }

  destroy(): void {
    if (this.#isDestroyed) return;
    this.#isDestroyed = true;
    for (const cache of this.#caches()) cache.clear();
    this.texts.clear();
    this.profiler.destroy();
    this.liveImages.clear();
    this.scene.clear();
    this.sceneLayer.clear();
    for (const paint of Object.values<Paint>(this.paints)) paint.delete();
    this.luminance.delete();
    this.shaders.clear();
    this.surface.dispose();
  }

  #caches(): readonly Pick<FrameCache<unknown, unknown>, 'clear' | 'endFrame'>[] {
    // biome-ignore format: a list reads best in lines.
    return [
      this.vectorPathCache, this.vectorStrokePathCache, this.fillGeometryCache, this.strokeGeometryCache,
      this.vectorStrokeOutlineCache, this.booleanPathCache, this.textPathCache, this.derivedGlyphPathCache,
      this.imageCache, this.filters, this.pictures, this.overlayTexts, this.imagePreviews,
    ];
  }
}

function pathCache(): FrameCache<string, readonly Path[]> {
  return new FrameCache({
    maxWeight: 20_000,
    weight: (paths) => paths.length + 1,
    release: (paths) => paths.forEach(release),
  });
}

function release(object: DrawingObject): void {
  object.delete();
}
