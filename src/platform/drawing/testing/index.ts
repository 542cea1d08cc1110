export { countDrawingObjects, type DrawingObjectCounts } from './countDrawingObjects';
export { drawPixels, type Pixels, readSurface } from './drawPixels';
