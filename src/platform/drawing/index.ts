export { drawPath } from './drawPath';
export { drawingLibraryShare, loadDrawingLibrary, onDrawingLibraryBroken } from './loadDrawingLibrary';
export { pathCommands, pathData } from './pathCommands';
export { type DrawingObject, releasing } from './releasing';
