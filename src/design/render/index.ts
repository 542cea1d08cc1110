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
export { blurSigma } from './effects/blurs';
export { exportTextShaping, textShaping } from './export/exportTextShaping';
export {
  getPageBackgroundColor,
  hasStoredPageBackground,
  resetPageBackground,
  setPageBackground,
} from './export/pageBackgrounds';
export { renderFigThumbnail } from './export/renderFigThumbnail';
export { renderNodesToImage } from './export/renderNodesToImage';
export { booleanBounds, canFlattenTree, flattenPath, hasStrokeInTree, outlineStrokePath } from './outlines/flattenPath';
export { editableSvgOutlines, svgOutlines } from './outlines/svgOutlines';
export { type GuideHit, hitTestGuide } from './overlays/guides/guideSegments';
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
export { joinPaths } from './shapes/joinPaths';
export { mountDesignCanvas } from './surfaces/mountDesignCanvas';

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
