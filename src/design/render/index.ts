export { CanvasRenderer } from './core/CanvasRenderer';
export { renderFrame, type Viewport } from './core/renderFrame';
export { exportTextShaping, shapeTextForExport } from './export/exportTextShaping';
export * from './export/pageBackgrounds';
export type { RasterFormat } from './export/rasterizeScene';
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
export * from './overlays/selection/selectionHandles';
export { joinPaths } from './shapes/joinPaths';
export { type DesignCanvas, type DesignCanvasOptions, mountDesignCanvas } from './surfaces/mountDesignCanvas';
