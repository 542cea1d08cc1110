export { CanvasRenderer } from './core/CanvasRenderer';
export type {
  AutoLayoutHover,
  DesignIssueHighlight,
  DesignIssueMarker,
  DesignIssues,
  DrawnState,
  GradientEdit,
  GuideOverlays,
  GuideRef,
  LayoutInsertIndicator,
  NodeEditState,
  PencilState,
  PenState,
  PresenceCursor,
  ShapeHandleHover,
  VersionCounters,
} from './core/DrawnState';
export { renderFrame, type Viewport } from './core/renderFrame';
export { blurSigma } from './effects/blurs';
export { exportTextShaping, shapeTextForExport, textShaping } from './export/exportTextShaping';
export * from './export/pageBackgrounds';
export { renderFigThumbnail } from './export/renderFigThumbnail';
export { type RasterExportOptions, renderNodesToImage } from './export/renderNodesToImage';
export { renderThumbnail } from './export/renderThumbnail';
export {
  booleanBounds,
  booleanOperationPath,
  canFlattenTree,
  flattenPath,
  hasStrokeInTree,
  outlineStrokePath,
} from './outlines/flattenPath';
export { svgOutlines } from './outlines/svgOutlines';
export { type GuideHit, guideScreenSegment, hitTestGuide } from './overlays/guides/guideSegments';
export { type MeasuredSegment, measureBetween } from './overlays/measurements/measureBetween';
export { type GuideRedline, measureGuideRedline } from './overlays/measurements/measureGuideRedline';
export { showsRulers } from './overlays/rulers/showsRulers';
export * from './overlays/selection/selectionHandles';
export * from './overlays/shapes/shapeHandles';
export type { ShaderRasterizer } from './shaders/ShaderRasterizer';
export { joinPaths } from './shapes/joinPaths';
export { type DesignCanvas, mountDesignCanvas } from './surfaces/mountDesignCanvas';
