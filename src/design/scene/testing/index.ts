export { createLargeDocument } from './createLargeDocument';
export { createRichDocument, solid, stroke } from './createRichDocument';
export { graphFaults, graphState } from './graphState';
export { layerNamed } from './layerNamed';
