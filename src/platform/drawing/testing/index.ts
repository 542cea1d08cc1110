export { breakDrawingLibrary } from './breakDrawingLibrary';
export { countDrawingObjects } from './countDrawingObjects';
export { drawPixels, type Pixels, readSurface } from './drawPixels';
