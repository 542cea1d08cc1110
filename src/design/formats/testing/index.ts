export { readDesign } from '../fig/import/readDesign';
export { noteOpenedFile } from '../fig/joining/designsOfFiles';
export { figEditsOnTop, figWithEdits } from '../fig/joining/figEditsOnTop';
export { encodeVectorNetworkBlob } from '../fig/writing/look/encodeVectorNetwork';
export { createFigFile } from './createFigFile';
export { createFigRecords, layer } from './createFigRecords';
export { decodeFigFile } from './decodeFigFile';
export { comparable, designDifferences } from './designDifferences';
export { recordDifferences } from './recordDifferences';
