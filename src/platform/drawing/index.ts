export { drawPath } from './drawPath';
export { loadDrawingLibrary } from './loadDrawingLibrary';
export { type DrawingObject, releasing } from './releasing';
