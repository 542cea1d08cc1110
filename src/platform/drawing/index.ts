export { drawPath } from './drawPath';
export { loadDrawingLibrary, onDrawingLibraryBroken } from './loadDrawingLibrary';
export { type DrawingObject, releasing } from './releasing';
