export { readDesign } from '../fig/import/readDesign';
export { encodeVectorNetworkBlob } from '../fig/writing/look/encodeVectorNetwork';
export { createFigFile } from './createFigFile';
export { createFigRecords, layer } from './createFigRecords';
export { decodeFigFile } from './decodeFigFile';
export { comparable, designDifferences } from './designDifferences';
export { recordDifferences } from './recordDifferences';
