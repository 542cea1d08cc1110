export { loadDrawingLibrary } from './loadDrawingLibrary';
export { type DrawingObject, releasing } from './releasing';
