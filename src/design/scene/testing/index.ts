export { createLargeDocument } from './createLargeDocument';
export { createRichDocument, solid, stroke, triangle } from './createRichDocument';
export { graphFaults, graphState } from './graphState';
export { layerNamed } from './layerNamed';
export { packPath } from './packedPaths';
