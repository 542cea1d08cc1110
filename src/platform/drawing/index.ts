export { drawPath } from './drawPath';
export { drawingLibraryShare, loadDrawingLibrary, onDrawingLibraryBroken } from './loadDrawingLibrary';
export { type DrawingObject, releasing } from './releasing';
