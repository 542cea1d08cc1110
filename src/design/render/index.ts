/*
 * `src/design/render/` draws the design document with one `CanvasRenderer` for each canvas. `mountDesignCanvas` (`surfaces/`) gives a canvas
 * element its surface and draws at the next refresh of the display when the editor has something new to show. `renderFrame` (`core/`) then plays
 * recorded pictures: each node that holds others has one, and the pictures lie in one another as the nodes do.
 *
 * `SceneChanges` counts a version for every node that grows with all that changes in it, so after an edit only the pictures around the changed
 * node are recorded again. What is drawn from other things than the node's own records, such as variables or another node's fills, must be known
 * there, too. What was drawn of the document stays on a surface of its own (`RetainedScene`), where a frame draws only what came into view and
 * what `SceneDamage` says has changed. Behind glass, a place shows what lies around it, too, so each piece is drawn with its surroundings
 * (`drawPart`).
 *
 * `overlays/` then draws names, handles, guides and rulers over it, anew in each frame. A layer that is half transparent, blurred or masked is
 * drawn as one picture, which `withLayer` makes as large as what it measured and no larger. A drawing library that breaks off in the middle of a
 * call isn't used any more (`platform/drawing/endOnTrap.ts`): the canvas goes on with a new one, without the layer that broke the old.
 *
 * The studio has one canvas that shows all of this. An editor may also have several: one with the layer "scene" shows the document alone, one with
 * "overlays" what lies over it.
 *
 * `tiles/` keeps a picture for the first that reaches beyond the view (`SceneBacking`). While the view moves, this is shown larger or smaller, and
 * when it rests, a sharp one comes about in slices of a few milliseconds. With `sceneRenderer: 'tiled'` there are also tiles, which stay for views
 * that come again (`SceneTiles`). A design with more than 128 pictures, or more than 32 MB of them, is drawn from smaller copies where they show
 * small (`paints/ImagePreviews.ts`).
 *
 * `renderNode` (`nodes/`) draws a node in its own coordinates: effects behind, fills (`paints/`), strokes, effects in front, children. Shapes come
 * from `shapes/NodeShape.ts`, for filling, clipping and shadows alike.
 *
 * Objects of the drawing library lie outside the page's memory: caches own them, everything else is released where it was made, and tests count
 * what stays. `editor.renderer.profiler` tells what frames cost: `toggle()` shows it over the canvas, and what lies between `beginCapture()` and
 * `endCapture()` is timed node by node. `testing/` draws little designs as letters; `npm run corpus` shows real ones beside the pictures that came
 * with them.
 *
 * A shader fill is an image whose hash has a shader in the node's metadata. `shaders/` draws it with WebGPU: once as an image file, which the
 * editor keeps in the document, and frame by frame while the design is played, as a live image of the renderer. `shaderEffects.ts` lists the
 * effects that a design may use; none of them reaches the internet or the camera.
 */

export { CanvasRenderer } from './core/CanvasRenderer';
export type {
  AutoLayoutHover,
  DesignIssueHighlight,
  DesignIssueMarker,
  DrawnState,
  GradientEdit,
  GuideOverlays,
  GuideRef,
  PencilState,
  PenState,
  VersionCounters,
} from './core/DrawnState';
export { blurSigma, isLayerBlur } from './effects/blurs';
export { exportTextShaping, textShaping } from './export/exportTextShaping';
export {
  getPageBackgroundColor,
  hasStoredPageBackground,
  resetPageBackground,
  setPageBackground,
} from './export/pageBackgrounds';
export { renderFigThumbnail } from './export/renderFigThumbnail';
export { renderNodesToImage, renderNodesToPng } from './export/renderNodesToImage';
export {
  areaPath,
  booleanBounds,
  canFlattenTree,
  flattenPath,
  hasStrokeInTree,
  layersPath,
  outlineStrokePath,
} from './outlines/flattenPath';
export { isCut } from './outlines/isCut';
export { layerOfSharedStrokes, seenLayers } from './outlines/seenLayers';
export { editableSvgOutlines, svgOutlines } from './outlines/svgOutlines';
export { type GuideHit, hitTestGuide } from './overlays/guides/guideSegments';
export { labelFrame } from './overlays/labels/labelFrames';
export { measureGuideRedline } from './overlays/measurements/measureGuideRedline';
export { showsRulers } from './overlays/rulers/showsRulers';
export {
  type Corner,
  getRotateStem,
  hitTestSelectionHandle,
  hitTestTinyNode,
  type SelectionHandle,
  selectionBoxOf,
} from './overlays/selection/selectionHandles';
export {
  cornerRadiusChanges,
  cornerRadiusFromPointer,
  editsSingleCorner,
  hitTestShapeHandle,
  isCornerHandle,
  pointCountFromPointer,
  type ShapeHandle,
  shapeHandlePositions,
  starRatioFromPointer,
} from './overlays/shapes/shapeHandles';
export type { ShaderRasterizer } from './shaders/ShaderRasterizer';
export { mountDesignCanvas } from './surfaces/mountDesignCanvas';
export { createTexts } from './text/createTexts';
export { letterAt } from './text/letterAt';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { renderFrame, type Viewport } from './core/renderFrame';
export { pageBackgroundPaints } from './export/pageBackgrounds';
export type { RasterExportOptions } from './export/renderNodesToImage';
export { renderThumbnail } from './export/renderThumbnail';
export { shapeTextForExport } from './export/shapeTextForExport';
export { booleanOperationPath } from './outlines/flattenPath';
export { guideScreenSegment } from './overlays/guides/guideSegments';
export { type MeasuredSegment, measureBetween } from './overlays/measurements/measureBetween';
export { hasHandleRoom } from './overlays/selection/selectionHandles';
export { cornerHandleGeometry, SHAPE_HANDLE_METRICS, shapeHandleValueText } from './overlays/shapes/shapeHandles';
export type { DesignCanvas, DesignCanvasOptions } from './surfaces/mountDesignCanvas';
